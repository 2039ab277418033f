// Pictures that only the playground's levels show, such as the palette of the seabed, silk, paving, and slime to sweep away.
import type { Ink } from "./kit/ink";
import { Picture, Tile } from "./kit/picture";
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

/** The moths' web that closes the arch of a door. It is drawn half as large as the door, because the game would blur
 * finer threads. */
export const cobweb = () =>
  textGrid(
    { n: "night1", v: "violet2", w: "sea5" },
    `
    .........nnnwnnn.........
    .......nnnnnwnnnnn.......
    .....nnnnnnnwnnnnnnn.....
    ....nnnnnnnnwnnnnnnnn....
    ...nnnnnnnnnwnnnnnnnnn...
    ..wnnnnnnnnnwnnnnnnnnnw..
    ..nwnnnnnnvvwvvnnnnnnwn..
    .nnnwvnnnvnnwnnvnnnvwnnn.
    .nnnvwvvvnnnwnnnvvvwvnnn.
    nnnnvnwnnnnnwnnnnnwnvnnnn
    nnnnnvnwnnnnwnnnnwnvnnnnn
    nnnnnvnnwnnvwvnnwnnvnnnnn
    nnnnvnnnvwvnwnvwvnnnvnnnn
    nnnnvnnnnvwnwnwvnnnnvnnnn
    nnnvnnnnvnnwwwnnvnnnnvnnn
    wwwwwwwwwwwwwwwwwwwwwwwww
    nnnvnnnnvnnwwwnnvnnnnvnnn
    nnnnvnnnnvwnwnwvnnnnvnnnn
    nnnnvnnnvwvnwnvwvnnnvnnnn
    nnnnnvnnwnnvwvnnwnnvnnnnn
    vnnnnvnwnnnnwnnnnwnvnnnnv
    vnnnvnwnnnnnwnnnnnwnvnnnv
    vnnnvwvvvnnnwnnnvvvwvnnnv
    nvnnwvnnnvnnwnnvnnnvwnnvn
    nvnwnnnnnnvvwvvnnnnnnwnvn
    vnwnnnnnnnnnwnnnnnnnnnwnv
    vwnnnnnnnnnnwnnnnnnnnnnwv
    wvvvvvvnnnnnwnnnnnvvvvvvw
    nnnnnnnvvnnnwnnnvvnnnnnnn
    nnnnnnnnnvnnwnnvnnnnnnnnn
    nnnnnnnnnnvvwvvnnnnnnnnnn
    nnnnnnnnnnnnwnnnnnnnnnnnn
    nnnnnnnnnnnnwnnnnnnnnnnnn
    nnnnnnnnnnnnwnnnnnnnnnnnn`,
  );

/** A paving stone as large as its block. A whole square is paved with it, so its joints are hardly darker. */
export const slab = (face: Ink, joint: Ink) => () => {
  const stone = new Picture(32, 32, face);
  stone.fill(0, 0, 32, 3, joint);
  stone.fill(0, 0, 3, 32, joint);
  return stone;
};

/** Large hewn stones, two courses a block. They fill whole walls, so their joints are only a little darker. */
export const ashlar = (face: Ink, light: Ink, joint: Ink) => () => {
  const wall = new Tile(face);
  for (const at of [0, 16]) {
    wall.fill(0, at, 32, 1, light);
    wall.fill(0, at + 14, 32, 2, joint);
    wall.fill(at, at, 2, 14, joint);
  }
  return wall;
};

export const whiteAshlar = ashlar("stone4", "sea5", "stone3");

