// What the sea brings: a chest of gold, bottles, a cannon ball.
import { TAU } from "../../../src/engine/core/maths";
import { cutBlock, type Plane } from "../kit/cut-block";
import { areaNormal, Modeller, type Point, point } from "../kit/modeller";
import { mix, type Paint } from "../kit/paint";
import { box, turned } from "../kit/solids";

const CHEST = { width: 1.6, height: 0.62, depth: 1.05, open: 1.15 };

/** An open chest, gold up to the rim. */
export function buildChest(): Modeller {
  const m = new Modeller(81);
  const { width, height, depth, open } = CHEST;
  box(m, [width, height, depth], "wood2", { taper: 1.06, front: "wood3", hidden: "top" });
  for (const x of [-0.56, 0.56]) {
    m.at({ x }, () =>
      box(m, [0.16, height + 0.02, depth + 0.08], "gold1", {
        taper: [1, 1.06],
        front: "gold2",
        top: "gold2",
      }),
    );
  }
  m.at({ y: height - 0.1 }, () => {
    for (const z of [0.55, -0.55]) {
      m.at({ z }, () => box(m, [width + 0.14, 0.12, 0.08], "gold1", { top: "gold2" }));
    }
    for (const x of [0.84, -0.84]) {
      m.at({ x }, () => box(m, [0.08, 0.12, depth + 0.1], "gold1", { top: "gold2" }));
    }
  });
  m.at({ y: 0.3, z: 0.6 }, () => box(m, [0.3, 0.34, 0.08], "gold2", { top: "gold3" }));
  m.at({ y: 0.38, z: 0.65 }, () => box(m, [0.08, 0.14, 0.04], "night0"));
  m.shaded(0.3, () => buildGold(m));
  m.at({ y: height, z: -depth * 0.53, turnX: -open }, () => buildLid(m));
  return m;
}

const COINS = [
  { x: -0.4, z: 0.24, turnX: 0.5, turnZ: 0.2 },
  { x: 0.28, z: 0.02, turnX: 0.35, turnZ: -0.35 },
  { x: 0.06, z: 0.36, turnX: 0.6, turnZ: -0.1 },
  { x: -0.12, z: -0.08, turnX: 0.2, turnZ: 0.4 },
];
const GEMS = [
  { x: 0.46, z: 0.3, paints: ["heart1", "heart2"] },
  { x: -0.5, z: -0.05, paints: ["coat1", "coat2"] },
] as const;

function buildGold(m: Modeller): void {
  const { height } = CHEST;
  const [columns, rows] = [5, 4];
  const heap = Array.from({ length: rows + 1 }, (_, j) =>
    Array.from({ length: columns + 1 }, (_, i) => {
      const [u, v] = [(2 * i) / columns - 1, (2 * j) / rows - 1];
      const rim = i === 0 || i === columns || j === 0 || j === rows;
      const high = rim ? 0 : 0.3 * (1 - 0.7 * u * u) * (1 - 0.7 * v * v) + m.between(-0.05, 0.05);
      return point(u * 0.8, height - 0.05 + high, -v * 0.53);
    }),
  );
  const paints: readonly Paint[] = ["gold1", "gold2", "gold2", "gold1", "gold2"];
  const up = point(0, 1, 0);
  for (let j = 0; j < rows; j++) {
    for (let i = 0; i < columns; i++) {
      const [a, b, c, d] = [heap[j]![i]!, heap[j]![i + 1]!, heap[j + 1]![i + 1]!, heap[j + 1]![i]!];
      m.face([a, b, c], paints[(i * 3 + j * 5) % 4]!, up);
      m.face([a, c, d], paints[(i + j * 2) % 5]!, up);
    }
  }
  for (const coin of COINS) {
    m.at({ ...coin, y: height + 0.24 - coin.z * 0.25 }, () =>
      turned(m, 7, [
        [0.18, 0, "gold1"],
        [0.18, 0.06, "gold3"],
      ]),
    );
  }
  for (const {
    x,
    z,
    paints: [dark, light],
  } of GEMS) {
    m.at({ x, z, y: height + 0.08 }, () =>
      turned(
        m,
        5,
        [
          [0.03, 0, dark],
          [0.13, 0.14, light],
          [0.08, 0.23, light],
        ],
        { lid: "sea5" },
      ),
    );
  }
}

