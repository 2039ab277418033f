// The brute: a piece of island that stands up, with grass on its upper sides. In frames 0 to 5 it breathes, in 6 to
// 14 it strikes; its fists land in frame 9.
import type { Ink } from "../kit/ink";
import { lightEdges, outline, part, type Ramp } from "../kit/light";
import { Picture } from "../kit/picture";
import { limb, type Point, roundBody } from "../kit/shapes";
import { textGrid } from "../kit/text-grid";
import { SPROUTS, type SproutPose } from "./sprout";

/**
 * Draws one frame of a large stone figure from a table of poses, where joints and centres are
 * given in pixels of the canvas. The parts are laid over each other from far to near: far arm,
 * feet, sprout, torso, head and near arm. Most of them have their own outline, so they stay
 * distinct in front of each other. After the fists land, a counter in the pose also drives dust
 * and flying stones, whose places follow from that counter alone. Some dust goes behind the
 * figure, while the rest and the stones go in front.
 */
const WIDTH = 112;
const HEIGHT = 79;
const OUTLINE = "stone0";
/** Colours of the far parts; those of near parts are lighter. */
const FAR: Ramp = ["stone0", "stone1", "stone2"];
/**
 * For the torso, the head and the near foot. Three ramps of rising lightness show the depth of the
 * parts.
 */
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
/**
 * Has the same 11 by 9 pixels as SCOWL, with the eyes in the same rows, so both can be put at the
 * same place on the head.
 */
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
const CHUNK = textGrid(
  { o: "stone0", s: "stone1", a: "stone2", b: "stone3" },
  `
  ..ooo...
  .obbaoo.
  obbaaaso
  obaaasso
  oaaassso
  .oossoo.
  ...oo...`,
);
const CLOD = textGrid(
  { o: "wood0", s: "soil0", a: "soil1", g: "grass2", h: "grass4" },
  `
  .ohhgo.
  ohgggho
  oaaaaso
  .oaasso
  ..oooo.`,
);
/** How far the grass hangs down in each column. */
const GRASS = [5, 6, 8, 7, 5, 4, 6, 7, 9, 7, 5, 4, 5, 7, 8, 6, 4, 5, 6, 8, 7, 5];

/**
 * The order matters, since the parts of an arm are taken by position. The fist is the centre of
 * the hand, not the end of the arm.
 */
type Arm = readonly [shoulder: Point, elbow: Point, fist: Point];

/**
 * All points are pixels of the canvas, with y growing downwards. The figure faces left, so its
 * head has a smaller x than its torso.
 */
interface Pose {
  /**
   * Here y is the widest row, and up and down are the distances from it to the top and the bottom
   * of the body.
   */
  readonly torso: {
    readonly x: number;
    readonly y: number;
    readonly radius: number;
    readonly up: number;
    readonly down: number;
  };
  readonly head: Point;
  readonly near: Arm;
  readonly far: Arm;
  /**
   * The centre of a foot is drawn 4 pixels above its point, so a y of 77 makes it reach the last
   * row.
   */
  readonly feet: readonly [near: Point, far: Point];
  readonly sprout: SproutPose;
  /** How far the sprout's stem bends to the right. */
  readonly sway: number;
  readonly roar?: boolean;
  /** Frames since the fists have landed. */
  readonly blast?: number;
}

/**
 * The pose at rest. Breathing changes only the torso, the head and the sprout, so the arms and
 * feet given here hold for frames 0 to 5.
 */
const STANDING: Pose = {
  torso: { x: 69, y: 45, radius: 19.5, up: 23, down: 24 },
  head: [55, 41],
  near: [
    [72, 43],
    [74, 56],
    [65, 70],
  ],
  far: [
    [57, 42],
    [52, 57],
    [50, 71],
  ],
  feet: [
    [78, 77],
    [64, 77],
  ],
  sprout: "up",
  sway: 0,
};

/** A frame of breathing: the chest sinks, and the head follows. */
function breath(chest: number, head: number, sprout: SproutPose, sway: number): Pose {
  const { torso } = STANDING;
  // The hands and feet stay still while the chest moves. With chest 2 and head 2 the torso is at y
  // 47 and the head at 43.
  return { ...STANDING, torso: { ...torso, y: torso.y + chest }, head: [55, 41 + head], sprout, sway };
}

/**
 * The index is the frame number. After six frames of breathing, frames 6 to 8 raise the fists and
 * swing them forward, 9 to 12 have them on the ground with blast 1 to 4, and 13 and 14 lead back
 * to the pose at rest. Inserting a pose moves all later frames.
 */
