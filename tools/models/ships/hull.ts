// Builds hulls. A hull is a list of stations from stern to bow, and everything on it is a strip between two lines
// along it.
import { clamp, lerp } from "../../../src/engine/core/maths";
import { type Modeller, type Point, point } from "../kit/modeller";
import type { Paint } from "../kit/paint";
import { skin } from "../kit/solids";

/** Half widths of the hull at one z: at the water, at the belt and at the rail, and the height of the rail. */
export type Station = readonly [z: number, water: number, belt: number, rail: number, height: number];

/** A line along both sides of the hull: its height, and how far it stands out from the hull's skin. */
export interface Line {
  height: (z: number) => number;
  out: number;
}

export const line = (height: number | ((z: number) => number), out = 0): Line => ({
  height: typeof height === "number" ? () => height : height,
  out,
});

const FACING = {
  out: (side: number) => point(side, 0.01, 0),
  in: (side: number) => point(-side, 0.01, 0),
  up: () => point(0, 1, 0),
  down: () => point(0, -1, 0),
};

/** Height of the belt, as a share of the rail's height. */
const BELT = 0.55;
/** How much the sides lean inwards above the rail. */
const LEAN = 0.12;

export class Hull {
  readonly stern: number;
  readonly bow: number;

  constructor(
    private readonly m: Modeller,
    private readonly stations: readonly Station[],
    /** How far bow and stern reach out for each unit of height. */
    private readonly rake: { bow: number; stern: number },
  ) {
    this.stern = stations[0][0];
    this.bow = stations.at(-1)![0];
  }

  /** Height of the rail. */
  rail = (z: number): number => smooth(this.stations, 4, z);

  /** The line at a share of the rail's height. */
  share(part: number, out = 0): Line {
    return line((z) => this.rail(z) * part, out);
  }

  halfWidth(z: number, height: number): number {
    const water = smooth(this.stations, 1, z);
    const belt = smooth(this.stations, 2, z);
    const top = smooth(this.stations, 3, z);
    const rail = this.rail(z);
    const t = Math.max(0, height / rail);
    if (t > 1) return Math.max(0, top - (t - 1) * rail * LEAN);
    const curved =
      (water * (t - BELT) * (t - 1)) / BELT +
      (belt * t * (t - 1)) / (BELT * (BELT - 1)) +
      (top * t * (t - BELT)) / (1 - BELT);
    return Math.max(0, curved);
  }

  /** The real z of a station at a height, since both ends of the hull lean. */
  zAt(z: number, height: number): number {
    const length = this.stern - this.bow;
    const towardBow = smoothstep(this.bow + length * 0.35, this.bow, z);
    const towardStern = smoothstep(this.stern - length * 0.3, this.stern, z);
    return z + height * (this.rake.stern * towardStern - this.rake.bow * towardBow);
  }

  at(z: number, height: number, side: number, out = 0): Point {
    const width = this.halfWidth(z, height);
    // Near the bow, where the sides meet, parts stand out less.
    const reach = out > 0 ? out * clamp(width / 0.35, 0, 1) : out;
    return point(side * Math.max(0, width + reach), height, this.zAt(z, height));
  }

  /** Faces between two lines, on both sides of the ship. */
  strip(
    stations: readonly number[],
    from: Line,
    to: Line,
    facing: keyof typeof FACING,
    paint: Paint | ((length: number) => Paint),
  ): void {
    const paintOf = typeof paint === "function" ? paint : () => paint;
    for (const side of [1, -1]) {
      for (let i = 0; i < stations.length - 1; i++) {
        const [a, b] = [stations[i], stations[i + 1]];
        const corner = (z: number, { height, out }: Line) => this.at(z, height(z), side, out);
        const ring = [corner(a, from), corner(b, from), corner(b, to), corner(a, to)];
        this.m.face(ring, paintOf(i), FACING[facing](side));
      }
    }
  }

  /** Overlapping planks, from the lowest to the highest. */
  planks(stations: readonly number[], from: number, to: number, paints: readonly Paint[], step = 0.04): void {
    paints.forEach((paint, j) => {
      const low = lerp(from, to, j / paints.length);
      const high = lerp(from, to, (j + 1) / paints.length);
      this.strip(stations, this.share(low, step), this.share(high), "out", () => this.m.vary(paint, 0.035));
      this.strip(stations, this.share(low, step), this.share(low, -0.01), "down", paint);
    });
  }

