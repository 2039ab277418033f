// The brute: a lump of island that got up, with grass on whatever faces the sky. Frames 0 to 5 breathe, 6 to 14 slam;
// the fists land on frame 9.
import type { Ink } from "../kit/ink";
import { lightEdges, outline, part, type Ramp } from "../kit/light";
import { Picture } from "../kit/picture";
import { limb, type Point, roundBody } from "../kit/shapes";
import { textGrid } from "../kit/text-grid";
import { SPROUTS, type SproutPose } from "./sprout";

const WIDTH = 84;
const HEIGHT = 79;
const OUTLINE = "stone0";
/** What is nearer is lighter. */
const FAR: Ramp = ["stone0", "stone1", "stone2"];
const STONE: Ramp = ["stone1", "stone2", "stone3"];
const NEAR: Ramp = ["stone1", "stone3", "stone4"];

const FACE = {
  k: "night0",
  y: "gold2",
  w: "gold3",
  o: "gold1",
  d: "stone0",
  t: "sail2",
  s: "sail0",
  r: "red1",
} as const;
const SCOWL = textGrid(
  FACE,
  `
  kkk......kk
  .kkkkkkkkkk
  .kwyk.kkwyk
  ..oyk..koy.
  ...........
  ...........
  .t......t..
  .ttddddtt..
  dtsddddtsdd`,
);
const ROAR = textGrid(
  FACE,
  `
  kkk......kk
  .kkkkkkkkkk
  .kwwk.kkwwk
  ..kkk..kkk.
  .t......t..
  ddtdddddtd.
  drrrrrrrrd.
  dtrrrrrrtd.
  .ddddddddd.`,
);
const KNUCKLES = textGrid(
  { a: "stone1", c: "sea5" },
  `
  .c..c..c.
  a..a..a..
  a..a..a..`,
);
const CRACK = textGrid(
  { a: "stone1", c: "stone3" },
  `
  a.....
  aca...
  .aca..
  ..aa..
  ...aca
  ....a.`,
);
const PEBBLE = textGrid(
  { o: "stone0", a: "stone2", b: "stone3" },
  `
  .oo.
  obao
  oaao
  .oo.`,
);
const DUST = { a: "sand0", b: "sand2", c: "sand3" } as const;
const PUFF = textGrid(
  DUST,
  `
  ..cccc..
  .ccccbb.
  cccbbbba
  cbbbbbaa
  .aaaaaa.`,
);
const SMALL_PUFF = textGrid(
  DUST,
  `
  .cc.
  ccbb
  .ba.`,
);
/** How far the grass hangs down, column by column. */
const GRASS = [5, 6, 8, 7, 5, 4, 6, 7, 9, 7, 5, 4, 5, 7, 8, 6, 4, 5, 6, 8, 7, 5];

interface Pose {
  readonly torso: {
    readonly x: number;
    readonly y: number;
    readonly radius: number;
    readonly up: number;
    readonly down: number;
  };
  readonly head: Point;
  readonly nearFist: Point;
  readonly farFist: Point;
  readonly feet: readonly [near: Point, far: Point];
  readonly sprout: SproutPose;
  /** How far the sprout's stem bends to the right. */
  readonly sway: number;
  readonly armsUp?: boolean;
  readonly roar?: boolean;
  /** The near arm reaches out below the head. */
  readonly crouching?: boolean;
  /** Frames since the fists landed. */
  readonly dust?: number;
}

const STANDING: Pose = {
  torso: { x: 54, y: 45, radius: 18.5, up: 23, down: 24 },
  head: [42, 41],
  nearFist: [50, 70],
  farFist: [38, 71],
  feet: [
    [62, 77],
    [49, 77],
  ],
  sprout: "up",
  sway: 0,
};

/** The chest sinks and the head follows. */
function breath(chest: number, head: number, sprout: SproutPose, sway: number): Pose {
  const { torso } = STANDING;
  return { ...STANDING, torso: { ...torso, y: torso.y + chest }, head: [42, 41 + head], sprout, sway };
}

