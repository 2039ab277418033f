// Paints the board without its tiles: a tray with a white rim, the checkered cells, and the mud.
import type { BoardState } from "../rules/board-state";
import { drawMud } from "./blockers";
import { prepare, roundedSquare } from "./shapes";
import type { Match3Theme } from "./themes";

/** How far the picture reaches beyond the cells, as a share of a cell. */
export const GROUND_EDGE = 0.25;
/** The rim around the tray, from the outermost line inwards. The widths are shares of a cell. */
const RIM = [
  { colour: "#1d1430", width: 0.095 },
  { colour: "#ffffff", width: 0.06 },
] as const;

export function paintGround(
  board: BoardState,
  cell: number,
  ratio: number,
  { board: shade, tray }: Match3Theme,
): HTMLCanvasElement {
  const { cells, cols, rows } = board;
  const edge = GROUND_EDGE * cell;
  return prepare(cols * cell + 2 * edge, rows * cell + 2 * edge, ratio, (context) => {
    context.translate(edge, edge);
    const shape = shapeOf(board, cell);
    for (const { colour, width } of RIM) {
      context.strokeStyle = colour;
      // The tray hides the inner half of the line.
      context.lineWidth = 2 * width * cell;
      context.stroke(shape);
    }
    for (const colour of [tray, shade]) {
      context.fillStyle = colour;
      context.fill(shape);
    }
    cells.forEach(({ hole, mud }, i) => {
      if (hole) return;
      const [r, c] = board.rc(i);
      context.fillStyle = (r + c) % 2 === 1 ? "rgba(255,255,255,0.42)" : "rgba(255,255,255,0.58)";
      roundedSquare(context, c * cell + 2, r * cell + 2, cell - 4, 0.18 * cell);
      context.fill();
      if (mud > 0) drawMud(context, c * cell, r * cell, cell, mud);
    });
  });
}

/** Gives the board's outline, which is a bar along every unbroken row and column of cells. All bars are one path,
 * since overlaps would be darker otherwise. */
function shapeOf(board: BoardState, cell: number): Path2D {
  const path = new Path2D();
  const { cols, rows } = board;
  const free = (r: number, c: number) => board.playable(board.at(r, c));
  const bar = (r: number, c: number, high: number, wide: number) =>
    path.roundRect(
      (c - 0.12) * cell,
      (r - 0.12) * cell,
      (wide + 0.24) * cell,
      (high + 0.24) * cell,
      0.28 * cell,
    );
  for (let r = 0; r < rows; r++) {
    for (let c = 0; c < cols; c++) {
      if (!free(r, c)) continue;
      if (!free(r, c - 1)) {
        let wide = 1;
        while (free(r, c + wide)) wide++;
        bar(r, c, 1, wide);
      }
      if (!free(r - 1, c)) {
        let high = 1;
        while (free(r + high, c)) high++;
        bar(r, c, high, 1);
      }
    }
  }
  return path;
}
