// The surface of water seen from above: small waves that catch the light on top and are deep below.
import { calmest, spreadPoints, stamp } from "../kit/ground";
import { Tile } from "../kit/picture";
import { textGrids } from "../kit/text-grid";

const WAVES = [
  `
  ....aaaa
  ..aaabba
  aaaadddd
  aadd....`,
  `
  aaaa.....
  abbaaa...
  ddddaaaaa
  ....dddaa`,
  `
  ..aaaa..
  aaaaaaaa
  .dddddd.`,
  `
  aaaa
  .ddd`,
];

export const water = () =>
  calmest((rng) =>
    stamp(
      new Tile("sea1"),
      textGrids({ a: "sea2", b: "sea3", d: "sea0" }, WAVES),
      spreadPoints({ count: 10 }, rng),
    ),
  );
