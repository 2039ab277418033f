// Where units can walk, see and shoot: a flat grid of cells over the level, with a search for paths. Cells are one
// unit wide and have whole numbers at their middles.
import { clamp, lengthOf } from "../../../core/maths";
import { MinHeap } from "../../../core/min-heap";
import type { EntityDef, LevelDef } from "../../../level/level-def";
import type { World } from "../../../world/world";
import type { Point, Way } from "./world";

export const CELL = { void: 0, floor: 1, water: 2, prop: 3, wall: 4 } as const;

/** The colours of cells on the map. A floor cell has the colour of its ground, if that is listed below. */
const CELL_COLORS = ["#000000", "#3e6a30", "#2a4a7a", "#1e3a20", "#2a2228"] as const;
const GROUND_COLORS: Readonly<Record<string, string>> = {
  rpg_grama: "#3e6a30",
  rpg_grama_escura: "#22402a",
  rpg_terra: "#6a5038",
  rpg_estrada: "#8a8278",
  rpg_praca: "#a89878",
  rpg_areia: "#b8a070",
  rpg_lama: "#4a4428",
  rpg_musgo: "#3a5432",
  rpg_cinza: "#4a4842",
  rpg_ruina: "#5a5866",
  rpg_ruina_musgo: "#4a5650",
  rpg_madeira: "#7a5432",
  rpg_feno: "#a08038",
};

/** The pictures of things that nobody can walk through. */
const BLOCKING_PROPS = new Set([
  "rpg_lapide",
  "rpg_cruz",
  "rpg_barril",
  "rpg_caixote",
  "rpg_fogueira",
  "rpg_placa",
  "rpg_tocha",
  "rpg_portal",
  "rpg_cerca",
]);
/** Rocks of at least this scale block the way. */
const BLOCKING_ROCK = 1.2;

/** Half the width of the widest body. */
const WIDEST = 0.3;
/** The distance between the points at which a straight walk is checked. */
const SIGHT_STEP = 0.35;
/** How many cells away a free cell is still near. */
const FARTHEST_RING = 11;
/** The gap that keeps a body which just fits into a cell from touching the next one. */
const TOUCH = 1e-3;

function blocksWay({ type, tag = "", kind, scale = 1, key = "" }: EntityDef): boolean {
  if (type !== "deco" || tag.includes(":")) return false;
  return (
    kind === "tree" ||
    (kind === "rock" && scale >= BLOCKING_ROCK) ||
    (kind === "sprite" && BLOCKING_PROPS.has(key))
  );
}

/** Estimates the length of a way over free ground. The estimate is never too long, which the search relies on. */
function distance(columns: number, rows: number): number {
  const x = Math.abs(columns);
  const z = Math.abs(rows);
  return Math.max(x, z) + 0.41 * Math.min(x, z);
}

export class WalkGrid {
  readonly x0: number;
  readonly z0: number;
  /** The numbers of columns and rows. */
  readonly W: number;
  readonly H: number;
  /** The kind of each cell, as listed in `CELL`, row by row. */
  readonly cells: Uint8Array;
  readonly colors: string[];
  /** Grows with each rebuild, so that whoever keeps a picture of the cells can tell that it is old. */
  version = 0;

  /** The floor cells on which nobody can stand. */
  private readonly props = new Set<number>();
  /** What the search has found out about each cell: the length of the way there, and the cell before it. `searched`
   * tells which search wrote this, since older results don't count. */
  private readonly costs: Float64Array;
  private readonly from: Int32Array;
  private readonly searched: Uint32Array;
  private search = 0;
  private readonly open = new MinHeap();

  constructor(
    private readonly world: World,
    { entities = [], start }: Pick<LevelDef, "entities" | "start">,
  ) {
    const { min, max } = world.bounds;
    this.x0 = min[0];
    this.z0 = min[2];
    this.W = max[0] - min[0] + 1;
    this.H = max[2] - min[2] + 1;
    const size = this.W * this.H;
    this.cells = new Uint8Array(size);
    this.colors = new Array(size).fill(CELL_COLORS[CELL.void]);
    this.costs = new Float64Array(size);
    this.from = new Int32Array(size);
    this.searched = new Uint32Array(size);
    for (const entity of entities) {
      if (blocksWay(entity)) this.props.add(this.idx(entity.pos[0], entity.pos[2]));
    }
    this.closePockets(this.idx(start.pos[0], start.pos[2]));
    this.rebuild();
  }

