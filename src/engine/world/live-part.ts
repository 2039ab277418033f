// The part of a buffer that is in use: all that an upload sends to the graphics card.
import type { BufferAttribute } from "three";

interface Part {
  start: number;
  count: number;
}

/**
 * Takes the place of the attribute's own list of parts. That one is sorted and emptied with every upload, and
 * leaves garbage each time; this one holds a single part for good.
 */
export class LivePart extends Array<Part> {
  private readonly part: Part = { start: 0, count: 0 };

  constructor(private readonly attribute: BufferAttribute) {
    super();
    this.push(this.part);
    attribute.updateRanges = this;
    attribute.clearUpdateRanges = () => {};
  }

  /** Counts items: vertices or instances. */
  upload(first: number, count: number): void {
    const { itemSize } = this.attribute;
    this.part.start = first * itemSize;
    this.part.count = count * itemSize;
    this.attribute.needsUpdate = true;
  }

  override sort(): this {
    return this;
  }
}
