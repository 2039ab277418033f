// How a foe moves: it comes for a player who is near, and wanders about otherwise. Some kinds charge.
import { TAU } from "../../core/maths";
import type { Foe } from "../../world/entities/foe";
import { cellOf, type Flat } from "../../world/views";
import type { World } from "../../world/world";
import type { Spot } from "./bullets";

export interface Surroundings {
  ground: Pick<World, "floorBelow" | "solid3" | "sphereSolid">;
  /** The turn of the camera. Foes look to the left or right of the screen. */
  yaw: number;
  /** The direction to the right of the screen, with length 1, if the level is played from the side. Otherwise it is
   * null. */
  along: Flat | null;
  killY: number;
  readonly random: () => number;
}

/** A foe doesn't notice a player who is this far above or below it. */
export const SIGHT_HEIGHT = 6;
const STEP_UP = 1.01;
const FALL_SPEED = 8;
const CHARGE = { speed: 3.4, from: 6, windup: 0.5, seconds: 0.5, pause: 2.8 };
const STANDS_STILL = 0.35;
/** A foe that is this near to the player has reached him. */
const THERE = 0.01;

/** Moves the foe by one step. Gives false during a charge, when it can't shoot. */
export function moveFoe(foe: Foe, player: Spot, dt: number, around: Surroundings): boolean {
  const dx = player.x - foe.at.x;
  const dz = player.z - foe.at.z;
  const distance = Math.hypot(dx, dz);
  const chasing = distance < foe.cfg.chase && Math.abs(player.y - foe.at.y) < SIGHT_HEIGHT;
  if (foe.cfg.charges && !foe.shot && !foe.boss) {
    const near = chasing && distance > THERE && distance < CHARGE.from;
    if (charge(foe, dx, dz, near, dt, around)) return false;
  }
  if (!chasing) wander(foe, dt, around.random);
  let x = chasing ? dx / (distance || 1) : foe.wander.x;
  let z = chasing ? dz / (distance || 1) : foe.wander.z;
  let way = distance;
  if (around.along) {
    const along = x * around.along.x + z * around.along.z;
    x = around.along.x * Math.sign(along);
    z = around.along.z * Math.sign(along);
    way *= Math.abs(along);
  }
  // A foe that ran past the player would turn round in every frame.
  if (chasing && way < THERE) x = z = 0;
  foe.moving = x !== 0 || z !== 0;
  const pace = foe.cfg.speed * foe.speedMul * dt;
  const step = chasing ? Math.min(pace, way) : 0.5 * pace;
  if (foe.cfg.fly) fly(foe, x * step, chasing ? (player.y - foe.at.y) * dt : 0, z * step, chasing, around);
  else {
    // A foe that reaches the player on the edge of a step still climbs it.
    if (foe.moving || chasing) walk(foe, x * step, z * step, dt, around);
    fall(foe, dt, around);
  }
  look(foe, x, z, around.yaw);
  return true;
}

/** Tells whether the foe touches the player. `gap` is their distance on the ground, or along the screen in the side
 * view. */
export function touchesFoe({ at, cfg, radius }: Foe, gap: number, playerY: number): boolean {
  const high = cfg.height / 2 + 0.45;
  return Math.abs(gap) < radius + 0.35 && Math.abs(at.y + cfg.height / 2 - playerY) < high;
}

/** Pushes a foe back after a hit, but never into a wall. There nobody could defeat it, and the level may need that. A
 * foe that carries something isn't pushed out of the level either, since it would take that along. */
export function pushFoe(foe: Foe, x: number, z: number, { ground }: Pick<Surroundings, "ground">): void {
  const { at, cfg, def } = foe;
  const toX = cellOf(at.x + x);
  const toZ = cellOf(at.z + z);
  if (ground.solid3(toX, cellOf(at.y + 0.5), toZ)) return;
  if (def.drops && !cfg.fly && ground.floorBelow(toX, toZ, at.y + 0.2) === null) return;
  at.x += x;
  at.z += z;
}

