// Distances between places of the arena.
import { lengthOf } from "../../../core/maths";
import type { Vec3 } from "../../../level/level-def";

/** A point as an array that nobody changes. */
export type Spot = Readonly<Vec3>;

export function distanceOf(a: Spot, b: Spot): number {
  return lengthOf(b[0] - a[0], b[1] - a[1], b[2] - a[2]);
}

/** Distance on the ground, without the difference in height. */
export function flatDistance(a: Spot, b: Spot): number {
  return lengthOf(b[0] - a[0], b[2] - a[2]);
}
