// Guns on their carriages, looking toward +z.
import { TAU } from "../../../src/engine/core/maths";
import { Modeller, point } from "../kit/modeller";
import type { Paint } from "../kit/paint";
import { box, pole, type Ring, turned } from "../kit/solids";

/**
 * The barrel and its bore are both turned with this count, so the corners of the lip meet those of
 * the muzzle.
 */
const SIDES = 8;

interface Gun {
  seed: number;
  /** The barrel as turned, breech first. */
  barrel: readonly Ring[];
  /** Height of the barrel's axis, how far its breech lies back, and how much the muzzle is raised. */
  mount: { height: number; back: number; raised: number };
  /**
   * Runs in the gun's own space, before the barrel is added, with the ground at y = 0 and the
   * muzzle toward +z.
   */
  carriage: (m: Modeller) => void;
}

const shipGun: Gun = {
  seed: 301,
  barrel: [
    [0.08, -0.2, "stone1"],
    [0.11, -0.12, "stone1"],
    [0.07, -0.04, "stone0"],
    [0.27, 0, "stone1"],
    [0.29, 0.12, "gold1"],
    [0.29, 0.2, "stone0"],
    [0.25, 0.75, "gold1"],
    [0.25, 0.83, "stone0"],
    [0.2, 1.5, "stone1"],
    [0.28, 1.58, "stone1"],
    [0.26, 1.76, "stone2"],
  ],
  mount: { height: 0.74, back: 0.72, raised: 0.07 },
  carriage: (m) => {
    cheeks(
      m,
      0.34,
      ["wood2", "wood3"],
      [
        [-0.85, 0.34],
        [-0.3, 0.52],
        [0.3, 0.72],
      ],
      0.62,
    );
    // The axle's height equals the wheels' radius, 0.2, so the wheels reach down to the ground and
    // no further.
    for (const z of [-0.6, 0.42]) {
      m.at({ y: 0.2, z }, () => {
        // Ends at 0.56, just inside the wheels' outer faces at 0.5 + 0.14 / 2 = 0.57, so the axle
        // doesn't show there.
        pole(m, [point(-0.56, 0, 0), point(0.56, 0, 0)], 0.07, "wood1");
        for (const side of [1, -1]) m.at({ x: side * 0.5 }, () => blockWheel(m, side, 0.2, 0.14));
      });
    }
  },
};

/** A fortress gun: black iron with gold rings, on a red carriage with four stout wheels. */
const greatGun: Gun = {
  seed: 302,
  barrel: [
    [0.1, -0.28, "gold1"],
    [0.16, -0.17, "gold2"],
    [0.1, -0.05, "stone0"],
    [0.42, 0, "stone1"],
    [0.45, 0.16, "gold2"],
    [0.45, 0.3, "stone0"],
    [0.39, 1.05, "gold2"],
    [0.39, 1.2, "stone0"],
    [0.31, 2.15, "stone1"],
    [0.44, 2.34, "gold2"],
    [0.41, 2.6, "gold2"],
  ],
  mount: { height: 1.06, back: 1.12, raised: 0.16 },
  carriage: (m) => {
    // Lifts the boards by 0.1 on top of the 0.14 that `cheeks` adds itself, so they start at 0.24.
    m.at({ y: 0.1 }, () =>
      cheeks(
        m,
        0.5,
        ["red1", "red2"],
        [
          [-1.15, 0.4],
          [-0.5, 0.64],
          [0.15, 0.9],
        ],
        0.86,
      ),
    );
    // Reaches 0.45 to each side, a little into the boards, whose inner faces are at 0.5 - 0.07 =
    // 0.43. So no gap shows between them.
    m.at({ y: 0.3, z: -0.15 }, () => box(m, [0.9, 0.14, 1.9], "wood2", { hidden: "foot" }));
    for (const z of [-0.78, 0.56]) {
      m.at({ y: 0.31, z }, () => {
        // Longer than the wheels need: they end at 0.785, so the gold ends stand out as hubs.
        pole(m, [point(-0.82, 0, 0), point(0.82, 0, 0)], 0.08, "gold1");
        for (const side of [1, -1]) m.at({ x: side * 0.7 }, () => blockWheel(m, side, 0.31, 0.17));
      });
    }
  },
};

