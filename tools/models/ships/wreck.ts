// A ship that broke in two on a reef. Its fore part is lifted, its stern leans the other way, and bare ribs stand
// between them. The broken mast hangs over the side with the rest of its sail.
import { lerp } from "../../../src/engine/core/maths";
import { Modeller, type Point, point } from "../kit/modeller";
import { mix, type Paint } from "../kit/paint";
import { box, pole, sheet, skin, steps } from "../kit/solids";
import { Hull } from "./hull";

/** Old wood is grey from the sun; broken edges are still light. */
const WEATHERED = mix("wood2", "stone2", 0.25);
const BLEACHED = mix("wood3", "stone3", 0.35);
const SPLINTER = mix("wood4", "sail2", 0.25);
const HOLD = mix("wood0", "night0", 0.3);

/** The planks of a side have these colours, from the rail down to below the water. */
const STRAKES: readonly Paint[] = [
  BLEACHED,
  mix("red1", "wood2", 0.35),
  WEATHERED,
  mix("wood1", "wood2", 0.6),
  mix("wood1", "grass0", 0.4),
];

/** The z at which a plank begins and ends. An end that isn't at the ship's stern or bow is broken. */
type Span = readonly [from: number, to: number];

interface Part {
  /** Planks of both sides: a row for each strake, from the rail down. */
  sides: readonly (readonly [starboard: readonly Span[], port: readonly Span[]])[];
  /** Deck planks from port to starboard. */
  deck: readonly (readonly Span[])[];
  deckHeight: number;
  /** The dark floor under the deck, from one z to another. */
  hold: Span;
  ribs: readonly (readonly [z: number, side: 1 | -1, height: number])[];
}

const STERN = 2.4;
const BOW = -2.8;

const FORE: Part = {
  sides: [
    [
      [[-0.7, BOW]],
      [
        [0.15, -1.0],
        [-1.65, BOW],
      ],
    ],
    [[[0.35, BOW]], [[-0.45, BOW]]],
    [
      [
        [-0.15, -1.1],
        [-1.55, BOW],
      ],
      [[0.5, BOW]],
    ],
    [[[0.75, BOW]], [[0.1, BOW]]],
    [[[0.4, BOW]], [[0.8, BOW]]],
  ],
  deck: [
    [[-0.2, -2.3]],
    [
      [0.35, -1.0],
      [-1.5, -2.5],
    ],
    [[-0.5, -2.5]],
    [[0.55, -2.6]],
    [
      [0, -0.8],
      [-1.35, -2.5],
    ],
    [[0.3, -2.5]],
    [[-0.65, -2.3]],
  ],
  deckHeight: 1.2,
  hold: [-0.25, -2.5],
  ribs: [
    [0.1, 1, 1.35],
    [0.62, 1, 0.95],
    [0.45, -1, 1.5],
    [0.95, -1, 0.85],
    [-1.35, -1, 1],
  ],
};

const AFT: Part = {
  sides: [
    [[[STERN, 1.75]], [[STERN, 1.2]]],
    [[[STERN, 1.15]], [[STERN, 1.5]]],
    [[[STERN, 1.45]], [[STERN, 0.85]]],
    [[[STERN, 0.8]], [[STERN, 1.15]]],
    [[[STERN, 0.95]], [[STERN, 0.7]]],
  ],
  deck: [
    [[STERN, 1.3]],
    [[STERN, 1.65]],
    [[STERN, 1.05]],
    [[STERN, 1.5]],
    [[STERN, 0.9]],
    [[STERN, 1.4]],
    [[STERN, 1.7]],
  ],
  deckHeight: 1.3,
  hold: [STERN, 1.45],
  ribs: [
    [1.0, 1, 1.3],
    [0.95, -1, 1.05],
  ],
};

/** Boards of the flat stern, some torn off: how high each still stands. */
const STERN_BOARDS = [2.15, 2.4, 2.3, 1.55, 1.8, 2.45, 2.05];

