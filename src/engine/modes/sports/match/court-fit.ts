// Where the camera stands so that a whole court fits into the window, and what right and up mean from there.
import type { CourtView } from "../rules/catalogue";

export const SPORTS_SIDE_YAW = 0.5;
export const SPORTS_BACK_YAW = -Math.PI / 2 + 0.62;
/** Straight behind the player: so a long court fits an upright phone. */
export const SPORTS_UPRIGHT_YAW = -Math.PI / 2;

export function yawOf(view: CourtView): number {
  return view === "side" ? SPORTS_SIDE_YAW : SPORTS_BACK_YAW;
}

/** Height of the view in which a court of these half measures fits, `room` above and below it included. */
export function heightFor(
  [a, b]: readonly [x: number, z: number],
  yaw: number,
  pitch: number,
  aspect: number,
  room: number,
): number {
  // Of the four corners the farthest two tell, since the court's middle is the origin.
  const cos = Math.cos(yaw);
  const sin = Math.sin(yaw);
  const width = 2 * Math.max(Math.abs(a * cos - b * sin), Math.abs(a * cos + b * sin));
  const depth = 2 * Math.max(Math.abs(a * sin + b * cos), Math.abs(a * sin - b * cos)) * Math.sin(pitch);
  return Math.max(depth + room, width / aspect);
}

/** What an athlete's figure needs around the point where it stands: aside, below, above his head, and his height. */
const FIGURE = { aside: 0.6, below: 0.4, above: 0.9, tall: 1.6 };

/** Height of the view in which an athlete is seen who stands so far from the ground below the view's middle. `up` is how far
 * that middle is above the ground. */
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

/** From right and up on the screen to the court's x and z, or back again. Two keys at once push no farther than a stick:
 * strokes are aimed by it, and whoever plays with keys would reach corners that a stick never reaches. */
export function toCourt(push: { x: number; z: number }, yaw: number): void {
  const length = Math.max(1, Math.hypot(push.x, push.z));
  const x = push.x / length;
  const z = push.z / length;
  push.x = x * Math.cos(yaw) - z * Math.sin(yaw);
  push.z = -x * Math.sin(yaw) - z * Math.cos(yaw);
}
