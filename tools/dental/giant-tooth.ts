// The giant tooth, carved out of blocks: a molar with cusps, deep in its gum, its dirt, its neighbours, and the mouth
// around them. `npm run assets -- teeth` writes them into the level. Everything lies within some 50 blocks of the level's
// start, since the parts of a large level that are farther away aren't drawn.
import { readFileSync, writeFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { clamp } from "../../src/engine/core/maths";
import type { BlockEntry } from "../../src/engine/level/level-def";
import { smoothstep } from "../../src/engine/modes/dental/mouth/noise";
import { hash4 } from "../../src/engine/world/position-hash";
import { Carving, type Filling, type Place, placesIn, SIDES } from "./carving";

export const GIANT_TOOTH_LEVEL = fileURLToPath(
  new URL("../../games/playground/levels/dente-gigante.json", import.meta.url),
);

const ENAMELS = tonesOf("tooth_enamel", 7);
const [ENAMEL] = ENAMELS;
/** The giant's neighbours from their light middle to their edges. */
const NEIGHBOURS = tonesOf("tooth_far", 4);
/** The gum from the edge at the giant's neck to far from it. */
const GUM = [...tonesOf("tooth_gum", 3), ...tonesOf("tooth_jaw", 4)];
const TONGUE: Filling = { skin: "tooth_tongue" };
/** The soft dark line where a tooth stands in the gum. */
const EDGE: Filling = { skin: "tooth_gum_4" };
const LIP = tonesOf("tooth_lip", 5);

/** Lists a surface's tones from light to dark. */
function tonesOf(skin: string, count: number): readonly Filling[] {
  return Array.from({ length: count }, (_, i) => ({ skin: i === 0 ? skin : `${skin}_${i + 1}` }));
}

/** Half the width and half the depth of the giant at some heights: the neck in the gum, and the crown's round belly. */
const GIRTH: readonly (readonly [height: number, width: number, depth: number])[] = [
  [-3, 8.4, 7.4],
  [1, 8.8, 7.8],
  [4, 9.6, 8.4],
  [8, 11.5, 9.8],
  [12, 12.5, 10.8],
  [16, 12.3, 10.4],
  [19, 11, 9],
  [22, 8.8, 7],
];
/** The middles of the cusps. Between these domes the chewing surface is as low as its grooves. */
const CUSPS = [-6.2, 6.2].flatMap((x) => [-4.6, 4.6].map((z) => [x, z] as const));
const CUSP_RADIUS = 6.7;
const CUSP_HEIGHT = 8.6;
const GROOVES = 12.8;

function girth(y: number): readonly [width: number, depth: number] {
  const above = GIRTH.findIndex(([height]) => height > y);
  const [high, low] = [GIRTH[above], GIRTH[above - 1]];
  const share = (y - low[0]) / (high[0] - low[0]);
  return [low[1] + (high[1] - low[1]) * share, low[2] + (high[2] - low[2]) * share];
}

function chewingHeight(x: number, z: number): number {
  const domes = CUSPS.map(([cx, cz]) => 1 - ((x - cx) ** 2 + (z - cz) ** 2) / CUSP_RADIUS ** 2);
  return GROOVES + CUSP_HEIGHT * Math.sqrt(Math.max(0, ...domes));
}

/** Tells how far a place lies from a molar's axis: up to 1 inside the molar, and more outside. */
function girdle(x: number, y: number, z: number): number {
  const [width, depth] = girth(clamp(y, -3, 21.9));
  return (Math.abs(x / width) ** 2.8 + Math.abs(z / depth) ** 2.8) ** (1 / 2.8);
}

function inMolar(x: number, y: number, z: number): boolean {
  return y <= 21.9 && y <= chewingHeight(x, z) && girdle(x, y, z) <= 1;
}

/** Tells how dark a molar is at a place, from 0 to 1, as if it were an egg with a lamp before its upper left side. */
function shade(x: number, y: number, z: number): number {
  // The groove between the two front cusps runs down to the middle of the tooth's front.
  if (Math.abs(x) < 0.6 && y > 9.5 && girdle(x, y, z + 1.24) > 1) return 0.9;
  const out = [x / 150, (y - 11) / 170, z / 115];
  const lit = (-0.5 * out[0] + 0.5 * out[1] + 0.7 * out[2]) / Math.hypot(0.01, ...out);
  const gleam = 0.34 * Math.exp(-((x - 4.6) ** 2 + (y - 18.4) ** 2) / 7);
  return clamp(0.11 + 0.72 * (1 - lit) - gleam, 0, 0.85);
}

/** Here the gum begins to rise into the cheeks. */
const CHEEK = 38;

/** The jaw curves back on both sides of the giant. */
const jaw = (x: number) => -0.004 * x ** 2;

/** How far a neighbour's middle is from the giant's, to the side and back. */
const NEIGHBOUR = [28, 7] as const;

/** Gives a place as the nearest tooth sees it, in the giant's measure, and whether that is the giant. The neighbours
 * are smaller, and lean so that whoever stands before the giant sees their fronts. */
function fromTooth(x: number, y: number, z: number): { at: Place; giant: boolean } {
  const [middle, back] = NEIGHBOUR;
  const behind = z + back;
  const aside = (x < 0 ? -1 : 1) * (Math.abs(x) - middle + 0.55 * behind);
  const giant = Math.abs(x) < 1.6 * Math.abs(aside);
  return { at: giant ? [x, y, z] : [1.24 * aside, 1.24 * (y + 1), 1.24 * behind], giant };
}

/** The gum's edge hangs low before the middle of each tooth and rises between the teeth. */
function gumEdge(x: number, z: number): number {
  const { at, giant } = fromTooth(x, 0, z);
  return 2 + 6.5 * clamp(Math.abs(at[0]) / (giant ? 15.5 : 11.5) - 0.1, 0, 0.9) ** 2;
}

/** The gum is round towards the lip. At both ends it becomes the cheeks. */
function gumHeight(x: number, z: number): number {
  const round = 0.16 * clamp(z - jaw(x) - 8.5, 0, 6) ** 2;
  const cheek = CHEEK + 0.3 * Math.max(0, -z);
  return gumEdge(x, z) - round + 45 * smoothstep(cheek, Math.min(47, cheek + 12), Math.abs(x));
}

function gumAt(x: number, y: number, z: number): Filling | null {
  const aside = Math.abs(x);
  const across = z - jaw(x);
  if (across < (aside < CHEEK ? -14 : -30) || across > (aside < CHEEK ? 14.5 : 55)) return null;
  if (gumHeight(x, z) < y) return null;
  // The gum is lightest round the giant's neck.
  const { at, giant } = fromTooth(x, 3, z);
  const rim = giant && girdle(...at) < 1.4 ? 1 : 0;
  const far =
    1 +
    0.17 * Math.max(0, 3 - y) +
    0.0025 * Math.min(aside, CHEEK) ** 2 -
    rim +
    0.2 * Math.max(0, aside - CHEEK);
  return GUM[clamp(Math.floor(far), 0, GUM.length - 1)];
}

/** The lower lip lies before the gum, and rises to its corners. Only a narrow window, which is high, shows its middle
 * from the start. */
function lipAt(x: number, y: number, z: number): Filling | null {
  const aside = 1 - Math.exp(-(x ** 2) / 700);
  const [up, out] = [(y + 21 - 5 * aside) / 8, (z - 22 + 12 * aside) / 8];
  if (Math.hypot(up, out) > 1) return null;
  // A gleam lies along its top, and its inner side is dark.
  const round = Math.atan2(out, up);
  return LIP[round < -0.35 ? 4 : round < -0.1 ? 2 : round < 0.2 ? 0 : clamp(Math.ceil(2.2 * round), 1, 4)];
}

/** The giant and its neighbours stand deep in the gum. */
function toothAt(x: number, y: number, z: number): Filling | null {
  const { at, giant } = fromTooth(x, y, z);
  const high = y - gumHeight(x, z);
  // The neighbours have a ridge before the groove between their front cusps and the back ones.
  const inside = inMolar(...at) || (!giant && at[1] < 12.5 + 0.5 * at[2] && girdle(...at) <= 1);
  if (high <= 0 || !inside) return null;
  if (high <= (giant ? 1 : 1.5)) return EDGE;
  return giant ? ENAMEL : NEIGHBOURS[Math.floor(clamp(shade(...at), 0, 0.999) * NEIGHBOURS.length)];
}

/** The back of the mouth is an arch round the dark throat. */
function archAt(x: number, y: number): Filling | null {
  const out = Math.hypot(x / 37, (y - 8) / 23);
  return out < 1 ? null : GUM[out < 1.1 ? 4 : 5];
}

function carveMouth(): Carving {
  const carving = new Carving();
  carving.carve([-47, -40, -31], [47, 36, 40], gumAt);
  carving.carve([-47, -29, 0], [47, -7, 31], lipAt);
  carving.carve([-43, -2, -20], [43, 22, 11], toothAt);
  const tongue = (x: number, y: number, z: number) => {
    const side = Math.hypot(x / 46, (z + 32) / 13);
    const groove = 3 * Math.exp(-((x / 4) ** 2));
    return side < 1 && y < 23 * Math.sqrt(1 - side ** 2) - groove ? TONGUE : null;
  };
  carving.carve([-46, 0, -32], [45, 23, -19], tongue, 2);
  carving.carve([-47, 0, -31], [47, 60, -31], archAt);
  return carving;
}

/** A spot of dirt. It lies on the enamel, or has eaten its way into it. */
interface Spot {
  readonly group: string;
  /** What it is made of, from its middle to its edge. */
  readonly skins: readonly string[];
  readonly at: Place;
  readonly radius: number;
  readonly on: boolean;
}

const STAIN = { group: "mancha", skins: ["tooth_stain", "tooth_stain_2"], on: false } as const;
const CARIES = {
  group: "carie",
  skins: ["tooth_caries", "tooth_caries_2", "tooth_caries_3"],
  on: false,
} as const;
const PLAQUE = { group: "placa", skins: ["tooth_plaque", "tooth_film"], on: true } as const;
const TARTAR = { group: "tartaro", skins: ["tooth_tartar", "tooth_tartar_2"], on: true } as const;
const FOOD = { group: "comida", skins: ["tooth_food", "tooth_food_3", "tooth_food_2"], on: true } as const;

const SPOTS: readonly Spot[] = [
  { ...STAIN, at: [-8, 13, 9], radius: 2.75 },
  { ...STAIN, at: [6, 22, -4], radius: 2.5 },
  { ...CARIES, at: [-2.2, 9.6, 10], radius: 3.7 },
  { ...CARIES, at: [-6, 22, -4], radius: 2.5 },
  { ...PLAQUE, at: [7, 13, 10], radius: 3.7 },
  { ...PLAQUE, at: [-13, 9, -4], radius: 3 },
  { ...TARTAR, at: [-7.2, 5, 8.4], radius: 2.4 },
  { ...TARTAR, at: [6.8, 5.2, 8.4], radius: 2.4 },
  { ...FOOD, at: [1, 18, 4], radius: 2.35 },
  { ...FOOD, at: [0, 17, -4], radius: 2.35 },
];

function soil(carving: Carving): void {
  for (const { at, group, on, radius, skins } of SPOTS) {
    const reach = Math.ceil(radius) + 1;
    const middle = at.map(Math.round) as [number, number, number];
    const far = (...[x, y, z]: Place) =>
      Math.hypot(x - at[0], y - at[1], (z - at[2]) / 2) / radius + 0.1 * hash4(x, y, z);
    const places = placesIn(
      middle.map((each) => each - reach) as [number, number, number],
      middle.map((each) => each + reach) as [number, number, number],
    ).filter(([x, y, z]) => {
      if (far(x, y, z) >= 1) return false;
      const besides = SIDES.map(([dx, dy, dz]) => carving.get(x + dx, y + dy, z + dz));
      const here = carving.get(x, y, z);
      return on ? !here && besides.includes(ENAMEL) : here === ENAMEL && besides.includes(undefined);
    });
    for (const place of places) {
      const skin = skins[Math.floor(far(...place) ** 1.9 * skins.length)];
      carving.put(...place, { skin, group });
    }
  }
}

/** Tells whether a place shows only once the caries before it is drilled away. */
function isHole(carving: Carving, x: number, y: number, z: number): boolean {
  const besides = SIDES.map(([dx, dy, dz]) => carving.get(x + dx, y + dy, z + dz));
  return besides.every(Boolean) && besides.some((beside) => beside?.group === CARIES.group);
}

export function giantTooth(): BlockEntry[] {
  const carving = carveMouth();
  soil(carving);
  carving.light(ENAMELS, (...at) => (isHole(carving, ...at) ? 0.9 : shade(...at)));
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
