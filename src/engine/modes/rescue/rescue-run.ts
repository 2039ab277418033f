// Lives and score go on from one rescue level to the next while the page is open.
import { onErase } from "../../platform/stored-record";
import type { RescueRun } from "./rules/state";

export const rescueRun: RescueRun = { lives: -1, score: 0 };
onErase(() => Object.assign(rescueRun, { lives: -1, score: 0 }));

/** The most points that each level has brought in this run, by the level's id. */
const bestPoints = new Map<string, number>();

/** What one level adds to the run's score. A level that is played again counts only once, with its best result. So the
 * points of its last win are taken away when it begins, and come back unless the player earns more. */
export class LevelPoints {
  private readonly scoreBefore: number;
  private readonly paidBefore: number;

  /** Make it when play begins. When no life is left, a new run with this many lives begins. */
  constructor(
    private readonly level: string,
    lives: number,
  ) {
    if (rescueRun.lives <= 0) {
      rescueRun.lives = lives;
      bestPoints.clear();
    }
    this.paidBefore = bestPoints.get(level) ?? 0;
    this.scoreBefore = rescueRun.score;
    rescueRun.score -= this.paidBefore;
  }

  /** Gives the run's points if the level ends with this score. */
  total(score: number): number {
    return Math.max(this.scoreBefore, score);
  }

  /** Call it when the level is won. */
  keep(): void {
    rescueRun.score = this.total(rescueRun.score);
    bestPoints.set(this.level, this.paidBefore + rescueRun.score - this.scoreBefore);
  }

  /** Call it when the player leaves without a win. */
  giveUp(): void {
    rescueRun.score = this.scoreBefore;
  }
}
