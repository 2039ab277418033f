// Finds units by their place, and decides what the hero's blows and spells aim at.
import { lengthOf } from "../../../core/maths";
import { dist } from "./units";
import type { Valley } from "./valley-record";
import type { Faction, RpgUnit } from "./world";

export interface Aim {
  readonly x: number;
  readonly z: number;
  readonly unit: RpgUnit | null;
}

/** Skills without an aim look for a monster at least this far away, even if their own range is shorter. */
const LEAST_SEARCH = 6;

/** Gives the living units of a faction whose bodies reach into the circle. */
export function enemiesIn(
  { units }: Valley,
  x: number,
  z: number,
  radius: number,
  faction: Faction = 1,
): RpgUnit[] {
  return units.filter(
    (unit) => unit.faction === faction && !unit.dead && lengthOf(unit.x - x, unit.z - z) <= radius + unit.r,
  );
}

/** Gives the nearest unit that `fits` accepts and that is closer than `within`. */
export function nearestUnit(
  { units }: Valley,
  x: number,
  z: number,
  within: number,
  fits: (unit: RpgUnit) => boolean,
): RpgUnit | null {
  let nearest: RpgUnit | null = null;
  let best = within;
  for (const unit of units) {
    const distance = lengthOf(unit.x - x, unit.z - z);
    if (distance >= best || !fits(unit)) continue;
    nearest = unit;
    best = distance;
  }
  return nearest;
}

/** Gives the nearest living monster that is closer than `within`. With `inSight`, walls hide monsters. */
export function nearestEnemy(
  v: Valley,
  x: number,
  z: number,
  within: number,
  inSight = false,
): RpgUnit | null {
  return nearestUnit(
    v,
    x,
    z,
    within,
    (unit) => unit.faction === 1 && !unit.dead && (!inSight || v.grid.los(x, z, unit.x, unit.z, true)),
  );
}

/** Gives what the hero aims at: what lies under the pointer, else the nearest monster in sight, else a point ahead of
 * him. */
export function aimPoint(v: Valley, range: number): Aim {
  const { commands, heroUnit, prefs } = v;
  const { pointing, pointUnit, pointX, pointZ } = commands;
  if (prefs.aim === "mouse" && pointing) {
    return pointUnit
      ? { x: pointUnit.x, z: pointUnit.z, unit: pointUnit }
      : { x: pointX, z: pointZ, unit: null };
  }
  const { pose, x, z } = heroUnit!;
  const unit = nearestEnemy(v, x, z, Math.max(range, LEAST_SEARCH), true);
  if (unit) return { x: unit.x, z: unit.z, unit };
  return { x: x + pose.facingX * range, z: z + pose.facingZ * range, unit: null };
}

/** Brings an aim that is farther from the hero than `range` back to that distance. */
export function clampAim({ heroUnit }: Valley, aim: Aim, range: number): { x: number; z: number } {
  const { x, z } = heroUnit!;
  const distance = dist(heroUnit!, aim);
  if (distance <= range) return aim;
  const share = range / distance;
  return { x: x + (aim.x - x) * share, z: z + (aim.z - z) * share };
}
