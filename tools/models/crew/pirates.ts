// Captain, sailor and officer: their colours, hats, and the one thing each is known by.
import { TAU } from "../../../src/engine/core/maths";
import { type Modeller, type Point, point } from "../kit/modeller";
import { box, turned } from "../kit/solids";
import type { Figure } from "./figure";

const captain: Figure = {
  seed: 201,
  skin: "skin1",
  nose: "skin1",
  trousers: "night0",
  boots: "wood0",
  coat: {
    sides: 8,
    rings: [
      [2, 1.5, "red1"],
      [1.65, 2.8, "gold1"],
      [1.62, 3.2, "red2"],
      [1.45, 5, "red2"],
    ],
  },
  arms: { sleeve: "red2", cuff: "gold2", left: [0.55, 0], right: [0.8, 0.5] },
  details: (m) => {
    m.at({ y: 1.7, z: 1.2 }, () => box(m, [1, 3, 0.3], "sail2", { taper: 0.8 }));
    m.at({ y: 2.75, z: 1.4 }, () => box(m, [0.8, 0.7, 0.25], "gold2"));
    m.at({ y: 4.1, z: 0.78 }, () => box(m, [2.1, 1.75, 1.75], "wood0", { taper: [1.4, 1.12] }));
    m.at({ y: 5.4, z: 1.78 }, () => box(m, [1.6, 0.36, 0.3], "wood0"));
    m.at({ x: 2.25, y: 4.5, z: 0.25, turnZ: -0.15, scale: 1.15 }, () => buildParrot(m));
  },
  hat: buildTricorne,
  hatLean: 0.16,
};

const sailor: Figure = {
  seed: 203,
  skin: "skin0",
  nose: "skin0",
  trousers: "wood2",
  boots: "wood0",
  coat: {
    sides: 7,
    rings: [
      [1.65, 1.6, "red1"],
      [1.62, 2.2, "sail2"],
      [1.56, 2.85, "coat1"],
      [1.5, 3.5, "sail2"],
      [1.45, 4.15, "coat1"],
      [1.3, 5, "sail2"],
    ],
  },
  arms: { sleeve: "sail2", cuff: "coat1", left: [0.5, 0], right: [1, 0.9] },
  eyePatch: true,
  details: (m) => {
    m.at({ y: 4.85, z: 1.15 }, () => box(m, [1.7, 0.6, 0.8], "wood1", { taper: [1.2, 1] }));
    m.at({ x: -3.05, y: 3.3, z: 1.7, turnX: 0.35, turnZ: 0.25, scale: 1.1 }, () => buildCutlass(m));
  },
  hat: buildHeadscarf,
  hatLean: 0.12,
};

const officer: Figure = {
  seed: 205,
  skin: "skin2",
  nose: "skin1",
  trousers: "sail2",
  boots: "night0",
  coat: {
    sides: 8,
    rings: [
      [1.95, 1.5, "coat0"],
      [1.55, 2.8, "sail2"],
      [1.55, 3.15, "coat1"],
      [1.4, 5, "coat1"],
    ],
  },
  arms: { sleeve: "coat1", cuff: "gold2", left: [0.45, 0], right: [1, 0.9] },
  details: (m) => {
    m.at({ y: 1.7, z: 1.15 }, () => box(m, [0.9, 3.1, 0.3], "sail2"));
    for (const side of [1, -1]) {
      m.at({ x: side * 1.75, y: 4.6 }, () => box(m, [1.4, 0.55, 1.5], "gold1", { top: "gold2", taper: 0.8 }));
    }
    m.at({ y: 5.4, z: 1.75 }, () => box(m, [1.6, 0.34, 0.25], "wood2"));
    m.at({ x: -2.9, y: 3.6, z: 1.7, turnY: -1.15, turnX: TAU / 4 - 0.55 }, () => buildTelescope(m));
  },
  hat: buildBicorne,
  hatLean: 0.14,
};

export const PIRATES = { captain, sailor, officer };

/** Three corners, the brim turned up between them, with a gold edge and a feather. */
function buildTricorne(m: Modeller): void {
  /** Six points round the head: corners and the middles between them, in turn. */
  const ring = (
    corner: readonly [radius: number, height: number],
    middle: readonly [number, number],
  ): Point[] =>
    Array.from({ length: 6 }, (_, i) => {
      const angle = (i / 6) * TAU;
      const [radius, height] = i % 2 ? middle : corner;
      return point(Math.sin(angle) * radius, height, Math.cos(angle) * radius * 0.95);
    });
  const band = ring([1.8, 0], [1.8, 0]);
  const fold = ring([3.3, 0.35], [2.05, 1.45]);
  const edge = ring([3.6, 0.5], [2.3, 1.8]);
  const inner = ring([3.17, 0.64], [2.02, 1.94]);
  const crown = ring([1.4, 0.5], [1.4, 0.5]);
  for (let i = 0; i < 6; i++) {
    const next = (i + 1) % 6;
    const outward = band[i]!.clone().add(band[next]!);
    const between = (a: Point[], b: Point[]) => [a[i]!, a[next]!, b[next]!, b[i]!];
    m.face(between(band, fold), "night1", outward.clone().setY(-6));
    m.face(between(fold, edge), "gold2", outward.clone().setY(-2));
    m.face(between(edge, inner), "gold3", point(0, 1, 0));
    m.face(between(crown, inner), "night0", outward.clone().negate().setY(9));
  }
  turned(
    m,
    6,
    [
      [1.7, 0, "night1"],
      [1.4, 1.5, "night1"],
    ],
    { lid: "night2" },
  );
  m.at({ x: -1.35, y: 0.9, z: -0.5, turnZ: 0.5, turnX: -0.5 }, () =>
    box(m, [0.5, 2.3, 1], "red3", { taper: 0.5 }),
  );
}

