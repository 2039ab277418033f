// Pictures that only the playground's levels show: the seabed's palette and the dirt to sweep.
import { textGrid } from "./kit/text-grid";

/**
 * The scenery takes its colours from places in this picture, counted from the upper left: sand in row 6 from light
 * to dark, rock at (2, 7) and (3, 1), coral at (5, 4) and (7, 4). The rest is room for models.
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
    ijklmnop
    qrstuvwx
    ABCDEFGp
    HIJKLMNO
    PQRSTUVW
    a123XYZy
    56k78lmp`,
  );

const LEAVES = {
  o: "wood0",
  a: "wood2",
  b: "wood3",
  c: "gold1",
  d: "gold2",
  r: "red1",
  s: "red2",
  g: "grass1",
} as const;

export const DIRT = {
  /** Fallen leaves. */
  sujeira_1: () =>
    textGrid(
      LEAVES,
      `
      ............oo..............
      ..........oocco.............
      .........ocdcco..ooo........
      ........ocddcoo.orsso.......
      ....ooo..oocoossorsro.......
      ...obbao.oaooossrorooooo....
      ...obaaoobbaoorrooooccdco...
      ..oooooccobbaaoobbaocdcco...
      .orssroccdoooocdobbaoooooo..
      .orrsoocdcoorsocdcooossrogo.
      oooooobbaoorssroccobboorogggo
      obbaccobbaaorrooaoobbaaooggo
      .oooooooooooooooooooooooooo.`,
    ),
  /** Mud. */
  sujeira_2: () =>
    textGrid(
      { o: "wood0", a: "wood1", b: "wood2", c: "soil1", d: "wood3" },
      `
      ......oo....................
      .....ocbo..........ooo......
      .....obbo...oo....occbo..oo.
      ......oo...ocbo...obbao.ocbo
      ............oo.....ooo...oo.
      ...ooooo.........oooo.......
      .oocccccoooooooooccccoooo...
      occdddccccccccccccddcccbboo.
      obcccccbbbccdddccccccbbbbbao
      oabbbccccbbccccccbbbbbbaaaao
      .ooaabbbbbbbbbaaabbbbaaaaoo.
      ...ooooaaaaaaoooooaaaaooo...
      .......oooooo.....oooo......`,
    ),
  /** What was left of a fish. */
  sujeira_3: () =>
    textGrid(
      { o: "stone0", w: "sail2", s: "sail0", k: "night0" },
      `
      .oo.......oo.oo.oo..........
      owwo.....owoowoowo..ooooo...
      owwwo....owoowoowo.owwwwwoo.
      .owwwo...owsowsowsowwwkkwwwo
      ..owwwooowwwwwwwwwwwwwkkwwwo
      ...owwwwwwwwwwwwwwwwwwwwwwso
      ..owwssoossssssssssswwwwwsso
      .owwso...owoowoowo.osswwoooo
      owwso....owoowoowo..osswwwo.
      owso.....osoosooso...ooooo..
      .oo.......oo.oo.oo..........`,
    ),
};
