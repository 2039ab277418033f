// The way that the hero has taken, as far back as the chain of babies can reach.
import { lengthOf } from "../../../core/maths";

/** Distance between two babies of the chain. */
export const CHAIN_SPACING = 0.62;
/** Distance between two stored points. */
const POINT_GAP = 0.06;
const SPARE_POINTS = 40;

interface Place {
  x: number;
  y: number;
}

export class Trail {
  private readonly xs: Float64Array;
  private readonly ys: Float64Array;
  private newest = 0;
  private count = 0;

  constructor(longestChain: number) {
    const points = Math.ceil(((longestChain + 2) * CHAIN_SPACING) / POINT_GAP) + SPARE_POINTS;
    this.xs = new Float64Array(points);
    this.ys = new Float64Array(points);
  }

  /** Stores where the hero is, unless he has hardly moved. */
  follow({ x, y }: Readonly<Place>): void {
    const { newest, xs, ys } = this;
    if (this.count > 0 && lengthOf(x - xs[newest], y - ys[newest]) < POINT_GAP) return;
    this.newest = (newest + 1) % xs.length;
    xs[this.newest] = x;
    ys[this.newest] = y;
    this.count = Math.min(xs.length, this.count + 1);
  }

  /** Writes into `place` where the hero was so much of the way ago. A shorter trail gives its oldest point. */
  at(distance: number, hero: Readonly<Place>, place: Place): void {
    const { count, newest, xs, ys } = this;
    let { x, y } = hero;
    let rest = distance;
    for (let i = 0; i < count; i++) {
      const point = (newest - i + xs.length) % xs.length;
      const dx = xs[point] - x;
      const dy = ys[point] - y;
      const length = lengthOf(dx, dy);
      if (length >= rest && length > 0) {
        place.x = x + (dx * rest) / length;
        place.y = y + (dy * rest) / length;
        return;
      }
      rest -= length;
      x += dx;
      y += dy;
    }
    place.x = x;
    place.y = y;
  }

  clear(): void {
    this.count = 0;
  }
}
