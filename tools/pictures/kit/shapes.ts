// Shapes that are easier to give in numbers than to write as text.
import type { Ink } from "./ink";
import { type LightPatch, paintedTone, type Ramp } from "./light";
import type { Picture } from "./picture";

export type Point = readonly [x: number, y: number];
export type Disc = readonly [x: number, y: number, radius: number];

export function polygon(picture: Picture, corners: readonly Point[], ink: Ink): void {
  for (let y = 0; y < picture.height; y++) {
    const middle = y + 0.5;
    const crossings: number[] = [];
    corners.forEach(([x1, y1], i) => {
      const [x2, y2] = corners[(i + 1) % corners.length];
      if (y1 <= middle !== y2 <= middle) crossings.push(x1 + ((middle - y1) / (y2 - y1)) * (x2 - x1));
    });
    crossings.sort((a, b) => a - b);
    for (let i = 0; i + 1 < crossings.length; i += 2) {
      for (let x = Math.ceil(crossings[i] - 0.5); x < crossings[i + 1] - 0.5; x++) picture.set(x, y, ink);
    }
  }
}

export function line(picture: Picture, [x0, y0]: Point, [x1, y1]: Point, ink: Ink): void {
  const steps = Math.max(Math.abs(x1 - x0), Math.abs(y1 - y0), 1);
  for (let i = 0; i <= steps; i++) {
    const along = i / steps;
    picture.set(Math.round(x0 + (x1 - x0) * along), Math.round(y0 + (y1 - y0) * along), ink);
  }
}

/** A limb that leads through discs of growing or shrinking radius. */
export function limb(picture: Picture, discs: readonly Disc[], ink: Ink): void {
  for (let i = 0; i + 1 < discs.length; i++) {
    const [x0, y0, r0] = discs[i];
    const [x1, y1, r1] = discs[i + 1];
    const steps = Math.ceil(Math.hypot(x1 - x0, y1 - y0) * 2) || 1;
    for (let step = 0; step <= steps; step++) {
      const along = step / steps;
      disc(picture, [x0 + (x1 - x0) * along, y0 + (y1 - y0) * along, r0 + (r1 - r0) * along], ink);
    }
  }
}

function disc(picture: Picture, [cx, cy, radius]: Disc, ink: Ink): void {
  for (let y = Math.floor(cy - radius); y <= cy + radius; y++) {
    for (let x = Math.floor(cx - radius); x <= cx + radius; x++) {
      if ((x + 0.5 - cx) ** 2 + (y + 0.5 - cy) ** 2 <= radius * radius) picture.set(x, y, ink);
    }
  }
}

interface RoundBody {
  /** The middle of the widest row. */
  x: number;
  y: number;
  /** Half the width of the widest row. */
  radius: number;
  up: number;
  down: number;
  /** The shape's power: 2 is an ellipse, more is squarer. */
  topPower?: number;
  footPower?: number;
  /** How far the top leans to the right. */
  lean?: number;
  ramp: Ramp;
  light?: LightPatch;
}

/** A round body, with a round patch of light and a crescent of shade. */
export function roundBody(picture: Picture, body: RoundBody): void {
  const { x: middle, y: widest, radius, up, down, topPower = 2.2, footPower = 2.8, lean = 0 } = body;
  for (let y = Math.ceil(widest - up - 0.5); y <= widest + down - 0.5; y++) {
    const v = (y + 0.5 - widest) / (y + 0.5 < widest ? up : down);
    if (Math.abs(v) > 1) continue;
    const power = v < 0 ? topPower : footPower;
    const half = radius * (1 - Math.abs(v) ** power) ** (1 / power);
    const center = middle + (v < 0 ? v * v * lean : 0);
    for (let x = Math.round(center - half); x < Math.round(center + half); x++) {
      picture.set(x, y, paintedTone((x + 0.5 - center) / radius, v, body.ramp, body.light));
    }
  }
}
