// The chess of the puzzles and the journey. It has no castling and no taking in passing, but six more kinds of
// pieces, rocks, traps, and special rules for kings and pawns.
import {
  DIAGONALS,
  fileOf,
  jumps,
  KING,
  KING_MOVES,
  KNIGHT,
  onBoard,
  PAWN,
  QUEEN,
  RAYS,
  rankOf,
  type Side,
  sideIndex,
  squareIndex,
} from "./squares";

/** The kinds of pieces that chess lacks. */
export const NINJA = 7;
export const ARCHER = 8;
export const MAGE = 9;
export const SHIELD = 10;
export const BOMBER = 11;
export const MOLE = 12;

/** A game ends drawn after this many moves of both sides. */
export const LONGEST = 160;
const MOLE_REACH = 3;
const SHOT = 2;

/** How far each kind strikes along diagonals and along straight lines. Archers shoot instead. */
const REACH: readonly (readonly [diagonal: number, straight: number])[] = [
  [0, 0],
  [0, 0],
  [0, 0],
  [8, 0],
  [0, 8],
  [8, 8],
  [1, 1],
  [1, 0],
  [0, 0],
  [2, 0],
  [1, 1],
  [1, 1],
  [0, MOLE_REACH],
];

// The order decides which of two equally good moves is found first.
const JUMPS = jumps([
  [1, 2],
  [2, 1],
  [-1, 2],
  [-2, 1],
  [1, -2],
  [2, -1],
  [-1, -2],
  [-2, -1],
]);

export interface VariantOptions {
  /** How the king moves, for the light side and for the dark one. */
  kingStyle: [KingStyle, KingStyle];
  /** Whether pawns may step aside, for each side. */
  swiss: [boolean, boolean];
  /** The rank on which pawns are promoted, for each side. On the last rank they always are. */
  promoRank: [number, number];
}
export type KingStyle = "normal" | "cat" | "frog";

export interface VariantMove {
  readonly from: number;
  /** Where the piece goes. For a shot it is the target's square, for a swap the partner's. */
  readonly to: number;
  readonly piece: number;
  /** Code of the taken piece; 0 when nothing is taken. */
  readonly captured: number;
  readonly promo: boolean;
  readonly shoot: boolean;
  readonly swap: boolean;
  /** Squares that an explosion has emptied; known once the move is made. */
  boom: readonly number[] | null;
  /** The mover has died in a trap; known once the move is made. */
  trapped: boolean;
}

export interface SerializedVariantBoard {
  readonly b: readonly number[];
  readonly rocks: readonly number[];
  readonly traps: readonly number[];
  readonly turn: number;
  readonly plies: number;
  readonly opts: VariantOptions;
}

export type VariantStatus =
  | { readonly over: false; readonly check: boolean }
  | {
      readonly over: true;
      readonly result: "king" | "limit" | "mate" | "stalemate";
      readonly winner: Side | 0;
    };

interface Undo {
  readonly from: number;
  readonly to: number;
  readonly fromPiece: number;
  readonly toPiece: number;
  readonly toTrap: number;
  /** The whole board before an explosion; null without one. */
  readonly b: Int8Array | null;
}

export function parseSquare(name: string): number {
  const match = /^([a-h])([1-8])$/.exec(name);
  return match ? squareIndex("abcdefgh".indexOf(match[1]), Number(match[2]) - 1) : -1;
}

function lastRank(side: number): number {
  return side > 0 ? 7 : 0;
}

export class VariantBoard {
  /** The pieces by square: kind times side. 0 is an empty square. */
  b: Int8Array = new Int8Array(64);
  rocks: Uint8Array = new Uint8Array(64);
  /** The side that has laid a trap there, or 0. */
  traps: Int8Array = new Int8Array(64);
  turn: Side = 1;
  plies = 0;
  opts: VariantOptions = { kingStyle: ["normal", "normal"], swiss: [false, false], promoRank: [7, 0] };
  readonly stack: Undo[] = [];

  static from({ b, rocks, traps, turn, plies, opts }: SerializedVariantBoard): VariantBoard {
    const board = new VariantBoard();
    board.b = Int8Array.from(b);
    board.rocks = Uint8Array.from(rocks);
    board.traps = Int8Array.from(traps);
    board.turn = turn > 0 ? 1 : -1;
    board.plies = plies;
    board.opts = structuredClone(opts);
    return board;
  }

  serialize(): SerializedVariantBoard {
    const { b, rocks, traps, turn, plies, opts } = this;
    return { b: [...b], rocks: [...rocks], traps: [...traps], turn, plies, opts: structuredClone(opts) };
  }

  clone(): VariantBoard {
    return VariantBoard.from(this.serialize());
  }

  /** The index of a side's value in the options. */
  si(side: number): 0 | 1 {
    return sideIndex(side);
  }

  king(side: number): number {
    return this.b.indexOf(KING * side);
  }

  free(square: number): boolean {
    return this.b[square] === 0 && this.rocks[square] === 0;
  }