const POSES: readonly Pose[] = [
  breath(0, 0, "up", 0),
  breath(0, 1, "up", 0),
  breath(1, 1, "back", 1),
  breath(2, 2, "back", 1),
  breath(2, 1, "up", 0),
  breath(1, 0, "up", 0),
  {
    torso: { x: 71, y: 50, radius: 20, up: 22, down: 21 },
    head: [59, 36],
    near: [
      [77, 42],
      [82, 28],
      [70, 14],
    ],
    far: [
      [59, 41],
      [48, 29],
      [52, 14],
    ],
    feet: [
      [82, 77],
      [63, 77],
    ],
    sprout: "back",
    sway: 0,
  },
  {
    torso: { x: 69, y: 50, radius: 20, up: 22, down: 21 },
    head: [55, 38],
    near: [
      [74, 43],
      [76, 28],
      [58, 15],
    ],
    far: [
      [56, 43],
      [42, 31],
      [40, 18],
    ],
    feet: [
      [82, 77],
      [63, 77],
    ],
    sprout: "back",
    sway: -1,
  },
  {
    torso: { x: 68, y: 53, radius: 20, up: 21, down: 19 },
    head: [48, 47],
    near: [
      [71, 46],
      [60, 30],
      [39, 25],
    ],
    far: [
      [54, 48],
      [41, 36],
      [25, 32],
    ],
    feet: [
      [82, 77],
      [64, 77],
    ],
    sprout: "up",
    sway: -3,
    roar: true,
  },
  {
    torso: { x: 73, y: 54, radius: 20, up: 20, down: 18 },
    head: [52, 47],
    near: [
      [68, 52],
      [54, 62],
      [40, 71],
    ],
    far: [
      [58, 54],
      [40, 62],
      [25, 72],
    ],
    feet: [
      [88, 77],
      [71, 77],
    ],
    sprout: "flat",
    sway: -2,
    roar: true,
    blast: 1,
  },
  {
    torso: { x: 73, y: 57, radius: 21, up: 19, down: 16 },
    head: [51, 51],
    near: [
      [68, 56],
      [54, 64],
      [40, 72],
    ],
    far: [
      [58, 57],
      [40, 64],
      [25, 73],
    ],
    feet: [
      [89, 77],
      [71, 77],
    ],
    sprout: "back",
    sway: 3,
    roar: true,
    blast: 2,
  },
  {
    torso: { x: 73, y: 56, radius: 21, up: 20, down: 17 },
    head: [51, 50],
    near: [
      [68, 55],
      [54, 64],
      [40, 72],
    ],
    far: [
      [58, 56],
      [40, 64],
      [25, 73],
    ],
    feet: [
      [89, 77],
      [71, 77],
    ],
    sprout: "up",
    sway: 1,
    blast: 3,
  },
  {
    torso: { x: 73, y: 55, radius: 20, up: 20, down: 18 },
    head: [52, 49],
    near: [
      [68, 54],
      [55, 63],
      [41, 72],
    ],
    far: [
      [58, 55],
      [41, 63],
      [27, 73],
    ],
    feet: [
      [88, 77],
      [71, 77],
    ],
    sprout: "up",
    sway: -1,
    blast: 4,
  },
  {
    torso: { x: 72, y: 53, radius: 20, up: 21, down: 19 },
    head: [53, 48],
    near: [
      [69, 52],
      [59, 62],
      [46, 72],
    ],
    far: [
      [58, 53],
      [44, 62],
      [33, 73],
    ],
    feet: [
      [86, 77],
      [69, 77],
    ],
    sprout: "up",
    sway: 0,
  },
  {
    torso: { x: 70, y: 49, radius: 19.5, up: 22, down: 21 },
    head: [54, 45],
    near: [
      [71, 47],
      [68, 59],
      [56, 71],
    ],
    far: [
      [57, 47],
      [48, 60],
      [42, 72],
    ],
    feet: [
      [81, 77],
      [66, 77],
    ],
    sprout: "up",
    sway: 0,
  },
];

