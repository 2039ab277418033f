// New ways are dear: only so many are looked for in a step, and who comes later waits.
import type { Vec3 } from "../../../level/level-def";
import type { MatchRecord } from "./match-record";

const WAYS_A_STEP = 2;

export class BotWays {
  private found = 0;
  private step = -1;

  constructor(private readonly match: MatchRecord) {}

  /** Null when this step has had its ways. */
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
