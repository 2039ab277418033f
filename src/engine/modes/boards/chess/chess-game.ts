// One game of chess in progress: the position, the written moves, the taken pieces, and the clocks. It draws nothing.
import { ChessBoard, type ChessMove, type ChessStatus } from "../rules/chess";
import { BISHOP, KNIGHT, type Side, sideIndex } from "../rules/squares";

/** Seconds left on a side's clock at which the player is warned, once. */
const WARNING = 10;
/** The machine shares the time left on its clock among this many moves, and uses this share of what each move adds. */
const MOVES_AHEAD = 40;
const INCREMENT_SPENT = 0.5;

export type ClockEvent = "low" | "out" | null;

export class ChessGame {
  readonly board = ChessBoard.initial();
  /** Legal moves of the side to move. */
  legal = this.board.legal();
  readonly sanList: string[] = [];
  /** Codes of the taken pieces, in order. */
  readonly captured: number[] = [];
  /** Seconds left to light and dark. */
  readonly clocks: [number, number];
  private readonly warned: [boolean, boolean] = [false, false];

  /** `minutes` is 0 for a game without clocks. */
  constructor(
    readonly minutes: number,
    private readonly increment: number,
  ) {
    this.clocks = [minutes * 60, minutes * 60];
  }

  get turn(): Side {
    return this.board.turn;
  }

  get lastMove(): ChessMove | null {
    return this.board.undo.at(-1)?.move ?? null;
  }

  /** Moves as players count them: a light and a dark one together are one. */
  get fullMoves(): number {
    return Math.ceil(this.sanList.length / 2);
  }

  play(move: ChessMove): void {
    this.sanList.push(this.board.san(move));
    if (this.minutes > 0) this.clocks[sideIndex(this.turn)] += this.increment;
    this.board.make(move);
    if (move.captured) this.captured.push(move.captured);
    this.legal = this.board.legal();
  }

  /** Takes back this many moves, counting those of both sides. The clocks stay as they are. */
  undo(count: number): void {
    for (let i = 0; i < count && this.sanList.length > 0; i++) {
      this.sanList.pop();
      if (this.board.takeBack()?.captured) this.captured.pop();
    }
    this.legal = this.board.legal();
  }

  status(): ChessStatus {
    return this.board.status();
  }

  /** Milliseconds that the side to move can think without ever running out of time. */
  get allowance(): number {
    if (this.minutes === 0) return Number.POSITIVE_INFINITY;
    return 1000 * (this.clocks[sideIndex(this.turn)] / MOVES_AHEAD + INCREMENT_SPENT * this.increment);
  }

  /** Takes time from the clock of the side to move. */
  runClock(dt: number): ClockEvent {
    if (this.minutes === 0) return null;
    const side = sideIndex(this.turn);
    this.clocks[side] = Math.max(0, this.clocks[side] - dt);
    if (this.clocks[side] === 0) return "out";
    if (this.clocks[side] >= WARNING || this.warned[side]) return null;
    this.warned[side] = true;
    return "low";
  }

  /** Whether that side still has enough pieces to checkmate the other. */
  hasMatingMaterial(side: Side): boolean {
    const own = [...this.board.b].map((code) => code * side).filter((type) => type > 0 && type < 6);
    const minor = own.filter((type) => type === KNIGHT || type === BISHOP);
    return minor.length < own.length || minor.length >= 2;
  }
}
