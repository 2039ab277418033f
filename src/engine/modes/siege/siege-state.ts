// What flow, controls and picture share while the mode runs.
import type { DominoSiegeBattle, SiegeMove } from "./rules/battle";
import type { Cell } from "./rules/field";
import type { DominoSiegeSave } from "./rules/save";

export type SiegePhase = "cover" | "map" | "intro" | "play" | "round" | "won" | "lost";

/** A slab of the hand under the finger, in logical pixels. */
export interface SiegeDrag {
  readonly ti: number;
  readonly sx: number;
  readonly sy: number;
  x: number;
  y: number;
  /** Far enough to be no tap. */
  moved: boolean;
  /** The slab was selected before the press. */
  readonly was: boolean;
}

export interface SiegeState {
  phase: SiegePhase;
  board: DominoSiegeBattle | null;
  readonly save: Readonly<DominoSiegeSave>;
  /** The highest siege that may be played now. */
  readonly unlocked: number;
  /** How far the map is scrolled. */
  mapY: number;
  /** The siege that keys or gamepad chose on the map; 0 stands for the newest. */
  chosen: number;
  /** Playable slabs are outlined. */
  hints: boolean;
  /** Seconds of animation. */
  time: number;

  /** The player may lay a slab now. */
  readonly myTurn: boolean;
  /** His legal moves, found once after each change. */
  moves: readonly SiegeMove[];
  /** The slabs of his hand that have one. */
  playable: ReadonlySet<number>;
  /** Selected slab of the hand, -1 for none. */
  sel: number;
  /** First cell of a slab whose direction is still to be chosen. */
  pickN1: Cell | null;
  drag: SiegeDrag | null;
}

export function letGoOfSlab(state: SiegeState): void {
  state.sel = -1;
  state.pickN1 = null;
}
