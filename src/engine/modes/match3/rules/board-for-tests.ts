// Boards written as text, for tests.
import { Match3Board, type Match3Setup } from "./board";
import { CHEESE, type Match3Special, RAINBOW, SPECIAL } from "./board-state";

const MARKS: Readonly<Record<string, Match3Special>> = {
  "-": SPECIAL.row,
  "|": SPECIAL.column,
  "*": SPECIAL.bomb,
};

/**
 * Each word is a cell: a kind with the mark of its special ("2", "2-", "2|", "2*"), R for a rainbow, Q for a cheese, or
 * "." for no tile. `layout` adds holes and layers.
 */
export function boardOf(text: string, setup: Partial<Match3Setup> = {}): Match3Board {
  const rows = text
    .trim()
    .split("\n")
    .map((row) => row.trim().split(/\s+/));
  const plain = { layout: "", colors: 7, moves: 20, goals: [], seed: 1 };
  const board = new Match3Board({ ...plain, cols: rows[0].length, rows: rows.length, ...setup });
  rows.flat().forEach((word, i) => {
    board.cells[i].tile = tileOf(board, word);
  });
  return board;
}

function tileOf(board: Match3Board, word: string) {
  if (word === ".") return null;
  if (word === "R") return board.newTile(RAINBOW, SPECIAL.rainbow);
  if (word === "Q") return board.newTile(CHEESE);
  return board.newTile(Number(word[0]), MARKS[word[1] ?? ""] ?? SPECIAL.none);
}

/** Writes the board in the same way. */
export function textOf({ cells, cols }: Match3Board): string[] {
  const words = cells.map(({ tile }) => {
    if (!tile) return ".";
    if (tile.kind === RAINBOW) return "R";
    if (tile.kind === CHEESE) return "Q";
    return `${tile.kind}${Object.keys(MARKS).find((mark) => MARKS[mark] === tile.sp) ?? ""}`;
  });
  return Array.from({ length: cells.length / cols }, (_, r) =>
    words.slice(r * cols, (r + 1) * cols).join(" "),
  );
}
