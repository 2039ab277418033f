// The state of the game, the time in it, and what makes time stand still.
import { GAMEPLAY_STATES, type GameState, type StateClock } from "../contracts/game-state";
import { clamp, lerp } from "../core/maths";

const SLOWEST = 0.3;

export class GameClock implements StateClock {
  state: GameState = "title";
  stateT = 0;
  timeScale = 1;
  /** Frames are drawn only on request. */
  frozen = false;
  /** An ad is showing. */
  adPause = false;
  /** A notice covers the whole game. */
  covered = false;
  private slowT = 0;
  /** One frame is wanted while frozen or covered. */
  private redraw = true;

  /** `report` tells the platform whether gameplay is on. */
  constructor(private readonly report: (gameplay: boolean) => void) {}

  setState(state: GameState, startT = 0): void {
    this.state = state;
    this.stateT = startT;
    this.report(GAMEPLAY_STATES.has(state));
  }

  slowDown(seconds: number): void {
    this.slowT = Math.max(this.slowT, seconds);
  }

  /** The picture has changed: a frame is drawn also while frozen or covered. */
  requestFrame(): void {
    this.redraw = true;
  }

  /** Answers whether a frame is to be drawn now. */
  takeFrame(): boolean {
    if (this.adPause || ((this.covered || this.frozen) && !this.redraw)) return false;
    this.redraw = false;
    return true;
  }

  /** One frame passes. Gives its time under slow motion. */
  advance(dt: number): number {
    this.stateT += dt;
    this.slowT = Math.max(0, this.slowT - dt);
    this.timeScale = lerp(1, SLOWEST, clamp(this.slowT * 2, 0, 1));
    return dt * this.timeScale;
  }

  setFrozen(on: boolean): void {
    this.frozen = on;
    this.redraw = true;
    document.documentElement.classList.toggle("no-anim", on);
  }
}
