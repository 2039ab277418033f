// The faces of the giant tooth's blocks: enamel, gum and tongue in several tones of light, a filling, and five
// kinds of dirt. They join from block to block.
import { type Ink, inkHex } from "../pictures/kit/ink";
import { Picture } from "../pictures/kit/picture";

const SIZE = 32;

type Tone = (x: number, y: number) => Ink;

function noise(x: number, y: number, seed: number): number {
  const wave = Math.sin(x * 127.1 + y * 311.7 + seed * 74.7) * 43758.5453;
  return wave - Math.floor(wave);
}

function lighter(ink: Ink): Ink {
  const parts = [1, 3, 5].map((at) => Number.parseInt(inkHex(ink).slice(at, at + 2), 16));
  return `#${parts
    .map((part) =>
      Math.min(255, part + 7)
        .toString(16)
        .padStart(2, "0"),
    )
    .join("")}`;
}

/** Gives a number below 1 inside the blots. They go on at the opposite side, so that neighbours join. */
function blots(x: number, y: number, seed: number, count: number, radius: number): number {
  const wrapped = (far: number) => Math.min(Math.abs(far), SIZE - Math.abs(far));
  let nearest = 9;
  for (let i = 0; i < count; i++) {
    const across = wrapped(x - noise(i, 1, seed) * SIZE);
    const down = wrapped(y - noise(i, 2, seed) * SIZE);
    nearest = Math.min(nearest, Math.hypot(across, down) / (radius * (0.6 + 0.8 * noise(i, 3, seed))));
  }
  return nearest;
}

/** A surface of nearly one colour: many blocks together show the shape, not each for itself. */
const plain =
  (face: Ink): Tone =>
  (x, y) =>
    noise(x >> 2, y >> 2, 5) > 0.93 ? lighter(face) : face;

const resin: Tone = (x, y) => {
  if ((x + y) % 16 < 2) return "#ffffff";
  return noise(x >> 1, y >> 1, 2) < 0.12 ? "#cfe6ee" : "#e6f3f4";
};

/** Dirt has no edges, since many blocks of it make one spot. */
const dirt =
  (seed: number, [dark, face, light]: readonly [Ink, Ink, Ink]): Tone =>
  (x, y) => {
    const far = blots(x, y, seed, 7, 6);
    if (far < 0.55) return dark;
    return noise(x >> 1, y >> 1, seed) > 0.85 ? light : face;
  };

/** Names the same surface in less and less light. */
function tones(key: string, faces: readonly Ink[]): Readonly<Record<string, Tone>> {
  return Object.fromEntries(faces.map((face, i) => [i === 0 ? key : `${key}_${i + 1}`, plain(face)]));
}

const TILES: Readonly<Record<string, Tone>> = {
  ...tones("tooth_enamel", ["#ffffff", "#fdf1de", "#f3e3d2", "#e2d0ce", "#cbb9cc", "#ac9abd", "#85709a"]),
  ...tones("tooth_far", ["#ead3c1", "#dcbfb5", "#c4a3ae", "#9c7f9f"]),
  ...tones("tooth_gum", ["#f59aa3", "#ee8c98", "#e07a8b", "#b64c69"]),
  ...tones("tooth_jaw", ["#d0647a", "#b95069", "#a23f5b", "#8e3053"]),
  ...tones("tooth_gleam", ["#ffb0b3"]),
  ...tones("tooth_lip", ["#fa8f9b", "#ee7083", "#de5a73", "#c74764", "#a53352"]),
  ...tones("tooth_tongue", ["#a83c5c"]),
  tooth_resin: resin,
  tooth_plaque: dirt(3, ["#d8bb52", "#ecd06c", "#f6e08c"]),
  tooth_film: dirt(3, ["#ecd06c", "#f4e094", "#fbecb4"]),
  tooth_tartar: dirt(4, ["#8a6630", "#b08040", "#c89a58"]),
  tooth_tartar_2: dirt(4, ["#b08040", "#c89a58", "#dcb67c"]),
  tooth_stain: dirt(7, ["#b98a5c", "#c89a6a", "#d4aa7e"]),
  tooth_stain_2: dirt(7, ["#d4aa7e", "#e0c09a", "#e8ccac"]),
  tooth_caries: dirt(9, ["#1a0d08", "#2c180e", "#3b2414"]),
  tooth_caries_2: dirt(8, ["#4a2c18", "#6b4427", "#7a5030"]),
  tooth_caries_3: dirt(8, ["#8a6040", "#a87c58", "#b88c68"]),
  tooth_food: dirt(11, ["#c98a34", "#f1a848", "#8fdc5a"]),
};

export const TOOTH_TILES = Object.fromEntries(
  Object.entries(TILES).map(([key, tone]) => [
    key,
    () => new Picture(SIZE, SIZE).repaint((_, x, y) => tone(x, y)),
  ]),
);
