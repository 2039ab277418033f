// The 64 squares, numbered from a1 to h1 and up to h8, and the ways that pieces take over them.

/** 1 is the light army, which begins on the first ranks; -1 the dark one. */
export type Side = 1 | -1;

/** Where a side's value stands in a pair of light and dark. */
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

// Moves are found in this order, which decides between equally good ones.
const KNIGHT_STEPS: readonly Step[] = [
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

/** The first this many rays of a square are its diagonals. */
export const DIAGONALS = DIAGONAL_STEPS.length;

function fromEach<T>(find: (file: number, rank: number) => T): readonly T[] {
  return Array.from({ length: 64 }, (_, square) => find(fileOf(square), rankOf(square)));
}

export function jumps(steps: readonly Step[]): readonly (readonly number[])[] {
  return fromEach((file, rank) =>
    steps
      .filter(([df, dr]) => onBoard(file + df, rank + dr))
      .map(([df, dr]) => squareIndex(file + df, rank + dr)),
  );
}

export const KNIGHT_JUMPS = jumps(KNIGHT_STEPS);
export const KING_MOVES = jumps(KING_STEPS);

/** For each square its eight rays to the edge: diagonals, then straight lines. */
export const RAYS = fromEach((file, rank) =>
  KING_STEPS.map(([df, dr]) => {
    const ray: number[] = [];
    for (let f = file + df, r = rank + dr; onBoard(f, r); f += df, r += dr) ray.push(squareIndex(f, r));
    return ray;
  }),
);
