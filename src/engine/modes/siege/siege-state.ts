// The state that the game, its controls and its picture share.
import type { DominoSiegeBattle, SiegeMove } from "./rules/battle";
import type { Cell } from "./rules/field";
import type { DominoSiegeSave } from "./rules/save";

export type SiegePhase = "cover" | "map" | "intro" | "play" | "round" | "won" | "lost";

/** Why the player can't do what he has just tried: the slab matches no end of his roads, there is no room for it, or it
 * can't block the boss's end that he tapped. */
export type SiegeRefusal = "crest" | "room" | "block";

/** A slab that the player drags from the hand. `sx`, `sy` is where the press began. Places are in logical pixels. */
export interface SiegeDrag {
  /** The slab's place in the hand. */
  readonly ti: number;
  readonly sx: number;
  readonly sy: number;
  x: number;
  y: number;
  /** True once the slab was moved too far for a tap. */
  moved: boolean;
  /** True if the slab was already selected before the press. */
  readonly was: boolean;
}

export interface SiegeState {
  phase: SiegePhase;
  /** The running battle, or null outside one. */
  board: DominoSiegeBattle | null;
  readonly save: Readonly<DominoSiegeSave>;
  /** The highest siege that may be played now. */
  readonly unlocked: number;
  /** How far the map is scrolled, in logical pixels. */
  mapY: number;
  /** The siege that keys or gamepad chose on the map; 0 stands for the newest. */
  chosen: number;
  /** True when slabs that can be played have an outline. */
  hints: boolean;
  /** Seconds for animations. */
  time: number;

  /** True while the player may lay a slab. */
  readonly myTurn: boolean;
  /** The player's legal moves, worked out once after each change. */
  moves: readonly SiegeMove[];
  /** The places in the hand of all slabs that have a legal move. */
  playable: ReadonlySet<number>;
  /** The selected slab's place in the hand, or -1. */
  sel: number;
  /** The first cell of a slab whose direction the player still has to choose. */
  pickN1: Cell | null;
  refusal: SiegeRefusal | null;
  drag: SiegeDrag | null;
}

/** Ends the selection of a slab. */
export function letGoOfSlab(state: SiegeState): void {
  state.sel = -1;
  state.pickN1 = null;
  state.refusal = null;
}
