// Writes pictures as small indexed PNG files. The same picture always gives the same bytes.
import { constants, crc32, deflateSync } from "node:zlib";
import { type Ink, inkHex } from "./ink";
import type { Picture } from "./picture";

const SIGNATURE = Buffer.from([0x89, 0x50, 0x4e, 0x47, 0x0d, 0x0a, 0x1a, 0x0a]);
const INDEXED_COLOR = 3;

/** Returns the file's bytes. `strategy` tells zlib how to pack. The default gives the same bytes with every version of
 * zlib. */
export function encodePng(picture: Picture, strategy: number = constants.Z_RLE): Buffer {
  // The transparent colour comes first, since transparency needs only one byte then.
  const clear = picture.pixels.includes(null) ? [null] : [];
  const inks = [...clear, ...new Set(picture.pixels.filter((ink): ink is Ink => ink !== null))];
  const depth = [1, 2, 4, 8].find((bits) => inks.length <= 1 << bits);
  if (!depth) throw new Error(`A picture has room for 256 inks, not for ${inks.length}.`);

  const header = Buffer.alloc(13);
  header.writeUInt32BE(picture.width, 0);
  header.writeUInt32BE(picture.height, 4);
  header.set([depth, INDEXED_COLOR], 8);
  const colors = Buffer.concat(inks.map((ink) => Buffer.from(ink ? inkHex(ink).slice(1) : "000000", "hex")));
  return pngFile([
    ["IHDR", header],
    ["PLTE", colors],
    ...(clear.length ? ([["tRNS", Buffer.from([0])]] as const) : []),
    ["IDAT", deflateSync(packRows(picture, inks, depth), { level: 9, strategy })],
  ]);
}

/** A complete file made of these parts, for pictures that need other colours than the palette's. */
export function pngFile(parts: readonly (readonly [type: string, data: Buffer])[]): Buffer {
  const chunks = [...parts, ["IEND", Buffer.alloc(0)] as const].map(([type, data]) => chunk(type, data));
  return Buffer.concat([SIGNATURE, ...chunks]);
}

/** Packs several pixels into each byte. Each row begins with a byte that means "no filter". */
function packRows({ width, height, pixels }: Picture, inks: readonly (Ink | null)[], depth: number): Buffer {
  const rowLength = 1 + Math.ceil((width * depth) / 8);
  const rows = Buffer.alloc(rowLength * height);
  const places = new Map(inks.map((ink, place) => [ink, place]));
  pixels.forEach((ink, i) => {
    const bit = (i % width) * depth;
    const byte = Math.floor(i / width) * rowLength + 1 + (bit >> 3);
    rows[byte] |= places.get(ink)! << (8 - depth - (bit & 7));
  });
  return rows;
}

function chunk(type: string, data: Buffer): Buffer {
  const body = Buffer.concat([Buffer.from(type, "latin1"), data]);
  const frame = Buffer.alloc(body.length + 8);
  frame.writeUInt32BE(data.length, 0);
  frame.set(body, 4);
  frame.writeUInt32BE(crc32(body), body.length + 4);
  return frame;
}
