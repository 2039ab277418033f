// The complete rules of chess on one position that moves are made on and taken back from.
import {
  BISHOP,
  DIAGONALS,
  fileOf,
  KING,
  KING_MOVES,
  KNIGHT,
  KNIGHT_JUMPS,
  onBoard,
  PAWN,
  QUEEN,
  RAYS,
  ROOK,
  rankOf,
  type Side,
  sideIndex,
  squareIndex,
  squareName,
} from "./squares";

export interface ChessMove {
  readonly from: number;
  readonly to: number;
  readonly piece: number;
  /** Code of the taken piece, or 0. A pawn taken in passing stood beside the mover. */
  readonly captured: number;
  /** Type that a pawn turns into. */
  readonly promo: number | undefined;
  /** Square of a pawn taken in passing. */
  readonly ep: number | undefined;
  /** The way of the rook in castling. */
  readonly castle: { readonly from: number; readonly to: number } | undefined;
}

export type ChessResult = "mate" | "stalemate" | "fifty" | "repetition" | "material";
export type ChessStatus =
  | { readonly over: false; readonly check: boolean }
  | { readonly over: true; readonly result: ChessResult; readonly winner: Side | 0 };

/** A position that can be posted to a worker. */
export interface SerializedChessBoard {
  readonly b: readonly number[];
  readonly turn: Side;
  readonly castling: number;
  readonly ep: number;
  readonly half: number;
  readonly keys: readonly string[];
}

interface ChessUndoEntry {
  readonly move: ChessMove;
  readonly castling: number;
  readonly ep: number;
  readonly half: number;
}

const SAN_LETTERS = {
  pt: ["", "", "C", "B", "T", "D", "R"],
  en: ["", "P", "N", "B", "R", "Q", "K"],
} as const;

const BACK_RANK = [ROOK, KNIGHT, BISHOP, QUEEN, KING, BISHOP, KNIGHT, ROOK];
const PROMOTIONS = [QUEEN, KNIGHT, ROOK, BISHOP] as const;
const FIFTY_MOVES = 100;

// Rights to castle, as bits: light king side, light queen side, and the same for dark.
const KING_SIDE = { 1: 1, [-1]: 4 } as const;
const QUEEN_SIDE = { 1: 2, [-1]: 8 } as const;
const ALL_RIGHTS = 15;
/** What is left of the rights after a move from or to a square. */
const RIGHTS_KEPT = Array.from({ length: 64 }, (_, square) => {
  const lost: Readonly<Record<number, number>> = { 0: 2, 7: 1, 56: 8, 63: 4, 4: 3, 60: 12 };
  return ALL_RIGHTS & ~(lost[square] ?? 0);
});

export class ChessBoard {
  readonly b = new Int8Array(64);
  turn: Side = 1;
  castling = ALL_RIGHTS;
  /** The square that a pawn has just passed over with a double step, or -1. */
  ep = -1;
  /** Moves of either side since the last capture or pawn move. */
  half = 0;
  /** Squares of the kings of light and dark. */
  readonly kings: [number, number] = [4, 60];
  readonly undo: ChessUndoEntry[] = [];
  /** Every position of the game so far. */
  keys: string[] = [];

  static initial(): ChessBoard {
    const board = new ChessBoard();
    BACK_RANK.forEach((piece, file) => {
      board.b[file] = piece;
      board.b[8 + file] = PAWN;
      board.b[48 + file] = -PAWN;
      board.b[56 + file] = -piece;
    });
    board.keys = [board.key()];
    return board;
  }

  static from({ b, turn, castling, ep, half, keys }: SerializedChessBoard): ChessBoard {
    const board = new ChessBoard();
    board.b.set(b);
    Object.assign(board, { turn, castling, ep, half, keys: [...keys] });
    const [light, dark] = [board.b.indexOf(KING), board.b.indexOf(-KING)];
    if (light >= 0) board.kings[0] = light;
    if (dark >= 0) board.kings[1] = dark;
    return board;
  }

  clone(): ChessBoard {
    return ChessBoard.from(this.serialize());
  }

  serialize(): SerializedChessBoard {
    const { b, turn, castling, ep, half, keys } = this;
    return { b: [...b], turn, castling, ep, half, keys: [...keys] };
  }

  /** Positions with the same key count as repeated. */
  key(): string {
    return `${this.b.join()}|${this.turn}|${this.castling}|${this.ep}`;
  }

  /** The moves so far, oldest first. */
  get history(): ChessMove[] {
    return this.undo.map(({ move }) => move);
  }

