// Which parts of a level the player has seen, in square cells of four by four blocks.
import type { Flat } from "../../world/views";

/** Blocks along the side of a cell. */
export const MAP_FOG_CELL = 4;
/** This many blocks of sea are added on each side of the land. */
const MARGIN = 4;

export class Fog {
  /** The size of the map in cells. */
  readonly columns: number;
  readonly rows: number;
  /** The size of the map in blocks, and the place of its first corner. */
  readonly width: number;
  readonly depth: number;
  readonly x0: number;
  readonly z0: number;
  private readonly seen = new Set<number>();

  constructor({ min, max }: { readonly min: readonly number[]; readonly max: readonly number[] }) {
    this.x0 = min[0] - MARGIN;
    this.z0 = min[2] - MARGIN;
    this.width = max[0] - min[0] + 1 + 2 * MARGIN;
    this.depth = max[2] - min[2] + 1 + 2 * MARGIN;
    this.columns = Math.ceil(this.width / MAP_FOG_CELL);
    this.rows = Math.ceil(this.depth / MAP_FOG_CELL);
  }

  reveal(x: number, z: number, radius = 10): void {
    for (let dx = -radius; dx <= radius; dx += MAP_FOG_CELL) {
      for (let dz = -radius; dz <= radius; dz += MAP_FOG_CELL) {
        if (dx * dx + dz * dz > 1.2 * radius * radius) continue;
        const cell = this.cellAt({ x: x + dx, z: z + dz });
        if (cell >= 0) this.seen.add(cell);
      }
    }
  }

  isSeen(place: Flat): boolean {
    return this.seen.has(this.cellAt(place));
  }

  hasCell(column: number, row: number): boolean {
    return this.seen.has(row * this.columns + column);
  }

  /** Gives the seen cells as base64. Each cell is one bit, the lowest bit first. */
  save(): string {
    const bytes = new Uint8Array(Math.ceil((this.columns * this.rows) / 8));
    for (const cell of this.seen) if (cell >> 3 < bytes.length) bytes[cell >> 3] |= 1 << (cell & 7);
    return btoa(String.fromCharCode(...bytes));
  }

  /** Reads the seen cells from such a text. If it is damaged, the whole map is unseen. */
  load(text: string): void {
    this.seen.clear();
    let bytes = "";
    try {
      bytes = atob(text);
    } catch {
      return;
    }
    for (let cell = 0; cell < bytes.length * 8; cell++) {
      if ((bytes.charCodeAt(cell >> 3) >> (cell & 7)) & 1) this.seen.add(cell);
    }
  }

  /** Gives the number of the cell that holds a place, or -1 outside the map. */
  private cellAt({ x, z }: Flat): number {
    const column = Math.floor((x - this.x0) / MAP_FOG_CELL);
    const row = Math.floor((z - this.z0) / MAP_FOG_CELL);
    const isInside = column >= 0 && column < this.columns && row >= 0 && row < this.rows;
    return isInside ? row * this.columns + column : -1;
  }
}
