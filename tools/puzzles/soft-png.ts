// Writes pictures with soft edges as PNG files.
import { crc32, deflateSync } from "node:zlib";
import type { SoftPicture } from "./planes";

const SIGNATURE = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
const COLOR_AND_OPACITY = 6;
/** Each byte is stored as its difference from the one above it. */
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
      rows[start + 1 + i] = pixels[at]! - (y > 0 ? pixels[at - length]! : 0);
    }
  }
  return Buffer.concat([
    SIGNATURE,
    chunk("IHDR", header),
    chunk("IDAT", deflateSync(rows, { level: 9 })),
    chunk("IEND", Buffer.alloc(0)),
  ]);
}

function chunk(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type, "latin1"), data]);
  const frame = Buffer.alloc(body.length + 8);
  frame.writeUInt32BE(data.length, 0);
  frame.set(body, 4);
  frame.writeUInt32BE(crc32(body), body.length + 4);
  return frame;
}
