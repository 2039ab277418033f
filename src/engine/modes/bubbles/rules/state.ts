// The state of the game, which picture and cards read. Only the game changes it, except for the cannon's angle, which
// the controls set.
import type { BubbleBoard } from "./board";
import type { BubbleFlight } from "./flight";
import type { BubbleSave } from "./save";

export type BubblePhase =
  | "cover"
  | "map"
  | "intro"
  | "aim"
  | "fly"
  /** A shot has landed, and the player sees what follows. */
  | "settle"
  /** The level is lost, and the player can watch an ad for more shots. */
  | "offer"
  | "won"
  | "lost";

export interface BubbleState {
  phase: BubblePhase;
  level: number;
  board: BubbleBoard | null;
  /** The shot in the air, or null. */
  fly: BubbleFlight | null;
  /** The cannon's angle in radians. It is 0 straight up and grows to the right. */
  ang: number;
  /** True if the aim line is switched on. */
  aimGuide: boolean;
  /** True if every level of the map can be played. */
  readonly openMap: boolean;
  /** The highest level that may be played. */
  readonly unlocked: number;
  readonly save: Readonly<BubbleSave>;
}

export function isOpen({ openMap, unlocked }: BubbleState, level: number): boolean {
  return openMap || level <= unlocked;
}
