// The eight bosses, and the smith, who is built like them: one body that a table dresses and arms.
import { Drawing, strip } from "../pictures/kit/drawing";
import type { Ink } from "../pictures/kit/ink";
import type { Ramp } from "../pictures/kit/light";
import { Picture } from "../pictures/kit/picture";
import { textGrid } from "../pictures/kit/text-grid";

const SIZE = 40;
const COLUMNS = 29;
const IDLE = 6;
const HIT = 14;
const FALL = 20;
const BREATH = [0, 0, 1, 1, 1, 0];
const WAG = [0, 1, 2, 2, 1, 0];
const LEAN = [2, 3, 3, 2, 1, 0];
/** How far a beaten boss has sunk behind his wall in each frame. He raises a white flag meanwhile. */
const SINK = [0, -2, 1, 6, 11, 16, 20, 22, 22];

type Wear = (drawing: Drawing, x: number, y: number, step: number) => void;

interface Looks {
  readonly kind?: "toad" | "beaver" | "bone";
  readonly fur: Ramp;
  readonly belly: Ink;
  readonly coat: Ramp;
  readonly eye?: Ink;
  readonly masked?: true;
  readonly hat: Wear;
  readonly hold: Wear;
}

/** One frame of a boss, with the places of his parts. */
interface Pose {
  readonly drawing: Drawing;
  readonly looks: Looks;
  readonly column: number;
  readonly stands: boolean;
  /** Whether he has been hit or falls. */
  readonly beaten: boolean;
  /** Middle of the body, and below, top and middle of the head, and the waist. */
  readonly x: number;
  readonly top: number;
  readonly head: number;
  readonly waist: number;
  /** How far the face moves to the side to which he looks. */
  readonly turn: number;
}

function drawBoss(looks: Looks, column: number, left: boolean): Drawing {
  const hit = column >= HIT && column < FALL;
  const fallen = column - FALL;
  const falls = fallen >= 0;
  const breath = BREATH[column] ?? 0;
  const sink = SINK[fallen] ?? 0;
  const top = 11 + breath + sink;
  const pose: Pose = {
    drawing: new Drawing(SIZE, SIZE),
    looks,
    column,
    stands: column < IDLE,
    beaten: hit || falls,
    x: 19 + (LEAN[column - HIT] ?? 0),
    top,
    head: top + 8,
    waist: 30 + sink,
    turn: left ? -3 : 0,
  };
  const { drawing, waist, x } = pose;
  drawTail(pose, breath);
  drawBody(pose);
  const arm = pose.beaten ? -5 : breath;
  for (const hand of [x - 9, x + 10]) drawing.ball(hand, waist + arm, 3, 3.4, looks.fur);
  if (fallen < 3) looks.hold(drawing, x - 12, waist + arm, column);
  drawEars(pose);
  drawing.ball(x + 0.5, pose.head, 12, 8.6, looks.fur, 2.5);
  drawEyes(pose);
  drawMouth(pose);
  looks.hat(drawing, x + Math.max(0, fallen), top + 1 - (falls ? Math.min(4, fallen * 2) : 0), column);
  drawing.rim("night0");
  if (falls) surrender(drawing, fallen, sink);
  return drawing;
}

function drawTail({ column, looks, drawing, waist }: Pose, breath: number): void {
  const [, face, light] = looks.fur;
  if (looks.kind === "beaver") drawing.ball(33, waist + 1 - breath, 6, 4, ["wood0", "wood1", "wood2"]);
  if (looks.kind === "beaver" || looks.kind === "toad") return;
  const wag = WAG[column] ?? 2;
  const tip = 33 + (wag >> 1);
  drawing
    .stroke([27, waist + 4], [32, waist + 1], face, 2)
    .stroke([32, waist + 1], [tip, waist - 4 - wag], face, 2);
  if (looks.kind !== "bone") drawing.box(tip, waist - 5 - wag, 2, 2, light);
}

