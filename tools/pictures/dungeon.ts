// What hangs and lies along the walls of dungeons and castles.
import type { Ink } from "./kit/ink";
import { rimmed } from "./kit/light";
import { Picture } from "./kit/picture";
import { line } from "./kit/shapes";
import { type Legend, textGrid } from "./kit/text-grid";

/**
 * Draws props for walls by three means: plain fills, formulas that choose an ink for each pixel,
 * and small text pictures put on top. Each finished prop then passes through one helper that draws
 * a dark outline round the whole. Details are therefore added before that step, so the outline
 * follows the complete shape. Offsets of the text pictures are tied to the fills beneath them,
 * such as pegs, handle and sill, and have to change together with them.
 */
const OUTLINE: Ink = "night0";

/** Adds an outline on all sides. On its own `rimmed` would leave the lower one open. */
function outlined(picture: Picture): Picture {
  return rimmed(new Picture(picture.width, picture.height + 1).put(picture), () => OUTLINE);
}

function bale(): Picture {
  // The first four rows are the upper side and use lighter tones than the front. Columns 4 and 13
  // are the bands round the straw.
  const straw = new Picture(18, 11).repaint((_, x, y) => {
    if (x === 4 || x === 13) return y < 4 ? "wood2" : "wood1";
    // Gives runs of four equal pixels that jump from row to row, so that they look like stalks. In
    // row 0, x 0 to 3 give 0 and x 4 to 7 give 1.
    const stalk = (Math.floor((x + 2 * y) / 4) + 3 * y) % 5;
    if (y < 4) return stalk === 0 ? "gold2" : "gold3";
    return stalk === 0 ? "gold0" : stalk < 3 ? "gold1" : "gold2";
  });
  return outlined(straw);
}

/**
 * The upper bale is put last and near the middle of the two lower ones, so it covers them where
 * they meet.
 */
export const haystack = (): Picture =>
  new Picture(39, 25).put(bale(), 0, 12).put(bale(), 19, 12).put(bale(), 9, 0);

const IRON: Legend = { a: "stone1", b: "stone2", c: "stone3", w: "stone4" };
/**
 * Rows after the first are indented in the source, so empty pixels have to be dots and not spaces.
 */
const FORK = `.....bbb.....
              .bbbbbcbbbbb.
              bb....c....bb
              b.....c.....b
              b.....c.....b
              c.....c.....c
              c.....c.....c
              c.....c.....c
              c.....c.....c`;
const SHOE = `....ccccc....
              ..cccwwbbbb..
              .ccc.....bbb.
              ccc.......bbb
              cc.........bb
              cc.........bb
              cw.........bb
              ccw.......cbb
              .ccc.....bbb.`;
const ROPE: Legend = { a: "wood2", b: "wood3", c: "wood4" };
const COIL = `...cccccc...
              .ccbbbbbbcc.
              .cb.cccc.bc.
              cb.cb..bc.bc
              cb.c....c.ba
              cb.c....c.ba
              cb.cb..ba.ba
              .cb.cbba.ba.
              .ccb.aa.baa.
              ..aabbbbaa..
              ....aaaa....`;

/** A rail on which a fork, a horseshoe and a rope hang. */
export function farmTools(): Picture {
  const wall = new Picture(48, 38);
  wall.fill(0, 2, 48, 3, "wood3");
  wall.fill(0, 2, 48, 1, "wood4");
  // The handle passes in front of the rail and ends at row 29, where the first row of the fork
  // covers it.
  wall.fill(8, 0, 2, 30, "wood4");
  wall.fill(9, 4, 1, 26, "wood3");
  // The pegs end at row 7, the first row of the horseshoe and of the rope, which are put over
  // them.
  for (const x of [26, 41]) wall.fill(x, 3, 2, 5, "wood1");
  return outlined(
    wall.put(textGrid(IRON, FORK), 3, 29).put(textGrid(IRON, SHOE), 20, 7).put(textGrid(ROPE, COIL), 36, 7),
  );
}

