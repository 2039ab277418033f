// Checkers as Brazil plays it: men capture backwards too, kings fly, and the capture of the most pieces is compulsory.
import { RAYS, rankOf, type Side, squareIndex } from "./squares";

const MAN = 1;
export const CROWNED = 2;
/** A game is drawn after this many moves in a row, those of both sides counted, that only kings made without a
 * capture. */
const QUIET_END = 40;
/** The order of a square's diagonal rays: first the two that lead forward for the light side. Of two equal moves, the
 * first one found is played. */
const WAYS = [0, 2, 1, 3] as const;
const FORWARD_WAYS = 2;

export interface CheckersMove {
  readonly from: number;
  /** Squares on which the piece lands: one, or one for each piece taken. */
  readonly path: readonly number[];
  /** Squares of the taken pieces, in order. */
  readonly caps: readonly number[];
  /** Code of the moving piece before the move. */
  readonly piece: number;
  readonly promote: boolean;
}

export interface CheckersRules {
  /** Captures are compulsory, and only those that take the most pieces are allowed. */
  readonly forced: boolean;
}

export interface SerializedCheckersBoard {
  readonly b: readonly number[];
  readonly turn: number;
  readonly quiet: number;
  readonly rules: CheckersRules;
}

export type CheckersStatus =
  | { readonly over: false }
  | { readonly over: true; readonly winner: Side | 0; readonly reason: "quiet" | "nomoves" };

interface Played {
  readonly move: CheckersMove;
  readonly b: Int8Array;
  readonly quiet: number;
}

export function landingOf({ path }: CheckersMove): number {
  return path.at(-1)!;
}

function farRank(side: number): number {
  return side > 0 ? 7 : 0;
}

export class CheckersBoard {
  /** The pieces by square: men are 1, kings 2, those of the dark side below 0. */
  b: Int8Array = new Int8Array(64);
  turn: Side = 1;
  /** Moves in a row that kings made without a capture. */
  quiet = 0;
  rules: CheckersRules = { forced: true };
  readonly history: Played[] = [];

  static initial(rules: Partial<CheckersRules> = {}): CheckersBoard {
    const board = new CheckersBoard();
    board.rules = { ...board.rules, ...rules };
    for (let rank = 0; rank < 8; rank++) {
      for (let file = rank % 2; file < 8; file += 2) {
        if (rank < 3) board.b[squareIndex(file, rank)] = MAN;
        if (rank > 4) board.b[squareIndex(file, rank)] = -MAN;
      }
    }
    return board;
  }

  static from({ b, turn, quiet, rules }: SerializedCheckersBoard): CheckersBoard {
    const board = new CheckersBoard();
    board.b = Int8Array.from(b);
    board.turn = turn > 0 ? 1 : -1;
    board.quiet = quiet;
    board.rules = { ...rules };
    return board;
  }

  serialize(): SerializedCheckersBoard {
    const { b, turn, quiet, rules } = this;
    return { b: [...b], turn, quiet, rules: { ...rules } };
  }

  clone(): CheckersBoard {
    return CheckersBoard.from(this.serialize());
  }

  /** All captures of that piece. A capture only ends when nothing more can be taken. */
  captures(square: number, piece: number): CheckersMove[] {
    const moves: CheckersMove[] = [];
    // The piece's own square is free during the capture, so it may pass it again or end there.
    this.b[square] = 0;
    this.capturesOn({ from: square, piece, moves }, square, [], []);
    this.b[square] = piece;
    return moves;
  }

  private capturesOn(
    start: { readonly from: number; readonly piece: number; readonly moves: CheckersMove[] },
    at: number,
    path: readonly number[],
    caps: readonly number[],
  ): void {
    const { from, piece, moves } = start;
    const flies = Math.abs(piece) === CROWNED;
    let goesOn = false;
    for (const way of WAYS) {
      const ray = RAYS[at][way];
      let i = 0;
      if (flies) while (i < ray.length && this.b[ray[i]] === 0) i++;
      // Taken pieces stay on the board until the capture ends, and can't be jumped twice.
      const prey = ray[i];
      if (prey === undefined || this.b[prey] * piece >= 0 || caps.includes(prey)) continue;
      for (i++; i < ray.length && this.b[ray[i]] === 0; i++) {
        goesOn = true;
        this.capturesOn(start, ray[i], [...path, ray[i]], [...caps, prey]);
        if (!flies) break;
      }
    }
    if (goesOn || caps.length === 0) return;
    moves.push({ from, path, caps, piece, promote: !flies && rankOf(at) === farRank(piece) });
  }

  /** Moves of that piece without a capture. */
  simple(square: number, piece: number): CheckersMove[] {
    const moves: CheckersMove[] = [];
    const flies = Math.abs(piece) === CROWNED;
    const ways = flies ? WAYS : piece > 0 ? WAYS.slice(0, FORWARD_WAYS) : WAYS.slice(FORWARD_WAYS);
    for (const way of ways) {
      for (const to of RAYS[square][way]) {
        if (this.b[to] !== 0) break;
        const promote = !flies && rankOf(to) === farRank(piece);
        moves.push({ from: square, path: [to], caps: [], piece, promote });
        if (!flies) break;
      }
    }
    return moves;
  }

  legal(): CheckersMove[] {
    const captures = this.allCaptures();
    if (!this.rules.forced) return [...captures, ...this.allSimple()];
    if (captures.length === 0) return this.allSimple();
    const most = Math.max(...captures.map(({ caps }) => caps.length));
    return captures.filter(({ caps }) => caps.length === most);
  }

  private allCaptures(): CheckersMove[] {
    return this.ofEach((square, piece) => this.captures(square, piece));
  }

  private allSimple(): CheckersMove[] {
    return this.ofEach((square, piece) => this.simple(square, piece));
  }

  private ofEach(movesOf: (square: number, piece: number) => CheckersMove[]): CheckersMove[] {
    const all: CheckersMove[] = [];
    for (let square = 0; square < 64; square++) {
      const piece = this.b[square];
      if (piece * this.turn > 0) all.push(...movesOf(square, piece));
    }
    return all;
  }

  make(move: CheckersMove): void {
    const { b, quiet, turn } = this;
    this.history.push({ move, b: b.slice(), quiet });
    b[move.from] = 0;
    for (const taken of move.caps) b[taken] = 0;
    b[landingOf(move)] = move.promote ? CROWNED * turn : move.piece;
    this.quiet = move.caps.length === 0 && Math.abs(move.piece) === CROWNED ? quiet + 1 : 0;
    this.turn = -turn as Side;
  }

  unmake(): CheckersMove | null {
    const last = this.history.pop();
    if (!last) return null;
    this.b = last.b;
    this.quiet = last.quiet;
    this.turn = -this.turn as Side;
    return last.move;
  }

  count(side: Side): number {
    return this.b.reduce((sum, piece) => (piece * side > 0 ? sum + 1 : sum), 0);
  }

  get isQuiet(): boolean {
    return this.quiet >= QUIET_END;
  }

  status(): CheckersStatus {
    if (this.isQuiet) return { over: true, winner: 0, reason: "quiet" };
    if (this.legal().length > 0) return { over: false };
    return { over: true, winner: -this.turn as Side, reason: "nomoves" };
  }

  /** "10-14", "19x10x3": playing squares are counted from 1. */
  notation({ from, path, caps }: CheckersMove): string {
    return [from, ...path].map((square) => (square >> 1) + 1).join(caps.length > 0 ? "x" : "-");
  }
}
