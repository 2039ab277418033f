// Dresses the market: windows with flowers on its houses, strings of flags and lamps across its streets, and goods along
// its walls. None of it stops anybody, so it is above the heads or close to a wall.
import { Group, type Mesh, MeshBasicMaterial } from "three";
import { anyOf, makeRng, type Rng } from "../../../core/random";
import { SIDES } from "../../../world/views";
import { mergedVoxelMaterial, VoxelBatch } from "../../../world/voxels";
import type { StrikeArena } from "../rules/arena";
import { FLOOR_Y } from "../rules/arena-things";

type Size = readonly [number, number, number];

/** Least number of cells between two strings, and that between two windows. */
const STRING_STEP = 5;
const WINDOW_STEP = 3;
/** Width of a street with a string, in cells. */
const STREET = { least: 3, most: 11 };
const STRING_HEIGHT = 4;
const SAG = 0.55;
const FLAG_GAP = 0.5;
/** Every so many flags a lamp hangs in place of one. */
const LAMP_EVERY = 5;
const FLAGS = ["#ff5a4d", "#fff3d6", "#ffc93c", "#3f8fe0", "#4fbf5b"];
const CORD = "#5a3a2a";
const LAMP = { cap: "#5a3a2a", light: "#ffd77a" };
const SHUTTERS = ["#2f8f7f", "#3f74c0", "#c8503c", "#e0a030"];
const PETALS = ["#ff6fae", "#ffd84a", "#ffffff", "#ff7a3c"];
/** Only these blocks are walls of houses. */
const WALLS = new Set(["wood", "brick", "stone"]);
/** The lowest storey above the heads. */
const UPSTAIRS = 3;
/** Share of the cells along a wall with something to buy. */
const GOODS_CHANCE = 0.3;
const GOODS = [addPot, addBasket, addBarrel, addCheeses];
const FRUIT = ["#e8402c", "#ff9a2c", "#8fc93a", "#ffd23f"];
const WOOD = "#8a5632";
const LEAF = "#4fa83f";

/** Whether a block with this picture is part of a roof. */
export function isRoof(skin: string | undefined): boolean {
  return skin?.startsWith("rf_telha") ?? false;
}

/** One side of a cell with a wall. The cell before it lies in direction `dx`, `dz`. */
interface Face {
  readonly x: number;
  readonly z: number;
  readonly dx: number;
  readonly dz: number;
}

/** Adds a box before a wall. Its middle is so far along the wall, upwards and out of it. */
type Put = (along: number, up: number, out: number, size: Size, color: string) => void;

export class MarketDressing {
  readonly root = new Group();
  private readonly lamps = new VoxelBatch();
  private readonly things = new VoxelBatch();
  private readonly glow = new MeshBasicMaterial({ vertexColors: true });

  constructor(private readonly arena: StrikeArena) {
    const rng = makeRng(57);
    this.hangStrings();
    this.dressWalls(rng);
    this.root.add(this.things.buildCulled(mergedVoxelMaterial), this.lamps.buildCulled(this.glow, false));
  }

  dispose(): void {
    for (const mesh of this.root.children) (mesh as Mesh).geometry.dispose();
    this.glow.dispose();
  }

  // Strings.

  private hangStrings(): void {
    const { depth, minX, minZ, width } = this.arena;
    for (let z = minZ; z < minZ + depth; z++) if (this.hangAcross(minX, z, width, true)) z += STRING_STEP;
    for (let x = minX; x < minX + width; x++) if (this.hangAcross(x, minZ, depth, false)) x += STRING_STEP;
  }

  /** Hangs a string wherever this line of cells crosses a street, from one wall or awning to the next. Returns whether
   * it does. */
  private hangAcross(x: number, z: number, length: number, alongX: boolean): boolean {
    let hangs = false;
    let from = Number.NEGATIVE_INFINITY;
    for (let i = 0; i < length; i++) {
      const [cx, cz] = alongX ? [x + i, z] : [x, z + i];
      const holds = this.isWall(cx, STRING_HEIGHT, cz);
      const gap = i - from - 1;
      if (holds && gap >= STREET.least && gap <= STREET.most) {
        hangs = true;
        this.hang(alongX ? x + from + 0.5 : x, alongX ? z : z + from + 0.5, gap, alongX);
      }
      if (holds) from = i;
      else if (this.arena.solid(cx, UPSTAIRS, cz)) from = Number.NEGATIVE_INFINITY;
    }
    return hangs;
  }

  private hang(x: number, z: number, length: number, alongX: boolean): void {
    const count = Math.round(length / FLAG_GAP);
    const put = (batch: VoxelBatch, at: number, up: number, [w, h, d]: Size, color: string) =>
      batch.add(
        alongX ? x + at : x,
        STRING_HEIGHT + up,
        alongX ? z : z + at,
        alongX ? [w, h, d] : [d, h, w],
        color,
      );
    for (let i = 0; i < count; i++) {
      const at = ((i + 0.5) * length) / count;
      const share = (2 * at) / length - 1;
      const up = SAG * (share * share - 1);
      put(this.things, at, up, [FLAG_GAP + 0.06, 0.05, 0.05], CORD);
      if (i % LAMP_EVERY === 2) {
        put(this.things, at, up - 0.08, [0.14, 0.1, 0.14], LAMP.cap);
        put(this.lamps, at, up - 0.23, [0.22, 0.22, 0.22], LAMP.light);
        continue;
      }
      const color = FLAGS[i % FLAGS.length];
      for (let part = 0; part < 3; part++)
        put(this.things, at, up - 0.08 - 0.12 * part, [0.36 - 0.12 * part, 0.12, 0.04], color);
    }
  }

