// The body plans: which boxes hang on which joint of an animal, and how their faces are painted. Ears and tails are
// what tells the animals apart from afar.
import {
  BACK,
  BOTTOM,
  type CharBuilder,
  type FacePaint,
  FRONT,
  type JointName,
  LEFT,
  type Place,
  pixels,
  RIGHT,
  TOP,
} from "./char-builder";
import type { CharKind } from "./char-palettes";

/** The last letter of joint names on the left and right, and the sign of x there. */
const SIDES = [
  ["L", -1],
  ["R", 1],
] as const;
const TAIL = ["tail0", "tail1", "tail2", "tail3"] as const satisfies readonly JointName[];

const HEADS: Readonly<Record<CharKind, (builder: CharBuilder) => void>> = {
  rat: mouseHead,
  cat: catHead,
  squirrel: squirrelHead,
  beaver: beaverHead,
  monkey: monkeyHead,
  lumo: lumoHead,
};

const TAILS: Readonly<Record<CharKind, (builder: CharBuilder) => void>> = {
  rat: mouseTail,
  cat: catTail,
  squirrel: squirrelTail,
  beaver: beaverTail,
  monkey: monkeyTail,
  lumo: (builder) => tail(builder, [0, 0, 0], [0, 0, 0, 0]),
};

export function buildBody(builder: CharBuilder): void {
  trunk(builder);
  HEADS[builder.palette.kind](builder);
  TAILS[builder.palette.kind](builder);
  crown(builder);
}

function trunk(builder: CharBuilder): void {
  const { kind, belly, bellyPatch = belly, dark, pink, shade, stripes, pack, packD } = builder.palette;
  const paws: Record<CharKind, string> = {
    rat: pink,
    cat: belly,
    squirrel: belly,
    beaver: dark,
    monkey: dark,
    lumo: belly,
  };
  const paw = paws[kind];
  builder.joint("torso", null, [0, 3, 0]);
  builder.joint("neck", "torso", [0, 5, 0.3]);
  for (const [side, sign] of SIDES) {
    builder.joint(`hip${side}`, null, [1.6 * sign, 3, 0]);
    builder.box("leg", [2, 3, 2.4], [0, -1.5, 0], `hip${side}`, (face, _x, y, _width, height) =>
      y >= height - (face === FRONT ? 3 : 2) ? paw : undefined,
    );
    builder.box("toe", [2, 0.8, 1], [0, -2.6, 1.6], `hip${side}`, () => paw);
    builder.joint(`arm${side}`, "torso", [3.7 * sign, 4.6, 0]);
    builder.box("arm", [1.6, 4, 1.8], [0, -1.8, 0], `arm${side}`, (_face, _x, y, _width, height) =>
      y >= height - 2 ? paw : undefined,
    );
  }
  builder.box("body", [6, 5, 4], [0, 2.5, 0], "torso", (face, x, y, width, height) => {
    if (face === FRONT && x >= 2 && x <= width - 3 && y >= 1) {
      const corner = (x === 2 || x === width - 3) && (y === 1 || y === height - 1);
      return corner ? undefined : bellyPatch;
    }
    const striped = stripes && (face === RIGHT || face === LEFT || face === BACK);
    return striped && y % 4 === 1 && (x + y) % 6 < 4 ? shade : undefined;
  });
  if (!pack || !packD) return;
  builder.box("pack", [4.4, 4.2, 1.8], [0, 2.8, -2.9], "torso", (face, _x, y) =>
    face === FRONT || face === TOP || (face === BACK && y <= 2) ? packD : pack,
  );
  for (const x of [-2, 2]) builder.box("strap", [0.8, 4.6, 0.3], [x, 2.6, 2.05], "torso", () => packD);
}

function mouseHead(builder: CharBuilder): void {
  const { eye, pink, belly, dark } = builder.palette;
  builder.box("head", [7, 6, 6], [0, 3, 0], "neck", (face, x, y, width) => {
    if (face !== FRONT) return undefined;
    if (y === 8 && (x === 2 || x === 3 || x === width - 4 || x === width - 3)) return pink;
    return roundEye(eye, x, y, width);
  });
  const nose: FacePaint = (face, x, y, width) =>
    face === FRONT && y <= 1 && middle(x, width) ? pink : belly;
  builder.box("snout", [3.4, 2, 2.2], [0, 1.4, 4.1], "neck", (face, x, y, width, height) =>
    face === FRONT && lip(x, y, width, height) ? dark : nose(face, x, y, width, height),
  );
  // The tip is a little higher than the snout. Otherwise the edge of the snout's front would be a dotted line above it.
  builder.box("snoutTip", [2.2, 1.5, 1.3], [0, 1.7, 5.85], "neck", (face, x, y, width, height) =>
    (face === RIGHT || face === LEFT) && y === 1 ? pink : nose(face, x, y, width, height),
  );
  builder.box("nose", [1.1, 0.9, 0.6], [0, 2.05, 6.7], "neck", () => pink);
  eyelids(builder);
  ears(builder, [2.6, 5.6, -0.4], (joint, sign) => {
    const size: Place = [4, 4, 0.7];
    const paint: FacePaint = (face, x, y, width, height) =>
      face === FRONT && fromMiddle(x, y, width, height) < 0.62 ? pink : undefined;
    builder.box("ear", size, [0.5 * sign, 1.8, 0], joint, cutOut(size, outside(1.08), paint));
  });
}

