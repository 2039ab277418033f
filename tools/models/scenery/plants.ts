// Palms and leafy plants: a bent trunk of flaring rings, and narrow leaves with a spine. Broad leaves would melt
// into one blob.
import { lerp, TAU } from "../../../src/engine/core/maths";
import { Modeller, type Point, point } from "../kit/modeller";
import type { Paint } from "../kit/paint";
import { pole, turned } from "../kit/solids";

interface Leaf {
  /**
   * The usual length. The builders vary it for each leaf, by up to 8% on a palm and 10% on the
   * bush.
   */
  length: number;
  /** How high the leaf bends up, and below, how far its end hangs down, as shares of its length. */
  arch: number;
  /**
   * The end lies at about 0.68 * arch - hang, in shares of the length. With 0.52 for both, that is
   * 0.17 below the stalk.
   */
  hang: number;
  /** Half the leaf's width from its stalk to its end, as shares of its length. */
  widths: readonly number[];
  /** Whether the rim is cut into narrow parts that point to the leaf's end. */
  feathered: boolean;
  /** Colours of the leaf's two halves. */
  paints: readonly [dark: Paint, light: Paint];
}

interface Palm {
  seed: number;
  height: number;
  /** How far the top of the trunk is beside its foot. */
  leanX: number;
  leanZ: number;
  radius: number;
  rings: number;
  /**
   * With 0 the loop that places them doesn't run.
   */
  nuts: number;
  leaves: number;
  /** High and low leaves in turn, so that they can be told apart. */
  leaf: readonly [high: Leaf, low: Leaf];
}

/**
 * Five widths give four parts along the leaf. The last width has to be 0, because buildLeaf closes
 * the final part to a point.
 */
const FEATHERED = { widths: [0.07, 0.22, 0.27, 0.2, 0], feathered: true };
/** A leaf with one part less than the usual four. */
const SIMPLE = { widths: [0.07, 0.25, 0.24, 0], feathered: true };
/**
 * The constant tuples keep the exact paint names, which Leaf needs. A low leaf's second colour is
 * a high leaf's first, so the two kinds stay related but distinct.
 */
const DARK = ["grass1", "grass2"] as const;
const LIGHT = ["grass2", "grass3"] as const;

export const PALMS = {
  detailedLong: {
    seed: 61,
    height: 3.3,
    leanX: 1.1,
    leanZ: 0.12,
    radius: 0.2,
    rings: 6,
    nuts: 3,
    leaves: 9,
    leaf: [
      { ...FEATHERED, length: 1.4, arch: 0.52, hang: 0.52, paints: LIGHT },
      { ...FEATHERED, length: 1.55, arch: 0.22, hang: 0.66, paints: DARK },
    ],
  },
  detailedShort: {
    seed: 67,
    height: 1.9,
    leanX: -0.45,
    leanZ: 0.2,
    radius: 0.22,
    rings: 4,
    nuts: 3,
    leaves: 9,
    leaf: [
      { ...FEATHERED, length: 1.3, arch: 0.52, hang: 0.52, paints: LIGHT },
      { ...FEATHERED, length: 1.45, arch: 0.22, hang: 0.66, paints: DARK },
    ],
  },
  long: {
    seed: 73,
    height: 3.5,
    leanX: -0.7,
    leanZ: 0.3,
    radius: 0.17,
    rings: 4,
    nuts: 0,
    leaves: 8,
    leaf: [
      { ...SIMPLE, length: 1.35, arch: 0.55, hang: 0.6, paints: ["turf0", "turf1"] },
      { ...SIMPLE, length: 1.45, arch: 0.2, hang: 0.75, paints: ["grass1", "turf0"] },
    ],
  },
  short: {
    seed: 79,
    height: 1.7,
    leanX: 0.3,
    leanZ: 0.1,
    radius: 0.2,
    rings: 3,
    nuts: 0,
    leaves: 8,
    leaf: [
      { ...SIMPLE, length: 1.25, arch: 0.55, hang: 0.6, paints: ["turf0", "turf1"] },
      { ...SIMPLE, length: 1.35, arch: 0.2, hang: 0.75, paints: ["grass1", "turf0"] },
    ],
  },
} satisfies Record<string, Palm>;

