// Rocks in the sea. A crag is a block cut by planes; all crags of a group share the slope of their tops, which
// makes them one rock.
import type { Vector3 } from "three";
import { clamp, lerp, TAU } from "../../../src/engine/core/maths";
import { cutBlock, type Plane, stripedFace } from "../kit/cut-block";
import { areaNormal, Modeller, point } from "../kit/modeller";
import { mix, type Paint } from "../kit/paint";

/** From the wet foot to the lit top. */
type Tones = readonly [Paint, Paint, Paint, Paint, Paint];

const SANDSTONE: Tones = ["rock0", "rock1", "rock2", "rock3", "rock4"];
const GRANITE: Tones = [
  "stone0",
  mix("stone1", "stone2", 0.35),
  mix("stone2", "stone3", 0.25),
  "stone3",
  "stone4",
];

interface Crag {
  x: number;
  z: number;
  radius: number;
  height: number;
  sides?: number;
  /** Light stripes round it: from which share of its height to which. */
  stripes?: readonly (readonly [from: number, to: number])[];
}

/** What all crags of a group share. */
interface Rock {
  tones: Tones;
  /** Slope of all tops, toward x and z. */
  slope: readonly [number, number];
}

interface Formation extends Rock {
  seed: number;
  crags: readonly Crag[];
}

const LOW_STRIPE = [0.42, 0.49] as const;
const HIGH_STRIPE = [0.66, 0.7] as const;

export const FORMATIONS = {
  rock: {
    seed: 21,
    tones: SANDSTONE,
    slope: [0.28, 0.18],
    crags: [
      { x: -0.1, z: -0.1, radius: 0.92, height: 2.3, stripes: [LOW_STRIPE, HIGH_STRIPE] },
      { x: 0.95, z: 0.35, radius: 0.66, height: 1.25, stripes: [LOW_STRIPE] },
      { x: -0.85, z: 0.65, radius: 0.58, height: 0.85 },
      { x: 0.25, z: 1.15, radius: 0.45, height: 0.5 },
    ],
  },
  stone: {
    seed: 52,
    tones: GRANITE,
    slope: [-0.4, 0.3],
    crags: [
      { x: 0.1, z: -0.1, radius: 0.82, height: 2.4, sides: 6 },
      { x: -0.75, z: 0.5, radius: 0.62, height: 1.5 },
      { x: 0.85, z: 0.3, radius: 0.55, height: 0.95 },
      { x: 0.15, z: 1.05, radius: 0.42, height: 0.5 },
    ],
  },
  largeStone: {
    seed: 58,
    tones: GRANITE,
    slope: [0.35, 0.28],
    crags: [
      { x: -0.25, z: -0.25, radius: 1.25, height: 2.6, sides: 6 },
      { x: 1.15, z: 0.25, radius: 0.85, height: 1.7 },
      { x: -1.3, z: 0.6, radius: 0.75, height: 1.2 },
      { x: 0.1, z: 1.3, radius: 0.62, height: 0.7 },
      { x: 0.75, z: -1.15, radius: 0.6, height: 0.9 },
    ],
  },
} satisfies Record<string, Formation>;

export function buildFormation(formation: Formation): Modeller {
  const m = new Modeller(formation.seed);
  for (const crag of formation.crags) buildCrag(m, crag, formation);
  return m;
}

const WET = 0.15;

function buildCrag(m: Modeller, crag: Crag, { tones, slope }: Rock): void {
  const { x, z, radius, height, stripes = [] } = crag;
  const dry = (normal: Vector3, chance: number) => {
    if (normal.y > 0.8) return m.vary(tones[4], 0.015);
    if (normal.y > 0.46) return m.vary(mix(tones[3], tones[4], chance * 0.4), 0.02);
    const light = 0.5 + 0.315 * (normal.z - normal.x) + (chance - 0.5) * 0.22;
    return m.vary(mix(tones[1], tones[2], clamp(light, 0, 1)), 0.015);
  };
  m.at({ x, z }, () => {
    for (const ring of cutBlock(cragPlanes(m, crag, slope), Math.max(radius, height) * 2.2)) {
      const normal = areaNormal(ring).normalize();
      const chance = m.random();
      const plain = dry(normal, chance);
      const stripe = normal.y > 0.46 ? plain : tones[3];
      const bands = stripes.flatMap(([from, to]) => [
        [height * from, plain] as const,
        [height * to, stripe] as const,
      ]);
      stripedFace(m, ring, normal, [
        [WET, tones[0]],
        [WET + 0.1, mix(tones[0], tones[1], 0.55)],
        ...bands,
        [height * 2, plain],
      ]);
    }
  });
}

