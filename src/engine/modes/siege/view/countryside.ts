// Draws farms, mills, ponds and cheeses beside the map's road. They are always the same ones in the same places.
// Between two rivers there is room for three rows of them.
import type { Brush } from "./brush";
import { nodeY, roadX, SIEGE_VIEW_W, SIEGES_TO_A_RIVER, wayAt } from "./layout";
import { chance } from "./woods";

/** Gives the height of the river below this castle, on a map that isn't scrolled. */
export const riverY = (siege: number) => nodeY(siege, 0) + 31;

const ROW = (riverY(SIEGES_TO_A_RIVER) - riverY(2 * SIEGES_TO_A_RIVER)) / 3;
const FIRST_ROW_Y = riverY(SIEGES_TO_A_RIVER) + ROW / 2;
const COLUMN = 92;
/** How far the middle of the first column is from the edge of the scene. */
const BESIDE = 34;
export const LAND_SIZE = { w: 64, h: 50 } as const;
export const LAND_KINDS = ["land_farm", "land_pond", "land_cheese", "land_garden", "land_mill_0"] as const;
const MILL = LAND_KINDS.indexOf("land_mill_0");
const SAILS = ["land_mill_0", "land_mill_1"] as const;
/** The last row above the camp. */
const LAST_ROW = 1;
/** Where the road bends at least this far to one side, something stands on the other side, `OPPOSITE` pixels from the
 * middle. */
const WIDE_BEND = 36;
const OPPOSITE = 68;
/** The share of places that stay empty. */
const EMPTY = 0.7;

const rowAt = (y: number) => Math.round((y - FIRST_ROW_Y) / ROW);

/** Gives the column of a place. Columns 1, 2 … lie to the right of the scene, -1, -2 … to the left, and 0 is the scene
 * itself. */
function columnAt(x: number): number {
  const outside = x < 0 ? -x : x - SIEGE_VIEW_W;
  if (outside <= 0) return 0;
  const column = 1 + Math.max(0, Math.round((outside - BESIDE) / COLUMN));
  return x < 0 ? -column : column;
}

function isEmpty(column: number, row: number): boolean {
  if (row > LAST_ROW) return true;
  return column === 0 ? Math.abs(bend(row)) < WIDE_BEND : chance(column, row, 161) < EMPTY;
}

/** How far the road is from the middle of the scene. It is negative to the left. */
const bend = (row: number) => roadX(wayAt(middleY(0, row))) - SIEGE_VIEW_W / 2;

function middleX(column: number, row: number): number {
  if (column === 0) return SIEGE_VIEW_W / 2 - Math.sign(bend(row)) * OPPOSITE;
  const outside = BESIDE + COLUMN * (Math.abs(column) - 1) + 14 * (chance(column, row, 10) - 0.5);
  return Math.round(column < 0 ? -outside : SIEGE_VIEW_W + outside);
}

const middleY = (column: number, row: number) =>
  Math.round(FIRST_ROW_Y + ROW * row + 12 * (chance(column, row, 11) - 0.5));

/** Whether something stands at this place of a map that isn't scrolled. */
export function isBuiltOn(x: number, y: number): boolean {
  const column = columnAt(x);
  const row = rowAt(y);
  if (isEmpty(column, row)) return false;
  const aside = Math.abs(x - middleX(column, row));
  return aside < LAND_SIZE.w / 2 + 6 && Math.abs(y - middleY(column, row)) < LAND_SIZE.h / 2 + 8;
}

/** Draws everything between these edges. `shift` is how far the map is scrolled, and `time` turns the mills. */
export function drawCountryside(
  brush: Brush,
  left: number,
  right: number,
  top: number,
  foot: number,
  shift: number,
  time: number,
): void {
  const last = columnAt(right + LAND_SIZE.w / 2);
  for (let row = rowAt(top - shift - LAND_SIZE.h); row <= rowAt(foot - shift + LAND_SIZE.h); row++) {
    for (let column = columnAt(left - LAND_SIZE.w / 2); column <= last; column++) {
      if (isEmpty(column, row)) continue;
      // With these factors, neighbours are never of the same kind, not even diagonal ones.
      const kind = (((column + 2 * row) % LAND_KINDS.length) + LAND_KINDS.length) % LAND_KINDS.length;
      const key = kind === MILL ? SAILS[Math.floor(2 * time + Math.abs(column)) % 2] : LAND_KINDS[kind];
      brush.picture(
        key,
        middleX(column, row) - LAND_SIZE.w / 2,
        middleY(column, row) - LAND_SIZE.h / 2 + shift,
      );
    }
  }
}
