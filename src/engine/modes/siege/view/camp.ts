// Draws the fence of the rats' camp, which runs from one edge of the window to the other.
import type { Brush } from "./brush";
import { SIEGE_PICTURES } from "./pictures";

/** The first columns of the camp's picture, up to this one, show only fence. They end with a whole post. */
const PLAIN_FENCE = 72;
/** Trees keep this far from the camp, in logical pixels: above it because of their foot, below it because of their
 * crown. */
const FREE_ABOVE = 8;
const FREE_BELOW = 34;

/** Draws the fence between two edges. The camp must be drawn after it. */
export function drawCampFence({ context }: Brush, left: number, right: number, y: number): void {
  const image = SIEGE_PICTURES.image("camp");
  if (!image) return;
  const { naturalHeight: h } = image;
  for (let x = Math.floor(left / PLAIN_FENCE) * PLAIN_FENCE; x < right; x += PLAIN_FENCE)
    context.drawImage(image, 0, 0, PLAIN_FENCE, h, x, y, PLAIN_FENCE, h);
}

/** Whether a tree can't stand here because of the camp. `below` counts from the camp's upper edge. */
export function isCampGround(below: number): boolean {
  return below > -FREE_ABOVE && below < FREE_BELOW;
}
