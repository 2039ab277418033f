// The machine player of the variant chess. Each enemy of the journey has his own temper.
import type { Strength } from "../../../kit/board/strength";
import { bestFirst, chooseMove, type Mind, type Skill, type Skills } from "./machine-mind";
import { fileOf, KING, PAWN, rankOf } from "./squares";
import type { VariantBoard, VariantMove } from "./variant";

/** The worth of a piece, by its kind. Kings aren't counted. */
export const VARIANT_PIECE_VALUES = [0, 100, 320, 330, 500, 900, 0, 420, 380, 360, 300, 260, 340] as const;
const WIN_SCORE = 100000;
const CLOCK_EVERY = 256;
const DEEPEST_CAPTURE = 4;

export type Temper = "normal" | "aggressive" | "coward" | "greedy";

export const VARIANT_SKILLS: Skills = {
  easy: { depth: 2, budget: 500, noise: 140, blunders: 0.2 },
  medium: { depth: 3, budget: 1200, noise: 35, blunders: 0 },
  hard: { depth: 5, budget: 2400, noise: 0, blunders: 0 },
};

/** What a piece gains by its square: most on the four in the middle, nothing at the edge. */
const CENTRE = Array.from(
  { length: 64 },
  (_, square) => 6 * (3.5 - Math.max(Math.abs(fileOf(square) - 3.5), Math.abs(rankOf(square) - 3.5))),
);

/** How near two squares are: 7 less the steps that a king needs between them. */
const NEARNESS = Int8Array.from({ length: 64 * 64 }, (_, pair) => {
  const [a, b] = [pair >> 6, pair & 63];
  return 7 - Math.max(Math.abs(fileOf(a) - fileOf(b)), Math.abs(rankOf(a) - rankOf(b)));
});

/** A lone king is mated at the edge, with the help of the other king. So his hunter gains by the square to which he has
 * driven him, and by each step that his own king comes nearer. Who looks less than `depth` moves ahead can't use that. */
const HUNT = { depth: 3, edge: CENTRE.map((worth) => -10 * worth), help: 20 };

/** How good the position is for the side to move. `hunted` is the side that had only its king left when the search
 * began, or 0. */
function evaluateVariant(board: VariantBoard, pers: Temper, hunted: number): number {
  const { b, turn } = board;
  const [light, dark] = [board.king(1), board.king(-1)];
  const chase = pers === "aggressive" ? 9 : 3;
  let sum = 0;
  for (let square = 0; square < 64; square++) {
    const piece = b[square];
    if (piece === 0 || piece === KING || piece === -KING) continue;
    const side = piece > 0 ? 1 : -1;
    const [own, foe] = side > 0 ? [light, dark] : [dark, light];
    let worth = VARIANT_PIECE_VALUES[piece * side] + CENTRE[square];
    if (piece * side === PAWN) worth += 8 * (side > 0 ? rankOf(square) - 1 : 6 - rankOf(square));
    else if (foe >= 0) worth += chase * NEARNESS[square * 64 + foe];
    if (pers === "coward" && own >= 0) worth += 6 * NEARNESS[square * 64 + own];
    sum += worth * side;
  }
  if (hunted !== 0 && light >= 0 && dark >= 0) {
    sum -= hunted * (HUNT.edge[hunted > 0 ? light : dark] + HUNT.help * NEARNESS[light * 64 + dark]);
  }
  return sum * turn;
}

function promise({ piece, captured, promo }: VariantMove, greedy: boolean): number {
  let worth = promo ? 800 : 0;
  if (captured !== 0) {
    const prey = Math.abs(captured);
    worth += 10 * VARIANT_PIECE_VALUES[prey] - (greedy ? 0 : VARIANT_PIECE_VALUES[Math.abs(piece)]);
    if (prey === KING) worth += WIN_SCORE;
  }
  return worth;
}

/** Sorts the moves, the most promising first. */
function orderVariantMoves(moves: VariantMove[], greedy: boolean): VariantMove[] {
  return bestFirst(moves, (move) => promise(move, greedy));
}

export class VariantSearch {
  /** Number of moves tried. */
  n = 0;
  /** The time is up. */
  stop = false;
  private readonly greedy: boolean;

  constructor(
    private readonly now: () => number,
    readonly deadline: number,
    readonly pers: Temper,
    private readonly hunted = 0,
  ) {
    this.greedy = pers === "greedy";
  }

  /** Counts a move, and looks at the clock now and then. True when the time is up. */
  time(): boolean {
    if (++this.n % CLOCK_EVERY === 0 && this.now() > this.deadline) this.stop = true;
    return this.stop;
  }

  /** Scores a position by following only captures. */
  q(board: VariantBoard, alpha: number, beta: number, qdepth: number): number {
    const stand = evaluateVariant(board, this.pers, this.hunted);
    if (qdepth > DEEPEST_CAPTURE) return stand;
    if (stand >= beta) return beta;
    let floor = Math.max(alpha, stand);
    for (const move of orderVariantMoves(board.pseudo(board.turn, true), this.greedy)) {
      if (this.time()) break;
      if (Math.abs(move.captured) === KING) return WIN_SCORE;
      board.make(move);
      const score = -this.q(board, -beta, -floor, qdepth + 1);
      board.unmake();
      if (score >= beta) return beta;
      if (score > floor) floor = score;
    }
    return floor;
  }

  /** Scores a position by searching this many steps ahead. `ply` is the number of moves made since the search
   * began. */
  nm(board: VariantBoard, depth: number, alpha: number, beta: number, ply: number): number {
    if (depth <= 0) return this.q(board, alpha, beta, 0);
    const moves = orderVariantMoves(board.pseudo(), this.greedy);
    if (moves.length === 0) return 0;
    let best = Number.NEGATIVE_INFINITY;
    let floor = alpha;
    for (const move of moves) {
      if (this.time()) break;
      if (Math.abs(move.captured) === KING) return WIN_SCORE - ply;
      board.make(move);
      const score = -this.nm(board, depth - 1, -beta, -floor, ply + 1);
      board.unmake();
      if (score > best) best = score;
      if (score > floor) floor = score;
      if (floor >= beta) break;
    }
    // Every move loses the king, but nobody attacks him now: that is a stalemate.
    if (best <= 100 - WIN_SCORE && !board.inCheck()) return 0;
    return best;
  }
}

/** One of the board's legal moves, or null when there is none. */
export function chooseVariantMove(
  position: VariantBoard,
  level: Strength | Skill,
  pers: Temper,
  mind: Mind,
): VariantMove | null {
  const board = position.clone();
  const moves = orderVariantMoves(board.legal(), pers === "greedy");
  if (moves.length === 0) return null;
  const skill = typeof level === "object" ? level : VARIANT_SKILLS[level];
  const rival = -board.turn;
  const alone = board.b.every((piece) => piece * rival <= 0 || piece === KING * rival);
  const hunted = alone && skill.depth >= HUNT.depth ? rival : 0;
  return chooseMove(moves, skill, mind, (steps, deadline) => {
    const search = new VariantSearch(mind.now, deadline, pers, hunted);
    return (move) => {
      board.make(move);
      const worst = Number.NEGATIVE_INFINITY;
      const score = -search.nm(board, steps - 1, worst, -worst, 1);
      board.unmake();
      return search.stop ? null : score;
    };
  });
}
