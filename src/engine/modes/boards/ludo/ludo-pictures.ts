// The pictures of ludo: its board, 16 pixels a cell, and the faces of the die.
import { CanvasTexture, NearestFilter, SRGBColorSpace } from "three";
import { lastingPen } from "../../../assets/lasting-canvas";
import {
  type Cell,
  homeColumnCell,
  LUDO_SAFE_SQUARES,
  LUDO_STARTS,
  LUDO_TRACK,
  PIECES,
  SEATS,
  yardCorner,
  yardSpot,
} from "../rules/ludo";

export const LUDO_PALETTE = ["#e04b3a", "#3fae4a", "#f2c230", "#3a7be0"] as const;
/** Colours as the names of the figures' sheets spell them. */
export const LUDO_COLOR_KEYS = ["vermelho", "verde", "amarelo", "azul"] as const;
export const LUDO_COLOR_NAMES = ["Vermelho", "Verde", "Amarelo", "Azul"] as const;

const CELL = 16;
const SIZE = 15 * CELL;
const INK = "#2b1a12";
const JOINT = "#6b4630";
const TILE_LIGHT = "#ffffffa0";
const TILE_SHADE = "#6b463038";
const YARD_SHADE = "#2b1a1226";
/** The side of a yard's squares, and how wide its edge is. */
const CHEQUER = 8;
const EDGE = 2;
/** The number of dark specks on a tile. */
const GRAINS = 4;
const DIE = 32;
const PIP = 6;
/** The middle of a yard, in cells from its corner. */
const YARD_MIDDLE = 2.5;
const YARD_SPREAD = 1.2;
/** Two corners of each seat's triangle in the middle. The third is the centre itself. */
const GOALS: readonly (readonly [Cell, Cell])[] = [
  [
    [6, 6],
    [6, 9],
  ],
  [
    [6, 6],
    [9, 6],
  ],
  [
    [9, 6],
    [9, 9],
  ],
  [
    [6, 9],
    [9, 9],
  ],
];
const PIPS: readonly (readonly Cell[])[] = [
  [],
  [[16, 16]],
  [
    [9, 9],
    [23, 23],
  ],
  [
    [9, 9],
    [16, 16],
    [23, 23],
  ],
  [
    [9, 9],
    [23, 9],
    [9, 23],
    [23, 23],
  ],
  [
    [9, 9],
    [23, 9],
    [16, 16],
    [9, 23],
    [23, 23],
  ],
  [
    [9, 8],
    [23, 8],
    [9, 16],
    [23, 16],
    [9, 24],
    [23, 24],
  ],
];

function pixelTexture(context: CanvasRenderingContext2D): CanvasTexture {
  const texture = new CanvasTexture(context.canvas);
  texture.magFilter = texture.minFilter = NearestFilter;
  texture.generateMipmaps = false;
  texture.colorSpace = SRGBColorSpace;
  return texture;
}

/** A square with its outline inside it. */
function box(
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  size: number,
  fill: string,
  line: number,
): void {
  context.fillStyle = fill;
  context.fillRect(x, y, size, size);
  if (line === 0) return;
  context.lineWidth = line;
  context.strokeRect(x + line / 2, y + line / 2, size - line, size - line);
}

/** A tile of the board with a light edge at the top and left, a dark one at the bottom and right, and a few grains. */
function tile(context: CanvasRenderingContext2D, [column, row]: Cell, colour: string): void {
  const [x, y] = [column * CELL, row * CELL];
  const last = CELL - 1;
  box(context, x, y, CELL, colour, 0);
  context.fillStyle = TILE_SHADE;
  context.fillRect(x + 1, y + last - 1, last - 1, 1);
  context.fillRect(x + last - 1, y + 1, 1, last - 2);
  for (let grain = 0; grain < GRAINS; grain++) {
    const mixed = (column * 31 + row * 57 + grain * 83) * 37;
    context.fillRect(x + 3 + (mixed % 10), y + 3 + ((mixed >> 4) % 10), 1 + (grain % 2), 1);
  }
  context.fillStyle = TILE_LIGHT;
  context.fillRect(x, y, last, 1);
  context.fillRect(x, y + 1, 1, last - 1);
  context.fillStyle = JOINT;
  context.fillRect(x, y + last, CELL, 1);
  context.fillRect(x + last, y, 1, last);
}

