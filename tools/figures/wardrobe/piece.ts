// A piece of the wardrobe adds itself to a figure in the figure's size.
import type { Side } from "../kit/figure";
import type { Folk } from "../kit/folk";

export type Piece = (folk: Folk) => void;

export const ALL_SIDES = ["front", "back", "left", "right"] as const satisfies readonly Side[];

/** For what is painted on a part: neither light nor dark lines change it. */
export const PAINTED = { flat: true, soft: true } as const;
export const PLAIN = { flat: true } as const;

/** A grid of equal rows. */
export function rows(count: number, row: string): string {
  return Array(count).fill(row).join("\n");
}
