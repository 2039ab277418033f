// The small fish that swims in schools: head toward -z, its tail thin enough to swing.
import { Modeller, type Point, point } from "../kit/modeller";
import type { Paint } from "../kit/paint";
import { skin } from "../kit/solids";

/** Cuts through the body from tail to nose: where, how wide, and its belly and back. */
const BODY = [
  { z: 0.5, half: 0.03, low: -0.07, high: 0.08 },
  { z: 0.24, half: 0.11, low: -0.23, high: 0.25 },
  { z: -0.14, half: 0.18, low: -0.34, high: 0.35 },
  { z: -0.5, half: 0.15, low: -0.24, high: 0.24 },
  { z: -0.74, half: 0.06, low: -0.09, high: 0.05 },
];

export function buildFish(): Modeller {
  const m = new Modeller(321);
  const rings = BODY.map(({ z, half, low, high }) => [
    point(0, high, z),
    point(half, high * 0.3, z),
    point(half * 0.85, low * 0.5, z),
    point(0, low, z),
    point(-half * 0.85, low * 0.5, z),
    point(-half, high * 0.3, z),
  ]);
  // Dark above and light below, as fish are; the head a little paler than the body.
  const back: readonly Paint[] = ["red1", "red2", "red2", "clay0"];
  const flank: readonly Paint[] = ["red2", "gold1", "gold1", "gold2"];
  const belly: readonly Paint[] = ["gold1", "gold2", "gold3", "sail2"];
  const sides = [back, flank, belly, belly, flank, back];
  skin(m, rings, (length, side) => sides[side][length]);
  for (const up of [1, -1]) {
    fin(
      m,
      [point(0, 0, 0.44), point(0, up * 0.07, 0.5), point(0, up * 0.36, 0.98), point(0, 0, 0.74)],
      "red2",
    );
  }
  fin(m, [point(0, 0.26, -0.36), point(0, 0.58, 0.02), point(0, 0.5, 0.3), point(0, 0.2, 0.3)], "red2");
  fin(m, [point(0, -0.28, 0.02), point(0, -0.48, 0.26), point(0, -0.18, 0.26)], "red2");
  for (const side of [1, -1]) {
    fin(
      m,
      [point(side * 0.16, -0.05, -0.3), point(side * 0.4, -0.12, 0.06), point(side * 0.15, -0.17, -0.1)],
      "gold2",
    );
    m.shaded(0, () => eye(m, side));
  }
  return m;
}

/** A thin fin, seen from both sides. Its corners run round its outline, from its root. */
function fin(m: Modeller, outline: readonly Point[], paint: Paint): void {
  const [root, ...rest] = outline;
  for (let i = 0; i < rest.length - 1; i++) {
    const piece = [root, rest[i], rest[i + 1]];
    m.face(piece, paint);
    m.face([...piece].reverse(), paint);
  }
}

function eye(m: Modeller, side: number): void {
  const square = (x: number, size: number, paint: Paint) => {
    const [y, z] = [0.05, -0.52];
    const ring = [
      point(x, y - size, z - size),
      point(x, y - size, z + size),
      point(x, y + size, z + size),
      point(x, y + size, z - size),
    ];
    m.face(ring, paint, point(side, 0, 0));
  };
  square(side * 0.155, 0.08, "sea5");
  square(side * 0.16, 0.048, "night0");
}
