// The surfaces of the boards' blocks: polished stone for the squares, planks for the edge. Their colours let white
// and black mice stand out equally.
import { writeFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import { shows } from "../figures/make-figures";
import type { Ink } from "../pictures/kit/ink";
import { Picture } from "../pictures/kit/picture";
import { encodePng } from "../pictures/kit/png";

const SIZE = 32;
const LAST = SIZE - 1;
/** Height of a plank in pixels. */
const PLANK = 16;

type Tones = readonly [dark: Ink, shade: Ink, face: Ink, light: Ink];

function draw(tone: (x: number, y: number) => Ink): Picture {
  return new Picture(SIZE, SIZE).repaint((_, x, y) => tone(x, y));
}

/** A number from 0 to 1 that depends on the place and the seed only. */
function noise(x: number, y: number, seed: number): number {
  let mixed = Math.imul(x * 374761393 + y * 668265263 + seed * 974634777, 1274126177);
  mixed ^= mixed >>> 13;
  return (Math.imul(mixed, 1274126177) >>> 0) / 4294967296;
}

/** A slab in one colour with a light edge at the top and left, a dark one at the bottom and right, and a few veins. */
function slab([dark, shade, face, light]: Tones, seed: number): Picture {
  const vein = (x: number, y: number) => {
    const across = Math.abs(
      ((x * 2 + y * 3 + seed * 7) % 37) - 18 + Math.round(3 * Math.sin((x + seed * 5) / 5)),
    );
    return across === 0 && noise(x >> 2, y >> 2, seed) > 0.62;
  };
  return draw((x, y) => {
    if (x === LAST || y === LAST) return dark;
    if (x === 0 || y === 0) return light;
    if (x === LAST - 1 || y === LAST - 1 || vein(x, y)) return shade;
    return noise(x, y, seed) > 0.985 ? light : face;
  });
}

/** Two horizontal planks whose joints are at different places. */
function planks([dark, shade, face, light]: Tones): Picture {
  return draw((x, y) => {
    const row = y % PLANK;
    if (row === PLANK - 1) return dark;
    if (row === 0) return light;
    if (row === PLANK - 2) return shade;
    if ((x + (y < PLANK ? 0 : 13)) % SIZE === 5) return dark;
    return (row === 5 || row === 10) && noise(x >> 3, y, 3) > 0.45 ? shade : face;
  });
}

const TILES: Readonly<Record<string, () => Picture>> = {
  tile_board_light: () => slab(["#b39a6b", "#e2cf9f", "#f3e4bd", "#fffaeb"], 3),
  tile_board_dark: () => slab(["#1f5c63", "#2f7f83", "#3f9a98", "#6cc2b8"], 5),
  tile_board_wood_light: () => slab(["#a8683f", "#dba56b", "#ecc28b", "#fbe0b4"], 7),
  tile_board_wood_dark: () => slab(["#4a1f2b", "#7a2f36", "#9a4240", "#c2665a"], 9),
  tile_board_rim: () => planks(["#351d17", "#5a3220", "#8a4f2a", "#b9783f"]),
};

export const BOARD_TILES = Object.entries(TILES).map(([key, picture]) => ({
  key,
  file: fileURLToPath(new URL(`../../src/engine/modes/boards/assets/pixel/${key}.png`, import.meta.url)),
  picture,
}));

export function makeBoardTiles(): void {
  for (const { file, picture } of BOARD_TILES) {
    const drawn = picture();
    if (!shows(file, drawn)) writeFileSync(file, encodePng(drawn));
  }
}
