// Swords, shovel and paddle. They stand upright, stuck in the ground.
import { lerp, TAU } from "../../../src/engine/core/maths";
import { Modeller, type Point, point } from "../kit/modeller";
import { mix, type Paint } from "../kit/paint";
import { box, pole, skin, turned } from "../kit/solids";

/** A cut across a blade: where its middle lies, and how wide it is there. */
type BladeCut = readonly [x: number, y: number, halfWidth: number];

/** A blade with a ridge along both faces, so that one half of it glints. */
function blade(
  m: Modeller,
  cuts: readonly BladeCut[],
  thickness: number,
  [dark, light]: readonly [Paint, Paint],
): void {
  // Each cut becomes a flat diamond of four points: one edge, the front ridge, the other edge, the
  // back ridge. The order matters, because side % 2 then gives neighbouring sides different
  // paints, and the two halves of a face never match.
  const rings = cuts.map(([x, y, half]) => [
    point(x - half, y, 0),
    point(x, y, thickness / 2),
    point(x + half, y, 0),
    point(x, y, -thickness / 2),
  ]);
  m.shaded(0.4, () => skin(m, rings, (_, side) => (side % 2 ? dark : light)));
}

/**
 * Rows of radius, height and paint for a handle 0.48 long. The radius swings between 0.07 and
 * 0.09, which gives two soft bulges. The paint is a parameter so that both swords can share the
 * shape.
 */
const GRIP = (paint: Paint) =>
  [
    [0.075, 0, paint],
    [0.09, 0.12, paint],
    [0.07, 0.24, paint],
    [0.09, 0.36, paint],
    [0.075, 0.48, paint],
  ] as const;

export function buildSword(): Modeller {
  const m = new Modeller(311);
  // The cuts run upward from the tip, which is at y 0. The blade is 0.04 wide there, 0.25 at y 0.3
  // and 0.3 at the guard. It ends at 1.72, a little above the foot of the guard at 1.7, so no gap
  // shows.
  const cuts: BladeCut[] = [
    [0, 0, 0.02],
    [0, 0.3, 0.125],
    [0, 1.72, 0.15],
  ];
  blade(m, cuts, 0.09, ["stone3", "sea5"]);
  m.at({ y: 1.7 }, () => {
    box(m, [0.3, 0.14, 0.2], "gold2");
    // Both arms start at 0.1 from the middle, inside the guard block, whose half width is 0.15.
    // Their ends drop to y -0.06, toward the blade.
    for (const side of [1, -1]) {
      pole(
        m,
        [point(side * 0.1, 0.07, 0), point(side * 0.36, 0.05, 0), point(side * 0.44, -0.06, 0)],
        [0.075, 0.07, 0.085],
        "gold1",
      );
    }
    m.at({ y: 0.13 }, () => turned(m, 6, GRIP("red1")));
    m.at({ y: 0.6 }, () =>
      turned(m, 6, [
        [0.06, 0, "gold1"],
        [0.14, 0.09, "gold2"],
        [0.06, 0.2, "gold2"],
      ]),
    );
  });
  return m;
}

export function buildScimitar(): Modeller {
  const m = new Modeller(312);
  // Curved, and widest near the point.
  const cuts: BladeCut[] = [
    [-0.6, 0, 0.015],
    [-0.42, 0.2, 0.14],
    [-0.25, 0.48, 0.2],
    [-0.1, 0.85, 0.17],
    [-0.01, 1.25, 0.13],
    [0, 1.62, 0.115],
  ];
  // The middles of the cuts drift from x -0.6 to 0, so the top cut ends centred under the hilt,
  // which is built round x 0. At y 0.48 the blade reaches from -0.45 to -0.05, its full width of
  // 0.4.
  blade(m, cuts, 0.09, ["stone3", "sea5"]);
  m.at({ y: 1.6 }, () => {
    box(m, [0.62, 0.1, 0.24], "gold1", { top: "gold2", taper: 0.85 });
    m.at({ y: 0.09, turnZ: -0.08 }, () => turned(m, 6, GRIP("night1")));
    // The guard bends round the hand.
    const bow = [point(-0.26, 0.06, 0), point(-0.34, 0.3, 0), point(-0.22, 0.55, 0), point(0.04, 0.62, 0)];
    // The bow starts inside the guard block and ends at the pommel. Since the grip leans by 0.08,
    // its upper end lies about 0.04 off centre, and the bow's last point and the pommel are
    // shifted to match.
    pole(m, bow, 0.045, "gold2");
    m.at({ x: 0.05, y: 0.54, turnZ: -0.5 }, () => box(m, [0.18, 0.16, 0.18], "gold2", { taper: 0.7 }));
  });
  return m;
}

export function buildShovel(): Modeller {
  const m = new Modeller(313);
  const iron = mix("stone2", "stone3", 0.3);
  // The blade is a shallow trough, its edge worn bright.
  const outline = [
    [0.04, 0],
    [0.27, 0.22],
    [0.31, 0.66],
    [0.14, 0.76],
  ] as const;
  // Six points a ring: the first three form the front, whose middle lies 0.07 behind its edges,
  // and the last three the back, drawn in to 0.9 of the width. This order lets side < 2 pick out
  // the front below.
  const rings = outline.map(([half, y]) => [
    point(-half, y, 0.07),
    point(0, y, 0),
    point(half, y, 0.07),
    point(half * 0.9, y, 0.01),
    point(0, y, -0.06),
    point(-half * 0.9, y, 0.01),
  ]);
  skin(m, rings, (length, side) => (length === 0 ? "stone4" : side < 2 ? iron : "stone1"));
  // The socket starts at 0.6, inside the blade that ends at 0.76, and the shaft starts at 0.9,
  // inside the socket. These overlaps hide the joints.
  pole(m, [point(0, 0.6, -0.01), point(0, 0.92, -0.01)], [0.085, 0.065], "stone1", { sides: 6 });
  pole(m, [point(0, 0.9, -0.01), point(0, 1.75, 0)], 0.05, "wood3", { sides: 6 });
  for (const side of [1, -1]) pole(m, [point(0, 1.7, 0), point(side * 0.17, 1.98, 0)], 0.045, "wood2");
  pole(m, [point(-0.22, 1.98, 0), point(0.22, 1.98, 0)], 0.06, "red2", { sides: 6, ends: "red1" });
  return m;
}

