// Adds things to the sea: the record that all have in common, pickups, rocks and islands.
import { TAU } from "../../../core/maths";
import { anyOf } from "../../../core/random";
import { PIRATE_POWERS, POWER_KEYS, type PowerKey, ROCK_MODELS, WRECK_MODEL } from "./catalogue";
import { fleetMax } from "./formulas";
import { type PirateRun, type SeaThing, SHIP_Z, SPAWN_Z, type ThingKind } from "./state";

const BOTTLE_MIN_GAP = 12;
const PICKUP_SIZE = 1.4;

export function makeThing(run: PirateRun, kind: ThingKind, x: number, z: number, r: number): SeaThing {
  return {
    id: run.nextId++,
    kind,
    model: "",
    size: 1,
    look: run.random(),
    x,
    z,
    y: 0,
    yaw: 0,
    roll: 0,
    scale: 1,
    vx: 0,
    vz: 0,
    r,
    hp: 1,
    maxHp: 1,
    t: 0,
    dead: false,
    tier: 0,
    fire: 2,
    power: null,
    dmg: 1,
    pulled: false,
    grazed: false,
    fleeing: 0,
  };
}

export function addThing(run: PirateRun, kind: ThingKind, x: number, z: number, r: number): SeaThing {
  const thing = makeThing(run, kind, x, z, r);
  run.things.push(thing);
  return thing;
}

/** A thrown coin hops ahead and to the side for half a second before it lies on the water. */
export function addCoin(run: PirateRun, x: number, z: number, fling = false): SeaThing {
  const coin = addThing(run, "coin", x, z, 0.9);
  if (fling) {
    coin.vx = 10 * (run.random() - 0.5);
    coin.vz = -4 - 8 * run.random();
    coin.t = -0.5;
  }
  return coin;
}

export function coinLine(run: PirateRun, x: number): void {
  for (let i = 0; i < 7; i++) addCoin(run, x, SPAWN_Z - 2.2 * i);
}

/** Adds coins in one full wave across the lane. */
export function coinArc(run: PirateRun): void {
  for (let i = 0; i < 9; i++) addCoin(run, 5 * Math.sin((TAU * i) / 8), SPAWN_Z - 2.4 * i);
}

export function addChest(run: PirateRun, x: number, z: number): void {
  const chest = addThing(run, "chest", x, z, PICKUP_SIZE);
  chest.model = "chest";
  chest.size = 1.6;
}

export function addBuoy(run: PirateRun, x: number, z: number): void {
  addThing(run, "buoy", x, z, PICKUP_SIZE);
}

export function addHeart(run: PirateRun, x: number, z: number, gold: boolean): void {
  addThing(run, gold ? "gheart" : "heart", x, z, PICKUP_SIZE);
}

export function addBottle(run: PirateRun, x: number, z: number, power = drawPower(run)): void {
  const bottle = addThing(run, "bottle", x, z, PICKUP_SIZE);
  bottle.model = "bottleLarge";
  bottle.size = 1.4;
  bottle.power = power;
}

/** Adds a bottle, unless the last one was too recent. Returns whether it did. */
export function tryBottle(run: PirateRun, x: number, z: number): boolean {
  if (run.time - run.lastBottleAt < BOTTLE_MIN_GAP) return false;
  run.lastBottleAt = run.time;
  addBottle(run, x, z);
  return true;
}

/** Chooses the power for a bottle. With a full fleet, no escort is among them. */
function drawPower(run: PirateRun): PowerKey {
  const full = run.escorts.length >= fleetMax(run);
  const allowed = POWER_KEYS.filter((key) => key !== "fleet" || !full);
  let draw = run.random() * allowed.reduce((sum, key) => sum + PIRATE_POWERS[key].weight, 0);
  for (const key of allowed) {
    draw -= PIRATE_POWERS[key].weight;
    if (draw <= 0) return key;
  }
  return "triple";
}

export function addRock(run: PirateRun, x: number, z: number): void {
  const rock = addThing(run, "rock", x, z, 1.9);
  rock.model = anyOf(ROCK_MODELS, run.random);
  rock.size = 3.6 + 1.4 * run.random();
  rock.yaw = 6 * run.random();
}

export function addWreck(run: PirateRun, x: number, z: number): void {
  const wreck = addThing(run, "rock", x, z, 2.6);
  wreck.model = WRECK_MODEL;
  wreck.size = 7;
  wreck.y = -0.8;
  wreck.yaw = 3 * run.random();
  wreck.roll = 0.25;
}

export function addIsland(run: PirateRun, x: number, z: number): void {
  addThing(run, "deco", x, z, 0).size = 2.8 + 1.8 * run.random();
}

/** An island beside the run variant's lane, on a random side. */
export function addLaneIsland(run: PirateRun, z: number): void {
  const side = run.random() < 0.5 ? -1 : 1;
  addIsland(run, side * (13.5 + 2.5 * run.random()), z);
}

/** A point of an egg-shaped ring round the ship, which reaches `k` times 30 units ahead, and `k` times 17 to the sides
 * and behind. */
export function ringPoint(run: PirateRun, k: number, angle = run.random() * TAU): { x: number; z: number } {
  const along = Math.sin(angle);
  return { x: 17 * k * Math.cos(angle), z: SHIP_Z + along * (along < 0 ? 30 : 17) * k };
}
