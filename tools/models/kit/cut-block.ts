// Solids cut from a block by planes, and faces painted in stripes.
import type { Vector3 } from "three";
import { cutRing, type Modeller, type Point, point } from "./modeller";
import type { Paint } from "./paint";

export interface Plane {
  normal: Vector3;
  distance: number;
}

/** The faces of the block that is left when each plane cuts away what lies in front of it. */
export function cutBlock(planes: readonly Plane[], size: number): Point[][] {
  const axes = [point(1, 0, 0), point(0, 1, 0), point(0, 0, 1)];
  const walls = [...axes, ...axes.map((axis) => axis.clone().negate())].map((normal) => ({
    normal,
    distance: size,
  }));
  const all = [
    ...planes.map(({ normal, distance }) => ({ normal: normal.clone().normalize(), distance })),
    ...walls,
  ];
  return all.flatMap((plane, i) => {
    let ring = wideSquare(plane, size * 4);
    all.forEach((other, k) => {
      if (k !== i) ring = cutRing(ring, other.normal, other.distance);
    });
    return ring.length > 2 ? [ring] : [];
  });
}

function wideSquare({ normal, distance }: Plane, half: number): Point[] {
  const right = (Math.abs(normal.y) > 0.9 ? point(1, 0, 0) : point(0, 1, 0)).cross(normal).normalize();
  const up = normal.clone().cross(right);
  const middle = normal.clone().multiplyScalar(distance);
  const corner = (x: number, y: number) =>
    middle
      .clone()
      .addScaledVector(right, x * half)
      .addScaledVector(up, y * half);
  return [corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1)];
}

/** Paints a face in stripes. Each colour goes up to its height, the last one to the top. */
export function stripedFace(
  m: Modeller,
  corners: readonly Point[],
  facing: Vector3,
  stripes: readonly (readonly [upTo: number, Paint])[],
): void {
  let rest = corners;
  for (const [upTo, paint] of stripes) {
    const below = cutRing(rest, point(0, 1, 0), upTo);
    if (below.length > 2) m.face(below, paint, facing);
    rest = cutRing(rest, point(0, -1, 0), -upTo);
    if (rest.length < 3) return;
  }
}
