// The pictures on the siege's slabs: stone, emblems, rubble, the marks of special slabs, their back, and the coin.
import { Drawing } from "../pictures/kit/drawing";
import type { Picture } from "../pictures/kit/picture";
import { textGrid } from "../pictures/kit/text-grid";
import { mirroredGrid } from "./bubble-heads";

const SIDE = 16;

/** The small flaws by which the four stones differ. */
const FLAWS = [
  [
    [11, 3],
    [12, 3],
    [3, 12],
  ],
  [
    [4, 4],
    [12, 11],
    [12, 12],
  ],
  [
    [10, 12],
    [9, 12],
    [3, 3],
  ],
  [
    [12, 5],
    [4, 11],
    [5, 12],
  ],
] as const;

function stone(flaws: (typeof FLAWS)[number]): Picture {
  const face = new Drawing(SIDE, SIDE, "sail2")
    .box(0, 0, 16, 1, "sea5")
    .box(0, 0, 1, 16, "sea5")
    .box(0, 15, 16, 1, "sail0")
    .box(15, 0, 1, 16, "sail0")
    .box(1, 14, 14, 1, "sail1")
    .box(14, 1, 1, 14, "sail1");
  for (const [x, y] of flaws) face.dot(x, y, "sail1");
  return face;
}

export const STONES = FLAWS.map((flaws) => () => stone(flaws));

export function back(): Picture {
  const cloth = new Drawing(SIDE, SIDE, "coat0")
    .box(0, 0, 16, 1, "coat2")
    .box(0, 0, 1, 16, "coat1")
    .box(0, 15, 16, 1, "night0")
    .box(15, 0, 1, 16, "night0");
  const frame = mirroredGrid(
    { g: "gold2", o: "gold1", b: "coat1" },
    `
  bbbbbbb
  b......
  b......
  b.....g
  b....gg
  b...ggo
  b..ggo.
  b..ggo.
  b...ggo
  b....gg
  b.....o
  b......
  b......
  bbbbbbb`,
  );
  return cloth.put(frame, 1, 1);
}

/** The emblems by their value. Each has as many parts as it is worth: a drop, leaves, berries, gems, a star's points,
 * bars. */
export const CRESTS: Readonly<Record<number, () => Picture>> = {
  1: () =>
    mirroredGrid(
      { k: "night0", b: "coat1", d: "coat0", l: "coat2", w: "sea5" },
      `
    ....k
    ...kl
    ...kl
    ..klb
    .klbb
    .kbbb
    klwbb
    klwbb
    kbbbb
    .kbbd
    ..kkd
    ....k`,
    ),
  2: () =>
    textGrid(
      { k: "night0", a: "gem1", d: "gem0", l: "gem2" },
      `
    .kkk..kkk.
    klaak.klak
    klaaakklak
    klaadkklak
    .klaadklak
    .klaadkaak
    ..klaakadk
    ..kkaakak.
    ...kkadkk.
    ....kddk..
    ....kdk...
    .....k....`,
    ),
  3: () =>
    mirroredGrid(
      { k: "night0", a: "heart1", d: "heart0", l: "heart2", w: "sea5" },
      `
    ...kk
    ..kll
    ..klw
    ..kaa
    ..kad
    .kkkk
    kllkk
    klwak
    kaaak
    kaddk
    .kkk.`,
    ),
  4: () =>
    textGrid(
      { k: "night0", a: "violet1", d: "violet0", l: "violet2" },
      `
    .kkk..kkk.
    kllakkllak
    klaakklaak
    kaadkkaadk
    .kkk..kkk.
    ..........
    .kkk..kkk.
    kllakkllak
    klaakklaak
    kaadkkaadk
    .kkk..kkk.`,
    ),
  5: () =>
    mirroredGrid(
      { k: "night0", a: "gold2", d: "gold1", l: "gold3" },
      `
    ....k
    ...kl
    ...kl
    kkkla
    klaaa
    .klaa
    ..kaa
    ..kaa
    .klad
    .kaak
    kadk.
    kkk..`,
    ),
  6: () =>
    textGrid(
      { k: "night0", a: "gold1", d: "clay0", l: "gold3" },
      `
    kkkkkkkkkk
    kllakkllak
    kaadkkaadk
    kkkkkkkkkk
    kllakkllak
    kaadkkaadk
    kkkkkkkkkk
    kllakkllak
    kaadkkaadk
    kkkkkkkkkk`,
    ),
};

