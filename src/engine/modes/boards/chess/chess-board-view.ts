// The chess board as it is seen and pressed: pieces on their squares, marks, and how a move is played out.
import { Vector3 } from "three";
import { boardDotMesh, boardTileMesh } from "../../../kit/board/board-marks";
import { boardPrefs } from "../../../kit/board/board-prefs";
import { BoardScene, degrees } from "../../../kit/board/board-scene";
import type { BoardSprite } from "../../../kit/board/board-sprite";
import { ChessPieceView } from "../../../kit/board/chess-piece-view";
import { BoardSquares } from "../board-squares";
import type { BoardsConfig, BoardsHost } from "../boards-host";
import { type ChessBoard, type ChessMove, KNIGHT } from "../rules/chess";

/** The near, steep view. */
const BIG_BOARD = { height: 10.6, pitch: 62 };
const EAGER = { seconds: 0.24, height: 0.28 };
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

export abstract class ChessBoardView extends BoardScene<BoardsConfig, BoardsHost> {
  /** A chosen piece jumps once. It answers by that, and moves as soon as it is told. */
  private eager: { readonly view: ChessPieceView; t: number } | null = null;
  protected override readonly gait = { arc: 0.9, hop: 0.45, run: 0.25, fight: 0.95 };
  protected readonly squares: BoardSquares;

  constructor(cfg: BoardsConfig, host: BoardsHost) {
    super(cfg, host);
    this.squares = new BoardSquares(cfg);
    this.lookAt.copy(this.squares.center);
  }

  protected override get boardWidth(): number {
    return 8;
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

  protected override squareBeside(from: Vector3 | null, dx: number, dz: number): Vector3 | null {
    return this.squares.beside(from, dx, dz);
  }

  protected override squeakOf(victim: BoardSprite): string {
    return victim instanceof ChessPieceView && victim.side < 0 ? "chess_squeak_low" : "chess_squeak";
  }

  /** Puts every piece on its square, without a move. */
  protected syncViews({ b }: ChessBoard): void {
    this.clearSprites();
    b.forEach((code, square) => {
      if (code === 0) return;
      const side = Math.sign(code);
      const { pieceHeight, ringLight, ringDark } = this.cfg;
      const view = new ChessPieceView(Math.abs(code), side, pieceHeight, side > 0 ? ringLight : ringDark);
      view.square = square;
      view.root.position.copy(this.squares.pos(square));
      view.facing.copy(this.squares.facing(side));
      this.keepSprite(view);
    });
  }

  protected viewAt(square: number): ChessPieceView | null {
    const view = this.sprites.find(
      (sprite) => sprite instanceof ChessPieceView && !sprite.dying && sprite.square === square,
    );
    return (view as ChessPieceView | undefined) ?? null;
  }

  protected hopUp(square: number): void {
    const view = this.viewAt(square);
    this.eager = view && { view, t: 0 };
  }

  protected override visual(dt: number): void {
    const { eager } = this;
    if (!eager) return;
    eager.t += dt;
    const over = eager.t >= EAGER.seconds || this.tweens.length > 0;
    eager.view.hop = over ? 0 : Math.sin((Math.PI * eager.t) / EAGER.seconds) * EAGER.height;
    if (over) this.eager = null;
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
    const mover = this.viewAt(from);
    const victim = captured ? this.viewAt(ep ?? to) : null;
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
    mover: ChessPieceView,
    victim: ChessPieceView,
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
    const rook = this.viewAt(from);
    if (!rook) {
      done();
      return;
    }
    rook.square = to;
    this.tween(rook, this.squares.pos(from), this.squares.pos(to), false, done);
  }

  /** It stands on its new square. */
  private settle(mover: ChessPieceView, promo: number | undefined): void {
    mover.facing.copy(this.squares.facing(mover.side));
    this.snd("chess_place", "land", { pitch: 0.9 + Math.random() * 0.2 });
    if (!promo) return;
    mover.setType(promo);
    const { x, y, z } = mover.root.position;
    this.host.burst(new Vector3(x, y + 0.8, z), GOLD, 30);
    this.snd("chess_promote", "crystal");
  }
}
