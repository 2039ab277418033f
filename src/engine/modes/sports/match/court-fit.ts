// Calculates how far the camera must be away to show a whole court, and turns directions on the screen into
// directions on the court.
import { clamp } from "../../../core/maths";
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

/** How many pixels the stick and the buttons reach into the window from its lower corners. */
export interface ThumbRoom {
  readonly stick: { readonly aside: number; readonly up: number };
  readonly buttons: { readonly aside: number; readonly up: number };
}

/** Gives how far the camera must move to the right, or to the left if negative, so that no thumb covers an athlete.
 * `x`, `z` and `up` are the same as for `heightToSee`. */
export function wayFromThumbs(
  { x, z }: Readonly<{ x: number; z: number }>,
  up: number,
  { yawWant, pitchWant, viewH }: Readonly<{ yawWant: number; pitchWant: number; viewH: number }>,
  { clientWidth, clientHeight }: Readonly<{ clientWidth: number; clientHeight: number }>,
  { stick, buttons }: ThumbRoom,
): number {
  const pixel = viewH / clientHeight;
  const right = x * Math.cos(yawWant) - z * Math.sin(yawWant);
  const ahead = -(x * Math.sin(yawWant) + z * Math.cos(yawWant));
  const feet = viewH / 2 + ahead * Math.sin(pitchWant) - up * Math.cos(pitchWant);
  const edge = (clientWidth / 2) * pixel - FIGURE.aside;
  const fromStick = Math.min(0, right + edge - stick.aside * pixel);
  const fromButtons = Math.max(0, right - edge + buttons.aside * pixel);
  // The way grows with how far the feet are below a control's top. Otherwise, the picture would jerk for an athlete who
  // runs along there.
  return (
    fromStick * clamp(stick.up * pixel - feet, 0, 1) + fromButtons * clamp(buttons.up * pixel - feet, 0, 1)
  );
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
