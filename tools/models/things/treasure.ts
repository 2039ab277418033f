// What the sea brings: a chest of gold, bottles, a cannon ball.
import { TAU } from "../../../src/engine/core/maths";
import { Modeller, type Point, point } from "../kit/modeller";
import { mix, type Paint } from "../kit/paint";
import { box, skin, steps, turned } from "../kit/solids";

/**
 * Measures in model units, but open is an angle in radians, about 66 degrees. The heap and the lid
 * repeat the half width and half depth as plain numbers (0.8, 0.53, 0.84), so a change of size
 * here must be carried over to them.
 */
const CHEST = { width: 1.6, height: 0.62, depth: 1.05, open: 1.15 };

/** An open chest, gold up to the rim. */
export function buildChest(): Modeller {
  const m = new Modeller(81);
  const { width, height, depth, open } = CHEST;
  // The taper makes the top 1.06 times as wide as the foot, about 1.7. The top face is left out
  // because the gold lies there.
  box(m, [width, height, depth], "wood2", { taper: 1.06, front: "wood3", hidden: "top" });
  for (const x of [-0.56, 0.56]) {
    // The straps are slightly higher and deeper than the chest, so they stand out from the wood.
    // Their taper widens the depth alone, which keeps them on the sloping front and back while
    // their own width stays even.
    m.at({ x }, () =>
      box(m, [0.16, height + 0.02, depth + 0.08], "gold1", {
        taper: [1, 1.06],
        front: "gold2",
        top: "gold2",
      }),
    );
  }
  // The rim runs from 0.52 to 0.64 and so covers the upper edge of the walls at 0.62.
  m.at({ y: height - 0.1 }, () => {
    for (const z of [0.55, -0.55]) {
      m.at({ z }, () => box(m, [width + 0.14, 0.12, 0.08], "gold1", { top: "gold2" }));
    }
    for (const x of [0.84, -0.84]) {
      m.at({ x }, () => box(m, [0.08, 0.12, depth + 0.1], "gold1", { top: "gold2" }));
    }
  });
  m.at({ y: 0.3, z: 0.6 }, () => box(m, [0.3, 0.34, 0.08], "gold2", { top: "gold3" }));
  // The plate's front lies at z 0.64. The keyhole reaches to 0.67, so it shows before the plate
  // instead of sharing its surface.
  m.at({ y: 0.38, z: 0.65 }, () => box(m, [0.08, 0.14, 0.04], "night0"));
  m.shaded(0.3, () => buildGold(m));
  // The lid is modelled closed, with its hinge at the origin, so moving the origin to the back
  // edge and turning it there opens it. Its front edge, 1.08 from the hinge, rises by about 0.99.
  m.at({ y: height, z: -depth * 0.53, turnX: -open }, () => buildLid(m));
  return m;
}

const COIN = mix("gold1", "gold2", 0.75);
/**
 * Only place and tilt are given, as the height follows from heapHeight. Coins far to the left or
 * right lean with the slope of the heap.
 */
const COINS = [
  { x: -0.5, z: 0.31, turnX: 0.5, turnZ: 0.35 },
  { x: -0.13, z: 0.36, turnX: 0.7, turnZ: 0.05 },
  { x: 0.22, z: 0.3, turnX: 0.35, turnZ: -0.35 },
  { x: -0.36, z: 0.02, turnX: -0.1, turnZ: 0.45 },
  { x: 0.03, z: 0.05, turnX: 0.45, turnZ: 0.15 },
  { x: 0.42, z: 0.02, turnX: 0.1, turnZ: -0.5 },
  { x: -0.2, z: -0.27, turnX: -0.3, turnZ: 0.1 },
  { x: 0.2, z: -0.25, turnX: 0.1, turnZ: -0.2 },
];
const GEMS = [
  { x: 0.56, z: 0.32, paints: ["heart0", "heart1", "heart2"] },
  { x: -0.58, z: -0.02, paints: ["gem0", "gem1", "gem2"] },
  { x: 0.58, z: -0.22, paints: ["coat1", "coat2", "sea4"] },
] as const;

/** How high the heap lies at a place in the chest. */
function heapHeight(x: number, z: number): number {
  // Highest in the middle, at 0.36. Each factor falls to 0.25 at a wall, so the heap is 0.09 high
  // at the middle of a wall and 0.0225 in a corner. At x 0.4, z 0 it is 0.2925.
  return 0.36 * (1 - 0.75 * (x / 0.8) ** 2) * (1 - 0.75 * (z / 0.53) ** 2);
}

