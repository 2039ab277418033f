// Limits how many ways are searched in one step, since each search takes long. Bots that come later wait for the next
// step.
import type { Vec3 } from "../../../level/level-def";
import type { MatchRecord } from "./match-record";

const WAYS_A_STEP = 2;

export class BotWays {
  private found = 0;
  private step = -1;

  constructor(private readonly match: MatchRecord) {}

  /** The way, or null when this step has no search left. */
  find(from: Readonly<Vec3>, to: Readonly<Vec3>): Vec3[] | null {
    const { arena, time } = this.match;
    if (this.step !== time) {
      this.step = time;
      this.found = 0;
    }
    if (this.found >= WAYS_A_STEP) return null;
    this.found++;
    return arena.path(from, to);
  }
}
