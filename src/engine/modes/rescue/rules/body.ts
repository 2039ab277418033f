// Boxes that fall, walk and land on tiles. All values are in tiles and seconds.
import { TILE, type TileGrid } from "./tile-grid";

export const RESCUE_PHYSICS = {
  walk: 6.2,
  /** The hero's acceleration on the ground, and below, in the air. */
  accG: 55,
  accA: 32,
  /** Gravity while the hero rises and the jump is held, and below, in all other cases. */
  gUp: 30,
  gDown: 46,
  maxFall: 20,
  jump: 15,
  /** The largest speed upwards that a jump keeps when the button is released. */
  cut: 6,
  hw: 0.28,
  h: 0.85,
} as const;

/** Keeps a body that exactly touches a tile's side out of that tile. */
const TOUCH = 1e-4;
const DROP_SECONDS = 0.22;

export interface Box {
  /** The middle of the body, and below, the height of its feet. */
  x: number;
  y: number;
  /** Half the body's width, and below, its height. */
  readonly hw: number;
  readonly h: number;
}

export interface RescueBody extends Box {
  vx: number;
  vy: number;
  grounded: boolean;
  /** Seconds for which the body falls through shelves. */
  drop: number;
  /** The body's place one step ago, and below, its place in the picture. */
  oldX: number;
  oldY: number;
  seenX: number;
  seenY: number;
}

export function makeBody(x: number, y: number, hw: number, h: number): RescueBody {
  const places = { oldX: x, oldY: y, seenX: x, seenY: y };
  return { x, y, vx: 0, vy: 0, hw, h, grounded: false, drop: 0, ...places };
}

export function fall(body: RescueBody, gravity: number, dt: number): void {
  body.vy = Math.max(-RESCUE_PHYSICS.maxFall, body.vy - gravity * dt);
}

/** Lets the body fall through the shelf on which it stands. */
export function dropThrough(body: RescueBody): void {
  body.drop = DROP_SECONDS;
  body.y -= 0.02;
}

/** Moves the body. Returns whether something stopped it sideways. */
export function move(grid: TileGrid, body: RescueBody, dt: number, shelves = true): boolean {
  const blocked = moveAcross(grid, body, dt);
  moveUpright(grid, body, dt, shelves);
  return blocked;
}

function moveAcross(grid: TileGrid, body: RescueBody, dt: number): boolean {
  const { h, hw } = body;
  body.x += body.vx * dt;
  let blocked = false;
  if (body.vx !== 0) {
    const side = Math.sign(body.vx);
    const column = Math.floor(body.x + side * hw + 0.5);
    const top = Math.floor(body.y + h - TOUCH + 0.5);
    for (let row = Math.floor(body.y + TOUCH + 0.5); row <= top && !blocked; row++) {
      blocked = grid.cell(column, row) === TILE.solid;
    }
    if (blocked) body.x = column - side * (0.5 + hw + TOUCH);
  }
  if (grid.wrap) return blocked;
  const inside = Math.max(grid.x0 - 0.5 + hw, Math.min(grid.x0 + grid.width - 0.5 - hw, body.x));
  if (inside === body.x) return blocked;
  body.x = inside;
  return true;
}

function moveUpright(grid: TileGrid, body: RescueBody, dt: number, shelves: boolean): void {
  const { h } = body;
  const before = body.y;
  body.y += body.vy * dt;
  body.grounded = false;
  body.drop = Math.max(0, body.drop - dt);
  if (body.vy > 0) {
    const last = Math.floor(body.y + h + 0.5 + TOUCH);
    for (let row = Math.ceil(before + h + 0.5 - TOUCH); row <= last; row++) {
      if (!isStopped(grid, body, row, false)) continue;
      body.y = row - 0.5 - h;
      body.vy = 0;
      return;
    }
    return;
  }
  const held = shelves && body.drop === 0;
  const last = Math.ceil(body.y - 0.5 - TOUCH);
  for (let row = Math.floor(before - 0.5 + TOUCH); row >= last; row--) {
    if (!isStopped(grid, body, row, held)) continue;
    body.y = row + 0.5;
    body.vy = 0;
    body.grounded = true;
    return;
  }
}

/** Whether a tile of this row stops the body's fall or rise. */
function isStopped(grid: TileGrid, { hw, x }: RescueBody, row: number, shelves: boolean): boolean {
  const right = Math.floor(x + hw - TOUCH + 0.5);
  for (let column = Math.floor(x - hw + TOUCH + 0.5); column <= right; column++) {
    const kind = grid.cell(column, row);
    if (kind === TILE.solid || (shelves && kind === TILE.shelf)) return true;
  }
  return false;
}

/** Whether the body stands on nothing but shelves. */
export function onShelf(grid: TileGrid, { grounded, hw, x, y }: RescueBody): boolean {
  if (!grounded) return false;
  const row = Math.round(y - 0.5);
  const right = Math.floor(x + hw + 0.5);
  for (let column = Math.floor(x - hw + 0.5); column <= right; column++) {
    if (grid.cell(column, row) === TILE.solid) return false;
  }
  return true;
}

/** Whether two boxes touch. A positive `margin` makes both smaller; with a negative one they touch from a distance. */
export function touching(grid: TileGrid, a: Box, b: Box, margin = 0): boolean {
  return (
    Math.abs(grid.distance(a.x, b.x)) < a.hw + b.hw - margin &&
    a.y < b.y + b.h - margin &&
    b.y < a.y + a.h - margin
  );
}
