// What the window shows beside a battle: the castle's wall and the meadow go on, or the cliffs of the bridge do.
import type { SiegeMode } from "../rules/logic";
import type { Brush } from "./brush";
import { drawCampFence, isCampGround } from "./camp";
import { drawChasm } from "./castle";
import { type Rect, SIEGE_CAMP_Y, SIEGE_FIELD_H, SIEGE_VIEW_W } from "./layout";
import { SIEGE_PICTURES } from "./pictures";
import { drawWoods } from "./woods";

const DUSK = "#4b4f96";
const CASTLE_Y = 14;
const WALL_Y = 58;
const MEADOW_Y = 100;
const GRASS = 64;
/** Of the castle's front: plain wall, without its gate. */
const PLAIN_WALL = 60;

/** With room for half a tree. */
function isTaken(x: number, y: number): boolean {
  return isCampGround(y - SIEGE_CAMP_Y) || (x > -9 && x < SIEGE_VIEW_W + 9 && y < SIEGE_FIELD_H + 20);
}

/** In logical pixels. */
export function paintSurroundings(brush: Brush, mode: SiegeMode, { x, y, w, h }: Rect): void {
  const left = Math.floor(x);
  const right = Math.ceil(x + w);
  const foot = Math.ceil(y + h);
  if (mode === "ponte") {
    drawChasm(brush, left, right, Math.floor(y), foot);
    return;
  }
  brush.rect(DUSK, left, Math.floor(y), right - left, CASTLE_Y - Math.floor(y));
  for (let at = Math.floor(left / SIEGE_VIEW_W) * SIEGE_VIEW_W; at < right; at += SIEGE_VIEW_W)
    brush.picture("castle_back", at, CASTLE_Y);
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
  drawWoods(brush, left, right, MEADOW_Y + 8, foot, 0, isTaken);
  drawCampFence(brush, left, right, SIEGE_CAMP_Y);
}