  /** Closes all floor to which no way leads from the level's start, such as a field inside its fence. A hero or a
   * reward that is put there could never get out. Gates count as open, since quests open them. */
  private closePockets(start: number): void {
    const { H, W } = this;
    const left = new Set<number>();
    for (let i = 0; i < W * H; i++) if (this.read(i, true) === CELL.floor) left.add(i);
    if (!left.delete(start)) return;
    const reached = [start];
    for (const cell of reached) {
      const column = cell % W;
      if (column > 0 && left.delete(cell - 1)) reached.push(cell - 1);
      if (column < W - 1 && left.delete(cell + 1)) reached.push(cell + 1);
      if (left.delete(cell - W)) reached.push(cell - W);
      if (left.delete(cell + W)) reached.push(cell + W);
    }
    for (const cell of left) this.props.add(cell);
  }

  /** Has to run after blocks of the world were hidden or shown. */
  rebuild(): void {
    for (let i = 0; i < this.cells.length; i++) {
      const cell = this.read(i);
      this.cells[i] = cell;
      const [x, z] = this.placeOf(i);
      const skin = cell === CELL.floor ? this.world.get(x, 0, z)?.skin : undefined;
      this.colors[i] = (skin !== undefined && GROUND_COLORS[skin]) || CELL_COLORS[cell];
    }
    this.version++;
  }

  private placeOf(i: number): Point {
    return [this.x0 + (i % this.W), this.z0 + Math.floor(i / this.W)];
  }

  /** Gives the kind of a cell as the world is. With `gatesOpen`, blocks that can vanish count as gone. */
  private read(i: number, gatesOpen = false): number {
    const { world } = this;
    const [x, z] = this.placeOf(i);
    for (let y = 1; y <= 3; y++) {
      const block = world.get(x, y, z);
      if (block && world.isSolid(block) && !(gatesOpen && block.group)) return CELL.wall;
    }
    const ground = world.get(x, 0, z);
    if (ground?.type === "water") return CELL.water;
    if (!ground || !world.isSolid(ground)) return CELL.void;
    return this.props.has(i) ? CELL.prop : CELL.floor;
  }

  /** Gives the index of the cell at this point, or -1 outside the grid. */
  idx(x: number, z: number): number {
    const column = Math.round(x) - this.x0;
    const row = Math.round(z) - this.z0;
    return column >= 0 && column < this.W && row >= 0 && row < this.H ? column + row * this.W : -1;
  }

  cell(x: number, z: number): number {
    const i = this.idx(x, z);
    return i < 0 ? CELL.void : this.cells[i];
  }

  walkable(x: number, z: number): boolean {
    return this.cell(x, z) === CELL.floor;
  }

  blocksShot(x: number, z: number): boolean {
    const cell = this.cell(x, z);
    return cell === CELL.wall || cell === CELL.void;
  }

  /** Answers whether a body of this half width has room here. */
  fits(x: number, z: number, half: number): boolean {
    const { H, W, cells } = this;
    const left = Math.round(x - half) - this.x0;
    const right = Math.round(x + half) - this.x0;
    const first = Math.round(z - half) - this.z0;
    const last = Math.round(z + half) - this.z0;
    if (left < 0 || right >= W || first < 0 || last >= H) return false;
    return (
      cells[left + first * W] === CELL.floor &&
      cells[right + first * W] === CELL.floor &&
      cells[left + last * W] === CELL.floor &&
      cells[right + last * W] === CELL.floor
    );
  }

  /** Answers whether the straight line between two points is free, for shots or for walking. The cells at its ends
   * don't count. All others do, even if the line only touches them: two units that saw each other past a corner
   * would shoot at that corner for ever. */
  los(x1: number, z1: number, x2: number, z2: number, shot: boolean): boolean {
    const dx = x2 - x1;
    const dz = z2 - z1;
    const right = Math.sign(dx);
    const down = Math.sign(dz);
    let column = Math.round(x1);
    let row = Math.round(z1);
    // The shares of the line at which it enters the next column and the next row.
    let nextColumn = dx === 0 ? Number.POSITIVE_INFINITY : (column + right / 2 - x1) / dx;
    let nextRow = dz === 0 ? Number.POSITIVE_INFINITY : (row + down / 2 - z1) / dz;
    let left = Math.abs(Math.round(x2) - column) + Math.abs(Math.round(z2) - row);
    while (left > 1) {
      // A line that runs through a corner enters both at once.
      const across = nextColumn <= nextRow;
      const along = nextRow <= nextColumn;
      if (across) {
        column += right;
        nextColumn += right / dx;
        left--;
      }
      if (along) {
        row += down;
        nextRow += down / dz;
        left--;
      }
      if (left === 0) return true;
      if (shot ? this.blocksShot(column, row) : !this.walkable(column, row)) return false;
    }
    return true;
  }

  /** Answers whether a body can walk straight there without touching a corner. */
  clearWay(x1: number, z1: number, x2: number, z2: number): boolean {
    const dx = x2 - x1;
    const dz = z2 - z1;
    const samples = Math.ceil(lengthOf(dx, dz) / SIGHT_STEP);
    for (let k = 1; k < samples; k++) {
      if (!this.fits(x1 + (dx * k) / samples, z1 + (dz * k) / samples, WIDEST)) return false;
    }
    return true;
  }

