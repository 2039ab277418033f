// Cells and directions of a battle field. Row 0 is at the boss's side, the last row at the player's.

export type Cell = readonly [column: number, row: number];

export const OPEN = 0;
export const ROCK = 1;
export const RIVER = 2;
export const WALL = 3;
/** There is no ground here, as in the chasm beside the bridge. */
export const CLOSED = 4;

/** 0 is the player, 1 is the boss. */
export type Side = 0 | 1;
export const PLAYER = 0;
export const BOSS = 1;

/** What the four directions add to column and row. They are numbered up, right, down, left. */
export const DIR_DX = [0, 1, 0, -1] as const;
export const DIR_DY = [-1, 0, 1, 0] as const;
export const DIRECTIONS = [0, 1, 2, 3] as const;

/** Gives the opposite direction. */
export function reverse(direction: number): number {
  return (direction + 2) % 4;
}

const ROW_KEYS = 64;

export function cellKey(column: number, row: number): number {
  return row * ROW_KEYS + column;
}

export function keyColumn(key: number): number {
  return key % ROW_KEYS;
}

export function keyRow(key: number): number {
  return Math.floor(key / ROW_KEYS);
}

export function isAmong(cells: readonly Cell[], column: number, row: number): boolean {
  return cells.some(([c, r]) => c === column && r === row);
}

export function isSameCell(cell: Cell, other: Cell | null): boolean {
  return cell[0] === other?.[0] && cell[1] === other[1];
}

/** Counts the steps between two cells when nothing is in the way. */
export function steps([c, r]: Cell, column: number, row: number): number {
  return Math.abs(c - column) + Math.abs(r - row);
}
