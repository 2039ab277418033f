// How the ship steers and how everything on the sea moves.
import { clamp, damp, lengthOf, wrapAngle } from "../../../core/maths";
import { foeAI } from "./foes";
import { escortOf } from "./formulas";
import { STEERAGE } from "./gunnery";
import { LANE_HALF_WIDTH, type PirateInput, type PirateRun, type SeaThing, SHIP_Z } from "./state";

const TOP_SPEED = 9.5;
/** Pixels of a drag that give full speed. */
export const FULL_DRAG = 70;

/** Sets the virtual stick. (dx, dy) is the way in pixels from where the finger went down. */
export function setStick(input: PirateInput, dx: number, dy: number): void {
  const length = lengthOf(dx, dy);
  const strength = length < 6 ? 0 : Math.min(1, length / FULL_DRAG);
  input.mv.x = strength && (dx / length) * strength;
  input.mv.z = strength && (dy / length) * strength;
}

/** Run variant: the place to which a drag of `pixels` steers. `from` is the ship's target when the drag began. */
export function dragTarget(from: number, pixels: number, windowWidth: number, steer: number): number {
  const moved = (pixels * LANE_HALF_WIDTH * 2.6 * steer) / Math.max(320, windowWidth);
  return clamp(from + moved, -LANE_HALF_WIDTH, LANE_HALF_WIDTH);
}

export function steerLane(run: PirateRun, dt: number): void {
  const direction = Number(run.input.right) - Number(run.input.left);
  run.tx = clamp(run.tx + 16 * direction * dt, -LANE_HALF_WIDTH, LANE_HALF_WIDTH);
  const x = damp(run.x, run.tx, 12, dt);
  run.bank = damp(run.bank, clamp((x - run.x) / dt / 14, -1, 1), 8, dt);
  run.x = x;
}

/** Moves the ship on the open sea. It keeps its place in the picture and the sea moves, but it has a speed and a
 * heading. */
export function moveSurvivor(run: PirateRun, dt: number): void {
  const { input, vel } = run;
  let x = input.mv.x + Number(input.right) - Number(input.left);
  let z = input.mv.z + Number(input.down) - Number(input.up);
  const length = lengthOf(x, z);
  if (length > 1) {
    x /= length;
    z /= length;
  }
  const top = TOP_SPEED * run.config.steer;
  vel.x = damp(vel.x, x * top, 7, dt);
  vel.z = damp(vel.z, z * top, 7, dt);
  if (lengthOf(vel.x, vel.z) <= STEERAGE) {
    run.bank = damp(run.bank, 0, 6, dt);
    return;
  }
  const turn = wrapAngle(Math.atan2(-vel.x, -vel.z) - run.heading);
  run.heading += turn * Math.min(1, 7 * dt);
  run.bank = damp(run.bank, clamp(1.2 * turn, -1, 1), 6, dt);
}

/** Slows the survivor ship down while nobody steers. */
export function coast(run: PirateRun, dt: number): void {
  const kept = Math.max(0, 1 - 4 * dt);
  run.vel.x *= kept;
  run.vel.z *= kept;
}

/** Moves the water and everything on it. Only in an `active` sea coins are pulled to the ship, and foes hunt and
 * fire. */
export function animThings(run: PirateRun, dt: number, active: boolean, seaSpeed = 0): void {
  const pull = active ? pullRadius(run) : 0;
  const driftX = run.survivor ? -run.vel.x * dt : 0;
  const driftZ = run.survivor ? -run.vel.z * dt : 0;
  run.seaX += driftX;
  run.seaZ += driftZ + seaSpeed * dt;
  for (const thing of run.things) {
    thing.t += dt;
    thing.x += driftX;
    thing.z += driftZ;
    if (thing.kind === "shot" || thing.kind === "eshot") {
      thing.x += thing.vx * dt;
      thing.z += (thing.vz + (thing.kind === "eshot" ? 0.4 * seaSpeed : 0)) * dt;
      continue;
    }
    thing.z += seaSpeed * dt;
    if (thing.kind === "coin") moveCoin(run, thing, dt, pull, seaSpeed);
    else if (thing.kind !== "foe") bob(thing);
    else if (thing.fleeing > 0) sinkAway(thing, dt);
    else foeAI(run, thing, dt, active);
  }
}

function pullRadius(run: PirateRun): number {
  if (run.powers.magnet > 0 || escortOf(run, "collector")) return 46;
  return 1.8 + 0.7 * run.save.up.magnet;
}

function moveCoin(run: PirateRun, coin: SeaThing, dt: number, pull: number, seaSpeed: number): void {
  coin.yaw = 4 * coin.t;
  coin.y = 0;
  if (coin.t < 0) {
    coin.x += coin.vx * dt;
    coin.z += coin.vz * dt;
    coin.y = 1.5 * Math.sin(2 * Math.PI * (coin.t + 0.5));
  }
  if (pull === 0) return;
  const dx = run.x - coin.x;
  const dz = SHIP_Z - coin.z;
  const distance = lengthOf(dx, dz);
  coin.pulled ||= distance < pull;
  if (!coin.pulled || distance === 0) return;
  const way = Math.min(1, (Math.max(28, seaSpeed + 20) * dt) / distance);
  coin.x += dx * way;
  coin.z += dz * way;
}

function bob(thing: SeaThing): void {
  if (thing.kind === "rock" || thing.kind === "deco") return;
  thing.y = 0.2 + 0.2 * Math.sin(3 * thing.t);
  if (thing.kind !== "heart" && thing.kind !== "gheart") return;
  thing.scale = 1 + 0.12 * Math.abs(Math.sin(4 * thing.t));
  thing.yaw = 0.4 * Math.sin(1.5 * thing.t);
}

function sinkAway(foe: SeaThing, dt: number): void {
  foe.fleeing += dt;
  foe.y = -4.5 * foe.fleeing;
  foe.roll = 0.9 * foe.fleeing;
  foe.dead ||= foe.fleeing > 1;
}
