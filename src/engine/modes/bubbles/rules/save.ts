// What the player has reached on the endless map.
import { type Check, fields, tableOf, whole } from "../../../core/checks";

/** Losses in a row after which a level is dealt anew: some deals can't be won. */
const PATIENCE = 3;
/** Apart from the seeds of neighbouring levels. */
const NEXT_DEAL = 7919;

/** More levels than anybody plays: the map is drawn up to the last one that is open. */
const MOST_LEVELS = 9999;

export interface BubbleSave {
  /** The highest level that may be played. */
  unlocked: number;
  /** The best of each level, by its number. */
  stars: Record<string, number>;
  best: Record<string, number>;
}

export const bubbleSaveCheck: Check<BubbleSave> = fields<BubbleSave>(
  { unlocked: 1, stars: {}, best: {} },
  { unlocked: whole(1, 1, MOST_LEVELS), stars: tableOf(whole(1, 1, 3)), best: tableOf(whole(1, 1)) },
);

/** Losses in a row, by level. */
export type BubbleLosses = Record<string, number>;
export const bubbleLossesCheck: Check<BubbleLosses> = tableOf(whole(1, 1));

/** The same for everybody, until somebody is stuck. */
export function dealSeed(seed: number, losses = 0): number {
  return losses < PATIENCE ? seed : seed + losses * NEXT_DEAL;
}

export interface BubbleWin {
  readonly level: number;
  readonly stars: number;
  readonly score: number;
  readonly unlocked: number;
}

export function withWin(save: BubbleSave, { level, stars, score, unlocked }: BubbleWin): BubbleSave {
  return {
    ...save,
    unlocked: Math.max(save.unlocked, unlocked),
    stars: { ...save.stars, [level]: Math.max(save.stars[level] ?? 0, stars) },
    best: { ...save.best, [level]: Math.max(save.best[level] ?? 0, score) },
  };
}

export function starsInAll({ stars }: Readonly<BubbleSave>): number {
  return Object.values(stars).reduce((sum, each) => sum + each, 0);
}
