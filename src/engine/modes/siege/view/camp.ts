// Draws the rats' camp, and its fence, which runs from one edge of the window to the other.
import type { Brush } from "./brush";
import { SIEGE_CAMP_Y } from "./layout";
import { SIEGE_PICTURES } from "./pictures";

/** The first columns of the camp's picture, up to this one, show only fence. They end with a whole post. */
const PLAIN_FENCE = 72;
/** Trees keep this far from the camp, in logical pixels: above it because of their foot, below it because of their
 * crown. */
const FREE_ABOVE = 8;
const FREE_BELOW = 34;

/** The part of the camp's picture with the fire, down to the picture's foot. */
const FIRE = { x: 153, y: 12, w: 11, h: 10 } as const;
/** How much higher the fire burns where a panel covers the camp's foot. */
const RAISED = 5;

/** Draws the camp below a siege. `isCovered` tells whether a panel covers its foot. */
export function drawCamp({ context }: Brush, isCovered: boolean): void {
  const image = SIEGE_PICTURES.image("camp");
  if (!image) return;
  context.drawImage(image, 0, SIEGE_CAMP_Y);
  const { h, w, x, y } = FIRE;
  if (isCovered) context.drawImage(image, x, y, w, h, x, SIEGE_CAMP_Y + y - RAISED, w, h);
}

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
