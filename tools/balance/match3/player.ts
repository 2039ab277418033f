// How people choose a match-3 move, and a whole level that is played like that.
import type { Rng } from "../../../src/engine/core/random";
import { findComponent } from "../../../src/engine/level/components";
import type { LevelDef } from "../../../src/engine/level/level-def";
import { Match3Board } from "../../../src/engine/modes/match3/rules/board";
import { CHEESE, type Match3Goal } from "../../../src/engine/modes/match3/rules/board-state";
import { boardSetup, starCount } from "../../../src/engine/modes/match3/rules/config";
import { type CellPair, neighbourPairs, rankMove } from "../../../src/engine/modes/match3/rules/moves";
import { makeMatch3Rng } from "../../../src/engine/modes/match3/rules/random";

/** How many of the possible moves each kind of player sees. */
const EYES = { newcomer: 3, regular: 14 } as const;
export type Player = keyof typeof EYES;

export interface LevelReport {
  readonly won: boolean;
  /** Moves that were left when the goals were reached. */
  readonly left: number;
  readonly stars: number;
  readonly shuffles: number;
  /** Whether no move was possible any more, even after shuffling. */
  readonly stuck: boolean;
}

export function playLevel(def: Pick<LevelDef, "components">, player: Player, seed: number): LevelReport {
  const config = findComponent(def.components ?? [], "match3")!;
  const setup = boardSetup({ ...config, seed }, seed, (place) => {
    throw new Error(`impossible goal: ${place}`);
  });
  const board = new Match3Board(setup);
  const rng = makeMatch3Rng(7 * seed + 3);
  let shuffles = 0;
  let stuck = false;
  while (board.moves > 0 && !board.goalsDone() && !stuck) {
    const move = chooseMove(board, rng, EYES[player]);
    const plan = move && board.trySwap(...move);
    if (!plan) continue;
    board.moves--;
    stuck = !resolveMove(board, plan, () => shuffles++);
  }
  const won = board.goalsDone();
  const left = board.moves;
  if (won) playBonus(board);
  return { won, left, stars: starCount(board, config), shuffles, stuck };
}

function resolveMove(
  board: Match3Board,
  first: NonNullable<ReturnType<Match3Board["trySwap"]>>,
  onShuffle: () => void,
): boolean {
  board.resolveLines(first);
  if (board.findHint()) return true;
  onShuffle();
  return board.shuffle();
}

function playBonus(board: Match3Board): void {
  for (; board.moves > 0; board.moves--) board.bonusStripe();
  for (let plan = board.specialsClear(); plan; plan = board.specialsClear()) board.resolveLines(plan);
}

/** Chooses, among the moves that the player sees, the one that helps most. He sees moves near a goal more often. */
function chooseMove(board: Match3Board, rng: Rng, eyes: number): CellPair | null {
  const all = [...neighbourPairs(board)].filter((pair) => rankMove(board, ...pair) > 0);
  const open = board.goals.filter(({ got, n }) => got < n);
  const useful = all.filter((pair) => pair.some((cell) => open.some((goal) => isNear(board, cell, goal))));
  const seen = new Set<CellPair>();
  for (let i = 0; i < eyes; i++) {
    const list = useful.length > 0 && rng() < 0.6 ? useful : all;
    seen.add(list[Math.floor(rng() * list.length)]);
  }
  let best: CellPair | null = null;
  let highest = -1;
  for (const [a, b] of seen) {
    const move: CellPair = rng() < 0.5 ? [b, a] : [a, b];
    const value = worthOf(board, move, rng);
    if (value <= highest) continue;
    highest = value;
    best = move;
  }
  return best;
}

function isNear(board: Match3Board, cell: number, { type, piece }: Match3Goal): boolean {
  const [r, c] = board.rc(cell);
  switch (type) {
    case "score":
      return false;
    case "collect":
      return board.kindAt(r, c) === piece;
    case "cheese":
      return isUnderCheese(board, r, c);
    default:
      return [
        [r, c],
        [r + 1, c],
        [r - 1, c],
        [r, c + 1],
        [r, c - 1],
      ].some(([y, x]) => (board.at(y, x)?.[type] ?? 0) > 0);
  }
}

function isUnderCheese(board: Match3Board, r: number, c: number): boolean {
  for (let above = r - 1; above >= 0; above--) if (board.at(above, c)?.tile?.kind === CHEESE) return true;
  return false;
}

const GOAL_VALUES = { score: 0.004, collect: 1, mud: 2.5, ice: 2.5, crate: 2.5, cheese: 2.5 } as const;

function worthOf(board: Match3Board, move: CellPair, rng: Rng): number {
  const copy = board.clone();
  const before = copy.goals.map(({ got }) => got);
  const plan = copy.trySwap(...move);
  if (!plan) return -1;
  const { removed, created } = copy.apply(plan);
  copy.syncScore();
  let value = 0.3 * removed.length + 2 * created.length + rng();
  copy.goals.forEach(({ type, got }, i) => {
    value += (got - before[i]) * GOAL_VALUES[type];
  });
  if (board.cheeseLeft > 0) value += 2 * removed.filter(({ r, c }) => isUnderCheese(board, r, c)).length;
  return value;
}
