// Builds a figure from a list's entry: the animal's sizes and colours, and what it wears.
import type { Figure } from "./kit/figure";
import { type FolkPlan, makeFolk } from "./kit/folk";
import type { Piece } from "./wardrobe/piece";

/** Figures by their file names. */
export type FigureList = Readonly<Record<string, () => Figure>>;

export function dressed(plan: FolkPlan, ...pieces: readonly Piece[]): () => Figure {
  return () => {
    const folk = makeFolk(plan);
    for (const piece of pieces) piece(folk);
    return folk;
  };
}
