// Puts a posed figure before the camera: it gives each joint a matrix in the picture's space (x to the right, y up
// from the ground, z towards the camera).
import type { Box, Figure } from "./figure";
import type { Pose, View } from "./pose";
import { halfExtent, jointMatrix, type Matrix, moved, times, transformed } from "./space";

const VIEWS: readonly Matrix[] = [
  [1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0],
  [-1, 0, 0, 0, 1, 0, 0, 0, -1, 0, 0, 0],
  [0, 0, 1, 0, 1, 0, -1, 0, 0, 0, 0, 0],
  [0, 0, -1, 0, 1, 0, 1, 0, 0, 0, 0, 0],
];

export interface PlacedBox {
  readonly box: Box;
  readonly matrix: Matrix;
}

/** Whether the picture's right is the figure's left. */
export function isMirrored(view: View): boolean {
  return view === 1 || view === 3;
}

export function placeBoxes(figure: Figure, pose: Pose, view: View): PlacedBox[] {
  const matrices: Matrix[] = [];
  const hidden: boolean[] = [];
  for (const [i, { name, parent, at }] of figure.joints.entries()) {
    const joint = pose.joints[name] ?? {};
    const outside = parent < 0 ? times(rolled(pose, view), VIEWS[view]) : matrices[parent];
    matrices[i] = times(outside, jointMatrix(joint, at));
    hidden[i] = joint.hide === true || hidden[parent] === true;
  }
  const placed = figure.boxes
    .filter(({ joint }) => !hidden[joint])
    .map((box) => ({ box, matrix: matrices[box.joint] }));
  return pose.rest === undefined ? placed : laidDown(placed, pose.rest, pose.centre ?? 1);
}

function rolled({ turn = 0, pivot = 0 }: Pose, view: View): Matrix {
  const roll = jointMatrix({ rz: isMirrored(view) ? -turn : turn }, [0, 0, 0]);
  return times(moved(0, pivot, 0), times(roll, moved(0, -pivot, 0)));
}

/** Lays the figure down. Its real outline counts, so that hats and tails never sink into the ground. */
function laidDown(placed: readonly PlacedBox[], rest: number, centre: number): PlacedBox[] {
  let [low, left, right] = [Infinity, Infinity, -Infinity];
  for (const { box, matrix } of placed) {
    const [x, y] = transformed(matrix, box.at);
    const [wide, high] = halfExtent(matrix, box.size);
    low = Math.min(low, y - high);
    left = Math.min(left, x - wide);
    right = Math.max(right, x + wide);
  }
  const aside = -Math.round(((left + right) / 2) * centre);
  const up = rest - Math.round(low);
  return placed.map(({ box, matrix }) => ({ box, matrix: times(moved(aside, up, 0), matrix) }));
}
