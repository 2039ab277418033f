// The giant tooth, carved out of blocks: a molar with cusps and roots in its gum, its dirt, its neighbours, and the mouth
// around them. `npm run assets -- teeth` writes them into the level. Everything lies within some 50 blocks of the level's
// start, since the parts of a large level that are farther away aren't drawn.
import { readFileSync, writeFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { clamp } from "../../src/engine/core/maths";
import type { BlockEntry } from "../../src/engine/level/level-def";
import { FOOD_OUTLINES } from "../../src/engine/modes/dental/block-food";
import { smoothstep } from "../../src/engine/modes/dental/mouth/noise";
import { Carving, type Filling, type Place, placesIn, SIDES } from "./carving";

export const GIANT_TOOTH_LEVEL = fileURLToPath(
  new URL("../../games/playground/levels/dente-gigante.json", import.meta.url),
);

const ENAMELS = tonesOf("tooth_enamel", 7);
const [ENAMEL] = ENAMELS;
/** The giant's neighbours: their gleams, and their enamel from its light middle to its edges. */
const [GLEAM, ...NEIGHBOURS] = tonesOf("tooth_far", 5);
/** The teeth of the upper jaw, which hang in the shade, from their light middle to their edges. */
const UPPERS = tonesOf("tooth_upper", 4);
/** The gum from its edge on the teeth to far from it. */
const GUM = [...tonesOf("tooth_gum", 3), ...tonesOf("tooth_jaw", 4)];
const GROOVE: Filling = { skin: "tooth_groove" };

/** Lists a surface's tones from light to dark. */
function tonesOf(skin: string, count: number): readonly Filling[] {
  return Array.from({ length: count }, (_, i) => ({ skin: i === 0 ? skin : `${skin}_${i + 1}` }));
}

/** Half the width and half the depth of the giant at some heights: the neck in the gum, and the crown's round belly. */
const GIRTH: readonly (readonly [height: number, width: number, depth: number])[] = [
  [-3, 10, 7.6],
  [4, 11.2, 9.2],
  [8, 12.2, 10.2],
  [12, 12.9, 10.8],
  [16, 13, 10.6],
  [19, 12, 10.4],
  [22, 9.6, 9],
  [25, 8, 6],
];
/** The height from which the cusps rise. */
const CUSPS_FOOT = 15;

/** What one molar has of its own. */
interface Molar {
  /** The domes on its chewing surface. From the front, those behind look out over the others. */
  readonly cusps: readonly {
    readonly x: number;
    readonly z: number;
    readonly radius: number;
    readonly height: number;
  }[];
  /** The grooves on its front. Below the height `fork` their ends lead aside by these slopes, and stop 3 lower. */
  readonly grooves: readonly {
    readonly x: number;
    readonly fork: number;
    readonly ends: readonly number[];
  }[];
  /** How far it is turned about its own axis, in radians. */
  readonly turn: number;
}

const GIANT: Molar = {
  cusps: [
    { x: -5.8, z: 6.4, radius: 8.2, height: 5.8 },
    { x: 6, z: 6.4, radius: 8.2, height: 5.4 },
    { x: -4, z: -5.6, radius: 7.8, height: 8 },
    { x: 5, z: -5.6, radius: 7.6, height: 7.4 },
  ],
  grooves: [{ x: 0, fork: 18, ends: [-1, 1] }],
  turn: 0,
};
const LEFT: Molar = {
  cusps: [
    { x: -5.2, z: 4, radius: 7.2, height: 6.2 },
    { x: 5.2, z: 4, radius: 7.2, height: 7.6 },
    { x: 3, z: -4, radius: 9, height: 5.2 },
  ],
  grooves: [{ x: -2.5, fork: 19.4, ends: [0] }],
  turn: 0.2,
};
const RIGHT: Molar = {
  cusps: [
    { x: -5.2, z: 4, radius: 7.2, height: 7.6 },
    { x: 5.2, z: 4, radius: 7.2, height: 6.2 },
    { x: -3, z: -4, radius: 9, height: 5.2 },
  ],
  grooves: [{ x: 2.5, fork: 19.4, ends: [0] }],
  turn: -0.12,
};
const UPPER_MOLAR: Molar = {
  cusps: [
    { x: -6, z: 3, radius: 7.4, height: 6.2 },
    { x: 5.8, z: 3, radius: 7.4, height: 5 },
  ],
  grooves: [],
  turn: 0,
};

function girth(y: number): readonly [width: number, depth: number] {
  const above = GIRTH.findIndex(([height]) => height > y);
  const [high, low] = [GIRTH[above], GIRTH[above - 1]];
  const share = (y - low[0]) / (high[0] - low[0]);
  return [low[1] + (high[1] - low[1]) * share, low[2] + (high[2] - low[2]) * share];
}

function chewingHeight({ cusps }: Molar, x: number, z: number): number {
  const domes = cusps.map(
    (cusp) =>
      cusp.height * Math.sqrt(Math.max(0, 1 - ((x - cusp.x) ** 2 + (z - cusp.z) ** 2) / cusp.radius ** 2)),
  );
  return CUSPS_FOOT + Math.max(...domes);
}

/** Tells how far a place lies from a molar's axis: up to 1 inside the molar, and more outside. */
function girdle(x: number, y: number, z: number): number {
  const [width, depth] = girth(y);
  return (Math.abs(x / width) ** 2.8 + Math.abs(z / depth) ** 2.8) ** (1 / 2.8);
}

function inMolar(molar: Molar, x: number, y: number, z: number): boolean {
  return y <= chewingHeight(molar, x, z) && girdle(x, y, z) <= 1;
}

function isGroove({ grooves }: Molar, x: number, y: number): boolean {
  return grooves.some(
    (groove) =>
      y > groove.fork - 3 &&
      groove.ends.some((slope) => Math.abs(x - groove.x - slope * Math.max(0, groove.fork - y)) < 0.63),
  );
}

/** Tells how dark a molar is at a place, from 0 to 1, as if it were an egg with a lamp before its upper left side.
 * The lamp reaches the cusps behind, too, which are darker than those in front. */
function shade(x: number, y: number, z: number): number {
  const out = [x / 150, (y - 11) / 170, Math.max(3, z) / 115];
  const lit = (-0.5 * out[0] + 0.5 * out[1] + 0.7 * out[2]) / Math.hypot(0.01, ...out);
  const gleam = 0.34 * Math.exp(-((x - 4.6) ** 2 + (y - 18.4) ** 2) / 7);
  const least = z < 0 ? 0.32 : 0.11;
  return clamp(least + 0.72 * (1 - lit) - gleam, 0, 0.85);
}

/** The small gleams on a molar's front cusps. */
const GLEAMS = [
  [-6, 19.5],
  [3, 18.5],
] as const;

function gleams(x: number, y: number, z: number): boolean {
  return z > 0 && GLEAMS.some(([right, up]) => Math.hypot(x - right, y - up) < 1.2);
}

/** The giant is darker towards its left edge and its gum, too. */
function giantShade(x: number, y: number, z: number): number {
  if (gleams(x, y, z)) return 0;
  const edge = 0.4 * smoothstep(7.5, 13, -x) + 0.12 * smoothstep(10, 4, y);
  return clamp(shade(x, y, z) + edge, 0.16, 0.8);
}

/** Here the gum begins to rise into the cheeks. */
const CHEEK = 38;

/** How far a neighbour's middle is from the giant's, to the side and back. */
const NEIGHBOUR = [28, 7] as const;

/** Finds the nearest tooth, and gives a place as that tooth sees it, in the giant's measure. The neighbours are smaller,
 * and lean so that whoever stands before the giant sees their fronts. */
function fromTooth(x: number, y: number, z: number): { at: Place; molar: Molar } {
  const [middle, back] = NEIGHBOUR;
  const behind = z + back;
  const aside = (x < 0 ? -1 : 1) * (Math.abs(x) - middle + 0.55 * behind);
  if (Math.abs(x) < 1.6 * Math.abs(aside)) return { at: [x, y, z], molar: GIANT };
  const molar = x < 0 ? LEFT : RIGHT;
  const [cos, sin] = [1.24 * Math.cos(molar.turn), 1.24 * Math.sin(molar.turn)];
  return { at: [cos * aside - sin * behind, 0.97 * (y + 4.5), sin * aside + cos * behind], molar };
}

/** Where the gum ends on the giant and on its neighbours, in an arc: its middle, half its width, and its height before the
 * tooth's roots. */
const EDGES = [
  { middle: 0, half: 13.8, low: 4.6 },
  { middle: 25.5, half: 11.5, low: 3.4 },
] as const;
/** The height of the gum's points between two teeth, and beside the last one. */
const POINT = 12;
const LAST_POINT = 6;

/** The gum covers each tooth's foot. Its edge rises a little between the two roots, and to a point beside the tooth. */
function gumEdge(x: number): number {
  const { half, low, middle } = EDGES[Math.abs(x) < EDGES[0].half ? 0 : 1];
  const aside = Math.min(1, Math.abs(Math.abs(x) - middle) / half);
  const point = Math.abs(x) < EDGES[1].middle ? POINT : LAST_POINT;
  return low + (point - low) * aside ** 5 + 1.7 * Math.max(0, 1 - aside / 0.24);
}

/** Tells how far a place lies before the row of teeth, where the gum begins to fall away. */
const beforeTeeth = (x: number, z: number) => z - 10.3 + 8.5 * smoothstep(8, 16, Math.abs(x));

/** The gum is round towards the lip and the throat. At both ends it becomes the cheeks. */
function gumHeight(x: number, z: number): number {
  const gum = gumEdge(x) - 0.35 * Math.max(0, beforeTeeth(x, z), -10 - z) ** 2;
  const cheek = CHEEK + 0.3 * Math.max(0, -z);
  if (Math.abs(x) < cheek) return gum;
  return Math.max(gum, LAST_POINT + 45 * smoothstep(cheek, 47, Math.abs(x)));
}

function gumAt(x: number, y: number, z: number): Filling | null {
  if (gumHeight(x, z) < y) return null;
  const aside = Math.abs(x);
  if (aside >= CHEEK) return GUM[Math.min(GUM.length - 1, Math.floor(4.6 + Math.hypot(y - 3, z + 5) / 16))];
  // The edge is a light rim. Below it the gum is darker between the roots, as if it were hollow there.
  const below = gumEdge(x) - y;
  if (below < 1.4 && beforeTeeth(x, z) < 1.5 && aside < 36) return GUM[0];
  const hollow = smoothstep(2, 5, below) * Math.max(0, 1 - Math.abs(aside - 14) / 3, 0.7 - aside / 2);
  return GUM[Math.floor(Math.min(4, 1 + 0.11 * below + hollow + aside / 35))];
}

/** The giant and its neighbours stand deep in the gum. */
function toothAt(x: number, y: number, z: number): Filling | null {
  const { at, molar } = fromTooth(x, y, z);
  if (y <= gumHeight(x, z) || !inMolar(molar, ...at)) return null;
  const covered = [fromTooth(x, y, z + 1), fromTooth(x, y + 1, z)].every((beside) =>
    inMolar(molar, ...beside.at),
  );
  // A groove leads straight back over the top.
  const [aside, up] = fromTooth(x, y, 2).at;
  if (isGroove(molar, aside, up) && !covered) return GROOVE;
  if (molar === GIANT) return ENAMEL;
  if (gleams(...at)) return GLEAM;
  return NEIGHBOURS[Math.floor(shade(...at) * NEIGHBOURS.length)];
}

/** The back of the mouth is an arch round the dark throat. */
function archAt(x: number, y: number): Filling | null {
  const out = Math.hypot(x / 37, (y - 8) / 23);
  return out < 1 ? null : GUM[out < 1.08 ? 3 : out < 1.22 ? 4 : out < 1.5 ? 5 : 6];
}

/** The upper jaw hangs so high that a wide window shows only the tips of its teeth until the player looks up. They end in
 * the gum at the height `neck`. Their flat backs are at `back`, their middles are `apart` from each other, and they are
 * `size` times as large as the giant. */
const UPPER = { neck: 49, back: -20, apart: 17.5, size: 0.66 } as const;

function upperJawAt(x: number, y: number, z: number): Filling | null {
  const number = clamp(Math.round(x / UPPER.apart), -2, 2);
  // The place as the nearest upper tooth sees it, upside down and in the giant's measure.
  const [aside, up, out] = [x - number * UPPER.apart, UPPER.neck - y, z - UPPER.back].map(
    (way) => way / UPPER.size,
  );
  // The gum's edge is an arc on each tooth, and a point between two.
  const above = y - UPPER.neck + 2 + 5 * Math.min(1, Math.abs(aside) / 13) ** 4;
  if (above >= 0)
    return z < UPPER.back + 5 ? GUM[above < 1.4 ? 3 : above < 6 ? 4 : above < 13 ? 5 : 6] : null;
  // A tooth has no back half, which would fill the gap between its cusps for an eye far below.
  if (out < 0 || !inMolar(UPPER_MOLAR, number % 2 ? -aside : aside, up, out)) return null;
  return UPPERS[Math.floor(shade(aside, up, 4) * UPPERS.length)];
}

function carveMouth(): Carving {
  const carving = new Carving();
  carving.carve([-47, -40, -31], [47, 36, 40], gumAt);
  carving.carve([-43, -2, -20], [43, 25, 11], toothAt);
  carving.carve([-47, 0, -31], [47, UPPER.neck, -31], archAt);
  // An upright phone that looks up sees a high piece of the upper jaw.
  carving.carve([-47, 33, -30], [47, 110, -13], upperJawAt);
  return carving;
}

/** A spot of dirt, which lies on the enamel or has eaten its way into it. */
interface Spot {
  readonly group: string;
  readonly skin: string;
  readonly at: Place;
  readonly radius: number;
  readonly on: boolean;
}

const STAIN = { group: "mancha", skin: "tooth_stain", on: false } as const;
const CARIES = { group: "carie", skin: "tooth_caries", on: false } as const;
const PLAQUE = { group: "placa", skin: "tooth_plaque", on: true } as const;
const TARTAR = { group: "tartaro", skin: "tooth_tartar", on: true } as const;
const FOOD = "comida";

const SPOTS: readonly Spot[] = [
  { ...STAIN, at: [-5, 16, 9], radius: 2.3 },
  { ...STAIN, at: [6, 19.6, 0], radius: 1.9 },
  { ...CARIES, at: [-3.5, 9.5, 10], radius: 3.3 },
  { ...CARIES, at: [-6.5, 19, 1], radius: 2 },
  { ...PLAQUE, at: [8, 11.5, 10], radius: 3 },
  { ...PLAQUE, at: [-13, 14, -1.5], radius: 1.7 },
  { ...TARTAR, at: [-9.3, 12.3, 8], radius: 2.5 },
  { ...TARTAR, at: [7, 18, 9], radius: 2.9 },
  { group: FOOD, skin: "tooth_food_3", at: [0.5, 18, 0], radius: 1.3, on: true },
];

/** Pieces of food that hang over the tooth's front: a leaf and a slice of carrot. */
const PIECES: readonly { readonly skin: string; readonly at: Place }[] = [
  { skin: "tooth_food_2", at: [-11, 19, 6] },
  { skin: "tooth_food", at: [3.5, 7.5, 11] },
];

function soil(carving: Carving): void {
  for (const { at, group, on, radius, skin } of SPOTS) {
    const reach = Math.ceil(radius) + 1;
    const places = placesRound(at, [reach, reach, reach]).filter(([x, y, z]) => {
      const far = Math.hypot(x - at[0], y - at[1], (z - at[2]) / 2) / radius;
      if (far >= 1) return false;
      const besides = SIDES.map(([dx, dy, dz]) => carving.get(x + dx, y + dy, z + dz));
      const here = carving.get(x, y, z);
      // A crumb fills its pit. Other dirt has no gum right behind it, which the tool would hurt next.
      return on
        ? !here && (group === FOOD || (besides.some(isEnamel) && !isGum(carving.get(x, y, z - 1))))
        : isEnamel(here) && besides.includes(undefined);
    });
    for (const place of places) carving.put(...place, { skin, group });
  }
  for (const piece of PIECES) hang(carving, piece);
}

/** Lays a piece over the tooth like a cloth, without gaps where the tooth recedes. */
function hang(carving: Carving, { at, skin }: (typeof PIECES)[number]): void {
  const outline = FOOD_OUTLINES[skin]!;
  const places = placesRound(at, [6, 6, 0])
    .filter(([x, y]) => CORNERS.some(([right, up]) => outline(x + right - at[0], y + up - at[1]) > 0))
    .map(([x, y]): Place => {
      let z = 14;
      while (z > at[2] && !carving.get(x, y, z - 1)) z--;
      return [x, y, z];
    });
  for (const [x, y, front] of places) {
    const besides = places.filter((other) => Math.abs(other[0] - x) + Math.abs(other[1] - y) === 1);
    const ahead = Math.max(front, ...besides.map((other) => other[2] - 1));
    for (const place of placesIn([x, y, front], [x, y, ahead])) carving.put(...place, { skin, group: FOOD });
  }
}

/** The middles of the four quarters of a block's front. */
const CORNERS = [-0.25, 0.25].flatMap((right) => [-0.25, 0.25].map((up) => [right, up] as const));

const isGum = (filling: Filling | undefined) => filling !== undefined && GUM.includes(filling);
const isEnamel = (filling: Filling | undefined) => filling === ENAMEL || filling === GROOVE;

function placesRound([x, y, z]: Place, [right, up, out]: Place): Place[] {
  const [cx, cy, cz] = [Math.round(x), Math.round(y), Math.round(z)];
  return placesIn([cx - right, cy - up, cz - out], [cx + right, cy + up, cz + out]);
}

/** Tells whether a place shows only once the caries before it is drilled away. */
function isHole(carving: Carving, x: number, y: number, z: number): boolean {
  const besides = SIDES.map(([dx, dy, dz]) => carving.get(x + dx, y + dy, z + dz));
  return besides.every(Boolean) && besides.some((beside) => beside?.group === CARIES.group);
}

export function giantTooth(): BlockEntry[] {
  const carving = carveMouth();
  soil(carving);
  carving.light(ENAMELS, (...at) => (isHole(carving, ...at) ? 0.9 : giantShade(...at)), GUM);
  return carving.boxes();
}

/** Writes the blocks into the level, one entry a line, as the formatter leaves them. */
export function makeGiantTooth(): void {
  const lines = giantTooth().map((entry) => {
    const fields = Object.entries(entry).map(
      ([name, value]) => `"${name}": ${JSON.stringify(value).replaceAll(",", ", ")}`,
    );
    return `    { ${fields.join(", ")} }`;
  });
  const level = readFileSync(GIANT_TOOTH_LEVEL, "utf8");
  const blocks = `"blocks": [\n${lines.join(",\n")}\n  ],\n  "entities"`;
  writeFileSync(
    GIANT_TOOTH_LEVEL,
    level.replace(/"blocks": \[[\s\S]*\n {2}\],\n {2}"entities"/, () => blocks),
  );
}