function buildHeadscarf(m: Modeller): void {
  m.at({ y: -0.2 }, () =>
    turned(
      m,
      8,
      [
        [2, 0, "red2"],
        [2, 0.6, "red2"],
        [1.65, 1.5, "red3"],
        [0.7, 2.05, "red3"],
      ],
      { squeezeZ: 0.95 },
    ),
  );
  m.at({ y: -0.1, z: -1.9 }, () => {
    box(m, [0.8, 0.7, 0.6], "red1");
    for (const side of [1, -1]) {
      m.at({ x: side * 0.3, y: -0.9, z: -0.35, turnZ: side * 0.45, turnX: 0.4 }, () =>
        box(m, [0.5, 1.3, 0.2], "red2", { taper: 0.5 }),
      );
    }
  });
}

/** Wide and flat, worn across: two upright flaps with a gold edge, a red badge on the front one. */
function buildBicorne(m: Modeller): void {
  const rim = [
    [-3.4, 0.35],
    [-2.2, 1.65],
    [0, 2.6],
    [2.2, 1.65],
    [3.4, 0.35],
  ] as const;
  const foot = (x: number) => 0.35 - 0.5 * (1 - Math.abs(x) / 3.4);
  for (const side of [1, -1]) {
    /** Away from the head's middle line, the more so the nearer to the middle of the flap. */
    const depth = (x: number, share: number) => side * share * (1.85 - Math.abs(x) * 0.5);
    const outward = point(0, 0, side);
    for (let i = 0; i < rim.length - 1; i++) {
      const [[x, y], [nextX, nextY]] = [rim[i]!, rim[i + 1]!];
      const edge = (share: number, lift: number) => [
        point(x, y + lift, depth(x, share)),
        point(nextX, nextY + lift, depth(nextX, share)),
      ];
      const low = [point(nextX, foot(nextX), depth(nextX, 1)), point(x, foot(x), depth(x, 1))];
      const [band, top, inner] = [edge(1, 0), edge(1.06, 0.5), edge(0.78, 0.5)];
      m.face([...band, ...low], "coat0", outward);
      m.face([...band, ...[...top].reverse()], "gold2", outward);
      m.face([...top, ...[...inner].reverse()], "gold3", point(0, 1, 0));
      m.face([...inner, point(nextX, 0.4, 0), point(x, 0.4, 0)], "coat0", outward.clone().negate());
    }
  }
  const brim = [point(-3.4, 0.3, 0), point(0, -0.15, 1.85), point(3.4, 0.3, 0), point(0, -0.15, -1.85)];
  m.face(brim, "coat0", point(0, -1, 0));
  m.at({ y: 0.4 }, () => box(m, [2.6, 1.3, 1.6], "coat1", { taper: 0.75, hidden: "foot" }));
  m.at({ y: 1, z: 1.8 }, () => box(m, [0.9, 0.9, 0.3], "red2"));
}

function buildParrot(m: Modeller): void {
  box(m, [0.8, 1.3, 0.9], "grass2", { taper: 0.85, hidden: "top" });
  m.at({ y: 1.25, z: 0.1 }, () => box(m, [0.75, 0.7, 0.85], "red2", { taper: 0.8 }));
  m.at({ y: 1.4, z: 0.6 }, () => box(m, [0.32, 0.34, 0.4], "gold2", { taper: 0.6 }));
  m.at({ y: -0.7, z: -0.55, turnX: 0.5 }, () => box(m, [0.45, 1.1, 0.3], "coat1"));
}

function buildCutlass(m: Modeller): void {
  box(m, [0.9, 0.28, 0.9], "gold2");
  m.at({ y: 0.2 }, () => box(m, [0.24, 2.2, 0.7], "stone4", { leanZ: 0.35, hidden: "both" }));
  m.at({ y: 2.4, z: 0.35 }, () =>
    box(m, [0.24, 1.2, 0.7], "stone4", { taper: 0.2, leanZ: 0.6, hidden: "foot" }),
  );
}

function buildTelescope(m: Modeller): void {
  turned(
    m,
    6,
    [
      [0.36, -0.4, "gold1"],
      [0.38, 0.8, "gold2"],
      [0.52, 0.8, "gold1"],
      [0.52, 2.3, "gold2"],
    ],
    { lid: "coat2" },
  );
}
