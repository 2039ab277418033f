// The rats' camp: its tents stand below board or map, and its fence goes on to the window's edges.
import type { Brush } from "./brush";
import { SIEGE_PICTURES } from "./pictures";

/** Of the picture: fence without tents, in whole palings. */
const PLAIN_FENCE = 72;
/** Room for a tree's foot above it, and for its crown below. */
const FREE_ABOVE = 8;
const FREE_BELOW = 34;

/** From edge to edge; the camp itself is drawn over it. */
export function drawCampFence({ context }: Brush, left: number, right: number, y: number): void {
  const image = SIEGE_PICTURES.image("camp");
  if (!image) return;
  const { naturalHeight: h } = image;
  for (let x = Math.floor(left / PLAIN_FENCE) * PLAIN_FENCE; x < right; x += PLAIN_FENCE)
    context.drawImage(image, 0, 0, PLAIN_FENCE, h, x, y, PLAIN_FENCE, h);
}

/** `below` the camp's upper edge. */
export function isCampGround(below: number): boolean {
  return below > -FREE_ABOVE && below < FREE_BELOW;
}