export function ludoBoardTexture(): CanvasTexture {
  const context = lastingPen(SIZE);
  context.strokeStyle = INK;
  context.textAlign = "center";
  context.textBaseline = "middle";
  context.font = "13px sans-serif";
  box(context, 0, 0, SIZE, "#f6e7c4", 0);
  for (const seat of SEATS) drawYard(context, seat);
  LUDO_TRACK.forEach(([c, r], square) => {
    const starter = LUDO_STARTS.indexOf(square);
    tile(context, [c, r], LUDO_PALETTE[starter] ?? "#f7e8c6");
    if (starter >= 0 || !LUDO_SAFE_SQUARES.has(square)) return;
    context.fillStyle = "#c9a23a";
    context.fillText("★", (c + 0.5) * CELL, (r + 0.5) * CELL + 1);
  });
  for (const seat of SEATS) drawWayHome(context, seat);
  context.lineWidth = 3;
  context.strokeRect(1.5, 1.5, SIZE - 3, SIZE - 3);
  return pixelTexture(context);
}

/** Gives where a mouse waits in its yard. Figures are wide, so they stand farther apart than the spots of the rules. */
export function waitingPlace(seat: number, piece: number): Cell {
  const [left, top] = yardCorner(seat);
  const [x, y] = yardSpot(seat, piece);
  const apart = (at: number, corner: number) =>
    corner + YARD_MIDDLE + (at - corner - YARD_MIDDLE) * YARD_SPREAD;
  return [apart(x, left), apart(y, top)];
}

/** The ground of a yard: a quiet chequer with a raised edge. */
function ground(context: CanvasRenderingContext2D, x: number, y: number, colour: string): void {
  const size = 6 * CELL;
  const inner = size - 2 * EDGE;
  box(context, x, y, size, colour, 0);
  context.fillStyle = YARD_SHADE;
  for (let left = 0; left < size; left += CHEQUER) {
    for (let top = left % (2 * CHEQUER); top < size; top += 2 * CHEQUER) {
      context.fillRect(x + left, y + top, CHEQUER, CHEQUER);
    }
  }
  context.fillRect(x + EDGE, y + size - EDGE, size - EDGE, EDGE);
  context.fillRect(x + size - EDGE, y + EDGE, EDGE, inner);
  context.fillStyle = TILE_LIGHT;
  context.fillRect(x, y, size, EDGE);
  context.fillRect(x, y + EDGE, EDGE, size - EDGE);
}

function drawYard(context: CanvasRenderingContext2D, seat: number): void {
  const [c, r] = yardCorner(seat);
  const colour = LUDO_PALETTE[seat];
  ground(context, c * CELL, r * CELL, colour);
  box(context, (c + 0.9) * CELL, (r + 0.9) * CELL, 4.2 * CELL, "#fff8e6", 2);
  context.fillStyle = colour;
  for (const piece of PIECES) {
    const [x, y] = waitingPlace(seat, piece);
    context.beginPath();
    context.arc((x + 0.5) * CELL, (y + 0.5) * CELL, CELL / 2, 0, 2 * Math.PI);
    context.fill();
    context.stroke();
  }
}

function drawWayHome(context: CanvasRenderingContext2D, seat: number): void {
  const colour = LUDO_PALETTE[seat];
  for (let k = 0; k < 5; k++) tile(context, homeColumnCell(seat, k), colour);
  context.fillStyle = colour;
  context.beginPath();
  context.moveTo(SIZE / 2, SIZE / 2);
  for (const [c, r] of GOALS[seat]) context.lineTo(c * CELL, r * CELL);
  context.closePath();
  context.fill();
  context.stroke();
}

export function dieFaceTexture(value: number): CanvasTexture {
  const context = lastingPen(DIE);
  context.strokeStyle = INK;
  box(context, 0, 0, DIE, "#fff8e6", 3);
  context.fillStyle = value === 1 ? "#c8312a" : INK;
  for (const [x, y] of PIPS[value]) context.fillRect(x - PIP / 2, y - PIP / 2, PIP, PIP);
  const texture = pixelTexture(context);
  // Two outlines meet at each edge of the die. A pixel narrower they look like one line.
  texture.offset.setScalar(1 / DIE);
  texture.repeat.setScalar(1 - 2 / DIE);
  return texture;
}
