// The watch tower of an island: stone below, a wooden gallery, a red roof.
import { TAU } from "../../../src/engine/core/maths";
import { Modeller, point } from "../kit/modeller";
import type { Paint } from "../kit/paint";
import { box, pole, turned } from "../kit/solids";
import { flag, gunBarrel } from "../ships/fittings";

/**
 * Shared by walls, gallery, parapet and roof, so that their corners line up. It has to be even, or
 * two neighbouring sides would get the same colour where colours alternate.
 */
const SIDES = 8;

export function buildTower(): Modeller {
  const m = new Modeller(71);
  // Returns a paint for each side. Swapping the two paints from one course to the next gives a
  // chequered wall.
  const masonry = (odd: Paint, even: Paint) => (side: number) => m.vary(side % 2 ? odd : even, 0.03);
  turned(
    m,
    SIDES,
    [
      [1.25, 0, masonry("stone1", "stone2")],
      [1.08, 0.35, masonry("stone3", "stone2")],
      [1, 0.95, masonry("stone2", "stone3")],
      [0.94, 1.5, masonry("stone3", "stone2")],
      [0.9, 2.1, "stone1"],
    ],
    { hidden: "top" },
  );
  m.at({ y: 2.05 }, () =>
    turned(
      m,
      SIDES,
      [
        [0.9, 0, "wood1"],
        [1.3, 0.24, "wood2"],
        [1.3, 0.42, "wood3"],
      ],
      { lid: "wood4" },
    ),
  );
  // The gallery's floor is at 2.05 + 0.42 = 2.47, so the blocks sink in by 0.01 and show no gap.
  around(SIDES, 1, 1.12, (place) =>
    m.at({ ...place, y: 2.46 }, () => box(m, [0.5, 0.3, 0.16], "stone3", { top: "stone4", hidden: "foot" })),
  );
  // Half a step puts the posts on the diagonals. Without turnY they stay square to the axes. They
  // end at 3.2, a little inside the roof that starts at 3.1.
  around(4, 0.5, 0.68, ({ x, z }) =>
    m.at({ x, z, y: 2.45 }, () => box(m, [0.12, 0.75, 0.12], "wood1", { hidden: "both" })),
  );
  const tiles = (odd: Paint, even: Paint) => (side: number) => (side % 2 ? odd : even);
  m.at({ y: 3.1 }, () =>
    turned(
      m,
      SIDES,
      [
        [1.22, 0, tiles("red1", "red2")],
        [0.62, 0.5, tiles("red2", "red3")],
        [0.06, 1.15, "gold2"],
        [0.14, 1.26, "gold2"],
        [0.02, 1.4, "gold2"],
      ],
      { foot: "wood1", hidden: "top" },
    ),
  );
  // Starts inside the gold tip, which ends at 3.1 + 1.4 = 4.5.
  pole(m, [point(0, 4.4, 0), point(0, 4.8, 0)], 0.03, "wood1");
  m.at({ y: 4.62 }, () => flag(m, { length: 0.95, height: 0.3, paints: ["gold2", "gold1"], panels: 3 }));
  m.at({ z: 1.06, turnX: -0.16 }, () => {
    box(m, [0.66, 0.92, 0.14], "wood1", { hidden: "foot" });
    m.at({ z: 0.05 }, () => box(m, [0.46, 0.78, 0.14], "wood3", { hidden: "foot" }));
  });
  for (const turnY of [TAU / 4, TAU / 2, (TAU * 3) / 4]) {
    // The outer turn applies to the shift inside it, so each window moves out to its own side. The
    // door has the fourth side, at positive z.
    m.at({ turnY }, () => m.at({ y: 1.2, z: 0.9 }, () => box(m, [0.2, 0.42, 0.1], "night0")));
  }
  m.at({ x: 0.5, y: 2.72, z: 0.82, turnY: 0.5, turnX: TAU / 4 - 0.1 }, () =>
    gunBarrel(m, 0.75, 0.11, ["stone0", "stone1"]),
  );
  return m;
}

/** Puts `count` things on a circle, each facing outwards. */
function around(
  count: number,
  shift: number,
  radius: number,
  build: (place: { x: number; z: number; turnY: number }) => void,
): void {
  for (let i = 0; i < count; i++) {
    // An angle of 0 points to positive z, hence the sine for x and the cosine for z. The shift
    // counts in steps: 0.5 of 4 places is 45 degrees.
    const turnY = ((i + shift) / count) * TAU;
    build({ x: Math.sin(turnY) * radius, z: Math.cos(turnY) * radius, turnY });
  }
}
