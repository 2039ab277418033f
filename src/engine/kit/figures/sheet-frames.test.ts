import { expect, test } from "vitest";
import { type FigureAnim, facingRow, frameAt, sheetAnims } from "./sheet-frames";

const ANIMS = sheetAnims(14, 14);

test.each<[anim: string, seconds: number, column: number]>([
  ["idle", 0, 0],
  ["idle", 0.99, 5],
  ["idle", 1.01, 0],
  ["run", 0, 6],
  ["run", 7.5 / 14, 13],
  ["run", 8.5 / 14, 6],
  ["fight", 5.99 / 14, 19],
  ["fight", 6 / 14, 0],
  ["fight", 6 / 14 + 0.2, 1],
  ["death", 0.74, 28],
  ["death", 60, 28],
  ["nobody drew this", 0.2, 1],
  ["constructor", 0, 0],
])("%s after %f s shows column %i", (anim, seconds, column) => {
  expect(frameAt(ANIMS, anim as FigureAnim, seconds)).toBe(column);
});

test.each<[x: number, z: number, quarterTurns: number, row: number]>([
  [0, 1, 0, 0],
  [0, -1, 0, 1],
  [1, 0, 0, 2],
  [-1, 0, 0, 3],
  [0.7, 0.71, 0, 0],
  [1, 0, 1, 0],
  [0, 1, 1, 3],
  [0, 1, 2, 1],
])("a figure that looks along (%f, %f) shows a camera after %i quarter turns row %i", (x, z, turns, row) => {
  expect(facingRow(x, z, (turns * Math.PI) / 2)).toBe(row);
});
