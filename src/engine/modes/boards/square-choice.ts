// Lets the player choose a piece on 64 squares and the square it goes to, with pointer or keys.
import type { Vector3 } from "three";
import type { Picked } from "../../kit/board/board-picking";
import type { PointingActs } from "../../kit/board/board-pointing";
import { type PieceBoard, PieceView } from "./piece-board";

/** A press this near to the middle of a square means the mark that lies there. */
const MIDDLE = 0.25;

/** What the game tells about its moves, and what happens when the player chooses. */
interface ChoiceActs<Move> {
  /** Somebody may choose now. */
  ready(): boolean;
  /** Moves of the side to move. */
  legal(): readonly Move[];
  landing(move: Move): number;
  /** Code of the piece on a square; 0 where nobody stands. */
  pieceOn(square: number): number;
  /** The player has pressed a square to which these moves of the chosen piece lead. */
  play(moves: readonly Move[]): void;
  /** The player has chosen another piece, or none. */
  changed(): void;
  /** The player has pressed a piece that can't move now. */
  refused?(square: number): void;
  /** Called first at every press. Returns true if the press needs no other answer. */
  take?(square: number): boolean;
  /** Whether `take` would return true for this square. */
  takes?(square: number): boolean;
  /** Every square lights up under the pointer, also where a press does nothing. */
  readonly lightsAll?: boolean;
}

export class SquareChoice<Move extends { readonly from: number }> implements PointingActs {
  /** Square of the chosen piece, or -1. */
  selected = -1;

  constructor(
    private readonly pieces: PieceBoard,
    private readonly acts: ChoiceActs<Move>,
  ) {}

  /** Moves of the chosen piece. */
  get moves(): readonly Move[] {
    return this.selected < 0 ? [] : this.acts.legal().filter(({ from }) => from === this.selected);
  }

  ready(): boolean {
    return this.acts.ready();
  }

  hoverAt(picked: Picked): Vector3 | null {
    const square = this.squareOf(picked);
    if (square < 0 || !(this.acts.lightsAll || this.does(square))) return null;
    return this.pieces.squares.pos(square);
  }

  answers({ x, z }: Vector3): boolean {
    return this.does(this.pieces.squares.at(x, z));
  }

  chooses(picked: Picked): boolean {
    const square = this.squareOf(picked);
    return !this.isGoal(square) && this.canLeave(square);
  }

  press(picked: Picked): void {
    const square = this.squareOf(picked);
    if (square < 0 || this.acts.take?.(square)) return;
    const moves = this.movesTo(square);
    if (moves.length > 0) {
      this.acts.play(moves);
      return;
    }
    if (this.canLeave(square)) {
      this.selected = square;
      this.pieces.choose(square);
    } else {
      this.selected = -1;
      if (this.acts.pieceOn(square) !== 0) this.refuse(square);
    }
    this.acts.changed();
  }

  beside(from: Vector3 | null, dx: number, dz: number): Vector3 | null {
    return this.pieces.squares.beside(from, dx, dz);
  }

  private refuse(square: number): void {
    if (this.acts.refused) this.acts.refused(square);
    else this.pieces.scene.snd("chess_invalid", "deny");
  }

  private does(square: number): boolean {
    return this.isGoal(square) || this.canLeave(square);
  }

  private canLeave(square: number): boolean {
    return this.acts.legal().some(({ from }) => from === square);
  }

  private movesTo(square: number): readonly Move[] {
    return this.moves.filter((move) => this.acts.landing(move) === square);
  }

  /** The square that a press means. Usually it is the square of the figure under the pointer. But a tall figure hides
   * the square behind it, where a move may end. */
  private squareOf({ floor, sprite }: Picked): number {
    const { squares } = this.pieces;
    const behind = floor ? squares.at(floor.x, floor.z) : -1;
    const seen = sprite instanceof PieceView && sprite.root.visible ? sprite.square : -1;
    if (seen < 0 || this.isGoal(seen) || behind < 0 || !this.isGoal(behind)) return seen < 0 ? behind : seen;
    const aimed = squares.pos(behind).distanceTo(floor!) < MIDDLE;
    return aimed || !this.canLeave(seen) ? behind : seen;
  }

  private isGoal(square: number): boolean {
    return (this.acts.takes?.(square) ?? false) || this.movesTo(square).length > 0;
  }
}
