// Builds a ship or boat from its plan. To change one, edit the tables in fleet.ts.
import { TAU } from "../../../src/engine/core/maths";
import { Modeller, point } from "../kit/modeller";
import { mix, type Paint } from "../kit/paint";
import { box, pole, steps } from "../kit/solids";
import { type Flag, flag, gunBarrel, lantern, mast, sternWindow, yard } from "./fittings";
import { Hull, type Line, line, type Station } from "./hull";
import { hoist, type Sail } from "./sail";

export interface Deck {
  /** The deck's end toward the stern, and below, toward the bow. */
  from: number;
  to: number;
  height: number;
  /** For a raised deck: how much higher it is, its side above the hull's, and its own rail. */
  raised?: { by: number; side: Paint; rail: readonly [side: Paint, top: Paint] };
  /** Colours of the step to the next deck, from below. */
  step?: readonly Paint[];
}

export interface ShipPlan {
  seed: number;
  /** The stations from stern to bow. */
  stations: readonly Station[];
  rake: { stern: number; bow: number };
  /** Number of parts along the hull. */
  lengths: number;
  skin: {
    /** The wet strip at the water: its colour, and up to which share of the rail's height it reaches. */
    wet?: { paint: Paint; upTo: number };
    planks: readonly Paint[];
    /** The bar above the planks. The side above it reaches up to the rail. */
    belt?: { out: number; side: Paint; top: Paint; bulwark: Paint };
    inside: Paint;
    /** Thickness of the sides. */
    thickness: number;
  };
  rail: { height: number; out: number; inside: number; paints: readonly [side: Paint, top: Paint] };
  floor: { planks: number; paints: readonly [light: Paint, dark: Paint] };
  /** The decks from stern to bow. */
  decks: readonly Deck[];
  /** Forward of the last deck, the floor is steep and the rail has a ridge, so that nobody can stand there. */
  prow: { paint: Paint; ridgeFrom: number };
  stern: {
    /** The bands of colour from the water up, each with the height at which it ends. */
    bands: readonly (readonly [upTo: number, Paint])[];
    inside: Paint;
    /** The bar at the top of the stern. */
    bar: readonly [side: Paint, top: Paint];
    windows?: { rows: readonly (readonly [height: number, spacing: number])[]; frame: Paint; pane: Paint };
    lamps?: { at: readonly number[]; glow: Paint; frame: Paint };
  };
  stem: { size: number; paints: readonly [post: Paint, head: Paint] };
  masts?: readonly { z: number; height: number; radius: number; paints: readonly [Paint, Paint] }[];
  sails?: readonly (Sail & { yard: readonly [Paint, ends: Paint] })[];
  flag?: Flag & { z: number; staff: { from: number; to: number; paint: Paint } };
  guns?: { at: readonly number[]; height: number; port: Paint };
  gear?: readonly { x?: number; z: number; build: (m: Modeller) => void }[];
  /** Builds what only this ship has. */
  extras?: (m: Modeller, hull: Hull) => void;
}

export function buildShip(plan: ShipPlan): Modeller {
  const m = new Modeller(plan.seed);
  const hull = new Hull(m, plan.stations, plan.rake);
  buildSkin(hull, plan);
  buildDecks(m, hull, plan);
  buildStern(m, hull, plan);
  buildStem(m, hull, plan);
  for (const { z, height, radius, paints } of plan.masts ?? []) {
    const y = deckAt(plan, z).height;
    m.at({ y, z }, () => mast(m, height - y, radius, paints));
  }
  for (const sail of plan.sails ?? []) {
    hoist(m, sail);
    yard(m, sail.halfHead * 1.07, sail.head + 0.04, sail.z, ...sail.yard);
  }
  if (plan.flag) buildFlag(m, plan.flag);
  for (const z of plan.guns?.at ?? []) buildGuns(m, hull, z, plan.guns!);
  for (const { x, z, build } of plan.gear ?? []) m.at({ x, y: deckAt(plan, z).height, z }, () => build(m));
  plan.extras?.(m, hull);
  m.cutBelow(0);
  return m;
}

function deckAt({ decks }: ShipPlan, z: number): Deck {
  return decks.find(({ to }) => z >= to) ?? decks.at(-1)!;
}

function buildSkin(hull: Hull, { lengths, skin }: ShipPlan): void {
  const stations = steps(hull.stern, hull.bow, lengths);
  const wetTop = skin.wet?.upTo ?? 0;
  if (skin.wet) hull.strip(stations, hull.share(0, 0.03), hull.share(wetTop, 0.03), "out", skin.wet.paint);
  hull.planks(stations, wetTop, skin.belt ? 0.52 : 1, skin.planks, skin.belt ? 0.04 : 0.03);
  if (!skin.belt) return;
  const { out, side, top, bulwark } = skin.belt;
  hull.belt(stations, hull.share(0.5, out), 0.12, side, top);
  hull.strip(stations, hull.share(0.58), hull.share(0.99), "out", bulwark);
}

