// Rocks in the sea. Each part is a block cut by planes. All parts of a rock have the same slope at the top, which
// makes them look like one.
import type { Vector3 } from "three";
import { clamp, lerp, TAU } from "../../../src/engine/core/maths";
import { cutBlock, type Plane, stripedFace } from "../kit/cut-block";
import { areaNormal, Modeller, point } from "../kit/modeller";
import { mix, type Paint } from "../kit/paint";

/** Colours from the wet foot to the bright top. */
type Tones = readonly [Paint, Paint, Paint, Paint, Paint];

/**
 * buildCrag uses the first tone for the wet foot, the next two for steep sides, the fourth for
 * stripes and slanted edges and the last for flat tops.
 */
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
  /**
   * The number of leaning sides, 5 if left out. Each side also gets a slanted edge, so five sides
   * make 12 planes with the top and the foot.
   */
  sides?: number;
  /** Light stripes round the part, each from and to a share of its height. */
  stripes?: readonly (readonly [from: number, to: number])[];
}

/** What all parts of a rock have in common. */
interface Rock {
  tones: Tones;
  /** How much all tops rise towards x and z. */
  slope: readonly [number, number];
}

interface Formation extends Rock {
  /**
   * One modeller builds all crags in turn, so a change to the sides of one crag also changes the
   * shapes of those after it.
   */
  seed: number;
  crags: readonly Crag[];
}

/**
 * Shares of the crag's own height. On the crag of 2.3 this stripe runs from about 0.97 to 1.13, on
 * that of 1.25 from about 0.53 to 0.61.
 */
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

/**
 * A height above the ground, not a share, so that the wet band ends at the same level on all crags
 * and on the arch.
 */
const WET = 0.15;

