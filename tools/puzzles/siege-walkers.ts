// The small units on the siege's roads: three rats and two cats, who stand and walk in four directions.
import { Drawing, strip } from "../pictures/kit/drawing";
import type { Ink } from "../pictures/kit/ink";
import type { Ramp } from "../pictures/kit/light";
import type { Picture } from "../pictures/kit/picture";

const DOWN = 0;
const UP = 1;
const LEFT = 2;
const RIGHT = 3;
type Facing = typeof DOWN | typeof UP | typeof LEFT;

const STANDING = 6;
const WALKING = 8;
const BREATH = [0, 0, 0, 1, 1, 1];
const BOB = [0, 1, 1, 0, 0, 1, 1, 0];
const SWING = [2, 1, 0, -1, -2, -1, 0, 1];

/** Draws a hat over the middle of the head, or what the unit holds at its side. */
type Wear = (drawing: Drawing, x: number, y: number, facing: Facing, step: number) => void;

interface Folk {
  readonly size: number;
  readonly cat?: true;
  readonly fur: Ramp;
  readonly tail: Ink;
  readonly coat: Ramp;
  readonly hat: Wear;
  readonly hold: Wear;
}

function draw(folk: Folk, facing: Facing, step: number, walks: boolean): Picture {
  const { cat, coat, fur, hat, hold, size, tail } = folk;
  const [shade, face, light] = fur;
  const drawing = new Drawing(size, size);
  const middle = size / 2;
  const feet = size - 2;
  const bob = (walks ? BOB : BREATH)[step];
  const swing = walks ? SWING[step] : 0;

  if (facing !== UP)
    drawing.stroke([middle + 4, feet - 4], [middle + 7, feet - 6 - (step % 4 > 1 ? 1 : 0)], tail);
  const leg = (x: number, lifted: boolean) => drawing.box(x, feet - 2 - Number(lifted), 3, 2, shade);
  leg(facing === LEFT ? middle - 2 + swing : middle - 4, swing > 0);
  leg(facing === LEFT ? middle - 1 - swing : middle + 1, swing < 0);
  drawing.ball(middle, feet - 5 - bob * 0.5, 4.6, 4, coat, 3);
  if (facing === UP) drawing.stroke([middle, feet - 3], [middle + 2, feet], tail);

  const x = facing === LEFT ? middle - 1 : middle;
  const y = feet - 11 + bob;
  for (const side of [-1, 1]) (cat ? catEar : ratEar)(drawing, x + 4 * side, y, side, facing, fur);
  drawing.ball(x, y, 5.8, 4.6, fur, 2.5);
  if (facing === DOWN) {
    drawing.box(x - 3, y - 1, 1, 2, "night0").box(x + 2, y - 1, 1, 2, "night0");
    drawing.box(x - 1, y + 2, 2, 1, cat ? "heart2" : "heart1");
    // In this frame the unit blinks.
    if (!walks && step === 5) drawing.box(x - 3, y - 1, 1, 1, face).box(x + 2, y - 1, 1, 1, face);
  } else if (facing === LEFT) {
    if (cat) drawing.dot(x - 6, y + 1, "heart2");
    else drawing.box(x - 7, y + 1, 3, 2, light).dot(x - 7, y + 1, "heart1");
    drawing.box(x - 4, y - 1, 1, 2, "night0");
  }
  hat(drawing, x, y, facing, step);
  hold(drawing, facing === LEFT ? middle - 5 : middle, feet - 5, facing, step);
  return drawing.rim("night0");
}

function catEar(drawing: Drawing, x: number, y: number, side: number, _: Facing, [, face]: Ramp): void {
  drawing.shape(
    [
      [x - 2.5, y - 2],
      [x + side, y - 7],
      [x + 2.5, y - 2],
    ],
    face,
  );
}

function ratEar(drawing: Drawing, x: number, y: number, _: number, facing: Facing, fur: Ramp): void {
  const inside = facing === UP ? fur[0] : "heart2";
  drawing
    .ball(x, y - 4, 2.8, 2.8, fur)
    .dot(x - 0.5, y - 4.5, inside)
    .dot(x + 0.5, y - 3.5, inside);
}

/** A sheet with a row for each direction. In each row the unit first stands and then walks. */
function sheet(folk: Folk): Picture {
  const steps = Array.from({ length: STANDING + WALKING }, (_, i) => i);
  const frames = [DOWN, UP, LEFT, RIGHT].flatMap((direction) =>
    steps.map((i) => {
      const facing = direction === RIGHT ? LEFT : (direction as Facing);
      const walks = i >= STANDING;
      const frame = draw(folk, facing, walks ? i - STANDING : i, walks);
      return direction === RIGHT ? frame.mirrored() : frame;
    }),
  );
  return strip(frames, steps.length);
}

const BOW = [
  [0, -4],
  [-1, -3],
  [-2, -2],
  [-2, -1],
  [-2, 0],
  [-2, 1],
  [-1, 2],
  [0, 3],
] as const;

