// Draws what hangs on the walls beside map and field in a wide window: windows, banners, lanterns, and shelves with
// freed mice.
import { BUBBLE_SIZE } from "../rules/field";
import type { Brush } from "./brush";
import { headPicture, ratPicture } from "./pictures";

const COLUMN = 64;
const ROW = 68;
/** How far the middle of the first column is from the frame. */
const BESIDE = 35;
/** Nothing hangs on a wall that is narrower than this. */
const LEAST_ROOM = 44;
const WINDOWS = [0, 1, 2, 3].map((world) => `wall_window_${world}`);
const KINDS = 4;
const GLOW = ["rgba(255,190,80,0.10)", "rgba(255,190,80,0.12)", "rgba(255,205,110,0.14)"] as const;

export interface Wall {
  /** The four edges of the window, and the left and right edge of the room between the walls. */
  left: number;
  right: number;
  top: number;
  foot: number;
  roomLeft: number;
  roomRight: number;
  /** How far everything has moved down together with the map. */
  shift: number;
  world: number;
}

export function drawWallThings(brush: Brush, wall: Wall, time: number): void {
  const { foot, left, right, roomLeft, roomRight, shift, top } = wall;
  for (let row = Math.floor((top - shift) / ROW); row * ROW + shift < foot; row++) {
    const y = Math.round((row + 0.5) * ROW) + shift;
    for (let column = 0; roomLeft - left > LEAST_ROOM + column * COLUMN; column++)
      drawThing(brush, wall.world, row, -column - 1, roomLeft - BESIDE - column * COLUMN, y, time);
    for (let column = 0; right - roomRight > LEAST_ROOM + column * COLUMN; column++)
      drawThing(brush, wall.world, row, column + 1, roomRight + BESIDE + column * COLUMN, y, time);
  }
}

/** Draws the thing at that place. Neighbours always differ, and so do the two sides. */
function drawThing(
  brush: Brush,
  world: number,
  row: number,
  column: number,
  x: number,
  y: number,
  time: number,
): void {
  const place = row + 2 * column + (column < 0 ? 1 : 0);
  const kind = ((place % KINDS) + KINDS) % KINDS;
  const colour = (((row + column) % 6) + 6) % 6;
  if (kind === 0) brush.picture(WINDOWS[world % WINDOWS.length], x, y);
  else if (kind === 1) {
    brush.picture("wall_shelf", x, y + 8);
    const hop = Math.round(Math.max(0, 2 * Math.sin(4 * time + row)));
    brush.picture(ratPicture(colour), x - 1, y + 4 - hop);
  } else if (kind === 2) {
    brush.picture(row % 2 ? "wall_banner_red" : "wall_banner_blue", x, y);
    brush.picture(headPicture(colour), x, y - 3, BUBBLE_SIZE + 2);
  } else {
    const { context } = brush;
    for (let i = 0; i < GLOW.length; i++) {
      context.fillStyle = GLOW[i];
      context.beginPath();
      context.arc(x, y + 2, 30 - 8 * i + Math.sin(3 * time + row), 0, 2 * Math.PI);
      context.fill();
    }
    brush.picture("wall_lantern", x, y);
  }
}
