// Cannons: the balls of both sides, how the ship aims, and what an explosion damages.
import { lengthOf } from "../../../core/maths";
import { ballDamage } from "./formulas";
import { type PirateRun, type SeaThing, SHIP_Z } from "./state";
import { addThing } from "./things";

const SHOT_SPEED = 42;
const SPREAD = 0.22;
const REACH = 34;
/** Distance from the middle of a boss's ship to its bow. */
const BOW = 7;
/** When the ship chooses its target, a boss counts as this much nearer than he is. Only boats close by are shot at
 * before him. */
const PRIZE = 14;

/** Below this speed the survivor ship counts as lying still. */
export const STEERAGE = 1.2;

/** Seconds to the next volley. `left` is what remained of the last wait, at most 0: a volley comes a part of a step
 * late, and the next wait is shorter by as much. So cannons fire equally fast at any frame rate. */
export function reload(left: number, pause: number, dt: number): number {
  return Math.max(left, -dt) + pause;
}

export function explode(run: PirateRun, x: number, z: number, size = 1): void {
  run.events.explosion(x, z, size);
  run.events.sound("bw_boom", 1.1 - 0.15 * size, 0.5);
  run.events.shake(0.12 * size);
}

export function nearestFoe(run: PirateRun, x: number, z: number, range: number): SeaThing | null {
  let best: SeaThing | null = null;
  let bestSquare = range * range;
  for (const thing of run.things) {
    if (thing.kind !== "foe" || thing.dead || thing.fleeing > 0) continue;
    const square = (thing.x - x) ** 2 + (thing.z - z) ** 2;
    if (square < bestSquare) {
      best = thing;
      bestSquare = square;
    }
  }
  const { boss } = run;
  if (!boss || run.bossState !== "fight") return best;
  const toBow = lengthOf(boss.x - x, boss.z + BOW - z);
  return toBow < range && Math.max(0, toBow - PRIZE) ** 2 < bestSquare ? boss : best;
}

/** Angle at which the ship's side fires from (x, z) at a target; 0 is straight ahead. */
export function aimAt(run: PirateRun, target: SeaThing, x: number, z: number): number {
  // The shot must lead a boss, who moves along with the ship. For all other targets it aims at where they are.
  const flight = target === run.boss ? lengthOf(target.x - x, target.z + BOW - z) / SHOT_SPEED : 0;
  return Math.atan2(target.x + run.vel.x * flight - x, z - target.z - run.vel.z * flight);
}

function addBall(run: PirateRun, kind: "shot" | "eshot", x: number, z: number, vx: number, vz: number) {
  const ball = addThing(run, kind, x, z, kind === "shot" ? 0.6 : 0.7);
  ball.model = "cannonBall";
  ball.size = ball.r;
  ball.vx = vx;
  ball.vz = vz;
  ball.yaw = Math.atan2(vx, vz);
  return ball;
}

/** Fires a volley of the ship's side. 0 is straight ahead. */
export function fire(run: PirateRun, x: number, z: number, dmg: number, triple: boolean, angle = 0): void {
  for (let i = triple ? -1 : 0; i <= (triple ? 1 : 0); i++) {
    const a = angle + SPREAD * i;
    addBall(run, "shot", x, z, SHOT_SPEED * Math.sin(a), -SHOT_SPEED * Math.cos(a)).dmg = dmg;
  }
}

/** Fires a foe's ball. At angle 0 it flies straight towards the player, along +z. */
export function enemyShot(run: PirateRun, x: number, z: number, angle: number, speed = 16): SeaThing {
  return addBall(run, "eshot", x, z, speed * Math.sin(angle), speed * Math.cos(angle));
}

/** One volley of the player's ship. */
export function shoot(run: PirateRun): void {
  const triple = run.powers.triple > 0;
  const dmg = ballDamage(run) * (triple ? 3 : 1);
  if (run.survivor) {
    const target = nearestFoe(run, run.x, SHIP_Z, REACH);
    const still = lengthOf(run.vel.x, run.vel.z) < STEERAGE;
    if (!target && still && !run.things.some(isLiveFoe)) return;
    const angle = target ? aimAt(run, target, run.x, SHIP_Z) : -run.heading;
    fire(run, run.x + 3 * Math.sin(angle), SHIP_Z - 3 * Math.cos(angle), dmg, triple, angle);
  } else {
    fire(run, run.x, 3, dmg, triple);
  }
  run.events.sound("bw_shoot", 0.9 + 0.2 * run.random(), 0.35);
}

function isLiveFoe(thing: SeaThing): boolean {
  return thing.kind === "foe" && !thing.dead;
}
