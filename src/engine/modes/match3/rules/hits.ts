// Clears cells: it takes off layers, removes tiles, and lets special tiles among them go off.
import {
  type BoardState,
  CHEESE,
  CRATE_POINTS,
  ICE_POINTS,
  type Match3Cell,
  type Match3Tile,
  MUD_POINTS,
  SPECIAL,
} from "./board-state";
import type { Match3ApplyResult, Match3ClearPlan } from "./clear-plan";
import type { Match3Layers } from "./layout";

const TILE_POINTS = 20;
const LAYER_POINTS: Readonly<Record<keyof Match3Layers, number>> = {
  mud: MUD_POINTS,
  ice: ICE_POINTS,
  crate: CRATE_POINTS,
};
/** A bomb reaches cells that are at most this many steps away. */
const BOMB_REACH = 2;

/** Clears everything in the plan. `step` counts the steps of the move from 1, and later steps earn more points. */
export function applyPlan(board: BoardState, plan: Match3ClearPlan, step: number): Match3ApplyResult {
  const result: Match3ApplyResult = {
    removed: [],
    blasts: [...plan.blasts],
    hits: [],
    created: [],
    score: 0,
    size: plan.size,
  };
  const usedUp = new Set(plan.consume.map((i) => board.cells[i].tile?.id));
  const queue = [...plan.hits];
  const handled = new Set<number>();
  // The loop also visits cells that are added meanwhile.
  for (const i of queue) {
    if (handled.has(i)) continue;
    handled.add(i);
    const cell = board.cells[i];
    const [r, c] = board.rc(i);
    const { tile } = cell;
    if (cell.hole) continue;
    if (cell.crate > 0) takeLayer(board, result, cell, "crate", r, c);
    else if (tile && cell.ice > 0) takeLayer(board, result, cell, "ice", r, c);
    else if (tile && tile.kind !== CHEESE) {
      cell.tile = null;
      result.removed.push({ tile, r, c });
      result.score += TILE_POINTS * step;
      if (tile.kind >= 0) board.goal("collect", 1, tile.kind);
      if (cell.mud > 0) takeLayer(board, result, cell, "mud", r, c);
      if (tile.sp !== SPECIAL.none && !usedUp.has(tile.id)) activate(board, tile, r, c, queue, result);
    }
  }
  if (plan.match) {
    for (const i of plan.adj) {
      const cell = board.cells[i];
      if (!handled.has(i) && cell.crate > 0) takeLayer(board, result, cell, "crate", ...board.rc(i));
    }
  }
  for (const { idx, kind, sp } of plan.creates) {
    const cell = board.cells[idx];
    if (cell.hole || cell.crate > 0 || cell.tile) continue;
    cell.tile = board.newTile(kind, sp);
    const [r, c] = board.rc(idx);
    result.created.push({ tile: cell.tile, r, c });
  }
  board.score += result.score;
  return result;
}

function takeLayer(
  board: BoardState,
  result: Match3ApplyResult,
  cell: Match3Cell,
  what: keyof Match3Layers,
  r: number,
  c: number,
): void {
  cell[what]--;
  board.goal(what);
  result.score += LAYER_POINTS[what];
  result.hits.push({ what, r, c, left: cell[what] });
}

/** Sets off one special, by adding the cells that it reaches to the queue. */
export function activate(
  board: BoardState,
  { kind, sp }: Match3Tile,
  r: number,
  c: number,
  queue: number[],
  { blasts }: Match3ApplyResult,
): void {
  if (sp === SPECIAL.rainbow) {
    const most = commonestKind(board);
    blasts.push({ sp, r, c, kind: most });
    board.cells.forEach(({ tile }, i) => {
      if (tile?.kind === most) queue.push(i);
    });
    return;
  }
  blasts.push({ sp, r, c, kind });
  if (sp === SPECIAL.row) for (let k = 0; k < board.cols; k++) queue.push(board.idx(r, k));
  if (sp === SPECIAL.column) for (let k = 0; k < board.rows; k++) queue.push(board.idx(k, c));
  if (sp === SPECIAL.bomb) {
    for (let dr = -BOMB_REACH; dr <= BOMB_REACH; dr++) {
      const across = BOMB_REACH - Math.abs(dr);
      for (let dc = -across; dc <= across; dc++) {
        if (board.at(r + dr, c + dc)) queue.push(board.idx(r + dr, c + dc));
      }
    }
  }
}

function commonestKind({ cells, colors }: BoardState): number {
  const counts = new Array<number>(colors).fill(0);
  for (const { tile } of cells) if (tile && tile.kind >= 0) counts[tile.kind]++;
  return counts.indexOf(Math.max(...counts));
}
