// The earth below islands, in steps: deep under their middle and shallow at their edges.
import { Color } from "three";
import { VISUAL_CONFIG } from "../level/constants";
import type { Biome } from "../level/level-def";
import type { BlockLook } from "./block-look";
import { type BoxFaces, FACE_NORMALS } from "./box-faces";
import { hash4 } from "./position-hash";
import type { Block, World } from "./world";

const STRATA: Record<Exclude<Biome, "grass">, readonly string[]> = {
  snow: ["#a08070", "#8a6a58", "#8a6a58", "#735646", "#735646", "#5e4639", "#4a372c"],
  ash: ["#4a3b38", "#3a2e2c", "#3a2e2c", "#2c2321", "#2c2321", "#1f1817"],
};
/** Embers glow in the uppermost layers below ash. */
const EMBER = new Color("#ff5a14");
const DIMMED_STRATA = ["#9a948f", "#86807b", "#736d69", "#5f5a57"];

/** The earth gets deeper up to this many blocks from an island's edge. Within this distance a chunk must know its
 * neighbours. */
const REACH = 3;
export const UNDERSIDE_CONTEXT = REACH + 1;

const mixed = new Color();

const SIDES = [0, 1, 4, 5] as const;
const TOP = 2;
const BOTTOM = 3;

export class Underside {
  private readonly enabled: boolean;
  private readonly strata: Record<Biome | "dimmed", readonly Color[]>;

  constructor(
    private readonly world: World,
    private readonly look: BlockLook,
    private readonly isDimmed: (block: Block) => boolean,
    /** How many small cubes lie along a block's edge. */
    private readonly detail: number,
  ) {
    const { undersideDepth, strata } = VISUAL_CONFIG.island;
    this.enabled = undersideDepth > 0 && world.def.decor?.underside !== false;
    const parsed = (colors: readonly string[]) => colors.map((color) => new Color(color));
    this.strata = {
      grass: parsed(strata),
      snow: parsed(STRATA.snow),
      ash: parsed(STRATA.ash),
      dimmed: parsed(DIMMED_STRATA),
    };
  }

  /** Tells whether earth hangs below the block and covers its lower face. */
  hangsBelow(block: Block): boolean {
    return (
      this.enabled &&
      this.world.isTerrain(block) &&
      this.look.isStatic(block) &&
      freeBelow(this.world, block) > 0
    );
  }

  /** Adds the earth below `cells`. `context` also holds the blocks around them, by which the distance to the edge is
   * measured. */
  addTo(faces: BoxFaces, cells: readonly Block[], context: readonly Block[]): void {
    const own = byHeight(cells.filter((block) => this.hangsBelow(block)));
    const all = byHeight(context.filter((block) => own.has(block.y) && this.hangsBelow(block)));
    for (const [y, blocks] of own) {
      const depths = new DepthMap(this.world, all.get(y)!, this.detail);
      for (const block of blocks) {
        const kind = this.isDimmed(block) ? "dimmed" : this.look.groundBiome(block);
        const strata = this.strata[kind];
        // Between rounded blocks the top of the earth can be seen.
        const bare = this.look.isRounded(block);
        depths.eachPlace(block, (_, column, row) => {
          this.addColumn(faces, depths, column, row, y - 0.5, strata, kind === "ash", bare);
        });
      }
    }
  }

  /** Adds one column of cubes, but only the faces that can be seen: free sides and the lower end. */
  private addColumn(
    faces: BoxFaces,
    depths: DepthMap,
    column: number,
    row: number,
    top: number,
    strata: readonly Color[],
    glows: boolean,
    bare: boolean,
  ): void {
    const size = 1 / this.detail;
    const x = (column + 0.5) * size - 0.5;
    const z = (row + 0.5) * size - 0.5;
    const depth = depths.at(column, row);
    let first = depth - 1;
    for (const side of SIDES) first = Math.min(first, depths.beside(column, row, side));
    for (let layer = bare ? 0 : first; layer < depth; layer++) {
      // Some cubes take the colour of the next deeper layer.
      const strayed = hash4(column, row, layer, 5) < 0.15 ? 1 : 0;
      const band = Math.floor((layer / Math.max(depth, 4)) * strata.length + strayed);
      mixed.copy(strata[Math.min(strata.length - 1, band)]);
      if (glows) mixed.lerp(EMBER, emberGlow(column, row, layer));
      for (let face = 0; face < 6; face++) {
        if (face === TOP && !(bare && layer === 0)) continue;
        if (face === BOTTOM && layer < depth - 1) continue;
        if (face !== TOP && face !== BOTTOM && depths.beside(column, row, face) > layer) continue;
        faces.add(face, x, top - (layer + 0.5) * size, z, size, size, size);
        faces.color(mixed.r, mixed.g, mixed.b);
      }
    }
  }
}