function buildGold(m: Modeller): void {
  const { height } = CHEST;
  const base = height - 0.05;
  const [columns, rows] = [4, 3];
  const heap = steps(0.53, -0.53, rows).map((z, j) =>
    steps(-0.8, 0.8, columns).map((x, i) => {
      // heapHeight doesn't reach 0 at the walls, so points on the rim are set to the base by hand.
      // There are columns + 1 points in a row and rows + 1 rows, hence the comparison with the
      // counts themselves.
      const rim = i === 0 || i === columns || j === 0 || j === rows;
      return point(x, base + (rim ? 0 : heapHeight(x, z)), z);
    }),
  );
  const up = point(0, 1, 0);
  for (let j = 0; j < rows; j++) {
    for (let i = 0; i < columns; i++) {
      const ring = [heap[j][i], heap[j][i + 1], heap[j + 1][i + 1], heap[j + 1][i]];
      m.face(ring, m.vary("gold1", 0.08), up);
    }
  }
  for (const coin of COINS) {
    // The spread supplies x, z and both turns, and y is worked out from the same curve as the
    // heap. For the coin near the middle that is 0.57 + 0.357 + 0.03, about 0.96.
    m.at({ ...coin, y: base + heapHeight(coin.x, coin.z) + 0.03 }, () =>
      turned(
        m,
        8,
        [
          [0.19, 0, "gold0"],
          [0.19, 0.06, m.vary(COIN, 0.05)],
        ],
        { hidden: "foot" },
      ),
    );
  }
  for (const { x, z, paints } of GEMS) {
    const [dark, light, top] = paints;
    // Gems are set 0.03 below the curve, so that they look sunk into the gold, where coins lie
    // 0.03 above it.
    m.at({ x, z, y: base + heapHeight(x, z) - 0.03, turnX: 0.2 }, () =>
      turned(
        m,
        5,
        [
          [0.06, 0, dark],
          [0.17, 0.16, light],
          [0.1, 0.27, top],
        ],
        { hidden: "foot" },
      ),
    );
  }
}

/** Half a barrel, hinged at its back edge. */
function buildLid(m: Modeller): void {
  const bends = 4;
  const radius = 0.54;
  const rib = (i: number, x: number, share = 1) => {
    // Rib 0 is the hinge edge at z 0, rib 2 the crown and rib 4 the front edge at z 1.08. The
    // factor 0.82 flattens the arch to a height of about 0.44. A share of 0.85 gives the smaller
    // arch of the lining round the same centre.
    const angle = (i / bends) * (TAU / 2);
    return point(x, Math.sin(angle) * radius * 0.82 * share, radius - Math.cos(angle) * radius * share);
  };
  // Left edge, right edge and paint. Each band begins where the one before it ends, so the shell
  // has no gaps between -0.84 and 0.84, where the end walls stand.
  const bands: readonly (readonly [number, number, (bend: number) => Paint])[] = [
    [-0.84, -0.64, () => "gold1"],
    [-0.64, -0.48, () => "wood2"],
    [-0.48, 0.48, (bend) => (bend % 2 ? "wood3" : "wood2")],
    [0.48, 0.64, () => "wood2"],
    [0.64, 0.84, () => "gold1"],
  ];
  for (let i = 0; i < bends; i++) {
    // The half step takes the direction at the middle of a segment. For the first one that is 22.5
    // degrees: mostly backward and a little up.
    const angle = ((i + 0.5) / bends) * (TAU / 2);
    const outward = point(0, Math.sin(angle), -Math.cos(angle));
    for (const [left, right, paint] of bands) {
      m.face([rib(i, left), rib(i, right), rib(i + 1, right), rib(i + 1, left)], paint(i), outward);
    }
    const lining = [rib(i, -0.76, 0.85), rib(i, 0.76, 0.85), rib(i + 1, 0.76, 0.85), rib(i + 1, -0.76, 0.85)];
    // The lining looks the opposite way. The direction is turned round here, after the outer bands
    // have used it.
    m.face(lining, "red1", outward.negate());
  }
  const ribs = Array.from({ length: bends + 1 }, (_, i) => i);
  const down = point(0, -1, 0);
  // An end has an outer wall at 0.84 and a smaller inner wall at 0.76, facing each other's backs.
  // The gold strip closes the space between them on the underside.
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
  // Closes the front and back edges between shell and lining. These strips stop at 0.76, where
  // those of the end walls begin.
  for (const end of [0, bends]) {
    m.face([rib(end, -0.76), rib(end, 0.76), rib(end, 0.76, 0.85), rib(end, -0.76, 0.85)], "gold2", down);
  }
}

