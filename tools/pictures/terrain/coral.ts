// Living coral: branches and round polyps on the pale reef below them.
import { stamp } from "../kit/ground";
import { Tile } from "../kit/picture";
import type { Point } from "../kit/shapes";
import { textGrids } from "../kit/text-grid";

// h: tips that catch the light, a: flesh, b: its shaded side, d: the shadow it casts
const BRANCHES = [
  `
  ......hhh......
  .hhh..aaa..hhh.
  .aaa..aab..aab.
  .aab..aab..aab.
  .aabb.aab.aaab.
  hhaaabaabaaabhh
  aabaaaaaaaabaab
  aaabaaaaaabaaab
  .aaaaaaaaaaaab.
  ...aaaaaaabbb..
  .....aaabb.....
  .....aaabb.....
  ....dddddddd...`,
  `
  ....hh.....
  hh..aa..hh.
  aa..aab.aab
  aab.aab.aab
  .aaaaab.aab
  ..aaaaaaab.
  ....aaabb..
  ....aab....
  ...ddddd...`,
];

const POLYPS = [
  `
  ..hhhh..
  .hhaaaa.
  hhawwaab
  haawwaab
  aaaaaabb
  aaaaabbb
  .abbbbb.
  ..dddd..`,
  `
  .hhh.
  hhaab
  haabb
  .bbb.
  .ddd.`,
];

/** Dead coral below the living one. */
const KNOBS = [
  `
  .hhh..
  hhhhdd
  .dddd.`,
  `
  .hhh
  hhdd
  .dd.`,
];

/** These places were chosen by hand, so that no rows, columns or diagonals appear when the tile is repeated. */
const KNOB_PLACES: readonly Point[] = [
  [22, 24],
  [11, 7],
  [26, 6],
  [5, 23],
  [13, 29],
];
const CORAL_PLACES: readonly Point[] = [
  [27, 21],
  [11, 28],
  [11, 13],
  [27, 4],
  [5, 20],
  [5, 6],
];

export function coral(): Tile {
  const reef = stamp(new Tile("skin1"), textGrids({ h: "skin2", d: "rock2" }, KNOBS), KNOB_PLACES);
  const branches = textGrids({ h: "heart2", a: "red3", b: "red2", d: "rock2" }, BRANCHES);
  const polyps = textGrids({ h: "skin2", a: "heart2", b: "red3", w: "sail2", d: "rock2" }, POLYPS);
  return stamp(reef, [...branches, ...polyps], CORAL_PLACES);
}
