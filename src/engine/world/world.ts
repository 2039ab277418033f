// The blocks of one level. They tell what is solid, what hurts and where the floor is. These questions are asked many
// times in each step, so answering them makes no garbage. Places outside the level and between whole numbers have no
// block.
import type { BlockEntry, LevelDef, Vec3 } from "../level/level-def";
import { COLLIDE_EPSILON, cellOf, viewDepth, viewU } from "./views";

export interface Block {
  readonly x: number;
  readonly y: number;
  readonly z: number;
  readonly type: string;
  readonly color?: string;
  readonly group?: string;
  /** A hidden block is not drawn, isn't solid and doesn't hurt. */
  hidden: boolean;
  skin?: string;
}

export interface ColorState {
  /** The colour that is switched on. */
  activeColor: string | null;
}

interface Bounds {
  readonly min: Vec3;
  readonly max: Vec3;
}

const EMPTY_COLUMN: readonly Block[] = [];

/** A level can't have more blocks than this. A mistyped corner could otherwise freeze the page. */
const MOST_CELLS = 1_000_000;

const PASSABLE = new Set(["spikes", "fire", "water"]);
const TERRAIN = new Set(["grass", "snow", "ash", "stone"]);
const UNCOVERING = new Set(["spikes", "fire", "water", "color", "gate"]);

function isHazard(block: Block): boolean {
  return !block.hidden && (block.type === "spikes" || block.type === "fire");
}

export class World {
  /** All blocks, in the order in which the level first filled their cells. */
  readonly blocks: readonly Block[];
  /** The box around all blocks, hidden ones too. An empty world has zeros. */
  readonly bounds: Bounds;
  readonly state: ColorState = { activeColor: null };

  private readonly cells = new Map<number, Block>();
  /** The box around all entries of the level, also those of air. The keys of the cells are counted from its corner. */
  private readonly frame: Bounds;
  private readonly width: number;
  private readonly length: number;
  /** The columns of each side view. They are built when a view is first asked for, since a level seen from above
   * never needs them. */
  private readonly columns: (Map<number, Block[]> | undefined)[] = [];

  constructor(readonly def: LevelDef) {
    const boxes = readBoxes(def);
    this.frame = computeBounds(boxes.flatMap((box) => (box ? [box.min, box.max] : [])));
    this.width = this.frame.max[0] - this.frame.min[0] + 1;
    this.length = this.frame.max[2] - this.frame.min[2] + 1;
    def.blocks.forEach((entry, i) => {
      const box = boxes[i];
      if (box) this.fill(entry, box);
    });
    this.blocks = [...this.cells.values()];
    this.bounds = computeBounds(this.blocks.map((block): Vec3 => [block.x, block.y, block.z]));
  }

  get(x: number, y: number, z: number): Block | undefined {
    const block = this.cells.get(this.key(x, y, z));
    // A place outside the level or between whole numbers can have the key of another cell.
    return block && block.x === x && block.y === y && block.z === z ? block : undefined;
  }

  /** Tells whether a block is solid. A colour block is solid while its colour is switched on, and a gate while it is
   * not. */
  isSolid(block: Block, state: ColorState = this.state): boolean {
    if (block.hidden) return false;
    if (block.type === "color") return block.color !== undefined && block.color === state.activeColor;
    if (block.type === "gate") return block.color === undefined || block.color !== state.activeColor;
    return !PASSABLE.has(block.type);
  }

  /** Gives the blocks that lie behind each other at one place of a side view, the front one first. */
  column(u: number, y: number, view: number): readonly Block[] {
    this.columns[view] ??= this.buildColumns(view);
    const column = this.columns[view].get(this.columnKey(u, y, view));
    const first = column?.[0];
    return first && first.y === y && viewU(first.x, first.z, view) === u ? column : EMPTY_COLUMN;
  }

  solidAt(u: number, y: number, view: number, state: ColorState = this.state): boolean {
    const column = this.column(u, y, view);
    for (let i = 0; i < column.length; i++) if (this.isSolid(column[i], state)) return true;
    return false;
  }

  frontSolid(u: number, y: number, view: number): Block | null {
    const column = this.column(u, y, view);
    for (let i = 0; i < column.length; i++) if (this.isSolid(column[i])) return column[i];
    return null;
  }

