// The chess machine: what a position is worth, the search for the best move, and how well each level plays.
import { anyOf } from "../../../core/random";
import type { Strength } from "../../../kit/board/strength";
import type { ChessBoard, ChessMove } from "./chess";
import { bestFirst, type Mind } from "./machine-mind";
import { KING, QUEEN, ROOK } from "./squares";

/** Worth of a piece in hundredths of a pawn, by its type. */
const CHESS_PIECE_VALUES = [0, 100, 320, 330, 500, 900, 20000] as const;
/** The endgame begins when the rooks and queens on the board are worth no more than this. Kings then go to the
 * middle. */
const ENDGAME = 1400;
const CHESS_MATE_SCORE = 100000;
/** After the last full step, captures are followed for this many moves. */
const DEEPEST_CAPTURE = 6;
/** Moves tried between two looks at the clock. */
const CLOCK_EVERY = 1024;

/** What a piece gains by its square, seen from its own side. The first row is the far one. */
const PIECE_SQUARE_TABLES = {
  pawn: `
     0   0   0   0   0   0   0   0
    50  50  50  50  50  50  50  50
    10  10  20  30  30  20  10  10
     5   5  10  25  25  10   5   5
     0   0   0  20  20   0   0   0
     5  -5 -10   0   0 -10  -5   5
     5  10  10 -20 -20  10  10   5
     0   0   0   0   0   0   0   0`,
  knight: `
   -50 -40 -30 -30 -30 -30 -40 -50
   -40 -20   0   0   0   0 -20 -40
   -30   0  10  15  15  10   0 -30
   -30   5  15  20  20  15   5 -30
   -30   0  15  20  20  15   0 -30
   -30   5  10  15  15  10   5 -30
   -40 -20   0   5   5   0 -20 -40
   -50 -40 -30 -30 -30 -30 -40 -50`,
  bishop: `
   -20 -10 -10 -10 -10 -10 -10 -20
   -10   0   0   0   0   0   0 -10
   -10   0   5  10  10   5   0 -10
   -10   5   5  10  10   5   5 -10
   -10   0  10  10  10  10   0 -10
   -10  10  10  10  10  10  10 -10
   -10   5   0   0   0   0   5 -10
   -20 -10 -10 -10 -10 -10 -10 -20`,
  rook: `
     0   0   0   0   0   0   0   0
     5  10  10  10  10  10  10   5
    -5   0   0   0   0   0   0  -5
    -5   0   0   0   0   0   0  -5
    -5   0   0   0   0   0   0  -5
    -5   0   0   0   0   0   0  -5
    -5   0   0   0   0   0   0  -5
     0   0   0   5   5   0   0   0`,
  queen: `
   -20 -10 -10  -5  -5 -10 -10 -20
   -10   0   0   0   0   0   0 -10
   -10   0   5   5   5   5   0 -10
    -5   0   5   5   5   5   0  -5
     0   0   5   5   5   5   0  -5
   -10   5   5   5   5   5   0 -10
   -10   0   5   0   0   0   0 -10
   -20 -10 -10  -5  -5 -10 -10 -20`,
  king: `
   -30 -40 -40 -50 -50 -40 -40 -30
   -30 -40 -40 -50 -50 -40 -40 -30
   -30 -40 -40 -50 -50 -40 -40 -30
   -30 -40 -40 -50 -50 -40 -40 -30
   -20 -30 -30 -40 -40 -30 -30 -20
   -10 -20 -20 -20 -20 -20 -20 -10
    20  20   0   0   0   0  20  20
    20  30  10   0   0  10  30  20`,
  lateKing: `
   -50 -40 -30 -20 -20 -30 -40 -50
   -30 -20 -10   0   0 -10 -20 -30
   -30 -10  20  30  30  20 -10 -30
   -30 -10  30  40  40  30 -10 -30
   -30 -10  30  40  40  30 -10 -30
   -30 -10  20  30  30  20 -10 -30
   -30 -30   0   0   0   0 -30 -30
   -50 -30 -30 -30 -30 -30 -30 -50`,
} as const;

const LATE_KING = 7;

/** The worth of each piece on each square for the light side, at (piece + 7) * 64 + square. In the endgame a king uses
 * the type LATE_KING. */
const WORTH = makeWorth();

