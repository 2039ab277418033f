// A picture that is drawn shape by shape. Later shapes cover earlier ones. Places may be fractions.
import type { Ink } from "../pictures/kit/ink";
import type { Ramp } from "../pictures/kit/light";
import { Picture, SIDES } from "../pictures/kit/picture";
import { type Point, polygon } from "../pictures/kit/shapes";

export class Sketch extends Picture {
  dot(x: number, y: number, ink: Ink | null): this {
    this.set(Math.round(x), Math.round(y), ink);
    return this;
  }

  rect(x: number, y: number, width: number, height: number, ink: Ink | null): this {
    for (let row = 0; row < height; row++) {
      for (let column = 0; column < width; column++) this.dot(x + column, y + row, ink);
    }
    return this;
  }

  shape(corners: readonly Point[], ink: Ink): this {
    polygon(this, corners, ink);
    return this;
  }

  stroke(x0: number, y0: number, x1: number, y1: number, ink: Ink, width = 1): this {
    const steps = Math.max(Math.abs(x1 - x0), Math.abs(y1 - y0), 1);
    for (let i = 0; i <= steps; i++) {
      const along = i / steps;
      this.rect(Math.round(x0 + (x1 - x0) * along), Math.round(y0 + (y1 - y0) * along), width, width, ink);
    }
    return this;
  }

  /** A round body, or a squarer one with a higher power. Light falls on it from the upper left. */
  ball(cx: number, cy: number, rx: number, ry: number, [shade, face, light]: Ramp, power = 2.3): this {
    for (let y = Math.floor(cy - ry); y <= cy + ry; y++) {
      for (let x = Math.floor(cx - rx); x <= cx + rx; x++) {
        const u = (x + 0.5 - cx) / rx;
        const v = (y + 0.5 - cy) / ry;
        if (Math.abs(u) ** power + Math.abs(v) ** power > 1) continue;
        const lit = ((u + 0.32) / 0.5) ** 2 + ((v + 0.4) / 0.42) ** 2 < 1;
        this.dot(x, y, Math.hypot(u + 0.22, v + 0.25) > 1 ? shade : lit ? light : face);
      }
    }
    return this;
  }

  /** Gives each transparent pixel beside the figure the outline's colour. */
  rimmed(): this {
    return this.repaint(
      (ink, x, y) => ink ?? (SIDES.some(([dx, dy]) => this.get(x + dx, y + dy)) ? "night0" : null),
    );
  }
}

/** Joins pictures of one size, in rows of this many. */
export function strip(frames: readonly Picture[], columns = frames.length): Picture {
  const { height, width } = frames[0];
  const sheet = new Picture(width * columns, height * Math.ceil(frames.length / columns));
  frames.forEach((frame, i) => {
    sheet.put(frame, (i % columns) * width, Math.floor(i / columns) * height);
  });
  return sheet;
}
