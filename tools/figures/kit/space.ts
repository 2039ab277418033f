// Turns and moves points in space. A matrix contains three rows for turning and scaling, and then a move.
import type { JointPose, Triple } from "./figure";

export type Matrix = readonly number[];

export function moved(x: number, y: number, z: number): Matrix {
  return [1, 0, 0, 0, 1, 0, 0, 0, 1, x, y, z];
}

/** The matrix that does first what `b` does, then what `a` does. */
export function times(a: Matrix, b: Matrix): Matrix {
  const product: number[] = [];
  for (let row = 0; row < 3; row++) {
    const [x, y, z] = [a[row * 3], a[row * 3 + 1], a[row * 3 + 2]];
    for (let column = 0; column < 3; column++) {
      product[row * 3 + column] = x * b[column] + y * b[3 + column] + z * b[6 + column];
    }
    product[9 + row] = x * b[9] + y * b[10] + z * b[11] + a[9 + row];
  }
  return product;
}

/** The matrix of a joint at its place, turned about x, then y, then z, and scaled. */
export function jointMatrix(pose: JointPose, [x, y, z]: Triple): Matrix {
  const { rx = 0, ry = 0, rz = 0, sx = 1, sy = 1 } = pose;
  const [cosX, sinX, cosY, sinY] = [Math.cos(rx), Math.sin(rx), Math.cos(ry), Math.sin(ry)];
  const [cosZ, sinZ] = [Math.cos(rz), Math.sin(rz)];
  return [
    cosY * cosZ * sx,
    -cosY * sinZ * sy,
    sinY,
    (cosX * sinZ + sinX * sinY * cosZ) * sx,
    (cosX * cosZ - sinX * sinY * sinZ) * sy,
    -sinX * cosY,
    (sinX * sinZ - cosX * sinY * cosZ) * sx,
    (sinX * cosZ + cosX * sinY * sinZ) * sy,
    cosX * cosY,
    x + (pose.x ?? 0),
    y + (pose.y ?? 0),
    z + (pose.z ?? 0),
  ];
}

export function transformed(m: Matrix, [x, y, z]: Triple): Triple {
  return [
    m[0] * x + m[1] * y + m[2] * z + m[9],
    m[3] * x + m[4] * y + m[5] * z + m[10],
    m[6] * x + m[7] * y + m[8] * z + m[11],
  ];
}

/** Half the room that a box of this size needs along each of the picture's axes. */
export function halfExtent(m: Matrix, [width, height, depth]: Triple): Triple {
  const along = (row: number) =>
    (Math.abs(m[row]) * width + Math.abs(m[row + 1]) * height + Math.abs(m[row + 2]) * depth) / 2;
  return [along(0), along(3), along(6)];
}
