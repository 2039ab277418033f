// What the player has and has done in this try of the level. Written by the built-in play alone.
import type { ColorChannel } from "../level/constants";
import { GAME_TUNING } from "../level/constants";
import type { Vec3 } from "../level/level-def";

export interface Checkpoint {
  pos: Vec3;
  view: number;
}

export class Attempt {
  hp: number = GAME_TUNING.maxHp;
  maxHp: number = GAME_TUNING.maxHp;
  readonly unlocked = new Set<ColorChannel>();
  checkpoint: Checkpoint = { pos: [0, 0, 0], view: 0 };
  readonly stats = { time: 0, hits: 0, falls: 0 };
  /** Indexes of the stars taken in this try. */
  readonly starsGot = new Set<number>();
  starsTotal = 0;
}
