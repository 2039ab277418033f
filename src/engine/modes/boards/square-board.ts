// A game of pieces on 64 squares as it is seen and pressed: who stands where, and what a press on a square chooses.
import type { ColorRepresentation, Vector3 } from "three";
import { BoardSprite, type BoardSpriteOptions } from "../../kit/board/board-sprite";
import { BoardGame } from "./board-game";
import { BoardSquares } from "./board-squares";

const EAGER = { seconds: 0.24, height: 0.28 };

export class PieceView extends BoardSprite {
  constructor(
    sheet: string,
    public square: number,
    /** 1 for the light army, -1 for the dark one. */
    readonly side: number,
    options: BoardSpriteOptions & { readonly ring: ColorRepresentation },
  ) {
    super(sheet, options);
  }
}

export abstract class SquareBoard extends BoardGame {
  protected readonly squares = new BoardSquares(this.cfg);
  /** Square of the chosen piece, or -1. */
  selected = -1;
  /** A move is being shown. */
  busy = false;
  /** A chosen piece jumps once. */
  private eager: { readonly view: PieceView; t: number } | null = null;

  /** Whether a legal move begins there. */
  protected abstract canLeave(square: number): boolean;
  /** Whether the chosen piece can go there. */
  protected abstract isTarget(square: number): boolean;
  protected abstract pieceOn(square: number): number;
  protected abstract refreshMarks(): void;

  protected override get boardWidth(): number {
    return 8;
  }

  protected override squareBeside(from: Vector3 | null, dx: number, dz: number): Vector3 | null {
    return this.squares.beside(from, dx, dz);
  }

  protected override canClick(): boolean {
    return super.canClick() && !this.busy;
  }

  override idle(): void {
    super.idle();
    this.lookAt.copy(this.squares.center);
  }

  protected addPiece(
    sheet: string,
    square: number,
    side: number,
    options: Partial<BoardSpriteOptions> = {},
  ): PieceView {
    const { pieceHeight, ringLight, ringDark } = this.cfg;
    const ring = side > 0 ? ringLight : ringDark;
    const view = this.keepSprite(new PieceView(sheet, square, side, { h: pieceHeight, ring, ...options }));
    view.root.position.copy(this.squares.pos(square));
    this.faceAhead(view);
    return view;
  }

  protected faceAhead(view: PieceView): void {
    view.facing.copy(this.squares.facing(view.side));
  }

  protected spriteAt(square: number): PieceView | null {
    for (const sprite of this.sprites) {
      if (sprite instanceof PieceView && !sprite.dying && sprite.square === square) return sprite;
    }
    return null;
  }

  protected override squeakOf(victim: BoardSprite): string {
    return victim instanceof PieceView && victim.side < 0 ? "chess_squeak_low" : "chess_squeak";
  }

  /** A tall piece hides the square behind it. So the square itself counts first, where something can happen. */
  protected cellOf(floor: Vector3 | null, sprite: BoardSprite | null): number {
    const square = floor ? this.squares.at(floor.x, floor.z) : -1;
    if (square >= 0 && (this.isTarget(square) || this.pieceOn(square) !== 0)) return square;
    return sprite instanceof PieceView && sprite.root.visible ? sprite.square : square;
  }

  protected override hoverAt(floor: Vector3 | null, sprite: BoardSprite | null): Vector3 | null {
    const square = this.cellOf(floor, sprite);
    return square >= 0 && (this.canLeave(square) || this.isTarget(square)) ? this.squares.pos(square) : null;
  }

  /** A press that makes no move. */
  protected pressPiece(square: number): void {
    if (this.canLeave(square)) {
      this.choose(square);
    } else {
      this.selected = -1;
      this.refuse(square);
    }
    this.refreshMarks();
  }

  /** What stands there can't move now. */
  protected refuse(square: number): void {
    if (this.pieceOn(square) !== 0) this.snd("chess_invalid", "deny");
  }

  protected choose(square: number): void {
    this.selected = square;
    const view = this.spriteAt(square);
    this.eager = view && { view, t: 0 };
    this.snd("chess_select", "ui_select", { pitch: 0.9 + Math.random() * 0.25 });
  }

  protected override visual(dt: number): void {
    const { eager } = this;
    if (!eager) return;
    eager.t += dt;
    const over = eager.t >= EAGER.seconds || this.tweens.length > 0;
    eager.view.hop = over ? 0 : Math.sin((Math.PI * eager.t) / EAGER.seconds) * EAGER.height;
    if (over) this.eager = null;
  }
}
