// The slime: it waits as a puddle, rises and bites. In frames 0 to 5 it rises, in 4 and 5 it bites, in 6 to 8 it
// dies.
import { paintedTone, part, type Ramp } from "../kit/light";
import { Picture } from "../kit/picture";
import { roundBody } from "../kit/shapes";
import { textGrid } from "../kit/text-grid";

const WIDTH = 54;
const HEIGHT = 66;
const MIDDLE = WIDTH / 2;
const SKIN: Ramp = ["night2", "violet0", "violet1"];
const OUTLINE = "night1";
const LIGHT = { x: -0.3, y: -0.34, width: 0.55, height: 0.62 };

// The game shows this figure at little more than half its size, so every mark of the face is at least two pixels
// wide.
const EYES = textGrid(
  { b: "night0", k: "night0", w: "gold3", y: "gold2" },
  `
  bbb..............bbb
  bbbbbb........bbbbbb
  bbbbbbbb....bbbbbbbb
  .yyybbbb....bbbbyyy.
  .wwykkkb....bkkkwwy.
  .wwykkk......kkkwwy.
  .yyykkk......kkkyyy.
  ..yykkk......kkkyy..`,
);
const SLEEPING = textGrid(
  { k: "night1" },
  `
  kk....kk....kk....kk
  kkkkkkkk....kkkkkkkk
  ..kkkk........kkkk..`,
);
const CROSSED_EYES = textGrid(
  { b: "night0" },
  `
  bb...bb....bb...bb
  bbb.bbb....bbb.bbb
  .bbbbb......bbbbb.
  ..bbb........bbb..
  .bbbbb......bbbbb.
  bbb.bbb....bbb.bbb
  bb...bb....bb...bb`,
);
const IVORY = { w: "sail2", s: "sail0" } as const;
const FANGS = {
  upper: textGrid(
    IVORY,
    `
    wwws
    wwws
    .ws.
    .ws.`,
  ),
  lower: textGrid(
    IVORY,
    `
    .ws.
    .ws.
    wwws
    wwws`,
  ),
};
const TEETH = {
  upper: textGrid(
    IVORY,
    `
    wws
    wws`,
  ),
  lower: textGrid(
    IVORY,
    `
    wws
    wws`,
  ),
};
const GLINT = textGrid(
  { g: "violet2" },
  `
  ...ggg
  ..gggg
  .ggg..
  gg....
  gg....
  ......
  gg....`,
);
const DROP = textGrid(
  { o: "night1", a: "night2", b: "violet0", c: "violet1" },
  `
  .ooo.
  occbo
  ocbao
  obaao
  .ooo.`,
);
const DRIP = textGrid(
  { a: "night2", c: "violet1" },
  `
  c..a
  c..a
  c..a
  .caa
  ..a.`,
);
const HORN = textGrid(
  { o: "wood1", a: "sail0", b: "sail1", c: "sail2" },
  `
  .ooo....
  .occo...
  .obcco..
  .obcccoo
  ..obccco
  ..oabbao
  ...oaaoo`,
);
const HORN_RIGHT = HORN.mirrored();

interface Mouth {
  readonly radius: number;
  /** Half the height of the open mouth. */
  readonly open: number;
  /** Distance of the mouth below the top of the head. */
  readonly y: number;
}

interface Pose {
  readonly height: number;
  /** Widths of waist and head, as shares of the foot's width. */
  readonly waist: number;
  readonly head: number;
  /** Distance of the horns below the top. */
  readonly horns: number;
  readonly mouth?: Mouth;
}

const FOOT = 46;
/** The mouth is wide when shut and high when open, so that two frames already look like a bite. */
const RISING: readonly Pose[] = [
  { height: 21, waist: 0.64, head: 0.7, horns: 4 },
  { height: 30, waist: 0.62, head: 0.72, horns: 4, mouth: { radius: 10, open: 4, y: 18 } },
  { height: 40, waist: 0.6, head: 0.73, horns: 5, mouth: { radius: 11, open: 6.5, y: 22 } },
  { height: 49, waist: 0.76, head: 0.86, horns: 3, mouth: { radius: 14, open: 4.5, y: 23 } },
  { height: 57, waist: 0.68, head: 0.82, horns: 3, mouth: { radius: 13.5, open: 12, y: 31 } },
];

export function slime(frame: number): Picture {
  const picture = new Picture(WIDTH, HEIGHT);
  const pose = RISING[frame - 1];
  if (pose) rise(picture, pose);
  else if (frame === 0) sleep(picture);
  else [swoon, burst, remains][frame - RISING.length - 1](picture);
  return picture;
}

/** Width of the body, which has a wide foot, a waist and a round head. `up` goes from 0 at the foot to 1 at the
 * top. */
function bellWidth(up: number, waist: number, head: number): number {
  const smooth = (t: number) => t * t * (3 - 2 * t);
  const lower = 1 - (1 - waist) * smooth(Math.min(1, up / 0.34));
  const upper = waist + (head - waist) * smooth(Math.min(1, Math.max(0, up - 0.34) / 0.5));
  const width = (up < 0.34 ? lower : upper) - (up < 0.045 ? 0.07 : 0);
  return up > 0.64 ? width * Math.sqrt(1 - ((up - 0.64) / 0.36) ** 2.3) : width;
}

