// Finds ways through the arena. They lead from cell to cell and keep away from walls. Where one can see ahead, they
// are straightened.
import { lengthOf } from "../../../core/maths";
import { MinHeap } from "../../../core/min-heap";
import type { Vec3 } from "../../../level/level-def";
import { FLOOR_Y } from "./arena-things";

interface Floor {
  readonly minX: number;
  readonly minZ: number;
  readonly width: number;
  readonly depth: number;
  cell(x: number, z: number): number;
  walkable(x: number, z: number): boolean;
  nearWall(x: number, z: number): boolean;
}

const DIAGONAL = Math.SQRT2;
const BESIDE_WALL = 0.4;
const MOST_ROUNDS = 20_000;
const FARTHEST_RING = 7;
/** Half the width that must be free along a straight part of a way. */
const ROOM = 0.35;
const SAMPLE = 0.25;

function distance(dx: number, dz: number): number {
  const [x, z] = [Math.abs(dx), Math.abs(dz)];
  return Math.max(x, z) + (DIAGONAL - 1) * Math.min(x, z);
}

export class ArenaWays {
  private readonly costs: Float64Array;
  private readonly parents: Int32Array;
  /** For each cell, the number of the last search that has seen it, and of the last one that has finished it. */
  private readonly seen: Uint32Array;
  private readonly closed: Uint32Array;
  private readonly open = new MinHeap();
  private search = 0;

  constructor(private readonly floor: Floor) {
    const size = floor.width * floor.depth;
    this.costs = new Float64Array(size);
    this.parents = new Int32Array(size);
    this.seen = new Uint32Array(size);
    this.closed = new Uint32Array(size);
  }

  /** The points of a way. Empty when there is no way, or none is needed. */
  path(from: Readonly<Vec3>, to: Readonly<Vec3>): Vec3[] {
    const { floor } = this;
    const start = floor.cell(Math.round(from[0]), Math.round(from[2]));
    const goal = this.nearestWalkable(Math.round(to[0]), Math.round(to[2]));
    if (start < 0 || goal < 0 || start === goal || !this.explore(start, goal)) return [];
    const points: Vec3[] = [];
    for (let cell = goal; cell !== start; cell = this.parents[cell]) {
      const column = cell % floor.width;
      points.push([floor.minX + column, FLOOR_Y, floor.minZ + (cell - column) / floor.width]);
    }
    return this.smooth(from, points.reverse());
  }

  /** The number of the cell, or of the nearest free one round it; -1 when there is none. */
  private nearestWalkable(x: number, z: number): number {
    const { floor } = this;
    if (floor.walkable(x, z)) return floor.cell(x, z);
    for (let ring = 1; ring <= FARTHEST_RING; ring++) {
      for (let dz = -ring; dz <= ring; dz++) {
        const step = Math.abs(dz) === ring ? 1 : 2 * ring;
        for (let dx = -ring; dx <= ring; dx += step) {
          if (floor.walkable(x + dx, z + dz)) return floor.cell(x + dx, z + dz);
        }
      }
    }
    return -1;
  }

  private explore(start: number, goal: number): boolean {
    const { closed, costs, floor, open, parents, seen } = this;
    const { minX, minZ, width } = floor;
    const search = ++this.search;
    const goalColumn = goal % width;
    const goalRow = Math.floor(goal / width);
    open.clear();
    open.push(start, 0);
    costs[start] = 0;
    seen[start] = search;
    for (let round = 0; open.size > 0 && round < MOST_ROUNDS; round++) {
      const cell = open.pop()!;
      if (cell === goal) return true;
      if (closed[cell] === search) continue;
      closed[cell] = search;
      const column = cell % width;
      const row = (cell - column) / width;
      const [x, z] = [minX + column, minZ + row];
      for (let dz = -1; dz <= 1; dz++) {
        for (let dx = -1; dx <= 1; dx++) {
          if ((dx === 0 && dz === 0) || !floor.walkable(x + dx, z + dz)) continue;
          const next = cell + dz * width + dx;
          if (closed[next] === search) continue;
          const diagonal = dx !== 0 && dz !== 0;
          // A diagonal step needs both cells beside it free.
          if (diagonal && !(floor.walkable(x + dx, z) && floor.walkable(x, z + dz))) continue;
          const wall = floor.nearWall(x + dx, z + dz) ? BESIDE_WALL : 0;
          const cost = costs[cell] + (diagonal ? DIAGONAL : 1) + wall;
          if (seen[next] === search && cost >= costs[next]) continue;
          seen[next] = search;
          costs[next] = cost;
          parents[next] = cell;
          open.push(next, cost + distance(goalColumn - column - dx, goalRow - row - dz));
        }
      }
    }
    return false;
  }

  /** Leaves out points of a way wherever a later one can be reached in a straight line. */
  private smooth(from: Readonly<Vec3>, points: Vec3[]): Vec3[] {
    if (points.length < 3) return points;
    const kept: Vec3[] = [];
    let at = from;
    for (let next = 0; next < points.length; next++) {
      let farthest = points.length - 1;
      while (farthest > next && !this.clearLine(at, points[farthest])) farthest--;
      next = farthest;
      at = points[next];
      kept.push(points[next]);
    }
    return kept;
  }

  private clearLine(a: Readonly<Vec3>, b: Readonly<Vec3>): boolean {
    const [dx, dz] = [b[0] - a[0], b[2] - a[2]];
    const samples = Math.ceil(lengthOf(dx, dz) / SAMPLE);
    for (let i = 0; i <= samples; i++) {
      const share = samples === 0 ? 0 : i / samples;
      if (!this.roomAt(a[0] + dx * share, a[2] + dz * share)) return false;
    }
    return true;
  }

  private roomAt(x: number, z: number): boolean {
    const { floor } = this;
    const x0 = Math.round(x - ROOM);
    const x1 = Math.round(x + ROOM);
    const z0 = Math.round(z - ROOM);
    const z1 = Math.round(z + ROOM);
    return (
      floor.walkable(x0, z0) && floor.walkable(x1, z0) && floor.walkable(x0, z1) && floor.walkable(x1, z1)
    );
  }
}
