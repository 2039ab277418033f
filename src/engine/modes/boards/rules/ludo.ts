// The rules of ludo. Four seats race round a ring of 52 squares into their home columns. The caller rolls the die.
import type { Rng } from "../../../core/random";
import type { Strength } from "../../../kit/board/strength";

export const SEATS = [0, 1, 2, 3] as const;
export const PIECES = [0, 1, 2, 3] as const;
const TRACK_LENGTH = 52;
/** Positions of a token, counted from its seat's start. A token in its yard has this one. */
export const YARD = -1;
/** The last square of the ring before the home column. */
const LAST_ON_TRACK = 50;
export const HOME = 56;

/** A cell of the 15 by 15 board, or a spot inside one. */
export type Cell = readonly [column: number, row: number];

function run([c, r]: Cell, [toC, toR]: Cell): Cell[] {
  const cells: Cell[] = [[c, r]];
  const [dc, dr] = [Math.sign(toC - c), Math.sign(toR - r)];
  for (let i = 1; i <= Math.max(Math.abs(toC - c), Math.abs(toR - r)); i++)
    cells.push([c + i * dc, r + i * dr]);
  return cells;
}

export const LUDO_TRACK: readonly Cell[] = [
  run([1, 6], [5, 6]),
  run([6, 5], [6, 0]),
  run([7, 0], [8, 0]),
  run([8, 1], [8, 5]),
  run([9, 6], [14, 6]),
  run([14, 7], [14, 8]),
  run([13, 8], [9, 8]),
  run([8, 9], [8, 14]),
  run([7, 14], [6, 14]),
  run([6, 13], [6, 9]),
  run([5, 8], [0, 8]),
  run([0, 7], [0, 6]),
].flat();
export const LUDO_STARTS: readonly number[] = [0, 13, 26, 39];
/** Squares from which nobody is sent back. */
export const LUDO_SAFE_SQUARES: ReadonlySet<number> = new Set([0, 8, 13, 21, 26, 34, 39, 47]);

function trackCell(square: number): Cell {
  return LUDO_TRACK[((square % TRACK_LENGTH) + TRACK_LENGTH) % TRACK_LENGTH];
}

/** The square of the ring under a token, or -1. */
export function trackSquare(seat: number, position: number): number {
  return position < 0 || position > LAST_ON_TRACK ? -1 : (LUDO_STARTS[seat] + position) % TRACK_LENGTH;
}

export function homeColumnCell(seat: number, k: number): Cell {
  return (
    [
      [1 + k, 7],
      [7, 1 + k],
      [13 - k, 7],
      [7, 13 - k],
    ] as const
  )[seat];
}

/** The upper left cell of a seat's corner. */
export function yardCorner(seat: number): Cell {
  return [seat === 0 || seat === 3 ? 0 : 9, seat < 2 ? 0 : 9];
}

export function yardSpot(seat: number, piece: number): Cell {
  const [c, r] = yardCorner(seat);
  return [c + 1.75 + (piece % 2) * 1.5, r + 1.75 + Math.floor(piece / 2) * 1.5];
}

function finishSpot(seat: number, piece: number): Cell {
  const d = (piece - 1.5) * 0.32;
  return (
    [
      [6.25, 7 + d],
      [7 + d, 6.25],
      [7.75, 7 + d],
      [7 + d, 7.75],
    ] as const
  )[seat];
}

export function tokenCell(seat: number, piece: number, position: number): Cell {
  if (position < 0) return yardSpot(seat, piece);
  if (position >= HOME) return finishSpot(seat, piece);
  if (position > LAST_ON_TRACK) return homeColumnCell(seat, position - LAST_ON_TRACK - 1);
  return trackCell(LUDO_STARTS[seat] + position);
}

export interface LudoRules {
  /** Whether only a 6 brings a token out of its yard. Otherwise a 1 does, too. */
  needSix: boolean;
  /** The third 6 of a turn is void and ends it, also when the turn had other rolls between. */
  threeSixes: boolean;
  /** A capture or a token that comes home earns another roll. */
  bonus: boolean;
}

export interface LudoMove {
  readonly seat: number;
  readonly piece: number;
  readonly from: number;
  readonly to: number;
  /** The token that is sent back to its yard. */
  readonly hit?: { readonly seat: number; readonly piece: number };
}

export class LudoState {
  readonly pos: number[][] = SEATS.map(() => PIECES.map(() => YARD));
  active: boolean[] = [true, true, true, true];
  turn = 0;
  /** 6s that the seat has rolled in this turn. */
  sixes = 0;
  rules: LudoRules = { needSix: true, threeSixes: true, bonus: true };

