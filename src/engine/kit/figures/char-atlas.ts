// The painted faces of one sheet's boxes, side by side in a texture.
import { Color, DataTexture, SRGBColorSpace } from "three";

const WIDTH = 256;
/** Height of the texture in pixels. The largest figure fills half of it. */
const HEIGHT = 64;
/** Texture coordinates keep this far from the edge of their rectangle, in pixels. */
const INSET = 0.02;

/** Gives a pixel's colour by its column and row, or "clear". */
export type PixelPaint = (x: number, y: number) => string;

export interface AtlasRect {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

/** A random number from 0 to 1 that depends on the pixel and the seed only. */
export function pixelHash(x: number, y: number, seed: number): number {
  let mixed = (Math.imul(x, 374761393) + Math.imul(y, 668265263) + Math.imul(seed, 2147483647)) | 0;
  mixed = Math.imul(mixed ^ (mixed >>> 13), 1274126177);
  return ((mixed ^ (mixed >>> 16)) >>> 0) / 4294967296;
}

const known = new Map<string, Color>();
const mixed = new Color();

/** Makes the colour a little lighter or darker, depending on the pixel's place. Plain fur looks woven so. */
export function jitterColor(colour: string, x: number, y: number, seed: number, amount = 0.07): number {
  let plain = known.get(colour);
  if (!plain) {
    plain = new Color(colour);
    known.set(colour, plain);
  }
  const factor = 1 + (pixelHash(x, y, seed) - 0.5) * 2 * amount;
  return mixed.copy(plain).multiplyScalar(factor).getHex();
}

export class CharAtlas {
  private readonly pixels = new Uint8Array(WIDTH * HEIGHT * 4);
  readonly texture = new DataTexture(this.pixels, WIDTH, HEIGHT);
  private readonly rects = new Map<string, AtlasRect>();
  private nextX = 0;
  private shelfY = 0;
  private shelfHeight = 0;

  constructor() {
    this.texture.colorSpace = SRGBColorSpace;
  }

  /** The painted rectangle of this key. It is painted at the first call only. */
  rect(key: string, width: number, height: number, seed: number, paint: PixelPaint): AtlasRect {
    const known = this.rects.get(key);
    if (known) return known;
    const rect = this.place(width, height);
    this.paint(rect, seed, paint);
    this.rects.set(key, rect);
    return rect;
  }

  /** Where a face's point lies in the texture: (0, 0) is the face's lower left corner, (1, 1) the upper right. */
  u({ x, width }: AtlasRect, across: number): number {
    return (x + INSET + across * (width - 2 * INSET)) / WIDTH;
  }

  v({ y, height }: AtlasRect, up: number): number {
    return (y + INSET + (1 - up) * (height - 2 * INSET)) / HEIGHT;
  }

  /** Finds room for a rectangle and a border round it. Rectangles fill the texture row by row. */
  private place(width: number, height: number): AtlasRect {
    if (this.nextX + width + 2 > WIDTH) {
      this.nextX = 0;
      this.shelfY += this.shelfHeight;
      this.shelfHeight = 0;
    }
    const rect = { x: this.nextX + 1, y: this.shelfY + 1, width, height };
    this.nextX += width + 2;
    this.shelfHeight = Math.max(this.shelfHeight, height + 2);
    return rect;
  }

  /** The border repeats the colours at the rectangle's edge, so that no neighbour shines through. */
  private paint({ x: left, y: top, width, height }: AtlasRect, seed: number, paint: PixelPaint): void {
    for (let y = -1; y <= height; y++) {
      for (let x = -1; x <= width; x++) {
        const column = Math.min(width - 1, Math.max(0, x));
        const row = Math.min(height - 1, Math.max(0, y));
        const colour = paint(column, row);
        if (colour === "clear") continue;
        const hex = jitterColor(colour, column, row, seed);
        const place = ((top + y) * WIDTH + left + x) * 4;
        this.pixels[place] = hex >> 16;
        this.pixels[place + 1] = (hex >> 8) & 255;
        this.pixels[place + 2] = hex & 255;
        this.pixels[place + 3] = 255;
      }
    }
    this.texture.needsUpdate = true;
  }
}
