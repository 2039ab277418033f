// Reads the pictures that these tools write: indexed, with unfiltered rows.
import { inflateSync } from "node:zlib";
import type { Ink } from "../pictures/kit/ink";
import { Picture } from "../pictures/kit/picture";

const SIGNATURE_LENGTH = 8;

function chunks(file: Buffer): Map<string, Buffer> {
  const found = new Map<string, Buffer>();
  for (let at = SIGNATURE_LENGTH; at < file.length; ) {
    const length = file.readUInt32BE(at);
    found.set(file.toString("latin1", at + 4, at + 8), file.subarray(at + 8, at + 8 + length));
    at += length + 12;
  }
  return found;
}

/** Reads a file. When it has transparency, its first colour is the transparent one. */
export function readPng(file: Buffer): Picture {
  const parts = chunks(file);
  const header = parts.get("IHDR")!;
  const colours = parts.get("PLTE")!;
  const [width, height, depth] = [header.readUInt32BE(0), header.readUInt32BE(4), header[8]];
  const inks = Array.from({ length: colours.length / 3 }, (_, i): Ink | null =>
    i === 0 && parts.has("tRNS") ? null : `#${colours.toString("hex", i * 3, i * 3 + 3)}`,
  );
  const rows = inflateSync(parts.get("IDAT")!);
  const rowLength = 1 + Math.ceil((width * depth) / 8);
  const picture = new Picture(width, height);
  for (let place = 0; place < width * height; place++) {
    const bit = (place % width) * depth;
    const byte = rows[Math.floor(place / width) * rowLength + 1 + (bit >> 3)];
    picture.pixels[place] = inks[(byte >> (8 - depth - (bit & 7))) & ((1 << depth) - 1)];
  }
  return picture;
}
