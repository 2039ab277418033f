// When the bosses of the open sea come, how tough they are, and how long the other boats hold back for them.
import { lerp } from "../../../core/maths";
import { bossIntro } from "./bosses";
import { might } from "./formulas";
import type { PirateRun } from "./state";

/** The first boss fights alone, the second with his fleet. `waves` is the rate of the waves during his fight.
 * `toughness` multiplies the hit points of a boss of his level. */
const BOSSES = [
  { at: 150, toughness: 4, waves: 0.3 },
  { at: 250, toughness: 4, waves: 1 },
];
/** The first boss as a ship without upgrades meets him: earlier, since most of its runs are over before his usual
 * time. */
const YOUNG_BOSS = { at: 70, toughness: 0.8 };
/** The `might` of a ship that meets the first boss at full strength: its guns have half of their levels. */
const GROWN = 0.25;
/** Seconds after which the usual waves return if a boss isn't sunk yet. */
const DUEL_SECONDS = 40;

/** How strong the first boss should be for the ship's guns, from 0 to 1. */
export function growthForGuns(run: PirateRun): number {
  return Math.min(1, might(run) / GROWN);
}

/** How strong the first boss of this run is, from 0 to 1. Guns that were bought after the last run don't count yet. A
 * new save, or one that the player has erased, holds a 1, but its ship has weak guns, and so its boss is weak. */
function firstBossGrowth(run: PirateRun): number {
  return Math.min(run.save.captainGrowth, growthForGuns(run));
}

export function firstBossAt(run: PirateRun): number {
  return lerp(YOUNG_BOSS.at, BOSSES[0].at, firstBossGrowth(run));
}

/** Sends the next boss once his time has come. */
export function sendBoss(run: PirateRun): void {
  const { plan, config, switches } = run;
  const next = BOSSES[plan.bosses];
  if (!next || run.bossState !== "none") return;
  const first = plan.bosses === 0;
  const atOnce = first && (config.startBoss || switches.boss !== null);
  if (run.time < (atOnce ? 3 : first ? firstBossAt(run) : next.at)) return;
  plan.bosses++;
  plan.waveT = 4;
  bossIntro(run, first ? lerp(YOUNG_BOSS.toughness, next.toughness, firstBossGrowth(run)) : next.toughness);
}

/** The rate of the waves while the boss of this moment fights. */
export function wavesInDuel({ bossFightT, plan }: PirateRun): number {
  return bossFightT > DUEL_SECONDS ? 1 : BOSSES[plan.bosses - 1].waves;
}
