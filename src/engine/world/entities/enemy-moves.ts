// How each kind of side-view enemy moves and attacks, step by step.
import { cellOf, viewDepth, viewU } from "../views";
import type { Enemy, EnemyContext } from "./enemy";
import { BRUTE_FRAME_TIMES, type EnemyKind } from "./enemy-kinds";

type Move = (enemy: Enemy, dt: number, context: EnemyContext) => void;

const BLOB_SPEED = 1.5;
const GHOST_SPEED = 1.2;
const GHOST_DASH = 7;
const SLAM_HITS = 9;

export const ENEMY_MOVES: Readonly<Record<EnemyKind, Move>> = {
  blob: patrol,
  slime: ambush,
  ghost: hover,
  brute: guard,
};

/** The blob walks until it meets a wall, a ledge or the end of its range, and turns around. */
function patrol(enemy: Enemy, dt: number, context: EnemyContext): void {
  if (!enemy.fall(dt, context)) return;
  if (enemy.grounded) {
    const next = enemy.u + enemy.dir * BLOB_SPEED * enemy.spd * dt;
    if (canWalkTo(enemy, next, context)) enemy.u = next;
    else enemy.dir = enemy.dir === 1 ? -1 : 1;
  }
  enemy.ft += dt;
  enemy.frame = Math.floor(8 * enemy.ft) % 4;
}

function canWalkTo(enemy: Enemy, next: number, { world, view }: EnemyContext): boolean {
  const { hw, hh } = enemy.spec;
  if (world.boxSolid(next, enemy.y + 0.02, hw, hh - 0.04, view)) return false;
  if (!world.solidAt(cellOf(next + enemy.dir * hw), cellOf(enemy.y - hh - 0.5), view)) return false;
  const fromHome = next - viewU(enemy.home.x, enemy.home.z, view);
  return enemy.range <= 0 || fromHome * enemy.dir <= enemy.range;
}

/** The slime waits below the ground, rises when the player is near, bites, and sinks again. */
function ambush(enemy: Enemy, dt: number, context: EnemyContext): void {
  if (!enemy.fall(dt, context)) return;
  const ahead = context.pu - enemy.u;
  enemy.mt += dt;
  switch (enemy.mode) {
    case "rise":
      enemy.frame = Math.min(5, 1 + Math.floor(14 * enemy.mt));
      if (enemy.mt >= 5 / 14) enter(enemy, "bite");
      break;
    case "bite":
      enemy.frame = Math.floor(6 * enemy.mt) % 2 === 1 ? 4 : 5;
      if (enemy.mt >= 0.9) enter(enemy, "sink");
      break;
    case "sink":
      enemy.frame = Math.max(0, 5 - Math.floor(12 * enemy.mt));
      if (enemy.frame === 0) rest(enemy, 1.1);
      break;
    default:
      enemy.frame = 0;
      if (enemy.cool <= 0 && Math.abs(ahead) < enemy.range && Math.abs(context.py - enemy.y) < 2) {
        enter(enemy, "rise");
        enemy.say("rise");
      }
  }
  if (Math.abs(ahead) > 0.2) enemy.dir = ahead > 0 ? 1 : -1;
}

/** The ghost flies to and fro around its home and dashes at a player in front of it. */
function hover(enemy: Enemy, dt: number, context: EnemyContext): void {
  const { home } = enemy;
  if (enemy.mode === "dash") {
    enemy.mt -= dt;
    enemy.off += enemy.dir * GHOST_DASH * enemy.spd * dt;
    if (enemy.mt <= 0) rest(enemy, 1.4);
  } else {
    enemy.off += enemy.dir * GHOST_SPEED * enemy.spd * dt;
    if (Math.abs(enemy.off) > enemy.range) enemy.dir = enemy.off > 0 ? -1 : 1;
    const ahead = context.pu - enemy.u;
    const level = Math.abs(context.py - enemy.y) < 0.9;
    if (enemy.cool <= 0 && level && Math.abs(ahead) < 5 && ahead * enemy.dir > 0) {
      enter(enemy, "dash");
      enemy.mt = 0.55;
      enemy.say("dash");
    }
  }
  enemy.t += dt;
  enemy.u = viewU(home.x, home.z, context.view) + enemy.off;
  enemy.depth = viewDepth(home.x, home.z, context.view);
  enemy.y = home.y + 0.22 * Math.sin(2.2 * enemy.t);
  enemy.frame = (enemy.dir > 0 ? 0 : 2) + (enemy.mode === "dash" ? 1 : 0);
}

/** The brute stays where it is, and slams the ground when the player is near. */
function guard(enemy: Enemy, dt: number, context: EnemyContext): void {
  if (!enemy.fall(dt, context)) return;
  const ahead = context.pu - enemy.u;
  const attacking = enemy.mode === "attack";
  if (!attacking && Math.abs(ahead) > 0.3) enemy.dir = ahead > 0 ? 1 : -1;
  enemy.ft += dt;
  if (enemy.ft > BRUTE_FRAME_TIMES[enemy.frame]) {
    enemy.ft = 0;
    enemy.frame++;
    if (!attacking) enemy.frame %= 6;
    else if (enemy.frame === SLAM_HITS) enemy.say("slam");
    else if (enemy.frame === BRUTE_FRAME_TIMES.length) {
      rest(enemy, 1.6);
      enemy.frame = 0;
    }
  }
  const near = Math.abs(ahead) < enemy.range && Math.abs(context.py - enemy.y) < 3;
  if (enemy.mode === "idle" && !attacking && enemy.cool <= 0 && enemy.invuln <= 0 && near) {
    enter(enemy, "attack");
    enemy.frame = 6;
    enemy.ft = 0;
  }
}

function enter(enemy: Enemy, mode: Enemy["mode"]): void {
  enemy.mode = mode;
  enemy.mt = 0;
}

function rest(enemy: Enemy, cool: number): void {
  enter(enemy, "idle");
  enemy.cool = cool;
}
