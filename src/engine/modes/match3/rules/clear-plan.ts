// What a step of a move is going to clear, and what it has cleared. A move has several steps when tiles that fall in
// make new lines.
import type { Match3Special, Match3Tile } from "./board-state";
import type { Match3Layers } from "./layout";

/** A special tile that goes off. Only picture and sounds need this record. */
export interface Match3Blast {
  readonly sp: Match3Special;
  /** The row and the column of its middle. */
  readonly r: number;
  readonly c: number;
  /** What two special tiles do together when they are swapped. */
  readonly combo?: "all" | "convert" | "color" | "cross" | "big" | "wide";
  /** The special's own kind of animal. For a rainbow it is the kind that the rainbow clears. */
  readonly kind?: number;
}

interface Match3Creation {
  readonly idx: number;
  readonly kind: number;
  readonly sp: Match3Special;
}

export interface Match3ClearPlan {
  /** The cells to clear, in order. A cell may be in it twice. */
  readonly hits: number[];
  /** The cells beside a matched group. Crates there lose a layer. */
  readonly adj: Set<number>;
  /** The special tiles that appear afterwards. */
  readonly creates: Match3Creation[];
  /** The special tiles in these cells were used by the swap and don't go off again. */
  readonly consume: number[];
  readonly blasts: Match3Blast[];
  /** True when a line is cleared. It is false for a swap of two specials and for the bonus after a win. */
  readonly match: boolean;
  /** The number of cells in the largest matched group. */
  size: number;
}

export interface PlacedTile {
  readonly tile: Match3Tile;
  readonly r: number;
  readonly c: number;
}

export interface Match3ApplyResult {
  readonly removed: PlacedTile[];
  readonly blasts: Match3Blast[];
  /** The layers of mud, ice and crates that have lost one. `left` is how many remain. */
  readonly hits: {
    readonly what: keyof Match3Layers;
    readonly r: number;
    readonly c: number;
    left: number;
  }[];
  readonly created: PlacedTile[];
  score: number;
  readonly size: number;
}

export function emptyPlan(match: boolean): Match3ClearPlan {
  return { hits: [], adj: new Set(), creates: [], consume: [], blasts: [], match, size: 0 };
}
