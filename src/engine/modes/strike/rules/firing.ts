// How weapons are used: what is in hand, the trigger, how far a shot scatters, and what it hits.
import { lengthOf } from "../../../core/maths";
import type { Vec3 } from "../../../level/level-def";
import type { StrikeAgent, StrikeCommand } from "./agent";
import { rayBoxEntry } from "./arena";
import { throwNade } from "./grenades";
import { damage } from "./harm";
import type { HitKind, MatchRecord } from "./match-record";
import { STRIKE_WEAPONS, type Weapon, type WeaponId } from "./weapons";

const CALMS = 0.14;
/** Seconds. Sums of steps are never exact. A wait that is shorter than this counts as over, or each shot would come a
 * step late. */
const ROUNDING = 1e-6;
const MOST_BLOOM = 0.09;
const SWAP_SECONDS = 0.35;
const IN_AIR = 0.12;
const STEADY = 0.0008;
const REACH = 120;
/** How far a bullet flies on behind glass. */
const THROUGH = 0.6;
const MOST_SEGMENTS = 4;

// Each shot writes its values here, so that shooting makes no garbage.
const eye: Vec3 = [0, 0, 0];
const ahead: Vec3 = [0, 0, 0];
const side: Vec3 = [0, 0, 0];
const up: Vec3 = [0, 0, 0];
const pellet: Vec3 = [0, 0, 0];
const from: Vec3 = [0, 0, 0];
const to: Vec3 = [0, 0, 0];

export function useWeapons(match: MatchRecord, agent: StrikeAgent, command: StrikeCommand, dt: number): void {
  agent.bloom = Math.max(0, agent.bloom - CALMS * dt);
  agent.cooldown = agent.cooldown - dt > ROUNDING ? agent.cooldown - dt : 0;
  const { slot } = command;
  const has = slot === 2 || (slot === 1 ? agent.primary !== null : slot === 3 && agent.nades > 0);
  if (has && slot !== 0 && slot !== agent.slot) swap(match, agent, slot);
  agent.aiming = command.aim && agent.gun !== null && agent.reloading <= 0;
  if (agent.reloading > 0) {
    reload(agent, dt);
    return;
  }
  const { gun } = agent;
  if (command.reload && gun && gun.mag < STRIKE_WEAPONS[gun.id].mag && gun.reserve > 0) {
    startReload(match, agent);
    return;
  }
  const allowed = match.phase === "live" || (match.phase === "post" && match.winner === null);
  if (!allowed || agent.useT > 0) return;
  if (agent.slot === 3) {
    if (command.firePress && agent.nades > 0) throwNade(match, agent, command);
  } else if (gun) pull(match, agent, command);
}

function swap(match: MatchRecord, agent: StrikeAgent, slot: 1 | 2 | 3): void {
  agent.slot = slot;
  agent.reloading = 0;
  agent.cooldown = Math.max(SWAP_SECONDS, agent.cooldown);
  match.fx.sound("rf_swap", agent.pos, 0.35, "land");
}

function startReload(match: MatchRecord, agent: StrikeAgent): void {
  if (!agent.gun || agent.reloading > 0) return;
  agent.reloading = STRIKE_WEAPONS[agent.gun.id].reload;
  match.fx.sound("rf_reload", agent.pos, 0.5, "land");
}

function reload(agent: StrikeAgent, dt: number): void {
  agent.reloading = Math.max(0, agent.reloading - dt);
  const { gun } = agent;
  if (agent.reloading > 0 || !gun) return;
  const rounds = Math.min(STRIKE_WEAPONS[gun.id].mag - gun.mag, gun.reserve);
  gun.mag += rounds;
  gun.reserve -= rounds;
}

function pull(match: MatchRecord, agent: StrikeAgent, command: StrikeCommand): void {
  const gun = agent.gun!;
  const weapon: Weapon = STRIKE_WEAPONS[gun.id];
  if (!(weapon.auto ? command.fire : command.firePress) || agent.cooldown > 0) return;
  if (gun.mag === 0) {
    if (gun.reserve > 0) startReload(match, agent);
    else if (command.firePress) match.fx.sound("rf_empty", agent.pos, 0.6, "land");
    return;
  }
  gun.mag--;
  agent.cooldown = weapon.rate;
  agent.shotT = 0;
  shoot(match, agent, command, gun.id);
  agent.bloom = Math.min(MOST_BLOOM, agent.bloom + weapon.bloom);
  if (gun.mag === 0 && gun.reserve > 0) startReload(match, agent);
}