export function buildWreck(): Modeller {
  const m = new Modeller(101);
  const hull = new Hull(
    m,
    [
      [STERN, 0.85, 1.1, 1.1, 1.85],
      [1.2, 1, 1.3, 1.3, 1.65],
      [0, 1.05, 1.36, 1.34, 1.6],
      [-1.2, 0.9, 1.2, 1.24, 1.75],
      [-2.1, 0.5, 0.8, 0.95, 2],
      [BOW, 0, 0.05, 0.14, 2.5],
    ],
    { bow: 0.2, stern: 0 },
  );
  m.at({ z: -0.25, turnX: 0.2, turnZ: -0.16 }, () => {
    buildPart(m, hull, FORE);
    buildBow(m, hull);
    buildRig(m);
  });
  m.at({ x: 0.3, y: 0.1, z: 0.2, turnX: -0.16, turnY: -0.3, turnZ: 0.24 }, () => {
    buildPart(m, hull, AFT);
    buildTransom(m, hull);
  });
  // The wreck may float lower than it is built, and rolls. So its hull reaches below the water, where it ends flat.
  m.cutBelow(0);
  return m;
}

function buildPart(m: Modeller, hull: Hull, { sides, deck, deckHeight, hold, ribs }: Part): void {
  sides.forEach((strake, row) => {
    strake.forEach((spans, i) => {
      for (const span of spans) buildStrake(m, hull, i === 0 ? 1 : -1, row, span);
    });
  });
  const across = (z: number, share: number, height: number) =>
    point(lerp(-1, 1, share) * (hull.halfWidth(z, height) - 0.07), height, hull.zAt(z, height));
  deck.forEach((spans, plank) => {
    const [left, right] = [plank / deck.length, (plank + 0.94) / deck.length];
    for (const span of spans) {
      const paint = m.vary(mix(BLEACHED, "wood3", plank % 2 ? 0.75 : 0.3), 0.04);
      const edge = (share: number, low: number) => (z: number) => across(z, share, deckHeight - low);
      const edges = [edge(left, 0.09), edge(left, 0), edge(right, 0), edge(right, 0.09)] as const;
      buildPlank(m, span, edges, () => paint);
    }
  });
  const floor = deckHeight - 0.1;
  const [from, to] = hold;
  m.face(
    [across(from, 0, floor), across(from, 1, floor), across(to, 1, floor), across(to, 0, floor)],
    HOLD,
    UP,
  );
  for (const [z, side, height] of ribs) {
    const path = [0, 0.5, 1].map((share) => hull.at(z, height * share, side, -0.1));
    pole(m, path, [0.11, 0.1, 0.07], WEATHERED, { ends: SPLINTER, hidden: "foot" });
  }
}

const UP = point(0, 1, 0);

function buildStrake(m: Modeller, hull: Hull, side: 1 | -1, row: number, span: Span): void {
  const high = 1 - row / STRAKES.length;
  const low = high - 1 / STRAKES.length;
  const lowest = row === STRAKES.length - 1;
  const edge = (share: number, out: number) => (z: number) =>
    hull.at(z, lowest && share === low ? -1.1 : hull.rail(z) * share, side, out);
  const [outer, inner] = side > 0 ? [0.03, -0.08] : [-0.08, 0.03];
  const edges = [edge(high, inner), edge(high, outer), edge(low, outer), edge(low, inner)] as const;
  const paint = m.vary(STRAKES[row], 0.08);
  buildPlank(m, span, edges, (face) => (row === 0 && face === 0 ? SPLINTER : paint));
}

type Edge = (z: number) => Point;

/**
 * A plank between four edges that run along the ship, anticlockwise as seen from the bow. Its broken ends are
 * slanted from the first two edges to the others, each its own way.
 */
function buildPlank(
  m: Modeller,
  [from, to]: Span,
  edges: readonly [Edge, Edge, Edge, Edge],
  paint: (side: number) => Paint,
): void {
  const slant = (z: number) =>
    z === STERN || z === BOW ? 0 : m.between(0.1, 0.24) * (m.random() < 0.5 ? 1 : -1);
  const [start, end] = [slant(from), slant(to)];
  const lengths = Math.max(1, Math.round((from - to) / 0.95));
  const rings = steps(0, 1, lengths).map((t) =>
    edges.map((edge, i) => {
      const lean = i < 2 ? 1 : -1;
      return edge(lerp(from + start * lean, to + end * lean, t));
    }),
  );
  skin(m, rings, (_, side) => paint(side), { foot: SPLINTER, lid: SPLINTER });
}

