// Captain, sailor and officer: their colours, their hats, and the thing by which players know each of them.
import { lerp, TAU } from "../../../src/engine/core/maths";
import { type Modeller, type Point, point } from "../kit/modeller";
import { mix, type Paint } from "../kit/paint";
import { box, skin, turned } from "../kit/solids";
import type { Pirate } from "./pirate";

const captain: Pirate = {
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
    m.at({ y: 4.2, z: 0.85 }, () => box(m, [1.3, 1.15, 1.4], "wood1", { taper: [1.9, 1.2] }));
    m.at({ y: 5.36, z: 1.72 }, () => box(m, [1.7, 0.3, 0.3], "wood2", { taper: [0.6, 1] }));
    m.at({ x: 2.25, y: 4.5, z: 0.25, turnZ: -0.15, scale: 1.15 }, () => buildParrot(m));
  },
  hat: buildTricorne,
  hatLean: 0.16,
};

const sailor: Pirate = {
  seed: 203,
  skin: mix("skin0", "skin1", 0.4),
  nose: mix("skin0", "skin1", 0.15),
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
    // A broad grin.
    m.at({ y: 5.18, z: 1.3 }, () => box(m, [1.1, 0.34, 0.4], "sea5", { taper: [1.2, 1.2] }));
    m.at({ x: -3.05, y: 3.3, z: 1.7, turnX: 0.35, turnZ: 0.25, scale: 1.1 }, () => buildCutlass(m));
  },
  hat: buildHeadscarf,
  hatLean: 0.12,
};

