// A picture that is put together from many marks. Each method returns the drawing itself, so that a figure's code is
// one list of marks.
import type { Ink } from "./ink";
import type { Ramp } from "./light";
import { Picture, SIDES } from "./picture";
import { type Point, polygon } from "./shapes";
import { type Legend, textGrid } from "./text-grid";

/** Chooses a colour inside a disc. (u, v) go from -1 to 1, (x, y) is the pixel. */
export type Paint = (u: number, v: number, x: number, y: number) => Ink | null;

interface Standing {
  readonly scale?: number;
  readonly flip?: boolean;
}

export class Drawing extends Picture {
  /** The place may be between two pixels. */
  override set(x: number, y: number, ink: Ink | null): void {
    super.set(Math.round(x), Math.round(y), ink);
  }

  dot(x: number, y: number, ink: Ink | null): this {
    this.set(x, y, ink);
    return this;
  }

  box(x: number, y: number, width: number, height: number, ink: Ink | null): this {
    this.fill(x, y, width, height, ink);
    return this;
  }

  disc(cx: number, cy: number, rx: number, ry: number, paint: Ink | Paint): this {
    for (let y = Math.floor(cy - ry); y <= cy + ry; y++) {
      for (let x = Math.floor(cx - rx); x <= cx + rx; x++) {
        if (((x - cx) / (rx + 0.3)) ** 2 + ((y - cy) / (ry + 0.3)) ** 2 > 1) continue;
        this.set(x, y, typeof paint === "function" ? paint((x - cx) / rx, (y - cy) / ry, x, y) : paint);
      }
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

  stroke([x0, y0]: Point, [x1, y1]: Point, ink: Ink, width = 1): this {
    const steps = Math.max(Math.abs(x1 - x0), Math.abs(y1 - y0), 1);
    for (let i = 0; i <= steps; i++) {
      const x = Math.round(x0 + ((x1 - x0) * i) / steps);
      const y = Math.round(y0 + ((y1 - y0) * i) / steps);
      this.fill(x, y, width, width, ink);
    }
    return this;
  }

  shape(corners: readonly Point[], ink: Ink): this {
    polygon(this, corners, ink);
    return this;
  }

  /** Adds a small part that is written as text. Its upper left corner is at (x, y). */
  typed(x: number, y: number, text: string, legend: Legend): this {
    return this.put(textGrid(legend, text), x, y);
  }

  /** Draws an edge of one pixel round everything that is drawn, within the picture. */
  rim(ink: Ink): this {
    const touches = (x: number, y: number) => SIDES.some(([dx, dy]) => this.get(x + dx, y + dy) !== null);
    return this.repaint((old, x, y) => old ?? (touches(x, y) ? ink : null));
  }

  /** Adds another picture whose feet are at (x, y). */
  stand(other: Picture, x: number, y: number, { scale = 1, flip = false }: Standing = {}): this {
    return this.put(
      enlarged(flip ? other.mirrored() : other, scale),
      Math.round(x - (other.width * scale) / 2),
      Math.round(y - other.height * scale),
    );
  }
}

function enlarged(picture: Picture, scale: number): Picture {
  if (scale === 1) return picture;
  const large = new Picture(picture.width * scale, picture.height * scale);
  return large.repaint((_, x, y) => picture.get(Math.floor(x / scale), Math.floor(y / scale)));
}

export function cut(picture: Picture, left: number, top: number, width: number, height: number): Drawing {
  return new Drawing(width, height).repaint((_, x, y) => picture.get(left + x, top + y));
}

/** The picture without its transparent borders. */
export function trimmed(picture: Picture): Drawing {
  let [left, top, right, foot] = [picture.width, picture.height, 0, 0];
  picture.pixels.forEach((ink, place) => {
    if (!ink) return;
    const [x, y] = [place % picture.width, Math.floor(place / picture.width)];
    left = Math.min(left, x);
    top = Math.min(top, y);
    right = Math.max(right, x);
    foot = Math.max(foot, y);
  });
  return cut(picture, left, top, right - left + 1, foot - top + 1);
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