function makeWorth(): Int32Array {
  const worth = new Int32Array(15 * 64);
  Object.values(PIECE_SQUARE_TABLES).forEach((table, i) => {
    const type = i + 1;
    const value = CHESS_PIECE_VALUES[Math.min(type, KING)];
    const places = table.trim().split(/\s+/).map(Number);
    for (let square = 0; square < 64; square++) {
      // The table begins at the far left, squares at the near left.
      worth[(7 + type) * 64 + square] = value + places[square ^ 56];
      worth[(7 - type) * 64 + square] = -value - places[square];
    }
  });
  return worth;
}

/** How good the position is for the side to move. */
export function evaluateChess({ b, turn, kings }: ChessBoard): number {
  let score = 0;
  let heavy = 0;
  for (let square = 0; square < 64; square++) {
    const piece = b[square];
    if (piece === 0) continue;
    score += WORTH[(piece + 7) * 64 + square];
    if (piece === ROOK || piece === -ROOK) heavy += CHESS_PIECE_VALUES[ROOK];
    else if (piece === QUEEN || piece === -QUEEN) heavy += CHESS_PIECE_VALUES[QUEEN];
  }
  if (heavy <= ENDGAME) {
    const [light, dark] = kings;
    if (b[light] === KING) score += kingShift(1, light);
    if (b[dark] === -KING) score += kingShift(-1, dark);
  }
  return score * turn;
}

/** How a king's worth changes when the endgame begins. */
function kingShift(side: number, square: number): number {
  return WORTH[(7 + side * LATE_KING) * 64 + square] - WORTH[(7 + side * KING) * 64 + square];
}

function promise({ piece, captured, promo }: ChessMove): number {
  const prize = captured
    ? 10 * CHESS_PIECE_VALUES[Math.abs(captured)] - CHESS_PIECE_VALUES[Math.abs(piece)]
    : 0;
  return promo ? prize + CHESS_PIECE_VALUES[promo] : prize;
}

/** Sorts the moves, the most promising first, so that the search can leave out more of the others. */
export function orderChessMoves(moves: ChessMove[]): ChessMove[] {
  return bestFirst(moves, promise);
}

export interface RootScore {
  readonly move: ChessMove;
  readonly score: number;
}

export class ChessSearch {
  /** Moves tried so far. */
  nodes = 0;
  /** The time is up. */
  stop = false;

  constructor(
    private readonly now: () => number,
    private readonly deadline: number,
    /** Follow captures to their end. */
    private readonly quiesce = true,
  ) {}

  /** Scores the moves of a position and sorts them, the best first. Without `wide` the search stops early at moves
   * that are worse than the best; their scores are only upper limits. */
  root(board: ChessBoard, depth: number, moves: readonly ChessMove[], wide = false): RootScore[] {
    const results: RootScore[] = [];
    let best = Number.NEGATIVE_INFINITY;
    for (const move of moves) {
      board.make(move);
      const beta = wide ? Number.POSITIVE_INFINITY : 1 - best;
      const score =
        board.repetitions() >= 2 ? 0 : -this.negamax(board, depth - 1, Number.NEGATIVE_INFINITY, beta, 1);
      board.takeBack();
      if (this.stop) break;
      results.push({ move, score });
      best = Math.max(best, score);
    }
    return results.sort((a, b) => b.score - a.score);
  }

  private negamax(board: ChessBoard, depth: number, alpha: number, beta: number, ply: number): number {
    if (depth <= 0) return this.captures(board, alpha, beta, 0);
    const side = board.turn;
    let best = Number.NEGATIVE_INFINITY;
    let floor = alpha;
    let legal = false;
    for (const move of orderChessMoves(board.pseudo())) {
      if (this.timeUp()) break;
      board.make(move, false);
      if (board.inCheck(side)) {
        board.unmake();
        continue;
      }
      legal = true;
      const score = -this.negamax(board, depth - 1, -beta, -floor, ply + 1);
      board.unmake();
      if (score > best) best = score;
      if (score > floor) floor = score;
      if (floor >= beta) break;
    }
    if (legal || this.stop) return best;
    return board.inCheck() ? ply - CHESS_MATE_SCORE : 0;
  }

