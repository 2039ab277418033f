// What a level sets for the pirate game, what the page address may force, and what is kept between runs.
import { amount, fields, readWith, wholeAmount } from "../../../core/checks";
import { clamp } from "../../../core/maths";
import { MAX_BUOYS, PIRATE_UPGRADES, UPGRADE_KEYS, type UpgradeKey } from "./catalogue";

export interface PirateConfig {
  mode: "run" | "survivor";
  /** Survivor variant: seconds to survive for a win. */
  survivalGoal: number;
  speed: number;
  steer: number;
  fireRate: number;
  hearts: number;
  /** Run variant: metres before the first boss, and from one boss to the next. */
  bossEvery: number;
  bossGap: number;
  difficulty: number;
  startCoins: number;
  godMode: boolean;
  startBoss: boolean;
  startFleet: number;
  maxFleet: number;
  crew: boolean;
  crewSize: number;
  chatter: number;
}

export const PIRATE_DEFAULTS: Readonly<PirateConfig> = {
  mode: "run",
  survivalGoal: 300,
  speed: 14,
  steer: 1,
  fireRate: 3,
  hearts: 3,
  bossEvery: 700,
  bossGap: 900,
  difficulty: 1,
  startCoins: 0,
  godMode: false,
  startBoss: false,
  startFleet: 0,
  maxFleet: 3,
  crew: true,
  crewSize: 1,
  chatter: 1,
};

/** Switches of the page address that change the rules, for tests. */
export interface PirateSwitches {
  /** Plays the survivor variant, whatever the level says. */
  survivor: boolean;
  /** The text after `boss=`; null without that switch. */
  boss: string | null;
  /** The text after `fleet=`, which is "all" or kinds of escorts joined by commas; null without that switch. */
  fleet: string | null;
}

export const NO_SWITCHES: Readonly<PirateSwitches> = { survivor: false, boss: null, fleet: null };

export interface PirateSave {
  coins: number;
  /** Run variant: longest run in metres. */
  best: number;
  /** Survivor variant: longest survival in whole seconds. */
  bestTime: number;
  /** Bosses sunk in all runs. The next boss's name depends on it. */
  bosses: number;
  buoys: number;
  /** Survivor variant: runs that reached the goal. */
  wins: number;
  /** Survivor variant: how strong the first boss is, as a share from 0 to 1. It is set when a run ends, so that
   * what the player buys with that run's coins gives an advantage over him. */
  captainGrowth: number;
  up: Record<UpgradeKey, number>;
}

export const PIRATE_SAVE_DEFAULTS: Readonly<PirateSave> = {
  coins: 0,
  best: 0,
  bestTime: 0,
  bosses: 0,
  buoys: 1,
  wins: 0,
  captainGrowth: 1,
  up: { dmg: 0, rate: 0, hull: 0, magnet: 0, power: 0, coin: 0 },
};

export function isSurvivor(config: PirateConfig, switches: PirateSwitches): boolean {
  return switches.survivor || config.mode === "survivor";
}

export function pirateSaveKey(survivor: boolean): string {
  return survivor ? "pirate.survival.save" : "pirate.save";
}

/** Whether a save shows the win that completes a level: on the open sea a run that reached the goal, else a sunk
 * boss. Old saves don't count the wins. */
export function showsWin(save: Readonly<PirateSave>, config: PirateConfig, survivor: boolean): boolean {
  return survivor ? save.wins > 0 || save.bestTime >= config.survivalGoal : save.bosses > 0;
}

const any = wholeAmount(0);
const level = (key: UpgradeKey) => wholeAmount(0, 0, PIRATE_UPGRADES[key].max);

export const pirateSaveCheck = fields<PirateSave>(PIRATE_SAVE_DEFAULTS, {
  coins: any,
  best: any,
  bestTime: any,
  bosses: any,
  buoys: wholeAmount(PIRATE_SAVE_DEFAULTS.buoys, 0, MAX_BUOYS),
  wins: any,
  captainGrowth: amount(PIRATE_SAVE_DEFAULTS.captainGrowth, 0, 1),
  up: fields(PIRATE_SAVE_DEFAULTS.up, {
    dmg: level("dmg"),
    rate: level("rate"),
    hull: level("hull"),
    magnet: level("magnet"),
    power: level("power"),
    coin: level("coin"),
  }),
});

/** Reads a stored record and fills in what it lacks. */
export function readPirateSave(stored: unknown): PirateSave {
  return readWith(pirateSaveCheck, stored, () => {});
}

/** The stored save with the changes of this window's play added, since another window may have earned and spent
 * meanwhile. */
export function withPlay(stored: PirateSave, before: PirateSave, now: PirateSave): PirateSave {
  const up = { ...stored.up };
  for (const key of UPGRADE_KEYS)
    up[key] = clamp(up[key] + now.up[key] - before.up[key], 0, PIRATE_UPGRADES[key].max);
  return {
    ...stored,
    coins: Math.max(0, stored.coins + now.coins - before.coins),
    best: now.best > before.best ? Math.max(stored.best, now.best) : stored.best,
    bestTime: now.bestTime > before.bestTime ? Math.max(stored.bestTime, now.bestTime) : stored.bestTime,
    bosses: stored.bosses + now.bosses - before.bosses,
    buoys: clamp(stored.buoys + now.buoys - before.buoys, 0, MAX_BUOYS),
    wins: stored.wins + now.wins - before.wins,
    captainGrowth: now.captainGrowth === before.captainGrowth ? stored.captainGrowth : now.captainGrowth,
    up,
  };
}
