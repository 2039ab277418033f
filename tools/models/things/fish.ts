// The small fish that swims in schools: head toward -z, its tail thin enough to swing.
import { Modeller, type Point, point } from "../kit/modeller";
import type { Paint } from "../kit/paint";
import { skin } from "../kit/solids";

/** Cuts through the body from tail to nose: where, how wide, and its belly and back. */
const BODY = [
  { z: 0.62, half: 0.025, low: -0.06, high: 0.07 },
  { z: 0.3, half: 0.1, low: -0.17, high: 0.19 },
  { z: -0.12, half: 0.16, low: -0.25, high: 0.27 },
  { z: -0.5, half: 0.13, low: -0.17, high: 0.2 },
  { z: -0.78, half: 0.04, low: -0.05, high: 0.05 },
];

export function buildFish(): Modeller {
  const m = new Modeller(321);
  const rings = BODY.map(({ z, half, low, high }) => [
    point(0, high, z),
    point(half, high * 0.35, z),
    point(half * 0.8, low * 0.5, z),
    point(0, low, z),
    point(-half * 0.8, low * 0.5, z),
    point(-half, high * 0.35, z),
  ]);
  // Back, flank and belly, with a white band behind the head.
  const flank: readonly Paint[] = ["gold1", "clay0", "sail2", "clay0"];
  const paints: readonly ((length: number) => Paint)[] = [
    (length) => (length === 2 ? "sail2" : "red1"),
    (length) => flank[length]!,
    () => "gold2",
    () => "gold2",
    (length) => flank[length]!,
    (length) => (length === 2 ? "sail2" : "red1"),
  ];
  skin(m, rings, (length, side) => paints[side]!(length));
  fin(
    m,
    [
      point(0, 0.05, 0.58),
      point(0, 0.32, 0.95),
      point(0, 0, 0.82),
      point(0, -0.3, 0.95),
      point(0, -0.05, 0.58),
    ],
    "gold1",
  );
  fin(m, [point(0, 0.2, -0.25), point(0, 0.44, 0.12), point(0, 0.16, 0.36)], "red1");
  for (const side of [1, -1]) {
    fin(
      m,
      [point(side * 0.13, -0.06, -0.3), point(side * 0.32, -0.2, 0.02), point(side * 0.12, -0.15, -0.08)],
      "gold1",
    );
    m.shaded(0, () => eye(m, side));
  }
  return m;
}

/** A thin fin, seen from both sides. Its corners run round its outline, from its root. */
function fin(m: Modeller, outline: readonly Point[], paint: Paint): void {
  const [root, ...rest] = outline;
  for (let i = 0; i < rest.length - 1; i++) {
    const piece = [root!, rest[i]!, rest[i + 1]!];
    m.face(piece, paint);
    m.face([...piece].reverse(), paint);
  }
}

function eye(m: Modeller, side: number): void {
  const square = (x: number, size: number, paint: Paint) => {
    const [y, z] = [0.06, -0.56];
    const ring = [
      point(x, y - size, z - size),
      point(x, y - size, z + size),
      point(x, y + size, z + size),
      point(x, y + size, z - size),
    ];
    m.face(ring, paint, point(side, 0, 0));
  };
  square(side * 0.135, 0.065, "sail2");
  square(side * 0.14, 0.035, "night0");
}