export function buildLargeBottle(): Modeller {
  const m = new Modeller(91);
  // One paint for each of the eight sides, so the list must be as long as the number of sides
  // passed to turned.
  const glass = (side: number): Paint =>
    (["grass1", "grass2", "grass1", "grass3", "grass1", "grass2", "grass1", "grass1"] as const)[side];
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
  // The middle of a pane is nearer than its corners: at radius 0.37 it lies at 0.37 * cos(22.5°),
  // about 0.342. A cross at 0.355 therefore stands just before the label, once in front and once
  // behind.
  for (const turnY of [0, TAU / 2]) m.at({ y: 0.42, turnY }, () => paintCross(m, 0.355));
  return m;
}

function paintCross(m: Modeller, z: number): void {
  const half = 0.045;
  for (const lean of [1, -1]) {
    // Flipping the sign of y mirrors the slanted stroke, and the two together make the cross.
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

/** Even rings, lighter toward the top: round from every side, with a highlight that shows from above. */
export function buildCannonBall(): Modeller {
  const m = new Modeller(95);
  const rings: readonly (readonly [degrees: number, Paint])[] = [
    [-57, "stone0"],
    [-19, mix("stone0", "stone1", 0.45)],
    [18, "stone1"],
    [50, mix("stone1", "stone2", 0.45)],
    [72, "stone4"],
  ];
  turned(
    m,
    9,
    rings.map(([degrees, paint]) => {
      // Degrees above or below the equator give radius and height on a ball of radius 1: 18
      // degrees become 0.951 and 0.309. The ball is centred on y 0, so it reaches below the
      // origin.
      const angle = (degrees / 360) * TAU;
      return [Math.cos(angle), Math.sin(angle), paint] as const;
    }),
    { foot: "stone0" },
  );
  return m;
}

/**
 * A flask of clear amber glass with a letter in it. Its panes are seen from inside only: the near ones show what is
 * behind them, the far ones close the outline.
 */
export function buildBottle(): Modeller {
  const m = new Modeller(92);
  const sides = 8;
  const profile = [
    [0.29, 0],
    [0.37, 0.08],
    [0.38, 0.55],
    [0.15, 0.84],
  ] as const;
  const ring = ([radius, height]: readonly [number, number]) =>
    Array.from({ length: sides }, (_, side) => {
      // The half step puts corners to both sides of the front, so that a pane faces straight
      // ahead. The glints below rely on this when they turn by whole sides.
      const angle = ((side + 0.5) / sides) * TAU;
      return point(Math.sin(angle) * radius, height, Math.cos(angle) * radius);
    });
  const rings = profile.map(ring);
  const glass = ["gold2", mix("gold2", "gold3", 0.5)] as const;
  m.shaded(0.2, () => {
    skin(m, rings.slice(0, 2), () => "gold1", { foot: "gold1", hidden: "top" });
    m.face(rings[1], "gold2", point(0, 1, 0));
    // Reversing the corners turns the panes to face inward. The spread copies each ring first,
    // because reverse would change the shared one in place.
    const inward = rings.slice(1).map((corners) => [...corners].reverse());
    skin(m, inward, (_, side) => glass[side % 2], { hidden: "both" });
    m.at({ x: -0.05, y: 0.09, turnZ: -0.2 }, () => buildLetter(m));
    // The near panes are clear. Only some glints show that they are there.
    for (let side = 0; side < sides; side += 2) {
      // Every second pane gets a glint. At z 0.35 to 0.36 it lies just outside the glass, whose
      // panes are about 0.343 to 0.35 from the middle at those heights.
      m.at({ turnY: (side / sides) * TAU }, () =>
        m.face(
          [point(0.03, 0.14, 0.35), point(0.08, 0.14, 0.35), point(0.1, 0.5, 0.36), point(0.05, 0.5, 0.36)],
          "sea5",
        ),
      );
    }
  });
  // The neck starts at 0.82, slightly below the top of the shoulder at 0.84, and covers the
  // opening there.
  m.at({ y: 0.82 }, () =>
    turned(
      m,
      sides,
      [
        [0.15, 0, "gold1"],
        [0.12, 0.18, "gold1"],
        [0.17, 0.19, "gold2"],
        [0.17, 0.27, "wood3"],
        [0.1, 0.27, "wood3"],
        [0.11, 0.41, "wood4"],
      ],
      { hidden: "foot" },
    ),
  );
  return m;
}

/** Rolled, with a red ribbon. */
function buildLetter(m: Modeller): void {
  // The second row starts a red band at 0.2 and the third ends it at 0.29: this is the ribbon. All
  // radii are equal, so it lies flush with the paper.
  turned(
    m,
    6,
    [
      [0.13, 0, "sail2"],
      [0.13, 0.2, "red2"],
      [0.13, 0.29, "sail2"],
      [0.13, 0.5, "sail1"],
    ],
    { hidden: "foot" },
  );
}
