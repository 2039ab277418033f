// What the places of the story are painted with. Things far away are pale and flat, near ones have light and shade.
import { makeMulberryRng } from "../../../src/engine/core/random";
import { Drawing } from "../../pictures/kit/drawing";
import type { Ink } from "../../pictures/kit/ink";

/** Bands of sky or water, which meet in long, uneven steps. */
export function bands(drawing: Drawing, tones: readonly Ink[], from = 0, to = drawing.height): void {
  const step = (to - from) / tones.length;
  drawing.repaint((ink, x, y) => {
    if (y < from || y >= to) return ink;
    const at = (y - from) / step;
    const band = Math.min(tones.length - 1, Math.floor(at));
    const reach = 1.5 + 1.5 * Math.sin(x / 17 + band * 2.1) + 1.2 * Math.sin(x / 7 + band * 4);
    const next = (1 - at + band) * step < reach ? band + 1 : band;
    return tones[Math.min(tones.length - 1, next)];
  });
}

const PUFFS = [
  [14, 17, 8],
  [26, 12, 11],
  [40, 14, 10],
  [52, 18, 7],
] as const;
const CLOUD_FOOT = 20;

export function cloud(drawing: Drawing, x: number, y: number): void {
  const puffs = new Drawing(70, CLOUD_FOOT + 1);
  for (const [dx, dy, r] of PUFFS) puffs.disc(dx, dy, r, r * 0.8, (_, v) => (v > 0.35 ? "sea4" : "sea5"));
  drawing.put(puffs, x, y);
}

const LEAVES = {
  near: ["grass0", "grass1", "turf0", "grass2", "grass3"],
  far: ["turf0", "grass2", "turf1", "grass3", "grass4"],
  pale: ["#8fcb62", "#9bd365", "#a3d966", "#aede68", "#bce66d"],
} as const;
type Leaves = keyof typeof LEAVES;

/** A round bush, or a part of a tree's crown. */
export function bush(
  drawing: Drawing,
  cx: number,
  cy: number,
  r: number,
  leaves: Leaves,
  seed: number,
): void {
  const [edge, dark, shade, face, light] = LEAVES[leaves];
  const rng = makeMulberryRng(seed);
  const clumps = Array.from({ length: 256 }, rng);
  drawing.disc(cx, cy, r, r * 0.9, (u, v, x, y) => {
    const column = Math.floor(x / 4);
    const row = Math.floor((y + (column % 2) * 2) / 3);
    const lit = -u * 0.55 - v * 0.75 + (clumps[(column * 31 + row * 17) & 255] - 0.5) * 0.55;
    if (Math.hypot(u, v) > 0.94 && u + v > 0) return edge;
    if (lit > 0.5) return light;
    if (lit > 0.05) return face;
    return lit > -0.4 ? shade : dark;
  });
}

const CROWN = [
  [-13, -34, 12],
  [13, -34, 12],
  [0, -48, 13],
  [-4, -36, 14],
  [7, -40, 11],
] as const;

/** A tree whose foot is at (x, y). `s` is its size as a factor. */
export function tree(drawing: Drawing, x: number, y: number, seed: number, s: number): void {
  drawing
    .disc(x + 4, y, 17 * s, 3, "turf0")
    .box(x - 3 * s, y - 26 * s, 6 * s, 26 * s, "wood2")
    .box(x - 3 * s, y - 26 * s, 2 * s, 26 * s, "wood3")
    .box(x + 2 * s, y - 26 * s, s, 26 * s, "wood1");
  for (const [dx, dy, r] of CROWN) bush(drawing, x + dx * s, y + dy * s, r * s, "near", seed + dx);
}

/** A tree far away, pale and without a shadow. */
export function farTree(drawing: Drawing, x: number, y: number, tall: number): void {
  const trunk = 3 + (Math.round(tall) % 3);
  drawing.box(x - trunk / 2, y - tall, trunk, tall, "#9fd064");
  for (const [dx, dy, r] of FAR_CROWN) {
    const size = (tall / 100) * r;
    bush(drawing, x + (dx * tall) / 100, y - tall + (dy * tall) / 100, size, "pale", Math.round(x + dx));
  }
}

const FAR_CROWN = [
  [-16, 8, 16],
  [15, 5, 17],
  [0, -9, 19],
] as const;

interface Hills {
  readonly y: number;
  readonly height: number;
  readonly length: number;
  readonly shift: number;
  readonly face: Ink;
  readonly light: Ink;
}

export function hills(drawing: Drawing, { y, height, length, shift, face, light }: Hills): void {
  for (let x = 0; x < drawing.width; x++) {
    const top = Math.round(y - height * Math.sin((x + shift) / length));
    for (let row = top; row < drawing.height; row++) drawing.set(x, row, row < top + 2 ? light : face);
  }
}

const TUFT = ".a..\naaab\n.bbb";
const BLADES = "..h..\na.a.b\n.aab.";
const TURF = { a: "turf1", h: "grass3", b: "turf0" } as const;
const FLOWER = ".r.\nrgr\n.r.\n.s.";
const PETALS = ["sea5", "heart2", "violet2"] as const;

export function turf(drawing: Drawing, y: number, seed: number): void {
  const rng = makeMulberryRng(seed);
  const { width, height } = drawing;
  drawing.box(0, y, width, height - y, "grass2").box(0, y, width, 2, "grass3");
  for (let x = 0; x < width; x += 2 + Math.floor(rng() * 4)) {
    drawing.stroke([x, y - 1 - Math.floor(rng() * 3)], [x, y], "grass3");
  }
  for (let i = 0; i < (width * (height - y)) / 130; i++) {
    const left = Math.floor(rng() * width);
    const top = y + 5 + Math.floor(rng() * (height - y - 6));
    drawing.typed(left, top, rng() < 0.6 ? TUFT : BLADES, TURF);
    if (rng() < 0.16) {
      drawing.typed(left, top - 4, FLOWER, { r: PETALS[i % PETALS.length], g: "gold2", s: "grass1" });
    }
  }
}

/** Mows a meadow that begins at `y`, in lanes that lead away to the horizon. */
export function mown(drawing: Drawing, y: number): void {
  const middle = drawing.width / 2;
  drawing.repaint((ink, x, row) => {
    if (ink !== "grass2" || row < y + 2) return ink;
    // The middle of the picture lies within a lane. A border there would stand upright, like a seam.
    const lane = Math.floor((x - middle) / (0.55 * (row - y + 26)) + 0.5);
    return lane % 2 ? FRESH_LANE : ink;
  });
}

const FRESH_LANE = "#61bb50";

export function fence(drawing: Drawing, y: number): void {
  const { width } = drawing;
  for (let x = -2; x < width; x += 11) {
    drawing
      .box(x, y - 14, 5, 16, "sail1")
      .box(x, y - 14, 2, 16, "sail2")
      .dot(x, y - 14, null)
      .box(x + 5, y - 12, 1, 14, "wood3");
  }
  drawing.box(0, y - 9, width, 2, "sail2").box(0, y - 7, width, 1, "wood3");
}
