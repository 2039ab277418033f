// Finds the moves of a board, and shuffles a board that has none.
import { type BoardState, CHEESE, SPECIAL } from "./board-state";
import { findGroups } from "./matches";

export type CellPair = readonly [a: number, b: number];

const RAINBOW_RANK = 9;
const SPECIALS_RANK = 8;

/** Gives all pairs of neighbours: each cell with the one on its right, then with the one below. */
export function* neighbourPairs({ rows, cols }: BoardState): Generator<CellPair> {
  for (let i = 0; i < rows * cols; i++) {
    if (i % cols < cols - 1) yield [i, i + 1];
    if (i < (rows - 1) * cols) yield [i, i + cols];
  }
}

/** Tells how good a swap is. 0 means that it clears nothing. */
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

/** Gives the best move, or null when there is none. */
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

/** Counts the cells of the lines through this cell. Lines that are too short to clear don't count. */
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

/** Shuffles the animals that can move until there is a move and no line. Gives false if no try succeeds. */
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