/** Half the angle of the cone within which the next shot goes. */
export function spreadOf(agent: StrikeAgent): number {
  if (!agent.gun) return 0;
  const weapon: Weapon = STRIKE_WEAPONS[agent.gun.id];
  const moving = Math.min(1, agent.speedNow() / 5) * weapon.moveSpread;
  if (weapon.scope) return (agent.aiming ? STEADY : weapon.spread) + moving;
  const spread = weapon.spread * (agent.aiming ? 0.6 : 1) + moving + agent.bloom;
  return spread * (agent.crouching ? 0.75 : 1) + (agent.grounded ? 0 : IN_AIR);
}

function shoot(match: MatchRecord, agent: StrikeAgent, { aimDir }: StrikeCommand, id: WeaponId): void {
  const weapon: Weapon = STRIKE_WEAPONS[id];
  const cone = spreadOf(agent);
  agent.eye(eye);
  if (aimDir) normalise(ahead, aimDir[0], aimDir[1], aimDir[2]);
  else agent.dir(ahead);
  match.fx.sound(weapon.sound, eye, 1, "dash");
  cross(side, ahead, Math.abs(ahead[1]) > 0.95 ? X : Y);
  cross(up, ahead, side);
  for (let i = 0; i < weapon.pellets; i++) {
    const out = Math.tan(Math.sqrt(match.rnd()) * cone);
    const turn = match.rnd() * 2 * Math.PI;
    const [across, over] = [Math.cos(turn) * out, Math.sin(turn) * out];
    normalise(
      pellet,
      ahead[0] + side[0] * across + up[0] * over,
      ahead[1] + side[1] * across + up[1] * over,
      ahead[2] + side[2] * across + up[2] * over,
    );
    const kind = trace(match, agent, weapon, id);
    match.fx.shot(agent, eye, to, id, i > 0 && kind === "world" ? "none" : kind);
  }
}

/** Follows a bullet or pellet to its end, and damages what it hits there. */
function trace(match: MatchRecord, shooter: StrikeAgent, weapon: Weapon, id: WeaponId): HitKind {
  const { arena, fx } = match;
  copy(from, eye);
  let gone = 0;
  for (let segment = 0; segment < MOST_SEGMENTS; segment++) {
    const left = REACH - gone;
    const wall = arena.rayWorld(from, pellet, left);
    const thing = arena.rayBreak(from, pellet, wall);
    let limit = thing ? thing.t : wall;
    let victim: StrikeAgent | null = null;
    let head = false;
    for (const agent of match.agents) {
      if (!agent.alive || agent === shooter || agent.team === shooter.team) continue;
      const boxes = agent.hitBoxes();
      const above = rayBoxEntry(from, pellet, boxes.head.min, boxes.head.max);
      if (above !== null && above < limit) {
        limit = above;
        victim = agent;
        head = true;
      }
      const below = rayBoxEntry(from, pellet, boxes.body.min, boxes.body.max);
      if (below !== null && below < limit - 0.0001) {
        limit = below;
        victim = agent;
        head = false;
      }
    }
    for (let i = 0; i < 3; i++) to[i] = from[i] + pellet[i] * limit;
    if (victim) {
      const amount = weapon.dmg * falloff(weapon, gone + limit) * (head ? weapon.head : 1);
      damage(match, victim, shooter, Math.round(amount), head, id);
      return head ? "head" : "agent";
    }
    if (!thing) return wall < left ? "world" : "none";
    const { b } = thing;
    if (arena.damage(b, weapon.dmg)) fx.broke(b);
    if (b.kind !== "vidro") return "break";
    gone += limit + THROUGH;
    for (let i = 0; i < 3; i++) from[i] = to[i] + pellet[i] * THROUGH;
  }
  copy(to, from);
  return "none";
}

function falloff({ falloffMin, range }: Weapon, distance: number): number {
  if (distance <= range) return 1;
  return Math.max(falloffMin, 1 - ((distance - range) / range) * (1 - falloffMin));
}

const X: Readonly<Vec3> = [1, 0, 0];
const Y: Readonly<Vec3> = [0, 1, 0];

function copy(into: Vec3, point: Readonly<Vec3>): void {
  into[0] = point[0];
  into[1] = point[1];
  into[2] = point[2];
}

function normalise(into: Vec3, x: number, y: number, z: number): void {
  const length = lengthOf(x, y, z) || 1;
  into[0] = x / length;
  into[1] = y / length;
  into[2] = z / length;
}

function cross(into: Vec3, a: Readonly<Vec3>, b: Readonly<Vec3>): void {
  normalise(into, a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0]);
}