export function buildPaddle(): Modeller {
  const m = new Modeller(314);
  pole(m, [point(0, 0, 0), point(0, 1.2, 0)], 0.055, "wood3", { sides: 6 });
  const widths = [
    [0.06, 1.1],
    [0.15, 1.34],
    [0.2, 1.75],
    [0.19, 2.2],
    [0.09, 2.42],
  ] as const;
  const rings = widths.map(([half, y]) => {
    // Thins the paddle from 0.06 at y 1.1 to 0.02 at y 2.42; 1.32 is the distance between them. At
    // y 1.75 the result is about 0.04, to either side of the middle.
    const thick = lerp(0.06, 0.02, (y - 1.1) / 1.32);
    return [point(-half, y, 0), point(0, y, thick), point(half, y, 0), point(0, y, -thick)];
  });
  // One paint for each band between two rings, so five widths need four stripes.
  const stripes: readonly Paint[] = ["wood4", "red2", "sail2", "red2"];
  skin(m, rings, (length) => stripes[length]);
  return m;
}

/** A freshly dug pit: walls cut by the spade, clods round its rim, and beside it the earth with the spade in it. */
export function buildHole(): Modeller {
  const m = new Modeller(315);
  const sides = 10;
  const ring = (radius: number, height: number, rough: number) =>
    Array.from({ length: sides }, (_, i) => {
      const angle = (i / sides) * TAU;
      // Radius and height are roughened separately. Height is multiplied, so a ring at height 0
      // stays exactly on the ground, while 0.2 with a roughness of 0.09 varies from 0.164 to
      // 0.236.
      const r = radius * (1 + m.between(-rough, rough));
      return point(
        Math.sin(angle) * r,
        height * (1 + m.between(-rough, rough) * 2),
        Math.cos(angle) * r * 0.8,
      );
    });
  // From outside in: ground, outer rim, inner rim, floor. The floor lies at 0.01, so the pit is a
  // raised ring of earth and nothing goes below the ground. Radii and roughness are matched so
  // that rings can't cross: the outer rim shrinks to 0.89 at least, the inner one grows to 0.86 at
  // most.
  const pit = [ring(1.15, 0, 0.06), ring(0.98, 0.2, 0.09), ring(0.82, 0.2, 0.05), ring(0.62, 0.01, 0.03)];
  // Each cut of the spade left a plane of its own.
  const cuts: readonly (readonly [Paint, Paint])[] = [
    ["soil1", mix("soil0", "soil1", 0.6)],
    [mix("soil1", "sand1", 0.35), "soil1"],
    ["soil0", "wood1"],
  ];
  skin(m, pit, (length, side) => m.vary(cuts[length][side % 2], 0.05), { lid: "wood0", hidden: "foot" });
  const heap = point(1.75, 0, -0.75);
  clod(m, heap, 0.72, 0.62);
  // The offsets are added to clones, since heap itself is needed again for the next clod and for
  // the spade.
  clod(m, heap.clone().add(point(-0.3, 0, 0.55)), 0.42, 0.32);
  clod(m, heap.clone().add(point(0.42, 0, 0.42)), 0.36, 0.26);
  for (const [x, z, size] of [
    [-1.3, 0.35, 0.16],
    [-0.75, 0.98, 0.2],
    [0.85, 0.98, 0.15],
  ] as const) {
    clod(m, point(x, 0, z), size, size);
  }
  // Blade, shaft and handle share one tilted frame and so stay in line. The frame starts at y
  // 0.35, within the big clod, which buries the foot of the blade.
  m.at({ x: heap.x - 0.05, y: 0.35, z: heap.z, turnX: -0.2, turnZ: 0.35 }, () => {
    box(m, [0.42, 0.35, 0.07], "stone3", { hidden: "foot" });
    m.at({ y: 0.3 }, () => pole(m, [point(0, 0, 0), point(0, 0.95, 0)], 0.055, "wood3", { hidden: "both" }));
    m.at({ y: 1.25 }, () => box(m, [0.4, 0.12, 0.12], "red2"));
  });
  return m;
}

/** A lump of earth with a crooked top. */
function clod(m: Modeller, { x, z }: Point, radius: number, height: number): void {
  const ring = (share: number, y: number) =>
    Array.from({ length: 6 }, (_, i) => {
      // Adding x to the angle turns lumps at different places differently, so they don't look like
      // copies.
      const angle = (i / 6) * TAU + x;
      const r = radius * share * m.between(0.85, 1.12);
      return point(x + Math.sin(angle) * r, y * height * m.between(0.85, 1.1), z + Math.cos(angle) * r);
    });
  const paints: readonly Paint[] = [mix("soil0", "soil1", 0.6), "soil1"];
  skin(m, [ring(1, 0), ring(0.75, 0.55), ring(0.3, 1)], (length) => m.vary(paints[length], 0.09), {
    lid: mix("soil1", "sand1", 0.35),
    hidden: "foot",
  });
}
