// The arithmetic of game pixels: how many screen pixels one takes, and where the camera may stand so that the world's
// pixels always meet the screen's.
import { clamp } from "../../core/maths";
import { PIXELS_PER_UNIT, VISUAL_CONFIG } from "../../level/constants";

/** Gives the number of screen pixels per game pixel. A camera may ask for a size of its own; 0 means that the
 * screen's height decides. */
export function pixelScaleFor(screenHeight: number, asked: number): number {
  if (asked > 0) return Math.max(1, Math.round(asked));
  return Math.max(1, Math.round(screenHeight / (PIXELS_PER_UNIT * VISUAL_CONFIG.pixel.blocksVisible)));
}

/** Gives the nearest whole multiple of a game pixel's size. */
export function snapToPixels(value: number, size: number): number {
  return Math.round(value / size) * size;
}

/** The way of a camera along one axis of the picture, in whole game pixels. If the camera and the figure that it follows
 * were rounded each by itself, a running figure would shiver on the screen. So the camera takes the figure's steps. */
export class PixelTrack {
  private place = 0;
  private wanted = 0;
  private figure = 0;

  /** Gives the camera's next place. It is at most `slack` pixels away from the wanted one. */
  follow(wanted: number, figure: number, slack: number): number {
    let next = this.place + figure - this.figure;
    // The world must not tremble either: the camera never steps back on its way, and stands while it should stand.
    if (wanted >= this.wanted) next = Math.max(next, this.place);
    if (wanted <= this.wanted) next = Math.min(next, this.place);
    this.place = clamp(next, Math.ceil(wanted - slack), Math.floor(wanted + slack));
    this.wanted = wanted;
    this.figure = figure;
    return this.place;
  }
}