/**
 * Builds the trunk first, then hangs the nuts and leaves on its last point. The angles and lengths
 * of the leaves come from the seeded modeller, so another order of draws gives another palm.
 */
export function buildPalm({ seed, height, leanX, leanZ, radius, rings, nuts, leaves, leaf }: Palm): Modeller {
  const m = new Modeller(seed);
  // One more point than rings, because each ring spans two neighbouring points.
  const trunk = Array.from({ length: rings + 1 }, (_, i) => {
    const t = i / rings;
    // In x the curve is flat at the foot and reaches leanX at the top. In z the sine is past its
    // peak by then, so the top ends at about 0.91 of leanZ.
    return point(leanX * t * t * (1.6 - 0.6 * t), height * t, leanZ * Math.sin(t * 2));
  });
  // Only the foot gets the extra 35%. For detailedLong the radius goes from 0.27 at the foot to
  // 0.116 at the top.
  const radiusAt = (i: number) => lerp(radius, radius * 0.58, i / rings) * (i === 0 ? 1.35 : 1);
  for (let i = 0; i < rings; i++) {
    const flare = [radiusAt(i) * 0.86, radiusAt(i + 1) * 1.16];
    const [bark, rim] = i % 2 ? (["wood3", "wood4"] as const) : (["wood2", "wood3"] as const);
    pole(m, [trunk[i], trunk[i + 1]], flare, bark, { sides: 6, ends: rim });
  }
  const top = trunk[rings];
  for (let i = 0; i < nuts; i++) {
    const angle = (i / nuts) * TAU + 0.4;
    // The nuts sit in a circle of 0.24 round the top. The drop of 0.22 is the height of a nut in
    // buildNut, so the two numbers belong together.
    const place = { x: top.x + Math.cos(angle) * 0.24, y: top.y - 0.22, z: top.z + Math.sin(angle) * 0.24 };
    m.at(place, () => buildNut(m));
  }
  for (let i = 0; i < leaves; i++) {
    // Even leaves are high and odd ones low, in the order of the pair in Palm.leaf.
    const kind = leaf[i % 2];
    const angle = (i / leaves) * TAU + m.between(-0.12, 0.12);
    // The copy changes only this leaf's length. PALMS keeps its values for the next build.
    buildLeaf(m, top, angle, { ...kind, length: kind.length * m.between(0.92, 1.08) });
  }
  // Comes last, when all parts are there. The models test expects the lowest point at height 0.
  m.cutBelow(0);
  return m;
}

/** A bush of long leaves with a flower in the middle. */
export function buildPlant(): Modeller {
  const m = new Modeller(83);
  const widths = [0.09, 0.15, 0.14, 0];
  const outer: Leaf = {
    length: 1,
    arch: 0.55,
    hang: 0.35,
    widths,
    feathered: false,
    paints: ["grass1", "turf0"],
  };
  // Shorter and much steeper than the outer leaves. Its tip stays about 0.34 above the foot, while
  // an outer tip ends only about 0.02 above it.
  const inner: Leaf = {
    length: 0.72,
    arch: 1.15,
    hang: 0.3,
    widths,
    feathered: false,
    paints: ["turf0", "turf1"],
  };
  // The inner ring is turned by 0.3 radians, so that its first leaf doesn't stand right over the
  // first outer one.
  for (const [leaf, count, shift] of [
    [outer, 7, 0],
    [inner, 5, 0.3],
  ] as const) {
    for (let i = 0; i < count; i++) {
      const angle = (i / count) * TAU + shift + m.between(-0.15, 0.15);
      buildLeaf(m, point(0, 0.05, 0), angle, { ...leaf, length: leaf.length * m.between(0.9, 1.1) });
    }
  }
  pole(m, [point(0, 0, 0), point(0.03, 0.9, 0.05)], 0.035, "grass1", { sides: 3 });
  // Has to match the upper end of the stem in the line before, or the flower comes off it. The
  // tilt of 0.35 radians is about 20 degrees.
  m.at({ x: 0.03, y: 0.9, z: 0.05, turnX: 0.35 }, () => buildFlower(m));
  m.cutBelow(0);
  return m;
}