  /** All moves of a side, even those that leave its own king under attack. */
  pseudo(side: number = this.turn, capturesOnly = false): VariantMove[] {
    const moves: VariantMove[] = [];
    for (let square = 0; square < 64; square++) {
      const kind = this.b[square] * side;
      if (kind > 0) this.movesOf(square, kind, side, capturesOnly, moves);
    }
    return moves;
  }

  private movesOf(
    from: number,
    kind: number,
    side: number,
    capturesOnly: boolean,
    moves: VariantMove[],
  ): void {
    if (kind === PAWN) {
      this.pawnMoves(from, side, capturesOnly, moves);
      return;
    }
    const style = kind === KING ? this.opts.kingStyle[this.si(side)] : "normal";
    if (kind === KNIGHT || kind === NINJA) this.leaps(from, side, capturesOnly, moves);
    if (kind === ARCHER) this.archerMoves(from, side, capturesOnly, moves);
    else if (kind === MOLE) this.moleMoves(from, side, capturesOnly, moves);
    else if (kind === BOMBER) this.bomberMoves(from, side, capturesOnly, moves);
    else {
      const [diagonal, straight] = style === "cat" ? REACH[QUEEN] : REACH[kind];
      if (diagonal > 0) this.lines(from, 0, DIAGONALS, diagonal, side, capturesOnly, moves);
      if (straight > 0) this.lines(from, DIAGONALS, 8, straight, side, capturesOnly, moves);
    }
    if (style === "frog") this.leaps(from, side, capturesOnly, moves);
    if (kind === MAGE && !capturesOnly) this.swaps(from, side, moves);
  }

  private put(
    moves: VariantMove[],
    from: number,
    to: number,
    promo = false,
    shoot = false,
    swap = false,
  ): void {
    const captured = swap ? 0 : this.b[to];
    const piece = this.b[from];
    moves.push({ from, to, piece, captured, promo, shoot, swap, boom: null, trapped: false });
  }

  /** Adds the moves along some of the square's rays, each up to the first piece or rock. */
  private lines(
    from: number,
    first: number,
    end: number,
    range: number,
    side: number,
    capturesOnly: boolean,
    moves: VariantMove[],
  ): void {
    const rays = RAYS[from];
    for (let way = first; way < end; way++) {
      const ray = rays[way];
      const length = Math.min(range, ray.length);
      for (let i = 0; i < length; i++) {
        const to = ray[i];
        const there = this.b[to] * side;
        if (there > 0 || this.rocks[to] !== 0) break;
        if (there < 0 || !capturesOnly) this.put(moves, from, to);
        if (there < 0) break;
      }
    }
  }

  private leaps(from: number, side: number, capturesOnly: boolean, moves: VariantMove[]): void {
    for (const to of JUMPS[from]) {
      const there = this.b[to] * side;
      if (there < 0 || (there === 0 && !capturesOnly && this.rocks[to] === 0)) this.put(moves, from, to);
    }
  }

  private pawnMoves(from: number, side: number, capturesOnly: boolean, moves: VariantMove[]): void {
    const [file, rank] = [fileOf(from), rankOf(from)];
    const ahead = rank + side;
    if (ahead < 0 || ahead > 7) return;
    const promo = ahead === lastRank(side) || ahead === this.opts.promoRank[this.si(side)];
    const step = squareIndex(file, ahead);
    if (!capturesOnly && this.free(step)) {
      this.put(moves, from, step, promo);
      const two = step + 8 * side;
      if (rank === (side > 0 ? 1 : 6) && this.free(two)) {
        this.put(moves, from, two, rankOf(two) === this.opts.promoRank[this.si(side)]);
      }
    }
    for (const aside of [file - 1, file + 1]) {
      if (!onBoard(aside, ahead)) continue;
      const prey = this.b[squareIndex(aside, ahead)] * -side;
      if (prey > 0 && prey !== SHIELD) this.put(moves, from, squareIndex(aside, ahead), promo);
    }
    if (capturesOnly || !this.opts.swiss[this.si(side)]) return;
    for (const aside of [file - 1, file + 1]) {
      if (onBoard(aside, rank) && this.free(squareIndex(aside, rank))) {
        this.put(moves, from, squareIndex(aside, rank));
      }
    }
  }

  private archerMoves(from: number, side: number, capturesOnly: boolean, moves: VariantMove[]): void {
    const ways = RAYS[from].slice(DIAGONALS);
    if (!capturesOnly) {
      for (const [next] of ways) if (next !== undefined && this.free(next)) this.put(moves, from, next);
    }
    for (const [between, target] of ways) {
      if (target !== undefined && this.free(between) && this.b[target] * side < 0) {
        this.put(moves, from, target, false, true);
      }
    }
  }

  /** Moles move under pieces and rocks. */
  private moleMoves(from: number, side: number, capturesOnly: boolean, moves: VariantMove[]): void {
    for (let way = DIAGONALS; way < 8; way++) {
      const ray = RAYS[from][way];
      for (let i = 0; i < MOLE_REACH && i < ray.length; i++) {
        const to = ray[i];
        const there = this.b[to] * side;
        if (there < 0 || (!capturesOnly && this.free(to))) this.put(moves, from, to);
      }
    }
  }

