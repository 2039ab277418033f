// What each kind of block looks like: its pictures, its shape, and which faces of its neighbours it hides.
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
  /** The sides have this picture, too, when another block lies on top. */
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

/** These types have a look of their own, which no skin replaces. */
const SPECIAL = new Set(["color", "gate", "water", "spikes", "fire"]);

/** A thin layer on a neighbour's face, drawn instead of a cube. */
export interface ThinShape {
  /** How far its centre is shifted from the middle of the cell. */
  readonly offset: readonly [number, number, number];
  readonly size: readonly [number, number, number];
}

export class BlockLook {
  readonly biome: Biome;
  /** The plain cube. */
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

  /** Tells whether the block shows a picture of its own instead of its type's. */
  wearsSkin(block: Block): block is Block & { skin: string } {
    return block.skin !== undefined && hasArt(block.skin);
  }

  /** Gives the biome whose colours a ground block has. Grass takes the level's biome, snow and ash keep their own. */
  groundBiome(block: Block): Biome {
    return block.type === "snow" || block.type === "ash" ? block.type : this.biome;
  }

  /** Tells whether the block can appear and vanish during play, alone or with its group. */
  isSwitching(block: Block): boolean {
    return block.group !== undefined || block.type === "color" || block.type === "gate";
  }

  /** Tells whether the block is a visible part of the terrain that never changes. */
  isStatic(block: Block | undefined): block is Block {
    return block !== undefined && !block.hidden && !this.isSwitching(block) && this.sideTile(block) !== null;
  }

  /** Gives the picture of one face of a terrain block, or null if the terrain doesn't draw this block. `covered`
   * means that another block lies on top. */
  tile(block: Block, face: number, covered: boolean): string | null {
    if (SPECIAL.has(block.type)) return null;
    if (this.wearsSkin(block)) return block.skin;
    if (!this.isGround(block)) return PLAIN_TILES[block.type] ?? null;
    const tiles = GROUND_TILES[this.groundBiome(block)];
    // The top under another block can be seen past that one's round corners, or while that one is hidden.
    if (face === 2) return covered && this.isRounded(block) ? tiles.bottom : tiles.top;
    return face === 3 || covered ? tiles.bottom : tiles.side;
  }

  private sideTile(block: Block): string | null {
    return this.tile(block, 0, false);
  }

  /** Gives the keys of all pictures that the terrain needs. */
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

  /** Tells whether this block covers the whole face of the block beside it. */
  hidesFace(block: Block | undefined): boolean {
    return this.isStatic(block) && !this.isRounded(block);
  }

  /** Gives the thin layer that the block makes on its neighbour, or null if the block is a whole cube. */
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

/** A thin layer lies on a side neighbour if there is one, else on the floor, else on the ceiling. */
const FILM_FACES = [0, 1, 4, 5, 3, 2] as const;

function skinSet(list: string): Set<string> {
  return new Set(
    list
      .split(",")
      .map((skin) => skin.trim())
      .filter(Boolean),
  );
}
