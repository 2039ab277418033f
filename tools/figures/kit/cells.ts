// Finds out what each pixel of a frame shows: it sends a ray through the pixel's middle and notes the first box that
// it hits.
import type { Box, Face, Figure, Mark, Side } from "./figure";
import { type Colour, colourOf } from "./ramps";
import { halfExtent, type Matrix, transformed } from "./space";
import type { PlacedBox } from "./staging";

/** What a frame shows, pixel by pixel. */
export interface Cells {
  readonly size: number;
  readonly boxes: (Box | null)[];
  /** Distance of each pixel's box towards the camera. */
  readonly depths: Float32Array;
  /** Colour of the mark at each pixel, which no light changes. */
  readonly marked: (Colour | null)[];
  /** Whether the pixel shows a box from below. */
  readonly under: boolean[];
}

/** The sides by axis and end: for x, y and z, the far end first. */
const SIDES: readonly (Side | null)[] = ["right", "left", null, null, "front", "back"];
const UPRIGHT_AXIS = 1;
/** A pixel's middle that is exactly on an edge would belong to two boxes. This small distance decides for one. */
const NUDGE = 0.001;

export function lookAtBoxes(figure: Figure, placed: readonly PlacedBox[], face: Face): Cells {
  const size = figure.frame;
  const cells: Cells = {
    size,
    boxes: Array<Box | null>(size * size).fill(null),
    depths: new Float32Array(size * size).fill(-1e9),
    marked: Array<Colour | null>(size * size).fill(null),
    under: Array<boolean>(size * size).fill(false),
  };
  for (const { box, matrix } of placed) {
    const marks = figure.marks.filter(
      ({ joint, part, when }) =>
        joint === box.joint && part === box.part && (when === undefined || when.includes(face)),
    );
    drawBox(cells, size - figure.ground, box, matrix, marks);
  }
  return cells;
}

/** Draws a box. Nothing shows below the row `ground`. */
function drawBox(cells: Cells, ground: number, box: Box, m: Matrix, marks: readonly Mark[]): void {
  const { size } = cells;
  const [x, y, z] = transformed(m, box.at);
  const [wide, high] = halfExtent(m, box.size);
  const left = Math.max(0, Math.floor(size / 2 + x - wide));
  const right = Math.min(size - 1, Math.ceil(size / 2 + x + wide));
  const top = Math.max(0, Math.floor(ground - y - high));
  const bottom = Math.min(ground - 1, Math.ceil(ground - y + high));
  const ray = new BoxRay(box, m);
  for (let row = top; row <= bottom; row++) {
    for (let column = left; column <= right; column++) {
      const across = column + 0.5 - size / 2 - x - NUDGE;
      const up = ground - (row + 0.5) - y + NUDGE;
      if (!ray.meets(across, up)) continue;
      const place = row * size + column;
      const depth = z + ray.near;
      if (depth <= cells.depths[place] + 0.01) continue;
      cells.depths[place] = depth;
      cells.boxes[place] = box;
      cells.under[place] = ray.axis === UPRIGHT_AXIS && ray.atFarEnd !== m[7] >= 0;
      cells.marked[place] = marks.length > 0 ? markAt(ray, marks) : null;
    }
  }
}

/** A ray towards the camera, in the box's own space. */
class BoxRay {
  /** Distance along the ray at which the box begins. */
  near = 0;
  /** The axis to which the hit side is at right angles, and below, whether it is the far or the near end. */
  axis = 0;
  atFarEnd = true;
  private readonly half: readonly number[];
  private readonly direction: readonly number[];
  /** How a step to the right, and below, a step up in the picture change the place in the box's space. */
  private readonly perAcross: readonly number[];
  private readonly perUp: readonly number[];
  private readonly start = [0, 0, 0];

  constructor(
    private readonly box: Box,
    m: Matrix,
  ) {
    this.half = box.size.map((length) => length / 2);
    // Columns are at right angles, so the inverse is the transpose over their squared lengths.
    const squares = [0, 1, 2].map((i) => m[i] ** 2 + m[3 + i] ** 2 + m[6 + i] ** 2);
    this.direction = squares.map((square, i) => m[6 + i] / square);
    this.perAcross = squares.map((square, i) => m[i] / square);
    this.perUp = squares.map((square, i) => m[3 + i] / square);
  }

  meets(across: number, up: number): boolean {
    const { half, direction, start } = this;
    let far = -1e9;
    this.near = 1e9;
    for (let axis = 0; axis < 3; axis++) {
      start[axis] = this.perAcross[axis] * across + this.perUp[axis] * up;
      if (Math.abs(direction[axis]) < 1e-6) {
        if (Math.abs(start[axis]) > half[axis]) return false;
        continue;
      }
      const farEnd = (half[axis] - start[axis]) / direction[axis];
      const nearEnd = (-half[axis] - start[axis]) / direction[axis];
      const out = Math.max(farEnd, nearEnd);
      if (out < this.near) {
        this.near = out;
        this.axis = axis;
        this.atFarEnd = farEnd > nearEnd;
      }
      far = Math.max(far, Math.min(farEnd, nearEnd));
    }
    return this.near >= far;
  }

  /** The hit point in the joint's space, along this axis. */
  point(axis: number): number {
    return this.start[axis] + this.near * this.direction[axis] + this.box.at[axis];
  }
}

/** The colour of the mark at the hit point. Later marks cover earlier ones. */
function markAt(ray: BoxRay, marks: readonly Mark[]): Colour | null {
  const side = SIDES[ray.axis * 2 + (ray.atFarEnd ? 0 : 1)];
  let colour: Colour | null = null;
  for (const mark of marks) {
    if (mark.side !== side) continue;
    const letter = mark.rows[Math.floor(mark.y - ray.point(1))]?.[Math.floor(across(ray, side) - mark.x)];
    if (letter && letter !== ".") colour = colourOf(mark.legend[letter]);
  }
  return colour;
}

/** The place of the hit point from left to right, as seen from outside. */
function across(ray: BoxRay, side: Side): number {
  if (side === "front") return ray.point(0);
  if (side === "back") return -ray.point(0);
  return side === "right" ? -ray.point(2) : ray.point(2);
}
