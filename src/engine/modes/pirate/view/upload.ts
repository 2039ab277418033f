// Sends only the live part of a buffer to the graphics card, without making a new record for it in every frame.
import type { BufferAttribute } from "three";

export interface UploadRange {
  start: number;
  count: number;
}

export function uploadPart(
  attribute: BufferAttribute,
  range: UploadRange,
  start: number,
  count: number,
): void {
  range.start = start;
  range.count = count;
  attribute.updateRanges.length = 0;
  attribute.updateRanges.push(range);
  attribute.needsUpdate = true;
}
