// Plays whole runs by the game's own rules, and notes what matters for their balance.
import { makeRng } from "../../../src/engine/core/random";
import {
  PIRATE_UPGRADES,
  UPGRADE_KEYS,
  type UpgradeKey,
  upgradePrice,
} from "../../../src/engine/modes/pirate/rules/catalogue";
import {
  NO_SWITCHES,
  PIRATE_DEFAULTS,
  PIRATE_SAVE_DEFAULTS,
  type PirateSave,
} from "../../../src/engine/modes/pirate/rules/config";
import { metres } from "../../../src/engine/modes/pirate/rules/formulas";
import {
  continueWithBuoy,
  createRun,
  finishRun,
  resetRun,
  startRun,
  stepRun,
} from "../../../src/engine/modes/pirate/rules/run";
import { buy } from "../../../src/engine/modes/pirate/rules/shop";
import type { PirateRun, ThingKind } from "../../../src/engine/modes/pirate/rules/state";
import { PLAYERS, type PlayerName } from "./players";
import { inSight } from "./sight";

const STEP = 1 / 60;
const CONFIG = { ...PIRATE_DEFAULTS, mode: "survivor" as const };

export interface RunReport {
  time: number;
  won: boolean;
  coins: number;
  kills: number;
  /** Seconds until the first of each of these; Infinity when it never came. */
  firstKill: number;
  firstPickup: number;
  firstBottle: number;
  mostFoes: number;
  /** The longest time without a boat in sight, and below, with nothing but water in sight. */
  noBoat: number;
  empty: number;
  metres: number;
  bossesMet: number;
  /** Seconds of the fight with each boss that was sunk. */
  duels: number[];
  /** Seconds in which nothing new had happened for 20 seconds. */
  dull: number;
}

function playRun(run: PirateRun, playerName: PlayerName, seed: number): RunReport {
  const player = PLAYERS[playerName](seed);
  const report: RunReport = {
    time: 0,
    won: false,
    coins: 0,
    kills: 0,
    firstKill: Infinity,
    firstPickup: Infinity,
    firstBottle: Infinity,
    mostFoes: 0,
    noBoat: 0,
    empty: 0,
    metres: 0,
    bossesMet: 0,
    duels: [],
    dull: 0,
  };
  const watch = watchSea(report);
  const notice = watchNews(report);
  startRun(run);
  while (run.phase !== "results") {
    player(run, STEP);
    stepRun(run, STEP);
    watch(run);
    notice(run);
    readEvents(run, report);
  }
  report.time = run.time;
  report.won = run.survWon;
  report.coins = run.runCoins;
  report.metres = metres(run);
  return report;
}

function readEvents(run: PirateRun, report: RunReport): void {
  for (const event of run.events.list) {
    if (event.type === "achieve" && event.counter === "bw_kills") {
      report.kills++;
      report.firstKill = Math.min(report.firstKill, run.time);
    } else if (event.type === "achieve" && event.counter === "bw_boss") {
      report.duels.push(run.bossFightT);
    } else if (event.type === "banner" && event.text === "boss") {
      report.bossesMet++;
    } else if (event.type === "taken") {
      report.firstPickup = Math.min(report.firstPickup, run.time);
      if (event.kind === "bottle") report.firstBottle = Math.min(report.firstBottle, run.time);
    } else if (event.type === "won" || (event.type === "sunk" && !continueWithBuoy(run))) {
      finishRun(run);
      break;
    }
  }
  run.events.clear();
}

function watchSea(report: RunReport): (run: PirateRun) => void {
  let noBoat = 0;
  let empty = 0;
  return (run) => {
    let foes = 0;
    let boatSeen = false;
    let anySeen = false;
    for (const thing of run.things) {
      if (thing.kind === "foe") foes++;
      if (thing.kind === "shot" || thing.kind === "eshot" || thing.kind === "deco" || !inSight(thing))
        continue;
      anySeen = true;
      boatSeen ||= thing.kind === "foe";
    }
    if (run.boss && inSight(run.boss)) boatSeen = anySeen = true;
    report.mostFoes = Math.max(report.mostFoes, foes);
    if (run.phase !== "play") return;
    noBoat = boatSeen ? 0 : noBoat + STEP;
    empty = anySeen ? 0 : empty + STEP;
    report.noBoat = Math.max(report.noBoat, noBoat);
    report.empty = Math.max(report.empty, empty);
  };
}

