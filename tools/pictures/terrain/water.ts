// Water seen from above: small waves with light crests and dark troughs.
import { calmest, spreadPoints, stamp } from "../kit/ground";
import { Tile } from "../kit/picture";
import { textGrid } from "../kit/text-grid";

// `b` is the light crest, `a` its slopes, and `d` the dark trough below. Thinner lines would look like dust when the
// sea is seen at a slant.
const WAVE = textGrid(
  { a: "sea2", b: "sea3", d: "sea0" },
  `
  ....bbbb....
  ..aabbbbaa..
  aaaaddddaaaa
  .ddd....ddd.`,
);

export const water = () => calmest((rng) => stamp(new Tile("sea1"), [WAVE], spreadPoints({ count: 8 }, rng)));
