// Lengths and distances. Math.hypot leaves garbage at every call, and a match asks thousands of times a second.
import type { Vec3 } from "../../../level/level-def";

type Spot = Readonly<Vec3>;

export function lengthOf(x: number, y: number, z = 0): number {
  return Math.sqrt(x * x + y * y + z * z);
}

export function distanceOf(a: Spot, b: Spot): number {
  return lengthOf(b[0] - a[0], b[1] - a[1], b[2] - a[2]);
}

/** As seen from above. */
export function flatDistance(a: Spot, b: Spot): number {
  return lengthOf(b[0] - a[0], b[2] - a[2]);
}