const GIFTS: readonly ThingKind[] = ["chest", "bottle", "buoy", "heart", "gheart"];

/** Notes when something new happens that players would notice: a banner, a gift or a big ship that comes into sight, a
 * boss. */
function watchNews(report: RunReport): (run: PirateRun) => void {
  const known = new Set<number>();
  let last = 0;
  return (run) => {
    let news = run.bossState !== "none" || run.events.list.some((event) => event.type === "banner");
    for (const thing of run.things) {
      const counts = GIFTS.includes(thing.kind) || (thing.kind === "foe" && thing.tier === 2);
      if (!counts || known.has(thing.id) || !inSight(thing)) continue;
      known.add(thing.id);
      news = true;
    }
    if (news) last = run.time;
    else if (run.time - last > 20) report.dull += STEP;
  };
}

export const FITTINGS = {
  none: { dmg: 0, rate: 0, hull: 0, magnet: 0, power: 0, coin: 0 },
  half: { dmg: 4, rate: 4, hull: 1, magnet: 3, power: 3, coin: 2 },
  full: { dmg: 8, rate: 8, hull: 3, magnet: 6, power: 6, coin: 5 },
} as const satisfies Record<string, PirateSave["up"]>;
export type Fitting = keyof typeof FITTINGS;

/** Plays a single run, without a life buoy. */
export function playOnce(player: PlayerName, fitting: Fitting, seed: number): RunReport {
  const save = { ...PIRATE_SAVE_DEFAULTS, buoys: 0, up: { ...FITTINGS[fitting] } };
  return playRun(createRun(CONFIG, save, NO_SWITCHES, makeRng(seed)), player, seed);
}

export interface CareerRun {
  time: number;
  won: boolean;
  coins: number;
  dull: number;
  bossesMet: number;
  bossesSunk: number;
  /** How many levels of upgrades the player bought after the run. */
  bought: number;
}

/** How much a level of each upgrade is worth to the player, before its price counts. */
const TASTE: Record<UpgradeKey, number> = {
  dmg: 1.6,
  rate: 1.5,
  hull: 1.8,
  magnet: 0.8,
  power: 0.8,
  coin: 1.2,
};

/** Plays runs with shopping between them, from a fresh save to the first win. */
export function playCareer(player: PlayerName, seed: number, mostRuns: number): CareerRun[] {
  const save: PirateSave = { ...PIRATE_SAVE_DEFAULTS, up: { ...PIRATE_SAVE_DEFAULTS.up } };
  const run = createRun(CONFIG, save, NO_SWITCHES, makeRng(seed));
  const seeds = makeRng(seed);
  const runs: CareerRun[] = [];
  while (runs.length < mostRuns && !runs.at(-1)?.won) {
    const { duels, ...report } = playRun(run, player, Math.floor(seeds() * 2 ** 32));
    runs.push({ ...report, bossesSunk: duels.length, bought: shop(save) });
    resetRun(run);
  }
  return runs;
}

/** Buys the best affordable upgrade again and again, until none is left. */
function shop(save: PirateSave): number {
  const value = (key: UpgradeKey) => TASTE[key] / upgradePrice(key, save.up[key]);
  const payable = (key: UpgradeKey) =>
    save.up[key] < PIRATE_UPGRADES[key].max && upgradePrice(key, save.up[key]) <= save.coins;
  let bought = 0;
  for (;;) {
    const choices = UPGRADE_KEYS.filter(payable);
    if (choices.length === 0) return bought;
    buy(
      save,
      choices.reduce((a, b) => (value(b) > value(a) ? b : a)),
    );
    bought++;
  }
}