const officer: Pirate = {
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

type Cut = readonly [radius: number, height: number];

/** A hat with three corners and a gold edge. The brim stands up between them. It is highest in front, with a skull on
 * it, and leaves the face free; a white feather bends over the top. */
function buildTricorne(m: Modeller): void {
  /** Six points round the head, beginning in front: the middles of the brim's sides and the corners between them, in
   * turn. */
  const ring = (front: Cut, corner: Cut, back: Cut): Point[] =>
    Array.from({ length: 6 }, (_, i) => {
      const angle = (i / 6) * TAU;
      const [radius, height] = i === 0 ? front : i % 2 ? corner : back;
      return point(Math.sin(angle) * radius, height, Math.cos(angle) * radius * 0.95);
    });
  const band = ring([1.85, 0.1], [1.75, 0], [1.75, 0]);
  const fold = ring([1.6, 1.95], [2.75, 0.45], [1.9, 1.1]);
  const edge = ring([1.62, 2.4], [3.2, 0.75], [2.1, 1.5]);
  const inner = ring([1.2, 2.4], [2.5, 0.95], [1.65, 1.6]);
  const crown = ring([0.9, 0.9], [1.2, 0.6], [1.2, 0.6]);
  for (let i = 0; i < 6; i++) {
    const next = (i + 1) % 6;
    const outward = band[i].clone().add(band[next]).setY(0);
    const between = (a: Point[], b: Point[]) => [a[i], a[next], b[next], b[i]];
    m.face(between(band, fold), "night0", outward);
    m.face(between(fold, edge), "gold2", outward);
    m.face(between(edge, inner), "gold2", point(0, 1, 0));
    m.face(between(crown, inner), "night0", outward.clone().negate().setY(4));
  }
  turned(
    m,
    6,
    [
      [1.5, 0, "night1"],
      [1.15, 1.55, "night1"],
    ],
    { lid: "night1", hidden: "foot" },
  );
  m.shaded(0.2, () => m.at({ y: 0.95, z: 1.78, turnX: -0.12 }, () => paintSkull(m)));
  const quill = [point(1.5, 0.9, 0.5), point(0.8, 1.8, -0.3), point(-0.5, 1.9, -1.2), point(-1.8, 1.1, -2.2)];
  m.shaded(0.3, () => plume(m, quill, [0.15, 0.55, 0.65, 0.05], ["sail2", "sea5"]));
}

/** A skull that faces +z, with its middle at the origin. */
function paintSkull(m: Modeller): void {
  const shape = (outline: readonly (readonly [number, number])[], z: number, paint: Paint) =>
    m.face(
      outline.map(([x, y]) => point(x, y, z)),
      paint,
      point(0, 0, 1),
    );
  shape(
    [
      [-0.3, -0.55],
      [0.3, -0.55],
      [0.62, 0],
      [0.5, 0.55],
      [-0.5, 0.55],
      [-0.62, 0],
    ],
    0.1,
    "sail2",
  );
  for (const side of [1, -1]) {
    shape(
      [
        [side * 0.1, -0.1],
        [side * 0.42, -0.1],
        [side * 0.42, 0.24],
        [side * 0.1, 0.24],
      ],
      0.14,
      "night0",
    );
  }
}

/** A feather that lies flat along its quill. */
function plume(
  m: Modeller,
  quill: readonly Point[],
  halfWidths: readonly number[],
  [under, top]: readonly [Paint, Paint],
): void {
  const rings = quill.map((at, i) => {
    const along = quill[Math.min(i + 1, quill.length - 1)].clone().sub(quill[Math.max(0, i - 1)]);
    const aside = along.cross(point(0, 1, 0)).setLength(halfWidths[i]);
    const ridge = point(0, halfWidths[i] * 0.3, 0);
    return [at.clone().add(aside), at.clone().add(ridge), at.clone().sub(aside), at.clone().sub(ridge)];
  });
  skin(m, rings, (_, side) => (side < 2 ? top : under), { hidden: "both" });
}

/** A red cloth with white dots and a knot behind. */
function buildHeadscarf(m: Modeller): void {
  const squeezeZ = 0.95;
  const [brow, bend, top] = [
    [2, 0.4],
    [1.72, 1.25],
    [0.75, 1.85],
  ] as const;
  m.at({ y: -0.2 }, () => {
    turned(
      m,
      8,
      [
        [2, 0, "red1"],
        [...brow, "red2"],
        [...bend, "red2"],
        [...top, "red2"],
      ],
      { squeezeZ, hidden: "foot" },
    );
    m.shaded(0.2, () => {
      for (let side = 0; side < 8; side++) {
        const [low, high] = side % 2 ? [bend, top] : [brow, bend];
        paintDot(m, (side / 8) * TAU, low, high, squeezeZ);
      }
    });
  });
  m.at({ y: -0.1, z: -1.9 }, () => {
    box(m, [0.8, 0.7, 0.6], "red1");
    for (const side of [1, -1]) {
      m.at({ x: side * 0.35, y: -0.5, z: -0.3, turnZ: side, turnX: -0.9 }, () =>
        box(m, [0.6, 1.5, 0.2], "red2", { taper: 1.5 }),
      );
    }
  });
}

/** A dot in the middle of a face between two rings of eight sides. */
function paintDot(m: Modeller, angle: number, low: Cut, high: Cut, squeezeZ: number): void {
  const out = Math.cos(TAU / 16);
  const at = (share: number, aside: number) => {
    const radius = lerp(low[0], high[0], share) * out + 0.03;
    const x = Math.sin(angle) * radius + Math.cos(angle) * aside;
    const z = Math.cos(angle) * radius - Math.sin(angle) * aside;
    return point(x, lerp(low[1], high[1], share) + 0.03, z * squeezeZ);
  };
  m.face(
    [at(0.2, 0), at(0.5, 0.3), at(0.8, 0), at(0.5, -0.3)],
    "sea5",
    point(Math.sin(angle), 1, Math.cos(angle)),
  );
}

/** A hat worn across the head: two flaps that meet in a gold ridge, with a ribbon in front. */
function buildBicorne(m: Modeller): void {
  const cuts = [
    { x: -3, low: 0.35, high: 0.6, half: 0.3 },
    { x: -1.7, low: 0.1, high: 1.5, half: 1.35 },
    { x: 0, low: 0, high: 2.1, half: 1.85 },
    { x: 1.7, low: 0.1, high: 1.5, half: 1.35 },
    { x: 3, low: 0.35, high: 0.6, half: 0.3 },
  ];
  const rings = cuts.map(({ x, low, high, half }) => [
    point(x, low, -half),
    point(x, high, -half * 0.25 - 0.1),
    point(x, high, half * 0.25 + 0.1),
    point(x, low, half),
  ]);
  const paints: readonly Paint[] = ["coat0", "gold2", "coat0", "coat0"];
  skin(m, rings, (_, side) => paints[side], { foot: "gold2", lid: "gold2" });
  m.at({ y: 0.95, z: 1.2, turnX: TAU / 4 - 0.65 }, () => {
    turned(
      m,
      6,
      [
        [0.62, 0, "red2"],
        [0.55, 0.25, "red2"],
      ],
      { lid: "sail2", hidden: "foot" },
    );
  });
}

/** A parrot that looks forward, with a round chest, a hooked beak, folded wings and a long tail. */
function buildParrot(m: Modeller): void {
  m.at({ y: -0.15, turnX: -0.2 }, () =>
    turned(
      m,
      5,
      [
        [0.3, 0, "gem1"],
        [0.58, 0.6, "gem1"],
        [0.46, 1.2, "red2"],
        [0.36, 1.95, "red3"],
      ],
      { hidden: "foot" },
    ),
  );
  m.at({ y: 1.2, z: 0.05, turnX: 0.5 }, () =>
    box(m, [0.34, 0.4, 0.75], "gold2", { taper: [0.6, 0.9], hidden: "foot" }),
  );
  for (const side of [1, -1]) {
    m.at({ x: side * 0.52, y: -0.1, z: -0.25, turnX: 0.3 }, () =>
      box(m, [0.2, 1.05, 0.65], "coat1", { taper: 0.7, hidden: "foot" }),
    );
  }
  m.at({ y: -1, z: -0.75, turnX: 0.5 }, () => box(m, [0.4, 1.2, 0.2], "gold2", { hidden: "top" }));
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
