// How light falls on drawn bodies: always from the upper left, in three tones, and dark at the outline.
import type { Ink } from "./ink";
import { Picture, SIDES } from "./picture";

export type Ramp = readonly [shade: Ink, face: Ink, light: Ink];

/** An ellipse on a body, whose places go from -1 to 1 in both directions. */
export interface LightPatch {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

const LIGHT_PATCH: LightPatch = { x: -0.3, y: -0.34, width: 0.58, height: 0.52 };

/** The colour of a round body at (u, v). */
export function paintedTone(u: number, v: number, [shade, face, light]: Ramp, patch = LIGHT_PATCH): Ink {
  if (((u - patch.x) / patch.width) ** 2 + ((v - patch.y) / patch.height) ** 2 < 1) return light;
  return Math.hypot(u + 0.2, v + 0.23) > 1.02 ? shade : face;
}

interface EdgeWidths {
  readonly shade?: number;
  readonly light?: number;
  /** Width of the light and dark edges at the sides, and below, at the top and the bottom; 0 leaves them out. */
  readonly across?: number;
  readonly upright?: number;
}

/** Gives a shape that isn't round light and dark edges. */
export function lightEdges(picture: Picture, [dark, face, bright]: Ramp, widths: EdgeWidths = {}): Picture {
  const { shade = 3, light = 3, across = 1, upright = 1 } = widths;
  const outside = (x: number, y: number) => !picture.get(x, y);
  return picture.repaint((ink, x, y) => {
    if (!ink) return null;
    for (let i = 1; i <= shade; i++) {
      if (outside(x + Math.round(i * across * 0.7), y + i * upright)) return dark;
    }
    for (let i = 1; i <= light; i++) {
      if (outside(x - Math.round(i * across * 0.6), y - i * upright)) return bright;
    }
    return face;
  });
}

/** Gives the outermost pixels the outline's colour. Those that only face the light can have another one. */
export function outline(picture: Picture, ink: Ink, lit = ink): Picture {
  return picture.repaint((old, x, y) => {
    if (!old || !SIDES.some(([dx, dy]) => !picture.get(x + dx, y + dy))) return old;
    const shaded = !picture.get(x + 1, y) || !picture.get(x, y + 1);
    return shaded ? ink : lit;
  });
}

/** Adds an edge outside thin things, which have no pixel to spare for one. It is left open at the ground. */
export function rimmed(picture: Picture, rim: (ink: Ink) => Ink): Picture {
  const larger = new Picture(picture.width + 2, picture.height + 1).put(picture, 1, 1);
  return larger.repaint((ink, x, y) => {
    if (ink) return ink;
    const touched = SIDES.map(([dx, dy]) => larger.get(x + dx, y + dy)).find((side) => side !== null);
    return touched ? rim(touched) : null;
  });
}

/** Draws one part separately, gives it an outline and adds it to the picture. */
export function part(picture: Picture, ink: Ink, draw: (sheet: Picture) => void): void {
  const sheet = new Picture(picture.width, picture.height);
  draw(sheet);
  picture.put(outline(sheet, ink));
}