/** Half a barrel, hinged at its back edge. */
function buildLid(m: Modeller): void {
  const bends = 4;
  const radius = 0.54;
  const rib = (i: number, x: number, share = 1) => {
    const angle = (i / bends) * (TAU / 2);
    return point(x, Math.sin(angle) * radius * 0.82 * share, radius - Math.cos(angle) * radius * share);
  };
  const bands: readonly (readonly [number, number, (bend: number) => Paint])[] = [
    [-0.84, -0.64, () => "gold1"],
    [-0.64, -0.48, () => "wood2"],
    [-0.48, 0.48, (bend) => (bend % 2 ? "wood3" : "wood2")],
    [0.48, 0.64, () => "wood2"],
    [0.64, 0.84, () => "gold1"],
  ];
  for (let i = 0; i < bends; i++) {
    const angle = ((i + 0.5) / bends) * (TAU / 2);
    const outward = point(0, Math.sin(angle), -Math.cos(angle));
    for (const [left, right, paint] of bands) {
      m.face([rib(i, left), rib(i, right), rib(i + 1, right), rib(i + 1, left)], paint(i), outward);
    }
    const lining = [rib(i, -0.76, 0.85), rib(i, 0.76, 0.85), rib(i + 1, 0.76, 0.85), rib(i + 1, -0.76, 0.85)];
    m.face(lining, "red1", outward.negate());
  }
  const ribs = Array.from({ length: bends + 1 }, (_, i) => i);
  const down = point(0, -1, 0);
  for (const side of [1, -1]) {
    m.face(
      ribs.map((i) => rib(i, side * 0.84)),
      "wood2",
      point(side, 0, 0),
    );
    m.face(
      ribs.map((i) => rib(i, side * 0.76, 0.85)),
      "red0",
      point(-side, 0, 0),
    );
    const [outer, inner] = [side * 0.84, side * 0.76];
    m.face([rib(0, outer), rib(bends, outer), rib(bends, inner), rib(0, inner)], "gold2", down);
  }
  for (const end of [0, bends]) {
    m.face([rib(end, -0.76), rib(end, 0.76), rib(end, 0.76, 0.85), rib(end, -0.76, 0.85)], "gold2", down);
  }
}

export function buildLargeBottle(): Modeller {
  const m = new Modeller(91);
  const glass = (side: number): Paint =>
    (["grass1", "grass2", "grass1", "grass3", "grass1", "grass2", "grass1", "grass1"] as const)[side]!;
  turned(
    m,
    8,
    [
      [0.3, 0, glass],
      [0.36, 0.07, glass],
      [0.37, 0.22, (side) => (side % 2 ? "sail2" : "sail1")],
      [0.37, 0.62, glass],
      [0.35, 0.76, glass],
      [0.16, 0.98, glass],
      [0.13, 1.2, "gold1"],
      [0.17, 1.21, "gold2"],
      [0.17, 1.29, "wood3"],
      [0.1, 1.29, "wood4"],
      [0.11, 1.42, "wood4"],
    ],
    { foot: "grass0" },
  );
  for (const turnY of [0, TAU / 2]) m.at({ y: 0.42, turnY }, () => paintCross(m, 0.355));
  return m;
}

function paintCross(m: Modeller, z: number): void {
  const half = 0.045;
  for (const lean of [1, -1]) {
    const [x, y] = [0.085, 0.12 * lean];
    const stroke: Point[] = [
      point(-x - half, -y, z),
      point(half - x, -y, z),
      point(x + half, y, z),
      point(x - half, y, z),
    ];
    m.face(stroke, "red2", point(0, 0, 1));
  }
}

/** A ball cut by rings of planes, with one small light top. */
export function buildCannonBall(): Modeller {
  const m = new Modeller(95);
  const planes: Plane[] = [
    { normal: point(0, 1, 0), distance: 1.03 },
    { normal: point(0, -1, 0), distance: 1 },
  ];
  for (const { y, count, shift } of [
    { y: 0.62, count: 6, shift: 0 },
    { y: 0, count: 8, shift: 0.5 },
    { y: -0.62, count: 6, shift: 0.5 },
  ]) {
    for (let i = 0; i < count; i++) {
      const angle = ((i + shift) / count) * TAU;
      const out = Math.sqrt(1 - y * y);
      planes.push({ normal: point(Math.cos(angle) * out, y, Math.sin(angle) * out), distance: 1 });
    }
  }
  for (const ring of cutBlock(planes, 1.6)) m.face(ring, ballPaint(m, areaNormal(ring).normalize()));
  return m;
}

function ballPaint(m: Modeller, { x, y }: Point): Paint {
  if (y > 0.95) return "stone2";
  if (y > 0.3) return m.vary(mix("stone1", "stone2", x < -0.3 ? 0.45 : 0), 0.05);
  return m.vary(mix("stone0", "stone1", y < -0.3 ? 0 : 0.5), 0.08);
}

/** A flask of pale glass. Through it shows a rolled letter with a red seal. */
export function buildBottle(): Modeller {
  const m = new Modeller(92);
  const glass = (side: number): Paint => (side % 4 === 3 ? "sea3" : side % 2 ? "sea1" : "sea2");
  turned(
    m,
    8,
    [
      [0.25, 0, glass],
      [0.34, 0.1, glass],
      [0.35, 0.52, glass],
      [0.14, 0.8, glass],
      [0.12, 1, "sand1"],
      [0.16, 1.01, "sand2"],
      [0.16, 1.08, "wood3"],
      [0.09, 1.08, "wood4"],
      [0.1, 1.22, "wood4"],
    ],
    { foot: "sea0" },
  );
  for (const turnY of [0, TAU / 2]) {
    m.at({ turnY }, () =>
      m.at({ y: 0.31, z: 0.325, turnZ: -0.35 }, () => m.shaded(0.3, () => paintLetter(m))),
    );
  }
  return m;
}

function paintLetter(m: Modeller): void {
  const strip = (halfWidth: number, low: number, high: number, z: number, paint: Paint) =>
    m.face(
      [
        point(-halfWidth, low, z),
        point(halfWidth, low, z),
        point(halfWidth, high, z),
        point(-halfWidth, high, z),
      ],
      paint,
    );
  strip(0.065, -0.17, 0.17, 0, "sail2");
  strip(0.065, -0.035, 0.035, 0.006, "red2");
}
