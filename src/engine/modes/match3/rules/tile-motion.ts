// Moves the pictures of tiles to the cells where the board already has the tiles. Places are in cells: x is the
// column, y the row.
import type { Rng } from "../../../core/random";
import type { BoardState, Match3Tile } from "./board-state";

export interface TilePlace {
  x: number;
  y: number;
  /** How fast the tile falls, in cells a second. */
  speed: number;
  /** The size of the tile. It goes back to 1 by itself. */
  scale: number;
  /** How flat the tile is after a hard landing, up to 0.25. */
  squash: number;
}

const GRAVITY = 38;
const GLIDE = 10;
const SOFT_LANDING = 6;
const MOST_SQUASH = 0.25;
const NEAR = 0.001;

export class TileMotion {
  private readonly places = new Map<number, TilePlace>();

  constructor(private readonly board: BoardState) {}

  of({ id }: Match3Tile): TilePlace | undefined {
    return this.places.get(id);
  }

  /** Lets the whole board fall in from above. */
  dropIn(rng: Rng): void {
    const { board } = this;
    board.cells.forEach(({ tile }, i) => {
      if (!tile) return;
      const [r, c] = board.rc(i);
      this.put(tile, c, r - board.rows - 1 - 0.6 * rng());
    });
  }

  /** Shows a new tile, which grows from this size. */
  grow(tile: Match3Tile, r: number, c: number, scale: number): TilePlace {
    const place = this.places.get(tile.id) ?? this.put(tile, c, r);
    place.scale = scale;
    return place;
  }

  /** Forgets a tile that is gone, and gives its last place. */
  take({ id }: Match3Tile): TilePlace | undefined {
    const place = this.places.get(id);
    this.places.delete(id);
    return place;
  }

  /** Moves all tiles. Gives true when all of them lie still. */
  update(dt: number): boolean {
    const { cells, cols } = this.board;
    let rest = true;
    for (let i = 0; i < cells.length; i++) {
      const { tile } = cells[i];
      if (!tile) continue;
      const c = i % cols;
      const r = (i - c) / cols;
      const place = this.places.get(tile.id) ?? this.put(tile, tile.fromC ?? c, tile.fromR ?? r);
      place.scale += (1 - place.scale) * Math.min(1, 12 * dt);
      if (Math.abs(1 - place.scale) < NEAR) place.scale = 1;
      place.squash = Math.max(0, place.squash - 4 * dt);
      if (!moveTo(place, c, r, dt)) rest = false;
    }
    return rest;
  }

  private put({ id }: Match3Tile, x: number, y: number): TilePlace {
    const place = { x, y, speed: 0, scale: 1, squash: 0 };
    this.places.set(id, place);
    return place;
  }
}

/** Moves a tile towards its cell. It falls straight down, and glides in any other direction. Gives true when it has
 * arrived. */
function moveTo(place: TilePlace, c: number, r: number, dt: number): boolean {
  const dx = c - place.x;
  const dy = r - place.y;
  if (Math.abs(dx) < NEAR && dy > 0) return fall(place, r, dt);
  if (Math.abs(dx) <= NEAR && Math.abs(dy) <= NEAR) return true;
  const distance = Math.hypot(dx, dy);
  const step = GLIDE * dt;
  const share = step >= distance ? 1 : step / distance;
  place.x = share === 1 ? c : place.x + dx * share;
  place.y = share === 1 ? r : place.y + dy * share;
  return false;
}

function fall(place: TilePlace, r: number, dt: number): boolean {
  place.speed += GRAVITY * dt;
  place.y += place.speed * dt;
  if (place.y < r) return false;
  place.y = r;
  if (place.speed > SOFT_LANDING) place.squash = Math.min(MOST_SQUASH, place.speed / 60);
  place.speed = 0;
  return true;
}
