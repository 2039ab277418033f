// One pirate run from its beginning to its results: how it is set up, the order of its steps, and how it ends.
import { clamp, lengthOf } from "../../../core/maths";
import type { Rng } from "../../../core/random";
import { growthForGuns } from "./boss-times";
import { bossIntro, bossStep } from "./bosses";
import { collide } from "./collisions";
import { isSurvivor, type PirateConfig, type PirateSave, type PirateSwitches } from "./config";
import { runDelayed, settleDelayed } from "./delayed";
import { addStartingEscorts, escortStep } from "./escorts";
import { EventQueue } from "./events";
import { maxHearts, metres, secondsAfloat, shotsPerSecond, winPurse } from "./formulas";
import { reload, shoot } from "./gunnery";
import { spawnLane } from "./lane-spawner";
import { animThings, coast, moveSurvivor, steerLane } from "./motion";
import { isFree, keepSeaRoom } from "./sea-room";
import {
  DESPAWN_Z,
  METRES_PER_UNIT,
  type PirateRun,
  type RunProgress,
  type RunSetting,
  type SeaThing,
  SHIP_Z,
} from "./state";
import { freshPlan, spawnSurvivor } from "./survivor-spawner";
import { addIsland, addLaneIsland, ringPoint } from "./things";

const SINKING_SECONDS = 1.4;
/** The page's address can ask for a later boss, but for no later one than this. Chests pay more with each boss, and with
 * an endless number of coins the save couldn't be read any more. */
const LATEST_FIRST_BOSS = 20;

/** Makes a run that waits on the ready card. The level's `startCoins` are added to the save. */
export function createRun(
  config: PirateConfig,
  save: PirateSave,
  switches: PirateSwitches,
  random: Rng,
): PirateRun {
  save.coins += config.startCoins;
  const setting: RunSetting = {
    config,
    switches,
    save,
    random,
    events: new EventQueue(),
    input: { mv: { x: 0, z: 0 }, left: false, right: false, up: false, down: false },
    survivor: isSurvivor(config, switches),
    phase: "ready",
    bank: 0,
    seaX: 0,
    seaZ: 0,
    nextId: 1,
  };
  const run: PirateRun = { ...setting, ...freshProgress(setting) };
  decorate(run);
  return run;
}

/** Prepares the sea for the next run. The phase stays, since the cards decide what comes next. */
export function resetRun(run: PirateRun): void {
  for (const thing of run.things) thing.dead = true;
  for (const escort of run.escorts) escort.gone = true;
  if (run.boss) run.boss.dead = true;
  run.input.mv.x = 0;
  run.input.mv.z = 0;
  Object.assign(run, freshProgress(run));
  decorate(run);
}

function freshProgress({ config, switches, save, survivor }: RunSetting): RunProgress {
  const bossAtOnce = config.startBoss || switches.boss !== null;
  const firstBoss = bossAtOnce ? 20 : config.bossEvery / METRES_PER_UNIT;
  return {
    dist: 0,
    time: 0,
    loop: clamp(Number(switches.boss) || 1, 1, LATEST_FIRST_BOSS) - 1,
    x: 0,
    tx: 0,
    vel: { x: 0, z: 0 },
    heading: 0,
    spawnAt: 30,
    decoAt: 0,
    plan: freshPlan(),
    survWon: false,
    beaten: false,
    things: [],
    delayed: [],
    hearts: config.hearts + save.up.hull,
    invuln: 0,
    fireT: 0,
    sinkT: 0,
    powers: { triple: 0, shield: 0, magnet: 0 },
    runCoins: 0,
    coinsCounted: 0,
    coinHits: [],
    bonusHearts: 0,
    lastHeartAt: 0,
    goldRolled: false,
    lastBottleAt: -99,
    adRevived: false,
    escorts: [],
    testFleet: 0,
    boss: null,
    bossName: "",
    bossState: "none",
    bossT: 0,
    bossFightT: 0,
    bossBlend: 0,
    outroT: 0,
    nextBoss: survivor ? 1e9 : firstBoss,
    bossesRun: 0,
  };
}

function decorate(run: PirateRun): void {
  if (run.survivor) {
    for (let i = 0; i < 6; i++) {
      const { x, z } = ringPoint(run, 0.55 + 0.6 * run.random());
      if (isFree(run, x, z, 4)) addIsland(run, x, z);
    }
  } else {
    for (let z = -78; z <= 26; z += 26) addLaneIsland(run, z);
  }
}

/** Starts a run with all hearts that the ship has. The player may have bought some since the reset. */
export function startRun(run: PirateRun): void {
  run.phase = "play";
  run.hearts = maxHearts(run);
  addStartingEscorts(run);
  run.events.sound("bw_go", 1, 1, "ui_select");
}