export function rubble(): Picture {
  return textGrid(
    { k: "night0", a: "stone2", d: "stone1", l: "stone3", m: "stone4" },
    `
  ..............
  ....kkk.......
  ...kmlak......
  ..kmlaadk.kk..
  ..klaaadkkmlk.
  ..kaaaddklaadk
  ...kdddkkaaddk
  .kkkkkk..kddk.
  kmllaakk..kk..
  klaaaadkkkk...
  kaaaaddkmlak..
  .kaadddklaadk.
  ..kkkkkkkkkk..
  ..............`,
  );
}

export const SPECIAL_MARKS: Readonly<Record<string, () => Picture>> = {
  curinga: () =>
    textGrid(
      { k: "night0", r: "heart1", d: "heart0", b: "coat1", y: "gold2", c: "coat0", g: "gem1" },
      `
    ..yy....yy..
    .kyyk..kyyk.
    .krrk..kbbk.
    krrrrkkbbbbk
    krrrrrbbbbbk
    krdrrrbbbcbk
    .kddrrbbcck.
    .kddrrbbcck.
    ..krrrbbbk..
    ..kyyyyyyk..
    ..kyyyyyyk..
    ...kkkkkk...`,
    ),
  ponte: () =>
    textGrid(
      { k: "night0", a: "wood3", l: "wood4", d: "wood2", w: "sea2", v: "sea1" },
      `
    ............
    .kk......kk.
    .klk.kk.klk.
    .kaklllklak.
    kllllllllllk
    kaaaaaaaaaak
    kddkkkkkkddk
    kdkvwwvvvkdk
    kkvvvvwwvvkk
    kvwwvvvvvwvk
    kvvvvwwvvvvk
    .kkkkkkkkkk.`,
    ),
  tunel: () =>
    mirroredGrid(
      { k: "night0", a: "stone2", l: "stone3", d: "stone1", m: "stone4", n: "night1" },
      `
    ...kkk
    ..klmm
    .klaka
    kmakkk
    klkkkn
    kakknn
    kkkknn
    klkknn
    kakknn
    kdkknn
    kdkknn
    .kkkkk`,
    ),
  catapulta: () =>
    textGrid(
      { k: "night0", a: "wood3", l: "wood4", d: "wood2", s: "stone3", t: "stone2", g: "gold1" },
      `
    .kkk........
    ksstk.......
    kstttk......
    .kttkak.....
    ..kkkalk....
    .....kalk...
    ...kkkkalk..
    ..kaaaaaaak.
    ..kddddddddk
    .kkggkkkggkk
    .kggggkggggk
    ..kkkk.kkkk.`,
    ),
  escudo: () =>
    mirroredGrid(
      { k: "night0", a: "coat1", l: "coat2", d: "coat0", w: "sea5", y: "gold2" },
      `
    kkkkkk
    kllllw
    klaaaw
    klaaaw
    klwwww
    klwwww
    kaaaaw
    .kaaaw
    .kdaaw
    ..kdaw
    ...kdw
    ....kk`,
    ),
  bandeira: () =>
    textGrid(
      { k: "night0", r: "heart1", d: "heart0", l: "heart2", y: "gold2", o: "gold1", w: "wood3", v: "wood1" },
      `
    .kk.........
    kyokkkkkk...
    kkwllrrrrkk.
    .kwlrryrrrdk
    .kwrryyyrdk.
    .kwrrryrdk..
    .kwrrrrrrdk.
    .kwddddddddk
    .kwkkkkkkkk.
    .kvk........
    .kvk........
    .kkk........`,
    ),
};

export function coin(): Picture {
  return mirroredGrid(
    { k: "gold0", a: "gold1", y: "gold2", l: "gold3" },
    `
  ..kkk
  .klyy
  klyya
  klyay
  kyyay
  kyyay
  kyyya
  kayyy
  .kaaa
  ..kkk`,
  );
}
