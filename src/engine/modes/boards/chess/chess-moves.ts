// How a move of chess is played out on the board.
import type { Gait } from "../../../kit/board/board-figures";
import { chessSheet } from "../../../kit/board/board-sheets";
import type { PieceBoard } from "../piece-board";
import { type ChessMove, KNIGHT, QUEEN } from "../rules/chess";

/** How chess pieces move. Since the clocks run, the speed that the player likes for the other games changes nothing
 * here. */
export const CHESS_GAIT: Gait = { arc: 0.9, hop: 0.45, run: 0.25, fight: 0.95, steady: true };

/** Shows the move; `done` runs when all pieces have arrived. */
export function showChessMove(board: PieceBoard, move: ChessMove, done: () => void): void {
  const { from, to, captured, promo, ep, castle } = move;
  const mover = board.at(from);
  const rook = castle && board.at(castle.from);
  const victim = captured ? board.at(ep ?? to) : null;
  let coming = Number(mover !== null) + Number(Boolean(rook));
  const arrive = () => {
    if (--coming > 0) return;
    board.settle(mover, promo && mover ? chessSheet(promo, mover.side) : "", board.heightOf(QUEEN));
    done();
  };
  if (castle) board.scene.snd("chess_castle", "lever");
  if (rook) {
    rook.square = castle.to;
    board.figures.tween(rook, board.squares.pos(castle.from), board.squares.pos(castle.to), false, arrive);
  }
  if (mover) board.move(mover, victim, to, Math.abs(move.piece) === KNIGHT, arrive);
  if (coming === 0) arrive();
}