function drawBody({ looks, drawing, turn, waist, x }: Pose): void {
  const { belly, coat, fur, kind } = looks;
  drawing
    .box(x - 7, waist + 6, 5, 3, fur[0])
    .box(x + 3, waist + 6, 5, 3, fur[0])
    .ball(x + 0.5, waist + 1, 9, 7.6, coat, 2.8);
  if (kind === "bone") for (const rib of [-2, 1, 4]) drawing.box(x - 4 + turn, waist + rib, 9, 1, fur[2]);
  else drawing.ball(x + 0.5 + turn, waist + 3, 4.6, 4.6, [belly, belly, belly]);
  drawing.box(x - 8, waist - 5, 17, 2, coat[0]);
}

function drawEars({ looks, drawing, top, x }: Pose): void {
  const { fur, kind } = looks;
  if (kind === "toad") drawing.ball(x - 7, top + 2, 5, 5, fur).ball(x + 8, top + 2, 5, 5, fur);
  else if (kind === "beaver")
    drawing.ball(x - 9, top + 2, 3.5, 3.5, fur).ball(x + 10, top + 2, 3.5, 3.5, fur);
  else {
    for (const side of [-1, 1]) {
      const ear = x + 0.5 + side * 8;
      drawing
        .shape(
          [
            [ear - 5, top + 6],
            [ear + side * 3, top - 5],
            [ear + 5, top + 6],
          ],
          fur[1],
        )
        .shape(
          [
            [ear - 2, top + 4],
            [ear + side * 2, top - 1],
            [ear + 3, top + 4],
          ],
          kind === "bone" ? fur[0] : "heart2",
        );
    }
  }
}

function drawEyes(pose: Pose): void {
  const { beaten, head, looks, drawing, turn, x } = pose;
  const middle = x + turn;
  const apart = looks.kind === "toad" ? 8 : 6;
  drawEye(pose, middle - apart - 1);
  drawEye(pose, middle + apart - 1);
  if (beaten || looks.kind === "toad" || looks.kind === "bone") return;
  drawing
    .stroke([middle - apart - 2, head - 5], [middle - apart + 3, head - 3], "night0")
    .stroke([middle + apart + 3, head - 5], [middle + apart - 2, head - 3], "night0");
}

function drawEye({ beaten, column, head, looks, drawing, stands, top, turn }: Pose, x: number): void {
  const y = looks.kind === "toad" ? top + 1 : head - 2;
  if (beaten) {
    drawing.stroke([x, y], [x + 3, y + 3], "night0").stroke([x + 3, y], [x, y + 3], "night0");
    return;
  }
  if (looks.kind === "bone") {
    drawing.box(x, y - 1, 4, 5, "night0").box(x + 1, y + 1, 2, 2, looks.eye ?? "red2");
    return;
  }
  if (looks.masked) drawing.box(x - 2, y - 1, 8, 6, "night0");
  drawing.box(x, y, 4, 4, looks.eye ?? "sea5").box(x + (turn ? 0 : 1), y + 1, 2, 3, "night0");
  const blinks = stands && column === 4;
  if (blinks) drawing.box(x, y, 4, 3, looks.fur[1]);
}

function drawMouth({ beaten, head, looks, drawing, turn, x: body }: Pose): void {
  const x = body + turn;
  const { belly, fur, kind } = looks;
  if (kind === "toad") {
    drawing
      .stroke([x - 8, head + 3], [x + 9, head + 3], "night0")
      .dot(x - 9, head + 2, "night0")
      .dot(x + 10, head + 2, "night0")
      .box(x - 5, head + 4, 2, 1, "sea5")
      .box(x + 5, head + 4, 2, 1, "sea5");
  } else if (kind === "beaver") {
    drawing
      .ball(x + 0.5, head + 4, 6, 3.6, ["wood4", "rock4", "rock4"])
      .box(x - 1, head + 1, 4, 2, "night0")
      .box(x - 1, head + 5, 4, 4, "sea5")
      .box(x + 0.6, head + 5, 1, 4, "sail0");
  } else if (kind === "bone") {
    drawing.box(x, head + 2, 2, 2, "night0");
    for (let tooth = -3; tooth < 5; tooth += 2) drawing.box(x + tooth, head + 5, 1, 2, "night0");
  } else {
    const cheek: Ramp = [fur[2], belly, belly];
    drawing
      .ball(x - 2, head + 4, 3.4, 2.5, cheek)
      .ball(x + 3, head + 4, 3.4, 2.5, cheek)
      .box(x - 1, head + 1, 3, 2, "heart1");
    if (beaten) drawing.box(x - 1, head + 5, 3, 2, "red0");
    else {
      drawing
        .box(x - 3, head + 5, 2, 1, "night0")
        .box(x + 2, head + 5, 2, 1, "night0")
        .dot(x - 2, head + 6, "sea5")
        .dot(x + 2, head + 6, "sea5");
    }
  }
}