  hasSolid(u: number, y: number, view: number, test: (block: Block) => boolean): boolean {
    const column = this.column(u, y, view);
    for (let i = 0; i < column.length; i++) if (this.isSolid(column[i]) && test(column[i])) return true;
    return false;
  }

  /** Tells whether spikes or fire hurt at this place of a side view. A solid block in front or behind protects from
   * them. */
  hazardAt(u: number, y: number, view: number): boolean {
    if (this.solidAt(u, y, view)) return false;
    const column = this.column(u, y, view);
    for (let i = 0; i < column.length; i++) if (isHazard(column[i])) return true;
    return false;
  }

  /** Tells whether a box with these half sizes overlaps something solid. */
  boxSolid(
    u: number,
    y: number,
    hw: number,
    hh: number,
    view: number,
    state: ColorState = this.state,
  ): boolean {
    const lastU = cellOf(u + hw - COLLIDE_EPSILON);
    const lastY = cellOf(y + hh - COLLIDE_EPSILON);
    for (let cu = cellOf(u - hw + COLLIDE_EPSILON); cu <= lastU; cu++) {
      for (let cy = cellOf(y - hh + COLLIDE_EPSILON); cy <= lastY; cy++) {
        if (this.solidAt(cu, cy, view, state)) return true;
      }
    }
    return false;
  }

  /** Tells whether a body with these half sizes is hurt by spikes or fire. Only its feet and lower half can be hurt,
   * and brushing past doesn't count. */
  boxHazard(u: number, y: number, hw: number, hh: number, view: number): boolean {
    const lastU = cellOf(u + hw - 0.12);
    const lastY = cellOf(y + hh - 0.45);
    for (let cu = cellOf(u - hw + 0.12); cu <= lastU; cu++) {
      for (let cy = cellOf(y - hh + 0.05); cy <= lastY; cy++) {
        if (this.hazardAt(cu, cy, view)) return true;
      }
    }
    return false;
  }

  solid3(x: number, y: number, z: number, state: ColorState = this.state): boolean {
    const block = this.get(x, y, z);
    return block !== undefined && this.isSolid(block, state);
  }

  solidPoint(x: number, y: number, z: number): boolean {
    return this.solid3(cellOf(x), cellOf(y), cellOf(z));
  }

  /** Tells whether a solid block is closer to the point than `r`. */
  sphereSolid(x: number, y: number, z: number, r: number, state: ColorState = this.state): boolean {
    for (let i = cellOf(x - r); i <= cellOf(x + r); i++) {
      for (let j = cellOf(y - r); j <= cellOf(y + r); j++) {
        for (let k = cellOf(z - r); k <= cellOf(z + r); k++) {
          if (!this.solid3(i, j, k, state)) continue;
          const dx = Math.max(Math.abs(x - i) - 0.5, 0);
          const dy = Math.max(Math.abs(y - j) - 0.5, 0);
          const dz = Math.max(Math.abs(z - k) - 0.5, 0);
          if (dx * dx + dy * dy + dz * dz < r * r) return true;
        }
      }
    }
    return false;
  }

  /** Gives the height of the first solid top at or below `fromY`, or null if there is none. */
  floorBelow(x: number, z: number, fromY: number): number | null {
    for (let y = Math.min(Math.floor(fromY), this.bounds.max[1]); y >= this.bounds.min[1]; y--) {
      if (this.solid3(x, y, z)) return y + 0.5;
    }
    return null;
  }

  hazard3(x: number, y: number, z: number): boolean {
    const block = this.get(x, y, z);
    return block !== undefined && isHazard(block);
  }

  /** Gives the distance to the first solid point in the direction `d`, which has length 1. It is at most `max`. */
  raycast(
    ox: number,
    oy: number,
    oz: number,
    dx: number,
    dy: number,
    dz: number,
    max: number,
    step = 0.1,
  ): number {
    for (let i = 0; i * step < max; i++) {
      const reach = i * step;
      if (this.solidPoint(ox + dx * reach, oy + dy * reach, oz + dz * reach)) return reach;
    }
    return max;
  }

