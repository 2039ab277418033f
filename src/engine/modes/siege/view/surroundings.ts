// Draws what the window shows beside a battle: more of the castle's wall and of the meadow, or of the cliffs at the
// bridge.
import type { SiegeMode } from "../rules/levels";
import type { Brush } from "./brush";
import { drawCampFence, isCampGround } from "./camp";
import { CASTLE_Y, DUSK, drawCastleBack, drawGorge } from "./castle";
import { LAND_KINDS, LAND_SIZE } from "./countryside";
import { paintLawn } from "./lawn";
import { boardY, type Rect, SIEGE_CAMP_Y, SIEGE_FIELD_H, SIEGE_VIEW_W } from "./layout";
import { SIEGE_PICTURES } from "./pictures";
import { drawWoods } from "./woods";

const WALL_Y = 58;
const MEADOW_Y = boardY("cerco");
const GRASS = 64;
/** The width of trees and rocks. */
const TREE = 16;
/** The first columns of the castle's front, up to this one, are plain wall without the gate. */
const PLAIN_WALL = 60;

/** The rows in which farms and ponds lie on both sides of the battle. */
const LAND_ROWS = [148, 206, 262] as const;
const LAND_STEP = 96;
const LAND_FROM = 84;

/** What the rats have brought along. It stands close to the board, on both sides, and only where all of it is seen. */
const BAGGAGE = [
  { key: "beside_cart", x: -37, y: 106, w: 48, h: 36 },
  { key: "beside_pond", x: -37, y: 172, w: 48, h: 32 },
  { key: "beside_tent_blue", x: -38, y: 239, w: 50, h: 46 },
  { key: "beside_hay", x: 206, y: 104, w: 46, h: 42 },
  { key: "land_mill_0", x: 203, y: 168, w: 52, h: 52 },
  { key: "beside_tent_red", x: 204, y: 239, w: 50, h: 46 },
] as const;

/** How far a place is outside the battle. It is negative inside. */
const outside = (x: number) => (x < 0 ? -x : x - SIEGE_VIEW_W);

/** Gives the column of a place, counted away from the battle. It is -1 where the battle is. */
const landColumn = (x: number) =>
  outside(x) > 0 ? Math.max(0, Math.round((outside(x) - LAND_FROM) / LAND_STEP)) : -1;

const hasLand = (column: number, row: number, atLeft: boolean) =>
  column >= 0 && (column + row + (atLeft ? 1 : 0)) % 2 === 0;

/** How many columns are whole in a strip of land of this width. */
const columnsIn = (room: number) => Math.floor((room - LAND_FROM - LAND_SIZE.w / 2) / LAND_STEP) + 1;

function drawLand(brush: Brush, left: number, right: number): void {
  for (const atLeft of [true, false]) {
    const columns = columnsIn(atLeft ? -left : right - SIEGE_VIEW_W);
    for (let column = 0; column < columns; column++) {
      const far = LAND_FROM + column * LAND_STEP;
      const x = atLeft ? -far : SIEGE_VIEW_W + far;
      LAND_ROWS.forEach((y, row) => {
        if (!hasLand(column, row, atLeft)) return;
        const kind = (2 * column + row + (atLeft ? 0 : 3)) % LAND_KINDS.length;
        brush.picture(LAND_KINDS[kind], x - LAND_SIZE.w / 2, y - LAND_SIZE.h / 2);
      });
    }
  }
}

const isWhole = (x: number, w: number, left: number, right: number) => x >= left && x + w <= right;

function drawBaggage(brush: Brush, left: number, right: number): void {
  for (const { key, w, x, y } of BAGGAGE) if (isWhole(x, w, left, right)) brush.picture(key, x, y);
}

const isBaggage = (x: number, y: number, left: number, right: number) =>
  BAGGAGE.some(
    (thing) =>
      isWhole(thing.x, thing.w, left, right) &&
      x > thing.x - 8 &&
      x < thing.x + thing.w + 8 &&
      y > thing.y - 8 &&
      y < thing.y + thing.h + 12,
  );

function isBuiltOn(x: number, y: number, left: number, right: number): boolean {
  const column = landColumn(x);
  if (column >= columnsIn(x < 0 ? -left : right - SIEGE_VIEW_W)) return false;
  const row = LAND_ROWS.findIndex((middle) => Math.abs(y - middle) < LAND_SIZE.h / 2 + 8);
  if (row < 0 || !hasLand(column, row, x < 0)) return false;
  return Math.abs(outside(x) - LAND_FROM - column * LAND_STEP) < LAND_SIZE.w / 2 + 8;
}

/** Whether a tree at this place would cover something, or be cut off by an edge. */
function isTaken(x: number, y: number, left: number, right: number): boolean {
  if (!isWhole(x - TREE / 2, TREE, left, right)) return true;
  if (isBuiltOn(x, y, left, right) || isBaggage(x, y, left, right)) return true;
  return isCampGround(y - SIEGE_CAMP_Y) || (x > -9 && x < SIEGE_VIEW_W + 9 && y < SIEGE_FIELD_H + 20);
}

/** Paints everything around a battle into this rectangle of logical pixels. What is to the right of `fieldRight` will be
 * covered by the panel. */
export function paintSurroundings(
  brush: Brush,
  mode: SiegeMode,
  { x, y, w, h }: Rect,
  fieldRight: number,
): void {
  const left = Math.floor(x);
  const right = Math.ceil(x + w);
  const foot = Math.ceil(y + h);
  if (mode === "ponte") {
    drawGorge(brush, left, right, Math.floor(y), foot);
    return;
  }
  brush.rect(DUSK, left, Math.floor(y), right - left, CASTLE_Y - Math.floor(y));
  for (let at = Math.floor(left / SIEGE_VIEW_W) * SIEGE_VIEW_W; at < right; at += SIEGE_VIEW_W)
    drawCastleBack(brush, at);
  const front = SIEGE_PICTURES.image("castle_front");
  for (let at = Math.floor(left / PLAIN_WALL) * PLAIN_WALL; front && at < right; at += PLAIN_WALL)
    brush.context.drawImage(
      front,
      0,
      0,
      PLAIN_WALL,
      front.naturalHeight,
      at,
      WALL_Y,
      PLAIN_WALL,
      front.naturalHeight,
    );
  for (let top = MEADOW_Y; top < foot; top += GRASS) {
    for (let at = Math.floor(left / GRASS) * GRASS; at < right; at += GRASS) brush.picture("grass", at, top);
  }
  paintLawn(brush, left, right, foot);
  drawLand(brush, left, fieldRight);
  drawBaggage(brush, x, fieldRight);
  drawWoods(brush, left, right, MEADOW_Y + 8, foot, 0, (at, row) => isTaken(at, row, x, fieldRight));
  drawCampFence(brush, left, right, SIEGE_CAMP_Y);
}