/** Tells how much a cube below ash glows, from 0 to 1. There is a little glow along every edge, and it swells and fades
 * on the way round the island. */
function emberGlow(column: number, row: number, layer: number): number {
  const swell =
    Math.sin(0.37 * column + Math.sin(0.21 * row)) + Math.sin(0.29 * row + Math.sin(0.17 * column));
  const glow = 0.12 + 0.09 * swell + 0.12 * hash4(column, row, layer, 6);
  return Math.max(0, glow - 0.12 * layer);
}

/** Counts the free cells below a block, up to the greatest depth of the earth. */
function freeBelow(world: World, { x, y, z }: Block): number {
  let free = 0;
  while (free < REACH + 1 && !world.get(x, y - free - 1, z)) free++;
  return free;
}

function byHeight(blocks: readonly Block[]): Map<number, Block[]> {
  const levels = new Map<number, Block[]>();
  for (const block of blocks) {
    const level = levels.get(block.y);
    if (level) level.push(block);
    else levels.set(block.y, [block]);
  }
  return levels;
}

/** The depth of the earth at each place below blocks of one height, counted in small cubes. */
class DepthMap {
  private readonly left: number;
  private readonly back: number;
  private readonly width: number;
  private readonly length: number;
  private readonly depths: Uint8Array;

  constructor(
    world: World,
    blocks: readonly Block[],
    private readonly detail: number,
  ) {
    let [minX, maxX, minZ, maxZ] = [Infinity, -Infinity, Infinity, -Infinity];
    for (const { x, z } of blocks) {
      minX = Math.min(minX, x);
      maxX = Math.max(maxX, x);
      minZ = Math.min(minZ, z);
      maxZ = Math.max(maxZ, z);
    }
    // One empty place all around stands for the open air.
    this.left = minX * detail - 1;
    this.back = minZ * detail - 1;
    this.width = (maxX - minX + 1) * detail + 2;
    this.length = (maxZ - minZ + 1) * detail + 2;
    this.depths = new Uint8Array(this.width * this.length);
    for (const block of blocks) {
      this.eachPlace(block, (index) => {
        this.depths[index] = REACH * detail;
      });
    }
    this.measureRim();
    for (const block of blocks) {
      const room = freeBelow(world, block) * detail;
      this.eachPlace(block, (index, column, row) => {
        const jitter = (hash4(column, block.y, row, 3) - 0.4) * 2.5;
        const wanted = Math.round(this.depths[index] * VISUAL_CONFIG.island.undersideDepth + jitter);
        this.depths[index] = Math.min(Math.max(1, wanted), room);
      });
    }
  }

  at(column: number, row: number): number {
    return this.depths[column - this.left + (row - this.back) * this.width];
  }

  beside(column: number, row: number, side: number): number {
    const normal = FACE_NORMALS[side];
    return this.at(column + normal[0], row + normal[2]);
  }

  eachPlace({ x, z }: Block, visit: (index: number, column: number, row: number) => void): void {
    const { detail } = this;
    for (let row = z * detail; row < (z + 1) * detail; row++) {
      for (let column = x * detail; column < (x + 1) * detail; column++) {
        visit(column - this.left + (row - this.back) * this.width, column, row);
      }
    }
  }

  /** Measures how many steps each place is from the nearest empty one, where a diagonal step counts as one. It goes
   * once forward and once back. */
  private measureRim(): void {
    const { width, length } = this;
    for (let row = 1; row < length - 1; row++) {
      for (let column = 1; column < width - 1; column++) this.lower(column + row * width, -1);
    }
    for (let row = length - 2; row > 0; row--) {
      for (let column = width - 2; column > 0; column--) this.lower(column + row * width, 1);
    }
  }

  /** A place is at most one step farther from the edge than the nearest of its four neighbours on this side. */
  private lower(index: number, way: 1 | -1): void {
    const { depths, width } = this;
    const row = index + way * width;
    const nearest = Math.min(depths[index + way], depths[row - 1], depths[row], depths[row + 1]);
    if (nearest + 1 < depths[index]) depths[index] = nearest + 1;
  }
}
