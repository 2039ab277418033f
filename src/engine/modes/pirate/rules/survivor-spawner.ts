// What the ship meets on the open sea of the survivor variant: waves of boats that depend on the player, gifts and
// scenery.
import { damp, lengthOf, lerp, TAU, wrapAngle } from "../../../core/maths";
import { sendBoss, wavesInDuel } from "./boss-times";
import { type FoeTier, MAX_BUOYS } from "./catalogue";
import { addFoe, isCrowded } from "./foes";
import { maxHearts, might, sdiff } from "./formulas";
import { isFree } from "./sea-room";
import { type PirateRun, SHIP_Z, type SurvivorPlan, type ThingKind } from "./state";
import {
  addBuoy,
  addChest,
  addCoin,
  addHeart,
  addIsland,
  addRock,
  addWreck,
  ringPoint,
  tryBottle,
} from "./things";

// Angles are measured round the ship: 0 is straight ahead, positive ones are to the right.

/** Hit points of all boats, as a share of what the difficulty gives. Change this number first to make the game easier
 * or harder. */
const TOUGHNESS = 0.8;
/** What each sunk boss adds to that share, since his hoard makes the ship stronger, too. */
const REVENGE = 0.5;

interface Wave {
  at: number;
  /** The side from which the wave comes. It is mirrored in every other run. */
  angle: number;
  small: number;
  large?: number;
  big?: number;
}

const OPENING: readonly Wave[] = [
  { at: 4, angle: 0.3, small: 2 },
  { at: 10, angle: -0.4, small: 3 },
  { at: 17, angle: 0, small: 4 },
  { at: 24, angle: 0.7, small: 4 },
  { at: 29, angle: -0.5, small: 5 },
  { at: 35, angle: 0.3, small: 3, large: 1 },
  { at: 41, angle: -0.7, small: 5 },
  { at: 47, angle: 0.4, small: 4, large: 1 },
  // The first ring comes at 0:55.
  { at: 66, angle: 0, small: 4, large: 1 },
  { at: 73, angle: -0.5, small: 6 },
  { at: 80, angle: 0.7, small: 3, large: 2 },
  { at: 90, angle: 0, small: 3, big: 1 },
  { at: 98, angle: -0.6, small: 6 },
  { at: 105, angle: 0.6, small: 4, large: 2 },
];
const OPENING_ENDS = 110;

const FIRST_RING = 55;
const RING_EVERY = 60;

/** The sides from which later waves come. */
const SIDES = [0, 0.4, -0.4, 0.7, -0.7];

export function freshPlan(): SurvivorPlan {
  return {
    waveT: 2,
    pickT: 3,
    sceneT: 0,
    mirror: 0,
    opening: 0,
    waves: 0,
    side: 0,
    rings: 0,
    bosses: 0,
    wayX: 0,
    wayZ: 0,
    returned: 0,
    stillT: 0,
    calmT: 0,
    heartAt: 0,
    chestAt: 24,
    rockAt: 16,
    goldGiven: false,
    buoyGiven: false,
  };
}

export function spawnSurvivor(run: PirateRun, dt: number): void {
  if (run.phase !== "play") return;
  const { plan } = run;
  if (plan.mirror === 0) welcome(run);
  plan.wayX = damp(plan.wayX, run.vel.x, 0.5, dt);
  plan.wayZ = damp(plan.wayZ, run.vel.z, 0.5, dt);
  bringBackBoats(run);
  surroundIdler(run, dt);
  sendBoss(run);
  if (run.bossState === "none") sendWaves(run, dt);
  else if (run.bossState === "fight") sendFleet(run, dt);
  giveHearts(run);
  plan.pickT -= dt;
  if (plan.pickT <= 0) giveNext(run);
  plan.sceneT -= dt;
  // A boss's ship steers round what is there already. Nothing new appears while he fights.
  if (plan.sceneT <= 0 && run.bossState === "none") placeScenery(run);
}

/** Adds the first sail in the haze, and some coins on the way to it. */
function welcome(run: PirateRun): void {
  run.plan.mirror = run.random() < 0.5 ? 1 : -1;
  const x = 6 * (run.random() - 0.5);
  for (let i = 0; i < 5; i++) addCoin(run, x, SHIP_Z - 16 - 2.5 * i);
  addFoe(run, 0, 5 * run.plan.mirror, SHIP_Z - 50, 0.5);
}

// Where things appear.

/** How fast the ship has moved lately, smoothed. */
function way(plan: SurvivorPlan): number {
  return lengthOf(plan.wayX, plan.wayZ);
}

