// Palms: a bent trunk of flaring rings, and narrow leaves with a spine. Broad leaves would melt into one blob.
import { lerp, TAU } from "../../../src/engine/core/maths";
import { Modeller, type Point, point } from "../kit/modeller";
import { pole, turned } from "../kit/solids";

export interface Palm {
  seed: number;
  height: number;
  /** How far the top leans over. */
  leanX: number;
  leanZ: number;
  /**
   * The trunk narrows from this to 58% of it at the top. The foot is widened by a further 35%.
   */
  radius: number;
  rings: number;
  leaves: number;
  /**
   * Low leaves have this length and high ones 90% of it, each varied by up to 8%.
   */
  leafLength: number;
  nuts: number;
}

export const PALMS = {
  detailedLong: {
    seed: 61,
    height: 3.3,
    leanX: 1.1,
    leanZ: 0.12,
    radius: 0.2,
    rings: 6,
    leaves: 9,
    leafLength: 1.55,
    nuts: 3,
  },
  detailedShort: {
    seed: 67,
    height: 1.9,
    leanX: -0.45,
    leanZ: 0.2,
    radius: 0.22,
    rings: 4,
    leaves: 9,
    leafLength: 1.45,
    nuts: 3,
  },
} satisfies Record<string, Palm>;

export function buildPalm(palm: Palm): Modeller {
  const m = new Modeller(palm.seed);
  const { height, leanX, leanZ, radius, rings, leaves, leafLength, nuts } = palm;
  const trunk = Array.from({ length: rings + 1 }, (_, i) => {
    const t = i / rings;
    // The lean in x starts at zero slope, so the trunk leaves the ground upright, and it reaches
    // leanX exactly at the top. Halfway it is 0.25 * 1.3 = 0.325 of leanX, about 0.36 for
    // detailedLong.
    return point(leanX * t * t * (1.6 - 0.6 * t), height * t, leanZ * Math.sin(t * 2));
  });
  const radiusAt = (i: number) => lerp(radius, radius * 0.58, i / rings) * (i === 0 ? 1.35 : 1);
  for (let i = 0; i < rings; i++) {
    // Each ring ends 16% wider than the trunk there, and the next starts 14% narrower. This step
    // at every joint makes the rings visible.
    const flare = [radiusAt(i) * 0.86, radiusAt(i + 1) * 1.16];
    pole(m, [trunk[i]!, trunk[i + 1]!], flare, i % 2 ? "wood3" : "wood2", {
      sides: 6,
      ends: i % 2 ? "wood4" : "wood3",
    });
  }
  const top = trunk[rings]!;
  for (let i = 0; i < nuts; i++) {
    const angle = (i / nuts) * TAU + 0.4;
    const r = 0.16 * leafLength;
    // A nut is 0.22 high, so this offset brings its upper end level with the top of the trunk.
    m.at({ x: top.x + Math.cos(angle) * r, y: top.y - 0.22, z: top.z + Math.sin(angle) * r }, () =>
      turned(
        m,
        5,
        [
          [0.03, 0, "wood1"],
          [0.115, 0.11, "wood1"],
          [0.03, 0.22, "wood1"],
        ],
        { hidden: "top" },
      ),
    );
  }
  for (let i = 0; i < leaves; i++) {
    // Nine leaves are about 0.7 radians apart. Two neighbours can come closer by 0.24 at most, so
    // they never change places.
    const angle = (i / leaves) * TAU + m.between(-0.12, 0.12);
    buildLeaf(m, top, angle, leafLength * m.between(0.92, 1.08) * (i % 2 ? 1 : 0.9), i % 2 === 0);
  }
  return m;
}

/** Half widths of a leaf from stalk to tip, as shares of its length. */
const LEAF = [0.07, 0.22, 0.27, 0.2, 0];

/** High and low leaves take turns, so that their rims can be told apart. */
function buildLeaf(m: Modeller, top: Point, angle: number, length: number, high: boolean): void {
  const out = point(Math.cos(angle), 0, Math.sin(angle));
  const aside = point(-out.z, 0, out.x);
  const last = LEAF.length - 1;
  const spine = LEAF.map((_, i) => {
    const t = i / last;
    // The sine lifts the leaf and the cube pulls its end down. A high leaf is about 0.42 of its
    // length above the stalk at the middle and 0.17 below it at the tip. A low leaf ends about
    // 0.51 below.
    const rise = (high ? 0.42 : 0.18) * Math.sin(t * 2.4) * 1.25 - 0.52 * t ** 3 - (high ? 0 : 0.14 * t);
    return top
      .clone()
      .addScaledVector(out, length * t * (1 - 0.16 * t * t))
      .add(point(0, length * rise, 0));
  });
  for (const side of [1, -1]) {
    const paints = high ? (["grass2", "grass3"] as const) : (["grass1", "grass2"] as const);
    const edge = (i: number, share: number) => {
      const width = LEAF[i]! * length * share;
      // The rim lies half a width lower than the spine, so the two halves slope away from it like
      // a roof.
      return spine[i]!.clone()
        .addScaledVector(aside, side * width)
        .add(point(0, -width * 0.5, 0));
    };
    for (let i = 0; i < last; i++) {
      // Drawn once for each part, so that its feather and rim get the same shade.
      const paint = m.vary(paints[side > 0 ? 0 : 1], 0.05);
      const [a, b] = [spine[i]!, spine[i + 1]!];
      // The rim is cut into feathers that sweep toward the tip.
      const sweep = b.clone().sub(a).multiplyScalar(0.45);
      const inner = edge(i, i ? 0.62 : 1);
      const feather = [a, b, inner];
      const rim = [b, edge(i + 1, 1).add(sweep), inner];
      // The last width is 0, so the final part is a single triangle that ends on the spine and
      // needs no rim piece.
      for (const ring of i + 1 < last ? [feather, rim] : [feather]) {
        m.face(ring, paint, point(0, 1, 0));
        m.face(
          ring.map((corner) => corner.clone().add(point(0, -0.02, 0))),
          "grass1",
          point(0, -1, 0),
        );
      }
    }
  }
}