/** Leaning sides, one sloping top, and a bevel above each side. */
function cragPlanes(
  m: Modeller,
  { radius, height, sides = 5 }: Crag,
  slope: readonly [number, number],
): Plane[] {
  const start = m.between(0, TAU);
  const around = (i: number) => start + (i / sides) * TAU;
  const planes: Plane[] = [
    { normal: point(slope[0], 1, slope[1]), distance: height * 0.96 },
    { normal: point(0, -1, 0), distance: 0 },
  ];
  for (let i = 0; i < sides; i++) {
    const side = around(i + m.between(-0.28, 0.28));
    planes.push({
      normal: point(Math.cos(side), m.between(0.1, 0.34), Math.sin(side)),
      distance: radius * m.between(0.78, 1.08),
    });
    const bevel = around(i + 0.5 + m.between(-0.2, 0.2));
    const up = m.between(0.5, 1.1);
    planes.push({
      normal: point(Math.cos(bevel) + slope[0] * 0.5, up, Math.sin(bevel) + slope[1] * 0.5),
      distance: ((radius * 0.62 + height * up * 0.86) / Math.hypot(1, up)) * m.between(0.9, 1),
    });
  }
  return planes;
}

const ARCH = { lengths: 8, sides: 7, halfSpan: 1.35, rise: 1.85, foot: 0.92, crown: 0.56 };

/** A natural arch, grown over on top. */
export function buildArch(): Modeller {
  const m = new Modeller(33);
  const { lengths, sides, halfSpan, rise, foot, crown } = ARCH;
  const spine = Array.from({ length: lengths + 1 }, (_, i) => {
    const angle = (Math.PI * i) / lengths;
    return point(-Math.cos(angle) * halfSpan, Math.sin(angle) ** 0.8 * rise, Math.sin(angle * 2) * 0.12);
  });
  const rings = spine.map((middle, i) => {
    const along = spine[Math.min(lengths, i + 1)]!.clone()
      .sub(spine[Math.max(0, i - 1)]!)
      .normalize();
    const aside = point(0, 0, 1);
    const outward = along.cross(aside);
    const radius = lerp(foot, crown, Math.sin((Math.PI * i) / lengths)) * m.between(0.92, 1.08);
    return Array.from({ length: sides }, (_, k) => {
      const angle = ((k + 0.25) / sides) * TAU;
      const r = radius * m.between(0.86, 1.12);
      return middle
        .clone()
        .addScaledVector(aside, Math.cos(angle) * r * 0.9)
        .addScaledVector(outward, Math.sin(angle) * r);
    });
  });
  for (let i = 0; i < lengths; i++) {
    for (let k = 0; k < sides; k++) {
      const next = (k + 1) % sides;
      const ring = [rings[i]![k]!, rings[i]![next]!, rings[i + 1]![next]!, rings[i + 1]![k]!];
      const normal = areaNormal(ring).normalize();
      const height = (ring[0]!.y + ring[2]!.y) / 2;
      stripedFace(m, ring, normal, [
        [WET, SANDSTONE[0]],
        [rise * 2, archPaint(m, normal, height)],
      ]);
    }
  }
  m.cutBelow(0);
  const sandstone: Rock = { tones: SANDSTONE, slope: [0.2, 0.15] };
  for (const boulder of [
    { x: -1.75, z: 0.75, radius: 0.55, height: 0.75 },
    { x: 1.7, z: -0.75, radius: 0.5, height: 1 },
    { x: 1.3, z: 0.95, radius: 0.4, height: 0.45 },
  ]) {
    buildCrag(m, boulder, sandstone);
  }
  tuft(m, point(-0.35, 2.35, 0.1), 1.2, 5);
  tuft(m, point(0.5, 2.25, -0.1), 0.9, 4);
  return m;
}

function archPaint(m: Modeller, normal: Vector3, height: number): Paint {
  if (normal.y > 0.52 && height > 1.5) return m.vary("grass2", 0.06);
  if (normal.y > 0.45) return "rock4";
  if (normal.y > 0.15) return m.vary("rock3", 0.04);
  return m.vary(mix("rock1", "rock2", clamp(0.55 + normal.z * 0.4, 0, 1)), 0.04);
}

/** Some blades of grass, each a thin spike. */
function tuft(m: Modeller, foot: Vector3, size: number, blades: number): void {
  for (let i = 0; i < blades; i++) {
    const angle = (i / blades) * TAU + foot.x;
    const away = point(Math.cos(angle), 0, Math.sin(angle));
    const aside = point(-away.z, 0, away.x).multiplyScalar(0.09 * size);
    const tip = foot.clone().addScaledVector(away, 0.28 * size);
    tip.y += 0.34 * size * (i % 2 ? 1.4 : 1);
    const inner = foot.clone().addScaledVector(away, -0.07 * size);
    const [left, right] = [foot.clone().add(aside), foot.clone().sub(aside)];
    const paint: Paint = (["grass2", "grass3", "turf0"] as const)[i % 3]!;
    m.face([left, right, tip], paint, away);
    m.face([right, inner, tip], paint, aside.clone().negate().sub(away));
    m.face([inner, left, tip], paint, aside.clone().sub(away));
  }
}
