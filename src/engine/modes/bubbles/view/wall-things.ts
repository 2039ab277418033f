// Draws what hangs on the walls around map and field: windows, banners, lanterns, and shelves with freed mice.
import { BUBBLE_SIZE, FIELD_WIDTH } from "../rules/field";
import type { Brush } from "./brush";
import { headPicture, ratPicture } from "./pictures";
import { BUBBLE_FRAME_BORDER as BORDER } from "./scenery";

const COLUMN = 64;
const ROW = 68;
/** How far the middle of the first column is from the frame. */
const BESIDE = 35;
/** Nothing hangs on a wall that is narrower than this. */
export const LEAST_ROOM = 44;
const WINDOWS = [0, 1, 2, 3].map((world) => `wall_window_${world}`);
const KINDS = ["window", "shelf", "banner", "lantern"] as const;
type Kind = (typeof KINDS)[number];

/** The width of a column beside the field, and the least height of a row above or below it. */
const ROOM_COLUMN = 80;
const LEAST_HEIGHT = 34;
const THING_STEP = 54;
const ABOVE: readonly Kind[] = ["shelf", "lantern", "shelf"];
const BELOW: readonly Kind[] = ["lantern", "shelf", "lantern"];
const FRONT: readonly Kind[] = ["banner", "window", "banner"];
const FRONT_MIDDLE = 46;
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

/** Draws the things beside the map. They move with it, and every other place stays empty. */
export function drawWallThings(brush: Brush, wall: Wall, time: number): void {
  const { foot, left, right, roomLeft, roomRight, shift, top } = wall;
  for (let row = Math.floor((top - shift) / ROW); row * ROW + shift < foot; row++) {
    const y = Math.round((row + 0.5) * ROW) + shift;
    for (let column = 0; roomLeft - left > LEAST_ROOM + column * COLUMN; column++)
      drawAt(brush, wall.world, row, -column - 1, roomLeft - BESIDE - column * COLUMN, y, time);
    for (let column = 0; right - roomRight > LEAST_ROOM + column * COLUMN; column++)
      drawAt(brush, wall.world, row, column + 1, roomRight + BESIDE + column * COLUMN, y, time);
  }
}

/** Draws the thing at that place, if there is one. Neighbours always differ, and so do the two sides. */
function drawAt(
  brush: Brush,
  world: number,
  row: number,
  column: number,
  x: number,
  y: number,
  time: number,
): void {
  if ((row + column) % 2 !== 0) return;
  const place = Math.floor(row / 2) + 2 * column + (column < 0 ? 1 : 0);
  hang(brush, KINDS[((place % 4) + 4) % 4], world, row + column, x, y, time);
}

/** Draws the things around the field. Both sides have the same order, so that they look like one room. `above` is the
 * free height between the panel and the field's frame, and `below` the one under the frame. */
export function drawRoomThings(brush: Brush, wall: Wall, above: number, below: number, time: number): void {
  const { foot, left, right, roomLeft, roomRight, top, world } = wall;
  const room = Math.min(roomLeft - left, right - roomRight);
  const columns = room > LEAST_ROOM ? Math.max(1, Math.round(room / ROOM_COLUMN)) : 0;
  for (let column = 0; column < columns; column++) {
    const aside = ((column + 0.5) * room) / columns;
    for (let side = -1; side <= 1; side += 2) {
      const x = Math.round(side < 0 ? roomLeft - aside : roomRight + aside);
      const colour = 2 * column + side;
      const isInner = column % 2 === 0;
      hang(brush, isInner ? "window" : "banner", world, colour, x, top + 0.32 * (foot - top), time);
      hang(brush, isInner ? "shelf" : "lantern", world, colour + 3, x, top + 0.62 * (foot - top), time);
    }
  }
  if (above > LEAST_HEIGHT) drawRow(brush, ABOVE, world, FIELD_WIDTH / 2, -BORDER - above / 2, time);
  if (below > LEAST_HEIGHT) drawRow(brush, BELOW, world, FIELD_WIDTH / 2, foot - below / 2, time);
}

/** Draws the front of the house, below the place where the map begins. */
export function drawFront(brush: Brush, world: number, middle: number, top: number, time: number): void {
  drawRow(brush, FRONT, world, middle, top + FRONT_MIDDLE, time);
}

function drawRow(
  brush: Brush,
  kinds: readonly Kind[],
  world: number,
  middle: number,
  y: number,
  time: number,
): void {
  for (let i = 0; i < kinds.length; i++) {
    const x = Math.round(middle + (i - (kinds.length - 1) / 2) * THING_STEP);
    // A shelf's mouse stands above its middle.
    hang(brush, kinds[i], world, 2 * i + (i >> 1), x, kinds[i] === "shelf" ? y - 6 : y, time);
  }
}

/** Draws a thing around that point. `colour` tells which animal belongs to it. */
function hang(
  brush: Brush,
  kind: Kind,
  world: number,
  colour: number,
  x: number,
  y: number,
  time: number,
): void {
  const animal = ((colour % 6) + 6) % 6;
  if (kind === "window") brush.picture(WINDOWS[world % WINDOWS.length], x, y);
  else if (kind === "shelf") {
    brush.picture("wall_shelf", x, y + 8);
    const hop = Math.round(Math.max(0, 2 * Math.sin(4 * time + colour)));
    brush.picture(ratPicture(animal), x - 1, y + 4 - hop);
  } else if (kind === "banner") {
    brush.picture(animal % 2 ? "wall_banner_red" : "wall_banner_blue", x, y);
    brush.picture(headPicture(animal), x, y - 3, BUBBLE_SIZE + 2);
  } else {
    const { context } = brush;
    for (let i = 0; i < GLOW.length; i++) {
      context.fillStyle = GLOW[i];
      context.beginPath();
      context.arc(x, y + 2, 30 - 8 * i + Math.sin(3 * time + colour), 0, 2 * Math.PI);
      context.fill();
    }
    brush.picture("wall_lantern", x, y);
  }
}
