// Earth, grass, snow, ash and sand: small hand-drawn shapes on one colour, and the caps that hang over a block's
// sides.
import { calmest, type Spread, spreadPoints, stamp } from "../kit/ground";
import type { Ink } from "../kit/ink";
import { type Picture, TILE, Tile, wrap } from "../kit/picture";
import { textGrids } from "../kit/text-grid";

function stamped(ground: Ink, clumps: readonly Picture[], spread: Spread): Tile {
  return calmest((rng) => stamp(new Tile(ground), clumps, spreadPoints(spread, rng)));
}

// a: light, b: face, c: shade
const CLODS = [
  `
  ..aaaaa...
  .aaaaaaab.
  abbbbbbbcc
  .bbbbbcccc
  ...ccccc..`,
  `
  .aaaa..
  aaabbb.
  bbbbbcc
  ..cccc.`,
  `
  .aaa.
  aabbc
  .bccc
  ..cc.`,
  `
  ..aaaa..
  .aaabbb.
  abbbbbcc
  .bbcccc.
  ..cccc..`,
  `
  .aa.
  aabc
  .ccc`,
  `
  .aa.
  aacc
  .cc.`,
];

const CLOD_SPREAD = { count: 16, across: 0.8, upright: 1.2 };

export const dirt = () =>
  stamped("soil1", textGrids({ a: "wood3", b: "soil1", c: "wood2" }, CLODS), CLOD_SPREAD);

// h: blades that catch the light, a: light, b: shade
const TUFTS = [
  `
  ...h.....
  ..aa..h..
  .aaa.aah.
  aaaaaaaa.
  .aaaaaabb
  ..bbbbbb.`,
  `
  ..h...
  .aa.h.
  aaaaaa
  .aaabb
  ..bbb.`,
  `
  .h...
  aaah.
  .aabb
  ..bb.`,
  `
  ..h.
  .aa.
  aaab
  .bb.`,
];

export const grassTop = () =>
  stamped("grass2", textGrids({ h: "grass3", a: "turf1", b: "turf0" }, TUFTS), { count: 12 });

const DRIFTS = [
  `
  ...aaaa..
  .aaaaaaab
  aaaaaabbb
  ..bbbbb..`,
  `
  .aaaa.
  aaaabb
  .bbb..`,
  `
  .aaa
  aabb`,
  `
  ..aaaaa.
  aaaaabbb
  ..bbbb..`,
];

export const snowTop = () =>
  stamped("sea5", textGrids({ a: "stone4", b: "snow0" }, DRIFTS), { count: 9, across: 0.8, upright: 1.2 });

const RIPPLES = [
  `
  ...aaaaa....
  .aaaaaaaaa..
  aaabbbbbaaaa
  .bbb.....bbb`,
  `
  ..aaaaa.
  aaaaaaaa
  .bbbbbb.`,
  `
  .aaaa..
  aaaaaaa
  ..bbbb.`,
];
const GRAINS = [
  `
  aa
  .b`,
  "aa",
];

export const sand = () =>
  calmest((rng) => {
    const tile = stamp(
      new Tile("sand2"),
      textGrids({ a: "sand3", b: "sand1" }, RIPPLES),
      spreadPoints({ count: 8, across: 0.7, upright: 1.3 }, rng),
    );
    return stamp(tile, textGrids({ a: "sand1", b: "sand0" }, GRAINS), spreadPoints({ count: 5 }, rng));
  });

interface Cap {
  /** How far the cap hangs down in each column. */
  readonly depths: readonly number[];
  readonly top: Ink;
  readonly light: Ink;
  readonly face: Ink;
  readonly shade: Ink;
  /** Colour of the cap's shadow on the side below it. */
  readonly shadow: Ink;
}

const FRINGE = [
  5, 6, 6, 4, 4, 7, 8, 7, 5, 4, 4, 6, 6, 5, 3, 4, 6, 9, 9, 6, 4, 4, 5, 7, 7, 5, 4, 6, 7, 6, 4, 4,
];
const SNOW_FRINGE = [
  6, 7, 7, 7, 6, 5, 5, 6, 8, 9, 9, 9, 8, 6, 5, 5, 5, 6, 7, 7, 6, 5, 6, 8, 10, 10, 9, 7, 6, 5, 5, 5,
];
/** Columns in which the light of the top row reaches one pixel lower. */
const GLINTS = new Set([2, 3, 8, 9, 10, 17, 18, 25, 26, 27]);

function capped(face: Tile, cap: Cap): Tile {
  const depth = (x: number) => cap.depths[wrap(x)];
  for (let x = 0; x < TILE; x++) {
    const own = depth(x);
    const left = depth(x - 1);
    const right = depth(x + 1);
    face.fill(x, 0, 1, own, cap.face);
    if (own > left) face.fill(x, Math.max(2, left - 2), 1, own - 1 - Math.max(2, left - 2), cap.light);
    if (own > right) face.fill(x, Math.max(3, right - 1), 1, own - Math.max(3, right - 1), cap.shade);
    face.set(x, own - 1, cap.shade);
    face.set(x, 0, cap.top);
    face.set(x, 1, GLINTS.has(x) ? cap.top : cap.light);
    face.fill(x, own, 1, own > 5 && left <= own && right <= own ? 2 : 1, cap.shadow);
  }
  return face;
}

export const grassSide = () =>
  capped(dirt(), {
    depths: FRINGE,
    top: "grass4",
    light: "grass3",
    face: "grass2",
    shade: "grass1",
    shadow: "soil0",
  });

export const snowSide = () =>
  capped(dirt(), {
    depths: SNOW_FRINGE,
    top: "sea5",
    light: "sea5",
    face: "sea5",
    shade: "snow0",
    shadow: "soil0",
  });

/** This side has no cap, since it also shows where another block lies on top. */
export const ashSide = () =>
  stamped("ash1", textGrids({ a: "ash2", b: "ash1", c: "ash0" }, CLODS), CLOD_SPREAD);

const EMBERS = [
  `
  rrr
  .rq`,
  `
  .rr
  rq.`,
];

/** Soft drifts, and cinders that still glow. */
export const ashTop = () =>
  calmest((rng) => {
    const drifts = textGrids({ a: "ash2", b: "ash0" }, RIPPLES);
    const embers = textGrids({ r: "red0", q: "red1" }, EMBERS);
    const tile = stamp(new Tile("ash1"), drifts, spreadPoints({ count: 9, across: 0.7, upright: 1.3 }, rng));
    return stamp(tile, embers, spreadPoints({ count: 4 }, rng));
  });
