// Shifts the camera for players with a touch screen, whose thumbs and buttons cover the lower part of the picture. It
// looks ahead of the hero, and on a phone held sideways it shows him a little above the middle.
import { damp } from "../../../core/maths";

/** How far the camera looks ahead of the hero, in world units. */
const AHEAD = 1.7;
const BELOW = 1;
const RATE = 1.6;

export class LookAhead {
  /** The camera's distance from the hero on the ground. */
  x = 0;
  z = 0;
  private aheadX = 0;
  private aheadZ = 0;

  /** `moveX` and `moveZ` are the direction in which the hero is steered. While he stands, the camera stays where it
   * looks. */
  update(dt: number, thumbs: boolean, yaw: number, moveX: number, moveZ: number): void {
    if (!thumbs) {
      this.aheadX = 0;
      this.aheadZ = 0;
    } else if (moveX !== 0 || moveZ !== 0) {
      this.aheadX = moveX * AHEAD;
      this.aheadZ = moveZ * AHEAD;
    }
    const below = thumbs && window.innerWidth > window.innerHeight ? BELOW : 0;
    this.x = damp(this.x, this.aheadX + below * Math.sin(yaw), RATE, dt);
    this.z = damp(this.z, this.aheadZ + below * Math.cos(yaw), RATE, dt);
  }
}