  attacked(square: number, bySide: number): boolean {
    const { b } = this;
    const pawnRank = rankOf(square) - bySide;
    if (pawnRank >= 0 && pawnRank < 8) {
      const file = fileOf(square);
      if (file > 0 && b[pawnRank * 8 + file - 1] === bySide) return true;
      if (file < 7 && b[pawnRank * 8 + file + 1] === bySide) return true;
    }
    const jumps = KNIGHT_JUMPS[square];
    for (let i = 0; i < jumps.length; i++) if (b[jumps[i]] === KNIGHT * bySide) return true;
    const rays = RAYS[square];
    for (let direction = 0; direction < rays.length; direction++) {
      const ray = rays[direction];
      const slider = direction < DIAGONALS ? BISHOP : ROOK;
      for (let i = 0; i < ray.length; i++) {
        const piece = b[ray[i]] * bySide;
        if (piece === 0) continue;
        if (piece === QUEEN || piece === slider || (i === 0 && piece === KING)) return true;
        break;
      }
    }
    return false;
  }

  inCheck(side: number = this.turn): boolean {
    return this.attacked(this.kings[sideIndex(side)], -side);
  }

  /** The moves by how the pieces go; some may leave their own king attacked. Queening counts as a capture. */
  pseudo(capturesOnly = false): ChessMove[] {
    const moves: ChessMove[] = [];
    const { b, turn } = this;
    for (let from = 0; from < 64; from++) {
      switch (b[from] * turn) {
        case PAWN:
          this.pawnMoves(moves, from, capturesOnly);
          break;
        case KNIGHT:
          this.jumpMoves(moves, from, KNIGHT_JUMPS[from], capturesOnly);
          break;
        case KING:
          this.jumpMoves(moves, from, KING_MOVES[from], capturesOnly);
          if (!capturesOnly) this.castlingMoves(moves, from);
          break;
        case BISHOP:
          this.rayMoves(moves, from, 0, DIAGONALS, capturesOnly);
          break;
        case ROOK:
          this.rayMoves(moves, from, DIAGONALS, 8, capturesOnly);
          break;
        case QUEEN:
          this.rayMoves(moves, from, 0, 8, capturesOnly);
      }
    }
    return moves;
  }

  legal(): ChessMove[] {
    return this.pseudo().filter((move) => this.isLegal(move));
  }

  /** Plays a move of this position. Searches don't record, and so build no keys. */
  make(move: ChessMove, record = true): void {
    const { b, turn } = this;
    const { from, to, piece, captured, promo, ep, castle } = move;
    this.undo.push({ move, castling: this.castling, ep: this.ep, half: this.half });
    b[to] = promo ? turn * promo : piece;
    b[from] = 0;
    if (ep !== undefined) b[ep] = 0;
    if (castle) {
      b[castle.to] = b[castle.from];
      b[castle.from] = 0;
    }
    const pawn = piece === turn * PAWN;
    if (piece === turn * KING) this.kings[sideIndex(turn)] = to;
    this.castling &= RIGHTS_KEPT[from] & RIGHTS_KEPT[to];
    this.ep = pawn && Math.abs(to - from) === 16 ? (from + to) / 2 : -1;
    this.half = pawn || captured !== 0 ? 0 : this.half + 1;
    this.turn = -turn as Side;
    if (record) this.keys.push(this.key());
  }

  /** Takes the last move back; its key stays. */
  unmake(): ChessMove | null {
    const last = this.undo.pop();
    if (!last) return null;
    const { b } = this;
    const { move } = last;
    const { from, to, piece, captured, ep, castle } = move;
    this.turn = -this.turn as Side;
    b[from] = piece;
    b[to] = ep === undefined ? captured : 0;
    if (ep !== undefined) b[ep] = captured;
    if (castle) {
      b[castle.from] = b[castle.to];
      b[castle.to] = 0;
    }
    if (piece === this.turn * KING) this.kings[sideIndex(this.turn)] = from;
    this.castling = last.castling;
    this.ep = last.ep;
    this.half = last.half;
    return move;
  }

  /** Takes back a recorded move. */
  takeBack(): ChessMove | null {
    const move = this.unmake();
    if (move) this.keys.pop();
    return move;
  }

  /** At most one knight or bishop is left beside the kings. */
  insufficient(): boolean {
    let minor = 0;
    for (const code of this.b) {
      const type = Math.abs(code);
      if (type === PAWN || type === ROOK || type === QUEEN) return false;
      if (type === KNIGHT || type === BISHOP) minor++;
    }
    return minor <= 1;
  }

  /** How often the game has been in the last recorded position. */
  repetitions(): number {
    const last = this.keys.at(-1);
    return this.keys.filter((key) => key === last).length;
  }

  status(): ChessStatus {
    const check = this.inCheck();
    if (!this.pseudo().some((move) => this.isLegal(move))) {
      return check
        ? { over: true, result: "mate", winner: -this.turn as Side }
        : { over: true, result: "stalemate", winner: 0 };
    }
    if (this.half >= FIFTY_MOVES) return { over: true, result: "fifty", winner: 0 };
    if (this.repetitions() >= 3) return { over: true, result: "repetition", winner: 0 };
    if (this.insufficient()) return { over: true, result: "material", winner: 0 };
    return { over: false, check };
  }

  /** The move as players write it, before it is made. */
  san(move: ChessMove, letters: keyof typeof SAN_LETTERS = "pt"): string {
    return this.moveText(move, SAN_LETTERS[letters]) + this.checkText(move);
  }

