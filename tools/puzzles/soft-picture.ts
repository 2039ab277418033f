// Smooth drawings made of flat shapes. Every part has a dark outline, a shade at its lower right and a light at its
// upper left. The grid is 100 wide. Everything is drawn three times as large and then averaged, which makes the edges
// soft.
import { type Ink, inkHex } from "../pictures/kit/ink";
import type { Ramp } from "../pictures/kit/light";

/** Whether a point of the grid is inside the shape. */
export type Shape = (x: number, y: number) => boolean;
type Corner = readonly [x: number, y: number];
type Mask = Uint8Array;

const GRID = 100;
const OUTLINE: Ink = "night0";
const GLINT: Ink = "sea5";
/** Painted pixels for each pixel of the picture, in each direction. */
const FINENESS = 3;
/** Distances between neighbouring pixels for `grown`: straight, and below, diagonal. */
const STRAIGHT = 3;
const DIAGONAL = 4.2;

/** An ellipse. `turn` is in radians. */
export function ellipse(x: number, y: number, rx: number, ry = rx, turn = 0): Shape {
  const cos = Math.cos(turn);
  const sin = Math.sin(turn);
  return (px, py) => {
    const dx = px - x;
    const dy = py - y;
    return ((dx * cos + dy * sin) / rx) ** 2 + ((dy * cos - dx * sin) / ry) ** 2 <= 1;
  };
}

/** A round body with flatter sides. Power 2 is an ellipse, 4 nearly a rectangle. */
export function pebble(x: number, y: number, rx: number, ry: number, power: number): Shape {
  return (px, py) => Math.abs((px - x) / rx) ** power + Math.abs((py - y) / ry) ** power <= 1;
}

export function polygon(...corners: readonly Corner[]): Shape {
  return (px, py) => {
    let inside = false;
    corners.forEach(([x1, y1], i) => {
      const [x2, y2] = corners.at(i - 1)!;
      if (y1 > py !== y2 > py && px < ((x2 - x1) * (py - y1)) / (y2 - y1) + x1) inside = !inside;
    });
    return inside;
  };
}

/** The shape together with its mirror image. */
export function pair(shape: Shape): Shape {
  return (x, y) => shape(x, y) || shape(GRID - x, y);
}

export function joined(...shapes: readonly Shape[]): Shape {
  return (x, y) => shapes.some((shape) => shape(x, y));
}

export function common(one: Shape, other: Shape): Shape {
  return (x, y) => one(x, y) && other(x, y);
}

export function without(shape: Shape, hole: Shape): Shape {
  return (x, y) => shape(x, y) && !hole(x, y);
}

interface PartLook {
  /** Widths of the outline, and below, of the shade and of the light; 0 leaves one out. */
  readonly line?: number;
  readonly shade?: number;
  readonly light?: number;
  /** Marks that are painted inside the part, below shade and light. */
  readonly marks?: readonly (readonly [shape: Shape, ink: Ink])[];
}

/** The part of the grid that a sheet shows: its upper left corner and its width. */
interface Frame {
  readonly left: number;
  readonly top: number;
  readonly width: number;
}

export interface SoftPicture {
  readonly size: number;
  /** Red, green, blue and opacity, row by row. */
  readonly pixels: Buffer;
}

/** Draws the figure so that it fills its square. */
export function drawFitted(draw: (sheet: SoftSheet) => void, size: number): SoftPicture {
  const around: Frame = { left: -15, top: -15, width: 130 };
  const trial = new SoftSheet(around.width, around, 1);
  draw(trial);
  const { left, top, right, bottom } = trial.bounds();
  const width = Math.max(right - left, bottom - top) + 1;
  const middle = (from: number, to: number) => (from + to) / 2 + around.left;
  const frame = { left: middle(left, right) - width / 2, top: middle(top, bottom) - width / 2, width };
  const sheet = new SoftSheet(size, frame, FINENESS);
  draw(sheet);
  return { size, pixels: sheet.pixels() };
}

export class SoftSheet {
  /** Painted pixels on a side of the sheet, and below, for one step of the grid. */
  private readonly side: number;
  private readonly unit: number;
  /** Red, green and blue from 0 to 255, and below, opacity from 0 to 1. */
  private readonly colours: Float32Array;

  constructor(
    private readonly size: number,
    private readonly frame: Frame,
    /** Painted pixels for each pixel of the picture, in each direction. */
    private readonly fineness: number,
  ) {
    this.side = size * fineness;
    this.unit = this.side / frame.width;
    this.colours = new Float32Array(4 * this.side ** 2);
  }

  part(shape: Shape, [dark, face, bright]: Ramp, look: PartLook = {}): void {
    const { line = 3.4, shade = 5, light = 3.5, marks = [] } = look;
    const mask = this.mask(shape);
    if (line > 0) this.paint(this.grown(mask, line), OUTLINE);
    this.paint(mask, face);
    for (const [mark, ink] of marks) this.paint(this.mask(common(mark, shape)), ink);
    if (shade === 0) return;
    const low = Math.round(shade * this.unit);
    const shaded = this.edge(mask, low, Math.round(1.25 * low));
    // Shade is weaker where there are marks, so that they show through it.
    this.paint(shaded, dark, marks.length > 0 ? 0.55 : 1);
    if (light === 0) return;
    const high = Math.round(light * this.unit);
    const lit = this.edge(mask, -high, -high).map((on, i) => (on && !shaded[i] ? 1 : 0));
    this.paint(lit, bright, marks.length > 0 ? 0.6 : 1);
  }

