// When the captains of the open sea come, how tough they are, and how long the other boats hold back for them.
import { lerp } from "../../../core/maths";
import { bossIntro } from "./bosses";
import { might } from "./formulas";
import type { PirateRun } from "./state";

/** The first captain fights alone, the second with his fleet. `waves` is the rate of the waves during his fight.
 * `toughness` multiplies the hit points of a boss of his level. */
const CAPTAINS = [
  { at: 150, toughness: 4, waves: 0.3 },
  { at: 250, toughness: 4, waves: 1 },
];
/** The first captain as a ship without upgrades meets him: earlier, since most of its runs are over before his usual
 * time. */
const YOUNG_CAPTAIN = { at: 70, toughness: 0.8 };
/** The `might` of a ship that meets the first captain at full strength: its guns have half of their levels. */
const GROWN = 0.25;
/** Seconds after which the usual waves return if a captain isn't sunk yet. */
const DUEL_SECONDS = 40;

/** How strong the first captain should be for this ship, from 0 to 1. */
export function captainGrowth(ship: Pick<PirateRun, "save">): number {
  return Math.min(1, might(ship) / GROWN);
}

/** How strong the captain of this run is. After the player has erased his progress, it is the weak one again at
 * once. */
function growthMet(run: PirateRun): number {
  return Math.min(run.save.captainGrowth, captainGrowth(run));
}

export function firstCaptainAt(run: PirateRun): number {
  return lerp(YOUNG_CAPTAIN.at, CAPTAINS[0].at, growthMet(run));
}

/** Sends the next captain once his time has come. */
export function sendCaptain(run: PirateRun): void {
  const { plan, config, switches } = run;
  const next = CAPTAINS[plan.captains];
  if (!next || run.bossState !== "none") return;
  const first = plan.captains === 0;
  const atOnce = first && (config.startBoss || switches.boss !== null);
  if (run.time < (atOnce ? 3 : first ? firstCaptainAt(run) : next.at)) return;
  plan.captains++;
  plan.waveT = 4;
  bossIntro(run, first ? lerp(YOUNG_CAPTAIN.toughness, next.toughness, growthMet(run)) : next.toughness);
}

/** The rate of the waves while the captain of this moment fights. */
export function wavesInDuel({ bossFightT, plan }: PirateRun): number {
  return bossFightT > DUEL_SECONDS ? 1 : CAPTAINS[plan.captains - 1].waves;
}