/** The flat stern, of upright boards, with two windows. */
function buildTransom(m: Modeller, hull: Hull): void {
  const count = STERN_BOARDS.length;
  const across = (share: number, y: number, z: number) =>
    point(lerp(-1, 1, share) * hull.halfWidth(STERN, Math.max(0, y)), y, z);
  STERN_BOARDS.forEach((height, i) => {
    const [left, right] = [i / count, (i + 0.96) / count];
    const lean = m.between(0.08, 0.2) * (i % 2 ? 1 : -1);
    const bands: readonly (readonly [number, Paint])[] = [
      [-1, STRAKES[4]],
      [0.75, WEATHERED],
      [1.35, STRAKES[1]],
      [height, BLEACHED],
    ];
    for (let band = 1; band < bands.length; band++) {
      const [low, high] = [bands[band - 1][0], bands[band][0]];
      const slant = band === bands.length - 1 ? lean : 0;
      const rings = [STERN + 0.06, STERN - 0.06].map((z) => [
        across(right, low, z),
        across(right, high + slant, z),
        across(left, high - slant, z),
        across(left, low, z),
      ]);
      const paint = m.vary(bands[band][1], 0.07);
      skin(m, rings, (_, side) => (side === 1 && slant ? SPLINTER : paint), {
        foot: paint,
        lid: mix(paint, "wood4", 0.35),
      });
    }
  });
  for (const x of [-0.42, 0.42]) {
    m.at({ x, y: 0.85, z: STERN + 0.04 }, () => {
      box(m, [0.46, 0.42, 0.08], "gold1");
      m.at({ y: 0.07, z: 0.02 }, () => box(m, [0.3, 0.28, 0.08], "night0"));
    });
  }
}

function buildBow(m: Modeller, hull: Hull): void {
  const stem = [-0.8, 1.2, 2.75].map((y) => point(0, y, hull.zAt(BOW, y)));
  pole(m, stem, [0.1, 0.11, 0.12], WEATHERED, { ends: SPLINTER });
  pole(m, [point(0, 2.2, -2.5), point(0.08, 2.7, -3.35)], [0.13, 0.1], WEATHERED, {
    sides: 5,
    ends: SPLINTER,
  });
}

/** Strips of the torn sail: from where to where along the yard, and how far they reach. */
const RAGS = [
  [0.04, 0.36, 1.15, "sail2"],
  [0.36, 0.62, 0.7, "sail1"],
  [0.62, 0.97, 1.4, "sail2"],
] as const;

function buildRig(m: Modeller): void {
  const stump = point(0.05, 2.15, -0.75);
  pole(m, [point(0, 1.1, -0.85), stump], [0.2, 0.17], WEATHERED, { sides: 6, ends: SPLINTER });
  for (const [x, z, height] of [
    [-0.06, -0.82, 0.5],
    [0.1, -0.7, 0.28],
  ] as const) {
    pole(m, [point(x, 2.1, z), point(x, 2.15 + height, z)], [0.09, 0.01], SPLINTER, { hidden: "both" });
  }
  // The upper mast lies over the starboard rail, its top in the water.
  const [broken, top] = [point(0.1, 2.3, -0.7), point(3, 0.95, 0.35)];
  pole(m, [broken, top], [0.15, 0.09], WEATHERED, { sides: 6, ends: SPLINTER });
  const middle = broken.clone().lerp(top, 0.5);
  const [left, right] = [
    middle.clone().add(point(-0.42, 0.28, 1.15)),
    middle.clone().add(point(0.42, -0.05, -1.15)),
  ];
  pole(m, [left, right], [0.07, 0.07], "wood2", { ends: SPLINTER });
  m.shaded(0.3, () => {
    for (const [from, to, length, paint] of RAGS) {
      const rag = (u: number, v: number) => {
        const away = 1 - v;
        // Torn to a point: the middle reaches farthest.
        const reach = away * length * (1 - 0.4 * Math.abs(u));
        const at = left.clone().lerp(right, lerp(from, to, (u * lerp(0.75, 1, v) + 1) / 2));
        return at.add(point(reach * 0.8, 0.1 + 0.12 * Math.sin(Math.PI * away) - reach * 0.62, reach * 0.3));
      };
      sheet(m, rag, [-1, 0.15, 1], [0, 0.5, 1], 0.03, () => paint);
    }
  });
}
