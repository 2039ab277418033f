// What each kind of block looks like: its pictures, its shape, and which of its neighbours it hides.
import { BoxGeometry, type BufferGeometry } from "three";
import { RoundedBoxGeometry } from "three/addons/geometries/RoundedBoxGeometry.js";
import { hasArt } from "../assets/art";
import { clamp } from "../core/maths";
import { type ComponentOf, findComponent, levelComponents } from "../level/components";
import type { Biome } from "../level/level-def";
import { FACE_NORMALS } from "./box-faces";
import { hash4 } from "./position-hash";
import type { Block, World } from "./world";

interface GroundTiles {
  readonly side: string;
  readonly top: string;
  /** Also on the sides of a cell that another one covers. */
  readonly bottom: string;
}

const GROUND_TILES: Record<Biome, GroundTiles> = {
  grass: { side: "tile_grass_side", top: "tile_grass_top", bottom: "tile_dirt" },
  snow: { side: "tile_snow_side", top: "tile_snow_top", bottom: "tile_dirt" },
  ash: { side: "tile_ash_side", top: "tile_ash_top", bottom: "tile_ash_side" },
};

const PLAIN_TILES: Readonly<Record<string, string>> = {
  stone: "box_gray_1",
  wood: "tile_wood",
  sand: "tile_sand",
  brick: "tile_brick",
  coral: "tile_coral",
};

/** Types with a look of their own, which no skin replaces. */
const SPECIAL = new Set(["color", "gate", "water", "spikes", "fire"]);

/** A film on a neighbour's face instead of a cube. */
export interface ThinShape {
  /** Shift of the centre, then the size. */
  readonly offset: readonly [number, number, number];
  readonly size: readonly [number, number, number];
}

export class BlockLook {
  readonly biome: Biome;
  /** The plain cube, and the rounded one of levels that want it. */
  readonly cube: BufferGeometry = new BoxGeometry(1, 1, 1);
  private readonly rounded: BufferGeometry | null = null;
  private readonly roundedSkins: ReadonlySet<string> = new Set();
  private readonly thin: ComponentOf<"thinBlocks"> | null;
  private readonly thinSkins: ReadonlySet<string>;
  private readonly thinOnto: ReadonlySet<string>;

  constructor(private readonly world: World) {
    this.biome = world.def.biome ?? "grass";
    const components = levelComponents(world.def);
    const round = findComponent(components, "roundBlocks");
    if (round) {
      const segments = Math.max(1, Math.round(Number(round.segments) || 3));
      const radius = clamp(Number(round.radius) || 0.3, 0.01, 0.5);
      this.rounded = new RoundedBoxGeometry(1, 1, 1, segments, radius);
      this.roundedSkins = skinSet(round.only);
    }
    this.thin = findComponent(components, "thinBlocks");
    this.thinSkins = skinSet(this.thin?.skins ?? "");
    this.thinOnto = skinSet(this.thin?.onto ?? "");
  }

  isGround(block: Block): boolean {
    return block.type in GROUND_TILES;
  }

  /** Shows a picture of its own instead of its type's. */
  wearsSkin(block: Block): block is Block & { skin: string } {
    return block.skin !== undefined && hasArt(block.skin);
  }

  /** The biome whose colours the ground has: grass takes the level's, snow and ash keep their own. */
  groundBiome(block: Block): Biome {
    return block.type === "snow" || block.type === "ash" ? block.type : this.biome;
  }

  /** Switched on and off in play, one by one or with their group. */
  isSwitching(block: Block): boolean {
    return block.group !== undefined || block.type === "color" || block.type === "gate";
  }

  /** Stands as a block of the terrain from the first frame to the last. */
  isStatic(block: Block | undefined): block is Block {
    return block !== undefined && !block.hidden && !this.isSwitching(block) && this.sideTile(block) !== null;
  }

  /** Art key of one face of a terrain block; null for blocks that are drawn otherwise, or not at all. */
  tile(block: Block, face: number, covered: boolean): string | null {
    if (SPECIAL.has(block.type)) return null;
    if (this.wearsSkin(block)) return block.skin;
    if (!this.isGround(block)) return PLAIN_TILES[block.type] ?? null;
    const tiles = GROUND_TILES[this.groundBiome(block)];
    // A covered top shows where the corners are round, and while what stands on it is hidden.
    if (face === 2) return covered && this.isRounded(block) ? tiles.bottom : tiles.top;
    return face === 3 || covered ? tiles.bottom : tiles.side;
  }

  private sideTile(block: Block): string | null {
    return this.tile(block, 0, false);
  }

  /** Every picture that the terrain needs. */
  tilesInUse(): Set<string> {
    const tiles = new Set<string>();
    for (const block of this.world.blocks) {
      if (!this.isStatic(block)) continue;
      for (const face of [0, 2, 3]) tiles.add(this.tile(block, face, false)!);
    }
    return tiles;
  }

  isRounded(block: Block): boolean {
    return this.rounded !== null && (this.roundedSkins.size === 0 || this.roundedSkins.has(block.skin ?? ""));
  }

  shape(block: Block): BufferGeometry {
    return this.isRounded(block) ? this.rounded! : this.cube;
  }

  /** Nothing of the neighbour's face toward this block can be seen. */
  hidesFace(block: Block | undefined): boolean {
    return this.isStatic(block) && !this.isRounded(block);
  }

  /** The film that a block with a thin skin makes on its neighbour; null for a whole cube. */
  thinShape(block: Block): ThinShape | null {
    if (!this.thin || !this.thinSkins.has(block.skin ?? "")) return null;
    const directions = FILM_FACES.filter((face) => this.carriesFilm(this.neighbor(block, face)));
    const preferred = directions.find((face) => this.thinOnto.has(this.neighbor(block, face)?.skin ?? ""));
    const face = preferred ?? directions[0];
    if (face === undefined) return null;
    const thickness = clamp(Number(this.thin.thickness) || 0.22, 0.05, 1);
    const ragged = 0.94 + hash4(block.x, block.y, block.z) * 0.06;
    const cover = clamp(Number(this.thin.cover) || 0.92, 0.3, 1) * ragged;
    const [nx, ny, nz] = FACE_NORMALS[face];
    const shift = 0.5 - thickness / 2;
    return {
      offset: [nx * shift, ny * shift, nz * shift],
      size: [nx ? thickness : cover, ny ? thickness : cover, nz ? thickness : cover],
    };
  }

  dispose(): void {
    this.cube.dispose();
    this.rounded?.dispose();
  }

  private neighbor({ x, y, z }: Block, face: number): Block | undefined {
    const [nx, ny, nz] = FACE_NORMALS[face];
    return this.world.get(x + nx, y + ny, z + nz);
  }

  private carriesFilm(block: Block | undefined): boolean {
    if (!block || block.hidden || this.thinSkins.has(block.skin ?? "")) return false;
    return block.type !== "water" && block.type !== "spikes" && block.type !== "fire";
  }
}

/** Sides first, then down, then up. */
const FILM_FACES = [0, 1, 4, 5, 3, 2] as const;

function skinSet(list: string): Set<string> {
  return new Set(
    list
      .split(",")
      .map((skin) => skin.trim())
      .filter(Boolean),
  );
}
