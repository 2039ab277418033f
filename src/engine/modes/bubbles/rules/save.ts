// What the player has reached on the endless map.
import { type Check, fields, tableOf, whole, wholeAmount } from "../../../core/checks";
import { BOSS_EVERY, isBossLevel, worldNumber } from "./levels";

/** After this many losses in a row, a level gets another field, since some fields can't be won. */
const PATIENCE = 3;
/** The step from one field's seed to the next. It is so large that no other level has the new seed. */
const NEXT_DEAL = 7919;

/** A damaged record can't open more levels than this. Nobody wins as many. */
const MOST_LEVELS = 1_000_000;

export interface BubbleSave {
  /** The highest level that may be played. */
  unlocked: number;
  /** The most stars won in each level, by its number. */
  stars: Record<string, number>;
  /** The highest score in each level, by its number. */
  best: Record<string, number>;
}

export const bubbleSaveCheck: Check<BubbleSave> = fields<BubbleSave>(
  { unlocked: 1, stars: {}, best: {} },
  { unlocked: wholeAmount(1, 1, MOST_LEVELS), stars: tableOf(whole(1, 1, 3)), best: tableOf(whole(1, 1)) },
);

/** How often the player has lost each level in a row. */
export type BubbleLosses = Record<string, number>;
export const bubbleLossesCheck: Check<BubbleLosses> = tableOf(whole(1, 1));

/** Gives the seed of a level's field. It is the same for everybody, except for players who have lost the level several
 * times in a row. */
export function dealSeed(seed: number, losses = 0): number {
  return losses < PATIENCE ? seed : seed + losses * NEXT_DEAL;
}

export interface BubbleWin {
  readonly level: number;
  readonly stars: number;
  readonly score: number;
  readonly unlocked: number;
}

/** Gives the record after a won level. It keeps the best of all tries. */
export function withWin(save: BubbleSave, { level, stars, score, unlocked }: BubbleWin): BubbleSave {
  return {
    ...save,
    unlocked: Math.max(save.unlocked, unlocked),
    stars: { ...save.stars, [level]: Math.max(save.stars[level] ?? 0, stars) },
    best: { ...save.best, [level]: Math.max(save.best[level] ?? 0, score) },
  };
}

/** Whether the player has won a whole world, which ends with a boss. */
export function hasWonWorld({ stars }: Readonly<BubbleSave>): boolean {
  return Object.keys(stars).some((level) => isBossLevel(Number(level)));
}

export function starsInAll({ stars }: Readonly<BubbleSave>): number {
  return Object.values(stars).reduce((sum, each) => sum + each, 0);
}

/** Gives the stars won in a level and in the levels of its world before it. */
export function starsInWorld({ stars }: Readonly<BubbleSave>, level: number): number {
  const first = BOSS_EVERY * (worldNumber(level) - 1) + 1;
  let sum = 0;
  for (let n = first; n <= level; n++) sum += stars[n] ?? 0;
  return sum;
}
