// Mate puzzles: their file, the puzzle of the day, and the number of days in a row on which it was solved. A day
// begins at midnight UTC.
import { type Check, fields, oneOf, type Report } from "../../../core/checks";
import { isRecord } from "../../../core/plain-record";
import { BISHOP, KING, KNIGHT, PAWN, QUEEN, ROOK, squareIndex, squareName } from "./squares";
import { VariantBoard, type VariantMove } from "./variant";

export interface ChessPuzzle {
  /** The lists of what players have solved hold this name. */
  readonly id: string;
  /** The pieces and the side to move, in Forsyth-Edwards Notation. */
  readonly fen: string;
  readonly mate: 1 | 2;
  /** The first move, as "e2e4". */
  readonly key: string;
}

const FEN_PIECE_CODES: Readonly<Record<string, number>> = {
  p: PAWN,
  n: KNIGHT,
  b: BISHOP,
  r: ROOK,
  q: QUEEN,
  k: KING,
};
const DAY = 86_400_000;

export function boardFromFen(fen: string): VariantBoard {
  const board = new VariantBoard();
  const [placement = "", side] = fen.split(" ");
  placement.split("/").forEach((row, n) => {
    let file = 0;
    for (const letter of row) {
      if (/\d/.test(letter)) {
        file += Number(letter);
        continue;
      }
      const kind = FEN_PIECE_CODES[letter.toLowerCase()] ?? 0;
      board.b[squareIndex(file, 7 - n)] = letter < "a" ? kind : -kind;
      file++;
    }
  });
  board.turn = side === "b" ? -1 : 1;
  return board;
}

export function moveKey({ from, to }: VariantMove): string {
  return squareName(from) + squareName(to);
}

/** Whether the move leaves the other side in check without a way out. */
export function isMate(board: VariantBoard, move: VariantMove): boolean {
  board.make(move);
  const mate = board.inCheck() && board.legal().length === 0;
  board.unmake();
  return mate;
}

function isPlayable({ fen, mate, key }: ChessPuzzle): boolean {
  const [placement = ""] = fen.split(" ");
  const rows = placement.split("/").map((row) => row.replace(/\d/g, (digit) => "-".repeat(Number(digit))));
  if (rows.length !== 8 || !rows.every((row) => /^[pnbrqk-]{8}$/i.test(row))) return false;
  const board = boardFromFen(fen);
  if (board.king(1) < 0 || board.king(-1) < 0) return false;
  return (mate === 1 && !key) || board.legal().some((move) => moveKey(move) === key);
}

const shape = fields<ChessPuzzle>({ id: "", fen: "", mate: 1, key: "" }, { mate: oneOf([1, 2]) });

/** The puzzles of a game's design data, without those that can't be played and those whose id came before. */
export function readPuzzles(data: unknown, report: Report): ChessPuzzle[] {
  const list = isRecord(data) ? data.puzzles : undefined;
  if (!Array.isArray(list)) {
    if (data !== undefined) report("puzzles");
    return [];
  }
  const ids = new Set<string>();
  return list.flatMap((entry: unknown, i) => {
    let sound = true;
    const puzzle = shape(entry, () => (sound = false), "");
    if (puzzle && sound && puzzle.id && !ids.has(puzzle.id) && isPlayable(puzzle)) {
      ids.add(puzzle.id);
      return [puzzle];
    }
    report(`puzzles[${i}] ${puzzle?.id ?? ""}`.trim());
    return [];
  });
}

/** "2026-03-01" */
export function dayOf(now: number): string {
  return new Date(now).toISOString().slice(0, 10);
}

export function isSameDay(one: number, other: number): boolean {
  return Math.floor(one / DAY) === Math.floor(other / DAY);
}

/** The puzzle of the day, which is the same for everybody: a mate in 2 if the game has any. */
export function dailyPuzzle(puzzles: readonly ChessPuzzle[], now: number): ChessPuzzle | undefined {
  const deep = puzzles.filter(({ mate }) => mate === 2);
  const pool = deep.length > 0 ? deep : puzzles;
  return pool[Math.floor(now / DAY) % Math.max(1, pool.length)];
}

export interface DailyPuzzleState {
  /** The last day on which the puzzle was solved; empty before the first. */
  last: string;
  /** Days in a row up to that one. */
  streak: number;
  best: number;
}

export const dailyCheck: Check<DailyPuzzleState> = fields({ last: "", streak: 0, best: 0 });

/** Days in a row up to now; 0 after a missed day. A last day in the future ends nothing, since the device's clock was
 * wrong then or is wrong now. */
export function streakNow({ last, streak }: Readonly<DailyPuzzleState>, now: number): number {
  return last >= dayOf(now - DAY) ? streak : 0;
}

/** The new state after the puzzle of the day was solved that was opened at this time. Nothing changes if the player has
 * solved that day's puzzle already, or a later one in another window. */
export function solveDaily(
  state: Readonly<DailyPuzzleState>,
  opened: number,
  now = opened,
): DailyPuzzleState {
  const day = dayOf(opened);
  if (state.last >= day && state.last <= dayOf(now)) return { ...state };
  // A last day in the future was already counted.
  const streak = streakNow(state, opened) + (state.last > day ? 0 : 1);
  return { ...state, last: day, streak, best: Math.max(state.best, streak) };
}

/** How many puzzles with a mate in `depth` there are, and how many of them are solved. */
export interface PuzzleGroup {
  readonly depth: ChessPuzzle["mate"];
  readonly done: number;
  readonly count: number;
}

export function groupOf(
  puzzles: readonly ChessPuzzle[],
  depth: ChessPuzzle["mate"],
  solved: ReadonlySet<string>,
): PuzzleGroup {
  const group = puzzles.filter(({ mate }) => mate === depth);
  return { depth, done: group.filter(({ id }) => solved.has(id)).length, count: group.length };
}

/** What the player is told when all puzzles of a depth are solved. */
export interface PuzzlesEnd {
  readonly solved: PuzzleGroup;
  readonly other: PuzzleGroup;
  /** Whether all puzzles of the other depth are solved as well. */
  readonly all: boolean;
}

/** What to tell the player after this puzzle; null while puzzles of its depth are still unsolved. */
export function endReached(
  puzzles: readonly ChessPuzzle[],
  { mate }: ChessPuzzle,
  ids: ReadonlySet<string>,
): PuzzlesEnd | null {
  const solved = groupOf(puzzles, mate, ids);
  const other = groupOf(puzzles, mate === 1 ? 2 : 1, ids);
  return solved.done < solved.count ? null : { solved, other, all: other.done === other.count };
}

/** The next unsolved puzzle of the same depth, else the first unsolved one of all. When all are solved, simply the
 * next of the same depth. */
export function nextPuzzle(
  puzzles: readonly ChessPuzzle[],
  current: ChessPuzzle,
  solved: ReadonlySet<string>,
): ChessPuzzle {
  const group = puzzles.filter(({ mate }) => mate === current.mate);
  const at = group.indexOf(current);
  const after = [...group.slice(at + 1), ...group.slice(0, at)];
  return [...after, ...puzzles].find(({ id }) => !solved.has(id)) ?? after[0] ?? current;
}
