// Finds the box on the screen that lies in a direction from another one. Keys and gamepad move over buttons by it.

export type Way = "up" | "down" | "left" | "right";
export type Box = Pick<DOMRect, "left" | "top" | "right" | "bottom">;

/** The distance between the facing edges of two boxes, for each direction. */
const GAPS: Readonly<Record<Way, (from: Box, to: Box) => number>> = {
  up: (from, to) => from.top - to.bottom,
  down: (from, to) => to.top - from.bottom,
  left: (from, to) => from.left - to.right,
  right: (from, to) => to.left - from.right,
};
/** Neighbouring boxes may overlap by this many pixels. */
const OVERLAP = 8;

/** Finds the next box. Up and down lead to the next row, to its main box or else to the one nearest to the column.
 * Left and right stay in the row. */
export function nextBox(from: Box, boxes: readonly Box[], way: Way, column: number, main?: Box): Box | null {
  const gap = (to: Box) => GAPS[way](from, to);
  const ahead = boxes.filter((box) => gap(box) > -OVERLAP);
  const sideways = way === "left" || way === "right";
  const next = least(sideways ? ahead.filter((box) => isBeside(from, box)) : ahead, gap);
  if (!next || sideways) return next;
  const row = ahead.filter((box) => isBeside(next, box));
  const best = least(row, ({ left, right }) => Math.max(left - column, column - right, 0));
  return main && main.top === best?.top ? main : best;
}

function isBeside(a: Box, b: Box): boolean {
  return a.top < b.bottom && b.top < a.bottom;
}

/** Gives the box with the least cost. Of several with the same cost, the first wins. */
function least(boxes: readonly Box[], cost: (box: Box) => number): Box | null {
  let best: Box | null = null;
  for (const box of boxes) if (!best || cost(box) < cost(best)) best = box;
  return best;
}
