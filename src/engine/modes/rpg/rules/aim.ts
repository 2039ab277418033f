// Who stands where, and what a blow or a spell is meant for.
import { lengthOf } from "../../../core/maths";
import { dist } from "./units";
import type { Valley } from "./valley-record";
import type { Faction, Unit } from "./world";

export interface Aim {
  readonly x: number;
  readonly z: number;
  readonly unit: Unit | null;
}

/** Skills find their mark themselves at least this far. */
const LEAST_SEARCH = 6;

/** The living of a side whose bodies reach into the circle. */
export function enemiesIn(
  { units }: Valley,
  x: number,
  z: number,
  radius: number,
  faction: Faction = 1,
): Unit[] {
  return units.filter(
    (unit) => unit.faction === faction && !unit.dead && lengthOf(unit.x - x, unit.z - z) <= radius + unit.r,
  );
}

/** The nearest one below a distance, of those who fit. */
export function nearestUnit(
  { units }: Valley,
  x: number,
  z: number,
  within: number,
  fits: (unit: Unit) => boolean,
): Unit | null {
  let nearest: Unit | null = null;
  let best = within;
  for (const unit of units) {
    const distance = lengthOf(unit.x - x, unit.z - z);
    if (distance >= best || !fits(unit)) continue;
    nearest = unit;
    best = distance;
  }
  return nearest;
}

export function nearestEnemy(v: Valley, x: number, z: number, within: number, inSight = false): Unit | null {
  return nearestUnit(
    v,
    x,
    z,
    within,
    (unit) => unit.faction === 1 && !unit.dead && (!inSight || v.grid.los(x, z, unit.x, unit.z, true)),
  );
}

/** What the hero aims at: what the pointer is on, else the nearest monster that he sees, else the way he looks. */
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

/** No farther from the hero than `range`. */
export function clampAim({ heroUnit }: Valley, aim: Aim, range: number): { x: number; z: number } {
  const { x, z } = heroUnit!;
  const distance = dist(heroUnit!, aim);
  if (distance <= range) return aim;
  const share = range / distance;
  return { x: x + (aim.x - x) * share, z: z + (aim.z - z) * share };
}