  firstSeat(): number {
    return this.active.indexOf(true);
  }

  nextSeat(from = this.turn): number {
    const after = [1, 2, 3, 4].map((n) => (from + n) % 4);
    return after.find((seat) => this.active[seat]) ?? from;
  }

  passTurn(): void {
    this.sixes = 0;
    this.turn = this.nextSeat();
  }

  /** Counts a roll. True for the third 6 of a turn, which ends it. */
  countRoll(die: number): boolean {
    if (die !== 6) return false;
    this.sixes++;
    if (!this.rules.threeSixes || this.sixes < 3) return false;
    this.sixes = 0;
    return true;
  }

  rollsAgain(die: number, { to, hit }: LudoMove): boolean {
    return die === 6 || (this.rules.bonus && (hit !== undefined || to >= HOME));
  }

  home(seat: number): number {
    return this.pos[seat].filter((position) => position >= HOME).length;
  }

  done(seat: number): boolean {
    return this.home(seat) === PIECES.length;
  }

  /** How far all tokens of a seat have come together. */
  progress(seat: number): number {
    return this.pos[seat].reduce((sum, position) => sum + Math.max(0, position + 1), 0);
  }

  moves(seat: number, die: number): LudoMove[] {
    const moves: LudoMove[] = [];
    let leaves = false;
    for (const piece of PIECES) {
      const from = this.pos[seat][piece];
      if (from >= HOME) continue;
      if (from < 0) {
        // Tokens in the yard are all alike, so only one of them is offered.
        if (leaves || !(die === 6 || (die === 1 && !this.rules.needSix))) continue;
        leaves = true;
      }
      const to = from < 0 ? 0 : from + die;
      if (to > HOME) continue;
      const hit = this.hitOn(seat, trackSquare(seat, to));
      moves.push({ seat, piece, from, to, ...(hit && { hit }) });
    }
    return moves;
  }

  private hitOn(seat: number, square: number): LudoMove["hit"] {
    if (square < 0 || LUDO_SAFE_SQUARES.has(square)) return undefined;
    let hit: LudoMove["hit"];
    for (const foe of SEATS) {
      if (foe === seat || !this.active[foe]) continue;
      const piece = this.pos[foe].findIndex((position) => trackSquare(foe, position) === square);
      if (piece >= 0) hit = { seat: foe, piece };
    }
    return hit;
  }

  apply({ seat, piece, to, hit }: LudoMove): void {
    this.pos[seat][piece] = to;
    if (hit) this.pos[hit.seat][hit.piece] = YARD;
  }

  /** The number of enemy tokens that could reach this square of the ring with one roll. Nobody is in danger on a safe
   * square. */
  danger(seat: number, square: number): number {
    if (square < 0 || LUDO_SAFE_SQUARES.has(square)) return 0;
    let count = 0;
    for (const foe of SEATS) {
      if (foe === seat || !this.active[foe]) continue;
      for (const position of this.pos[foe]) {
        const from = trackSquare(foe, position);
        const behind = (square - from + TRACK_LENGTH) % TRACK_LENGTH;
        if (from >= 0 && behind >= 1 && behind <= 6) count++;
      }
    }
    return count;
  }
}

const NOISE: Readonly<Record<Strength, number>> = { easy: 90, medium: 25, hard: 0 };

function worthOf(state: LudoState, { seat, from, to, hit }: LudoMove): number {
  const [target, start] = [trackSquare(seat, to), trackSquare(seat, from)];
  let worth = to / 4 - 35 * state.danger(seat, target) + 30 * state.danger(seat, start);
  if (to >= HOME) worth += 120;
  if (hit) worth += 90 + 1.5 * state.pos[hit.seat][hit.piece];
  if (from < 0) worth += 65;
  if (from <= LAST_ON_TRACK && to > LAST_ON_TRACK) worth += 55;
  if (LUDO_SAFE_SQUARES.has(target)) worth += 25;
  return worth;
}

/** The machine's choice among the moves of its roll. */
export function chooseLudoMove(
  state: LudoState,
  options: readonly LudoMove[],
  level: Strength,
  random: Rng,
): LudoMove | null {
  const scored = options.map((move) => ({ move, worth: worthOf(state, move) + random() * NOISE[level] }));
  return scored.sort((a, b) => b.worth - a.worth)[0]?.move ?? null;
}