const STARS = [
  [8, 6],
  [20, 3],
  [31, 7],
] as const;

function surrender(drawing: Drawing, step: number, sink: number): void {
  drawing.repaint((ink, _, y) => (y > 38 ? null : ink));
  if (step > 4) {
    const y = Math.max(8, 30 - (step - 4) * 6);
    drawing
      .box(27, y, 1, 39 - y, "wood3")
      .box(28, y, 9, 6, "sea5")
      .box(28, y + 5, 9, 1, "stone4")
      .box(33 + (step % 2), y, 1, 6, "stone4");
  }
  if (step < 2) return;
  for (const [x, y] of STARS) {
    const fallen = y + Math.min(14, sink * 0.6);
    drawing.dot(x + (step % 3), fallen, "gold2").dot(x + 1 + (step % 3), fallen, "gold3");
  }
}

function crown(
  drawing: Drawing,
  x: number,
  y: number,
  [shade, face, light]: Ramp,
  gems: readonly [Ink, Ink],
): void {
  const picture = textGrid(
    { y: face, l: light, o: shade, r: gems[0], b: gems[1] },
    `
    l....l....l
    ly..lyl..ly
    lyyyyyyyyyy
    yyryybyyryy
    ooooooooooo`,
  );
  drawing.put(picture, x - 5, y);
}

const hammer: Wear = (drawing, x, y) => {
  drawing
    .stroke([x, y + 6], [x, y - 8], "wood3", 2)
    .box(x - 4, y - 12, 10, 5, "stone2")
    .box(x - 4, y - 12, 10, 1, "stone4")
    .box(x - 4, y - 8, 10, 1, "stone1");
};

