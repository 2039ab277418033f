// The figures of board games and sports: their sheets, and what cards show of them.
import "./sheet-icons.css";
import { lastingPen } from "../../assets/lasting-canvas";
import { html, type Markup } from "../../core/markup";
import { FigureSheets } from "../figures/figure-sheets";
import { SHEET_COLUMNS, SHEET_ROWS } from "../figures/sheet-frames";

const KIT_FILES = import.meta.glob<string>("./figures/*.png", {
  eager: true,
  query: "?inline",
  import: "default",
});
const MODE_FILES = import.meta.glob<string>("@modes/assets/board-figures/*.png", {
  eager: true,
  query: "?inline",
  import: "default",
});
const CHESS_TEAM_IMAGES = import.meta.glob<string>(
  ["@modes/assets/pictures/claro.png", "@modes/assets/pictures/escuro.png"],
  { eager: true, query: "?inline", import: "default" },
);

/** Opacity, of 255, from which a pixel counts as part of the figure. */
const SOLID = 127;

/** The sheets by their names. An unknown name shows a pawn. */
export const BOARD_SHEETS = new FigureSheets({ ...KIT_FILES, ...MODE_FILES }, "peao_claro");

/** Which pixels of a standing figure are opaque, from all four sides. */
interface Shape {
  /** Width and height of a frame in pixels. The four frames are stored one after the other. */
  readonly size: number;
  readonly alpha: Uint8Array;
  /** Share of its frame's height that the figure fills, seen from the front. */
  readonly top: number;
}

const shapes = new Map<string, Shape>();

/** The shape of a figure; null until its sheet is decoded. */
function shapeOf(key: string): Shape | null {
  const known = shapes.get(key);
  const image = !known && BOARD_SHEETS.image(key);
  if (!image) return known ?? null;
  const size = image.naturalHeight / SHEET_ROWS;
  const pen = lastingPen(size, image.naturalHeight);
  pen.drawImage(image, 0, 0);
  const { data } = pen.getImageData(0, 0, size, image.naturalHeight);
  const alpha = Uint8Array.from({ length: data.length / 4 }, (_, i) => data[4 * i + 3]);
  const first = alpha.findIndex((value) => value > SOLID);
  const shape = { size, alpha, top: 1 - Math.floor(first / size) / size };
  shapes.set(key, shape);
  return shape;
}

/** Share of its frame's height that a figure fills; 1 until its sheet is decoded. */
export function figureTop(key: string): number {
  return shapeOf(key)?.top ?? 1;
}

/** Whether the figure covers a place of its frame. `u` and `v` go from 0 to 1, from the left and from below; `row` is
 * the row of its sheet. False until the sheet is decoded. */
export function figureCovers(key: string, row: number, u: number, v: number): boolean {
  const shape = shapeOf(key);
  if (!shape) return false;
  const { alpha, size } = shape;
  const x = Math.min(size - 1, Math.floor(u * size));
  const y = Math.min(size - 1, Math.floor((1 - v) * size));
  return alpha[(row * size + y) * size + x] > SOLID;
}

/** By the code of a chess piece: pawn 1, knight 2, bishop 3, rook 4, queen 5, king 6. */
const PIECE_SHEET_NAMES = ["", "peao", "cavalo", "bispo", "torre", "dama", "rei"];
const PIECE_SIGNS = "·♟♞♝♜♛♚";

/** The sheet of a chess piece. `side` is above 0 for the light army. */
export function chessSheet(type: number, side: number): string {
  return `${PIECE_SHEET_NAMES[type]}_${side > 0 ? "claro" : "escuro"}`;
}

/** Markup that shows the figure from the front, for cards. */
export function boardSheetIconHtml(key: string, size = 32, shadow = ""): Markup {
  return sheetIcon(key, size, "♟", shadow);
}

export function chessPieceIconHtml(type: number, side: number, size = 32): Markup {
  return sheetIcon(chessSheet(type, side), size, PIECE_SIGNS[type] ?? "♟");
}

/** The address of an army's portrait; empty when there is none. */
export function chessTeamImage(side: number): string {
  const name = side > 0 ? "/claro.png" : "/escuro.png";
  return Object.entries(CHESS_TEAM_IMAGES).find(([path]) => path.endsWith(name))?.[1] ?? "";
}

function sheetIcon(key: string, size: number, sign: string, shadow = ""): Markup {
  const box = `width:${size}px;height:${size}px`;
  if (!BOARD_SHEETS.has(key)) return html`<i class="chess-pi fallback" style="${box}">${sign}</i>`;
  const picture = `background:url(${BOARD_SHEETS.url(key)}) 0 0/${size * SHEET_COLUMNS}px ${size * SHEET_ROWS}px`;
  const filter = shadow && `;filter:drop-shadow(0 0 0 ${shadow})`;
  return html`<i class="chess-pi" style="${box};${picture}${filter}"></i>`;
}