  /** A bar along the hull with a sloping top, which reaches from the line `from` up by `height`. */
  belt(stations: readonly number[], from: Line, height: number, side: Paint, top: Paint): void {
    const { out } = from;
    const upper = line((z) => from.height(z) + height, out);
    const back = line((z) => upper.height(z) + out * 1.2 + 0.03, -0.01);
    this.strip(stations, from, upper, "out", side);
    this.strip(stations, upper, back, "up", top);
    this.strip(stations, from, line(from.height, -0.02), "down", side);
  }

  /** The rail on top of a side. It is flat, so that it looks like a light edge from above. Forward of `ridgeFrom` it
   * has a steep ridge, on which nobody can stand. */
  handrail(
    stations: readonly number[],
    under: (z: number) => number,
    { height, out, inside }: { height: number; out: number; inside: number },
    [edge, top]: readonly [Paint, Paint],
    ridgeFrom: number,
  ): void {
    const ridge = (out + inside) * 0.56;
    for (const side of [1, -1]) {
      const rings = stations.map((z) => {
        const low = under(z);
        const high = low + height;
        const ring = [
          this.at(z, low, side, out),
          this.at(z, low, side, -inside),
          this.at(z, high, side, -inside),
          this.at(z, high + (z < ridgeFrom ? ridge : 0), side, (out - inside) / 2),
          this.at(z, high, side, out),
        ];
        return side > 0 ? ring : ring.reverse();
      });
      // Sides 2 and 3 are the two halves of the top. In reverse order they are 0 and 1 of the ring's five sides.
      const isTop = (corner: number) =>
        side > 0 ? corner === 2 || corner === 3 : corner === 0 || corner === 1;
      skin(this.m, rings, (_, corner) => (isTop(corner) ? top : edge));
    }
  }

  /** Deck planks that follow the taper of the hull. */
  deck(
    stations: readonly number[],
    height: number | ((z: number) => number),
    inset: number,
    planks: number,
    paint: (plank: number) => Paint,
  ): void {
    const heightAt = typeof height === "number" ? () => height : height;
    const corner = (z: number, across: number) => {
      const y = heightAt(z);
      return point(across * Math.max(0, this.halfWidth(z, y) - inset), y, this.zAt(z, y));
    };
    for (let i = 0; i < stations.length - 1; i++) {
      const [a, b] = [stations[i], stations[i + 1]];
      for (let j = 0; j < planks; j++) {
        const left = -1 + (2 * j) / planks;
        const right = left + 2 / planks;
        const ring = [corner(a, left), corner(a, right), corner(b, right), corner(b, left)];
        this.m.face(ring, paint(j), point(0, 1, 0));
      }
    }
  }

  /** A wall across the ship, in rows of one paint each, seen from the stern (1) or from the bow (-1). */
  wall(z: number, from: number, to: number, facing: 1 | -1, inset: number, paints: readonly Paint[]): void {
    paints.forEach((paint, row) => {
      const heights = [row, row + 1].map((r) => lerp(from, to, r / paints.length));
      const [[left, right], [upLeft, upRight]] = heights.map((y) =>
        [-1, 1].map((side) => this.at(z, y, side, -inset)),
      ) as [[Point, Point], [Point, Point]];
      this.m.face([left, right, upRight, upLeft], paint, point(0, 0, facing));
    });
  }
}

function smoothstep(from: number, to: number, value: number): number {
  const t = clamp((value - from) / (to - from), 0, 1);
  return t * t * (3 - 2 * t);
}

/** One column of the stations as a smooth curve over z that never swings beyond its points. */
function smooth(stations: readonly Station[], column: 1 | 2 | 3 | 4, z: number): number {
  const last = stations.length - 1;
  const at = clamp(z, stations[last][0], stations[0][0]);
  let i = 0;
  while (i < last - 1 && at < stations[i + 1][0]) i++;
  const [from, to] = [stations[i], stations[i + 1]];
  const width = to[0] - from[0];
  const rise = (to[column] - from[column]) / width;
  const slope = (a: Station, b: Station) => {
    const wanted = (b[column] - a[column]) / (b[0] - a[0]);
    if (rise === 0 || wanted / rise < 0) return 0;
    return Math.abs(wanted) > 3 * Math.abs(rise) ? 3 * rise : wanted;
  };
  const start = slope(stations[Math.max(0, i - 1)], to);
  const end = slope(from, stations[Math.min(last, i + 2)]);
  const t = (at - from[0]) / width;
  return (
    (2 * t ** 3 - 3 * t ** 2 + 1) * from[column] +
    (t ** 3 - 2 * t ** 2 + t) * width * start +
    (-2 * t ** 3 + 3 * t ** 2) * to[column] +
    (t ** 3 - t ** 2) * width * end
  );
}
