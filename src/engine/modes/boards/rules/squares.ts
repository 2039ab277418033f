// The 64 squares, numbered row by row from a1 (0) to h8 (63), the pieces of chess, and how they move.

/** 1 is the light army, which begins on the first ranks; -1 the dark one. */
export type Side = 1 | -1;

/** The kinds of pieces. A piece is its kind times its side; 0 is an empty square. */
export const PAWN = 1;
export const KNIGHT = 2;
export const BISHOP = 3;
export const ROOK = 4;
export const QUEEN = 5;
export const KING = 6;

/** The index of a side's value in a pair: 0 for light, 1 for dark. */
export function sideIndex(side: number): 0 | 1 {
  return side > 0 ? 0 : 1;
}

export function fileOf(square: number): number {
  return square & 7;
}

export function rankOf(square: number): number {
  return square >> 3;
}

export function squareIndex(file: number, rank: number): number {
  return rank * 8 + file;
}

/** "e4" */
export function squareName(square: number): string {
  return "abcdefgh"[fileOf(square)] + (rankOf(square) + 1);
}

export function onBoard(file: number, rank: number): boolean {
  return file >= 0 && file < 8 && rank >= 0 && rank < 8;
}

export type Step = readonly [file: number, rank: number];

// The order decides which of two equally good moves is found first.
const KNIGHT_OFFSETS: readonly Step[] = [
  [1, 2],
  [-1, 2],
  [2, 1],
  [-2, 1],
  [2, -1],
  [-2, -1],
  [1, -2],
  [-1, -2],
];
const DIAGONAL_STEPS: readonly Step[] = [
  [1, 1],
  [1, -1],
  [-1, 1],
  [-1, -1],
];
const ORTHOGONAL_STEPS: readonly Step[] = [
  [1, 0],
  [-1, 0],
  [0, 1],
  [0, -1],
];
const KING_STEPS = [...DIAGONAL_STEPS, ...ORTHOGONAL_STEPS];

/** The number of a square's diagonal rays, which come first in its list. */
export const DIAGONALS = DIAGONAL_STEPS.length;

function fromEach<T>(find: (file: number, rank: number) => T): readonly T[] {
  return Array.from({ length: 64 }, (_, square) => find(fileOf(square), rankOf(square)));
}

/** For each square, the squares on the board that these steps lead to. */
export function jumps(steps: readonly Step[]): readonly (readonly number[])[] {
  return fromEach((file, rank) =>
    steps
      .filter(([df, dr]) => onBoard(file + df, rank + dr))
      .map(([df, dr]) => squareIndex(file + df, rank + dr)),
  );
}

export const KNIGHT_JUMPS = jumps(KNIGHT_OFFSETS);
export const KING_MOVES = jumps(KING_STEPS);

/** For each square, the squares of its eight rays up to the board's edge: first the diagonals, then the straight
 * lines. */
export const RAYS = fromEach((file, rank) =>
  KING_STEPS.map(([df, dr]) => {
    const ray: number[] = [];
    for (let f = file + df, r = rank + dr; onBoard(f, r); f += df, r += dr) ray.push(squareIndex(f, r));
    return ray;
  }),
);
