// The body that all pirates share, 10 units high and facing +z. Head and hat are half of it, since players see
// pirates from above and tell them apart by their hats.
import { Modeller, point } from "../kit/modeller";
import type { Paint } from "../kit/paint";
import { box, type Ring, turned } from "../kit/solids";

export interface Pirate {
  seed: number;
  skin: Paint;
  nose: Paint;
  trousers: Paint;
  boots: Paint;
  /** The coat's rings from its lower edge to the neck. */
  coat: { sides: number; rings: readonly Ring[] };
  arms: {
    sleeve: Paint;
    cuff: Paint;
    /** How far each arm is held out, and how far it is raised forward. */
    left: readonly [out: number, forward: number];
    right: readonly [out: number, forward: number];
  };
  /** Whether a patch hides the eye on the pirate's left. */
  eyePatch?: boolean;
  /** Builds what is on the coat and the face, in the pirate's own measure. */
  details: (m: Modeller) => void;
  /** Builds the hat on top of the head. It leans back, so that light falls on the face. */
  hat: (m: Modeller) => void;
  hatLean: number;
}

const CROWN = 6.95;

export function buildPirate(pirate: Pirate): Modeller {
  const m = new Modeller(pirate.seed);
  const { skin, trousers, boots, coat, arms } = pirate;
  for (const side of [1, -1]) {
    m.at({ x: side * 0.74, z: 0.15 }, () => box(m, [1.08, 0.7, 1.5], boots));
    m.at({ x: side * 0.74, y: 0.7 }, () => box(m, [0.95, 1.1, 1], trousers, { hidden: "both" }));
  }
  turned(m, coat.sides, coat.rings, { squeezeZ: 0.78, hidden: "top" });
  buildArm(m, 1, arms.left, pirate);
  buildArm(m, -1, arms.right, pirate);
  m.at({ y: 5 }, () =>
    turned(
      m,
      8,
      [
        [1.2, 0, skin],
        [1.8, 0.6, skin],
        [1.85, 1.7, skin],
        [1.5, 2.5, skin],
      ],
      { squeezeZ: 0.92, hidden: "top" },
    ),
  );
  buildFace(m, pirate);
  pirate.details(m);
  m.at({ y: CROWN, turnX: -pirate.hatLean }, () => pirate.hat(m));
  return m;
}

function buildArm(
  m: Modeller,
  side: number,
  [out, forward]: readonly [number, number],
  { arms, skin }: Pirate,
): void {
  m.at({ x: side * 1.45, y: 4.5, turnZ: side * out, turnX: -forward }, () => {
    m.at({ y: -2.1 }, () => box(m, [0.85, 2.1, 0.95], arms.sleeve, { taper: 0.95, hidden: "foot" }));
    m.at({ y: -2.25 }, () => box(m, [1.08, 0.55, 1.15], arms.cuff));
    m.at({ y: -2.9 }, () => box(m, [0.75, 0.7, 0.8], skin, { hidden: "top" }));
  });
}

function buildFace(m: Modeller, { nose, eyePatch }: Pirate): void {
  for (const side of [1, -1]) {
    if (side === 1 && eyePatch) {
      m.at({ x: 0.62, y: 6.1, z: 1.62 }, () => box(m, [0.95, 0.85, 0.22], "night0"));
    } else {
      m.shaded(0, () => buildEye(m, side * 0.62, 6.42, 1.76));
    }
  }
  m.at({ y: 5.7, z: 1.69 }, () => box(m, [0.55, 0.6, 0.5], nose, { taper: [0.6, 0.3] }));
}

function buildEye(m: Modeller, x: number, y: number, z: number): void {
  const patch = (left: number, right: number, low: number, high: number, depth: number, paint: Paint) => {
    const ring = [
      point(left, low, depth),
      point(right, low, depth),
      point(right, high, depth),
      point(left, high, depth),
    ];
    m.face(ring, paint);
  };
  patch(x - 0.25, x + 0.25, y - 0.36, y + 0.36, z, "night0");
  patch(x - 0.03, x + 0.19, y + 0.04, y + 0.27, z + 0.03, "sea5");
}
