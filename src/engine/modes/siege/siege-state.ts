// The state that the game, its controls and its picture share.
import type { DominoSiegeBattle, SiegeMove } from "./rules/battle";
import type { Cell } from "./rules/field";
import type { DominoSiegeSave } from "./rules/save";

export type SiegePhase = "cover" | "map" | "intro" | "play" | "round" | "won" | "lost";

/** A slab of the hand that the finger drags. Places are in logical pixels. */
export interface SiegeDrag {
  readonly ti: number;
  readonly sx: number;
  readonly sy: number;
  x: number;
  y: number;
  /** It has moved too far for a tap. */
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
  /** How far the map is scrolled, in logical pixels. */
  mapY: number;
  /** The siege that keys or gamepad chose on the map; 0 stands for the newest. */
  chosen: number;
  /** Whether slabs that can be played have an outline. */
  hints: boolean;
  /** Counts the seconds for animations. */
  time: number;

  /** Whether the player may lay a slab now. */
  readonly myTurn: boolean;
  /** The player's legal moves, worked out once after each change. */
  moves: readonly SiegeMove[];
  /** The slabs of the hand that have a legal move, by their place in it. */
  playable: ReadonlySet<number>;
  /** The selected slab's place in the hand, or -1. */
  sel: number;
  /** The first cell of a slab whose direction the player still has to choose. */
  pickN1: Cell | null;
  drag: SiegeDrag | null;
}

export function letGoOfSlab(state: SiegeState): void {
  state.sel = -1;
  state.pickN1 = null;
}