/** The angle at which the ship sails, on the egg-shaped ring where things appear. */
function course(plan: SurvivorPlan): number {
  if (way(plan) <= 3) return 0;
  return Math.atan2(plan.wayX / 17, -plan.wayZ / (plan.wayZ < 0 ? 30 : 17));
}

/** The direction in which the player looks: straight ahead for a slow ship, along its course at full speed. */
function bow(plan: SurvivorPlan): number {
  return way(plan) > 7.5 ? course(plan) : 0;
}

/** A point in the haze at this angle. Wide windows show strips beside the bow, so nothing appears there. */
function edge(run: PirateRun, angle: number): { x: number; z: number } {
  let turned = wrapAngle(angle);
  const off = Math.abs(turned);
  if (off > 0.9 && off < 1.45) turned = Math.sign(turned) * (off < 1.175 ? 0.9 : 1.45);
  return ringPoint(run, 2, turned - TAU / 4);
}

function count(run: PirateRun, kind: ThingKind): number {
  let found = 0;
  for (const thing of run.things) if (thing.kind === kind && !thing.dead) found++;
  return found;
}

// How boats come.

function boat(run: PirateRun, tier: FoeTier, angle: number): void {
  if (isCrowded(run)) return;
  const { x, z } = edge(run, angle);
  // The cannons are loaded, so that the player must dodge as soon as a boat is in range.
  const difficulty = TOUGHNESS * sdiff(run) * (1 + REVENGE * run.loop);
  addFoe(run, tier, x, z, difficulty).fire = 0.1 + 0.8 * run.random();
}

function row(run: PirateRun, tier: FoeTier, boats: number, angle: number, gap: number): void {
  for (let i = 0; i < boats; i++) boat(run, tier, angle + gap * (i - (boats - 1) / 2));
}

/** Adds a wave, its strongest boats first, since those over the limit are left out. */
function wave(run: PirateRun, angle: number, small: number, large = 0, big = 0): void {
  const more = 1 + might(run);
  row(run, 2, big, angle, 0.35);
  row(run, 1, Math.round(large * more), angle + 0.12, 0.3);
  row(run, 0, Math.round(small * more), angle, 0.15);
}

function ring(run: PirateRun, boats: number, mixed: boolean): void {
  const total = Math.round(boats + 4 * might(run));
  const start = run.random() * TAU;
  for (let i = 0; i < total; i++) boat(run, mixed && i % 3 === 0 ? 1 : 0, start + (i * TAU) / total);
}

/** Sends the waves while a boss fights. Rings of boats, and waves for a calm sea, wait until he is gone. */
function sendFleet(run: PirateRun, dt: number): void {
  const { plan } = run;
  plan.waveT -= dt * wavesInDuel(run);
  if (plan.waveT <= 0) laterWave(run);
}

function sendWaves(run: PirateRun, dt: number): void {
  const { plan, time } = run;
  const called = isCalm(run, dt);
  plan.waveT -= dt;
  if (time >= FIRST_RING + RING_EVERY * plan.rings) {
    ring(run, 8 + plan.rings, plan.rings > 0);
    run.events.banner("siege");
    plan.rings++;
    plan.waveT = 9;
    return;
  }
  if (time >= OPENING_ENDS) {
    if (called || plan.waveT <= 0) laterWave(run);
    return;
  }
  if (called) wave(run, bow(plan) + 1.4 * (run.random() - 0.5), Math.min(4, 2 + Math.floor(time / 30)));
  // Of all waves that a boss has delayed, only the last one comes.
  while (time >= (OPENING[plan.opening + 1]?.at ?? Infinity)) plan.opening++;
  const next = OPENING[plan.opening];
  if (!next || time < next.at) return;
  plan.opening++;
  wave(run, bow(plan) + next.angle * plan.mirror, next.small, next.large, next.big);
}

/** Whether the sea has been nearly empty for a moment, so that the next wave may come early. */
function isCalm(run: PirateRun, dt: number): boolean {
  const { plan } = run;
  plan.calmT = count(run, "foe") < 2 + 4 * might(run) ? plan.calmT + dt : 0;
  if (run.time < 6 || plan.calmT < 1.5) return false;
  plan.calmT = 0;
  return true;
}

