// The giant tooth, carved out of blocks: a molar with cusps and grooves in its gum, its dirt, its neighbours on the
// curved jaw, and the far side of the mouth. `npm run assets -- teeth` writes them into the level.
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

const ENAMELS = tonesOf("tooth_enamel", 6);
const [ENAMEL] = ENAMELS;
/** The other teeth from their light middle to their edges. */
const OTHERS = tonesOf("tooth_far", 4);
/** The gum from the edge at the giant's neck to far from it. */
const GUM = [...tonesOf("tooth_gum", 3), ...tonesOf("tooth_jaw", 4)];
const TONGUE: Filling = { skin: "tooth_tongue" };
const PALATE: Filling = { skin: "tooth_gum_4" };
const CHEEK = tonesOf("tooth_cheek", 3);

/** Lists a surface's tones from light to dark. */
function tonesOf(skin: string, count: number): readonly Filling[] {
  return Array.from({ length: count }, (_, i) => ({ skin: i === 0 ? skin : `${skin}_${i + 1}` }));
}

/** A molar's half width and half depth at some heights above its neck. */
const CROWN: readonly (readonly [height: number, width: number, depth: number])[] = [
  [0, 7, 6],
  [3, 7.8, 6.5],
  [7, 8.2, 6.8],
  [10, 7.8, 6.5],
  [13, 6.3, 5],
];
const CUSPS = [-3.9, 3.9].flatMap((x) => [-3, 3].map((z) => [x, z] as const));
const FISSURE = 8.6;
const CUSP = 3.9;

/** Half width and half depth of the crown at a height. */
function girth(y: number): readonly [number, number] {
  const above = CROWN.findIndex(([height]) => height >= y);
  const [high, low] = [CROWN.at(above)!, CROWN[Math.max(0, above - 1)]];
  const share = high[0] === low[0] ? 0 : (y - low[0]) / (high[0] - low[0]);
  return [low[1] + (high[1] - low[1]) * share, low[2] + (high[2] - low[2]) * share];
}

/** The chewing surface has four cusps, with a cross of grooves between them. */
function chewingHeight(x: number, z: number): number {
  const cusps = CUSPS.map(([cx, cz]) => Math.exp(-((x - cx) ** 2 + (z - cz) ** 2) / 15));
  return FISSURE + CUSP * Math.max(...cusps);
}

function inCrown(x: number, y: number, z: number): boolean {
  if (y < 0 || y > chewingHeight(x, z)) return false;
  const [width, depth] = girth(y);
  // The groove between the two front cusps runs down the tooth's front.
  const groove = z > 0 ? 2.4 * Math.exp(-((x / 1.4) ** 2)) * smoothstep(3, 8, y) : 0;
  return Math.abs(x / width) ** 3.2 + Math.abs(z / (depth - groove)) ** 3.2 <= 1;
}

/** The other teeth are plain and round, so that they stand back behind the giant. */
function otherTooth(x: number, y: number, z: number): Filling | null {
  if (y > 12.5) return null;
  const width = y < 7 ? 4.8 + 1.7 * smoothstep(0, 7, y) : 6.5 * Math.sqrt(1 - ((y - 7) / 5.8) ** 2);
  if (Math.abs(x / width) ** 2.6 + Math.abs(z / 5.6) ** 5 > 1) return null;
  const aside = Math.hypot((x + 1) / 6.6, (y - 8) / 9);
  return OTHERS[clamp(Math.floor(4 * aside ** 1.5), 0, OTHERS.length - 1)];
}

/** The jaw curves back on both sides of the giant up to this distance, and then runs straight. */
const CURVED = 32;
const jaw = (x: number) => -0.011 * Math.min(CURVED, Math.abs(x)) ** 2;
const NEIGHBORS = [-46, -31, -16, 16, 31, 46];

/** The gum follows the necks of the teeth and rises between them. Where the jaw runs straight, it lies flat. */
function gumHeight(x: number): number {
  const between = Math.cos((2 * Math.PI * Math.min(CURVED, Math.abs(x))) / 15.8);
  return 1.2 - 0.8 * between;
}

function gumAt(x: number, y: number, z: number): Filling | null {
  const deep = gumHeight(x) - y;
  if (deep < 0) return null;
  const across = z - jaw(x);
  if (Math.abs(across) > 7.4) return null;
  // Nobody looks in from behind or below, so the jaw is hollow there and loads faster.
  if (deep > 4 && across < 4) return null;
  // The giant's two roots show through as lighter gum.
  const root = 3.2 * Math.exp(-(((Math.abs(x) - 3.6) / 1.7) ** 2)) * smoothstep(13, 4, deep);
  const far = 0.6 * (deep - root) + 0.15 * Math.max(0, Math.abs(x) - 8);
  return GUM[clamp(Math.floor(far), 0, GUM.length - 1)];
}

/** The lower lip lies before the gum. Only a narrow window, which is high, shows it from the start. */
function lipAt(x: number, y: number, z: number): Filling | null {
  const out = (z - 13 + 9 * (1 - Math.exp(-(x ** 2) / 450))) / 5.5;
  if (Math.hypot(out, (y + 11.5) / 5.5) > 1) return null;
  return GUM[clamp(Math.floor(7 * Math.abs(out)), 0, GUM.length - 1)];
}

