// Shots in flight, areas that last on the ground, and whom both hit.
import { lengthOf } from "../../../core/maths";
import { enemiesIn } from "./aim";
import type { Element, RpgSkill } from "./data";
import { hurt } from "./harm";
import { hitBy, skillDamage } from "./hits";
import { gainResource, heal, inSafe, runWaits } from "./state";
import type { Valley } from "./valley-record";
import {
  type DamageRoll,
  type Faction,
  RPG_GROUND_Y,
  type RpgArea,
  type RpgProjectile,
  type RpgUnit,
  type ShotLook,
} from "./world";

interface Shot {
  from: RpgUnit;
  dirX: number;
  dirZ: number;
  speed: number;
  range: number;
  dmg: DamageRoll;
  faction: Faction;
  color: string;
  el: Element;
  skill?: RpgSkill;
  arrow?: boolean;
  pierce?: boolean;
  homing?: RpgUnit;
}

const LOOKS: Partial<Record<Element, ShotLook>> = {
  osso: "bone",
  fogo: "fire",
  raio: "bolt",
  veneno: "spit",
};
/** The most seconds that a shot flies in one go. A longer way could carry it past a monster. */
const LONGEST_FLIGHT = 0.02;
/** How fast a homing shot turns towards its target. */
const TURN = 2.5;
/** A trap does nothing for `sleeps` seconds, and explodes with this radius. */
const TRAP = { sleeps: 0.3, radius: 2.2 };
/** The skill whose damage the circling hammer deals. */
const HAMMER = "martelo";

export function shoot(v: Valley, shot: Shot): void {
  const { arrow = false, dirX, dirZ, dmg, from, speed } = shot;
  v.projs.push({
    x: from.x + 0.4 * dirX,
    z: from.z + 0.4 * dirZ,
    y: RPG_GROUND_Y + 0.45 * from.height,
    vx: dirX * speed,
    vz: dirZ * speed,
    life: shot.range / speed,
    dmg: dmg.dmg,
    crit: dmg.crit,
    undead: dmg.undead ?? 0,
    faction: shot.faction,
    owner: from,
    r: arrow ? 0.25 : 0.35,
    pierce: shot.pierce ?? false,
    hit: new Set(),
    skill: shot.skill ?? null,
    el: shot.el,
    color: shot.color,
    arrow: arrow || shot.el === "osso",
    homing: shot.homing ?? null,
    vis: arrow ? "arrow" : (LOOKS[shot.el] ?? "orb"),
  });
}

/** Moves all shots by one step, then runs the delayed actions that are due. */
export function updateProjs(v: Valley, dt: number): void {
  const { projs } = v;
  const count = projs.length;
  let left = 0;
  for (let i = 0; i < count; i++) {
    const shot = projs[i];
    if (fly(v, shot, dt)) projs[left++] = shot;
    else v.stage.shotEnded(shot);
  }
  projs.splice(left, count - left);
  runWaits(v, dt);
}

/** Moves one shot. Answers whether it flies on. */
function fly(v: Valley, shot: RpgProjectile, dt: number): boolean {
  if (dt > LONGEST_FLIGHT) return fly(v, shot, dt / 2) && fly(v, shot, dt / 2);
  if (shot.homing && !shot.homing.dead) steer(shot, shot.homing, dt);
  shot.x += shot.vx * dt;
  shot.z += shot.vz * dt;
  shot.life -= dt;
  if (shot.life <= 0 || v.grid.blocksShot(shot.x, shot.z)) return false;
  if (shot.faction === 1 && inSafe(v, shot.x, shot.z)) return false;
  const foes: Faction = shot.faction === 1 ? 0 : 1;
  for (const unit of v.units) {
    if (unit.faction !== foes || unit.dead || shot.hit.has(unit.id)) continue;
    if (lengthOf(unit.x - shot.x, unit.z - shot.z) > shot.r + unit.r) continue;
    shot.hit.add(unit.id);
    strike(v, shot, unit);
    if (!shot.pierce) return false;
  }
  return true;
}

