// Keeps things on the open sea apart. Ship and boats glide round shores, boats stay clear of rocks and of each other,
// and what drifts stays where the ship can reach it.
import { clamp, lengthOf, lerp } from "../../../core/maths";
import { touchesShip } from "./ship-outline";
import { type PirateRun, type SeaThing, SHIP_Z } from "./state";

/** Sand, shallow water and foam round an island or rock, as a share of its own size. */
const SHORE = 1.2;
/** Room that the ship needs to each side, and the room that it needs with escorts at its sides. */
const SHIP_ROOM = 3;
const FLEET_ROOM = 5.5;
/** Pickups lie at least this far from a shore, so that a ship with escorts at its sides can reach them. */
const PICKUP_ROOM = 2.2;
/** Room between a shore and the guard ahead of the ship, so that the guard moves aside in time. */
const GUARD_ROOM = 2;
/** Room that a boss's ship needs between its middle and a shore: at its sides, and at bow and stern. */
const BROADSIDE_ROOM = 4.2;
const BOW_ROOM = 7.5;
/** Drifting things stay this far from the middle of a boss's ship. */
const BOSS_ROOM = 8;
/** Width of the belt round a shore in which the ship turns along the shore. */
const SHALLOWS = 1.5;
/** Units per second at which a rock pushes the ship off. */
const COMES_OFF = 5;
/** Units per second at which things make room for each other. */
const GIVE_WAY = 10;
/** Most units per second by which shores move a boss's ship. Without a limit, it would jump out of a narrow gap
 * between two islands. */
const GLIDE = 50;

export function keepSeaRoom(run: PirateRun, dt: number): void {
  const { things, boss } = run;
  for (const thing of things) {
    if (thing.kind === "deco") followShore(run, thing);
    if (thing.kind === "rock" && touchesShip(run, thing)) comeOff(run, thing);
  }
  if (boss) for (const thing of things) if (floats(thing)) giveWay(thing, boss, BOSS_ROOM + thing.r, dt);
  for (const thing of things) {
    if (!mayDrift(thing)) continue;
    for (const other of things) if (isFirm(other)) giveWay(thing, other, shore(other) + roomOf(thing), dt);
  }
  for (const boat of things) {
    if (!keepsClear(boat)) continue;
    for (const other of things) {
      if (other !== boat && keepsClear(other)) giveWay(boat, other, 1.3 * (boat.r + other.r), dt / 3);
    }
  }
}

function keepsClear(thing: SeaThing): boolean {
  return thing.kind === "foe" && thing.fleeing === 0;
}

function isFirm(thing: SeaThing): boolean {
  return thing.kind === "deco" || thing.kind === "rock";
}

/** Boats keep moving, so they always make room. A pickup finds its place soon after it appears. */
function mayDrift(thing: SeaThing): boolean {
  return floats(thing) && (thing.kind === "foe" || thing.t < 2);
}

function floats(thing: SeaThing): boolean {
  return !thing.pulled && thing.kind !== "shot" && thing.kind !== "eshot" && !isFirm(thing);
}

function roomOf(thing: SeaThing): number {
  return thing.kind === "foe" ? thing.r : PICKUP_ROOM;
}

function shore(thing: SeaThing): number {
  return SHORE * (thing.kind === "deco" ? thing.size : thing.r);
}

/** Turns the ship's course along the shore, so that an island costs it neither speed nor hearts. */
function followShore(run: PirateRun, island: SeaThing): void {
  const { vel } = run;
  const dx = run.x - island.x;
  const dz = SHIP_Z - island.z;
  const distance = lengthOf(dx, dz) || 1;
  const room = run.escorts.length > 0 ? FLEET_ROOM : SHIP_ROOM;
  const near = clamp((shore(island) + room - distance) / SHALLOWS, 0, 1);
  turnAlong(vel, dx / distance, dz / distance, near);
}

