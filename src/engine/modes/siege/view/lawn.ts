// Paints the meadow of a siege: the path that the rats have worn from their camp to the gate, patches of lighter and
// darker grass, tufts and flowers. All of it is calm, since slabs and glowing cells must stand out from it.
import type { Brush } from "./brush";
import { boardY, cellX, SIEGE_CAMP_Y } from "./layout";
import { chance } from "./woods";

const TOP = boardY("cerco");
const FIELD_TILE = 64;
const FIELD_TILES = 3;

const LIGHT_PATCH = "rgba(143,220,90,0.22)";
const DARK_PATCH = "rgba(29,110,60,0.2)";
const PATCH_STEP = { x: 46, y: 34 } as const;

const EARTH = "rgba(206,168,102,0.66)";
const EARTH_EDGE = "rgba(150,150,70,0.55)";
const PEBBLE = "rgba(240,216,160,0.7)";
const RUT = "rgba(120,84,46,0.28)";

const TUFT_STEP = 19;
/** The share of places with flowers, and that of places with flowers or tufts. */
const FLOWERS = 0.2;
const PLANTS = 0.5;
const BLADE = "#439a48";
const BRIGHT_BLADE = "#8fdc5a";
const LEAVES = "#2f8042";
const PISTIL = "#e09a22";
const PETALS = ["#fff6e0", "#ffd23f", "#ffb0c4", "#c9e4ff"] as const;

/** Paints between these edges. `foot` is the lowest row that is seen. */
export function paintLawn(brush: Brush, left: number, right: number, foot: number): void {
  for (let row = 0; row < FIELD_TILES; row++) {
    for (let column = 0; column < FIELD_TILES; column++)
      brush.picture("field", cellX(0) + FIELD_TILE * column, TOP + FIELD_TILE * row);
  }
  paintPatches(brush, left, right, foot);
  paintPath(brush);
  paintTufts(brush, left, right, foot);
}

function paintPatches(brush: Brush, left: number, right: number, foot: number): void {
  const { x: stepX, y: stepY } = PATCH_STEP;
  for (let row = 0; TOP + row * stepY < foot; row++) {
    for (let column = Math.floor(left / stepX); column * stepX < right; column++) {
      if (chance(column, row, 21) < 0.25) continue;
      const rx = 11 + 9 * chance(column, row, 22);
      const ry = 6 + 6 * chance(column, row, 23);
      const x = (column + 0.3 + 0.4 * chance(column, row, 24)) * stepX;
      const y = Math.round(TOP + 14 + (row + 0.2 * chance(column, row, 25)) * stepY);
      const colour = chance(column, row, 26) < 0.5 ? LIGHT_PATCH : DARK_PATCH;
      for (let dy = -Math.floor(ry); dy <= ry; dy++) {
        const half = rx * Math.sqrt(1 - (dy / ry) ** 2) + 2 * chance(column, y + dy, 27);
        if (y + dy >= TOP) brush.rect(colour, Math.round(x - half), y + dy, Math.round(2 * half), 1);
      }
    }
  }
}

/** Gives the middle of the path at this height. It leads from the gap in the camp's fence to the gate. */
function pathX(y: number): number {
  const way = (SIEGE_CAMP_Y - y) / (SIEGE_CAMP_Y - TOP);
  return 99 + 14 * way - 16 * Math.sin(2 * Math.PI * way) * Math.sin(Math.PI * way);
}

function paintPath(brush: Brush): void {
  for (let y = TOP; y < SIEGE_CAMP_Y; y++) {
    const middle = pathX(y);
    const half = 9 + 1.6 * Math.sin(y / 7) + 1.5 * chance(0, Math.floor(y / 2), 31);
    const from = Math.round(middle - half);
    const to = Math.round(middle + half + chance(1, Math.floor(y / 3), 31));
    brush.rect(EARTH_EDGE, from - 2, y, 2, 1);
    brush.rect(EARTH, from, y, to - from, 1);
    brush.rect(EARTH_EDGE, to, y, 2, 1);
    if (chance(2, Math.floor(y / 5), 31) < 0.6) brush.rect(RUT, Math.round(middle) - 5, y, 2, 1);
    if (chance(3, Math.floor(y / 5), 31) < 0.6) brush.rect(RUT, Math.round(middle) + 4, y, 2, 1);
    if (chance(4, y, 31) < 0.13)
      brush.rect(PEBBLE, Math.round(middle + 14 * (chance(5, y, 31) - 0.5)), y, 2, 1);
  }
}

function paintTufts(brush: Brush, left: number, right: number, foot: number): void {
  for (let row = 0; TOP + row * TUFT_STEP < foot; row++) {
    for (let column = Math.floor(left / TUFT_STEP); column * TUFT_STEP < right; column++) {
      const kind = chance(column, row, 41);
      if (kind > PLANTS) continue;
      const x = Math.round((column + 0.8 * chance(column, row, 42)) * TUFT_STEP);
      const y = Math.round(TOP + 4 + (row + 0.6 * chance(column, row, 43)) * TUFT_STEP);
      if (Math.abs(x + 2 - pathX(y)) < 15) continue;
      if (kind < FLOWERS) {
        const petals = PETALS[Math.floor((kind / FLOWERS) * PETALS.length)];
        paintFlower(brush, petals, x, y);
        if (chance(column, row, 44) < 0.6) paintFlower(brush, petals, x + 5, y + 3);
      } else paintTuft(brush, x, y);
    }
  }
}

function paintFlower(brush: Brush, petals: string, x: number, y: number): void {
  brush.rect(LEAVES, x, y + 2, 3, 2);
  brush.rect(petals, x, y + 1, 3, 1);
  brush.rect(petals, x + 1, y, 1, 3);
  brush.rect(PISTIL, x + 1, y + 1, 1, 1);
}

function paintTuft(brush: Brush, x: number, y: number): void {
  brush.rect(LEAVES, x, y + 3, 6, 1);
  brush.rect(BLADE, x, y + 1, 1, 2);
  brush.rect(BRIGHT_BLADE, x + 2, y, 1, 3);
  brush.rect(BLADE, x + 3, y + 1, 1, 2);
  brush.rect(BRIGHT_BLADE, x + 5, y + 1, 1, 2);
}