  private bomberMoves(from: number, side: number, capturesOnly: boolean, moves: VariantMove[]): void {
    this.lines(from, DIAGONALS, 8, 1, side, capturesOnly, moves);
    this.lines(from, 0, DIAGONALS, 1, side, true, moves);
  }

  private swaps(from: number, side: number, moves: VariantMove[]): void {
    for (const to of KING_MOVES[from]) {
      const partner = this.b[to] * side;
      if (partner > 0 && partner !== KING && partner !== MAGE) this.put(moves, from, to, false, false, true);
    }
  }

  /** Whether that side could take the piece on this square. Searching outwards from the square is much faster than
   * listing all moves. */
  attacked(square: number, bySide: number): boolean {
    const { b } = this;
    const prey = b[square] * -bySide;
    if (prey <= 0) return false;
    const style = this.opts.kingStyle[this.si(bySide)];
    for (const from of JUMPS[square]) {
      const kind = b[from] * bySide;
      if (kind === KNIGHT || kind === NINJA || (kind === KING && style === "frog")) return true;
    }
    const pawnRank = rankOf(square) - bySide;
    if (prey !== SHIELD && pawnRank >= 0 && pawnRank < 8) {
      const file = fileOf(square);
      if (file > 0 && b[squareIndex(file - 1, pawnRank)] === PAWN * bySide) return true;
      if (file < 7 && b[squareIndex(file + 1, pawnRank)] === PAWN * bySide) return true;
    }
    for (let way = 0; way < 8; way++)
      if (this.struckAlong(RAYS[square][way], way, bySide, style)) return true;
    return false;
  }

  private struckAlong(ray: readonly number[], way: number, bySide: number, style: KingStyle): boolean {
    const straight = way >= DIAGONALS ? 1 : 0;
    let open = true;
    for (let i = 0; i < ray.length; i++) {
      const from = ray[i];
      const kind = this.b[from] * bySide;
      if (kind > 0) {
        if (kind === MOLE) {
          if (straight && i < MOLE_REACH) return true;
        } else if (open) {
          const reach = kind === KING && style === "cat" ? 8 : REACH[kind][straight];
          if (i < reach || (kind === ARCHER && straight && i + 1 === SHOT)) return true;
        }
      }
      if (!this.free(from)) open = false;
      // Behind the first obstacle only moles can still attack the square.
      if (!open && (!straight || i + 1 >= MOLE_REACH)) return false;
    }
    return false;
  }

  inCheck(side: number = this.turn): boolean {
    const king = this.king(side);
    return king >= 0 && this.attacked(king, -side);
  }

  legal(): VariantMove[] {
    const side = this.turn;
    return this.pseudo().filter((move) => {
      this.make(move);
      const safe = this.king(side) >= 0 && !this.inCheck(side);
      this.unmake();
      return safe;
    });
  }

  make(move: VariantMove): void {
    const { b, traps } = this;
    const { from, to, piece, captured } = move;
    const exploding = captured === BOMBER || captured === -BOMBER;
    const [fromPiece, toPiece, toTrap] = [b[from], b[to], traps[to]];
    this.stack.push({ from, to, fromPiece, toPiece, toTrap, b: exploding ? b.slice() : null });
    move.boom = null;
    move.trapped = false;
    if (move.swap) {
      b[from] = toPiece;
      b[to] = fromPiece;
    } else if (move.shoot) {
      b[to] = 0;
    } else {
      b[from] = 0;
      b[to] = move.promo ? QUEEN * this.turn : piece;
      if (toTrap === -this.turn && piece !== KING * this.turn) {
        b[to] = 0;
        traps[to] = 0;
        move.trapped = true;
      }
    }
    if (exploding) move.boom = this.explode(to);
    this.turn = -this.turn as Side;
    this.plies++;
  }

  /** Empties the square and those round it; kings stay. */
  private explode(centre: number): number[] {
    const emptied = [centre, ...KING_MOVES[centre]].filter(
      (square) => this.b[square] !== 0 && Math.abs(this.b[square]) !== KING,
    );
    for (const square of emptied) this.b[square] = 0;
    return emptied;
  }

  unmake(): void {
    const last = this.stack.pop();
    if (!last) return;
    if (last.b) this.b = last.b;
    this.b[last.from] = last.fromPiece;
    this.b[last.to] = last.toPiece;
    this.traps[last.to] = last.toTrap;
    this.turn = -this.turn as Side;
    this.plies--;
  }

  status(): VariantStatus {
    for (const side of [1, -1] as const) {
      if (this.king(side) < 0) return { over: true, result: "king", winner: -side as Side };
    }
    if (this.plies >= LONGEST) return { over: true, result: "limit", winner: 0 };
    const check = this.inCheck();
    if (this.legal().length > 0) return { over: false, check };
    if (!check) return { over: true, result: "stalemate", winner: 0 };
    return { over: true, result: "mate", winner: -this.turn as Side };
  }
}
