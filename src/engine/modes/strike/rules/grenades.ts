// Grenades from the throw to the explosion. The bomb explodes by the same rules.
import { lengthOf } from "../../../core/maths";
import type { Vec3 } from "../../../level/level-def";
import type { StrikeAgent, StrikeCommand } from "./agent";
import { distanceOf } from "./distance";
import { damage } from "./harm";
import type { MatchRecord, StrikeGrenade } from "./match-record";
import type { KillerId } from "./weapons";

export const STRIKE_GRENADE = { fuse: 1.7, radius: 4.5, dmg: 95, speed: 13, max: 1 } as const;

const LOB = 3;
const GRAVITY = 20;
const BOUNCE = -0.45;
const GRIP = 0.7;
const HEARD = 2;
/** Size of an explosion from which it also damages through walls. */
const THROUGH_WALLS = 6;
const CHEST = 0.8;

export function throwNade(match: MatchRecord, agent: StrikeAgent, { aimDir }: StrikeCommand): void {
  const pos = agent.eye([0, 0, 0]);
  const vel = agent.dir([0, 0, 0]);
  if (aimDir) {
    const length = lengthOf(...aimDir) || 1;
    for (let i = 0; i < 3; i++) vel[i] = aimDir[i] / length;
  }
  for (let i = 0; i < 3; i++) {
    pos[i] += 0.4 * vel[i];
    vel[i] *= STRIKE_GRENADE.speed;
  }
  // Right before a wall, the hand would be inside it. The grenade then starts at the eyes, or it would stay in the
  // wall.
  if (solidAt(match, pos)) agent.eye(pos);
  vel[1] += LOB;
  const grenade: StrikeGrenade = { pos, vel, t: STRIKE_GRENADE.fuse, owner: agent };
  match.nades.push(grenade);
  match.fx.nade(grenade, false);
  match.fx.sound("rf_throw", agent.pos, 0.6, "dash");
  agent.nades--;
  agent.slot = agent.primary ? 1 : 2;
  agent.cooldown = 0.4;
}

export function stepNades(match: MatchRecord, dt: number): void {
  const { nades } = match;
  for (let i = nades.length - 1; i >= 0; i--) {
    const grenade = nades[i];
    grenade.t -= dt;
    grenade.vel[1] -= GRAVITY * dt;
    fly(match, grenade, dt);
    if (grenade.t > 0) continue;
    nades.splice(i, 1);
    match.fx.nade(grenade, true);
    explode(match, grenade.pos, STRIKE_GRENADE.radius, STRIKE_GRENADE.dmg, grenade.owner, "granada");
  }
}

function fly(match: MatchRecord, { pos, vel }: StrikeGrenade, dt: number): void {
  for (let axis = 0; axis < 3; axis++) {
    const before = pos[axis];
    pos[axis] += vel[axis] * dt;
    if (!solidAt(match, pos)) continue;
    pos[axis] = before;
    vel[axis] *= BOUNCE;
    if (axis === 1) {
      vel[0] *= GRIP;
      vel[2] *= GRIP;
    }
    if (Math.abs(vel[axis]) > HEARD) match.fx.sound("rf_bounce", pos, 0.4, "land");
  }
}

function solidAt({ arena }: MatchRecord, [x, y, z]: Vec3): boolean {
  if (arena.solid(Math.floor(x + 0.5), Math.floor(y + 0.5), Math.floor(z + 0.5))) return true;
  for (const { broken, max, min } of arena.breakables) {
    if (broken || x <= min[0] || x >= max[0]) continue;
    if (y > min[1] && y < max[1] && z > min[2] && z < max[2]) return true;
  }
  return false;
}

export function explode(
  match: MatchRecord,
  center: Vec3,
  radius: number,
  power: number,
  owner: StrikeAgent | null,
  weapon: KillerId,
): void {
  const { agents, arena, fx } = match;
  fx.explode(center, radius > THROUGH_WALLS);
  for (const each of arena.breakables) {
    const { max, min } = each;
    const distance = lengthOf(
      (min[0] + max[0]) / 2 - center[0],
      (min[1] + max[1]) / 2 - center[1],
      (min[2] + max[2]) / 2 - center[2],
    );
    if (each.broken || distance >= radius) continue;
    if (arena.damage(each, 2 * power * (1 - distance / radius) + 20)) fx.broke(each);
  }
  const above: Vec3 = [center[0], center[1] + 0.1, center[2]];
  for (const agent of agents) {
    if (!agent.alive || (owner && agent !== owner && agent.team === owner.team)) continue;
    const chest: Vec3 = [agent.pos[0], agent.pos[1] + CHEST, agent.pos[2]];
    const distance = distanceOf(chest, center);
    if (distance > radius || (radius < THROUGH_WALLS && !arena.see(above, chest))) continue;
    const own = agent === owner;
    const amount = power * (0.25 + 0.75 * (1 - distance / radius)) * (own ? 0.5 : 1);
    damage(match, agent, own ? null : owner, Math.round(amount), false, weapon);
  }
}
