// The four side views, each turned by 90 degrees. In a view, `u` grows to the right of the screen and the depth grows
// toward the viewer.

/** A place or a direction on the ground. */
export interface Flat {
  readonly x: number;
  readonly z: number;
}

/** The factors of x and z. */
const VIEW_U_AXES = [
  [1, 0],
  [0, -1],
  [-1, 0],
  [0, 1],
] as const;
const VIEW_DEPTH_AXES = [
  [0, 1],
  [1, 0],
  [0, -1],
  [-1, 0],
] as const;

/** The ways from a cell to the four beside it, as factors of x and z. */
export const SIDES = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
] as const;

/** Gives the place along the screen. */
export function viewU(x: number, z: number, view: number): number {
  const axis = VIEW_U_AXES[view];
  return x * axis[0] + z * axis[1];
}

export function viewDepth(x: number, z: number, view: number): number {
  const axis = VIEW_DEPTH_AXES[view];
  return x * axis[0] + z * axis[1];
}

export function viewToWorld(u: number, depth: number, view: number): { x: number; z: number } {
  const [ux, uz] = VIEW_U_AXES[view];
  const [dx, dz] = VIEW_DEPTH_AXES[view];
  return { x: u * ux + depth * dx, z: u * uz + depth * dz };
}

/** Boxes are tested smaller by this, so that a box isn't inside a block whose face it only touches. */
export const COLLIDE_EPSILON = 1e-4;

/** Gives the index of the cell that holds a coordinate. A border belongs to the cell above it. */
export function cellOf(value: number): number {
  return Math.floor(value + 0.5);
}

export function wrapView(view: number): number {
  return ((view % 4) + 4) % 4;
}

/** Gives the turn of the camera that shows this view, in radians. */
export function viewYaw(view: number): number {
  return (view * Math.PI) / 2;
}