/** The cheek stands round the jaw and the camera, and the jaw's ends vanish in it. Its upper part lies in the dark. */
function cheekAt(x: number, y: number, z: number): Filling | null {
  const fold = clamp(Math.ceil((-12 - y) / 4), 0, 3);
  const far = Math.hypot(x / 50, z / 46) + 0.045 * fold;
  if (y < -24 ? far >= 1.2 : far < 1 || far >= 1.05) return null;
  return CHEEK[y < -12 && y >= -20 ? 0 : y < 6 ? 1 : 2];
}

function carveMouth(): Carving {
  const carving = new Carving();
  carving.carve([-62, -34, -20], [62, 4, 9], gumAt);
  carving.carve([-52, -17, 0], [51, -6, 19], lipAt);
  for (const x of NEIGHBORS) {
    const z = Math.round(jaw(x));
    const tooth = (px: number, y: number, pz: number) => otherTooth(px - x, Math.max(0, y), pz - z);
    carving.carve([x - 8, -2, z - 7], [x + 7, 13, z + 6], tooth, Math.abs(x) > 40 ? 2 : 1);
  }
  carving.carve([-9, 0, -7], [9, 13, 7], (x, y, z) => (inCrown(x, y, z) ? ENAMEL : null));
  const tongue = (x: number, y: number, z: number) => {
    const side = Math.hypot(x / 19, (z + 26) / 13);
    const groove = 1.6 * Math.exp(-((x / 2) ** 2));
    return side < 1 && y < 14 * Math.sqrt(1 - side ** 2) - groove ? TONGUE : null;
  };
  carving.carve([-20, 0, -38], [19, 15, -13], tongue, 2);
  for (const [x, z] of UPPER) {
    const tooth = (px: number, y: number, pz: number) => otherTooth(px - x, 28 - y, pz - z);
    carving.carve([x - 8, 16, z - 8], [x + 7, 27, z + 7], tooth, 2);
  }
  const palate = (x: number, y: number, z: number) => {
    const inside = Math.hypot(x / 34, Math.min(0, z + 8) / 27) - 1;
    return inside > -0.18 && inside < (y < 28 ? 0.18 : -0.1) ? PALATE : null;
  };
  carving.carve([-44, 26, -42], [43, 39, 31], palate, 2);
  carving.carve([-54, -26, -20], [53, 39, 45], cheekAt, 2);
  return carving;
}

/** Where the upper teeth stand: round the far side of the mouth, and along both cheeks. */
const UPPER = [
  ...[-75, -52, -31, -10, 10, 31, 52, 75].map((degrees) => {
    const angle = (degrees * Math.PI) / 180;
    return [Math.round(34 * Math.sin(angle)), Math.round(-8 - 27 * Math.cos(angle))] as const;
  }),
  ...[-34, 34].flatMap((x) => [-1, 13, 27].map((z) => [x, z] as const)),
];

/** A spot of dirt. It lies on the enamel, or has eaten its way into it. */
interface Spot extends Filling {
  /** What its middle is made of, where that differs. */
  readonly heart?: string;
  readonly at: Place;
  readonly radius: number;
  readonly on: boolean;
}

const SPOTS: readonly Spot[] = [
  { group: "mancha", skin: "tooth_stain", at: [-4.5, 9, 5.8], radius: 1.6, on: false },
  { group: "mancha", skin: "tooth_stain", at: [4.4, 11, -3], radius: 1.8, on: false },
  {
    group: "carie",
    skin: "tooth_caries",
    heart: "tooth_caries_2",
    at: [-1.4, 5.6, 5.8],
    radius: 2.2,
    on: false,
  },
  { group: "carie", skin: "tooth_caries", heart: "tooth_caries_2", at: [0, 9, 0], radius: 1.6, on: false },
  { group: "placa", skin: "tooth_plaque", at: [4.8, 6, 6.9], radius: 2, on: true },
  { group: "placa", skin: "tooth_plaque", at: [-8.4, 5, -3], radius: 1.8, on: true },
  { group: "tartaro", skin: "tooth_tartar", at: [-5.4, 1.6, 6], radius: 2, on: true },
  { group: "tartaro", skin: "tooth_tartar", at: [4, 1, 6.6], radius: 1.9, on: true },
  { group: "comida", skin: "tooth_food", at: [0, 11, 3.4], radius: 1.7, on: true },
  { group: "comida", skin: "tooth_food", at: [0, 11, -3.4], radius: 1.7, on: true },
];

function soil(carving: Carving): void {
  for (const { at, group, heart, on, radius, skin } of SPOTS) {
    const ragged = (...place: Place) => radius * (0.9 + 0.25 * hash4(...place));
    const reach = Math.ceil(radius) + 1;
    const middle = at.map(Math.round) as [number, number, number];
    const places = placesIn(
      middle.map((each) => each - reach) as [number, number, number],
      middle.map((each) => each + reach) as [number, number, number],
    ).filter(([x, y, z]) => {
      if (Math.hypot(x - at[0], y - at[1], z - at[2]) > ragged(x, y, z)) return false;
      const besides = SIDES.map(([dx, dy, dz]) => carving.get(x + dx, y + dy, z + dz));
      const here = carving.get(x, y, z);
      return on ? !here && besides.includes(ENAMEL) : here === ENAMEL && besides.includes(undefined);
    });
    for (const [x, y, z] of places) {
      const deep = Math.hypot(x - at[0], y - at[1], z - at[2]) < 0.55 * radius;
      carving.put(x, y, z, { skin: (deep && heart) || skin, group });
    }
  }
}

export function giantTooth(): BlockEntry[] {
  const carving = carveMouth();
  soil(carving);
  carving.light(ENAMELS);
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