function bell(picture: Picture, height: number, waist: number, head: number): void {
  const top = HEIGHT - height;
  part(picture, OUTLINE, (sheet) => {
    for (let y = top; y < HEIGHT; y++) {
      const half = (bellWidth((HEIGHT - y - 0.5) / height, waist, head) * FOOT) / 2;
      const v = Math.min(0.55, (y - top - height * 0.36) / (height * 0.42));
      for (let x = Math.round(MIDDLE - half); x < Math.round(MIDDLE + half); x++) {
        sheet.set(x, y, paintedTone((x + 0.5 - MIDDLE) / half, v, SKIN, LIGHT));
      }
    }
  });
}

function pool(picture: Picture, width: number, height: number): void {
  part(picture, OUTLINE, (sheet) =>
    roundBody(sheet, {
      x: MIDDLE,
      y: HEIGHT - height * 0.4,
      radius: width / 2,
      up: height * 0.6,
      down: height * 0.4,
      footPower: 3,
      ramp: SKIN,
    }),
  );
}

function horns(picture: Picture, left: number, right: number, leftY: number, rightY = leftY): void {
  picture.put(HORN, left, leftY).put(HORN_RIGHT, right, rightY);
}

function sleep(picture: Picture): void {
  pool(picture, FOOT, 13);
  picture.put(SLEEPING, MIDDLE - 9, HEIGHT - 8).put(GLINT, MIDDLE - 18, HEIGHT - 11);
}

function rise(picture: Picture, { height, waist, head, horns: drop, mouth }: Pose): void {
  const top = HEIGHT - height;
  const side = Math.round(22.5 * head * 0.62);
  horns(picture, MIDDLE - side - 5, MIDDLE + side - 3, top + drop - 7);
  bell(picture, height, waist, head);
  picture.put(GLINT, MIDDLE - 14 * head - 2, top + 3);
  const eyes = top + Math.round(4 + height * 0.06);
  picture.put(EYES, MIDDLE - 10, eyes);
  if (mouth) bite(picture, mouth, top);
  else picture.put(TEETH.upper, MIDDLE - 6, eyes + 9).put(TEETH.upper, MIDDLE + 3, eyes + 9);
  if (height > 35) picture.put(DRIP, MIDDLE - 14, HEIGHT - 12).put(DRIP, MIDDLE + 10, HEIGHT - 10);
}

const MOUTH_POWER = 2.6;

function bite(picture: Picture, { radius, open, y: below }: Mouth, top: number): void {
  const y = top + below;
  const wide = open > 5;
  part(picture, "night0", (sheet) => {
    const ramp = ["red0", "red0", "red0"] as const;
    const power = { topPower: MOUTH_POWER, footPower: MOUTH_POWER };
    roundBody(sheet, { x: MIDDLE, y, radius, up: open, down: open, ...power, ramp });
    if (!wide) return;
    // The tongue lies on the lower jaw.
    sheet.repaint((ink, px, py) => {
      const u = (px + 0.5 - MIDDLE) / (radius * 0.66);
      const v = (py - y - open * 0.8) / (open * 0.7);
      if (!ink || u * u + v * v >= 1) return ink;
      return py < y + open * 0.38 ? "heart1" : "heart0";
    });
  });
  const teeth = wide ? FANGS : TEETH;
  const step = wide ? 5 : 4;
  const count = Math.floor((radius - 2) / step);
  const lip = (x: number) => open * (1 - Math.abs(x / radius) ** MOUTH_POWER) ** (1 / MOUTH_POWER);
  for (let i = -count; i <= count; i++) {
    const x = i * step;
    picture.put(teeth.upper, MIDDLE + x - 2, y - lip(x) + 0.6);
    if (i === count) continue;
    const between = x + step / 2;
    picture.put(teeth.lower, MIDDLE + between - 2, y + lip(between) - teeth.lower.height - 0.4);
  }
}

function swoon(picture: Picture): void {
  horns(picture, MIDDLE - 21, MIDDLE + 13, HEIGHT - 43, HEIGHT - 45);
  bell(picture, 34, 0.72, 0.8);
  picture.put(GLINT, MIDDLE - 15, HEIGHT - 31).put(CROSSED_EYES, MIDDLE - 9, HEIGHT - 28);
  part(picture, "night0", (sheet) =>
    roundBody(sheet, {
      x: MIDDLE,
      y: HEIGHT - 13,
      radius: 8,
      up: 5,
      down: 5,
      ramp: ["red0", "red0", "heart0"],
    }),
  );
}

function burst(picture: Picture): void {
  pool(picture, 50, 16);
  horns(picture, MIDDLE - 22, MIDDLE + 14, HEIGHT - 34, HEIGHT - 38);
  picture.put(GLINT, MIDDLE - 17, HEIGHT - 13);
  for (const [x, y] of [
    [6, 26],
    [43, 24],
    [24, 31],
    [33, 21],
  ] as const) {
    picture.put(DROP, x, HEIGHT - y);
  }
}

function remains(picture: Picture): void {
  pool(picture, FOOT, 7);
  horns(picture, MIDDLE - 21, MIDDLE + 12, HEIGHT - 10);
  picture.put(DROP, 1, HEIGHT - 14).put(DROP, 48, HEIGHT - 11);
}
