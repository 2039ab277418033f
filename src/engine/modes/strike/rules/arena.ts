// The map of a match: what is solid, what can be seen, what breaks, and the ways through it.
import type { Rng } from "../../../core/random";
import type { EntityDef, Vec3 } from "../../../level/level-def";
import type { World } from "../../../world/world";
import {
  type ArenaRect,
  type ArenaSite,
  type ArenaThings,
  type Breakable,
  FLOOR_Y,
  holds,
  readThings,
  type Side,
} from "./arena-things";
import { ArenaWays } from "./arena-ways";
import type { Spot } from "./distance";

/** Two boxes that overlap by less than this only touch. */
const TOUCH = 1e-4;
/** A line of sight ends this much before its goal, so that the goal itself doesn't block it. */
const SHORT = 0.05;
/** How far above the floor a place of a site may be. */
const SITE_HEIGHT = 1.5;
const MOST_CELLS = 400;
const TRIES = 60;

/** Distance at which a ray enters a box: 0 when it starts inside, null when it misses. */
export function rayBoxEntry(origin: Spot, dir: Spot, min: Spot, max: Spot): number | null {
  let near = 0;
  let far = Number.POSITIVE_INFINITY;
  for (let i = 0; i < 3; i++) {
    if (Math.abs(dir[i]) < 1e-9) {
      if (origin[i] < min[i] || origin[i] > max[i]) return null;
      continue;
    }
    const a = (min[i] - origin[i]) / dir[i];
    const b = (max[i] - origin[i]) / dir[i];
    near = Math.max(near, Math.min(a, b));
    far = Math.min(far, Math.max(a, b));
    if (near > far) return null;
  }
  return near;
}

export class StrikeArena {
  readonly spawns: ArenaThings["spawns"];
  readonly zones: ArenaThings["zones"];
  readonly sites: readonly ArenaSite[];
  readonly breakables: readonly Breakable[];
  readonly minX: number;
  readonly minZ: number;
  /** Size of the map in cells. */
  readonly width: number;
  readonly depth: number;
  /** This number changes whenever something breaks or is restored. */
  version = 0;
  private readonly minY: number;
  private readonly height: number;
  /** Whether each cell is solid. The level never changes during a match, so each cell is asked for once. */
  private readonly solids: Uint8Array;
  private readonly ways: ArenaWays;
  private readonly breakAt = new Map<number, Breakable>();
  private readonly sight: Vec3 = [0, 0, 0];
  private readonly found = { t: 0, b: null as unknown as Breakable };

  constructor(
    readonly world: World,
    entities: readonly EntityDef[],
  ) {
    const { max, min } = world.bounds;
    [this.minX, this.minY, this.minZ] = min;
    this.width = max[0] - min[0] + 1;
    this.height = max[1] - min[1] + 1;
    this.depth = max[2] - min[2] + 1;
    this.solids = new Uint8Array(this.width * this.height * this.depth);
    for (const block of world.blocks) {
      if (world.isSolid(block)) this.solids[this.place(block.x, block.y, block.z)] = 1;
    }
    ({
      spawns: this.spawns,
      zones: this.zones,
      sites: this.sites,
      breakables: this.breakables,
    } = readThings(entities));
    for (const each of this.breakables) this.breakAt.set(this.cell(...each.cell), each);
    this.ways = new ArenaWays(this);
  }

  // Breakable things.

  /** Damages a breakable thing. Returns whether that broke it. */
  damage(breakable: Breakable, amount: number): boolean {
    if (breakable.broken) return false;
    breakable.hp -= amount;
    if (breakable.hp > 0) return false;
    breakable.broken = true;
    this.version++;
    return true;
  }

  resetBreakables(): void {
    if (this.breakables.some(({ broken }) => broken)) this.version++;
    for (const each of this.breakables) {
      each.hp = each.maxHp;
      each.broken = false;
    }
  }

  // Cells.

  /** The number of a floor cell in lists; -1 outside the map. */
  cell(x: number, z: number): number {
    const column = x - this.minX;
    const row = z - this.minZ;
    return column < 0 || column >= this.width || row < 0 || row >= this.depth
      ? -1
      : row * this.width + column;
  }

  solid(x: number, y: number, z: number): boolean {
    const at = this.place(x, y, z);
    return at >= 0 && this.solids[at] === 1;
  }

  private place(x: number, y: number, z: number): number {
    const floor = this.cell(x, z);
    const storey = y - this.minY;
    return floor < 0 || storey < 0 || storey >= this.height ? -1 : storey * this.width * this.depth + floor;
  }

  walkable(x: number, z: number): boolean {
    if (!this.solid(x, 0, z) || this.solid(x, 1, z) || this.solid(x, 2, z)) return false;
    const standing = this.breakAt.get(this.cell(x, z));
    return !standing || standing.broken;
  }

  nearWall(x: number, z: number): boolean {
    return (
      !this.walkable(x - 1, z) ||
      !this.walkable(x + 1, z) ||
      !this.walkable(x, z - 1) ||
      !this.walkable(x, z + 1)
    );
  }

  path(from: Spot, to: Spot): Vec3[] {
    return this.ways.path(from, to);
  }

  randomIn({ x0, x1, z0, z1 }: ArenaRect, random: Rng): Vec3 {
    for (let i = 0; i < TRIES; i++) {
      const x = Math.round(x0 + random() * (x1 - x0));
      const z = Math.round(z0 + random() * (z1 - z0));
      if (this.walkable(x, z) && !this.nearWall(x, z)) return [x, FLOOR_Y, z];
    }
    return [(x0 + x1) / 2, FLOOR_Y, (z0 + z1) / 2];
  }