  private captures(board: ChessBoard, alpha: number, beta: number, level: number): number {
    const stand = evaluateChess(board);
    if (!this.quiesce || level > DEEPEST_CAPTURE) return stand;
    if (stand >= beta) return beta;
    const side = board.turn;
    let floor = Math.max(alpha, stand);
    for (const move of orderChessMoves(board.pseudo(true))) {
      if (this.timeUp()) break;
      board.make(move, false);
      if (board.inCheck(side)) {
        board.unmake();
        continue;
      }
      const score = -this.captures(board, -beta, -floor, level + 1);
      board.unmake();
      if (score >= beta) return beta;
      if (score > floor) floor = score;
    }
    return floor;
  }

  private timeUp(): boolean {
    if (++this.nodes % CLOCK_EVERY === 0 && this.now() > this.deadline) this.stop = true;
    return this.stop;
  }
}

interface ChessSkill {
  readonly depth: number;
  /** Milliseconds. */
  readonly budget: number;
  /** The machine may play any move that is worse than the best by no more than this, in hundredths of a pawn. */
  readonly margin: number;
  /** The share of moves that are played at random, and by how much the scores of the others are blurred. */
  readonly dim?: { readonly blunders: number; readonly blur: number };
}

export const CHESS_SKILLS: Readonly<Record<Strength, ChessSkill>> = {
  easy: { depth: 1, budget: 400, margin: 0, dim: { blunders: 0.3, blur: 220 } },
  medium: { depth: 3, budget: 1200, margin: 30 },
  hard: { depth: 6, budget: 2600, margin: 0 },
};

/** How a machine plays when its rival has only the king left. Looking three moves ahead, even a queen often chases him
 * until the match is drawn. */
const HUNT = { depth: CHESS_SKILLS.hard.depth, margin: 0 };

/** A move for the side to move, or null when it has none, in `time` milliseconds at the most. Searches on the board
 * itself and leaves it as it was. */
export function chooseChessMove(
  board: ChessBoard,
  level: Strength,
  mind: Mind,
  time = Number.POSITIVE_INFINITY,
): ChessMove | null {
  const moves = orderChessMoves(board.legal());
  if (moves.length === 0) return null;
  const full = CHESS_SKILLS[level];
  const hunt = !full.dim && isRivalAlone(board) ? HUNT : {};
  const skill = { ...full, ...hunt, budget: Math.min(full.budget, time) };
  if (skill.dim) return dimMove(board, moves, { ...skill, ...skill.dim }, mind);
  const scores = deepen(board, moves, skill, mind);
  if (scores.length === 0) return moves[0];
  const close = scores.filter(({ score }) => score >= scores[0].score - skill.margin);
  return (skill.margin > 0 ? anyOf(close, mind.random) : scores[0]).move;
}

/** Whether the side that isn't to move has only its king left. */
function isRivalAlone({ b, turn }: ChessBoard): boolean {
  return b.every((piece) => piece * turn >= 0 || piece === -KING * turn);
}

function dimMove(
  board: ChessBoard,
  moves: readonly ChessMove[],
  { blunders, blur, budget, depth }: Pick<ChessSkill, "budget" | "depth"> & Required<ChessSkill>["dim"],
  { random, now }: Mind,
): ChessMove {
  if (random() < blunders) return anyOf(moves, random);
  const scores = new ChessSearch(now, now() + budget, false).root(board, depth, moves);
  const blurred = scores.map(({ move, score }) => ({ move, score: score + (random() - 0.5) * blur }));
  return blurred.sort((a, b) => b.score - a.score)[0]?.move ?? moves[0];
}

/** Searches one step deeper each time until the time is up or a mate is certain. The best moves are tried first. */
function deepen(
  board: ChessBoard,
  moves: readonly ChessMove[],
  skill: ChessSkill,
  { now }: Mind,
): RootScore[] {
  const deadline = now() + skill.budget;
  let best: RootScore[] = [];
  let order = moves;
  for (let depth = 1; depth <= skill.depth; depth++) {
    const results = new ChessSearch(now, deadline).root(board, depth, order, skill.margin > 0);
    const [first] = results;
    if (results.length < order.length) {
      // The time was up, but a better move that has already been found counts.
      if (first && best[0] && first.score > best[0].score) {
        best = [first, ...best.filter(({ move }) => move !== first.move)];
      }
      break;
    }
    best = results;
    order = results.map(({ move }) => move);
    if (Math.abs(first.score) > CHESS_MATE_SCORE / 2) break;
  }
  return best;
}
