// The machine players: what each can be asked, and what it answers. Both the worker and the page use them.
import type { Strength } from "../../../kit/board/strength";
import { CheckersBoard, type SerializedCheckersBoard } from "../rules/checkers";
import { chooseCheckersMove } from "../rules/checkers-search";
import { ChessBoard, type SerializedChessBoard } from "../rules/chess";
import { chooseChessMove } from "../rules/chess-search";
import type { Mind } from "../rules/machine-mind";
import { type SerializedVariantBoard, VariantBoard } from "../rules/variant";
import { chooseVariantMove, type Temper } from "../rules/variant-search";

export interface ChessQuestion {
  readonly board: SerializedChessBoard;
  readonly level: Strength;
  /** Milliseconds that the clock leaves for this move. */
  readonly time?: number;
}

/** Enough to find the chosen move in the list of legal ones. */
export interface ChessAnswer {
  readonly from: number;
  readonly to: number;
  readonly promo: number | undefined;
}

function answerChess({ board, level, time }: ChessQuestion, mind: Mind): ChessAnswer | null {
  const move = chooseChessMove(ChessBoard.from(board), level, mind, time);
  return move && { from: move.from, to: move.to, promo: move.promo };
}

export interface CheckersQuestion {
  readonly board: SerializedCheckersBoard;
  readonly level: Strength;
}

export interface CheckersAnswer {
  readonly from: number;
  readonly path: readonly number[];
}

function answerCheckers({ board, level }: CheckersQuestion, mind: Mind): CheckersAnswer | null {
  const move = chooseCheckersMove(CheckersBoard.from(board), level, mind);
  return move && { from: move.from, path: move.path };
}

export interface VariantQuestion {
  readonly board: SerializedVariantBoard;
  readonly level: Strength;
  readonly pers?: Temper;
}

export interface VariantAnswer {
  readonly from: number;
  readonly to: number;
  readonly shoot: boolean;
  readonly swap: boolean;
}

function answerVariant({ board, level, pers = "normal" }: VariantQuestion, mind: Mind): VariantAnswer | null {
  const move = chooseVariantMove(VariantBoard.from(board), level, pers, mind);
  return move && { from: move.from, to: move.to, shoot: move.shoot, swap: move.swap };
}

/** Questions and answers are plain records, so that they can be sent to the worker. */
export const PLAYERS = {
  chess: answerChess,
  checkers: answerCheckers,
  variant: answerVariant,
} satisfies Record<string, (question: never, mind: Mind) => unknown>;

export type Player = keyof typeof PLAYERS;
export type BoardAiQuery<P extends Player> = Parameters<(typeof PLAYERS)[P]>[0];
export type Answer<P extends Player> = ReturnType<(typeof PLAYERS)[P]>;

const MIND: Mind = { random: Math.random, now: () => performance.now() };

export function boardAiMove<P extends Player>(player: P, question: BoardAiQuery<P>): Answer<P> {
  const think = PLAYERS[player] as (question: BoardAiQuery<P>, mind: Mind) => Answer<P>;
  return think(question, MIND);
}
