// Draws mud, ice, crates and cheese. Sizes are shares of a cell's side.
import type { Match3GoalType } from "../rules/board-state";
import { disc, prepare, roundedSquare } from "./shapes";

type Context = CanvasRenderingContext2D;
type Spot = readonly [x: number, y: number, radius: number];
type Corner = readonly [x: number, y: number];

const INSET = 3;

const MUD_SPOTS: readonly Spot[] = [
  [0.28, 0.3, 0.09],
  [0.7, 0.36, 0.07],
  [0.42, 0.72, 0.1],
  [0.78, 0.76, 0.06],
];
const CHEESE_HOLES: readonly Spot[] = [
  [-0.2, 0.1, 0.08],
  [0.15, 0.16, 0.06],
  [0.25, 0, 0.05],
  [-0.05, -0.05, 0.04],
];
const RIVETS: readonly Corner[] = [
  [0.14, 0.14],
  [0.86, 0.14],
  [0.14, 0.86],
  [0.86, 0.86],
];
const CRACKS: readonly (readonly [from: Corner, to: Corner])[] = [
  [
    [0.2, 0.35],
    [0.38, 0.18],
  ],
  [
    [0.22, 0.55],
    [0.55, 0.22],
  ],
  // This crack is drawn only when the ice has two layers.
  [
    [0.55, 0.8],
    [0.82, 0.55],
  ],
];

export function drawMud(context: Context, x: number, y: number, side: number, layers: number): void {
  const thick = layers > 1;
  context.fillStyle = thick ? "#6b4423" : "#9a6a3a";
  roundedSquare(context, x + INSET, y + INSET, side - 2 * INSET, 0.22 * side);
  context.fill();
  context.fillStyle = thick ? "#5a381c" : "#85582e";
  for (const [sx, sy, radius] of MUD_SPOTS) disc(context, x + sx * side, y + sy * side, radius * side);
}

/** Draws the part of the mud that lies in front of the animal, so it also shows with a brown one. Two layers reach
 * higher. */
export function drawMudFront(context: Context, x: number, y: number, side: number, layers: number): void {
  const thick = layers > 1;
  const low = 1 - INSET / side;
  const top = thick ? 0.6 : 0.7;
  context.save();
  context.translate(x, y);
  context.scale(side, side);
  context.beginPath();
  context.moveTo(INSET / side, top - 0.06);
  context.bezierCurveTo(0.16, top - 0.1, 0.2, top + 0.12, 0.34, top + 0.08);
  context.bezierCurveTo(0.46, top + 0.04, 0.5, top + 0.12, 0.64, top + 0.1);
  context.bezierCurveTo(0.8, top + 0.08, 0.82, top - 0.12, 1 - INSET / side, top - 0.04);
  context.lineTo(1 - INSET / side, low - 0.18);
  context.quadraticCurveTo(1 - INSET / side, low, low - 0.18, low);
  context.lineTo(0.2, low);
  context.quadraticCurveTo(INSET / side, low, INSET / side, low - 0.18);
  context.closePath();
  context.fillStyle = thick ? "#5f3a1c" : "#a8733f";
  context.fill();
  context.lineWidth = 0.045;
  context.strokeStyle = thick ? "#2f1a0b" : "#5a3519";
  context.stroke();
  context.fillStyle = thick ? "#8a5a30" : "#cf9c62";
  disc(context, 0.24, 0.87, 0.045);
  disc(context, 0.72, 0.9, 0.035);
  context.restore();
}

export function drawIce(context: Context, x: number, y: number, side: number, layers: number): void {
  const thick = layers > 1;
  roundedSquare(context, x + INSET, y + INSET, side - 2 * INSET, 0.16 * side);
  context.fillStyle = thick ? "rgba(200,236,255,0.7)" : "rgba(210,240,255,0.5)";
  context.fill();
  context.lineWidth = 2;
  context.strokeStyle = "rgba(255,255,255,0.9)";
  context.stroke();
  context.strokeStyle = "rgba(255,255,255,0.8)";
  context.beginPath();
  for (const [from, to] of thick ? CRACKS : CRACKS.slice(0, 2)) {
    context.moveTo(x + from[0] * side, y + from[1] * side);
    context.lineTo(x + to[0] * side, y + to[1] * side);
  }
  context.stroke();
}

export function drawCrate(context: Context, x: number, y: number, side: number, layers: number): void {
  const thick = layers > 1;
  roundedSquare(context, x + INSET, y + INSET, side - 2 * INSET, 0.1 * side);
  context.fillStyle = thick ? "#8a5428" : "#c08a4a";
  context.fill();
  context.strokeStyle = thick ? "#4a2a10" : "#7a4f22";
  context.lineWidth = Math.max(2, 0.05 * side);
  context.stroke();
  context.beginPath();
  context.moveTo(x + 0.12 * side, y + 0.12 * side);
  context.lineTo(x + 0.88 * side, y + 0.88 * side);
  context.moveTo(x + 0.88 * side, y + 0.12 * side);
  context.lineTo(x + 0.12 * side, y + 0.88 * side);
  context.stroke();
  if (!thick) return;
  context.fillStyle = "#c9c9d6";
  for (const [rx, ry] of RIVETS) disc(context, x + rx * side, y + ry * side, 0.07 * side);
}

/** Draws a cheese around that point. */
export function drawCheese(context: Context, x: number, y: number, size: number): void {
  const plane = (colour: string, corners: readonly Corner[]) => {
    context.beginPath();
    for (const [cx, cy] of corners) context.lineTo(x + cx * size, y + cy * size);
    context.closePath();
    context.fillStyle = colour;
    context.fill();
  };
  plane("#ffcf3a", [
    [-0.42, 0.3],
    [0.42, 0.3],
    [0.42, -0.05],
    [-0.42, -0.32],
  ]);
  context.strokeStyle = "#b07d10";
  context.lineWidth = Math.max(2, 0.05 * size);
  context.lineJoin = "round";
  context.stroke();
  plane("#f0b020", [
    [-0.42, -0.32],
    [0.42, -0.05],
    [0.42, 0.02],
    [-0.42, -0.25],
  ]);
  context.fillStyle = "#e09a10";
  for (const [hx, hy, radius] of CHEESE_HOLES) disc(context, x + hx * size, y + hy * size, radius * size);
}

const ICON_SIDE = 64;
const ICONS: Partial<Record<Match3GoalType, (context: Context) => void>> = {
  mud: (context) => drawMud(context, 0, 0, ICON_SIDE, 1),
  ice: (context) => {
    context.fillStyle = "#8fd0f0";
    roundedSquare(context, 4, 4, 56, 10);
    context.fill();
    drawIce(context, 0, 0, ICON_SIDE, 2);
  },
  crate: (context) => drawCrate(context, 0, 0, ICON_SIDE, 1),
  cheese: (context) => drawCheese(context, 32, 34, 60),
};
const iconUrls = new Map<Match3GoalType, string>();

/** Gives the address of a goal's icon. It is empty for goals whose icon isn't drawn here. */
export function blockerIcon(type: Match3GoalType): string {
  const paint = ICONS[type];
  if (!paint) return "";
  const url = iconUrls.get(type) ?? prepare(ICON_SIDE, ICON_SIDE, 1, paint).toDataURL();
  iconUrls.set(type, url);
  return url;
}
