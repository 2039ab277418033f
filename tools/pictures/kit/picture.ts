// A picture that is being drawn: a grid of colour names, with null for transparent pixels.
import type { Ink } from "./ink";

export class Picture {
  readonly pixels: (Ink | null)[];

  constructor(
    readonly width: number,
    readonly height: number,
    fill: Ink | null = null,
  ) {
    this.pixels = new Array<Ink | null>(width * height).fill(fill);
  }

  /** The colour of a pixel. Outside the picture everything is transparent. */
  get(x: number, y: number): Ink | null {
    return this.pixels[this.place(x, y)] ?? null;
  }

  set(x: number, y: number, ink: Ink | null): void {
    const place = this.place(x, y);
    if (place >= 0) this.pixels[place] = ink;
  }

  fill(x: number, y: number, width: number, height: number, ink: Ink | null): void {
    for (let row = 0; row < height; row++) {
      for (let column = 0; column < width; column++) this.set(x + column, y + row, ink);
    }
  }

  /** Draws another picture over this one. */
  put(other: Picture, x = 0, y = 0): this {
    const left = Math.round(x);
    const top = Math.round(y);
    other.pixels.forEach((ink, place) => {
      if (!ink) return;
      this.set(left + (place % other.width), top + Math.floor(place / other.width), ink);
    });
    return this;
  }

  /** Gives every pixel a new colour. `choose` sees the picture as it was before. */
  repaint(choose: (ink: Ink | null, x: number, y: number) => Ink | null): this {
    const { width } = this;
    const next = this.pixels.map((ink, place) => choose(ink, place % width, Math.floor(place / width)));
    for (let place = 0; place < next.length; place++) this.pixels[place] = next[place];
    return this;
  }

  mirrored(): Picture {
    const copy = new Picture(this.width, this.height);
    return copy.repaint((_, x, y) => this.get(this.width - 1 - x, y));
  }

  /** The number of a pixel; -1 outside the picture. */
  protected place(x: number, y: number): number {
    return x < 0 || y < 0 || x >= this.width || y >= this.height ? -1 : y * this.width + x;
  }
}

export const TILE = 32;

/** A square whose edges meet: what leaves it on one side comes in on the opposite one. */
export class Tile extends Picture {
  constructor(fill: Ink | null = null) {
    super(TILE, TILE, fill);
  }

  protected override place(x: number, y: number): number {
    return wrap(y) * TILE + wrap(x);
  }
}

export function wrap(value: number): number {
  return ((value % TILE) + TILE) % TILE;
}

/** The steps from a pixel to the four that touch it. */
export const SIDES = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
] as const;
