// The states of the game, and what each of them means to its neighbours.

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

/** The game clock as everybody but its owner sees it. */
export interface StateClock {
  readonly state: GameState;
  /** Seconds since the last change of state. */
  readonly stateT: number;
  readonly timeScale: number;
  /** `startT` lets a state begin as if it had already run for a while. */
  setState(state: GameState, startT?: number): void;
  /** Slow motion for so many seconds. */
  slowDown(seconds: number): void;
}
