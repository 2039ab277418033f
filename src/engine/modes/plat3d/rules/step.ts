// One step of a play: the level's objects move, then the hero moves as the player wants.
import { wrapAngle } from "../../../core/maths";
import { moveAxis, probeGround } from "./collisions";
import { hitHead, land, touchObjects } from "./contacts";
import { die, stepDead, stepGoal } from "./fate";
import { updateFoes } from "./foes";
import { ageObjects, updateMovers } from "./level-objects";
import { PLAT3D_PHYSICS, PLAT3D_STEP } from "./physics";
import { type Plat3dHero, type Plat3dInput, type Plat3dRun, tell } from "./run";

export function step(run: Plat3dRun, input: Readonly<Plat3dInput>, dt = PLAT3D_STEP): void {
  const { hero, objects, settings } = run;
  if (run.over) return;
  run.time += dt;
  ageObjects(objects, dt);
  updateMovers(objects.movers, run.time);
  updateFoes(run, dt);
  relax(hero, dt);
  if (hero.goal > 0) {
    stepGoal(run, dt);
    return;
  }
  if (hero.dead > 0) {
    stepDead(run, dt);
    return;
  }
  countDown(hero, input, dt);
  const crouching = hero.grounded && input.pound && !hero.longJump;
  steer(run, input, crouching, dt);
  pound(run, input, dt);
  if (hero.jumpBuf > 0 && (hero.grounded || hero.coyote > 0) && hero.pound === "none") jump(run, crouching);
  pullDown(hero, dt);
  ride(hero);
  move(run, dt);
  touchObjects(run);
  if (hero.goal > 0) return;
  if (hero.pos[1] < run.killY) die(run, true);
  else if (settings.timeLimit > 0 && run.time > settings.timeLimit) die(run, false);
}

/** Brings the hero's body back to its usual shape. */
function relax(hero: Plat3dHero, dt: number): void {
  hero.flip = Math.max(0, hero.flip - 1.9 * dt);
  const left = Math.max(0, Math.abs(hero.squash) - 5 * dt);
  hero.squash = hero.squash < 0 ? -left : left;
}

function countDown(hero: Plat3dHero, { jump, jumpHit }: Readonly<Plat3dInput>, dt: number): void {
  const { buffer, coyote } = PLAT3D_PHYSICS;
  hero.invuln = Math.max(0, hero.invuln - dt);
  hero.hurtT = Math.max(0, hero.hurtT - dt);
  hero.coyote = hero.grounded ? coyote : Math.max(0, hero.coyote - dt);
  hero.jumpBuf = jumpHit ? buffer : Math.max(0, hero.jumpBuf - dt);
  hero.chainT = Math.max(0, hero.chainT - dt);
  hero.jumpHeld = jump;
}

function steer(run: Plat3dRun, input: Readonly<Plat3dInput>, crouching: boolean, dt: number): void {
  const { camYaw, hero } = run;
  const cos = Math.cos(camYaw);
  const sin = Math.sin(camYaw);
  const x = cos * input.x - sin * input.y;
  const z = -sin * input.x - cos * input.y;
  const length = Math.hypot(x, z);
  const push = Math.min(1, length);
  const control = hero.hurtT <= 0 && hero.pound === "none";
  if (control && !hero.longJump) {
    const { crouch, run: fast, walk } = PLAT3D_PHYSICS;
    const speed = push * (input.run ? fast : walk);
    const wanted = push > 0.01 ? (crouching ? Math.min(crouch, speed) : speed) / length : 0;
    approach(hero, x * wanted, z * wanted, dt);
  } else if (hero.grounded && hero.pound === "none") {
    const kept = Math.max(0, 1 - 6 * dt);
    hero.vel[0] *= kept;
    hero.vel[2] *= kept;
  }
  if (push > 0.05 && control) {
    const turn = Math.min(1, (hero.grounded ? 18 : 8) * dt);
    hero.yaw += wrapAngle(Math.atan2(x, z) - hero.yaw) * turn;
  }
}

function approach({ grounded, vel }: Plat3dHero, vx: number, vz: number, dt: number): void {
  const { accA, accG, decG } = PLAT3D_PHYSICS;
  const steers = vx !== 0 || vz !== 0;
  const rate = grounded ? (steers ? accG : decG) : steers ? accA : 0.3 * accA;
  const gap = Math.hypot(vx - vel[0], vz - vel[2]);
  const share = gap > rate * dt ? (rate * dt) / gap : 1;
  vel[0] += (vx - vel[0]) * share;
  vel[2] += (vz - vel[2]) * share;
}

function pound(run: Plat3dRun, input: Readonly<Plat3dInput>, dt: number): void {
  const { hero } = run;
  if (input.poundHit && !hero.grounded && hero.pound === "none") {
    hero.pound = "spin";
    hero.poundT = 0;
    hero.longJump = false;
    tell(run, "spin", hero.pos);
  }
  if (hero.pound !== "spin") return;
  hero.poundT += dt;
  hero.vel.fill(0);
  if (hero.poundT >= PLAT3D_PHYSICS.poundFreeze) hero.pound = "fall";
}

function jump(run: Plat3dRun, crouching: boolean): void {
  const { hero } = run;
  const { vel, yaw } = hero;
  const { jumps, longV, longVy } = PLAT3D_PHYSICS;
  const speed = Math.hypot(vel[0], vel[2]);
  if (crouching && speed > 1) {
    hero.longJump = true;
    hero.chain = 0;
    vel[0] = Math.sin(yaw) * longV;
    vel[1] = longVy;
    vel[2] = Math.cos(yaw) * longV;
    tell(run, "longJump", hero.pos);
  } else {
    hero.chain = hero.chainT > 0 && speed > 3 ? Math.min(2, hero.chain + 1) : 0;
    vel[1] = jumps[hero.chain];
    if (hero.chain === 2) hero.flip = 1;
    tell(run, hero.chain === 2 ? "thirdJump" : "jump", hero.pos, hero.chain);
  }
  hero.jumpBuf = 0;
  hero.coyote = 0;
  hero.grounded = false;
  hero.groundRef = null;
  hero.squash = -1;
}

function pullDown(hero: Plat3dHero, dt: number): void {
  const { vel } = hero;
  const { gDown, gUp, maxFall, poundV } = PLAT3D_PHYSICS;
  if (hero.pound === "spin") return;
  if (hero.pound === "fall") {
    vel[1] = -poundV;
    return;
  }
  const floats = vel[1] > 0 && (hero.jumpHeld || hero.longJump || hero.boost);
  if (vel[1] <= 0) hero.boost = false;
  vel[1] = Math.max(-maxFall, vel[1] - (floats ? gUp : gDown) * dt);
}

/** Moves the hero along with the platform on which he stands. */
function ride({ groundRef, pos }: Plat3dHero): void {
  if (groundRef?.kind !== "plataforma") return;
  for (let axis = 0; axis < 3; axis++) pos[axis] += groundRef.pos[axis] - groundRef.prev[axis];
}

function move(run: Plat3dRun, dt: number): void {
  const { hero } = run;
  const { vel } = hero;
  const stood = hero.grounded;
  const vy = vel[1];
  moveAxis(run, 0, vel[0] * dt);
  moveAxis(run, 2, vel[2] * dt);
  hero.grounded = false;
  hero.groundRef = null;
  const head = moveAxis(run, 1, vy * dt);
  if (head) hitHead(run, head);
  if (!hero.grounded && vel[1] <= 0) probeGround(run);
  if (hero.grounded && !stood) land(run, -vy);
}
