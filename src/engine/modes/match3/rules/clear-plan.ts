// What a move or a step of its cascade will hit, and what came of it.
import type { Match3Special, Match3Tile } from "./board-state";
import type { Match3Layers } from "./layout";

/** Told for the picture alone. */
export interface Match3Blast {
  readonly sp: Match3Special;
  /** Its middle. */
  readonly r: number;
  readonly c: number;
  /** What two specials make together. */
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
  /** In order; a cell may be named twice. */
  readonly hits: number[];
  /** Beside a matched group, where crates feel it. */
  readonly adj: Set<number>;
  /** Specials to place after the hits. */
  readonly creates: Match3Creation[];
  /** Their specials are used up by the swap and don't go off. */
  readonly consume: number[];
  readonly blasts: Match3Blast[];
  /** A line match, not a swap of specials or the bonus. */
  readonly match: boolean;
  /** Cells in the largest matched group. */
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
  /** Layers taken off. */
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