function catHead(builder: CharBuilder): void {
  const { eye, pink, belly, dark, shade, stripes, whisker, band } = builder.palette;
  builder.box("head", [7, 6, 6], [0, 3, 0], "neck", (face, x, y, width) => {
    if (band && face !== TOP && face !== BOTTOM && (y === 1 || y === 2)) return band;
    if (face === FRONT) {
      if (y >= 4 && y <= 6 && (x === 3 || x === width - 4)) return eye;
      if (y >= 4 && y <= 6 && (x === 4 || x === width - 5)) return dark;
      if (whisker && (y === 8 || y === 10) && (x <= 1 || x >= width - 2)) return whisker;
      const brow = x === width / 2 || x === width / 2 - 3 || x === width / 2 + 2;
      if (stripes && y <= 2 && brow) return shade;
    }
    return stripes && ((face === TOP && x % 4 === 1) || face === BOTTOM) ? shade : undefined;
  });
  builder.box("snout", [3, 2, 1.2], [0, 1.4, 3.6], "neck", (face, x, y, width, height) => {
    if (face === FRONT && y <= 1 && middle(x, width)) return pink;
    if (face === FRONT && lip(x, y, width, height)) return dark;
    return whisker && (face === RIGHT || face === LEFT) && y === 1 ? whisker : belly;
  });
  eyelids(builder);
  ears(builder, [2.6, 5.6, -0.4], (joint, sign) => {
    const size: Place = [3, 3.2, 0.8];
    // Counts the ear's columns from its outer edge, which is straight. The ear is widest at its root.
    const inward = (x: number, width: number) => (sign < 0 ? x : width - 1 - x);
    const reach = (y: number, width: number, height: number) => ((y + 1) / height) * width;
    const gone: Shape = (x, y, width, height) => inward(x, width) > reach(y, width, height);
    const paint: FacePaint = (face, x, y, width, height) =>
      face === FRONT && y > 2 && inward(x, width) < reach(y, width, height) - 2 ? pink : undefined;
    builder.box(joint, size, [0.2 * sign, 1.4, 0], joint, cutOut(size, gone, paint));
  });
}

function squirrelHead(builder: CharBuilder): void {
  const { eye, belly, dark, shade } = builder.palette;
  builder.box("head", [7, 6, 6], [0, 3, 0], "neck", (face, x, y, width) =>
    face === FRONT ? (roundEye(eye, x, y, width) ?? (y >= 8 ? belly : undefined)) : undefined,
  );
  builder.box("snout", [2.8, 2, 1.8], [0, 1.4, 3.9], "neck", (face, x, y, width) =>
    face === FRONT && y <= 1 && middle(x, width) ? dark : belly,
  );
  eyelids(builder);
  ears(builder, [2.4, 5.6, -0.4], (joint, sign) => {
    const size: Place = [2.2, 3.6, 0.8];
    const gone: Shape = (x, y, width, height) =>
      Math.abs(x - (width - 1) / 2) > ((y + 2) / (height + 1)) * (width / 2 + 0.5);
    const paint: FacePaint = (_face, _x, y) => (y <= 1 ? dark : undefined);
    builder.box("ear", size, [0, 1.7, 0], joint, cutOut(size, gone, paint));
    builder.box("tuft", [0.8, 1.4, 0.6], [0.3 * sign, 4, 0], joint, () => shade);
  });
}

