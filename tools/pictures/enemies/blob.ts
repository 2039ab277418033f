// The blob: a sour tomato that hops. In frames 0 to 3 it walks, in 4 to 6 it dies.
import { part, type Ramp } from "../kit/light";
import { Picture } from "../kit/picture";
import { roundBody } from "../kit/shapes";
import { textGrid } from "../kit/text-grid";
import { SPROUTS, type SproutPose } from "./sprout";

/**
 * Draws one frame of a round creature on a canvas of fixed size. A table gives the measurements of
 * the four walking frames, and three functions draw the frames of its death. Body, feet, face and
 * sprout are layered from back to front, and most positions are counted from the middle column and
 * from the bottom. While it walks, the face and the sprout follow the top of the body, so a change
 * of height in the table moves them too.
 */
const WIDTH = 50;
const HEIGHT = 44;
const MIDDLE = WIDTH / 2;
const SKIN: Ramp = ["red1", "red2", "red3"];
const OUTLINE = "red0";

// The game shows this figure at three fifths of its size. Marks of the face that are less than two pixels wide would
// flicker there.
const EYES = textGrid(
  { b: "red0", k: "night0", w: "sea5" },
  `
  bbb..........bbb
  bbbbbb....bbbbbb
  wwbbbbb..bbbbbww
  wwwkkkb..bbkkkww
  wwwkkk....wkkkww
  wwwkkk....wkkkww
  wwwkkk....wkkkww
  .wwkkk....wkkkw.`,
);
const MOUTH = textGrid(
  { k: "red0", w: "sail2" },
  `
  kk........kk
  kkkkkkkkkkkk
  ..kkkkkkkk..
  ...www......
  ...www......`,
);
const CROSSED_EYES = textGrid(
  { b: "red0" },
  `
  bb...bb...bb...bb
  bbb.bbb...bbb.bbb
  .bbbbb.....bbbbb.
  ..bbb.......bbb..
  .bbbbb.....bbbbb.
  bbb.bbb...bbb.bbb
  bb...bb...bb...bb`,
);
const OUCH = textGrid(
  { k: "red0", r: "heart0" },
  `
  .kkkkk.
  kkrrrkk
  kkrrrkk
  .kkkkk.`,
);
const GLINT = textGrid(
  { g: "skin2" },
  `
  ..gggg
  .ggggg
  ggg...
  gg....
  ......
  gg....`,
);
const FOOT = textGrid(
  { o: "wood0", a: "wood1", b: "wood2", c: "wood3" },
  `
  ..ooooo..
  .occbbbo.
  ocbbbbbbo
  obbbbbaao
  ooooooooo`,
);
/**
 * Shared by both drops, so that they match the tones of the body.
 */
const DROPS = { o: "red0", a: "red1", b: "red2", c: "red3" } as const;
const DROP = textGrid(
  DROPS,
  `
  .ooo.
  occbo
  ocbao
  obaao
  .ooo.`,
);
const SMALL_DROP = textGrid(
  DROPS,
  `
  .oo.
  ocbo
  obao
  .oo.`,
);

/**
 * Lengths are in pixels. Feet are placed relative to the middle column, at their left edge.
 */
interface Step {
  readonly width: number;
  readonly height: number;
  /**
   * How far the body is above its resting height. The feet have their own lift and don't follow
   * it.
   */
  readonly hop: number;
  /** Place of each foot, and how far it is lifted. */
  readonly nearFoot: readonly [x: number, lift: number];
  readonly farFoot: readonly [x: number, lift: number];
  readonly sprout: SproutPose;
  /**
   * Moves the face and the sprout by this many pixels, and bends the body by one and a half times
   * as much.
   */
  readonly lean: number;
}

/**
 * In the hops the body is narrower and taller, 35 by 32 instead of 38 by 30. One foot is lifted in
 * each hop, first the far one and then the near one.
 */
const WALK: readonly Step[] = [
  { width: 38, height: 30, hop: 0, nearFoot: [-10, 0], farFoot: [2, 0], sprout: "flat", lean: 0 },
  { width: 35, height: 32, hop: 2, nearFoot: [-7, 0], farFoot: [4, 2], sprout: "back", lean: 1 },
  { width: 37, height: 31, hop: 0, nearFoot: [-5, 0], farFoot: [-1, 0], sprout: "flat", lean: 0 },
  { width: 35, height: 32, hop: 2, nearFoot: [-11, 2], farFoot: [5, 0], sprout: "up", lean: 1 },
];

