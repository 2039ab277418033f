// Cats that walk to and fro, run after the hero when they see him, and never leave their ledge.
import { wrapAngle } from "../../../core/maths";
import { cellOf } from "../../../world/views";
import type { Plat3dFoe } from "./level-objects";
import { type Plat3dRun, tell } from "./run";

export const FOE_HEIGHT = 1.05;

const SIGHT = 5;
const SIGHT_UP = 2;
const SURPRISE = 4;
const CHASE = 2.7;
const PATROL = 1.4;
/** A cat this near to the hero has reached him. If it ran on, it would spin on the spot. */
const THERE = 0.05;
/** How far ahead of itself a cat looks for walls and edges. */
const NOSE = 0.35;
const GRAVITY = 30;
const STEP_UP = 0.6;

export function updateFoes(run: Plat3dRun, dt: number): void {
  for (const foe of run.objects.foes) {
    if (foe.dead > 0) foe.dead += dt;
    else {
      walk(run, foe, dt);
      fall(run, foe, dt);
    }
  }
}

function walk(run: Plat3dRun, foe: Plat3dFoe, dt: number): void {
  const { hero } = run;
  const { pos, axis } = foe;
  const dx = hero.pos[0] - pos[0];
  const dz = hero.pos[2] - pos[2];
  const far = Math.hypot(dx, dz);
  const sees = hero.dead === 0 && far < SIGHT && Math.abs(hero.pos[1] - pos[1]) < SIGHT_UP;
  if (sees && !foe.alert) foe.vy = SURPRISE;
  foe.alert = sees;

  let ax = axis === 0 ? foe.dir : 0;
  let az = axis === 2 ? foe.dir : 0;
  if (sees) {
    foe.stillT += dt;
    if (far < THERE) return;
    ax = dx / far;
    az = dz / far;
  } else {
    const off = pos[axis] - foe.origin[axis];
    if (Math.abs(off) > foe.range) foe.dir = off > 0 ? -1 : 1;
    if (axis === 0) ax = foe.dir;
    else az = foe.dir;
  }
  const speed = sees ? CHASE : PATROL;
  const x = pos[0] + ax * speed * dt;
  const z = pos[2] + az * speed * dt;
  if (isPath(run, cellOf(x + NOSE * ax), cellOf(z + NOSE * az), pos[1])) {
    pos[0] = x;
    pos[2] = z;
    foe.stillT = 0;
  } else if (!sees) foe.dir = foe.dir > 0 ? -1 : 1;
  foe.yaw += wrapAngle(Math.atan2(ax, az) - foe.yaw) * Math.min(1, 8 * dt);
}

/** Whether a cat whose feet are at this height has room there, and ground below it. */
function isPath({ objects, world }: Plat3dRun, x: number, z: number, feet: number): boolean {
  const level = cellOf(feet + 0.5);
  if (world.solid3(x, level, z)) return false;
  let ground = world.solid3(x, level - 1, z);
  for (const { cell, max } of objects.crates) {
    if (cellOf(cell[0]) !== x || cellOf(cell[2]) !== z) continue;
    if (cellOf(cell[1]) === level) return false;
    ground ||= Math.abs(max[1] - feet) <= 0.2;
  }
  return ground;
}

function fall(run: Plat3dRun, foe: Plat3dFoe, dt: number): void {
  const { pos } = foe;
  foe.vy -= GRAVITY * dt;
  pos[1] += foe.vy * dt;
  const floor = floorFor(run, cellOf(pos[0]), cellOf(pos[2]), pos[1] + STEP_UP);
  if (pos[1] <= floor) {
    pos[1] = floor;
    foe.vy = 0;
  }
  // The cat is gone at once, and nobody gets points for it.
  if (pos[1] < run.killY) foe.dead = 1;
}

function floorFor({ objects, world }: Plat3dRun, x: number, z: number, from: number): number {
  let floor = world.floorBelow(x, z, from) ?? Number.NEGATIVE_INFINITY;
  for (const { cell, max } of objects.crates) {
    const under = cellOf(cell[0]) === x && cellOf(cell[2]) === z && max[1] <= from;
    if (under && max[1] > floor) floor = max[1];
  }
  return floor;
}

export function killFoe(run: Plat3dRun, foe: Plat3dFoe): void {
  foe.dead = Number.MIN_VALUE;
  run.stomps++;
  tell(run, "stomp", foe.pos);
}