export function brute(frame: number): Picture {
  // The frame has to be from 0 to 14. With any other number there is no pose, and taking it apart
  // in the next line fails.
  const pose = POSES[frame];
  const { head, near, far, blast } = pose;
  const picture = new Picture(WIDTH, HEIGHT);
  // The count starts at 1 and not at 0, so this test also tells frames with an impact from those
  // without one.
  if (blast) raiseDust(picture, DUST_BEHIND, blast);
  arm(picture, far, 7.6, FAR);
  // The second parameter is the index: 0 for the near foot and 1 for the far one, which gets the
  // darker ramp.
  pose.feet.forEach(([x, y], away) => {
    const ramp = away ? FAR : STONE;
    part(picture, OUTLINE, (sheet) =>
      roundBody(sheet, { x, y: y - 4, radius: 8, up: 10, down: 6.5, topPower: 3, footPower: 4, ramp }),
    );
  });
  // Drawn before the torso, which then covers the root of the stem.
  growSprout(picture, pose);
  picture.put(back(pose));
  part(picture, OUTLINE, (sheet) => {
    const [x, y] = head;
    roundBody(sheet, { x, y, radius: 10.5, up: 9.5, down: 9.5, topPower: 2.8, footPower: 3.4, ramp: STONE });
  });
  // The face is 11 pixels wide but starts 8 to the left of the head's centre, so it looks to the
  // left.
  picture.put(pose.roar ? ROAR : SCOWL, head[0] - 8, head[1] - 4);
  // Comes after the head and the face, because a raised or striking arm passes in front of them.
  arm(picture, near, 8.8, NEAR);
  const [, elbow, fist] = near;
  // The knuckles sit one pixel lower when the fist is above the elbow. In frame 6 the fist is at y
  // 14 and they start at 13; in frame 9 it is at 71 and they start at 69.
  picture.put(KNUCKLES, fist[0] - 5, fist[1] - (elbow[1] > fist[1] ? 1 : 2));
  if (blast) {
    raiseDust(picture, DUST_BEFORE, blast);
    throwStones(picture, blast);
  }
  return picture;
}

/** An arm. It is thick at the shoulder and at the wrist. */
function arm(picture: Picture, [shoulder, elbow, fist]: Arm, size: number, ramp: Ramp): void {
  part(picture, OUTLINE, (sheet) => {
    // For the near arm with size 8.8 the radii are 9.24 at the shoulder and 7.92 at the elbow and
    // the wrist.
    limb(
      sheet,
      [
        [...shoulder, size * 1.05],
        [...elbow, size * 0.9],
        [...fist, size * 0.9],
      ],
      "stone2",
    );
    // The limb is filled with one tone first, and the ramp of the near or far arm comes in only
    // here.
    lightEdges(sheet, ramp, { light: 2 });
  });
  const [x, y] = fist;
  // The fist is wider than the wrist. For the near arm it has a radius of 10.12 and reaches 9 up
  // and 8.36 down. It is a part of its own, so its outline separates it from the arm.
  const round = { radius: size * 1.15, up: Math.round(size), down: size * 0.95, topPower: 3, footPower: 3.4 };
  part(picture, OUTLINE, (sheet) => roundBody(sheet, { x, y: y - 1, ...round, ramp }));
}

/** The body with its cracks, and grass on its upper sides. */
function back({ torso }: Pose): Picture {
  const { x: middle, radius, up } = torso;
  const picture = new Picture(WIDTH, HEIGHT);
  const light = { x: -0.25, y: -0.5, width: 0.6, height: 0.36 };
  // When the body is pressed down, with up at 20 or less as in frames 9 to 12, its underside gets
  // fuller.
  roundBody(picture, { ...torso, topPower: 2.5, footPower: up > 20 ? 2.1 : 3, ramp: STONE, light });
  // The outline comes before the grass, which replaces it along the top.
  outline(picture, OUTLINE);
  // The pattern is counted from the middle of the torso, so the grass moves with the body. The
  // added multiple of its length keeps the remainder from being negative: with the middle at 69, x
  // 60 gives 211 % 22 = 13 and a blade of 7.
  const blades = (x: number) => GRASS[(x - Math.round(middle) + 10 * GRASS.length) % GRASS.length];
  for (let x = 0; x < WIDTH; x++) {
    // 0 at the middle of the body and 1 at its side. The outermost columns get no grass.
    const steep = Math.abs(x - middle) / radius;
    // The highest painted pixel of the column, which belongs to the outline. Columns beside the
    // body have none and are skipped.
    const top = Array.from({ length: HEIGHT }, (_, y) => y).find((y) => picture.get(x, y));
    if (top === undefined || steep > 0.93) continue;
    // Blades get shorter towards the sides. At x 60 with radius 19.5, steep is 0.46 and a blade of
    // 7 becomes 6.
    const length = Math.round(blades(x) * (1.15 - steep * 0.5));
    // A blade is in shade where the one to its right is shorter, which makes the right side of
    // each tuft dark.
    const shaded = blades(x) > blades(x + 1);
    for (let row = 0; row <= length; row++) {
      picture.set(x, top + row, grassTone(row, row === length, shaded));
    }
  }
  return picture
    .put(CRACK, middle + 4, Math.max(torso.y + 1, torso.y - up + 14))
    .put(CRACK.mirrored(), middle - 6, torso.y + 7);
}