  /** The site at this place. A place on high crates belongs to none, since nobody could defuse a bomb there from the
   * floor. */
  siteAt([x, y, z]: Spot): ArenaSite | null {
    if (y > FLOOR_Y + SITE_HEIGHT) return null;
    for (const site of this.sites) if (holds(site, x, z)) return site;
    return null;
  }

  inZone(side: Side, [x, , z]: Spot): boolean {
    const zone = this.zones[side];
    return zone !== null && holds(zone, x, z);
  }

  // Bodies.

  /** Whether an upright box overlaps anything solid. `hw` is half the box's width. */
  boxHits(x: number, y: number, z: number, hw: number, h: number): boolean {
    const x1 = Math.floor(x + hw - TOUCH + 0.5);
    const y1 = Math.floor(y + h - TOUCH + 0.5);
    const z1 = Math.floor(z + hw - TOUCH + 0.5);
    for (let i = Math.floor(x - hw + TOUCH + 0.5); i <= x1; i++) {
      for (let j = Math.floor(y + TOUCH + 0.5); j <= y1; j++) {
        for (let k = Math.floor(z - hw + TOUCH + 0.5); k <= z1; k++) if (this.solid(i, j, k)) return true;
      }
    }
    for (const { broken, max, min } of this.breakables) {
      if (broken || y >= max[1] || y + h <= min[1]) continue;
      if (x - hw < max[0] && x + hw > min[0] && z - hw < max[2] && z + hw > min[2]) return true;
    }
    return false;
  }

  /** Height of the highest floor below a square body; null when there is none. */
  groundUnder(x: number, y: number, z: number, hw: number): number | null {
    const reach = hw - TOUCH;
    let highest = this.floorUnder(x, y, z);
    for (let corner = 0; corner < 4; corner++) {
      const floor = this.floorUnder(x + (corner & 1 ? reach : -reach), y, z + (corner & 2 ? reach : -reach));
      if (floor !== null && (highest === null || floor > highest)) highest = floor;
    }
    for (const { broken, max, min } of this.breakables) {
      if (broken || max[1] > y + 0.01 || (highest !== null && max[1] <= highest)) continue;
      if (x - hw < max[0] && x + hw > min[0] && z - hw < max[2] && z + hw > min[2]) highest = max[1];
    }
    return highest;
  }

  private floorUnder(x: number, y: number, z: number): number | null {
    const [column, row] = [Math.round(x), Math.round(z)];
    for (let cell = Math.floor(y + 0.01); cell >= this.minY; cell--) {
      if (this.solid(column, cell, row)) return cell + 0.5;
    }
    return null;
  }

  // Rays.

  /** Distance to the first solid cell along a unit vector, at most `max`. */
  rayWorld(origin: Spot, dir: Spot, max: number): number {
    let x = Math.floor(origin[0] + 0.5);
    let y = Math.floor(origin[1] + 0.5);
    let z = Math.floor(origin[2] + 0.5);
    if (this.solid(x, y, z)) return 0;
    const [dx, dy, dz] = dir;
    const stepX = Math.sign(dx);
    const stepY = Math.sign(dy);
    const stepZ = Math.sign(dz);
    const crossX = Math.abs(1 / dx);
    const crossY = Math.abs(1 / dy);
    const crossZ = Math.abs(1 / dz);
    let nextX = boundary(origin[0] + 0.5 - x, dx);
    let nextY = boundary(origin[1] + 0.5 - y, dy);
    let nextZ = boundary(origin[2] + 0.5 - z, dz);
    for (let i = 0; i < MOST_CELLS; i++) {
      let t: number;
      if (nextX < nextY && nextX < nextZ) {
        t = nextX;
        x += stepX;
        nextX += crossX;
      } else if (nextY < nextZ) {
        t = nextY;
        y += stepY;
        nextY += crossY;
      } else {
        t = nextZ;
        z += stepZ;
        nextZ += crossZ;
      }
      if (t > max) return max;
      if (this.solid(x, y, z)) return t;
    }
    return max;
  }

  /** The nearest breakable thing in the way of a ray, and its distance. The next call changes the answer. */
  rayBreak(origin: Spot, dir: Spot, max: number, skipGlass = false): { t: number; b: Breakable } | null {
    const { found } = this;
    let nearest = max;
    let any = false;
    for (const each of this.breakables) {
      if (each.broken || (skipGlass && each.kind === "vidro")) continue;
      const t = rayBoxEntry(origin, dir, each.min, each.max);
      if (t === null || t > nearest || (any && t === nearest)) continue;
      nearest = t;
      any = true;
      found.t = t;
      found.b = each;
    }
    return any ? found : null;
  }

  /** Whether one point can be seen from another. Glass hides nothing. */
  see(a: Spot, b: Spot): boolean {
    const { sight } = this;
    const [dx, dy, dz] = [b[0] - a[0], b[1] - a[1], b[2] - a[2]];
    const distance = Math.sqrt(dx * dx + dy * dy + dz * dz);
    if (distance < 0.001) return true;
    sight[0] = dx / distance;
    sight[1] = dy / distance;
    sight[2] = dz / distance;
    const reach = distance - SHORT;
    return this.rayWorld(a, sight, distance) >= reach && this.rayBreak(a, sight, reach, true) === null;
  }
}

/** Distance along a ray to a cell's next border on one axis. `within` is the ray's place in the cell on that axis, from 0
 * to 1; `dir` is the part of its direction there. */
function boundary(within: number, dir: number): number {
  if (dir === 0) return Number.POSITIVE_INFINITY;
  return dir > 0 ? (1 - within) / dir : within / -dir;
}