function beaverHead(builder: CharBuilder): void {
  const { eye, dark, shade } = builder.palette;
  builder.box("head", [7, 6, 6], [0, 3, 0], "neck", (face, x, y, width) =>
    face === FRONT ? roundEye(eye, x, y, width) : undefined,
  );
  builder.box("snout", [3.8, 2, 1.8], [0, 1.4, 3.9], "neck", (face, x, y, width) =>
    face === FRONT && y <= 1 && middle(x, width) ? dark : shade,
  );
  builder.box("teeth", [1.6, 1.2, 0.4], [0, 0, 4.65], "neck", (face, x, _y, width) =>
    face === FRONT && x === Math.floor(width / 2) ? "#c8c0b0" : "#fffaf0",
  );
  eyelids(builder);
  ears(builder, [2.4, 5.6, -0.4], (joint) => {
    builder.box("ear", [1.8, 1.6, 0.8], [0, 0.6, 0], joint, () => shade);
  });
}

function monkeyHead(builder: CharBuilder): void {
  const { eye, belly, dark, pink } = builder.palette;
  builder.box("head", [7.4, 6, 6], [0, 3, 0], "neck", (face, x, y, width) => {
    if (face !== FRONT) return undefined;
    const notch = y <= 5 && x > width / 2 - 2 && x < width / 2 + 1;
    const mask = y >= 3 && x >= 2 && x <= width - 3 && !notch;
    return roundEye(eye, x, y, width) ?? (mask ? belly : undefined);
  });
  builder.box("snout", [4, 2.2, 1], [0, 1.4, 3.5], "neck", (face, x, y, width) =>
    face === FRONT && y === 1 && x >= 2 && x <= width - 3 ? dark : belly,
  );
  eyelids(builder);
  ears(builder, [3.9, 3.4, -0.4], (joint, sign) => {
    const outer = sign < 0 ? LEFT : RIGHT;
    builder.box(joint, [1, 2.6, 2.6], [0.4 * sign, 0, 0], joint, (face, x, y, width, height) =>
      face === outer && x > 0 && x < width - 1 && y > 0 && y < height - 1 ? pink : undefined,
    );
  });
}

function lumoHead(builder: CharBuilder): void {
  const { eye } = builder.palette;
  const size: Place = [9, 8, 8];
  const paint: FacePaint = (face, x, y, width, height) => {
    const top = Math.round(0.45 * height);
    const eyed = x === 4 || x === 5 || x === width - 6 || x === width - 5;
    return face === FRONT && eyed && y >= top && y < top + 4 ? eye : undefined;
  };
  builder.box("head", size, [0, 4, 0], "neck", cutOut(size, outside(1.18), paint));
  ears(builder, [2.4, 7.6, -0.4], () => {});
}

function ears(
  builder: CharBuilder,
  [x, y, z]: Place,
  draw: (joint: "earL" | "earR", sign: -1 | 1) => void,
): void {
  for (const [side, sign] of SIDES) {
    builder.joint(`ear${side}`, "neck", [x * sign, y, z]);
    draw(`ear${side}`, sign);
  }
}

function eyelids(builder: CharBuilder): void {
  const { eye, fur } = builder.palette;
  for (const x of [-1.5, 1.5]) builder.lid([1.2, 1.7, 0.15], [x, 3.25, 3.05], fur, eye);
}

/** The colour of a pixel in a round eye, two pixels wide and three high, with a glint. Undefined outside the eye. */
function roundEye(eye: string, x: number, y: number, width: number): string | undefined {
  const column = x === 3 || x === width - 5 ? 0 : x === 4 || x === width - 4 ? 1 : -1;
  if (column < 0 || y < 4 || y > 6) return undefined;
  return column === 0 && y === 4 ? "#ffffff" : eye;
}

/** Whether x is the middle column, or one of the two middle columns, of a face this wide. */
function middle(x: number, width: number): boolean {
  return x >= width / 2 - 1 && x <= width / 2;
}

function lip(x: number, y: number, width: number, height: number): boolean {
  return y === height - 1 && (x === width / 2 - 2 || x === width / 2 + 1);
}

/** Whether a pixel of the front is cut away. */
type Shape = (x: number, y: number, width: number, height: number) => boolean;

/** Cuts a box to a shape. The other faces lose the pixels whose neighbours at the front are cut, since slivers would
 * hang there. */
function cutOut([w, h]: Place, gone: Shape, paint: FacePaint): FacePaint {
  const [width, height] = [pixels(w), pixels(h)];
  return (face, x, y, ...size) => {
    const onFront: Readonly<Record<number, readonly [x: number, y: number]>> = {
      [RIGHT]: [width - 1, y],
      [LEFT]: [0, y],
      [TOP]: [x, 0],
      [BOTTOM]: [x, height - 1],
      [FRONT]: [x, y],
      [BACK]: [width - 1 - x, y],
    };
    return gone(...onFront[face], width, height) ? "clear" : paint(face, x, y, ...size);
  };
}

