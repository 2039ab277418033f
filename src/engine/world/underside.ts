// The stepped mass that hangs below islands, deep in their middle and shallow at the rim.
import { Color } from "three";
import { VISUAL_CONFIG } from "../level/constants";
import type { Biome } from "../level/level-def";
import type { BlockLook } from "./block-look";
import { type BoxFaces, FACE_NORMALS } from "./box-faces";
import { hash4 } from "./position-hash";
import type { Block, World } from "./world";

const STRATA: Record<Exclude<Biome, "grass">, readonly string[]> = {
  snow: ["#a08070", "#8a6a58", "#8a6a58", "#735646", "#735646", "#5e4639", "#4a372c"],
  // One layer glows near the bottom.
  ash: ["#4a3b38", "#3a2e2c", "#3a2e2c", "#2c2321", "#2c2321", "#ff5a14", "#1f1817"],
};
const DIMMED_STRATA = ["#9a948f", "#86807b", "#736d69", "#5f5a57"];

/** Blocks from the rim at which the depth no longer grows: so far a chunk must know its neighbours. */
const REACH = 3;
export const UNDERSIDE_CONTEXT = REACH + 1;
const SIDES = [0, 1, 4, 5] as const;
const TOP = 2;
const BOTTOM = 3;

/** Adds what hangs below `cells`. The islands are measured over `context`, which holds the neighbours too. */
export function addUnderside(
  faces: BoxFaces,
  world: World,
  look: BlockLook,
  dim: (block: Block) => boolean,
  cells: readonly Block[],
  context: readonly Block[],
  /** Voxels along a block's edge. */
  detail: number,
): void {
  const own = byHeight(cells.filter((block) => hasUnderside(world, look, block)));
  if (!own.size) return;
  const all = byHeight(context.filter((block) => own.has(block.y) && hasUnderside(world, look, block)));
  for (const [y, blocks] of own) {
    const depths = new DepthMap(world, all.get(y)!, y, detail);
    for (const block of blocks) {
      const biome = look.groundBiome(block);
      const strata = biome === "grass" ? VISUAL_CONFIG.island.strata : STRATA[biome];
      addColumns(faces, depths, block, dim(block) ? DIMMED_STRATA : strata, detail, look.isRounded(block));
    }
  }
}

/** Something hangs below the block and covers its lower face. */
export function hasUnderside(world: World, look: BlockLook, block: Block): boolean {
  if (VISUAL_CONFIG.island.undersideDepth <= 0 || world.def.decor?.underside === false) return false;
  return world.isTerrain(block) && look.isStatic(block) && freeBelow(world, block) > 0;
}

/** Free cells below a block, as far as the mass could reach. */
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

const color = new Color();

/** Only what shows: sides that stand free of the neighbours, the lower ends, and what round corners bare. */
function addColumns(
  faces: BoxFaces,
  depths: DepthMap,
  { x, y, z }: Block,
  strata: readonly string[],
  detail: number,
  bare: boolean,
): void {
  const size = 1 / detail;
  for (let i = 0; i < detail; i++) {
    for (let j = 0; j < detail; j++) {
      const column = x * detail + i;
      const row = z * detail + j;
      const depth = depths.at(column, row);
      const cx = x + (i - (detail - 1) / 2) * size;
      const cz = z + (j - (detail - 1) / 2) * size;
      for (let layer = 0; layer < depth; layer++) {
        const cy = y - 0.5 - (layer + 0.5) * size;
        // Some voxels take the next deeper colour.
        const strayed = hash4(column, row, layer, 5) < 0.15 ? 1 : 0;
        const band = Math.floor((layer / Math.max(depth, 4)) * strata.length + strayed);
        color.set(strata[Math.min(strata.length - 1, band)]!);
        for (const side of SIDES) {
          const [dx, , dz] = FACE_NORMALS[side]!;
          if (depths.at(column + dx, row + dz) > layer) continue;
          faces.add(side, cx, cy, cz, size, size, size);
          faces.color(color.r, color.g, color.b);
        }
        for (const end of [TOP, BOTTOM]) {
          if (end === TOP ? layer > 0 || !bare : layer < depth - 1) continue;
          faces.add(end, cx, cy, cz, size, size, size);
          faces.color(color.r, color.g, color.b);
        }
      }
    }
  }
}

/** How many voxels hang below each place of one height. */
class DepthMap {
  private readonly left: number;
  private readonly back: number;
  private readonly width: number;
  private readonly length: number;
  private readonly depths: Uint8Array;

  constructor(world: World, blocks: readonly Block[], y: number, detail: number) {
    const reach = REACH * detail;
    let [minX, maxX, minZ, maxZ] = [Infinity, -Infinity, Infinity, -Infinity];
    for (const { x, z } of blocks) {
      minX = Math.min(minX, x);
      maxX = Math.max(maxX, x);
      minZ = Math.min(minZ, z);
      maxZ = Math.max(maxZ, z);
    }
    this.left = minX * detail - 1;
    this.back = minZ * detail - 1;
    this.width = (maxX - minX + 1) * detail + 2;
    this.length = (maxZ - minZ + 1) * detail + 2;
    this.depths = new Uint8Array(this.width * this.length);
    this.eachPlace(blocks, detail, (index) => {
      this.depths[index] = reach;
    });
    this.measureRim();
    this.eachPlace(blocks, detail, (index, column, row, block) => {
      const jitter = (hash4(column, y, row, 3) - 0.4) * 2.5;
      const wanted = Math.round(this.depths[index]! * VISUAL_CONFIG.island.undersideDepth + jitter);
      this.depths[index] = Math.min(Math.max(1, wanted), freeBelow(world, block) * detail);
    });
  }

  at(column: number, row: number): number {
    return this.depths[column - this.left + (row - this.back) * this.width]!;
  }

  private eachPlace(
    blocks: readonly Block[],
    detail: number,
    visit: (index: number, column: number, row: number, block: Block) => void,
  ): void {
    for (const block of blocks) {
      for (let j = 0; j < detail; j++) {
        for (let i = 0; i < detail; i++) {
          const column = block.x * detail + i;
          const row = block.z * detail + j;
          visit(column - this.left + (row - this.back) * this.width, column, row, block);
        }
      }
    }
  }

  /** Steps to the nearest empty place, diagonals counting one: once forward, once back. */
  private measureRim(): void {
    const { depths, width, length } = this;
    const lower = (index: number, other: number) => {
      if (depths[other]! + 1 < depths[index]!) depths[index] = depths[other]! + 1;
    };
    for (let row = 1; row < length - 1; row++) {
      for (let column = 1; column < width - 1; column++) {
        const index = column + row * width;
        lower(index, index - 1);
        lower(index, index - width - 1);
        lower(index, index - width);
        lower(index, index - width + 1);
      }
    }
    for (let row = length - 2; row > 0; row--) {
      for (let column = width - 2; column > 0; column--) {
        const index = column + row * width;
        lower(index, index + 1);
        lower(index, index + width + 1);
        lower(index, index + width);
        lower(index, index + width - 1);
      }
    }
  }
}