/** A field gun: two great wheels, and a trail that rests on the ground behind. */
const fieldGun: Gun = {
  seed: 303,
  barrel: [
    [0.07, -0.18, "stone1"],
    [0.09, -0.1, "stone1"],
    [0.06, -0.03, "stone0"],
    [0.21, 0, "stone1"],
    [0.22, 0.1, "gold1"],
    [0.22, 0.17, "stone0"],
    [0.17, 1.2, "stone1"],
    [0.23, 1.27, "stone1"],
    [0.21, 1.42, "stone2"],
  ],
  mount: { height: 0.86, back: 0.5, raised: 0.2 },
  carriage: (m) => {
    for (const side of [1, -1]) {
      // The two beams draw together toward the back, and their low ends sink into the block that
      // joins them.
      pole(m, [point(side * 0.2, 0.74, 0.3), point(side * 0.1, 0.08, -1.55)], [0.13, 0.09], "wood2");
    }
    m.at({ y: 0, z: -1.55 }, () => box(m, [0.4, 0.14, 0.26], "stone1"));
    pole(m, [point(-0.62, 0.62, 0.08), point(0.62, 0.62, 0.08)], 0.07, "wood1");
    for (const side of [1, -1]) m.at({ x: side * 0.55, y: 0.62, z: 0.08 }, () => spokedWheel(m, 0.56));
  },
};

export const GUNS = { shipGun, greatGun, fieldGun };

export function buildGun({ seed, barrel, mount, carriage }: Gun): Modeller {
  const m = new Modeller(seed);
  carriage(m);
  // The barrel is turned upright, so almost a quarter turn lays it along +z. What is missing from
  // the quarter, in radians, lifts the muzzle. The ring at 0 lands at z = -back, and the knob
  // behind it has negative heights.
  m.at({ y: mount.height, z: -mount.back, turnX: TAU / 4 - mount.raised }, () => {
    turned(m, SIDES, barrel, { hidden: "top" });
    // The last ring must be the muzzle, since the lip starts from its radius and end. For the ship
    // gun the lip narrows from 0.26 to about 0.16, and the bore goes 0.12 deep.
    const [radius, end] = barrel.at(-1)!;
    // The mouth is a hole: a bright lip, and the dark bore within.
    turned(
      m,
      SIDES,
      [
        [radius, end, "stone3"],
        [radius * 0.62, end, "night0"],
        [radius * 0.55, end - 0.12, "night0"],
      ],
      { hidden: "foot" },
    );
  });
  return m;
}

/** Two stepped side boards. `steps` give where each step begins and how high it is; the last runs to `front`. */
function cheeks(
  m: Modeller,
  halfGap: number,
  [side, top]: readonly [Paint, Paint],
  steps: readonly (readonly [from: number, height: number])[],
  front: number,
): void {
  for (const x of [halfGap, -halfGap]) {
    steps.forEach(([from, height], i) => {
      // A step ends where the next begins, so steps must be listed from back to front, or a box
      // gets a negative length. The ship gun's boxes run from -0.85 to -0.3, then to 0.3, then to
      // 0.62.
      const to = steps[i + 1]?.[0] ?? front;
      m.at({ x, y: 0.14, z: (from + to) / 2 }, () => box(m, [0.14, height, to - from], side, { top }));
    });
  }
}

function blockWheel(m: Modeller, side: number, radius: number, width: number): void {
  // Turns the wheel's axis to point away from the gun on either side, so that the second ring is
  // the outer one on both.
  m.at({ turnZ: (-side * TAU) / 4 }, () =>
    turned(m, 8, [
      [radius, -width / 2, "wood1"],
      [radius, width / 2, "wood3"],
    ]),
  );
}

function spokedWheel(m: Modeller, radius: number): void {
  const half = 0.07;
  const inner = radius * 0.78;
  // The outline returns to its first ring, which makes a closed hoop with an open middle. Caps
  // would fill that middle, so both are hidden.
  m.at({ turnZ: TAU / 4 }, () =>
    turned(
      m,
      10,
      [
        [radius, -half, "stone1"],
        [radius, half, "wood3"],
        [inner, half, "wood2"],
        [inner, -half, "wood3"],
        [radius, -half, "stone1"],
      ],
      { hidden: "both" },
    ),
  );
  for (let i = 0; i < 5; i++) {
    // The half step points one spoke straight down: i = 2 gives half a turn.
    const angle = ((i + 0.5) / 5) * TAU;
    const end = point(0, Math.cos(angle) * inner, Math.sin(angle) * inner);
    pole(m, [end, point(0, 0, 0)], 0.05, "wood3", { hidden: "both" });
  }
  // Two short hubs, one on each face, cover the place where the spokes meet. They reach 0.11 from
  // the middle, past the rim's 0.07.
  for (const side of [1, -1]) m.at({ x: side * 0.06 }, () => blockWheel(m, side, 0.13, 0.1));
}
