// Draws trees and rocks on a meadow. They are always the same ones in the same places.
import type { Brush } from "./brush";

const STEP_X = 26;
const STEP_Y = 22;
const TREES = 0.34;
const ROCKS = 0.4;

/** A number from 0 to 1 that looks random and is always the same for the same place. */
export function chance(column: number, row: number, salt: number): number {
  const mixed = Math.sin(column * 127.1 + row * 311.7 + salt * 74.7) * 43758.5453;
  return mixed - Math.floor(mixed);
}

/** Draws trees and rocks between these edges. `shift` moves them down. `taken` tells where nothing may grow, and gets
 * places that aren't shifted. */
export function drawWoods(
  brush: Brush,
  left: number,
  right: number,
  top: number,
  foot: number,
  shift: number,
  taken: (x: number, y: number) => boolean,
): void {
  for (let row = Math.floor((top - shift) / STEP_Y); row * STEP_Y + shift < foot; row++) {
    for (let column = Math.floor(left / STEP_X) - 1; column * STEP_X < right; column++) {
      const kind = chance(column, row, 1);
      // Trees grow close together in some places and are rare in others.
      const grove = chance(Math.floor(column / 4), Math.floor(row / 4), 5) < 0.5 ? 2.1 : 0.35;
      if (kind > ROCKS * grove) continue;
      const x = Math.round(STEP_X * (column + 0.7 * chance(column, row, 2)));
      const y = Math.round(STEP_Y * (row + 0.5 * chance(column, row, 3)));
      if (y + shift >= top && !taken(x + 8, y + 12))
        brush.picture(kind < TREES * grove ? "tree" : "rock", x, y + shift);
    }
  }
}
