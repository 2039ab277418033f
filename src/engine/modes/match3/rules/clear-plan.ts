// What a move or a step of its cascade is going to clear, and what it has cleared.
import type { Match3Special, Match3Tile } from "./board-state";
import type { Match3Layers } from "./layout";

/** A special that goes off. Only the picture and the sounds need it. */
export interface Match3Blast {
  readonly sp: Match3Special;
  /** The row of its middle. */
  readonly r: number;
  readonly c: number;
  /** What two specials do together when they are swapped. */
  readonly combo?: "all" | "convert" | "color" | "cross" | "big" | "wide";
  /** The special's own kind; for a rainbow the kind that it clears. */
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
  /** The specials that appear afterwards. */
  readonly creates: Match3Creation[];
  /** The specials in these cells have been used by the swap and don't go off again. */
  readonly consume: number[];
  readonly blasts: Match3Blast[];
  /** Whether a line is cleared. Otherwise it is a swap of specials or the bonus. */
  readonly match: boolean;
  /** How many cells the largest matched group has. */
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
  /** The layers of mud, ice and crates that were taken off. */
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
