// The shape of a board, as levels write it: one character for each cell, and a slash between rows.

export interface Match3Layers {
  /** The layers of mud under the tile. One goes each time the tile is cleared. */
  mud: number;
  /** The layers of ice over the tile. The tile stays until the last one is gone. */
  ice: number;
  /** The layers of a crate. The crate fills the cell, and no tile falls through it. */
  crate: number;
}

export interface Match3LayoutCell extends Match3Layers {
  readonly hole: boolean;
  /** True when a cheese starts here. */
  readonly cheese: boolean;
}

export interface Match3Layout {
  readonly rows: number;
  readonly cols: number;
  /** The cells, row by row from the top left. */
  readonly cells: readonly Match3LayoutCell[];
}

const PLAIN: Match3LayoutCell = { hole: false, cheese: false, mud: 0, ice: 0, crate: 0 };
const HOLE: Match3LayoutCell = { ...PLAIN, hole: true };

/** What each character of a layout means. Any other character is a plain cell. */
const CELLS: Readonly<Record<string, Match3LayoutCell>> = {
  _: HOLE,
  " ": HOLE,
  m: { ...PLAIN, mud: 1 },
  M: { ...PLAIN, mud: 2 },
  i: { ...PLAIN, ice: 1 },
  I: { ...PLAIN, ice: 2 },
  c: { ...PLAIN, crate: 1 },
  C: { ...PLAIN, crate: 2 },
  k: { ...PLAIN, mud: 1, ice: 1 },
  q: { ...PLAIN, cheese: true },
};

/** Reads a layout. An empty text gives a full board of this size, and short rows end in holes. */
export function readLayout(text: string, cols: number, rows: number): Match3Layout {
  const lines = text
    .split("/")
    .map((line) => line.trim())
    .filter((line) => line !== "");
  if (lines.length === 0) return { rows, cols, cells: Array.from({ length: rows * cols }, () => PLAIN) };
  const width = Math.max(...lines.map((line) => line.length));
  const cells = lines.flatMap((line) => [...line.padEnd(width, "_")].map((sign) => CELLS[sign] ?? PLAIN));
  return { rows: lines.length, cols: width, cells };
}

/** Counts all layers of that kind on the board. */
export function countLayers(cells: readonly Match3Layers[], kind: keyof Match3Layers): number {
  return cells.reduce((sum, cell) => sum + cell[kind], 0);
}