const LOOKS = {
  gato_capataz: {
    fur: ["clay0", "gold1", "gold2"],
    belly: "gold3",
    coat: ["wood1", "wood2", "wood3"],
    hat: (drawing, x, y) => {
      drawing
        .ball(x, y + 1, 9, 6, ["gold1", "gold2", "gold3"], 2.4)
        .box(x - 10, y + 2, 20, 2, "gold1")
        .box(x - 10, y + 2, 16, 1, "gold3")
        .box(x - 1, y - 5, 2, 6, "gold1");
    },
    hold: hammer,
  },
  gato_preto: {
    fur: ["night0", "night1", "night2"],
    belly: "night2",
    coat: ["red0", "red1", "red2"],
    eye: "gold2",
    hat: (drawing, x, y) => {
      drawing
        .box(x - 10, y + 6, 20, 4, "red1")
        .box(x - 10, y + 6, 20, 1, "red2")
        .stroke([x + 9, y + 7], [x + 13, y + 5], "red1", 2);
    },
    hold: (drawing, x, y) => {
      drawing
        .stroke([x - 2, y + 4], [x + 4, y - 9], "sea5")
        .stroke([x - 1, y + 4], [x + 5, y - 9], "stone3")
        .box(x - 4, y + 3, 6, 2, "gold1");
    },
  },
  gato_bruxo: {
    fur: ["stone1", "stone2", "stone3"],
    belly: "stone4",
    coat: ["night1", "violet0", "violet1"],
    hat: (drawing, x, y) => {
      drawing
        .shape(
          [
            [x - 8, y + 3],
            [x - 3, y - 10],
            [x + 6, y - 12],
            [x + 3, y - 6],
            [x + 8, y + 3],
          ],
          "violet0",
        )
        .shape(
          [
            [x - 8, y + 3],
            [x - 3, y - 10],
            [x, y - 11],
            [x - 3, y + 3],
          ],
          "violet1",
        )
        .box(x - 12, y + 2, 24, 3, "night2")
        .box(x - 12, y + 2, 18, 1, "violet1")
        .box(x - 8, y, 16, 2, "gold1")
        .box(x - 2, y - 1, 4, 4, "gold2");
    },
    hold: (drawing, x, y, step) => {
      drawing
        .stroke([x, y + 6], [x, y - 7], "wood3", 2)
        .ball(x + 1, y - 9, 3.4, 3.4, ["gem0", step % 2 ? "gem1" : "gem2", "sea5"]);
    },
  },
  lorde_sapo: {
    kind: "toad",
    fur: ["grass0", "gem0", "gem1"],
    belly: "gem2",
    coat: ["violet0", "violet1", "violet2"],
    hat: (drawing, x, y) => {
      drawing
        .box(x - 6, y - 6, 12, 8, "night1")
        .box(x - 6, y - 6, 3, 8, "night2")
        .box(x - 6, y - 1, 12, 2, "red2")
        .box(x - 9, y + 2, 18, 2, "night1")
        .box(x - 9, y + 2, 14, 1, "night2");
    },
    hold: (drawing, x, y) => {
      drawing
        .stroke([x, y + 6], [x, y - 3], "gold1")
        .ball(x + 0.5, y - 5, 2.5, 2.5, ["red1", "red2", "red3"]);
    },
  },
  rei_castor: {
    kind: "beaver",
    fur: ["wood1", "wood2", "wood3"],
    belly: "wood4",
    coat: ["red0", "red1", "red2"],
    hat: (drawing, x, y) => crown(drawing, x, y - 4, ["gold1", "gold2", "gold3"], ["heart1", "coat1"]),
    hold: (drawing, x, y) => {
      drawing
        .stroke([x, y + 6], [x, y - 6], "gold1", 2)
        .ball(x + 1, y - 8, 3, 3, ["coat0", "coat1", "coat2"]);
    },
  },
  chefe_bandido: {
    fur: ["stone0", "stone1", "stone2"],
    belly: "stone4",
    coat: ["grass0", "grass1", "turf0"],
    masked: true,
    hat: (drawing, x, y) => {
      drawing
        .ball(x, y + 1, 9, 5.5, ["wood0", "wood1", "wood2"])
        .box(x - 13, y + 3, 26, 2, "wood1")
        .box(x - 13, y + 3, 18, 1, "wood2")
        .box(x - 8, y + 1, 16, 2, "red1")
        .stroke([x + 5, y], [x + 9, y - 7], "sail2", 2);
    },
    hold: (drawing, x, y) => {
      drawing
        .ball(x + 1, y, 5.5, 6, ["wood2", "wood3", "wood4"])
        .box(x - 1, y - 7, 4, 2, "wood1")
        .put(textGrid({ y: "gold2" }, ".yy.\nyyyy\n.yy."), x - 1, y - 1);
    },
  },
  gato_esqueleto_arqueiro: {
    kind: "bone",
    fur: ["sail0", "sail2", "sea5"],
    belly: "sail1",
    coat: ["grass0", "grass1", "turf0"],
    hat: (drawing, x, y) => {
      drawing
        .shape(
          [
            [x - 11, y + 5],
            [x - 7, y - 3],
            [x + 4, y - 6],
            [x + 13, y - 3],
            [x + 11, y + 5],
          ],
          "grass1",
        )
        .box(x - 11, y + 4, 22, 2, "grass0")
        .stroke([x + 4, y - 4], [x + 9, y - 10], "red2", 2);
    },
    hold: (drawing, x, y) => {
      for (let i = -9; i <= 9; i++) drawing.box(x + 3 - Math.round((i * i) / 16), y + i - 2, 2, 1, "wood3");
      drawing
        .box(x - 3, y - 11, 1, 19, "sail2")
        .box(x - 6, y - 2, 12, 1, "wood4")
        .box(x + 6, y - 3, 2, 3, "stone4");
    },
  },
  gato_esqueleto: {
    kind: "bone",
    fur: ["stone3", "stone4", "sea5"],
    belly: "stone3",
    coat: ["night0", "night1", "night2"],
    eye: "coat2",
    hat: (drawing, x, y) => crown(drawing, x, y - 3, ["stone1", "stone2", "stone4"], ["violet1", "violet1"]),
    hold: (drawing, x, y) => {
      drawing
        .stroke([x, y + 6], [x, y - 11], "wood2", 2)
        .shape(
          [
            [x + 1, y - 13],
            [x - 9, y - 9],
            [x - 10, y - 4],
            [x - 5, y - 8],
            [x + 1, y - 8],
          ],
          "stone4",
        )
        .stroke([x - 9, y - 6], [x, y - 12], "stone2");
    },
  },
} as const satisfies Record<string, Looks>;

