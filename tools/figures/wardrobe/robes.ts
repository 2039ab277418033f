// Gowns that reach the ground, as rows from the lower edge up.
import type { Row } from "../kit/figure";

export const SMALL_ROBE: readonly Row[] = [
  [14, 12],
  [14, 12],
  [12, 11],
  [12, 10],
  [11, 9],
  [10, 8],
  [10, 8],
  [10, 8],
];

export const ROBE: readonly Row[] = [
  [14, 12],
  [14, 12],
  [13, 11],
  [12, 11],
  [12, 10],
  [11, 9],
  [11, 9],
  [10, 8],
  [10, 8],
  [10, 8],
  [10, 8],
  [8, 7],
];

/** A gown whose width shrinks evenly by almost half. */
export function wideRobe(width: number, height: number): Row[] {
  return Array.from({ length: height }, (_, row) => {
    const across = width - (row / height) * width * 0.45;
    return [Math.round(across), Math.round(across * 0.8)];
  });
}
