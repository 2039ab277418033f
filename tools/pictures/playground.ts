// Pictures that only the playground's levels show: the palette of the seabed, silk, paving, and slime to sweep away.
import type { Ink } from "./kit/ink";
import { Picture } from "./kit/picture";
import { textGrid } from "./kit/text-grid";

/**
 * The scenery takes its colours from places in this picture, counted from the upper left: sand under blue water in row
 * 6 from light to dark, rock at (2, 7) and (3, 1), coral at (5, 4) and (7, 4). The rest is room for models.
 */
export const seabedPalette = () =>
  textGrid(
    {
      a: "sea5",
      b: "sea4",
      c: "sea3",
      d: "sea2",
      e: "sea1",
      f: "sea0",
      g: "coat1",
      h: "coat0",
      i: "stone4",
      j: "stone3",
      k: "stone2",
      l: "stone1",
      m: "stone0",
      n: "night2",
      o: "night1",
      p: "night0",
      q: "grass4",
      r: "grass3",
      s: "grass2",
      t: "turf0",
      u: "grass1",
      v: "grass0",
      w: "gem1",
      x: "gem0",
      A: "gold3",
      B: "gold2",
      C: "gold1",
      D: "gold0",
      E: "violet2",
      F: "violet1",
      G: "violet0",
      H: "skin2",
      I: "skin1",
      J: "skin0",
      K: "heart2",
      L: "heart1",
      M: "red3",
      N: "red1",
      O: "red2",
      P: "wood4",
      Q: "wood3",
      R: "wood2",
      S: "wood1",
      T: "wood0",
      U: "soil1",
      V: "soil0",
      W: "clay0",
      X: "sand3",
      Y: "sand2",
      Z: "sand1",
      y: "sand0",
      1: "sail2",
      2: "sail1",
      3: "sail0",
      4: "rock2",
      5: "rock4",
      6: "rock3",
      7: "rock1",
      8: "rock0",
    },
    `
    abcdefgh
    ijklomnp
    qrstuvwx
    ABCDEFGp
    HIJMNKOL
    PQRSTUVW
    1XYZ123y
    56k78XYZ`,
  );

/** The moths' silk: a web of hanging threads, between which others sag. Its ground is so dark that the threads stay
 * visible in lamplight. Thinner threads would flicker from afar. */
export function silk(): Picture {
  const web = new Picture(32, 32, "night2");
  for (let x = 0; x < 32; x++) {
    const sag = Math.round((x * (32 - x)) / 28);
    for (const top of [1, 17]) web.fill(x, top + sag, 1, 4, "violet1");
  }
  web.fill(0, 0, 5, 32, "violet2");
  return web;
}

/** A paving stone as large as its block. A whole square is paved with it, so its joints are hardly darker. */
export const slab = (face: Ink, joint: Ink) => () => {
  const stone = new Picture(32, 32, face);
  stone.fill(0, 0, 32, 3, joint);
  stone.fill(0, 0, 3, 32, joint);
  return stone;
};

// Letters: o is the dark rim, a the shade, b the slime itself, c and w the light on it.
const SLIME = { o: "night1", a: "violet0", b: "violet1", c: "violet2", w: "sea5" } as const;

/** What the moths left: slime to sweep away. */
export const DIRT = {
  /** A heap that runs over its edge. */
  sujeira_1: () =>
    textGrid(
      SLIME,
      `
      ...........ooooo............
      .........oobbbbboo..........
      ........obcwcbbbbbo..ooo....
      ..ooo...obwccbbbbbao.obcbo..
      .obcbo.obccbbbbbbbbaobbbbo..
      .obbaoobbbbbbbbbbbbbbbbbbao.
      ..oobbbbbbbbbbaabbbbbbcbbao.
      .obcbbbbbbbbaabbbbbbbccbbbao
      obccbbaabbbbbbbbbbaabbbbbbao
      obbbbbbbbbbbbaabbbbbbbbaabao
      oabbaabbbaabbbbbbbbaabbbbaao
      .oaaaaaaaaaaoaaaaaaaaoaaaao.
      ..ooaaaoooooo.oooaaaoooooo..
      ....ooo..........ooo........`,
    ),
  /** A puddle with bubbles. */
  sujeira_2: () =>
    textGrid(
      SLIME,
      `
      ......................ooo...
      ......oooo...........ocwbo..
      .....ocwbbo....ooo...obbao..
      .....owcbbo...ocwbo...ooo...
      .....obbbao...obbao.........
      ...oooobbaooooooaoooooooo...
      .oobbbbbbbbbbbbbbbbbbbbbboo.
      obcccbbbbbbbcbbbbbbbbaabbbbo
      obccbbbaabbbbbbbaabbbbbbbbao
      oabbbbbbbbbbbbbbbbbbbbbaabao
      .oaabbaabbbbaaabbbbbbbbbaao.
      ..ooaaaaaaaaaaaaaaaaaaaaoo..
      ....oooooooooooooooooooo....`,
    ),
  /** Two drops that have just fallen. */
  sujeira_3: () =>
    textGrid(
      SLIME,
      `
      .........oo.................
      ........obbo................
      ........obbo.......oo.......
      .......obcbbo.....obbo......
      ......obcwbbbo...obcbbo.....
      .....obcwcbbbbo..obwcbbo....
      ....obbccbbbbbaoobccbbbbo...
      ...obbbbbbbbbbbbbbbbbbbbao..
      .oobbbbbbbbaabbbbbbbaabbbaoo
      obccbbbaabbbbbbbbbbbbbbbbbao
      obbbbbbbbbbbbbaabbbbbbaabaao
      .oaaabbaaaaaaaaaaabaaaaaaao.
      ..oooooooooooooooooooooooo..`,
    ),
};