/** A boss's sheet. In the first row he faces the player, in the last one he looks left; the game reads only these. On
 * the bridge the boss stands at the screen's edge, so he is drawn further left in his cell there. */
function sheet(looks: Looks): Picture {
  const picture = new Picture(SIZE * COLUMNS, 3 * SIZE);
  for (const row of [0, 2]) {
    for (let column = 0; column < COLUMNS; column++) {
      if (column >= IDLE && column < HIT) continue;
      const boss = drawBoss(looks, column, row === 2);
      if (row === 2) boss.repaint((_, x, y) => boss.get(x + 5, y));
      picture.put(boss, column * SIZE, row * SIZE);
    }
  }
  return picture;
}

export const BOSSES: Readonly<Record<string, () => Picture>> = Object.fromEntries(
  Object.entries<Looks>(LOOKS).map(([key, looks]) => [`boss_${key}`, () => sheet(looks)]),
);

const SMITH: Looks = {
  fur: ["stone1", "stone3", "stone4"],
  belly: "wood2",
  coat: ["wood1", "wood2", "wood3"],
  hat: (drawing, x, y) => {
    drawing
      .ball(x - 9, y + 1, 4.5, 4.5, ["stone1", "stone3", "heart2"])
      .ball(x + 10, y + 1, 4.5, 4.5, ["stone1", "stone3", "heart2"])
      .box(x - 9, y + 3, 20, 3, "red1")
      .box(x - 9, y + 3, 16, 1, "red2");
  },
  hold: hammer,
};

export function smith(): Picture {
  return strip(BREATH.map((_, column) => drawBoss(SMITH, column, false)));
}

const BOW = [
  [14, 6],
  [15, 7],
  [16, 8],
  [16, 9],
  [16, 10],
  [16, 11],
  [15, 12],
  [14, 13],
] as const;

function drawArcher(step: number): Picture {
  const pull = [0, 1, 2, 3, 3, 0][step];
  const drawing = new Drawing(18, 18)
    .ball(9, 14, 5, 5, ["grass0", "grass1", "turf0"])
    .shape(
      [
        [4, 5],
        [5, 0],
        [8, 4],
      ],
      "gold1",
    )
    .shape(
      [
        [10, 4],
        [13, 0],
        [14, 5],
      ],
      "gold1",
    )
    .ball(9, 7, 5.6, 4.4, ["clay0", "gold1", "gold2"])
    .box(6, 6, 1, 2, "night0")
    .box(10, 6, 1, 2, "night0")
    .dot(8, 9, "heart2");
  for (const [x, y] of BOW) drawing.dot(x, y, "wood3");
  drawing.stroke([14, 6], [14 - pull, 9], "sail2").stroke([14 - pull, 10], [14, 13], "sail2");
  const loaded = step < 5;
  if (loaded) drawing.stroke([13 - pull, 10], [17 - (pull ? 0 : 1), 10], "sail2").dot(17, 10, "stone4");
  return drawing.rim("night0");
}

export function archer(): Picture {
  return strip(BREATH.map((_, step) => drawArcher(step)));
}