/**
 * The order of the tests matters: the dark edge and the bright row below it come before the tip. A
 * length of 6 without shade gives grass0, grass4, grass3 twice, grass2 twice and grass1.
 */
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
  // One pixel below the top of the torso, so that the stem starts inside the body. At rest this is
  // row 23.
  const y = Math.round(torso.y - torso.up + 1);
  for (let row = 0; row < STEM; row++) {
    // The bend grows with the square of the height, so the root stays in place and the top is
    // moved by exactly sway. With sway -3, row 3 moves by -1 and row 6 by -3.
    const bend = Math.round(sway * (row / (STEM - 1)) ** 2);
    picture.set(Math.round(x) + bend, y - row, "wood1");
    picture.set(Math.round(x) + bend + 1, y - row, "wood3");
  }
  // Moved by the same sway as the top of the stem, and low enough to cover its last two rows.
  picture.put(SPROUTS[sprout], x - 5 + sway, y - 4 - SPROUTS[sprout].height);
}

/** The place where the fists hit the ground. */
const IMPACT = 32;

/**
 * A negative distance or speed is to the left of the impact, and a positive one to the right.
 */
interface Puff {
  /** Distance in pixels from that place, at first and with each frame. */
  readonly from: number;
  readonly speed: number;
  readonly radius: number;
  /**
   * Pixels it goes up with each frame after the first.
   */
  readonly rise: number;
}

/**
 * Large puffs close to the impact, which rise behind the figure. The largest is in the middle and
 * rises fastest.
 */
const DUST_BEHIND: readonly Puff[] = [
  { from: -14, speed: -1.5, radius: 8, rise: 1 },
  { from: 16, speed: 1.5, radius: 8, rise: 1 },
  { from: -8, speed: -1, radius: 10, rise: 2.5 },
  { from: 7, speed: 0.5, radius: 11, rise: 3 },
  { from: -1, speed: -0.5, radius: 12, rise: 4 },
];
/**
 * Smaller puffs, which stay low. None starts between -15 and 18, so the fists aren't hidden behind
 * their centres.
 */
const DUST_BEFORE: readonly Puff[] = [
  { from: -21, speed: -1, radius: 4, rise: 0 },
  { from: -15, speed: -1.5, radius: 5.5, rise: 0.5 },
  { from: 18, speed: 2, radius: 5, rise: 0.5 },
  { from: 24, speed: 2.5, radius: 6.5, rise: 1 },
  { from: 31, speed: 3, radius: 4, rise: 0 },
];
/** Sizes of the dust in each frame: it grows, and then becomes thin. */
const SWELL = [1.05, 1.15, 0.9, 0.6];

/** Draws a cloud of dust. Its puffs have one outline together. */
function raiseDust(picture: Picture, puffs: readonly Puff[], age: number): void {
  part(picture, "sand0", (sheet) => {
    for (const { from, speed, radius: full, rise } of puffs) {
      // The age runs from 1 to 4, one for each entry of the sizes. A longer blast needs more
      // entries there.
      const radius = full * SWELL[age - 1];
      // The centre is less than one radius above the lower edge, so the puff seems to lie on the
      // ground. The first puff behind, at age 2, has a radius of 9.2 and its centre at x 15 and y
      // 70.64.
      const y = HEIGHT - radius * 0.8 - rise * (age - 1);
      const body = { x: IMPACT + from + speed * age, y, radius, up: radius, down: radius };
      roundBody(sheet, { ...body, topPower: 2, footPower: 2, ramp: ["sand1", "sand2", "sand3"] });
    }
  });
}

/** The stones that fly up, with their speeds to the right and up in pixels for each frame. */
const STONES = [
  { stone: CHUNK, across: -7, up: 27 },
  { stone: CLOD, across: -3, up: 30 },
  { stone: PEBBLE, across: -5, up: 32 },
  { stone: PEBBLE, across: -9, up: 23 },
  { stone: CLOD, across: -8, up: 18 },
  { stone: PEBBLE, across: 0, up: 31 },
];
/**
 * Pull of the ground. It is multiplied by the square of the age.
 */
const FALL = 7;

function throwStones(picture: Picture, age: number): void {
  for (const { stone, across, up } of STONES) {
    // Height above the start after so many frames. For the chunk with 27 this gives 20, 26, 18 and
    // then -4.
    const height = up * age - FALL * age * age;
    // A stone that has come down again isn't drawn. At age 1 the chunk is put at x 32 - 7 - 4 = 21
    // and y 79 - 8 - 20 = 51.
    if (height > 0) picture.put(stone, IMPACT + across * age - stone.width / 2, HEIGHT - 8 - height);
  }
}
