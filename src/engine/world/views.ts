// The four quarter-turn side views: how a view's screen axis `u` and its depth lie in the world.

/** Weights of x and z. */
const U_AXES = [
  [1, 0],
  [0, -1],
  [-1, 0],
  [0, 1],
] as const;
const DEPTH_AXES = [
  [0, 1],
  [1, 0],
  [0, -1],
  [-1, 0],
] as const;

/** Grows to the right of the screen. */
export function viewU(x: number, z: number, view: number): number {
  const axis = U_AXES[view];
  return x * axis[0] + z * axis[1];
}

/** Grows toward the viewer. */
export function viewDepth(x: number, z: number, view: number): number {
  const axis = DEPTH_AXES[view];
  return x * axis[0] + z * axis[1];
}

export function viewToWorld(u: number, depth: number, view: number): { x: number; z: number } {
  const [ux, uz] = U_AXES[view];
  const [dx, dz] = DEPTH_AXES[view];
  return { x: u * ux + depth * dx, z: u * uz + depth * dz };
}

/** Index of the cell that holds a coordinate; a border belongs to the cell above it. */
export function cellOf(value: number): number {
  return Math.floor(value + 0.5);
}

export function wrapView(view: number): number {
  return ((view % 4) + 4) % 4;
}

/** Yaw of the camera that looks at the view. */
export function viewYaw(view: number): number {
  return (view * Math.PI) / 2;
}