function steer(shot: RpgProjectile, { x, z }: RpgUnit, dt: number): void {
  const speed = lengthOf(shot.vx, shot.vz);
  const distance = lengthOf(x - shot.x, z - shot.z);
  if (speed === 0 || distance === 0) return;
  const share = Math.min(1, TURN * dt);
  const dirX = (1 - share) * (shot.vx / speed) + share * ((x - shot.x) / distance);
  const dirZ = (1 - share) * (shot.vz / speed) + share * ((z - shot.z) / distance);
  const length = lengthOf(dirX, dirZ) || 1;
  shot.vx = (dirX / length) * speed;
  shot.vz = (dirZ / length) * speed;
}

function strike(v: Valley, shot: RpgProjectile, unit: RpgUnit): void {
  const { color, dmg, el, owner, skill } = shot;
  if (shot.faction === 1) {
    hurt(v, unit, dmg, el, owner);
    return;
  }
  hitBy(v, unit, shot, el, owner);
  if (!skill) return;
  if (skill.leech) {
    heal(v, dmg * skill.leech);
    v.stage.burst(unit.x, 0.8, unit.z, { count: 6, colour: "#ff5a7a", spread: 1.5, rise: 1, life: 0.5 });
  }
  if (skill.gain) gainResource(v, skill.gain);
  if (!skill.explode) return;
  for (const other of enemiesIn(v, shot.x, shot.z, skill.explode)) {
    if (other !== unit) hitBy(v, other, { dmg: 0.6 * dmg, crit: false }, el);
  }
  v.stage.explosion(shot.x, shot.z, skill.explode, color);
}

type NewArea = Pick<
  RpgArea,
  "x" | "z" | "r" | "life" | "tick" | "dmg" | "el" | "faction" | "kind" | "color"
> & { ang?: number };

export function addArea(v: Valley, area: NewArea): void {
  const { ang = 0, x, z } = area;
  v.areas.push({ ...area, t: 0, tickT: 0, owner: v.heroUnit, ang, atX: x, atZ: z });
}

export function updateAreas(v: Valley, dt: number): void {
  const { areas } = v;
  const count = areas.length;
  let left = 0;
  for (let i = 0; i < count; i++) {
    const area = areas[i];
    linger(v, area, dt);
    if (area.t < area.life) areas[left++] = area;
  }
  areas.splice(left, count - left);
}

function linger(v: Valley, area: RpgArea, dt: number): void {
  area.t += dt;
  if (area.kind === "trap") {
    if (area.t > TRAP.sleeps) watchTrap(v, area);
    return;
  }
  if (area.kind === "hammer") {
    const angle = area.ang + 5 * area.t;
    const out = 0.6 + 1.8 * area.t;
    area.atX = area.x + out * Math.cos(angle);
    area.atZ = area.z + out * Math.sin(angle);
  }
  const strikes = area.tickT <= 0;
  if (strikes) area.tickT += area.tick;
  area.tickT -= dt;
  if (!strikes) return;
  if (area.kind === "hammer") {
    for (const unit of enemiesIn(v, area.atX, area.atZ, area.r))
      hitBy(v, unit, skillDamage(v, HAMMER), "sagrado");
    return;
  }
  if (area.kind === "rain") v.stage.rained(area);
  const { dmg, el, r, x, z } = area;
  for (const unit of enemiesIn(v, x, z, r, area.faction === 1 ? 0 : 1)) {
    if (area.faction === 1) hurt(v, unit, dmg, el);
    else hitBy(v, unit, { dmg, crit: false }, el);
  }
}

/** Lets a trap explode under the first monster that comes near. */
function watchTrap(v: Valley, area: RpgArea): void {
  const { color, dmg, r, x, z } = area;
  if (enemiesIn(v, x, z, r).length === 0) return;
  for (const unit of enemiesIn(v, x, z, TRAP.radius)) hitBy(v, unit, { dmg, crit: false }, "fogo");
  v.stage.explosion(x, z, TRAP.radius, color);
  area.t = area.life;
}
