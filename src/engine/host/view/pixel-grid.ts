// The arithmetic of game pixels: how many screen pixels one takes, and where the camera may stand so that the world's
// pixels always meet the screen's.
import { PIXELS_PER_UNIT, VISUAL_CONFIG } from "../../level/constants";

/** Gives the number of screen pixels per game pixel. A camera may ask for a size of its own; 0 means that the
 * screen's height decides. */
export function pixelScaleFor(screenHeight: number, asked: number): number {
  if (asked > 0) return Math.max(1, Math.round(asked));
  return Math.max(1, Math.round(screenHeight / (PIXELS_PER_UNIT * VISUAL_CONFIG.pixel.blocksVisible)));
}

/**
 * The nearest place at which a view of `count` game pixels, each `size` units wide, has its pixel borders on
 * whole multiples of `size`. An odd count has a pixel, not a border, in its middle.
 */
export function snapToPixels(value: number, size: number, count: number): number {
  const middle = (count % 2) / 2;
  return (Math.round(value / size - middle) + middle) * size;
}
