// Lets tiles fall into gaps, brings new ones in at the top, and takes cheese away at the bottom.
import { type BoardState, CHEESE, type Match3Cell } from "./board-state";
import type { PlacedTile } from "./clear-plan";

const CHEESE_CHANCE = 0.35;
export const CHEESE_POINTS = 500;

/** Fills the board until nothing moves any more. Gives true if anything has moved. */
export function collapse(board: BoardState): boolean {
  const filling = { cheeses: board.cheeseOnBoard(), spawned: new Array<number>(board.cols).fill(0) };
  let moved = false;
  while (fillOnce(board, filling)) moved = true;
  return moved;
}

interface Filling {
  cheeses: number;
  /** How many new tiles have come into each column. */
  readonly spawned: number[];
}

/** Fills cells from the bottom up, so that a column falls by one cell in each pass. */
function fillOnce(board: BoardState, filling: Filling): boolean {
  let changed = false;
  for (let r = board.rows - 1; r >= 0; r--) {
    for (let c = 0; c < board.cols; c++) {
      const cell = board.at(r, c)!;
      if (cell.hole || cell.crate > 0 || cell.tile) continue;
      if (fillCell(board, filling, r, c)) changed = true;
    }
  }
  return changed;
}

function fillCell(board: BoardState, filling: Filling, r: number, c: number): boolean {
  const cell = board.at(r, c)!;
  let above = r - 1;
  while (board.at(above, c)?.hole) above--;
  const source = board.at(above, c);
  if (!source) {
    cell.tile = board.newTile(newKind(board, filling));
    filling.spawned[c]++;
    cell.tile.fromR = -filling.spawned[c];
    cell.tile.fromC = c;
    return true;
  }
  if (board.movable(source)) return drop(source, cell);
  // If the cell above is empty too, that one is filled first.
  const blocked = source.tile !== null || source.crate > 0;
  return blocked && slide(board, r, c);
}

/** Fills a cell under a blocker. Tiles come in diagonally, but only from a column that doesn't need them itself. */
function slide(board: BoardState, r: number, c: number): boolean {
  const first = board.rand() < 0.5 ? -1 : 1;
  for (const side of [first, -first]) {
    const source = board.at(r - 1, c + side);
    const beside = board.at(r, c + side);
    const settled = !beside || beside.hole || beside.crate > 0 || beside.tile !== null;
    if (settled && board.movable(source)) return drop(source, board.at(r, c)!);
  }
  return false;
}

function drop(from: Match3Cell, to: Match3Cell): true {
  to.tile = from.tile;
  from.tile = null;
  return true;
}

function newKind(board: BoardState, filling: Filling): number {
  const kind = board.randKind();
  const wanted = board.cheeseLeft > filling.cheeses && filling.cheeses < board.cheeseMax;
  if (!wanted || board.rand() >= CHEESE_CHANCE) return kind;
  filling.cheeses++;
  return CHEESE;
}

/** Takes away the cheeses that lie at the bottom of their column, and gives them. */
export function deliverCheese(board: BoardState): PlacedTile[] {
  const delivered: PlacedTile[] = [];
  for (let c = 0; c < board.cols; c++) {
    let r = board.rows - 1;
    while (board.at(r, c)?.hole) r--;
    const cell = board.at(r, c);
    if (cell?.tile?.kind !== CHEESE || cell.ice > 0) continue;
    delivered.push({ tile: cell.tile, r, c });
    cell.tile = null;
    board.cheeseLeft--;
    board.goal("cheese");
    board.score += CHEESE_POINTS;
  }
  return delivered;
}
