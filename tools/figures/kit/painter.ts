// Paints one frame of a figure: light along the edges of its parts, a dark line where one part covers another, an
// outline round the whole, and what flies around it.
import { Picture } from "../../pictures/kit/picture";
import { type Cells, lookAtBoxes } from "./cells";
import type { Figure } from "./figure";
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

function paintParts(cells: Cells, view: View): Painted {
  const { size, boxes, depths, marked, under } = cells;
  const parts = partSizes(cells);
  const inside = (x: number, y: number) => (x < 0 || y < 0 || x >= size || y >= size ? -1 : y * size + x);

  return boxes.map((box, place) => {
    if (!box) return null;
    const x = place % size;
    const y = Math.floor(place / size);
    /** Nothing lies there, or something clearly behind. */
    const open = (dx: number, dy: number) => {
      const other = inside(x + dx, y + dy);
      const beside = boxes[other];
      return !beside || (beside.part !== box.part && depths[other] < depths[place] - 0.4);
    };
    /** Another part lies before this one there. */
    const coveredFrom = (dx: number, dy: number) => {
      const other = inside(x + dx, y + dy);
      const beside = boxes[other];
      return !!beside && beside.part !== box.part && depths[other] > depths[place] + 0.6;
    };

    const ramp = RAMPS[box.ramp];
    const far = view >= 2 && !!box.far && (view === 2) === box.far > 0;
    const covers = [
      [0, -1],
      [-1, 0],
      [1, 0],
    ].find(([dx, dy]) => coveredFrom(dx, dy));
    const mark = marked[place];
    if (mark) return mark;
    if (covers && !box.soft) {
      const other = inside(x + covers[0], y + covers[1]);
      if (!boxes[other]!.soft && depths[other] - depths[place] > 1.4) return ramp[EDGE];
    }
    let level = box.flat ? FACE : FACE + lightAt(parts.get(box.part)!, open);
    if (under[place]) level--;
    if (far) level--;
    if (covers) level = Math.min(covers[1] < 0 ? level - 1 : level, SHADE);
    return ramp[Math.max(far ? EDGE : SHADE, Math.min(BRIGHTEST, level))];
  });
}

/** -1 in shade, 1 in the light. It comes from the upper left and is two pixels wide on large parts. */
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

/** It lies outside the figure, in the dark tone of the nearest thing that it surrounds. */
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

/** A line that the game draws round the figure would pick up what touches it in the next frame. */
function clearMargin(frame: Picture): void {
  const last = frame.width - 1;
  frame.fill(0, 0, frame.width, 1, null);
  frame.fill(0, last, frame.width, 1, null);
  frame.fill(0, 0, 1, frame.height, null);
  frame.fill(last, 0, 1, frame.height, null);
}