  /** Gives the nearest point with floor under it, or the point itself when there is no floor near. */
  nearestWalkable(x: number, z: number): Point {
    if (this.walkable(x, z)) return [x, z];
    const cx = Math.round(x);
    const cz = Math.round(z);
    let nearest: Point = [x, z];
    let least = Number.POSITIVE_INFINITY;
    for (let r = 1; r <= FARTHEST_RING && least === Number.POSITIVE_INFINITY; r++) {
      for (let dz = -r; dz <= r; dz++) {
        const step = Math.abs(dz) === r ? 1 : 2 * r;
        for (let dx = -r; dx <= r; dx += step) {
          const away = lengthOf(cx + dx - x, cz + dz - z);
          if (away >= least || !this.walkable(cx + dx, cz + dz)) continue;
          nearest = [cx + dx, cz + dz];
          least = away;
        }
      }
    }
    return nearest;
  }

  /** Gives the nearest point at which the whole body has room. A body closer to a wall could never take a step
   * again. */
  roomNear(x: number, z: number, half: number): Point {
    if (this.fits(x, z, half)) return [x, z];
    const [nearX, nearZ] = this.nearestWalkable(x, z);
    const room = Math.max(0, 0.5 - half - TOUCH);
    const cx = Math.round(nearX);
    const cz = Math.round(nearZ);
    return [clamp(x, cx - room, cx + room), clamp(z, cz - room, cz + room)];
  }

  /** Gives the points to walk along, or null when there is no way at all. For a goal that can't be reached, they lead
   * to the cell nearest to it. `limit` is the number of cells that the search may visit. */
  path(x1: number, z1: number, x2: number, z2: number, limit = 2000): Way | null {
    const start = this.idx(x1, z1);
    let goal = this.idx(x2, z2);
    if (start < 0 || goal < 0) return null;
    if (this.cells[goal] !== CELL.floor) {
      goal = this.idx(...this.nearestWalkable(x2, z2));
      if (goal < 0 || this.cells[goal] !== CELL.floor) return null;
    }
    if (start === goal) return [[x2, z2]];
    const end = this.explore(start, goal, limit);
    const points: Way = [];
    for (let i = end; i !== start; i = this.from[i]) {
      points.push([this.x0 + (i % this.W), this.z0 + Math.floor(i / this.W)]);
    }
    points.reverse();
    if (end === goal) points[points.length - 1] = [x2, z2];
    return this.straighten(x1, z1, points);
  }

  /** Searches for the shortest way from the start. Gives the goal, or else the cell that came nearest to it. */
  private explore(start: number, goal: number, limit: number): number {
    const { W, H, cells, costs, from, open, searched } = this;
    const search = ++this.search;
    const goalColumn = goal % W;
    const goalRow = Math.floor(goal / W);
    let best = start;
    let bestLeft = distance(goalColumn - (start % W), goalRow - Math.floor(start / W));
    costs[start] = 0;
    searched[start] = search;
    open.clear();
    open.push(start, 0);
    for (let looked = 0; open.size > 0 && looked < limit; looked++) {
      const cell = open.pop()!;
      if (cell === goal) return goal;
      const column = cell % W;
      const row = Math.floor(cell / W);
      for (let dz = -1; dz <= 1; dz++) {
        for (let dx = -1; dx <= 1; dx++) {
          const nextColumn = column + dx;
          const nextRow = row + dz;
          if ((dx === 0 && dz === 0) || nextColumn < 0 || nextColumn >= W || nextRow < 0 || nextRow >= H)
            continue;
          const next = cell + dx + dz * W;
          if (cells[next] !== CELL.floor) continue;
          const diagonal = dx !== 0 && dz !== 0;
          // A diagonal step needs free cells on both sides, or the body would get stuck at a corner.
          if (diagonal && (cells[cell + dx] !== CELL.floor || cells[cell + dz * W] !== CELL.floor)) continue;
          const cost = costs[cell] + (diagonal ? Math.SQRT2 : 1);
          if (searched[next] === search && cost >= costs[next]) continue;
          searched[next] = search;
          costs[next] = cost;
          from[next] = cell;
          const left = distance(goalColumn - nextColumn, goalRow - nextRow);
          open.push(next, cost + left);
          if (left < bestLeft) {
            bestLeft = left;
            best = next;
          }
        }
      }
    }
    return best;
  }

  /** Leaves out the points that a straight walk makes needless. */
  private straighten(x: number, z: number, points: Way): Way | null {
    const kept: Way = [];
    let [fromX, fromZ] = [x, z];
    points.forEach((point, i) => {
      const next = points[i + 1];
      if (next && this.clearWay(fromX, fromZ, next[0], next[1])) return;
      kept.push(point);
      [fromX, fromZ] = point;
    });
    return kept.length > 0 ? kept : null;
  }
}