export function blob(frame: number): Picture {
  const picture = new Picture(WIDTH, HEIGHT);
  const step = WALK[frame];
  // Frames from 4 on have no entry in the table and go to the list below: 4 is squash, 5 splash, 6
  // puddle. A higher number finds no function, and the call fails.
  if (step) walk(picture, step);
  else [squash, splash, puddle][frame - WALK.length](picture);
  return picture;
}

/**
 * Here foot is the row on which the body rests, not one of its feet.
 */
interface Body {
  readonly width: number;
  readonly height: number;
  readonly foot: number;
  readonly lean?: number;
  /** Share of the body's height above its widest row. */
  readonly above?: number;
}

function body(picture: Picture, { width, height, foot, lean = 0, above = 0.58 }: Body): void {
  // The widest row is placed so that the body ends exactly at foot. With height 30 and foot 42 it
  // is at 29.4, with 17.4 above and 12.6 below, so the top is at 12.
  part(picture, OUTLINE, (sheet) =>
    roundBody(sheet, {
      x: MIDDLE,
      y: foot - height * (1 - above),
      radius: width / 2,
      up: height * above,
      down: height * (1 - above),
      topPower: 2.1,
      footPower: 2.7,
      lean: lean * 1.5,
      ramp: SKIN,
    }),
  );
}

function walk(picture: Picture, { width, height, hop, nearFoot, farFoot, sprout, lean }: Step): void {
  const foot = HEIGHT - 2 - hop;
  const top = foot - height;
  // The far foot goes behind the body and the near one in front of it. The foot is 5 rows high, so
  // without lift it stands on the last row.
  picture.put(FOOT, MIDDLE + farFoot[0], HEIGHT - 5 - farFoot[1]);
  body(picture, { width, height, foot, lean });
  picture.put(FOOT, MIDDLE + nearFoot[0], HEIGHT - 5 - nearFoot[1]);
  // The last two rows of the sprout overlap the top of the body, so no gap opens between them.
  picture.put(SPROUTS[sprout], MIDDLE - 6 + lean, top - SPROUTS[sprout].height + 2);
  picture.put(GLINT, MIDDLE - 13 + lean, top + 5);
  // The eyes keep their share of the height when the body stretches. In frame 0 they are at 12 + 8
  // = 20 and the mouth is at 31.
  const eyes = top + Math.round(height * 0.27);
  picture.put(EYES, MIDDLE - 2 + lean, eyes);
  picture.put(MOUTH, MIDDLE + lean, eyes + 11);
}

function squash(picture: Picture): void {
  // Both feet are drawn before the body here, so it sinks down over them.
  for (const x of [-15, 6]) picture.put(FOOT, MIDDLE + x, HEIGHT - 5);
  body(picture, { width: 46, height: 20, foot: HEIGHT - 1 });
  picture.put(GLINT, MIDDLE - 17, HEIGHT - 18);
  picture.put(CROSSED_EYES, MIDDLE - 5, HEIGHT - 17);
  picture.put(OUCH, MIDDLE, HEIGHT - 8);
  picture.put(SPROUTS.up, MIDDLE - 6, HEIGHT - 31);
}

function splash(picture: Picture): void {
  // As wide as the whole canvas, and flat on its lower edge.
  body(picture, { width: 50, height: 9, foot: HEIGHT, above: 0.5 });
  picture.fill(11, HEIGHT - 7, 8, 1, "red3");
  picture.fill(14, HEIGHT - 6, 4, 1, "red3");
  picture
    .put(DROP, 4, HEIGHT - 17)
    .put(DROP, 40, HEIGHT - 19)
    .put(DROP, 27, HEIGHT - 15);
  // The sprout is thrown up: it was put at row 13 in the frame before, is at 8 here and lies at 35
  // in the puddle.
  picture.put(SMALL_DROP, 13, HEIGHT - 23).put(SPROUTS.back, MIDDLE - 8, HEIGHT - 36);
}

function puddle(picture: Picture): void {
  // Drawn without the body helper, since it needs a duller ramp, whose lightest tone is red2. The
  // bright line is added by hand below.
  part(picture, OUTLINE, (sheet) =>
    roundBody(sheet, {
      x: MIDDLE,
      y: HEIGHT - 2,
      radius: 22,
      up: 3,
      down: 2,
      ramp: ["red1", "red2", "red2"],
    }),
  );
  picture.fill(13, HEIGHT - 4, 6, 1, "red3");
  picture.put(SMALL_DROP, 1, HEIGHT - 9).put(SMALL_DROP, 44, HEIGHT - 12);
  picture.put(SPROUTS.flat, MIDDLE - 5, HEIGHT - 9);
}
