// The states of the game, and which of them count as gameplay or show touch controls.

/** In "intro" the camera moves into the level, and in "rotating" it makes a quarter turn. In "respawning" the
 * player goes back to the checkpoint, and "dying" follows the loss of the last heart. */
export type GameState =
  | "title"
  | "map"
  | "intro"
  | "playing"
  | "paused"
  | "rotating"
  | "respawning"
  | "dying"
  | "gameover"
  | "complete";

/** States in which the platform is told that gameplay is on. */
export const GAMEPLAY_STATES: ReadonlySet<GameState> = new Set([
  "intro",
  "playing",
  "rotating",
  "respawning",
  "dying",
]);

/** States in which the touch controls may show. */
export const TOUCH_STATES: ReadonlySet<GameState> = new Set(["playing", "rotating", "intro", "respawning"]);

/** The part of the game clock that the built-in play may use. */
export interface StateClock {
  readonly state: GameState;
  /** Seconds since the last change of state. */
  readonly stateT: number;
  /** How fast time runs: 1 is normal, and less is slow motion. */
  readonly timeScale: number;
  /** `startT` lets a state begin as if it had already run for a while. */
  setState(state: GameState, startT?: number): void;
  /** Starts slow motion for so many seconds. */
  slowDown(seconds: number): void;
}
