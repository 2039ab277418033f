// The machine player of checkers.
import type { Strength } from "../../../kit/board/strength";
import { type CheckersBoard, type CheckersMove, CROWNED } from "./checkers";
import { chooseMove, type Mind, type Skills } from "./machine-mind";
import { fileOf, rankOf } from "./squares";

const LOSS = -100000;
const CLOCK_EVERY = 512;
const WORTH = { man: 100, king: 330, step: 6, home: 12, centre: 8, edge: -4 };
/** Pieces at the start of a game. The side that is ahead gains by each piece that is gone, so it seeks exchanges. */
const PIECES = 24;

export const CHECKERS_SKILLS: Skills = {
  easy: { depth: 2, budget: 300, noise: 90, blunders: 0.25 },
  medium: { depth: 5, budget: 900, noise: 15, blunders: 0 },
  hard: { depth: 12, budget: 1800, noise: 0, blunders: 0 },
};

function worthOf(piece: number, square: number): number {
  const [file, rank] = [fileOf(square), rankOf(square)];
  let worth: number = WORTH.king;
  if (Math.abs(piece) !== CROWNED) {
    const advanced = piece > 0 ? rank : 7 - rank;
    worth = WORTH.man + WORTH.step * advanced + (advanced === 0 ? WORTH.home : 0);
  }
  if (file >= 2 && file <= 5 && rank >= 2 && rank <= 5) worth += WORTH.centre;
  if (file === 0 || file === 7) worth += WORTH.edge;
  return worth;
}

/** How good the position is for the side to move. */
function evaluateCheckers({ b, turn }: CheckersBoard): number {
  let sum = 0;
  let pieces = 0;
  for (let square = 0; square < 64; square++) {
    const piece = b[square];
    if (piece === 0) continue;
    pieces++;
    sum += Math.sign(piece) * worthOf(piece, square);
  }
  if (pieces > 0) sum += Math.sign(sum) * 2 * (PIECES - pieces);
  return sum * turn;
}

/** Sorts the moves, the most promising first. */
function orderCheckersMoves(moves: CheckersMove[]): CheckersMove[] {
  const promise = ({ caps, promote }: CheckersMove) => caps.length + (promote ? 1 : 0);
  return moves.sort((a, b) => promise(b) - promise(a));
}

/** The state that all steps of one search share. */
export interface SearchCounter {
  /** Positions seen. */
  n: number;
  /** The time is up. */
  stop: boolean;
}

function searchCheckers(
  board: CheckersBoard,
  depth: number,
  alpha: number,
  beta: number,
  ply: number,
  isLate: () => boolean,
  counter: SearchCounter,
): number {
  if (++counter.n % CLOCK_EVERY === 0 && isLate()) counter.stop = true;
  if (counter.stop) return 0;
  let moves = board.legal();
  if (moves.length === 0) return LOSS + ply;
  if (board.isQuiet) return 0;
  let best = Number.NEGATIVE_INFINITY;
  if (depth <= 0) {
    // After the last step the search only follows captures, until there is none.
    if (moves[0].caps.length === 0) return evaluateCheckers(board);
    if (!board.rules.forced) {
      best = evaluateCheckers(board);
      if (best >= beta) return best;
      moves = moves.filter(({ caps }) => caps.length > 0);
    }
  }
  let floor = Math.max(alpha, best);
  for (const move of orderCheckersMoves(moves)) {
    board.make(move);
    const score = -searchCheckers(board, depth - 1, -beta, -floor, ply + 1, isLate, counter);
    board.unmake();
    if (counter.stop) return Number.isFinite(best) ? best : 0;
    if (score > best) best = score;
    if (score > floor) floor = score;
    if (floor >= beta) break;
  }
  return best;
}

/** One of the board's legal moves, or null when there is none. */
export function chooseCheckersMove(
  position: CheckersBoard,
  level: Strength,
  mind: Mind,
): CheckersMove | null {
  const board = position.clone();
  const moves = orderCheckersMoves(board.legal());
  if (moves.length < 2) return moves[0] ?? null;
  return chooseMove(moves, CHECKERS_SKILLS[level], mind, (steps, deadline) => {
    const counter: SearchCounter = { n: 0, stop: false };
    const isLate = () => mind.now() > deadline;
    return (move) => {
      board.make(move);
      const worst = Number.NEGATIVE_INFINITY;
      const score = -searchCheckers(board, steps - 1, worst, -worst, 1, isLate, counter);
      board.unmake();
      return counter.stop ? null : score;
    };
  });
}
