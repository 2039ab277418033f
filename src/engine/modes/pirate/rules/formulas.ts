// Numbers that follow from the state of a run: hearts, strength, difficulty, the value of coins, room for escorts.
import { clamp } from "../../../core/maths";
import { BOSS_NAMES, type EscortKind } from "./catalogue";
import type { PirateSave } from "./config";
import { type EscortBoat, METRES_PER_UNIT, type PirateRun } from "./state";

export function maxHearts(run: PirateRun): number {
  return run.config.hearts + run.save.up.hull + run.bonusHearts;
}

/** The strength of the ship and its escorts. Every boss sunk in a run raises their damage and their rate of fire. */
export function power(run: PirateRun): number {
  return 1 + 0.12 * Math.min(run.loop, 12);
}

export function rate(run: PirateRun): number {
  return 1 + 0.06 * Math.min(run.loop, 12);
}

export function ballDamage(run: PirateRun): number {
  return (1 + 0.5 * run.save.up.dmg) * power(run);
}

/** How strong the ship's guns are, from 0 to 1. On the open sea, stronger guns bring more boats and tougher bosses. */
export function might({ save }: Pick<PirateRun, "save">): number {
  return ((save.up.dmg + save.up.rate) / 16) ** 2;
}

export function shotsPerSecond(run: PirateRun): number {
  return run.config.fireRate * rate(run) * (1 + 0.12 * run.save.up.rate);
}

/** How many times longer powers and escorts last than the tables say. */
export function powerStretch(run: PirateRun): number {
  return 1 + 0.15 * run.save.up.power;
}

export function metres(run: PirateRun): number {
  return run.dist * METRES_PER_UNIT;
}

/** The whole seconds that the ship has held out. The clock runs on while it sinks, but only a winner reaches the goal. */
export function secondsAfloat({ config, survWon, time }: PirateRun): number {
  const seconds = Math.floor(time);
  return survWon ? seconds : Math.min(seconds, Math.ceil(config.survivalGoal) - 1);
}

/** Difficulty of the run variant. It grows with sunk bosses and with the distance. */
export function diff(run: PirateRun): number {
  return run.config.difficulty * (1 + 0.32 * run.loop + metres(run) / 5000);
}

/** Difficulty of the survivor variant. It grows with time. */
export function sdiff(run: PirateRun): number {
  return run.config.difficulty * (1 + run.time / 150);
}

/** How many times faster foes fire than the tables say. */
export function foeCadence(run: PirateRun): number {
  return Math.min(2.2, 0.7 + 0.3 * (run.survivor ? sdiff(run) : diff(run)));
}

/** The next boss's name. It moves on by two places after each sunk boss, so that all names appear and none comes twice
 * in a row. */
export function nextBossName(save: Readonly<PirateSave>): string {
  return BOSS_NAMES[(2 * save.bosses) % BOSS_NAMES.length];
}

/** Run variant: how near the next boss is, from 0 to 1. */
export function bossProgress(run: PirateRun): number {
  if (run.bossState !== "none") return 1;
  return clamp(1 - ((run.nextBoss - run.dist) * METRES_PER_UNIT) / run.config.bossGap, 0, 1);
}

/** Coins for reaching the goal. They depend on the number of earlier wins, since the time is the same for every
 * win. */
export function winPurse(winsBefore: number): number {
  return 500 * Math.min(10, winsBefore + 1);
}

export function coinValue(run: PirateRun): number {
  const value = 1 + run.save.up.coin;
  return escortOf(run, "collector") ? Math.ceil(value * 1.5) : value;
}

export function isActive(escort: EscortBoat): boolean {
  return escort.sink === 0 && escort.leave === 0;
}

export function escortOf(run: PirateRun, kind: EscortKind): EscortBoat | null {
  for (const escort of run.escorts) if (escort.kind === kind && isActive(escort)) return escort;
  return null;
}

/** How many escorts may help at a time. */
export function fleetMax(run: PirateRun): number {
  return Math.min(5, Math.max(1, Math.round(run.config.maxFleet), run.testFleet));
}