function laterWave(run: PirateRun): void {
  const { plan } = run;
  const since = run.time - OPENING_ENDS;
  plan.waves++;
  plan.waveT = lerp(7, 5, Math.min(1, since / 180));
  // The next side is 1 to 4 places further among five, so no side comes twice in a row.
  plan.side = (plan.side + 1 + Math.floor(4 * run.random())) % SIDES.length;

  const boats = Math.round(6 + since / 50);
  const ahead = bow(plan);
  const angle = ahead + SIDES[plan.side];
  if (plan.waves % 3 === 0) {
    const big = run.time > 210 ? 2 : 1;
    wave(run, angle, boats - 2 * big, 0, big);
    return;
  }
  const large = Math.round(0.35 * boats);
  const small = boats - large;
  if (plan.waves % 3 === 2 || run.time < 135) {
    wave(run, angle, small, large);
    return;
  }
  wave(run, ahead + 0.6, Math.floor(small / 2), Math.floor(large / 2));
  wave(run, ahead - 0.6, Math.ceil(small / 2), Math.ceil(large / 2));
}

/** Brings boats that have fallen far behind back across the ship's course, so that nobody can flee from a fight. */
function bringBackBoats(run: PirateRun): void {
  const { plan } = run;
  if (way(plan) <= 3) return;
  const ahead = () => course(plan) + 2.4 * (run.random() - 0.5);
  let extra = 0;
  for (const thing of run.things) {
    if (thing.kind !== "foe" || thing.dead) continue;
    const z = thing.z - SHIP_Z;
    if (thing.x * plan.wayX + z * plan.wayZ >= 0) continue;
    // The picture shows more of the sea ahead than behind.
    if (lengthOf(thing.x, z < 0 ? (z * 34) / 52 : z) <= 34) continue;
    const place = edge(run, ahead());
    thing.x = place.x;
    thing.z = place.z;
    thing.scale = 0;
    thing.fire = Math.min(thing.fire, 0.5 * run.random());
    if (++plan.returned % 6 === 0) extra++;
  }
  for (; extra > 0; extra--) boat(run, run.time > 35 ? 1 : 0, ahead());
}

function surroundIdler(run: PirateRun, dt: number): void {
  const { plan, time } = run;
  plan.stillT = lengthOf(run.vel.x, run.vel.z) < 1 ? plan.stillT + dt : 0;
  if (plan.stillT < 12) return;
  plan.stillT = 5;
  ring(run, 4 + Math.floor(time / 60), time > 90);
}

// How gifts and scenery come.

function gift(run: PirateRun): { x: number; z: number } {
  return edge(run, bow(run.plan) + 0.6 * (run.random() - 0.5));
}

function giveHearts(run: PirateRun): void {
  const { plan, time } = run;
  if (run.hearts >= maxHearts(run) || time - plan.heartAt < (run.hearts === 1 ? 10 : 20)) return;
  plan.heartAt = time;
  const { x, z } = gift(run);
  addHeart(run, x, z, false);
}

/** Adds the first gift that is due, or a trail of coins when none is. */
function giveNext(run: PirateRun): void {
  const { plan, time } = run;
  plan.pickT = 5;
  const { x, z } = gift(run);
  if (time > 140 && !plan.goldGiven) {
    plan.goldGiven = true;
    addHeart(run, x, z, true);
  } else if (time > 200 && !plan.buoyGiven && run.save.buoys < MAX_BUOYS) {
    plan.buoyGiven = true;
    addBuoy(run, x, z);
  } else if (time > plan.chestAt) {
    plan.chestAt = time + 35;
    addChest(run, x, z);
  } else if (!tryBottle(run, x, z)) {
    const distance = lengthOf(x, z - SHIP_Z);
    for (let i = 0; i < 4; i++) {
      const share = 1 - (2.4 * i) / distance;
      addCoin(run, x * share, SHIP_Z + (z - SHIP_Z) * share);
    }
  }
}

/** Adds islands at the sides and rocks ahead. What has no room is left out until the next time. */
function placeScenery(run: PirateRun): void {
  const { plan, time } = run;
  plan.sceneT = 2.5;
  if (count(run, "deco") < 6) {
    const { x, z } = edge(run, bow(plan) + 2 * (run.random() - 0.5));
    if (isFree(run, x, z, 4)) addIsland(run, x, z);
  }
  if (time < plan.rockAt || way(plan) <= 3 || count(run, "rock") >= 6) return;
  const { x, z } = edge(run, bow(plan) + 0.5 * (run.random() - 0.5));
  if (!isFree(run, x, z, 2)) return;
  plan.rockAt = time + 5.5 + 5 * run.random();
  const add = time > 75 && run.random() < 0.25 ? addWreck : addRock;
  add(run, x, z);
}
