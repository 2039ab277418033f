// The level as it is played: one flat grid of tiles, made from the middle layers of the block world. A level may be
// round, so that its two ends meet. Cells are whole numbers. Other places may be anywhere, and are moved into the
// grid only when it is read.
import type { Block } from "../../../world/world";

export const TILE = {
  empty: 0,
  solid: 1,
  /** Stops only what falls on it from above. */
  shelf: 2,
  hazard: 3,
} as const;
export type TileKind = (typeof TILE)[keyof typeof TILE];

/** The kinds of blocks that aren't solid. */
const KINDS: Readonly<Record<string, TileKind>> = {
  wood: TILE.shelf,
  spikes: TILE.hazard,
  fire: TILE.hazard,
  water: TILE.empty,
};
/** The strength of each kind. Where two layers differ, the stronger kind counts. */
const STRENGTH = [0, 3, 1, 2] as const;

/** Free rows above the highest tile. */
const HEADROOM = 3;
const ABYSS_DEPTH = 4;
const EMPTY_LEVEL = { minX: 0, maxX: 20, minY: 0, maxY: 0 };

export interface GridOptions {
  readonly wrap: boolean;
  /** Width of the level in cells; 0 for as wide as its tiles. */
  readonly width: number;
  readonly viewH: number;
}

export class TileGrid {
  readonly wrap: boolean;
  /** The first column, and below, the number of columns. */
  readonly x0: number;
  readonly width: number;
  /** Bottom of the level, and below, its top. */
  readonly lo: number;
  readonly hi: number;
  /** The height below which something has fallen out of the level. */
  readonly abyss: number;
  private readonly minY: number;
  private readonly columns: number;
  private readonly tiles: Uint8Array;

  constructor(blocks: readonly Block[], { wrap, width, viewH }: GridOptions) {
    const played = blocks.filter(({ hidden, z }) => !hidden && Math.abs(z) <= 1);
    const { minX, maxX, minY, maxY } = extentOf(played);
    this.wrap = wrap;
    this.x0 = minX;
    this.columns = maxX - minX + 1;
    this.width = width > 0 ? width : this.columns;
    this.minY = minY;
    this.lo = minY - 0.5;
    this.abyss = this.lo - ABYSS_DEPTH;
    this.hi = Math.max(maxY + 0.5 + HEADROOM, this.lo + viewH);
    this.tiles = new Uint8Array(this.columns * (maxY - minY + 1));
    for (const { type, x, y } of played) {
      const kind = KINDS[type] ?? TILE.solid;
      const at = (y - minY) * this.columns + x - minX;
      if (STRENGTH[kind] > STRENGTH[this.tiles[at] as TileKind]) this.tiles[at] = kind;
    }
  }

  cell(x: number, y: number): TileKind {
    const column = this.fold(x) - this.x0;
    const row = y - this.minY;
    if (column < 0 || column >= this.columns || row < 0) return TILE.empty;
    return (this.tiles[row * this.columns + column] ?? TILE.empty) as TileKind;
  }

  /** The distance between two places with its sign, the shorter way round. */
  distance(from: number, to: number): number {
    return this.nearest(to, from) - from;
  }

  /** A round level has many values for the same place. This is the one for x that is nearest to `to`. */
  nearest(x: number, to: number): number {
    return this.wrap ? x + this.width * Math.round((to - x) / this.width) : x;
  }

  private fold(x: number): number {
    if (!this.wrap) return x;
    const past = (x - this.x0) % this.width;
    return this.x0 + (past < 0 ? past + this.width : past);
  }
}

function extentOf(blocks: readonly Block[]): typeof EMPTY_LEVEL {
  if (blocks.length === 0) return EMPTY_LEVEL;
  const extent = { minX: Infinity, maxX: -Infinity, minY: Infinity, maxY: -Infinity };
  for (const { x, y } of blocks) {
    extent.minX = Math.min(extent.minX, x);
    extent.maxX = Math.max(extent.maxX, x);
    extent.minY = Math.min(extent.minY, y);
    extent.maxY = Math.max(extent.maxY, y);
  }
  return extent;
}
