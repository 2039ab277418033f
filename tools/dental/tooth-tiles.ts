// The faces of the giant tooth's blocks: enamel and gum in several tones of light, a filling, and five kinds of dirt.
// They join from block to block.
import type { Ink } from "../pictures/kit/ink";
import { Picture } from "../pictures/kit/picture";

const SIZE = 32;

type Tone = (x: number, y: number) => Ink;

function noise(x: number, y: number, seed: number): number {
  const wave = Math.sin(x * 127.1 + y * 311.7 + seed * 74.7) * 43758.5453;
  return wave - Math.floor(wave);
}

/** A surface of one colour: many blocks together show the shape, not each for itself. */
const plain =
  (face: Ink): Tone =>
  () =>
    face;

const resin: Tone = (x, y) => {
  if ((x + y) % 16 < 2) return "#ffffff";
  return noise(x >> 1, y >> 1, 2) < 0.12 ? "#cfe6ee" : "#e6f3f4";
};

/** Names the tones of a surface or of a kind of dirt. */
function tones(key: string, faces: readonly Ink[]): Readonly<Record<string, Tone>> {
  return Object.fromEntries(faces.map((face, i) => [i === 0 ? key : `${key}_${i + 1}`, plain(face)]));
}

const TILES: Readonly<Record<string, Tone>> = {
  ...tones("tooth_enamel", ["#ffffff", "#fdf1de", "#f3e3d2", "#e2d0ce", "#cbb9cc", "#ac9abd", "#85709a"]),
  ...tones("tooth_far", ["#fffaf0", "#ecdccc", "#d3bdb9", "#ab91b0", "#6c548c"]),
  ...tones("tooth_upper", ["#c39dab", "#b0869a", "#966a86", "#7b4c6e"]),
  tooth_groove: plain("#8d769f"),
  ...tones("tooth_gum", ["#f8a5aa", "#ea8592", "#d86d80"]),
  ...tones("tooth_jaw", ["#c2586f", "#ab455f", "#953553", "#802949"]),
  tooth_plaque: plain("#e6c65e"),
  tooth_tartar: plain("#a47436"),
  tooth_stain: plain("#c6986a"),
  tooth_caries: plain("#28150d"),
  ...tones("tooth_food", ["#e8963a", "#7fbf4e", "#dca864"]),
  tooth_resin: resin,
};

export const TOOTH_TILES = Object.fromEntries(
  Object.entries(TILES).map(([key, tone]) => [
    key,
    () => new Picture(SIZE, SIZE).repaint((_, x, y) => tone(x, y)),
  ]),
);