function buildCrag(m: Modeller, crag: Crag, { tones, slope }: Rock): void {
  const { x, z, radius, height, stripes = [] } = crag;
  // Picks the paint above the wet foot by how far a face looks up: flat top, slanted edge or steep
  // side.
  const dry = (normal: Vector3, chance: number) => {
    if (normal.y > 0.8) return m.vary(tones[4], 0.015);
    if (normal.y > 0.46) return m.vary(mix(tones[3], tones[4], chance * 0.4), 0.02);
    // Steep sides are lighter towards positive z and negative x. The direction alone gives about
    // 0.05 to 0.95 and chance adds up to 0.11 either way, so the sum can leave 0 to 1 and needs
    // the clamp.
    const light = 0.5 + 0.315 * (normal.z - normal.x) + (chance - 0.5) * 0.22;
    return m.vary(mix(tones[1], tones[2], clamp(light, 0, 1)), 0.015);
  };
  m.at({ x, z }, () => {
    for (const ring of cutBlock(cragPlanes(m, crag, slope), Math.max(radius, height) * 2.2)) {
      const normal = areaNormal(ring).normalize();
      const chance = m.random();
      const plain = dry(normal, chance);
      // On tops and slanted edges the stripe has the plain colour and so disappears. Only steep
      // sides show it.
      const stripe = normal.y > 0.46 ? plain : tones[3];
      // Each entry paints up to its height, so a stripe takes two: plain up to its start, then
      // light up to its end. The heights must rise through the whole list, so a stripe has to
      // start above the wet bands, which end at 0.25.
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

/** The planes of a part: leaning sides, one sloping top, and a slanted edge above each side. */
function cragPlanes(
  m: Modeller,
  { radius, height, sides = 5 }: Crag,
  slope: readonly [number, number],
): Plane[] {
  // A random turn for each crag, so that their sides don't line up.
  const start = m.between(0, TAU);
  const around = (i: number) => start + (i / sides) * TAU;
  const planes: Plane[] = [
    { normal: point(slope[0], 1, slope[1]), distance: height * 0.96 },
    { normal: point(0, -1, 0), distance: 0 },
  ];
  for (let i = 0; i < sides; i++) {
    // Sides stray by up to 0.28 of a step and the edges between them by 0.2. With half a step
    // between the two, at least 0.02 remains, so their order round the rock never changes.
    const side = around(i + m.between(-0.28, 0.28));
    // The normal points slightly upwards, so each side leans inwards as it rises. Its y stays
    // below 0.46 at unit length, which makes dry treat it as a steep side.
    planes.push({
      normal: point(Math.cos(side), m.between(0.1, 0.34), Math.sin(side)),
      distance: radius * m.between(0.78, 1.08),
    });
    const bevel = around(i + 0.5 + m.between(-0.2, 0.2));
    const up = m.between(0.5, 1.1);
    // Before the random factor, and leaving the slope aside, the plane passes through the point at
    // 0.62 of the radius and 0.86 of the height. Half the slope is added to the normal, so that
    // the edges tilt along with the top.
    planes.push({
      normal: point(Math.cos(bevel) + slope[0] * 0.5, up, Math.sin(bevel) + slope[1] * 0.5),
      distance: ((radius * 0.62 + height * up * 0.86) / Math.hypot(1, up)) * m.between(0.9, 1),
    });
  }
  return planes;
}

/** Points along the arch from foot to foot: its upper side, its lower side, and half its depth. */
const ARCH = [
  { back: [-2.35, 0], belly: [-0.95, 0], deep: 1 },
  { back: [-2.1, 1.15], belly: [-0.85, 0.75], deep: 0.9 },
  { back: [-1.5, 2.1], belly: [-0.45, 1.35], deep: 0.85 },
  { back: [-0.45, 2.5], belly: [0.05, 1.55], deep: 0.66 },
  { back: [0.6, 2.25], belly: [0.55, 1.35], deep: 0.6 },
  { back: [1.5, 1.85], belly: [0.95, 0.9], deep: 0.62 },
  { back: [1.9, 0.95], belly: [1.05, 0.5], deep: 0.68 },
  { back: [2.15, 0], belly: [1.05, 0], deep: 0.8 },
] as const;

/** A natural arch on a thick and a thin leg, with grass on top. */
export function buildArch(): Modeller {
  const m = new Modeller(33);
  // Cuts through the arch with six corners each: two on the belly, one on the flank behind, two on
  // the back and one on the flank in front. Only the depth varies, so both feet stay at height 0.
  const cuts = ARCH.map(({ back: [x, y], belly: [innerX, innerY], deep }) => {
    const at = (share: number, z: number) =>
      point(lerp(innerX, x, share), lerp(innerY, y, share), z * deep * m.between(0.9, 1.1));
    return [at(0, 0.75), at(0, -0.75), at(0.72, -1), at(1, -0.5), at(1, 0.5), at(0.72, 1)];
  });
  // A span carries grass if it runs more than 1.5 times as far across as it rises or falls. That
  // holds for spans 2, 3 and 4. Indexes beyond the ends give false, which the calls for
  // neighbouring spans rely on.
  const isGreen = (i: number) => {
    const [from, to] = [ARCH[i]?.back, ARCH[i + 1]?.back];
    return from !== undefined && to !== undefined && to[0] - from[0] > 1.5 * Math.abs(to[1] - from[1]);
  };
  for (let i = 0; i < cuts.length - 1; i++) {
    for (let side = 0; side < 6; side++) {
      const next = (side + 1) % 6;
      // Corners a and b lie on this cut, c and d on the next one. Each call of buildTongue below
      // turns this order so that the edge shared with the grass comes first.
      const [a, b, c, d] = [cuts[i][side], cuts[i][next], cuts[i + 1][next], cuts[i + 1][side]];
      const isTop = side === 3;
      if (isTop && isGreen(i)) m.face([a, b, c, d], m.vary("grass2", 0.05), point(0, 1, 0));
      // Where the grass ends, it hangs over the rock.
      else if (side === 2 && isGreen(i)) buildTongue(m, b, c, d, a);
      else if (side === 4 && isGreen(i)) buildTongue(m, d, a, b, c);
      else if (isTop && isGreen(i - 1)) buildTongue(m, a, b, c, d);
      else if (isTop && isGreen(i + 1)) buildTongue(m, c, d, a, b);
      else buildStrata(m, [a, b, c, d]);
    }
  }
  // The boulders at the feet use the same tones and the same wet height as the arch, so they look
  // like pieces of it.
  const sandstone: Rock = { tones: SANDSTONE, slope: [0.2, 0.15] };
  for (const boulder of [
    { x: -1.75, z: 0.95, radius: 0.55, height: 0.75 },
    { x: 2, z: -0.75, radius: 0.5, height: 1 },
    { x: 1.5, z: 0.95, radius: 0.4, height: 0.45 },
  ]) {
    buildCrag(m, boulder, sandstone);
  }
  // The feet of both tufts lie just under the grass, which is about 2.39 and 2.21 high at these
  // places. They have to move along with ARCH.
  tuft(m, point(-0.75, 2.36, 0.1), 1.2, 5);
  tuft(m, point(0.7, 2.2, -0.1), 0.9, 4);
  return m;
}

/** Layers of rock that are at the same heights all round. */
function buildStrata(m: Modeller, ring: readonly Vector3[]): void {
  const normal = areaNormal(ring).normalize();
  const light = clamp(0.5 + 0.4 * (normal.z - normal.x) + 0.3 * normal.y, 0, 1);
  const plain = m.vary(mix("rock1", normal.y > 0.3 ? "rock3" : "rock2", light), 0.03);
  // Fixed heights let the layers run on from one face to the next. The last limit of 3 is above
  // the highest point of the arch.
  stripedFace(m, ring, normal, [
    [WET, "rock0"],
    [0.95, plain],
    [1.12, mix(plain, "rock3", 0.7)],
    [3, plain],
  ]);
}

/** A rock face with grass hanging over its edge from `a` to `b`. */
function buildTongue(m: Modeller, a: Vector3, b: Vector3, c: Vector3, d: Vector3): void {
  // The grass hangs down 0.45 at most. On a face 0.9 long it reaches halfway, and on one shorter
  // than 0.45 it covers the full length.
  const reach = Math.min(1, 0.45 / a.distanceTo(d));
  const [right, left] = [b.clone().lerp(c, reach), a.clone().lerp(d, reach)];
  const tip = left.clone().lerp(right, m.between(0.3, 0.7));
  // Taken from the whole face, so that the three triangles face the same way.
  const normal = areaNormal([a, b, c, d]);
  m.face([a, b, tip], m.vary("turf0", 0.05), normal);
  const rock = m.vary("rock3", 0.04);
  m.face([a, tip, left], rock, normal);
  m.face([tip, b, right], rock, normal);
  // With a reach of 1, left and right lie on d and c, and no rock is left to paint.
  if (reach < 1) buildStrata(m, [left, right, c, d]);
}

/** Some blades of grass, each a thin spike. */
function tuft(m: Modeller, foot: Vector3, size: number, blades: number): void {
  for (let i = 0; i < blades; i++) {
    // The foot's x turns the tuft, so that two tufts differ without a random draw.
    const angle = (i / blades) * TAU + foot.x;
    const away = point(Math.cos(angle), 0, Math.sin(angle));
    const aside = point(-away.z, 0, away.x).multiplyScalar(0.09 * size);
    const tip = foot.clone().addScaledVector(away, 0.28 * size);
    // Every second blade is 40% taller. At size 1.2 the tips rise by about 0.41 and 0.57.
    tip.y += 0.34 * size * (i % 2 ? 1.4 : 1);
    const inner = foot.clone().addScaledVector(away, -0.07 * size);
    const [left, right] = [foot.clone().add(aside), foot.clone().sub(aside)];
    const paint: Paint = (["grass2", "grass3", "turf0"] as const)[i % 3];
    m.face([left, right, tip], paint, away);
    // The vector methods change their own object, so aside is cloned to keep it whole for the next
    // face.
    m.face([right, inner, tip], paint, aside.clone().negate().sub(away));
    m.face([inner, left, tip], paint, aside.clone().sub(away));
  }
}
