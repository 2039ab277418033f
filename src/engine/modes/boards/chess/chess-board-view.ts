// The chess board as it is seen and pressed: pieces on their squares, marks, and how a move is played out.
import { Vector3 } from "three";
import { boardDotMesh, boardTileMesh } from "../../../kit/board/board-marks";
import { boardPrefs } from "../../../kit/board/board-prefs";
import { degrees } from "../../../kit/board/board-scene";
import { chessSheet } from "../../../kit/board/board-sheets";
import type { BoardsConfig, BoardsHost } from "../boards-host";
import { type ChessBoard, type ChessMove, KNIGHT } from "../rules/chess";
import { type PieceView, SquareBoard } from "../square-board";

/** The near, steep view. */
const BIG_BOARD = { height: 10.6, pitch: 62 };
/** An attacker stops so far from his victim. */
const REACH = 0.62;
const GOLD = "#ffe27a";

export interface BoardMarks {
  readonly last: ChessMove | null;
  /** Square of a king in check, or -1. */
  readonly check: number;
  readonly selected: number;
  /** Of the selected piece. */
  readonly moves: readonly ChessMove[];
}

export abstract class ChessBoardView extends SquareBoard {
  protected override readonly gait = { arc: 0.9, hop: 0.45, run: 0.25, fight: 0.95 };

  constructor(cfg: BoardsConfig, host: BoardsHost, again = false) {
    super(cfg, host, again);
    this.lookAt.copy(this.squares.center);
  }

  protected override get farthest(): number {
    return 22;
  }

  /** The player's speed is for the other games: here the clocks count. */
  override get speed(): number {
    return this.cfg.moveSpeed;
  }

  protected override fitView(): void {
    super.fitView();
    if (!boardPrefs().bigBoard) return;
    this.viewH = this.withRoomFor(Math.min(this.cfg.zoom, BIG_BOARD.height), this.boardWidth);
    this.pitchWant = Math.max(this.pitchWant, degrees(BIG_BOARD.pitch));
  }

  /** Puts every piece on its square, without a move. */
  protected syncViews({ b }: ChessBoard): void {
    this.clearSprites();
    b.forEach((code, square) => {
      const side = Math.sign(code);
      if (side !== 0) this.addPiece(chessSheet(Math.abs(code), side), square, side, { shadow: 0.34 });
    });
  }

  /** Later ones lie on top. */
  protected showMarks({ last, check, selected, moves }: BoardMarks): void {
    this.clearMarks();
    const { hintColor } = this.cfg;
    const tile = (square: number, colour: string, opacity: number, lift: number) =>
      this.mark(boardTileMesh(colour, opacity, 1), this.squares.pos(square), lift);
    if (last) {
      tile(last.from, GOLD, 0.32, 0.006);
      tile(last.to, GOLD, 0.42, 0.006);
    }
    if (check >= 0) tile(check, "#ff3b3b", 0.55, 0.008);
    if (selected < 0) return;
    tile(selected, hintColor, 0.55, 0.009);
    // A promotion is four moves to one square.
    const targets = new Map(moves.map((move) => [move.to, move.captured !== 0]));
    for (const [square, takes] of targets) {
      const dot = takes ? boardDotMesh("#ff6b4a", 0, true) : boardDotMesh(hintColor, 0.14);
      this.mark(dot, this.squares.pos(square), 0.01);
    }
  }

  /** Plays the move out. `done` runs when all have arrived. */
  protected showMove(move: ChessMove, done: () => void): void {
    const { from, to, captured, promo, ep, castle } = move;
    const mover = this.spriteAt(from);
    const victim = captured ? this.spriteAt(ep ?? to) : null;
    const jumps = Math.abs(move.piece) === KNIGHT;
    if (jumps) this.snd("chess_jump", "dash", { vol: 0.7 });
    else this.snd("chess_go", "dash", { vol: 0.7 });

    let coming = castle ? 2 : 1;
    const arrive = () => {
      if (--coming > 0) return;
      if (mover) this.settle(mover, promo);
      done();
    };
    if (castle) this.bringRook(castle.from, castle.to, arrive);
    if (!mover) {
      arrive();
      return;
    }
    mover.square = to;
    const [start, end] = [this.squares.pos(from), this.squares.pos(to)];
    if (victim) this.capture(mover, victim, start, end, jumps, arrive);
    else this.tween(mover, start, end, jumps, arrive);
  }

  private capture(
    mover: PieceView,
    victim: PieceView,
    start: Vector3,
    end: Vector3,
    jumps: boolean,
    done: () => void,
  ): void {
    const there = victim.root.position;
    const way = new Vector3().subVectors(there, start).setY(0).normalize();
    victim.facing.set(-way.x, -way.z);
    const stop = there.clone().addScaledVector(way, -REACH);
    this.tween(mover, start, stop, jumps, () => {
      this.strike(mover, victim, () => this.tween(mover, stop, end, false, done));
    });
  }

  private bringRook(from: number, to: number, done: () => void): void {
    this.snd("chess_castle", "lever");
    const rook = this.spriteAt(from);
    if (!rook) {
      done();
      return;
    }
    rook.square = to;
    this.tween(rook, this.squares.pos(from), this.squares.pos(to), false, done);
  }

  /** It stands on its new square. */
  private settle(mover: PieceView, promo: number | undefined): void {
    this.faceAhead(mover);
    this.snd("chess_place", "land", { pitch: 0.9 + Math.random() * 0.2 });
    if (!promo) return;
    mover.setSheet(chessSheet(promo, mover.side));
    const { x, y, z } = mover.root.position;
    this.host.burst(new Vector3(x, y + 0.8, z), GOLD, 30);
    this.snd("chess_promote", "crystal");
  }
}
