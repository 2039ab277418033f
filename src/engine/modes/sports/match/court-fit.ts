// Calculates how far the camera must be away to show a whole court, and turns directions on the screen into
// directions on the court.
import type { CourtView } from "../rules/catalogue";

export const SPORTS_SIDE_YAW = 0.5;
export const SPORTS_BACK_YAW = -Math.PI / 2 + 0.62;
/** The camera stands straight behind the player, so that a long court fits an upright phone. */
export const SPORTS_UPRIGHT_YAW = -Math.PI / 2;

export function yawOf(view: CourtView): number {
  return view === "side" ? SPORTS_SIDE_YAW : SPORTS_BACK_YAW;
}

/** Gives the height of the view in which a court fits. The court's measures are half its length and width. `room` is
 * the free height above and below it. */
export function heightFor(
  [a, b]: readonly [x: number, z: number],
  yaw: number,
  pitch: number,
  aspect: number,
  room: number,
): number {
  // The farthest two of the four corners decide. The middle of the court is the origin.
  const cos = Math.cos(yaw);
  const sin = Math.sin(yaw);
  const width = 2 * Math.max(Math.abs(a * cos - b * sin), Math.abs(a * cos + b * sin));
  const depth = 2 * Math.max(Math.abs(a * sin + b * cos), Math.abs(a * sin - b * cos)) * Math.sin(pitch);
  return Math.max(depth + room, width / aspect);
}

/** The room that an athlete's figure needs around its feet: to each side, below, and above the head. `tall` is its
 * height. */
const FIGURE = { aside: 0.6, below: 0.4, above: 0.9, tall: 1.6 };

/** Gives the height of the view in which an athlete is visible. `x` and `z` are counted from the ground below the
 * middle of the view, and `up` is how far that middle is above the ground. */
export function heightToSee(
  { x, z }: Readonly<{ x: number; z: number }>,
  up: number,
  yaw: number,
  pitch: number,
  aspect: number,
): number {
  const right = Math.abs(x * Math.cos(yaw) - z * Math.sin(yaw)) + FIGURE.aside;
  const feet = -(x * Math.sin(yaw) + z * Math.cos(yaw)) * Math.sin(pitch) - up * Math.cos(pitch);
  const head = feet + FIGURE.tall * Math.cos(pitch);
  return 2 * Math.max(right / aspect, FIGURE.below - feet, head + FIGURE.above);
}

/** Turns a push to the right and up on the screen into the court's x and z, or back again. Two keys together push no
 * farther than a stick. Otherwise, players with keys could aim at corners that a stick doesn't reach. */
export function toCourt(push: { x: number; z: number }, yaw: number): void {
  const length = Math.max(1, Math.hypot(push.x, push.z));
  const x = push.x / length;
  const z = push.z / length;
  push.x = x * Math.cos(yaw) - z * Math.sin(yaw);
  push.z = -x * Math.sin(yaw) - z * Math.cos(yaw);
}
