// The used part of a buffer. Only this part is sent to the graphics card.
import type { BufferAttribute } from "three";

interface Part {
  start: number;
  count: number;
}

/** Replaces the attribute's own list of changed parts. The original sorts and empties its list at every upload, which
 * makes garbage. This list keeps one part for good. */
export class UploadRange extends Array<Part> {
  private readonly part: Part = { start: 0, count: 0 };

  constructor(private readonly attribute: BufferAttribute) {
    super();
    this.push(this.part);
    attribute.updateRanges = this;
    attribute.clearUpdateRanges = () => {};
  }

  /** Marks a part for the next upload. `first` and `count` are numbers of items, which are corners or instances. */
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