/** One step of simulated play, while the phase is `play` or `sinking`. */
export function stepRun(run: PirateRun, dt: number): void {
  // A picture that is drawn again while the game stands still. Without time, no speed can be computed.
  if (dt === 0) return;
  run.time += dt;
  runDelayed(run);
  const sinking = run.phase === "sinking";
  if (sinking) sink(run, dt);

  const seaSpeed = run.survivor ? 0 : laneSpeed(run);
  if (run.survivor) {
    run.dist += lengthOf(run.vel.x, run.vel.z) * dt;
    if (sinking) coast(run, dt);
    else moveSurvivor(run, dt);
    keepSeaRoom(run, dt);
  } else {
    run.dist += seaSpeed * dt;
    if (!sinking) steerLane(run, dt);
  }

  if (run.invuln > 0) run.invuln -= dt;
  const { powers } = run;
  powers.triple = Math.max(0, powers.triple - dt);
  powers.shield = Math.max(0, powers.shield - dt);
  powers.magnet = Math.max(0, powers.magnet - dt);

  run.fireT -= dt;
  if (!sinking && run.fireT <= 0 && run.bossState !== "intro" && run.bossState !== "outro") {
    run.fireT = reload(run.fireT, 1 / shotsPerSecond(run), dt);
    shoot(run);
  }

  if (run.survivor) {
    spawnSurvivor(run, dt);
  } else {
    if (run.bossState === "none" && run.dist >= run.nextBoss && !sinking) bossIntro(run);
    spawnLane(run);
  }
  bossStep(run, dt);
  animThings(run, dt, true, seaSpeed);
  escortStep(run, dt);
  collide(run);
  clearSea(run);

  if (run.survivor && run.phase === "play" && !run.survWon && run.time >= run.config.survivalGoal) {
    run.survWon = true;
    const purse = winPurse(run.save.wins);
    run.save.wins++;
    run.save.coins += purse;
    run.runCoins += purse;
    run.events.won();
  }
}

function sink(run: PirateRun, dt: number): void {
  const before = run.sinkT;
  run.sinkT += dt;
  if (before <= SINKING_SECONDS && run.sinkT > SINKING_SECONDS) run.events.sunk();
}

function laneSpeed(run: PirateRun): number {
  const speed = run.config.speed * (1 + Math.min(0.5, 0.08 * run.loop));
  return speed * (run.bossState === "fight" ? 0.55 : 1) * (run.phase === "sinking" ? 0.3 : 1);
}

/** Removes what is dead and what the ship can't reach any more. */
function clearSea(run: PirateRun): void {
  let kept = 0;
  for (const thing of run.things) {
    thing.dead ||= run.survivor ? isFar(thing) : thing.z > DESPAWN_Z || thing.z < -118;
    if (!thing.dead) run.things[kept++] = thing;
  }
  run.things.length = kept;
}

/** Wide windows show more of the sea to the sides the farther ahead it lies. Nothing may vanish there, except for
 * balls, which are out of range. */
function isFar({ kind, x, z }: SeaThing): boolean {
  const ahead = kind === "shot" || kind === "eshot" ? 0 : clamp(SHIP_Z - z, 0, 40);
  return Math.abs(x) > 36 + 0.8 * ahead || Math.abs(z - SHIP_Z) > 62;
}

/** Moves the sea behind title and cards. It flows on, and nobody fires. On the open sea the ship lies still. */
export function driftRun(run: PirateRun, dt: number): void {
  if (run.survivor) {
    coast(run, dt);
  } else {
    run.dist += 4 * dt;
    run.seaZ += 4 * dt;
  }
  animThings(run, 0.3 * dt, false);
}

/** Uses up a life buoy to continue. False when the player has none. */
export function continueWithBuoy(run: PirateRun): boolean {
  if (run.save.buoys <= 0) return false;
  run.save.buoys--;
  run.events.save();
  revive(run);
  return true;
}

/** Continues for a watched ad, once in a run. */
export function continueWithAd(run: PirateRun): void {
  run.adRevived = true;
  revive(run);
}

/** Gives the ship all hearts, a moment of safety and clear water. Everything else continues as it was. */
function revive(run: PirateRun): void {
  run.phase = "play";
  run.hearts = maxHearts(run);
  run.invuln = 3;
  run.sinkT = 0;
  for (const thing of run.things) {
    if (thing.kind === "eshot") thing.dead = true;
    if (thing.kind === "foe") thing.dead ||= isNear(run, thing, 18, -24);
    if (thing.kind === "rock") thing.dead ||= isNear(run, thing, 8, -8);
  }
  run.events.sound("bw_power");
  run.events.achieve("bw_revive", 1);
}

function isNear(run: PirateRun, thing: SeaThing, range: number, laneZ: number): boolean {
  return run.survivor ? lengthOf(thing.x - run.x, thing.z - SHIP_Z) < range : thing.z > laneZ;
}

export interface RunResult {
  /** Whole seconds survived, or whole metres in the run variant. */
  value: number;
  record: boolean;
}

/** How far the run has come, in whole seconds or metres. A new record is kept from the moment when it is reached. */
export function keepRecord(run: PirateRun): number {
  const { save } = run;
  const value = run.survivor ? secondsAfloat(run) : Math.floor(metres(run));
  const best = run.survivor ? "bestTime" : "best";
  if (value > save[best]) {
    save[best] = value;
    run.beaten = true;
  }
  return value;
}

/** Counts the run's metres and coins for the achievements. It may be called in the middle of a run, since each coin
 * counts once. */
export function countVoyage(run: PirateRun): void {
  run.events.achieve("bw_dist", Math.floor(metres(run)), "max");
  run.events.achieve("bw_coins", run.runCoins - run.coinsCounted);
  run.coinsCounted = run.runCoins;
}

/** Ends the run: pays what is still due, keeps the record and asks for the save to be stored. */
export function finishRun(run: PirateRun): RunResult {
  run.phase = "results";
  run.save.captainGrowth = growthForGuns(run);
  settleDelayed(run);
  const { events } = run;
  const value = keepRecord(run);
  // Another window may have set a better record meanwhile.
  const record = run.beaten && value === (run.survivor ? run.save.bestTime : run.save.best);
  run.beaten = false;
  events.save();
  countVoyage(run);
  return { value, record };
}

/** Pays the run's coins once more, for a watched ad. */
export function doubleCoins(run: PirateRun): void {
  run.save.coins += run.runCoins;
  run.runCoins *= 2;
  run.events.save();
  run.events.sound("bw_chest", 1, 1, "bw_coin");
}