const POSES: readonly Pose[] = [
  breath(0, 0, "up", 0),
  breath(0, 1, "up", 0),
  breath(1, 1, "back", 1),
  breath(2, 2, "back", 1),
  breath(2, 1, "up", 0),
  breath(1, 0, "up", 0),
  {
    torso: { x: 58, y: 46, radius: 18, up: 24, down: 22 },
    head: [47, 36],
    nearFist: [60, 13],
    farFist: [44, 11],
    feet: [
      [64, 77],
      [50, 77],
    ],
    sprout: "back",
    sway: 3,
    armsUp: true,
  },
  {
    torso: { x: 56, y: 47, radius: 18, up: 23, down: 22 },
    head: [43, 39],
    nearFist: [45, 11],
    farFist: [31, 15],
    feet: [
      [64, 77],
      [50, 77],
    ],
    sprout: "back",
    sway: 4,
    armsUp: true,
  },
  {
    torso: { x: 52, y: 53, radius: 19, up: 20, down: 19 },
    head: [35, 48],
    nearFist: [26, 31],
    farFist: [17, 37],
    feet: [
      [64, 77],
      [50, 77],
    ],
    sprout: "up",
    sway: -3,
    armsUp: true,
    roar: true,
  },
  {
    torso: { x: 53, y: 63, radius: 21, up: 18, down: 15 },
    head: [33, 57],
    crouching: true,
    nearFist: [24, 72],
    farFist: [12, 73],
    feet: [
      [67, 77],
      [52, 77],
    ],
    sprout: "flat",
    sway: -2,
    roar: true,
    dust: 1,
  },
  {
    torso: { x: 53, y: 65, radius: 22, up: 17, down: 14 },
    head: [33, 59],
    crouching: true,
    nearFist: [24, 73],
    farFist: [12, 74],
    feet: [
      [68, 77],
      [52, 77],
    ],
    sprout: "back",
    sway: 3,
    roar: true,
    dust: 2,
  },
  {
    torso: { x: 53, y: 64, radius: 21, up: 18, down: 14 },
    head: [33, 58],
    crouching: true,
    nearFist: [24, 73],
    farFist: [12, 74],
    feet: [
      [67, 77],
      [52, 77],
    ],
    sprout: "up",
    sway: 1,
    dust: 3,
  },
  {
    torso: { x: 53, y: 63, radius: 21, up: 18, down: 15 },
    head: [33, 57],
    crouching: true,
    nearFist: [25, 72],
    farFist: [13, 73],
    feet: [
      [66, 77],
      [51, 77],
    ],
    sprout: "up",
    sway: -1,
    dust: 4,
  },
  {
    torso: { x: 53, y: 62, radius: 20, up: 19, down: 15 },
    head: [35, 56],
    crouching: true,
    nearFist: [29, 72],
    farFist: [17, 73],
    feet: [
      [65, 77],
      [50, 77],
    ],
    sprout: "up",
    sway: 0,
  },
  {
    torso: { x: 54, y: 52, radius: 18.5, up: 22, down: 20 },
    head: [39, 49],
    nearFist: [42, 71],
    farFist: [27, 73],
    feet: [
      [63, 77],
      [48, 77],
    ],
    sprout: "up",
    sway: 0,
  },
];

export function brute(frame: number): Picture {
  const pose = POSES[frame]!;
  const { torso, head, armsUp } = pose;
  const picture = new Picture(WIDTH, HEIGHT);
  if (pose.dust) throwPebbles(picture, pose.dust);
  arm(picture, [torso.x - torso.radius * 0.62, torso.y - 4], pose.farFist, 6.6, FAR, armsUp);
  pose.feet.forEach(([x, y], far) => {
    const ramp = far ? FAR : STONE;
    part(picture, OUTLINE, (sheet) =>
      roundBody(sheet, { x, y: y - 4, radius: 7, up: 9, down: 6.5, topPower: 3, footPower: 4, ramp }),
    );
  });
  growSprout(picture, pose);
  picture.put(back(pose));
  part(picture, OUTLINE, (sheet) => {
    const [x, y] = head;
    roundBody(sheet, { x, y, radius: 10.5, up: 9.5, down: 9.5, topPower: 2.8, footPower: 3.4, ramp: STONE });
  });
  picture.put(pose.roar ? ROAR : SCOWL, head[0] - 8, head[1] - 4);
  arm(
    picture,
    [torso.x + (armsUp ? -2 : 2), torso.y + (pose.crouching ? 5 : -2)],
    pose.nearFist,
    7.8,
    NEAR,
    armsUp,
  );
  picture.put(KNUCKLES, pose.nearFist[0] - 5, pose.nearFist[1] - (armsUp ? 1 : 2));
  if (pose.dust) raiseDust(picture, pose.dust);
  return picture;
}

