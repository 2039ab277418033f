// Draws the cannon with its monkeys, and the meter that tells when the ceiling comes down.
import { translate } from "../../../texts/translate";
import type { BubbleBoard } from "../rules/board";
import type { Point } from "../rules/field";
import { BUBBLE_CANNON_X, BUBBLE_CANNON_Y } from "../rules/flight";
import type { Brush } from "./brush";

/** The place of the next shot. A press there swaps it with the loaded one. */
export const NEXT_PLACE: Point = { x: 39, y: 214 };
const LAST_PLACE: Point = { x: 23, y: 216 };
/** How far the loaded monkey sits from the pivot, where he looks out of the barrel. */
const LOADED = 7;

type Plank = readonly [colour: string, x: number, y: number, width: number, height: number];

/** The planks of the barrel around its pivot, when it points straight up. */
const BARREL: readonly Plank[] = [
  ["#351d17", -9, -26, 18, 30],
  ["#8a4f2a", -8, -25, 16, 28],
  ["#b9783f", -7, -25, 4, 28],
  ["#76859a", -9, -20, 18, 3],
  ["#76859a", -9, -4, 18, 3],
  ["#dfe7ee", -9, -20, 6, 1],
  ["#dfe7ee", -9, -4, 6, 1],
  ["#351d17", -10, -28, 20, 3],
];
const WHEEL: readonly Plank[] = [
  ["#1d1430", -1, -1, 10, 10],
  ["#5a3220", 0, 0, 8, 8],
  ["#b9783f", 2, 2, 4, 4],
];
const WHEELS = [66, 88];

export function drawCannon(
  brush: Brush,
  board: BubbleBoard,
  angle: number,
  recoil: number,
  loaded: boolean,
  time: number,
): void {
  const { context } = brush;
  brush.rect("rgba(0,0,0,0.35)", 64, 225, 34, 3);
  context.save();
  context.translate(BUBBLE_CANNON_X, BUBBLE_CANNON_Y);
  context.rotate(angle);
  context.translate(0, 4 * recoil);
  lay(brush, BARREL, 0, 0);
  context.restore();
  for (const left of WHEELS) lay(brush, WHEEL, left, 220);
  const { queue } = board;
  if (loaded) {
    const x = BUBBLE_CANNON_X + LOADED * Math.sin(angle);
    brush.ammoSprite(queue[0], x, BUBBLE_CANNON_Y - LOADED * Math.cos(angle), 3 * time);
  }
  brush.ammoSprite(queue[1], NEXT_PLACE.x, NEXT_PLACE.y, 0, 14);
  brush.ammoSprite(queue[2], LAST_PLACE.x, LAST_PLACE.y, 0, 11);
  brush.text(translate("TROCAR"), NEXT_PLACE.x, 230, 6, "#fff", true);
  drawCeilingMeter(brush, board);
}

/** Reads planks by index, since destructuring them would leave garbage in every frame. */
function lay(brush: Brush, planks: readonly Plank[], x: number, y: number): void {
  for (const plank of planks) brush.rect(plank[0], x + plank[1], y + plank[2], plank[3], plank[4]);
}

function drawCeilingMeter(brush: Brush, { drop, dropEvery }: BubbleBoard): void {
  brush.text(translate("TETO"), 127, 203, 6, "#ffd9a0", true);
  const lit = drop === 1 ? "#ff5a4a" : "#ffb347";
  for (let i = 0; i < dropEvery; i++) brush.rect(i < drop ? lit : "#4a3a30", 111 + 6 * i, 209, 4, 6);
}
