// What picture and cards read. The game writes it, and its controls turn the cannon.
import type { BubbleBoard } from "./board";
import type { BubbleFlight } from "./flight";
import type { BubbleSave } from "./save";

export type BubblePhase =
  | "cover"
  | "map"
  | "intro"
  | "aim"
  | "fly"
  /** A shot has landed, and what it set off is seen. */
  | "settle"
  /** Lost, but an ad would help. */
  | "offer"
  | "won"
  | "lost";

export interface BubbleState {
  phase: BubblePhase;
  level: number;
  board: BubbleBoard | null;
  /** The shot in the air. */
  fly: BubbleFlight | null;
  /** The cannon's, in radians from straight up to the right. */
  ang: number;
  /** The aim line is switched on. */
  aimGuide: boolean;
  /** Every level of the map can be played. */
  readonly openMap: boolean;
  /** The highest level that may be played. */
  readonly unlocked: number;
  readonly save: Readonly<BubbleSave>;
}

export function isOpen({ openMap, unlocked }: BubbleState, level: number): boolean {
  return openMap || level <= unlocked;
}
