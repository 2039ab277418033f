// The two arches: how large each tooth is, and the curve on which they stand. One unit is a centimetre.
import { CatmullRomCurve3, Vector3 } from "three";

export type ToothKind = "inc" | "can" | "pm" | "mol";

export interface ToothSize {
  readonly kind: ToothKind;
  /** The tooth's width along the arch. */
  readonly w: number;
  /** The tooth's height from the biting edge to the gum. */
  readonly h: number;
  readonly d: number;
  /** The height at which the biting edge lies. */
  readonly tip: number;
  readonly tilt: number;
  /** How far the chewing surface is turned to the front, where the player looks from. */
  readonly turn: number;
}

const tooth = (
  kind: ToothKind,
  w: number,
  h: number,
  d: number,
  tip: number,
  tilt: number,
  turn = 0,
): ToothSize => ({ kind, w, h, d, tip, tilt, turn });

/** The teeth from the midline backwards. The back teeth stand in steps, so that none hides the next. */
const UPPER_TEETH: readonly ToothSize[] = [
  tooth("inc", 0.86, 1.05, 0.7, 0, -0.2),
  tooth("inc", 0.66, 0.9, 0.62, 0.04, -0.17),
  tooth("can", 0.76, 1, 0.8, 0.02, -0.12),
  tooth("pm", 0.7, 0.82, 0.92, 0.04, -0.05, 0.2),
  tooth("pm", 0.66, 0.78, 0.92, -0.06, -0.04, 0.3),
  tooth("mol", 1.02, 0.72, 1.1, -0.2, -0.02, 0.35),
  tooth("mol", 0.92, 0.68, 1.05, -0.32, -0.02, 0.35),
];

const LOWER_TEETH: readonly ToothSize[] = [
  tooth("inc", 0.54, 0.9, 0.58, 0.25, 0.12),
  tooth("inc", 0.59, 0.95, 0.6, 0.25, 0.1),
  tooth("can", 0.69, 1.05, 0.75, 0.2, 0.08),
  tooth("pm", 0.72, 0.85, 0.78, 0.16, 0.03, 0.3),
  tooth("pm", 0.72, 0.8, 0.82, 0.28, 0.02, 0.4),
  tooth("mol", 1.12, 0.75, 1.05, 0.41, 0.01, 0.45),
  tooth("mol", 1.05, 0.7, 1, 0.54, 0.01, 0.45),
];

type ArchPoints = readonly (readonly [x: number, z: number])[];

const UPPER_ARCH: ArchPoints = [
  [0, 0.25],
  [0.95, 0.05],
  [1.7, -0.45],
  [2.2, -1.2],
  [2.6, -2],
  [2.95, -2.9],
  [3.25, -3.95],
  [3.45, -5],
  [3.5, -5.8],
];
const LOWER_ARCH: ArchPoints = UPPER_ARCH.map(([x, z]) => [0.92 * x, 0.95 * z - 0.45]);

interface ArchPoint {
  readonly p: Vector3;
  readonly t: Vector3;
  /** The direction that leads out of the mouth. */
  readonly out: Vector3;
}

class ArchCurve {
  private readonly curve: CatmullRomCurve3;
  readonly length: number;

  constructor(points: ArchPoints) {
    const places = points.map(([x, z]) => new Vector3(x, 0, z));
    this.curve = new CatmullRomCurve3(places, false, "centripetal");
    this.length = this.curve.getLength();
  }

  /** Gives the place on the curve at a distance from the midline. Distances to the left are negative. */
  at(far: number): ArchPoint {
    const share = Math.min(1, Math.abs(far) / this.length);
    const p = this.curve.getPointAt(share);
    const t = this.curve.getTangentAt(share);
    const out = new Vector3(-t.z, 0, t.x).normalize();
    if (far < 0) for (const vector of [p, t, out]) vector.x *= -1;
    return { p, t, out };
  }
}

export interface Arch {
  readonly upper: boolean;
  readonly curve: ArchCurve;
  readonly sizes: readonly ToothSize[];
  readonly spans: readonly ArchSpan[];
  /** The distance from the midline at which the last tooth ends. */
  readonly end: number;
}

/** The stretch of the arch that belongs to one tooth. */
export interface ArchSpan {
  readonly a: number;
  readonly b: number;
  readonly size: ToothSize;
}

function makeArch(upper: boolean): Arch {
  const sizes = upper ? UPPER_TEETH : LOWER_TEETH;
  let end = 0;
  const spans = sizes.map((size) => {
    const a = end;
    end += size.w;
    return { a, b: end, size };
  });
  return { upper, curve: new ArchCurve(upper ? UPPER_ARCH : LOWER_ARCH), sizes, spans, end };
}

export const UPPER = makeArch(true);
export const LOWER = makeArch(false);

/** Gives the stretch at a distance from the midline. Beyond the last tooth it is that tooth's. */
export function spanAt({ spans }: Arch, far: number): ArchSpan {
  return spans.find(({ a, b }) => far >= a && far < b) ?? spans.at(-1)!;
}
