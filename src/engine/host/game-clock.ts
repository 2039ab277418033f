// The state of the game, the time since it began, and everything that makes time stand still.
import { GAMEPLAY_STATES, type GameState, type StateClock } from "../contracts/game-state";
import { clamp, lerp } from "../core/maths";

const SLOWEST = 0.3;

export class GameClock implements StateClock {
  state: GameState = "title";
  stateT = 0;
  timeScale = 1;
  /** While frozen, the game draws a frame only when it is asked to. */
  frozen = false;
  /** True while an ad shows. */
  adPause = false;
  /** True while a notice, such as "turn your phone", covers the whole game. */
  covered = false;
  private slowT = 0;
  /** True when one frame was asked for while the game is frozen or covered. */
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

  /** Asks for one frame, even while the game is frozen or covered. */
  requestFrame(): void {
    this.redraw = true;
  }

  /** Answers whether a frame must be drawn now. */
  takeFrame(): boolean {
    if (this.adPause || ((this.covered || this.frozen) && !this.redraw)) return false;
    this.redraw = false;
    return true;
  }

  /** Lets one frame's time pass. Gives that time under slow motion. */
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