function buildNut(m: Modeller): void {
  turned(
    m,
    5,
    [
      [0.03, 0, "wood1"],
      [0.115, 0.11, "wood1"],
      [0.03, 0.22, "wood1"],
    ],
    { hidden: "top" },
  );
}

function buildFlower(m: Modeller): void {
  const petals = 5;
  for (let i = 0; i < petals; i++) {
    m.at({ turnY: (i / petals) * TAU }, () => {
      // A petal is a kite from the heart to a tip at 0.34. Its side corners lie at 0.2, slightly
      // higher than the tip.
      const [left, tip, right] = [point(-0.13, 0.1, 0.2), point(0, 0.09, 0.34), point(0.13, 0.1, 0.2)];
      const heart = point(0, 0, 0);
      m.face([heart, right, tip, left], i % 2 ? "heart1" : "heart2", point(0, 1, 0));
      m.face([heart, right, tip, left], "heart0", point(0, -1, 0));
    });
  }
  turned(m, 5, [
    [0.07, 0, "gold1"],
    [0.05, 0.14, "gold2"],
  ]);
}

/**
 * Lays a spine of points outwards from the foot, then covers both sides of it part by part. The
 * foot is cloned for each point, since all leaves of a palm share the same one.
 */
function buildLeaf(m: Modeller, foot: Point, angle: number, leaf: Leaf): void {
  const { length, arch, hang, widths, feathered, paints } = leaf;
  const out = point(Math.cos(angle), 0, Math.sin(angle));
  const aside = point(-out.z, 0, out.x);
  const last = widths.length - 1;
  const spine = widths.map((_, i) => {
    const t = i / last;
    // Near the foot the sine wins and the leaf climbs. Towards the end the cube takes over and
    // pulls it down.
    const rise = length * (arch * Math.sin(t * 2.4) - hang * t ** 3);
    return foot
      .clone()
      .addScaledVector(out, length * t * (1 - 0.16 * t * t))
      .add(point(0, rise, 0));
  });
  // A point on the rim beside spine point i. The side is 1 or -1, and a share below 1 brings the
  // point closer to the spine. The rim sinks by half the width, which folds the leaf along its
  // spine.
  const edge = (i: number, side: number, share = 1) => {
    const width = widths[i] * length * share;
    return spine[i]
      .clone()
      .addScaledVector(aside, side * width)
      .add(point(0, -width * 0.5, 0));
  };
  for (const side of [1, -1]) {
    for (let i = 0; i < last; i++) {
      const paint = m.vary(paints[side > 0 ? 0 : 1], 0.05);
      const [a, b] = [spine[i], spine[i + 1]];
      const isTip = i + 1 === last;
      const pieces: Point[][] = [];
      if (feathered) {
        // Past the stalk, a feather starts at only 62% of the width, which leaves a notch beside
        // the swept corner of the part before.
        const inner = edge(i, side, i ? 0.62 : 1);
        // Moves the outer corner on by 45% of the part's length, so that the feather points to the
        // end of the leaf.
        const swept = edge(i + 1, side).addScaledVector(b.clone().sub(a), 0.45);
        pieces.push([a, b, inner]);
        if (!isTip) pieces.push([b, swept, inner]);
      } else pieces.push(isTip ? [a, b, edge(i, side)] : [a, b, edge(i + 1, side), edge(i, side)]);
      // Each piece gets an upper face and a darker one 0.02 below it, so the leaf can be seen from
      // both sides. The corners keep their order, and the direction tells the two faces apart.
      for (const piece of pieces) {
        m.face(piece, paint, point(0, 1, 0));
        m.face(
          piece.map((corner) => corner.clone().add(point(0, -0.02, 0))),
          "grass1",
          point(0, -1, 0),
        );
      }
    }
  }
}
