// What a level sets for the pirate game, what the page address may force, and what is kept between runs.
import { MAX_BUOYS, UPGRADE_KEYS, type UpgradeKey } from "./catalogue";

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

/** Test switches of the page address that change the rules. */
export interface PirateSwitches {
  /** Survivor variant, whatever the level says. */
  survivor: boolean;
  /** The text after `boss=`; null without the switch. */
  boss: string | null;
  /** The text after `fleet=`: escort kinds joined by commas, or "all"; null without the switch. */
  fleet: string | null;
}

export const NO_SWITCHES: Readonly<PirateSwitches> = { survivor: false, boss: null, fleet: null };

export interface PirateSave {
  coins: number;
  /** Run variant: longest run in metres. */
  best: number;
  /** Survivor variant: longest survival in whole seconds. */
  bestTime: number;
  /** Bosses sunk over all runs: picks the next boss's name. */
  bosses: number;
  buoys: number;
  up: Record<UpgradeKey, number>;
}

export const PIRATE_SAVE_DEFAULTS: Readonly<PirateSave> = {
  coins: 0,
  best: 0,
  bestTime: 0,
  bosses: 0,
  buoys: 1,
  up: { dmg: 0, rate: 0, hull: 0, magnet: 0, power: 0, coin: 0 },
};

export function isSurvivor(config: PirateConfig, switches: PirateSwitches): boolean {
  return switches.survivor || config.mode === "survivor";
}

export function pirateSaveKey(survivor: boolean): string {
  return survivor ? "pirate.survival.save" : "pirate.save";
}

/** A stored record as the game needs it: what it lacks, or holds in a form that is no amount, reads as fresh. */
export function readPirateSave(stored: Partial<PirateSave>): PirateSave {
  const amount = (value: unknown, fallback: number) =>
    typeof value === "number" && Number.isFinite(value) && value >= 0 ? value : fallback;
  const fresh = PIRATE_SAVE_DEFAULTS;
  const up = { ...fresh.up };
  for (const key of UPGRADE_KEYS) up[key] = amount(stored.up?.[key], 0);
  return {
    coins: amount(stored.coins, fresh.coins),
    best: amount(stored.best, fresh.best),
    bestTime: amount(stored.bestTime, fresh.bestTime),
    bosses: amount(stored.bosses, fresh.bosses),
    buoys: Math.min(MAX_BUOYS, amount(stored.buoys, fresh.buoys)),
    up,
  };
}
