// Finds the first solid block on a ray, cell by cell.
import { Vector3 } from "three";
import type { World } from "../../../world/world";

export interface BlockHit {
  readonly cell: Vector3;
  /** The normal of the face through which the ray came in. */
  readonly normal: Vector3;
  readonly point: Vector3;
}

const AXES = ["x", "y", "z"] as const;
const MOST_CELLS = 4000;

export function raycastBlocks(world: World, origin: Vector3, direction: Vector3, far = 200): BlockHit | null {
  if (world.blocks.length === 0) return null;
  const { max, min } = world.bounds;
  const cell = new Vector3();
  const step = new Vector3();
  const delta = new Vector3();
  const next = new Vector3();
  for (const axis of AXES) {
    // Cells are centred on whole numbers.
    const from = origin[axis] + 0.5;
    const way = direction[axis];
    cell[axis] = Math.floor(from);
    step[axis] = Math.sign(way);
    delta[axis] = Math.abs(1 / way);
    if (way === 0) next[axis] = Infinity;
    else next[axis] = (way > 0 ? cell[axis] + 1 - from : from - cell[axis]) * delta[axis];
  }
  let entered: (typeof AXES)[number] | null = null;
  for (let t = 0, i = 0; i < MOST_CELLS && t <= far; i++) {
    const near = AXES.every((axis, k) => cell[axis] >= min[k] - 1 && cell[axis] <= max[k] + 1);
    if (near && world.solid3(cell.x, cell.y, cell.z)) {
      const normal = new Vector3(0, entered ? 0 : 1, 0);
      if (entered) normal[entered] = -step[entered];
      return { cell, normal, point: origin.clone().addScaledVector(direction, t) };
    }
    if (next.x < next.y) entered = next.x < next.z ? "x" : "z";
    else entered = next.y < next.z ? "y" : "z";
    t = next[entered];
    cell[entered] += step[entered];
    next[entered] += delta[entered];
  }
  return null;
}
