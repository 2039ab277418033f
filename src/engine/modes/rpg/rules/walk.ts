// How units move: every step obeys the same rules about walls and towns.
import { lengthOf } from "../../../core/maths";
import type { Range } from "./data";
import { randRange } from "./items";
import { inSafe } from "./state";
import { face, halfWidth, playAnim } from "./units";
import type { Valley } from "./valley-record";
import type { RpgUnit } from "./world";

/** A unit has reached a point of its path when it is this near. */
const REACHED = 0.12;
/** The least and the most seconds until a unit looks for a new path. */
const LOOK_AGAIN: Range = [0.6, 0.9];
/** How many cells a search for a monster's path may visit. */
const PATH_BUDGET = 900;

/** Moves a unit by one step and lets it slide along walls. Monsters don't enter towns. Answers whether the unit moved
 * at all. */
export function step(v: Valley, unit: RpgUnit, dx: number, dz: number): boolean {
  const { grid } = v;
  const { x, z } = unit;
  const half = halfWidth(unit);
  if (dx !== 0 && grid.fits(x + dx, z, half) && mayEnter(v, unit, x + dx, z)) unit.x += dx;
  if (dz !== 0 && grid.fits(unit.x, z + dz, half) && mayEnter(v, unit, unit.x, z + dz)) unit.z += dz;
  return unit.x !== x || unit.z !== z;
}

/** A monster that already stands in a town may move there. */
function mayEnter(v: Valley, unit: RpgUnit, x: number, z: number): boolean {
  return unit.faction !== 1 || !inSafe(v, x, z) || inSafe(v, unit.x, unit.z);
}

/** Walks along the unit's path. A blocked step ends the path. Answers whether the unit moved. */
export function followPath(v: Valley, unit: RpgUnit, speed: number, dt: number): boolean {
  const { path } = unit;
  while (path.length > 0 && lengthOf(path[0][0] - unit.x, path[0][1] - unit.z) < REACHED) path.shift();
  const [next] = path;
  if (!next) return false;
  const dx = next[0] - unit.x;
  const dz = next[1] - unit.z;
  const distance = lengthOf(dx, dz);
  const length = Math.min(distance, speed * dt);
  face(unit, next[0], next[1]);
  const moved = step(v, unit, (dx / distance) * length, (dz / distance) * length);
  if (!moved) path.length = 0;
  return moved;
}

/** Runs towards a goal that may move. Answers whether the unit moved. */
export function moveToward(
  v: Valley,
  unit: RpgUnit,
  x: number,
  z: number,
  speed: number,
  dt: number,
): boolean {
  const { grid, random } = v;
  unit.repath -= dt;
  if (unit.path.length === 0 || unit.repath <= 0) {
    unit.repath = randRange(random, ...LOOK_AGAIN);
    const straight = grid.clearWay(unit.x, unit.z, x, z);
    unit.path = (!straight && grid.path(unit.x, unit.z, x, z, PATH_BUDGET)) || [[x, z]];
  }
  if (unit.path.length === 1) {
    unit.path[0][0] = x;
    unit.path[0][1] = z;
  }
  const moved = followPath(v, unit, speed, dt);
  playAnim(unit, moved ? "run" : "idle");
  return moved;
}