  /** Puts out the fire of a cell. Gives false if there was none. */
  extinguish(x: number, y: number, z: number): boolean {
    const block = this.get(x, y, z);
    if (block?.type !== "fire" || block.hidden) return false;
    block.hidden = true;
    return true;
  }

  /** Shows or hides a group of blocks, and gives the blocks that changed. */
  setGroupHidden(group: string, hidden: boolean): Block[] {
    const changed = this.blocks.filter((block) => block.group === group && block.hidden !== hidden);
    for (const block of changed) block.hidden = hidden;
    return changed;
  }

  /** Tells whether the group is hidden. Null means that it has no blocks, or that only some of them are hidden. */
  groupHidden(group: string): boolean | null {
    const has = (hidden: boolean) =>
      this.blocks.some((block) => block.group === group && block.hidden === hidden);
    return has(true) === has(false) ? null : has(true);
  }

  isTerrain(block: Block | undefined): boolean {
    return block !== undefined && TERRAIN.has(block.type);
  }

  /** Tells whether another block lies on this one and keeps grass from growing. */
  hasNeighborAbove(block: Block): boolean {
    const above = this.get(block.x, block.y + 1, block.z);
    return above !== undefined && !UNCOVERING.has(above.type);
  }

  private fill(entry: BlockEntry, { min, max }: Bounds): void {
    const { type } = entry;
    const hidden = Boolean(entry.hidden);
    // Level files may write null for nothing.
    const color = entry.color ?? undefined;
    const group = entry.group ?? undefined;
    const skin = entry.skin ?? undefined;
    if (!color && (type === "color" || type === "gate"))
      console.warn("[level] bloco colorido sem cor", entry);
    for (let x = min[0]; x <= max[0]; x++) {
      for (let y = min[1]; y <= max[1]; y++) {
        for (let z = min[2]; z <= max[2]; z++) {
          const key = this.key(x, y, z);
          if (type === "air") this.cells.delete(key);
          else this.cells.set(key, { x, y, z, type, color, group, hidden, skin });
        }
      }
    }
  }

  /** Gives a cell's place in the level as one whole number. */
  private key(x: number, y: number, z: number): number {
    const { min } = this.frame;
    return x - min[0] + this.width * (z - min[2] + this.length * (y - min[1]));
  }

  private columnKey(u: number, y: number, view: number): number {
    const span = this.width + this.length;
    const { min, max } = this.frame;
    const firstU = Math.min(viewU(min[0], min[2], view), viewU(max[0], max[2], view));
    return u - firstU + span * (y - min[1]);
  }

  private buildColumns(view: number): Map<number, Block[]> {
    const columns = new Map<number, Block[]>();
    for (const block of this.blocks) {
      const key = this.columnKey(viewU(block.x, block.z, view), block.y, view);
      const column = columns.get(key);
      if (column) column.push(block);
      else columns.set(key, [block]);
    }
    for (const column of columns.values()) {
      column.sort((a, b) => viewDepth(b.x, b.z, view) - viewDepth(a.x, a.z, view));
    }
    return columns;
  }
}

/** Gives the box of cells that each entry fills, or null for an entry that can't be filled. */
function readBoxes({ id, blocks }: LevelDef): (Bounds | null)[] {
  let room = MOST_CELLS;
  return blocks.map((entry) => {
    const first = entry.at ?? entry.from;
    const second = entry.at ?? entry.to ?? entry.from;
    if (!first || !second) {
      console.warn("[level] bloco sem posição", entry);
      return null;
    }
    const box = computeBounds([first, second]);
    const cells = cellsIn(box);
    if (cells > room) {
      console.warn(`[level] ${id}: caixa de blocos grande demais`, entry);
      return null;
    }
    room -= cells;
    return box;
  });
}

function cellsIn({ min, max }: Bounds): number {
  return (max[0] - min[0] + 1) * (max[1] - min[1] + 1) * (max[2] - min[2] + 1);
}

function computeBounds(points: readonly Vec3[]): Bounds {
  const min: Vec3 = [...(points[0] ?? [0, 0, 0])];
  const max: Vec3 = [...min];
  for (const point of points) {
    for (let axis = 0; axis < 3; axis++) {
      min[axis] = Math.min(min[axis], point[axis]);
      max[axis] = Math.max(max[axis], point[axis]);
    }
  }
  return { min, max };
}
