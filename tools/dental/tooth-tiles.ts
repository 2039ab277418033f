// The faces of the giant tooth's blocks: enamel, gum, filling, and five kinds of dirt that join from block to block.
import { writeFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { shows } from "../figures/make-figures";
import type { Ink } from "../pictures/kit/ink";
import { Picture } from "../pictures/kit/picture";
import { encodePng } from "../pictures/kit/png";

const SIZE = 32;
const RIM = 2;

type Tone = (x: number, y: number) => Ink;

function noise(x: number, y: number, seed: number): number {
  const wave = Math.sin(x * 127.1 + y * 311.7 + seed * 74.7) * 43758.5453;
  return wave - Math.floor(wave);
}

const lit = (x: number, y: number) => x < RIM || y < RIM;
const shaded = (x: number, y: number) => x >= SIZE - RIM || y >= SIZE - RIM;

/** Below 1 inside the blots. They go on at the opposite side, so that neighbours join. */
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

const enamel: Tone = (x, y) => {
  if (lit(x, y)) return "#fffdf4";
  if (shaded(x, y)) return "#dcd9cf";
  return noise(x >> 2, y >> 1, 5) > 0.94 ? "#ffffff" : "#f4f1e6";
};

const gum: Tone = (x, y) => {
  if (lit(x, y)) return "#f3a4ac";
  if (shaded(x, y)) return "#c9606e";
  return noise(x >> 1, y >> 1, 9) > 0.95 ? "#ffb4bc" : "#e2868e";
};

const resin: Tone = (x, y) => {
  if ((x + y) % 16 < 2) return "#ffffff";
  return noise(x >> 1, y >> 1, 2) < 0.12 ? "#cfe6ee" : "#e6f3f4";
};

/** Dirt on enamel, with a dark border. */
const dirt =
  (seed: number, count: number, radius: number, [border, face, light]: readonly [Ink, Ink, Ink]): Tone =>
  (x, y) => {
    const far = blots(x, y, seed, count, radius);
    if (far > 1.12) return enamel(x, y);
    if (far > 0.98) return border;
    return noise(x >> 1, y >> 1, seed) > 0.78 ? light : face;
  };

const food: Tone = (x, y) => {
  const far = blots(x, y, 11, 8, 6);
  if (far > 1) return "#a8762e";
  if (noise(x >> 1, y >> 1, 4) > 0.7) return "#8fdc5a";
  return far > 0.8 ? "#d69a3e" : "#f1c768";
};

const TILES: Readonly<Record<string, Tone>> = {
  tooth_enamel: enamel,
  tooth_gum: gum,
  tooth_resin: resin,
  tooth_plaque: dirt(3, 9, 7, ["#b99a3c", "#e6d27a", "#fff2a8"]),
  tooth_tartar: dirt(4, 7, 8, ["#7a5a2c", "#b98a4a", "#e0b96a"]),
  tooth_stain: dirt(7, 5, 8, ["#a87c50", "#c79a6a", "#dcb68c"]),
  tooth_caries: dirt(8, 3, 9, ["#7a5238", "#3b2414", "#1f120a"]),
  tooth_food: food,
};

export const TOOTH_TILES = Object.entries(TILES).map(([key, tone]) => ({
  key,
  file: fileURLToPath(new URL(`../../src/engine/modes/dental/assets/pixel/${key}.png`, import.meta.url)),
  picture: () => new Picture(SIZE, SIZE).repaint((_, x, y) => tone(x, y)),
}));

export function makeToothTiles(): void {
  for (const { file, picture } of TOOTH_TILES) {
    const drawn = picture();
    if (!shows(file, drawn)) writeFileSync(file, encodePng(drawn));
  }
}
