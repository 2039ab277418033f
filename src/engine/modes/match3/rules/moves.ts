// Finds the moves of a board, and shuffles a board that has none.
import { type BoardState, CHEESE, SPECIAL } from "./board-state";
import { findGroups } from "./matches";

export type CellPair = readonly [a: number, b: number];

const RAINBOW_RANK = 9;
const SPECIALS_RANK = 8;

/** All pairs of neighbours: each cell with its right one, then with its lower one. */
export function* neighbourPairs({ rows, cols }: BoardState): Generator<CellPair> {
  for (let i = 0; i < rows * cols; i++) {
    if (i % cols < cols - 1) yield [i, i + 1];
    if (i < (rows - 1) * cols) yield [i, i + cols];
  }
}

/** How good a swap is. 0 means that it does nothing. */
export function rankMove(board: BoardState, a: number, b: number): number {
  if (!board.canSwap(a, b)) return 0;
  const one = board.cells[a].tile!;
  const other = board.cells[b].tile!;
  if (one.kind !== CHEESE && other.kind !== CHEESE) {
    if (one.sp === SPECIAL.rainbow || other.sp === SPECIAL.rainbow) return RAINBOW_RANK;
    if (one.sp !== SPECIAL.none && other.sp !== SPECIAL.none) return SPECIALS_RANK;
  }
  board.swap(a, b);
  const rank = lineAt(board, a) + lineAt(board, b);
  board.swap(a, b);
  return rank;
}

export function findHint(board: BoardState): CellPair | null {
  let best: CellPair | null = null;
  let highest = 0;
  for (const pair of neighbourPairs(board)) {
    const rank = rankMove(board, ...pair);
    if (rank <= highest) continue;
    highest = rank;
    best = pair;
  }
  return best;
}

/** How many cells the lines through this cell have together. Only lines count that are long enough to clear. */
export function lineAt(board: BoardState, i: number): number {
  const c = i % board.cols;
  const r = (i - c) / board.cols;
  return lineAlong(board, r, c, 0, 1) + lineAlong(board, r, c, 1, 0);
}

function lineAlong(board: BoardState, r: number, c: number, dr: number, dc: number): number {
  const kind = board.kindAt(r, c);
  if (kind < 0) return 0;
  let length = 1;
  for (const way of [-1, 1]) {
    for (let k = way; board.kindAt(r + k * dr, c + k * dc) === kind; k += way) length++;
  }
  return length >= 3 ? length : 0;
}

const SHUFFLES = 200;
/** From this try on, plain tiles also change their kind. */
const FIRST_REPAINT = 151;

/** Shuffles the free animals until there is a move and no line. Returns false if no try succeeds. */
export function shuffle(board: BoardState): boolean {
  const cells = board.cells.filter((cell) => board.movable(cell) && cell.tile.kind >= 0);
  const tiles = cells.map(({ tile }) => tile!);
  for (let attempt = 0; attempt < SHUFFLES; attempt++) {
    for (let i = tiles.length - 1; i > 0; i--) {
      const j = Math.floor(board.rand() * (i + 1));
      [tiles[i], tiles[j]] = [tiles[j], tiles[i]];
    }
    cells.forEach((cell, i) => {
      const tile = tiles[i]!;
      cell.tile = tile;
      if (attempt >= FIRST_REPAINT && tile.sp === SPECIAL.none) tile.kind = board.randKind();
    });
    if (findGroups(board).length === 0 && findHint(board)) return true;
  }
  return false;
}
