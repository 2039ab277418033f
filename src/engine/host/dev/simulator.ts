// Plays frames of the real game without drawing them, with the keys that a script holds.

import type { GameState } from "../../contracts/game-state";
import type { BuiltInPlay } from "../../contracts/play";
import type { RunningLevel } from "../../contracts/running-level";
import type { Input } from "../../input/input";
import { viewU } from "../../world/views";
import type { LevelLoader } from "../flow/level-loader";
import type { Session } from "../flow/session";
import type { GameClock } from "../game-clock";
import type { FrameLoop } from "../loop";
import type { View } from "../view/view";

const FRAMES_A_SECOND = 60;

export interface SimResult {
  state: GameState;
  view: number;
  x: number;
  y: number;
  z: number;
  /** Along the screen. */
  u: number;
  grounded: boolean;
  hp: number;
  color: string | null;
  unlocked: string[];
}

export interface SimulatorHost {
  readonly clock: GameClock;
  readonly level: RunningLevel;
  readonly input: Input;
  readonly view: View;
  readonly play: BuiltInPlay;
  readonly loop: FrameLoop;
  readonly loader: LevelLoader;
  readonly session: Session;
}

const hundredths = (value: number) => Math.round(value * 100) / 100;

export class Simulator {
  constructor(protected readonly host: SimulatorHost) {}

  /** Holds the codes of `hold` all the time and presses those of `press` once. */
  sim(seconds: number, hold: readonly string[] = [], press: readonly string[] = []): SimResult {
    const { input, loop } = this.host;
    input.simHold(hold);
    for (const code of press) input.simPress(code);
    for (let left = Math.round(FRAMES_A_SECOND * seconds); left > 0; left--) {
      loop.frame(1 / FRAMES_A_SECOND, false);
      input.simHold(hold);
    }
    input.simHold([]);
    return this.snapshot();
  }

  restartForTest(): void {
    const { level, loader, session } = this.host;
    loader.loadDef(level.def, level.levelIndex);
    session.startGame(true);
  }

  private snapshot(): SimResult {
    const { clock, level, view, play } = this.host;
    const { x, y, z, grounded } = play.rig.player;
    return {
      state: clock.state,
      view: view.rig.view,
      x: hundredths(x),
      y: hundredths(y),
      z: hundredths(z),
      u: hundredths(viewU(x, z, view.rig.view)),
      grounded,
      hp: play.attempt.hp,
      color: level.world.state.activeColor,
      unlocked: [...play.attempt.unlocked],
    };
  }
}