  flat(shape: Shape, ink: Ink, opacity = 1): void {
    this.paint(this.mask(shape), ink, opacity);
  }

  /** An eye with two glints. */
  eye(x: number, y: number, rx: number, ry: number): void {
    this.flat(ellipse(x, y, rx, ry), OUTLINE);
    this.flat(ellipse(x - 0.3 * rx, y - 0.38 * ry, 0.42 * rx), GLINT);
    this.flat(ellipse(x + 0.35 * rx, y + 0.45 * ry, 0.2 * rx), GLINT, 0.8);
  }

  /** The edges of everything that is painted, in painted pixels. */
  bounds(): { left: number; top: number; right: number; bottom: number } {
    const { side, colours } = this;
    const bounds = { left: side, top: side, right: 0, bottom: 0 };
    for (let i = 0; i < side * side; i++) {
      if (colours[4 * i + 3] === 0) continue;
      const x = i % side;
      const y = Math.floor(i / side);
      bounds.left = Math.min(bounds.left, x);
      bounds.top = Math.min(bounds.top, y);
      bounds.right = Math.max(bounds.right, x + 1);
      bounds.bottom = Math.max(bounds.bottom, y + 1);
    }
    return bounds;
  }

  pixels(): Buffer {
    const { size } = this;
    const pixels = Buffer.alloc(4 * size * size);
    for (let y = 0; y < size; y++) {
      for (let x = 0; x < size; x++) pixels.set(this.averaged(x, y), 4 * (y * size + x));
    }
    return pixels;
  }

  private averaged(x: number, y: number): number[] {
    const { side, fineness, colours } = this;
    const sum = [0, 0, 0];
    let opacity = 0;
    for (let row = 0; row < fineness; row++) {
      for (let column = 0; column < fineness; column++) {
        const at = 4 * ((y * fineness + row) * side + x * fineness + column);
        const weight = colours[at + 3];
        opacity += weight;
        for (let k = 0; k < 3; k++) sum[k] += colours[at + k] * weight;
      }
    }
    if (opacity === 0) return [0, 0, 0, 0];
    // Rounded colours make smaller files, and nobody sees the difference.
    const shown = sum.map((value) => Math.min(255, 5 * Math.round(value / opacity / 5)));
    return [...shown, Math.round((255 * opacity) / fineness ** 2)];
  }

  private mask(shape: Shape): Mask {
    const { side, unit, frame } = this;
    const mask = new Uint8Array(side * side);
    const step = 1 / unit;
    for (let y = 0; y < side; y++) {
      for (let x = 0; x < side; x++) {
        if (shape(frame.left + (x + 0.5) * step, frame.top + (y + 0.5) * step)) mask[y * side + x] = 1;
      }
    }
    return mask;
  }

  /** The part of the mask that has no other part of it at this offset. */
  private edge(mask: Mask, dx: number, dy: number): Mask {
    const { side } = this;
    const inside = (x: number, y: number) =>
      x >= 0 && y >= 0 && x < side && y < side && mask[y * side + x] === 1;
    return mask.map((on, i) => (on && !inside((i % side) + dx, Math.floor(i / side) + dy) ? 1 : 0));
  }

  /** The mask with everything within this distance of it, found in one pass down and one back up. */
  private grown(mask: Mask, distance: number): Mask {
    const { side, unit } = this;
    const far = Float32Array.from(mask, (on) => (on ? 0 : 1e6));
    const at = (x: number, y: number) => (x < 0 || y < 0 || x >= side || y >= side ? 1e6 : far[y * side + x]);
    const reach = (x: number, y: number, back: 1 | -1) => {
      far[y * side + x] = Math.min(
        at(x, y),
        at(x - back, y) + STRAIGHT,
        at(x, y - back) + STRAIGHT,
        at(x - back, y - back) + DIAGONAL,
        at(x + back, y - back) + DIAGONAL,
      );
    };
    for (let y = 0; y < side; y++) for (let x = 0; x < side; x++) reach(x, y, 1);
    for (let y = side - 1; y >= 0; y--) for (let x = side - 1; x >= 0; x--) reach(x, y, -1);
    const limit = STRAIGHT * distance * unit;
    return Uint8Array.from(far, (value) => (value <= limit ? 1 : 0));
  }

  private paint(mask: Mask, ink: Ink, opacity = 1): void {
    const { colours } = this;
    const hex = Number.parseInt(inkHex(ink).slice(1), 16);
    const paint = [hex >> 16, (hex >> 8) & 255, hex & 255];
    for (let i = 0; i < mask.length; i++) {
      if (!mask[i]) continue;
      const at = 4 * i;
      for (let k = 0; k < 3; k++) colours[at + k] += (paint[k] - colours[at + k]) * opacity;
      colours[at + 3] = Math.max(colours[at + 3], opacity);
    }
  }
}
