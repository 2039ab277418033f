// The machine players: what each can be asked, and what it answers. Worker and page both ask here.

import { ChessBoard, type SerializedChessBoard } from "../rules/chess";
import type { Mind } from "../rules/chess-search";
import { chooseChessMove } from "../rules/chess-search";

export interface ChessQuestion {
  readonly board: SerializedChessBoard;
  readonly level: string;
}

/** Enough to find the move among the legal ones. */
export interface ChessAnswer {
  readonly from: number;
  readonly to: number;
  readonly promo: number | undefined;
}

function answerChess({ board, level }: ChessQuestion, mind: Mind): ChessAnswer | null {
  const move = chooseChessMove(ChessBoard.from(board), level, mind);
  return move && { from: move.from, to: move.to, promo: move.promo };
}

/** Questions and answers travel as plain records. */
export const PLAYERS = {
  chess: answerChess,
} satisfies Record<string, (question: never, mind: Mind) => unknown>;

export type Player = keyof typeof PLAYERS;
export type Question<P extends Player> = Parameters<(typeof PLAYERS)[P]>[0];
export type Answer<P extends Player> = ReturnType<(typeof PLAYERS)[P]>;

const MIND: Mind = { random: Math.random, now: () => performance.now() };

export function answer<P extends Player>(player: P, question: Question<P>): Answer<P> {
  const think = PLAYERS[player] as (question: Question<P>, mind: Mind) => Answer<P>;
  return think(question, MIND);
}