function wander(foe: Foe, dt: number, random: () => number): void {
  foe.wanderT -= dt;
  if (foe.wanderT > 0) return;
  foe.wanderT = 0.8 + 1.6 * random();
  if (random() < STANDS_STILL) foe.wander.set(0, 0, 0);
  else {
    const angle = random() * TAU;
    foe.wander.set(Math.cos(angle), 0, Math.sin(angle));
  }
}

function look(foe: Foe, x: number, z: number, yaw: number): void {
  const across = x * Math.cos(yaw) - z * Math.sin(yaw);
  if (Math.abs(across) > 0.05) foe.facing = Math.sign(across);
}

/** Whether a flying foe has room this far from where it is. */
function hasRoom({ at, cfg }: Foe, x: number, y: number, z: number, { ground }: Surroundings): boolean {
  return !ground.sphereSolid(at.x + x, at.y + y + cfg.height / 2, at.z + z, 0.3);
}

function fly(foe: Foe, x: number, y: number, z: number, chasing: boolean, around: Surroundings): void {
  const { at } = foe;
  const rise = Math.hypot(x, z);
  if (hasRoom(foe, x, y, z, around)) at.set(at.x + x, at.y + y, at.z + z);
  // A foe that comes for the player skims ground that lies higher than his, and rises over low walls.
  else if (chasing && hasRoom(foe, x, 0, z, around)) at.set(at.x + x, at.y, at.z + z);
  else if (chasing && hasRoom(foe, x, STEP_UP, z, around) && hasRoom(foe, 0, rise, 0, around)) at.y += rise;
  else foe.wanderT = 0;
}

/** Gives the height of the floor at this place, or null if the foe can't stand there. */
function footing({ at }: Foe, x: number, z: number, { ground }: Surroundings): number | null {
  const floor = ground.floorBelow(cellOf(x), cellOf(z), at.y + 1.2);
  if (floor === null || Math.abs(floor - at.y) > STEP_UP) return null;
  return ground.solid3(cellOf(x), cellOf(floor + 0.5), cellOf(z)) ? null : floor;
}

function walk(foe: Foe, x: number, z: number, dt: number, around: Surroundings): void {
  const { at } = foe;
  const floor = footing(foe, at.x + x, at.z + z, around);
  if (floor === null) {
    foe.wanderT = 0;
    foe.moving = false;
  } else at.set(at.x + x, at.y + (floor - at.y) * Math.min(1, 14 * dt), at.z + z);
}

function fall(foe: Foe, dt: number, { ground, killY }: Surroundings): void {
  const { at } = foe;
  const floor = ground.floorBelow(cellOf(at.x), cellOf(at.z), at.y + 0.2) ?? Number.NEGATIVE_INFINITY;
  if (floor < at.y - 0.05) at.y = Math.max(floor, at.y - FALL_SPEED * dt);
  // Nobody has defeated the foe, so it drops nothing.
  if (at.y < killY) foe.hit(9999);
}

/** Plays the foe's charge: it prepares, runs and rests. Gives true while it prepares or runs. */
function charge(foe: Foe, dx: number, dz: number, near: boolean, dt: number, around: Surroundings): boolean {
  foe.chargeCd -= dt;
  if (foe.charge > 0) {
    foe.charge -= dt;
    foe.moving = true;
    const step = foe.cfg.speed * CHARGE.speed * dt;
    const x = foe.at.x + foe.chargeDir.x * step;
    const z = foe.at.z + foe.chargeDir.z * step;
    if (footing(foe, x, z, around) === null) foe.charge = 0;
    else foe.at.set(x, foe.at.y, z);
  } else if (foe.windup > 0) {
    foe.windup -= dt;
    foe.moving = false;
    if (foe.windup <= 0) foe.charge = CHARGE.seconds;
  } else if (near && foe.chargeCd <= 0) {
    foe.windup = foe.windupMax = CHARGE.windup;
    foe.chargeDir.set(dx, 0, dz).normalize();
    foe.chargeCd = CHARGE.pause;
    look(foe, foe.chargeDir.x, foe.chargeDir.z, around.yaw);
  }
  return foe.charge > 0 || foe.windup > 0;
}
