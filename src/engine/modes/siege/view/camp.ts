// The rats' camp: its tents stand below board or map, and its fence goes on to the window's edges.
import type { Brush } from "./brush";
import { SIEGE_PICTURES } from "./pictures";

/** So many columns of the picture show the fence without tents. They end with a whole paling. */
const PLAIN_FENCE = 72;
/** Trees keep this far from the camp: above it their foot has to fit, below it their crown. */
const FREE_ABOVE = 8;
const FREE_BELOW = 34;

/** Draws the fence from one edge to the other. The camp is drawn over it afterwards. */
export function drawCampFence({ context }: Brush, left: number, right: number, y: number): void {
  const image = SIEGE_PICTURES.image("camp");
  if (!image) return;
  const { naturalHeight: h } = image;
  for (let x = Math.floor(left / PLAIN_FENCE) * PLAIN_FENCE; x < right; x += PLAIN_FENCE)
    context.drawImage(image, 0, 0, PLAIN_FENCE, h, x, y, PLAIN_FENCE, h);
}

/** Whether this place is so close to the camp that no tree may stand there. `below` counts from the camp's upper
 * edge. */
export function isCampGround(below: number): boolean {
  return below > -FREE_ABOVE && below < FREE_BELOW;
}
