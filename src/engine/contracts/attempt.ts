// What the player has and has done in this try of the level. Only the built-in play changes it.
import type { ColorChannel } from "../level/constants";
import { GAME_TUNING } from "../level/constants";
import type { Vec3 } from "../level/level-def";

export class Attempt {
  /** Hearts that are left. */
  hp: number = GAME_TUNING.maxHp;
  maxHp: number = GAME_TUNING.maxHp;
  /** Colours that the player can switch. */
  readonly unlocked = new Set<ColorChannel>();
  /** Where the player comes back after a fall. `view` is the index of the quarter-turn view, from 0 to 3. */
  checkpoint: { pos: Vec3; view: number } = { pos: [0, 0, 0], view: 0 };
  /** Seconds of play, hits taken, and falls out of the level. */
  readonly stats = { time: 0, hits: 0, falls: 0 };
  /** Indexes of the stars taken in this try. */
  readonly starsGot = new Set<number>();
  starsTotal = 0;
}