  // Walls.

  private dressWalls(rng: Rng): void {
    const { arena } = this;
    const { depth, minX, minZ, width } = arena;
    for (let z = minZ; z < minZ + depth; z++) {
      for (let x = minX; x < minX + width; x++) {
        const storey = this.topStorey(x, z);
        if (storey === 0) continue;
        for (const [dx, dz] of SIDES) {
          const face = { x, z, dx, dz };
          if (arena.walkable(x + dx, z + dz) && rng() < GOODS_CHANCE)
            anyOf(GOODS, rng)(this.putter(face, FLOOR_Y), rng);
          if (storey < UPSTAIRS || (dx === 0 ? x : z) % WINDOW_STEP !== 0 || !this.hasRoom(face, storey))
            continue;
          addWindow(this.putter(face, storey), rng);
        }
      }
    }
  }

  /** The height of the highest wall on this cell, below the roof. */
  private topStorey(x: number, z: number): number {
    let y = 0;
    while (this.isWall(x, y + 1, z)) y++;
    return y;
  }

  private isWall(x: number, y: number, z: number): boolean {
    const block = this.arena.world.get(x, y, z);
    return block !== undefined && WALLS.has(block.type) && !isRoof(block.skin);
  }

  /** Whether a window fits here: it needs a wall that is wide enough, and free air before it. */
  private hasRoom({ dx, dz, x, z }: Face, y: number): boolean {
    for (let step = -1; step <= 1; step++) {
      const [wx, wz] = [x + step * dz, z + step * dx];
      if (!this.isWall(wx, y, wz) || this.arena.solid(wx + dx, y, wz + dz)) return false;
    }
    return true;
  }

  private putter({ dx, dz, x, z }: Face, y: number): Put {
    return (along, up, out, [w, h, d], color) => {
      const far = 0.5 + out;
      const size: Size = dx === 0 ? [w, h, d] : [d, h, w];
      this.things.add(x + dx * far + dz * along, y + up, z + dz * far + dx * along, size, color);
    };
  }
}

function addWindow(put: Put, rng: Rng): void {
  const shutter = anyOf(SHUTTERS, rng);
  put(0, 0.06, 0.02, [0.68, 0.78, 0.08], "#fff3d6");
  put(0, 0.06, 0.04, [0.52, 0.62, 0.08], "#33507a");
  put(-0.1, 0.16, 0.05, [0.14, 0.3, 0.08], "#7fb4e0");
  put(0, 0.06, 0.06, [0.06, 0.62, 0.08], "#fff3d6");
  for (const side of [-0.46, 0.46]) put(side, 0.06, 0.03, [0.22, 0.78, 0.1], shutter);
  put(0, -0.42, 0.14, [0.84, 0.16, 0.28], WOOD);
  put(0, -0.3, 0.14, [0.78, 0.1, 0.22], LEAF);
  for (let i = 0; i < 5; i++)
    put(0.17 * (i - 2), -0.2 + 0.06 * (i % 2), 0.12 + 0.06 * (i % 2), [0.13, 0.13, 0.13], anyOf(PETALS, rng));
}

function addPot(put: Put, rng: Rng): void {
  put(0, 0.13, 0.17, [0.3, 0.26, 0.3], "#c8643c");
  put(0, 0.26, 0.17, [0.36, 0.06, 0.34], "#e07f50");
  put(0, 0.38, 0.17, [0.4, 0.2, 0.32], LEAF);
  for (const [along, up, out] of [
    [-0.12, 0.5, 0.12],
    [0.1, 0.52, 0.2],
    [0, 0.44, 0.32],
  ])
    put(along, up, out, [0.14, 0.14, 0.14], anyOf(PETALS, rng));
}

function addBasket(put: Put, rng: Rng): void {
  put(0, 0.12, 0.18, [0.66, 0.24, 0.34], WOOD);
  put(0, 0.22, 0.18, [0.7, 0.06, 0.36], "#b5793f");
  const fruit = anyOf(FRUIT, rng);
  for (let i = 0; i < 6; i++) put(0.2 * ((i % 3) - 1), 0.3, i < 3 ? 0.1 : 0.26, [0.16, 0.14, 0.14], fruit);
}

function addBarrel(put: Put): void {
  put(0, 0.3, 0.19, [0.38, 0.6, 0.3], WOOD);
  put(0, 0.3, 0.19, [0.44, 0.4, 0.36], "#a5693a");
  for (const up of [0.14, 0.46]) put(0, up, 0.19, [0.46, 0.06, 0.38], "#4a4450");
}

function addCheeses(put: Put): void {
  put(0, 0.1, 0.19, [0.5, 0.2, 0.36], "#f2b632");
  put(0, 0.21, 0.19, [0.46, 0.03, 0.32], "#ffe07a");
  put(0.05, 0.31, 0.18, [0.38, 0.17, 0.32], "#d8432f");
  put(0.05, 0.41, 0.18, [0.34, 0.03, 0.28], "#ff7a5c");
}