/** How far a pixel is from the middle of a face: 0 in the middle, 1 at the edge of a round shape that fills the
 * face. */
function fromMiddle(x: number, y: number, width: number, height: number): number {
  return Math.hypot((x - (width - 1) / 2) / (width / 2), (y - (height - 1) / 2) / (height / 2));
}

function outside(radius: number): Shape {
  return (x, y, width, height) => fromMiddle(x, y, width, height) > radius;
}

/** Four joints in a row; `lengths` say how far each reaches back. */
function tail(builder: CharBuilder, root: Place, lengths: readonly number[]): void {
  TAIL.forEach((joint, n) => {
    builder.joint(joint, n > 0 ? TAIL[n - 1] : "torso", n > 0 ? [0, 0, -lengths[n - 1]] : root);
  });
}

/** Puts a box on each joint of a tail. */
function tailBoxes(
  builder: CharBuilder,
  lengths: readonly number[],
  thickness: (n: number) => number,
  paint: (n: number, x: number, y: number) => string | undefined,
): void {
  TAIL.forEach((joint, n) => {
    const [thick, long] = [thickness(n), lengths[n]];
    builder.box(joint, [thick, thick, long], [0, 0, -long / 2], joint, (_face, x, y) => paint(n, x, y));
  });
}

function mouseTail(builder: CharBuilder): void {
  const { dark, pink, pack } = builder.palette;
  const lengths = [2.2, 2.2, 2.2, 2.2];
  tail(builder, [0, 1.2, pack ? -3.8 : -2], lengths);
  tailBoxes(
    builder,
    lengths,
    () => 0.7,
    (_n, x, y) => ((x + y) % 3 === 0 ? dark : pink),
  );
}

function catTail(builder: CharBuilder): void {
  const { shade, stripes } = builder.palette;
  const lengths = [2.4, 2.4, 2.4, 2.4];
  tail(builder, [0, 1.2, -2], lengths);
  const shaded = (n: number, x: number, y: number) => n === 3 || (stripes && (x + y + n) % 2 === 1);
  tailBoxes(
    builder,
    lengths,
    () => 1.1,
    (n, x, y) => (shaded(n, x, y) ? shade : undefined),
  );
}

function squirrelTail(builder: CharBuilder): void {
  const { shade, belly } = builder.palette;
  const lengths = [3.2, 3.4, 3.2, 2.8];
  tail(builder, [0, 0.8, -2], lengths);
  tailBoxes(
    builder,
    lengths,
    (n) => 3.4 - 0.2 * n,
    (n, x, y) => {
      if ((7 * x + 3 * y + n) % 5 === 0) return shade;
      return n === 3 && (x + y) % 3 === 0 ? belly : undefined;
    },
  );
}

/** A flat tail like a paddle. */
function beaverTail(builder: CharBuilder): void {
  const { pink } = builder.palette;
  tail(builder, [0, 0.6, -2], [1, 1, 1, 1]);
  builder.box("tail0", [3.2, 0.7, 4.6], [0, 0, -2.3], "tail0", (_face, x, y) =>
    (x + y) % 2 === 1 ? "#4a3a40" : pink,
  );
}

function monkeyTail(builder: CharBuilder): void {
  const { shade } = builder.palette;
  const lengths = [2.4, 2.4, 2.4, 2.4];
  tail(builder, [0, 1, -2], lengths);
  tailBoxes(
    builder,
    lengths,
    () => 0.9,
    (n) => (n === 3 ? shade : undefined),
  );
}

function crown(builder: CharBuilder): void {
  const [gold, darkGold, ruby, pink] = ["#ffd23a", "#c8901a", "#d83a3a", "#ff7ab8"];
  if (builder.palette.crown === "crown") {
    builder.box("crownBase", [5, 1.2, 4.4], [0, 6.6, -0.2], "neck", (face, x) =>
      face === FRONT && x % 3 === 1 ? ruby : gold,
    );
    for (const x of [-2, 0, 2]) builder.box("crownTip", [1, 1.4, 1], [x, 7.9, 1.6], "neck", () => darkGold);
    for (const x of [-2, 2]) builder.box("crownTipB", [1, 1.4, 1], [x, 7.9, -1.9], "neck", () => darkGold);
  }
  if (builder.palette.crown === "tiara") {
    builder.box("tiara", [4.4, 0.7, 0.8], [0, 6.35, 1.4], "neck", (face, x) =>
      face === FRONT && x >= 3 && x <= 5 ? pink : gold,
    );
    builder.box("tiaraGem", [1.2, 1.2, 0.6], [0, 7.1, 1.6], "neck", () => pink);
  }
}