  private moveText(move: ChessMove, letters: readonly string[]): string {
    const { from, to, piece, captured, promo, castle } = move;
    if (castle) return to > from ? "O-O" : "O-O-O";
    const take = captured !== 0 ? "x" : "";
    if (Math.abs(piece) === PAWN) {
      const file = take && squareName(from)[0];
      return file + take + squareName(to) + (promo ? `=${letters[promo]}` : "");
    }
    return letters[Math.abs(piece)] + this.origin(move) + take + squareName(to);
  }

  /** Tells the mover from others of its kind that could go there too: by file, else by rank, else by both. */
  private origin({ from, to, piece }: ChessMove): string {
    const others = this.legal().filter(
      (other) => other.piece === piece && other.to === to && other.from !== from,
    );
    if (others.length === 0) return "";
    const name = squareName(from);
    if (others.every((other) => fileOf(other.from) !== fileOf(from))) return name[0];
    if (others.every((other) => rankOf(other.from) !== rankOf(from))) return name[1];
    return name;
  }

  private checkText(move: ChessMove): string {
    this.make(move, false);
    const sign = this.inCheck() ? (this.legal().length > 0 ? "+" : "#") : "";
    this.unmake();
    return sign;
  }

  private isLegal(move: ChessMove): boolean {
    const side = this.turn;
    this.make(move, false);
    const legal = !this.inCheck(side);
    this.unmake();
    return legal;
  }

  private add(moves: ChessMove[], from: number, to: number, promo?: number): void {
    // Always all fields: searches handle millions of these, and one shape is fast.
    moves.push({
      from,
      to,
      piece: this.b[from],
      captured: this.b[to],
      promo,
      ep: undefined,
      castle: undefined,
    });
  }

  private pawnMoves(moves: ChessMove[], from: number, capturesOnly: boolean): void {
    const { b, turn } = this;
    const [file, rank] = [fileOf(from), rankOf(from)];
    const next = rank + turn;
    const last = next === (turn > 0 ? 7 : 0);
    const ahead = squareIndex(file, next);
    if (b[ahead] === 0 && (last || !capturesOnly)) {
      this.addPawnMove(moves, from, ahead, last);
      const beyond = ahead + 8 * turn;
      const home = rank === (turn > 0 ? 1 : 6);
      if (home && b[beyond] === 0) this.add(moves, from, beyond);
    }
    for (let side = -1; side <= 1; side += 2) {
      if (!onBoard(file + side, next)) continue;
      const to = ahead + side;
      if (b[to] * turn < 0) {
        this.addPawnMove(moves, from, to, last);
      } else if (to === this.ep) {
        const ep = from + side;
        moves.push({ from, to, piece: b[from], captured: b[ep], promo: undefined, ep, castle: undefined });
      }
    }
  }

  private addPawnMove(moves: ChessMove[], from: number, to: number, last: boolean): void {
    if (last) for (const promo of PROMOTIONS) this.add(moves, from, to, promo);
    else this.add(moves, from, to);
  }

  private jumpMoves(moves: ChessMove[], from: number, jumps: readonly number[], capturesOnly: boolean): void {
    for (let i = 0; i < jumps.length; i++) {
      const to = jumps[i];
      const there = this.b[to] * this.turn;
      if (there < 0 || (there === 0 && !capturesOnly)) this.add(moves, from, to);
    }
  }

  private rayMoves(
    moves: ChessMove[],
    from: number,
    first: number,
    end: number,
    capturesOnly: boolean,
  ): void {
    for (let direction = first; direction < end; direction++) {
      const ray = RAYS[from][direction];
      for (let i = 0; i < ray.length; i++) {
        const to = ray[i];
        const there = this.b[to] * this.turn;
        if (there < 0 || (there === 0 && !capturesOnly)) this.add(moves, from, to);
        if (there !== 0) break;
      }
    }
  }

  /** The way must be free, and the king may neither leave, cross nor reach an attacked square. */
  private castlingMoves(moves: ChessMove[], from: number): void {
    const { b, turn, castling } = this;
    const ways = (castling & KING_SIDE[turn] ? 1 : 0) | (castling & QUEEN_SIDE[turn] ? 2 : 0);
    if (ways === 0 || from !== (turn > 0 ? 4 : 60) || this.attacked(from, -turn)) return;
    const rook = ROOK * turn;
    const safe = (square: number) => b[square] === 0 && !this.attacked(square, -turn);
    if (ways & 1 && b[from + 3] === rook && safe(from + 1) && safe(from + 2)) {
      this.addCastling(moves, from, from + 2, from + 3);
    }
    if (ways & 2 && b[from - 4] === rook && b[from - 3] === 0 && safe(from - 1) && safe(from - 2)) {
      this.addCastling(moves, from, from - 2, from - 4);
    }
  }

  private addCastling(moves: ChessMove[], from: number, to: number, corner: number): void {
    const castle = { from: corner, to: (from + to) / 2 };
    moves.push({ from, to, piece: this.b[from], captured: 0, promo: undefined, ep: undefined, castle });
  }
}