const BELL = `.....y.....
              ....yGy....
              ....yyy....
              ...yGGyg...
              ..yGGyyyg..
              ..yGyyyyg..
              ..yGyyyyg..
              ..yGyyyyg..
              .yGyyyyyyg.
              yGyyyyyyygg
              ggggggggggg
              ....yyg....
              .....g.....`;

/** A banner with a golden bell. */
export function bellBanner(): Picture {
  const cloth = new Picture(23, 40).repaint((_, x, y) => {
    // The rod. Only x 0 and x 22 leave no remainder, so just its two ends are bright.
    if (y < 2) return x % 22 === 0 ? "gold3" : "gold1";
    const inside = x > 1 && x < 21;
    // The lower edge comes to a point: the cloth reaches row 39 at x 11, but only row 32 at x 2.
    if (!inside || y > 39 - Math.abs(x - 11) * 0.7) return null;
    // A golden hem, one pixel wide at the sides and about two rows high along the slanted edge.
    if (x === 2 || x === 20 || y > 37 - Math.abs(x - 11) * 0.7) return "gold1";
    return x < 6 ? "violet1" : x > 16 ? "night2" : "violet0";
  });
  return outlined(cloth.put(textGrid({ y: "gold2", G: "gold3", g: "gold1" }, BELL), 6, 10));
}

const SKULL = `.wwwwww.
               wwwwwwwd
               wkkwwkkd
               wkkwwkkd
               wwwkkwwd
               .wwwwwd.
               .wkwkwd.`;

/** A hole in the wall with the skulls of former abbots, and a candle between them. */
export function skullNiche(): Picture {
  const niche = new Picture(36, 24).repaint((_, x, y) => {
    const frame = x < 3 || x > 32 || y < 3 || y > 20;
    // Dark joints every 9 pixels, moved by 2 with each 6 rows. The lower and right sides of the
    // frame are lighter than the upper and left ones.
    if (frame) return (x + 2 * Math.floor(y / 6)) % 9 === 0 ? "stone0" : y < 3 || x < 3 ? "stone2" : "stone3";
    // The frame throws a shadow on the upper and left part of the back wall.
    return y < 7 || x < 5 ? OUTLINE : "night1";
  });
  const skull = textGrid({ w: "sail2", d: "sail0", k: "night0" }, SKULL);
  // The candle and both skulls end at row 20, right above the lower side of the frame.
  niche.fill(17, 14, 3, 7, "sail1");
  niche.fill(17, 10, 3, 3, "gold1");
  niche.fill(18, 9, 1, 4, "gold3");
  return outlined(niche.put(skull, 6, 14).put(skull, 23, 14));
}

/** The face of a tower clock, which shows ten past ten. */
export function clockFace(): Picture {
  // The centre of 40 pixels lies between pixels 19 and 20, so the face is symmetric.
  const middle = 19.5;
  const face = new Picture(40, 40).repaint((_, x, y) => {
    const across = x - middle;
    const up = middle - y;
    const far = Math.hypot(across, up);
    if (far > 19.8) return null;
    if (far > 16) return across - up > 8 ? "gold1" : far > 18.5 ? "gold2" : "gold3";
    if (far > 15) return "wood1";
    // The angle in units of one hour, or 30 degrees. Whole numbers are the places of the marks.
    const hour = (Math.atan2(up, across) * 6) / Math.PI;
    // Multiplying by the distance keeps the marks equally wide all along: 2.2 of these units are
    // about 1.15 pixels to each side.
    if (far > 11 && Math.abs(hour - Math.round(hour)) * far < 2.2) return "wood1";
    return across - up > 14 ? "sail1" : "sail2";
  });
  // Each hand is drawn twice, one row apart, to be two pixels thick. The longer one points to the
  // two and the shorter one to the ten.
  for (const thick of [0, 1]) {
    line(face, [19, 19 + thick], [30, 13 + thick], "red1");
    line(face, [20, 19 + thick], [12, 14 + thick], "red1");
  }
  face.fill(18, 18, 4, 4, "gold1");
  return outlined(face);
}