/** An arched window in a wall of white stones. */
export function towerWindow(): Picture {
  const pane = textGrid(
    { d: "stone1", a: "stone3", n: "coat0", b: "coat2" },
    `
    .......dddddddddd.......
    ....ddddaaaaaaaadddd....
    ..dddaaaannnnnnaaaaddd..
    .ddaaannnnnddnnnnnaaadd.
    .daannnnnnnddnnnnnnnaad.
    ddannnnnbnnddnnnnnnnnadd
    daannnnbbnnddnnnnnnnnaad
    dannnnbbnnnddnnnnnnnnnad
    dannnbbnnnnddnnnnnnnnnad
    dannnbnnnnnddnnnnnnnnnad
    dannnnnnnnnddnnnnnnnnnad
    dannnnnnnnnddnnnnnnnnnad
    daddddddddddddddddddddad
    daddddddddddddddddddddad
    dannnnnnnnnddnnnnnnnnnad
    dannnnnnnnnddnnnnnnnbnad
    dannnnnnnnnddnnnnnnbbnad
    dannnnnnnnnddnnnnnbbnnad
    dannnnnnnnnddnnnnbbnnnad
    dannnnnnnnnddnnnnbnnnnad
    dannnnnnnnnddnnnnnnnnnad
    dannnnnnnnnddnnnnnnnnnad
    dannnnnnnnnddnnnnnnnnnad
    aaaaaaaaaaaaaaaaaaaaaaaa
    aaaaaaaaaaaaaaaaaaaaaaaa
    dddddddddddddddddddddddd`,
  );
  return whiteAshlar().put(pane, 4, 3);
}

/** From the dark outline to wax that the flame shines through. */
const WAX = ["rock1", "rock2", "rock3", "sand2", "rock4"] as const;
/** Where wax runs down: its left edge, its width and its length. */
const DRIPS = [
  { x: 2, width: 3, length: 9 },
  { x: 7, width: 4, length: 19 },
  { x: 13, width: 3, length: 7 },
  { x: 18, width: 4, length: 14 },
] as const;
const FLAME = `
  ......o......
  ......o......
  .....oao.....
  .....oao.....
  ....oabo.....
  ....oabao....
  ...oabbao....
  ...oabbbao...
  ..oabbcbao...
  ..oabcccbao..
  ..oabcccbao..
  ..oabcccbao..
  ...oabcbao...
  ....oabao....
  .....www.....
  ......w......`;

const CANDLE = { width: 26, height: 44, top: 16 };

/** A thick candle, seen a little from above. Its ends and the bands of its light are curved, which makes it look round. */
export function candle(): Picture {
  const { width, height, top } = CANDLE;
  const picture = new Picture(width, 64);
  for (let x = 0; x < width; x++) {
    const aside = (2 * x + 1) / width - 1;
    /** How much farther down a ring round the candle lies here than at its sides. */
    const bend = Math.round(4 * Math.sqrt(1 - aside ** 2));
    const shade = x === 0 || x === width - 1 ? 3 : x < 2 || x > 18 ? 1 : 0;
    for (let y = -bend; y < 0; y++) picture.set(x, top + y, y === -bend ? "sand2" : "rock4");
    for (let y = 0; y < height; y++) {
      const tone = Math.max(0, waxTone(x, y) - shade);
      picture.set(x, top + bend + y, y === height - 1 ? "rock1" : WAX[tone]);
    }
    for (let y = 0; y < bend; y++) picture.set(x, top + y, "rock4");
  }
  return picture.put(textGrid({ a: "gold1", b: "gold2", c: "gold3", o: "clay0", w: "wood0" }, FLAME), 6, 0);
}

/** The wax `y` pixels below the rim, as a place in `WAX`. The flame shines through its upper part. */
function waxTone(x: number, y: number): number {
  if (y === 0) return 3;
  const drip = DRIPS.find(({ x: left, width }) => x >= left && x <= left + width);
  if (drip && y <= drip.length + 4) return x === drip.x + drip.width || y === drip.length + 4 ? 2 : 4;
  return y < 20 ? 3 : y < 36 ? 2 : 1;
}

/** A piece of firewood that lies on the ground. Both its ends are cut. */
export const log = () =>
  textGrid(
    { a: "wood1", b: "wood2", c: "wood3", e: "wood4" },
    `
    eeccccccccccbcccccccccccceee
    eebbbbbbabbbbbbbbbbabbbbbeee
    eebbabbbbbbbbabbbbbbbbbbaeee
    eeaaaaaaaaaaaaaaaaaaaaaaaeee`,
  );

/** A scallop's shell that stands in the sand. */
export const shell = () =>
  textGrid(
    { o: "rock1", a: "skin1", b: "skin2", c: "sail2" },
    `
    ....ooooo....
    ..oobcbcboo..
    .obcbacabcbo.
    obcbbacabbcbo
    obcbbacabbcbo
    oabcbacabcbao
    .oabcacacbao.
    ..oabcacbao..
    ...oabcbao...
    ....oabao....
    ...oaabaao...
    ....ooooo....`,
  );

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
