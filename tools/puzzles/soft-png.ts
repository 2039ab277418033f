// Writes pictures with soft edges as PNG files.
import { deflateSync } from "node:zlib";
import { pngFile } from "../pictures/kit/png";
import type { SoftPicture } from "./soft-picture";

const COLOR_AND_OPACITY = 6;
/** Each byte is stored as its difference from the one above it, which this number tells the reader of the file. */
const UP = 2;

export function encodeSoftPng({ size, pixels }: SoftPicture): Buffer {
  const header = Buffer.alloc(13);
  header.writeUInt32BE(size, 0);
  header.writeUInt32BE(size, 4);
  header.set([8, COLOR_AND_OPACITY], 8);
  const length = 4 * size;
  const rows = Buffer.alloc((1 + length) * size);
  for (let y = 0; y < size; y++) {
    const start = y * (1 + length);
    rows[start] = UP;
    for (let i = 0; i < length; i++) {
      const at = y * length + i;
      rows[start + 1 + i] = pixels[at] - (y > 0 ? pixels[at - length] : 0);
    }
  }
  return pngFile([
    ["IHDR", header],
    ["IDAT", deflateSync(rows, { level: 9 })],
  ]);
}
