// Paints one frame of a figure: light along the edges of its parts, a dark line where one part covers another, an
// outline round the whole, and what flies around it.
import { Picture } from "../../pictures/kit/picture";
import { type Cells, lookAtBoxes } from "./cells";
import type { Box, Figure } from "./figure";
import type { Fleck, Pose, View } from "./pose";
import { type Colour, colourOf, RAMPS } from "./ramps";
import { isMirrored, placeBoxes } from "./staging";

type Painted = (Colour | null)[];

const [EDGE, SHADE, FACE] = [0, 1, 2];
const BRIGHTEST = 4;

export function paintFrame(figure: Figure, pose: Pose, view: View): Picture {
  const cells = lookAtBoxes(figure, placeBoxes(figure, pose, view), pose.face ?? "open");
  const painted = joinLonePixels(cells, paintParts(cells, view));
  outline(cells, painted);
  const frame = new Picture(cells.size, cells.size);
  frame.pixels.splice(0, painted.length, ...painted);
  for (const fleck of pose.flecks ?? []) drawFleck(frame, fleck, cells.size - figure.ground, view);
  clearMargin(frame);
  return frame;
}

interface PartSize {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

function partSizes({ size, boxes }: Cells): Map<string, PartSize> {
  const sizes = new Map<string, PartSize>();
  for (const [place, box] of boxes.entries()) {
    if (!box) continue;
    const [x, y] = [place % size, Math.floor(place / size)];
    const part = sizes.get(box.part);
    if (!part) {
      sizes.set(box.part, { left: x, right: x, top: y, bottom: y });
      continue;
    }
    part.left = Math.min(part.left, x);
    part.right = Math.max(part.right, x);
    part.bottom = y;
  }
  return sizes;
}

type Step = readonly [dx: number, dy: number];

/** Directions in which a part that covers its neighbour leaves a dark line: below it, and beside it. */
const COVERED_FROM: readonly Step[] = [
  [0, -1],
  [-1, 0],
  [1, 0],
];

function paintParts(cells: Cells, view: View): Painted {
  const parts = partSizes(cells);
  return cells.boxes.map(
    (box, place) => box && (cells.marked[place] ?? shaded(cells, place, box, parts.get(box.part)!, view)),
  );
}

function shaded(cells: Cells, place: number, box: Box, part: PartSize, view: View): Colour {
  const rise = ([dx, dy]: Step) => riseAt(cells, place, dx, dy);
  const ramp = RAMPS[box.ramp];
  const far = view >= 2 && !!box.far && (view === 2) === box.far > 0;
  const cover = COVERED_FROM.find((step) => rise(step) > 0.6);
  if (cover && rise(cover) > 1.4 && !box.soft && !neighbour(cells, place, ...cover)!.soft) return ramp[EDGE];
  let level = box.flat ? FACE : FACE + lightAt(part, (dx, dy) => rise([dx, dy]) < -0.4);
  if (cells.under[place]) level--;
  if (far) level--;
  if (cover) level = Math.min(cover[1] < 0 ? level - 1 : level, SHADE);
  return ramp[Math.max(far ? EDGE : SHADE, Math.min(BRIGHTEST, level))];
}

/** How far another part beside a pixel is in front of it. When there is none, it counts as infinitely far behind. */
function riseAt(cells: Cells, place: number, dx: number, dy: number): number {
  const beside = neighbour(cells, place, dx, dy);
  if (!beside) return Number.NEGATIVE_INFINITY;
  if (beside.part === cells.boxes[place]!.part) return 0;
  return cells.depths[place + dy * cells.size + dx] - cells.depths[place];
}

function neighbour({ size, boxes }: Cells, place: number, dx: number, dy: number): Box | null {
  const x = (place % size) + dx;
  return x < 0 || x >= size ? null : (boxes[place + dy * size + dx] ?? null);
}

/** -1 for a pixel in shade, 1 for one in the light. Light comes from the upper left, and is two pixels wide on large
 * parts. */
function lightAt(part: PartSize, open: (dx: number, dy: number) => boolean): -1 | 0 | 1 {
  const width = part.right - part.left + 1;
  const height = part.bottom - part.top + 1;
  if (width <= 2 || height <= 2) return width === 2 && open(1, 0) ? -1 : 0;
  const wide = width >= 9 && height >= 7;
  if (open(1, 0) || open(0, 1)) return -1;
  if (wide && (open(2, 0) || open(1, 1) || open(0, 2))) return -1;
  if (open(-1, 0) || open(0, -1)) return 1;
  return wide && (open(-1, -1) || open(0, -2)) ? 1 : 0;
}

function joinLonePixels({ size, marked }: Cells, painted: Painted): Painted {
  return painted.map((colour, place) => {
    const x = place % size;
    const atBorder = x === 0 || x === size - 1 || place < size || place >= size * (size - 1);
    if (!colour || marked[place] || atBorder) return colour;
    const [left, right, above, below] = [-1, 1, -size, size].map((step) => painted[place + step]);
    if (!left && !right && !above && !below) return null;
    const alone = left !== colour && right !== colour && above !== colour && below !== colour;
    return alone && left && left === right && (left === above || left === below) ? left : colour;
  });
}

/** Draws the outline outside the figure, in the dark colour of the nearest part. */
function outline({ size, boxes, depths }: Cells, painted: Painted): void {
  const solid = painted.map((colour) => colour !== null);
  for (let place = 0; place < painted.length; place++) {
    if (solid[place]) continue;
    const x = place % size;
    let nearest = -1;
    const look = (other: number) => {
      if (solid[other] && (nearest < 0 || depths[other] > depths[nearest])) nearest = other;
    };
    look(place + size);
    if (x < size - 1) look(place + 1);
    if (x > 0) look(place - 1);
    look(place - size);
    if (nearest >= 0) painted[place] = RAMPS[boxes[nearest]!.ramp][EDGE];
  }
}

function drawFleck(frame: Picture, fleck: Fleck, ground: number, view: View): void {
  const { x, y, tone, width = 1, height = 1, behind = false } = fleck;
  const middle = frame.width / 2;
  for (let row = 0; row < height; row++) {
    for (let column = 0; column < width; column++) {
      const left = Math.round(isMirrored(view) ? middle - 1 - x - column : middle + x + column);
      const top = Math.round(ground - 1 - y - row);
      if (!behind || !frame.get(left, top)) frame.set(left, top, colourOf(tone));
    }
  }
}

/** Keeps the frame's edge transparent. Otherwise the line that the game draws round the figure would include pixels of
 * the next frame. */
function clearMargin(frame: Picture): void {
  const last = frame.width - 1;
  frame.fill(0, 0, frame.width, 1, null);
  frame.fill(0, last, frame.width, 1, null);
  frame.fill(0, 0, 1, frame.height, null);
  frame.fill(last, 0, 1, frame.height, null);
}
