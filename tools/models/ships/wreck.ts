// A broken ship on a reef, its bow raised. The grids below tell which planks are left.
import { lerp } from "../../../src/engine/core/maths";
import { Modeller, point } from "../kit/modeller";
import { mix, type Paint } from "../kit/paint";
import { pole, sheet, steps } from "../kit/solids";
import { Hull, line } from "./hull";

const LEFT = "#";

/** From the rail down to below the water, and from stern to bow. */
const SIDES = {
  starboard: [
    "...#######", //
    "...###.###",
    "..########",
    "..####.###",
    "#.########",
    "##########",
  ],
  port: [
    "...#.#####", //
    "...#..####",
    "..##..####",
    ".#####.###",
    "##########",
    "##########",
  ],
};
const SIDE_PAINTS: readonly Paint[] = ["wood2", "red0", "wood2", "wood1", "wood2", "wood1"];

/** Deck planks, "o" overgrown: a row is one length of the deck, from stern to bow. */
const DECK = [
  "#.##.##", //
  "##o#..#",
  "###.###",
  "#o..##o",
  "#######",
  "##o####",
  "#####o#",
];
const DECK_HEIGHT = 1.18;

/** Strips of the torn sail: from where to where along the yard, and how long they hang. */
const RAGS = [
  [0, 0.28, 1, "sail1"],
  [0.28, 0.5, 0.65, "sail0"],
  [0.5, 0.72, 1.25, "sail1"],
  [0.72, 0.95, 0.5, "sail0"],
] as const;

export function buildWreck(): Modeller {
  const m = new Modeller(101);
  const hull = new Hull(
    m,
    [
      [2.4, 0.8, 1.05, 1.1, 1.75],
      [1.2, 1, 1.3, 1.3, 1.6],
      [0, 1.05, 1.36, 1.34, 1.6],
      [-1.2, 0.9, 1.2, 1.24, 1.75],
      [-2.1, 0.5, 0.8, 0.95, 2],
      [-2.8, 0, 0.05, 0.14, 2.5],
    ],
    { bow: 0.2, stern: 0 },
  );
  m.at({ turnX: 0.17 }, () => {
    buildSide(m, hull, 1, SIDES.starboard);
    buildSide(m, hull, -1, SIDES.port);
    buildRibs(m, hull);
    buildDeck(m, hull);
    buildRig(m);
  });
  // It may lie lower than it is built and roll: the hull goes on below the water, and ends flat there.
  m.cutBelow(0);
  return m;
}

function buildSide(m: Modeller, hull: Hull, side: 1 | -1, rows: readonly string[]): void {
  const stations = steps(hull.stern, hull.bow, rows[0]!.length);
  rows.forEach((row, fromTop) => {
    const high = 1 - fromTop / rows.length;
    const low = high - 1 / rows.length;
    const lowest = fromTop === rows.length - 1;
    [...row].forEach((mark, i) => {
      if (mark !== LEFT) return;
      const [a, b] = [stations[i]!, stations[i + 1]!];
      const corner = (z: number, share: number, out: number) =>
        hull.at(z, lowest && share === low ? -1.1 : hull.rail(z) * share, side, out);
      const paint = m.vary(SIDE_PAINTS[fromTop]!, 0.07);
      const outer = [
        corner(a, low, 0.02),
        corner(b, low, 0.02),
        corner(b, high, 0.02),
        corner(a, high, 0.02),
      ];
      const inner = [
        corner(a, low, -0.06),
        corner(b, low, -0.06),
        corner(b, high, -0.06),
        corner(a, high, -0.06),
      ];
      m.face(outer, paint, point(side, 0, 0));
      m.face(inner, m.vary("wood2", 0.05), point(-side, 0, 0));
      // Where the next plank is gone, the broken edge shows.
      const edges = [
        { row: fromTop - 1, column: i, from: 3, to: 2, facing: point(0, 1, 0) },
        { row: fromTop + 1, column: i, from: 0, to: 1, facing: point(0, -1, 0) },
        { row: fromTop, column: i - 1, from: 0, to: 3, facing: point(0, 0, 1) },
        { row: fromTop, column: i + 1, from: 1, to: 2, facing: point(0, 0, -1) },
      ];
      for (const { row, column, from, to, facing } of edges) {
        if (rows[row]?.[column] === LEFT) continue;
        m.face([outer[from]!, outer[to]!, inner[to]!, inner[from]!], "wood4", facing);
      }
    });
  });
}

