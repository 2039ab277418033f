// The cannon, and the flight of a shot.
import { clamp } from "../../../core/maths";
import type { BubbleAmmo } from "./board";
import { FIELD_WIDTH, type Point } from "./field";

export const BUBBLE_CANNON_X = FIELD_WIDTH / 2;
export const BUBBLE_CANNON_Y = 218;
/** How far the cannon can turn from straight up to either side, in radians. */
export const BUBBLE_MAX_AIM = (78 * Math.PI) / 180;
const BARREL = 12;
/** A pointer aims only if it is at least this far above the cannon. */
const LOWEST_AIM = 6;

/** Gives the place where a shot leaves the cannon. */
export function muzzle(angle: number): Point {
  return { x: BUBBLE_CANNON_X + BARREL * Math.sin(angle), y: BUBBLE_CANNON_Y - BARREL * Math.cos(angle) };
}

/** Gives the cannon's angle towards a place, or null if the place is beside or below the cannon. */
export function angleTo({ x, y }: Point): number | null {
  const up = BUBBLE_CANNON_Y - y;
  if (up < LOWEST_AIM) return null;
  return clamp(Math.atan2(x - BUBBLE_CANNON_X, up), -BUBBLE_MAX_AIM, BUBBLE_MAX_AIM);
}

export class BubbleFlight {
  x: number;
  y: number;
  /** Seconds that the shot has been in the air. */
  t = 0;
  private seg = 0;
  /** How far the shot has flown since the last wall. */
  private d = 0;

  constructor(
    private readonly pts: readonly Point[],
    readonly ammo: BubbleAmmo,
  ) {
    const { x, y } = pts[0];
    this.x = x;
    this.y = y;
  }

  get end(): Point {
    return this.pts.at(-1)!;
  }

  /** Moves the shot on. Gives true when it has arrived. `bounced` is called for each wall on the way. */
  fly(distance: number, bounced: (wall: Point) => void): boolean {
    this.d += distance;
    while (this.seg < this.pts.length - 1) {
      const from = this.pts[this.seg];
      const to = this.pts[this.seg + 1];
      const length = Math.hypot(to.x - from.x, to.y - from.y);
      if (this.d < length) {
        this.x = from.x + ((to.x - from.x) * this.d) / length;
        this.y = from.y + ((to.y - from.y) * this.d) / length;
        return false;
      }
      this.d -= length;
      this.seg++;
      this.x = to.x;
      this.y = to.y;
      if (this.seg < this.pts.length - 1) bounced(to);
    }
    return true;
  }
}
