// What follows when the hero is hurt, dies, comes back at a checkpoint, or slides down the last mast.
import { wrapAngle } from "../../../core/maths";
import type { Vec3 } from "../../../level/level-def";
import { PLAT3D_PHYSICS } from "./physics";
import { type Plat3dRun, setVec, tell } from "./run";

const DEATH_SECONDS = 1.6;
const GOAL_SECONDS = 2.2;
const SLIDE = 6;
/** Distance from the mast at which the hero holds it. */
const GRASP = 0.25;

export function hurt(run: Plat3dRun, from: Readonly<Vec3>): void {
  const { hero } = run;
  if (hero.invuln > 0 || hero.dead > 0) return;
  hero.hearts--;
  tell(run, "hurt", hero.pos);
  if (hero.hearts <= 0) {
    die(run, false);
    return;
  }
  hero.invuln = 1.6;
  hero.hurtT = 0.35;
  const dx = hero.pos[0] - from[0];
  const dz = hero.pos[2] - from[2];
  const far = Math.hypot(dx, dz);
  const thrown = far < 0.01 ? [-Math.sin(hero.yaw), -Math.cos(hero.yaw)] : [dx / far, dz / far];
  setVec(hero.vel, thrown[0] * 6, 7, thrown[1] * 6);
  hero.pound = "none";
  hero.longJump = false;
}

/** Lets the hero die. If he fell out of the level, he falls on; otherwise he hops out of the picture. */
export function die(run: Plat3dRun, fell: boolean): void {
  const { hero } = run;
  if (hero.dead > 0) return;
  hero.dead = Number.MIN_VALUE;
  hero.hearts = 0;
  hero.pound = "none";
  hero.longJump = false;
  setVec(hero.vel, 0, fell ? 0 : 12, 0);
  tell(run, "death", hero.pos);
}

/** Moves a dead hero, who falls through everything. */
export function stepDead(run: Plat3dRun, dt: number): void {
  const { hero } = run;
  hero.dead += dt;
  hero.vel[1] -= PLAT3D_PHYSICS.gDown * 0.5 * dt;
  hero.pos[1] += hero.vel[1] * dt;
  if (hero.dead > DEATH_SECONDS) respawn(run);
}

function respawn(run: Plat3dRun): void {
  const { hero, session } = run;
  session.lives--;
  hero.dead = 0;
  hero.grounded = false;
  hero.groundRef = null;
  setVec(hero.pos, ...hero.checkpoint);
  setVec(hero.vel, 0, 0, 0);
  if (session.lives <= 0) {
    session.lives = -1;
    session.coins = 0;
    run.over = true;
    tell(run, "gameover", hero.pos);
    return;
  }
  hero.hearts = run.settings.hearts;
  hero.invuln = 1.5;
  tell(run, "respawn", hero.pos, session.lives);
}

/** The level's time, once the hero has touched the last mast. The clock over the level runs on while he slides down and
 * celebrates, so this counts, too. */
export function timeAtEnd({ hero, time }: Plat3dRun): number {
  return time - hero.goal + GOAL_SECONDS;
}

export function stepGoal(run: Plat3dRun, dt: number): void {
  const { hero, objects } = run;
  const { pos } = hero;
  const flag = objects.flags.at(-1)!;
  hero.goal += dt;
  pos[0] += (flag[0] - GRASP - pos[0]) * Math.min(1, 10 * dt);
  pos[2] += (flag[2] - pos[2]) * Math.min(1, 10 * dt);
  if (pos[1] > hero.goalBottom) {
    pos[1] = Math.max(hero.goalBottom, pos[1] - SLIDE * dt);
  } else {
    // Who has walked into the mast steps onto its stone.
    pos[1] = Math.min(hero.goalBottom, pos[1] + SLIDE * dt);
    hero.yaw += wrapAngle(run.camYaw - hero.yaw) * Math.min(1, 6 * dt);
  }
  if (hero.goal < GOAL_SECONDS) return;
  run.over = true;
  tell(run, "complete", pos);
}