function buildRibs(m: Modeller, hull: Hull): void {
  const stem = [-0.8, 1.2, 2.7].map((y) => point(0, y, hull.zAt(hull.bow, y)));
  pole(m, stem, [0.09, 0.1, 0.11], "wood2", { ends: "wood4" });
  for (const z of [2.2, 1.7, 1.15, 0.6, 0, -0.6, -1.2, -1.8]) {
    const height = hull.rail(z) * (z > 1 ? 1.08 : 1.02);
    for (const side of [1, -1]) {
      const path = [0.1, 0.5, 1].map((share) => hull.at(z, height * share, side, -0.08));
      pole(m, path, [0.08, 0.08, 0.06], "wood3");
    }
  }
}

function buildDeck(m: Modeller, hull: Hull): void {
  const lengths = steps(1, -2.6, DECK.length);
  const thickness = 0.07;
  DECK.forEach((row, i) => {
    [...row].forEach((mark, j) => {
      if (mark === ".") return;
      const corner = (z: number, plank: number, height: number) => {
        const width = hull.halfWidth(z, DECK_HEIGHT) - 0.08;
        return point(lerp(-width, width, plank / row.length), height, z);
      };
      const ring = (height: number) => [
        corner(lengths[i]!, j, height),
        corner(lengths[i]!, j + 1, height),
        corner(lengths[i + 1]!, j + 1, height),
        corner(lengths[i + 1]!, j, height),
      ];
      const paint =
        mark === LEFT
          ? m.vary(mix("wood2", "wood3", j % 2 ? 0.8 : 0.45), 0.04)
          : m.vary(mix("wood2", "grass1", 0.75), 0.08);
      m.face(ring(DECK_HEIGHT), paint, point(0, 1, 0));
      m.face(ring(DECK_HEIGHT - thickness), "wood1", point(0, -1, 0));
    });
  });
  hull.strip(lengths, line(DECK_HEIGHT - thickness, -0.08), line(DECK_HEIGHT, -0.08), "in", "wood2");
}

function buildRig(m: Modeller): void {
  pole(
    m,
    [point(0, 1.1, -0.3), point(0.1, 2.6, -0.25), point(0.2, 3.3, -0.15)],
    [0.17, 0.14, 0.11],
    "wood2",
    {
      sides: 6,
      ends: "wood4",
    },
  );
  pole(m, [point(0.2, 3.25, -0.15), point(0.26, 3.65, -0.12)], [0.1, 0.015], "wood4");
  pole(m, [point(0, 2.2, -2.5), point(0.05, 2.75, -3.4)], [0.13, 0.09], "wood2", { sides: 5, ends: "wood4" });

  const [left, right] = [point(-1.15, 2.1, -0.5), point(1.25, 3, -0.2)];
  pole(m, [left, right], [0.05, 0.07], "wood2", { sides: 5, ends: "wood3" });
  m.shaded(0.3, () => {
    for (const [from, to, length, paint] of RAGS) {
      const rag = (u: number, v: number) => {
        // Torn to a point: the middle hangs lowest.
        const hang = (1 - v) * length * (1 - 0.45 * Math.abs(u));
        const at = left.clone().lerp(right, lerp(from, to, (u * lerp(0.7, 1, v) + 1) / 2));
        return at.add(point(0, -hang, -0.16 * Math.sin(Math.PI * (1 - v)) - 0.04));
      };
      sheet(m, rag, [-1, 0.1, 1], [0, 0.5, 1], 0.03, () => paint);
    }
  });
}