const FOLK = {
  rat_cavaleiro: {
    size: 24,
    fur: ["stone1", "stone3", "stone4"],
    tail: "heart2",
    coat: ["coat0", "coat1", "coat2"],
    hat: (drawing, x, y, facing) => {
      drawing
        .box(x - 5, y - 4, 10, 3, "stone3")
        .box(x - 5, y - 4, 10, 1, "stone4")
        .box(x - 5, y - 2, 10, 1, "stone1")
        .box(x - 1, y - 7, 2, 3, "red2")
        .dot(x + 1, y - 7, "red3");
      if (facing === DOWN) drawing.box(x - 1, y - 3, 2, 3, "stone2");
    },
    hold: (drawing, x, y, facing) => {
      if (facing === UP) return;
      drawing
        .box(x - 8, y - 2, 5, 5, "red1")
        .box(x - 7, y - 2, 1, 5, "gold2")
        .box(x - 8, y, 5, 1, "gold2")
        .box(x - 7, y + 3, 3, 1, "red0");
      if (facing === DOWN) drawing.box(x + 6, y - 6, 1, 7, "sea5").box(x + 5, y, 3, 1, "gold1");
    },
  },
  rat_arqueiro: {
    size: 24,
    fur: ["rock1", "rock3", "rock4"],
    tail: "heart2",
    coat: ["grass0", "turf0", "turf1"],
    hat: (drawing, x, y) => {
      drawing
        .shape(
          [
            [x - 6, y - 1],
            [x - 3, y - 5],
            [x + 5, y - 7],
            [x + 6, y - 1],
          ],
          "grass1",
        )
        .box(x - 6, y - 2, 12, 1, "grass0")
        .stroke([x + 3, y - 5], [x + 6, y - 8], "red2");
    },
    hold: (drawing, x, y, facing) => {
      if (facing === UP) {
        drawing
          .box(x + 1, y - 4, 3, 5, "wood2")
          .box(x + 1, y - 6, 1, 2, "sail2")
          .box(x + 3, y - 6, 1, 2, "sail2");
        return;
      }
      for (const [dx, dy] of BOW) drawing.dot(x - 5 + dx, y + dy, "wood3");
      drawing.box(x - 4, y - 3, 1, 6, "sail2");
    },
  },
  rat_mago: {
    size: 24,
    fur: ["violet0", "violet2", "sea5"],
    tail: "heart2",
    coat: ["night1", "violet0", "violet1"],
    hat: (drawing, x, y) => {
      drawing
        .shape(
          [
            [x - 5, y - 2],
            [x - 1, y - 10],
            [x + 2, y - 9],
            [x + 5, y - 2],
          ],
          "violet0",
        )
        .box(x - 7, y - 3, 14, 2, "night2")
        .box(x - 7, y - 3, 14, 1, "violet1")
        .dot(x - 1, y - 6, "gold2")
        .dot(x + 1, y - 5, "gold2");
    },
    hold: (drawing, x, y, facing, step) => {
      if (facing === UP) return;
      drawing
        .box(x - 7, y - 5, 1, 9, "wood3")
        .box(x - 8, y - 8, 3, 3, step % 4 < 2 ? "sea2" : "sea4")
        .dot(x - 7, y - 7, "sea5");
    },
  },
  min_gato_vira_lata: {
    size: 22,
    cat: true,
    fur: ["clay0", "gold1", "gold2"],
    tail: "clay0",
    coat: ["wood1", "wood2", "wood3"],
    hat: (drawing, x, y, facing) => {
      drawing.box(x - 5, y - 3, 10, 2, "red1").box(x - 5, y - 3, 10, 1, "red2");
      if (facing !== DOWN) drawing.box(x + 4, y - 3, 3, 1, "red1");
    },
    hold: (drawing, x, y, facing) => {
      if (facing !== UP)
        drawing.stroke([x - 6, y + 2], [x - 6, y - 4], "wood4").box(x - 7, y - 5, 3, 2, "stone3");
    },
  },
  min_gato_esqueleto: {
    size: 22,
    cat: true,
    fur: ["sail0", "sail2", "sea5"],
    tail: "sail0",
    coat: ["night0", "night1", "night2"],
    hat: (drawing, x, y, facing) => {
      if (facing === UP) return;
      drawing.box(x - 4, y - 1, 2, 2, "night0");
      if (facing === DOWN) drawing.box(x + 2, y - 1, 2, 2, "night0");
    },
    hold: (drawing, x, y, facing) => {
      if (facing === DOWN) drawing.box(x - 3, y - 2, 6, 1, "sail2").box(x - 3, y, 6, 1, "sail2");
    },
  },
} as const satisfies Record<string, Folk>;

export const WALKERS: Readonly<Record<string, () => Picture>> = Object.fromEntries(
  Object.entries<Folk>(FOLK).map(([key, folk]) => [key, () => sheet(folk)]),
);
