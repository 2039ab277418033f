// Draws a level from above. Each block is three pixels wide.
import { lastingPen } from "../../assets/lasting-canvas";
import { clamp } from "../../core/maths";
import type { Block, World } from "../../world/world";
import type { Fog } from "./fog";

export const MAP_TILE_PX = 3;

const BLOCKS: Readonly<Record<string, string>> = {
  grass: "#5aa046",
  sand: "#d8c38a",
  snow: "#e8eef8",
  ash: "#6e6466",
  stone: "#8c8c98",
  wood: "#96643a",
  brick: "#9a5a50",
  water: "#4a8ae0",
  fire: "#ff7a2a",
  coral: "#c87878",
  spikes: "#9090a0",
};
const CHANNELS: Readonly<Record<string, string>> = {
  green: "#3cdc50",
  blue: "#3c78ff",
  red: "#ff4040",
  yellow: "#ffd828",
};
/** Colours of blocks with a picture of their own. The first line whose text is part of the picture's name counts. */
const SKINS: readonly (readonly [part: string, colour: string])[] = [
  ["telha_vermelha", "#c8503c"],
  ["telha_azul", "#4a78c8"],
  ["telha_verde", "#5aa040"],
  ["telha_amarela", "#d8a838"],
  ["palha", "#d8a838"],
  ["tile_grass_top", "#3c8a3a"],
];
const COLOURED = new Set(["color", "gate"]);
const GROUPED = "#3a3a44";
const PLAIN = "#888888";
const SHORE = "rgb(20 14 30)";
const SHORE_SIDES = [
  [-1, 0],
  [1, 0],
  [0, -1],
  [0, 1],
] as const;

export function drawLand(world: World, { depth, width, x0, z0 }: Fog): HTMLCanvasElement {
  const pen = lastingPen(width * MAP_TILE_PX, depth * MAP_TILE_PX);
  const tops = new Map<number, Block>();
  for (const block of world.blocks) {
    // What the world doesn't draw is missing on the map, too.
    if (block.hidden || (!(block.type in BLOCKS) && !COLOURED.has(block.type))) continue;
    const column = (block.z - z0) * width + block.x - x0;
    if ((tops.get(column)?.y ?? Number.NEGATIVE_INFINITY) <= block.y) tops.set(column, block);
  }
  const fill = (block: Block, dx: number, dz: number) =>
    pen.fillRect(
      (block.x - x0) * MAP_TILE_PX + dx,
      (block.z - z0) * MAP_TILE_PX + dz,
      MAP_TILE_PX,
      MAP_TILE_PX,
    );
  pen.fillStyle = SHORE;
  for (const block of tops.values()) for (const [dx, dz] of SHORE_SIDES) fill(block, dx, dz);
  for (const block of tops.values()) {
    pen.fillStyle = shadeColor(colourOf(block), clamp(block.y * 0.06, -0.25, 0.35));
    fill(block, 0, 0);
  }
  return pen.canvas;
}

function colourOf({ color = "", group, skin = "", type }: Block): string {
  const bySkin = SKINS.find(([part]) => skin.includes(part))?.[1];
  if (bySkin) return bySkin;
  if (group) return GROUPED;
  return (COLOURED.has(type) ? CHANNELS[color] : undefined) ?? BLOCKS[type] ?? PLAIN;
}

/** Makes a colour lighter, or darker if the amount is negative. */
function shadeColor(colour: string, amount: number): string {
  const toward = amount > 0 ? "white" : "rgb(20 20 30)";
  return `color-mix(in srgb, ${toward} ${Math.round(100 * Math.abs(amount))}%, ${colour})`;
}