function arm(picture: Picture, shoulder: Point, fist: Point, size: number, ramp: Ramp, up = false): void {
  const [x, y] = fist;
  part(picture, OUTLINE, (sheet) => {
    const elbow = [(shoulder[0] + x) / 2 + (up ? 3 : 5), (shoulder[1] + y) / 2 - (up ? 0 : 2)] as const;
    limb(
      sheet,
      [
        [...shoulder, size * 0.8],
        [...elbow, size * 0.72],
        [x, y, size * 0.75],
      ],
      "stone2",
    );
    lightEdges(sheet, ramp, { light: 2 });
  });
  const round = { radius: size * 1.12, up: size * 1.05, down: size * 0.95, topPower: 3, footPower: 3.4 };
  part(picture, OUTLINE, (sheet) => roundBody(sheet, { x, y: y - 1, ...round, ramp }));
}

/** The torso with its cracks, and grass on whatever faces up. */
function back({ torso }: Pose): Picture {
  const { x: middle, radius, up } = torso;
  const picture = new Picture(WIDTH, HEIGHT);
  const light = { x: -0.25, y: -0.5, width: 0.6, height: 0.36 };
  roundBody(picture, { ...torso, topPower: 2.5, footPower: up > 20 ? 2.1 : 3, ramp: STONE, light });
  outline(picture, OUTLINE);
  const blades = (x: number) => GRASS[(x - Math.round(middle) + 10 * GRASS.length) % GRASS.length]!;
  for (let x = 0; x < WIDTH; x++) {
    const steep = Math.abs(x - middle) / radius;
    const top = Array.from({ length: HEIGHT }, (_, y) => y).find((y) => picture.get(x, y));
    if (top === undefined || steep > 0.93) continue;
    const length = Math.round(blades(x) * (1.15 - steep * 0.5));
    const shaded = blades(x) > blades(x + 1);
    for (let row = 0; row <= length; row++) {
      picture.set(x, top + row, grassTone(row, row === length, shaded));
    }
  }
  return picture
    .put(CRACK, middle + 4, Math.max(torso.y + 1, torso.y - up + 14))
    .put(CRACK.mirrored(), middle - 6, torso.y + 7);
}

function grassTone(row: number, tip: boolean, shaded: boolean): Ink {
  if (row === 0) return "grass0";
  if (row === 1) return "grass4";
  if (tip) return "grass1";
  if (row < 4) return "grass3";
  return shaded ? "grass1" : "grass2";
}

const STEM = 7;

function growSprout(picture: Picture, { torso, sprout, sway }: Pose): void {
  const x = torso.x + 5;
  const y = Math.round(torso.y - torso.up + 1);
  for (let row = 0; row < STEM; row++) {
    const bend = Math.round(sway * (row / (STEM - 1)) ** 2);
    picture.set(Math.round(x) + bend, y - row, "wood1");
    picture.set(Math.round(x) + bend + 1, y - row, "wood3");
  }
  picture.put(SPROUTS[sprout], x - 5 + sway, y - 4 - SPROUTS[sprout].height);
}

/** Pebbles fly up and fall. */
function throwPebbles(picture: Picture, age: number): void {
  if (age > 3) return;
  const flight = HEIGHT - 15 - age * (7 - age);
  picture
    .put(PEBBLE, 5 - age, flight - 1)
    .put(PEBBLE, 34 + age * 3, flight - 8)
    .put(PEBBLE, 16, flight - 6);
}

/** Puffs roll away over the ground. */
function raiseDust(picture: Picture, age: number): void {
  picture.put(PUFF, 2 - age, HEIGHT - 6 - age).put(PUFF.mirrored(), 28 + age * 2, HEIGHT - 6 - (age >> 1));
  if (age < 4) picture.put(SMALL_PUFF, 8 - age, HEIGHT - 13 - age * 2);
}
