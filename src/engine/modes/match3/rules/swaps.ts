// Finds what a swap of two tiles clears: the two may be specials that work together, or make a new line.
import type { Rng } from "../../../core/random";
import { type BoardState, CHEESE, type Match3Tile, SPECIAL } from "./board-state";
import { emptyPlan, type Match3ClearPlan } from "./clear-plan";
import { matchClear } from "./matches";

/** Gives what two tiles clear that have just changed places, or null. Cell `b` has the tile that the player has
 * moved. */
export function swapClear(board: BoardState, a: number, b: number): Match3ClearPlan | null {
  const met = board.cells[a].tile!;
  const moved = board.cells[b].tile!;
  if (met.sp === SPECIAL.rainbow) return rainbowClear(board, a, b);
  if (moved.sp === SPECIAL.rainbow) return rainbowClear(board, b, a);
  if (met.sp !== SPECIAL.none && moved.sp !== SPECIAL.none) return pairClear(board, a, b, met, moved);
  return matchClear(board, [b, a]);
}

function rainbowClear(board: BoardState, rainbow: number, other: number): Match3ClearPlan | null {
  const { kind, sp } = board.cells[other].tile!;
  if (kind === CHEESE) return null;
  const plan = emptyPlan(false);
  const [r, c] = board.rc(other);
  plan.consume.push(rainbow);
  if (sp === SPECIAL.rainbow) {
    plan.consume.push(other);
    plan.blasts.push({ sp, r, c, combo: "all" });
    plan.hits.push(...board.cells.keys());
    return plan;
  }
  const converts = sp !== SPECIAL.none;
  if (converts) convertAll(board, kind, sp === SPECIAL.bomb);
  plan.blasts.push({ sp: SPECIAL.rainbow, r, c, combo: converts ? "convert" : "color", kind });
  plan.hits.push(rainbow);
  board.cells.forEach(({ tile }, i) => {
    if (tile?.kind === kind) plan.hits.push(i);
  });
  return plan;
}

/** Turns every plain tile of this kind into a bomb, or into a stripe of random direction. */
function convertAll(board: BoardState, kind: number, toBombs: boolean): void {
  for (const { tile } of board.cells) {
    if (tile?.kind !== kind || tile.sp !== SPECIAL.none) continue;
    tile.sp = toBombs ? SPECIAL.bomb : anyStripe(board.rand);
  }
}

/** Gives a special that clears its row, or one that clears its column. */
export function anyStripe(rng: Rng): typeof SPECIAL.row | typeof SPECIAL.column {
  return rng() < 0.5 ? SPECIAL.row : SPECIAL.column;
}

function pairClear(
  board: BoardState,
  a: number,
  b: number,
  met: Match3Tile,
  moved: Match3Tile,
): Match3ClearPlan {
  const plan = emptyPlan(false);
  plan.consume.push(a, b);
  const [r, c] = board.rc(b);
  const bombs = [met, moved].filter(({ sp }) => sp === SPECIAL.bomb).length;
  if (bombs === 2) {
    plan.blasts.push({ sp: SPECIAL.bomb, r, c, combo: "big" });
    for (let dr = -2; dr <= 2; dr++) {
      for (let dc = -2; dc <= 2; dc++) hitInside(board, plan, r + dr, c + dc);
    }
  } else {
    plan.blasts.push({ sp: SPECIAL.row, r, c, combo: bombs === 1 ? "wide" : "cross" });
    plan.blasts.push({ sp: SPECIAL.column, r, c });
    for (const offset of bombs === 1 ? [-1, 0, 1] : [0]) {
      for (let k = 0; k < board.cols; k++) hitInside(board, plan, r + offset, k);
      for (let k = 0; k < board.rows; k++) hitInside(board, plan, k, c + offset);
    }
  }
  plan.hits.push(a, b);
  return plan;
}

function hitInside(board: BoardState, { hits }: Match3ClearPlan, r: number, c: number): void {
  if (board.at(r, c)) hits.push(board.idx(r, c));
}