/** Pushes the ship off a rock that it has touched. Otherwise a ship lying still on it would lose heart after heart. */
function comeOff({ x, vel }: PirateRun, rock: SeaThing): void {
  const dx = x - rock.x || 0.1;
  const dz = SHIP_Z - rock.z;
  const distance = lengthOf(dx, dz);
  const outX = dx / distance;
  const outZ = dz / distance;
  turnAlong(vel, outX, outZ, 1);
  const missing = Math.max(0, COMES_OFF - vel.x * outX - vel.z * outZ);
  vel.x += missing * outX;
  vel.z += missing * outZ;
}

/** Turns a course that leads inward by the share `near` into one along the shore. (outX, outZ) points away from the
 * shore. */
function turnAlong(vel: PirateRun["vel"], outX: number, outZ: number, near: number): void {
  if (near === 0 || vel.x * outX + vel.z * outZ >= 0) return;
  const speed = lengthOf(vel.x, vel.z);
  const side = vel.z * outX - vel.x * outZ < 0 ? -1 : 1;
  const alongX = -side * outZ;
  const alongZ = side * outX;
  vel.x += near * (alongX * speed - vel.x);
  vel.z += near * (alongZ * speed - vel.z);
}

/** Moves a thing out of another one, and round it, so that something that heads straight for it gets past. */
function giveWay(thing: SeaThing, from: SeaThing, room: number, dt: number): void {
  const dx = thing.x - from.x;
  const dz = thing.z - from.z;
  if (Math.abs(dx) >= room || Math.abs(dz) >= room) return;
  const distance = lengthOf(dx, dz) || 1;
  if (distance >= room) return;
  const way = Math.min(room - distance, GIVE_WAY * dt) / distance;
  const round = thing.id % 2 === 0 ? way : -way;
  thing.x += dx * way - dz * round;
  thing.z += dz * way + dx * round;
}

/** Where the guard, whose place is (x, z), can pass the islands. `from` is its x now, which decides the side. */
export function pastShores(run: PirateRun, x: number, z: number, from: number): number {
  let free = x;
  for (const thing of run.things) {
    if (thing.kind !== "deco") continue;
    const half = Math.sqrt(Math.max(0, (shore(thing) + GUARD_ROOM) ** 2 - (z - thing.z) ** 2));
    if (Math.abs(free - thing.x) < half) free = thing.x + (from > thing.x ? half : -half);
  }
  return free;
}

/** Moves a boss's ship out of islands and rocks, so that it glides round them. They don't push it nearer to the
 * player than `nearest`. */
export function glideRoundShores({ things }: PirateRun, boss: SeaThing, nearest: number, dt: number): void {
  const { x, z } = boss;
  for (const thing of things) {
    if (!isFirm(thing)) continue;
    const halfWidth = shore(thing) + BROADSIDE_ROOM;
    const halfLength = shore(thing) + BOW_ROOM;
    const dx = (boss.x - thing.x) / halfWidth;
    const dz = (boss.z - thing.z) / halfLength;
    const distance = lengthOf(dx, dz);
    if (distance === 0 || distance >= 1) continue;
    boss.x = thing.x + (dx / distance) * halfWidth;
    boss.z = Math.min(nearest, thing.z + (dz / distance) * halfLength);
  }
  holdBack(boss, x, z, GLIDE * dt);
}

/** Shortens the way that a thing has made from (x, z), so that it isn't longer than `most`. */
export function holdBack(thing: SeaThing, x: number, z: number, most: number): void {
  const share = Math.min(1, most / lengthOf(thing.x - x, thing.z - z));
  thing.x = lerp(x, thing.x, share);
  thing.z = lerp(z, thing.z, share);
}

/** Whether an island or rock of this size has room at a place. */
export function isFree(run: PirateRun, x: number, z: number, size: number): boolean {
  return !run.things.some((thing) => {
    const room = isFirm(thing) ? shore(thing) + 2 : roomOf(thing);
    return lengthOf(thing.x - x, thing.z - z) < SHORE * size + room;
  });
}