function buildDecks(m: Modeller, hull: Hull, plan: ShipPlan): void {
  const { decks, floor, prow, rail, skin } = plan;
  const tones = Array.from({ length: floor.planks }, (_, plank) =>
    mix(...floor.paints, (plank % 2 ? 0.55 : 0.05) + 0.35 * m.random()),
  );
  const plankPaint = (plank: number) => m.vary(tones[plank % tones.length], 0.025);
  const inset = skin.thickness - 0.02;

  decks.forEach((deck, i) => {
    const { from, to, height, raised, step } = deck;
    const isLast = i === decks.length - 1;
    const stations = steps(from, to, Math.max(1, Math.round((from - to) / 0.65)));
    hull.deck(stations, height, inset, floor.planks, plankPaint);
    const sides = [
      ...(i === 0 ? [hull.stern] : []),
      ...stations,
      ...(isLast ? steps(to, hull.bow, 2).slice(1) : []),
    ];
    const under = raised ? (z: number) => Math.max(hull.rail(z), height) + raised.by : hull.rail;
    hull.strip(sides, line(height, -skin.thickness), line(under, -skin.thickness), "in", skin.inside);
    if (raised) hull.strip(sides, hull.share(0.97), line(under), "out", raised.side);
    hull.handrail(sides, under, rail, raised?.rail ?? rail.paints, prow.ridgeFrom);
    const next = decks[i + 1];
    if (!next) return;
    const [low, high] = [height, next.height].sort((a, b) => a - b) as [number, number];
    hull.wall(to, low, high, next.height < height ? -1 : 1, inset, step ?? [skin.inside]);
  });

  const last = decks.at(-1)!;
  const steep = (z: number) => (z < last.to ? hull.rail(z) : last.height);
  hull.deck([last.to, hull.bow + 0.13], steep, inset, 2, () => prow.paint);
}

function buildStern(m: Modeller, hull: Hull, { stern, decks, skin }: ShipPlan): void {
  const z = hull.stern;
  const top = stern.bands.at(-1)![0];
  let from = 0;
  for (const [upTo, paint] of stern.bands) {
    hull.wall(z, from, upTo, 1, -0.03, [paint]);
    from = upTo;
  }
  hull.wall(decks[0].from, decks[0].height, top, -1, skin.thickness, [stern.inside]);
  const { bar, windows, lamps } = stern;
  const { thickness } = skin;
  m.at({ y: top - 0.01, z: hull.zAt(z, top) - thickness * 0.7 }, () =>
    box(m, [hull.halfWidth(z, top) * 2 + 0.16, thickness * 1.2, thickness * 2.3], bar[0], { top: bar[1] }),
  );
  for (const [height, spacing] of windows?.rows ?? []) {
    for (const x of [-spacing, 0, spacing]) {
      const place = { x, y: height, z: hull.zAt(z, height) - 0.01, turnX: 0.18 };
      m.at(place, () => sternWindow(m, windows!.frame, windows!.pane));
    }
  }
  for (const x of lamps?.at ?? []) {
    const place = { x, y: top + 0.1, z: hull.zAt(z, top) - 0.07, scale: x === 0 ? 1.7 : 1.4 };
    m.at(place, () => lantern(m, lamps!.glow, lamps!.frame));
  }
}

/** The post at the bow, with a carved head on it. */
function buildStem(m: Modeller, hull: Hull, { stem }: ShipPlan): void {
  const { size } = stem;
  const [post, head] = stem.paints;
  const top = hull.rail(hull.bow);
  const path = [0, 0.5, 1].map((t) => point(0, top * t, hull.zAt(hull.bow, top * t) + 0.02));
  pole(m, path, [0.14 * size, 0.16 * size, 0.18 * size], post, { hidden: "both" });
  m.at({ y: top - size * 0.28, z: hull.zAt(hull.bow, top) }, () => {
    box(m, [0.33 * size, 0.35 * size, 0.36 * size], post, { taper: 1.9, hidden: "top" });
    m.at({ y: 0.35 * size }, () => box(m, [0.72 * size, 0.5 * size, 0.8 * size], head, { taper: 0.04 }));
  });
}

/** How far flags are blown to one side, so that they don't touch the sail before them. */
const WIND = 0.6;

function buildFlag(m: Modeller, plan: NonNullable<ShipPlan["flag"]>): void {
  const { z, staff, height } = plan;
  pole(m, [point(0, staff.from, z), point(0, staff.to, z)], 0.045, staff.paint);
  m.at({ y: staff.to - height * 0.55, z, turnY: WIND }, () => flag(m, plan));
}

/** Guns on both sides, which look out of their ports. */
function buildGuns(
  m: Modeller,
  hull: Hull,
  z: number,
  { height, port }: NonNullable<ShipPlan["guns"]>,
): void {
  const half = 0.23;
  const edge = (y: number): Line => line(y, 0.012);
  hull.strip([z + half, z - half], edge(height - half), edge(height + half), "out", port);
  for (const side of [1, -1]) {
    const from = hull.at(z, height, side, -0.16);
    m.at({ x: from.x, y: from.y, z: from.z, turnZ: (-side * TAU) / 4 }, () =>
      gunBarrel(m, 0.52, 0.115, ["stone0", "stone1"]),
    );
  }
}
