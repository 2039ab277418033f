// How a move of chess is played out on the board.
import type { Gait } from "../../../kit/board/board-figures";
import { chessSheet } from "../../../kit/board/board-sheets";
import type { PieceBoard } from "../piece-board";
import type { ChessMove } from "../rules/chess";
import { KNIGHT, QUEEN } from "../rules/squares";

/** How chess pieces move. Since the clocks run, the speed that the player likes for the other games changes nothing
 * here. */
export const CHESS_GAIT: Gait = { arc: 0.9, hop: 0.45, run: 0.25, fight: 0.95, steady: true };

/** Shows the move; `done` runs when all pieces have arrived. */
export function showChessMove(pieces: PieceBoard, move: ChessMove, done: () => void): void {
  const { from, to, captured, promo, ep, castle } = move;
  const mover = pieces.at(from);
  const rook = castle && pieces.at(castle.from);
  const victim = captured ? pieces.at(ep ?? to) : null;
  let coming = Number(mover !== null) + Number(Boolean(rook));
  const arrive = () => {
    if (--coming > 0) return;
    pieces.settle(mover, promo && mover ? chessSheet(promo, mover.side) : "", pieces.heightOf(QUEEN));
    done();
  };
  if (castle) pieces.scene.snd("chess_castle", "lever");
  if (rook) {
    rook.square = castle.to;
    pieces.figures.tween(rook, pieces.squares.pos(castle.from), pieces.squares.pos(castle.to), false, arrive);
  }
  if (mover) pieces.move(mover, victim, to, Math.abs(move.piece) === KNIGHT, arrive);
  if (coming === 0) arrive();
}
