// Trees, grass, flowers and stones on open ground: their places and their shapes.
import { makeRng, type Rng } from "../core/random";
import { VISUAL_CONFIG } from "../level/constants";
import type { Vec3 } from "../level/level-def";
import type { BlockLook } from "./block-look";
import type { BoxFaces } from "./box-faces";
import { addFlower, addGrassTuft, addTree, rockFaces, VoxelBatch } from "./voxels";
import type { Block, World } from "./world";

type DecorKind = "tree" | "tuft" | "flower" | "rock";

interface DecorItem {
  readonly kind: DecorKind;
  /** The place of its foot. */
  readonly x: number;
  readonly y: number;
  readonly z: number;
  readonly scale: number;
  readonly seed: number;
}

/** How many shapes of each kind a level has. Every piece is a copy of one of them. */
const VARIANTS: Record<DecorKind, number> = { tree: 8, tuft: 5, flower: 5, rock: 6 };

/** The radius of the boulder that lies on ash where a tree of size 1 would stand. */
const BOULDER = 0.35;

export class Decor {
  /** The blocks on which an entity stands or the player starts. */
  private readonly taken: ReadonlySet<Block | undefined>;
  private readonly placedTrees: readonly Vec3[];
  private readonly shapes = new Map<string, BoxFaces>();

  constructor(
    private readonly world: World,
    private readonly look: BlockLook,
    private readonly isDimmed: (block: Block) => boolean,
  ) {
    const { entities, start } = world.def;
    this.taken = new Set([...entities, start].map(({ pos: [x, y, z] }) => world.get(x, y - 1, z)));
    this.placedTrees = entities
      .filter((entity) => entity.type === "deco" && entity.kind === "tree")
      .map((entity) => entity.pos);
  }

  /** Adds all pieces that stand on these blocks. */
  addTo(faces: BoxFaces, blocks: readonly Block[]): void {
    if (this.world.def.decor?.auto === false) return;
    for (const { kind, x, y, z, scale, seed } of this.plan(blocks)) {
      faces.append(this.shape(kind, seed % VARIANTS[kind]), x, y, z, scale);
    }
  }

  /** Gives the pieces that stand on these blocks. They are the same every time the level loads. */
  plan(blocks: readonly Block[]): DecorItem[] {
    return blocks.flatMap((block) => (this.isOpenGround(block) ? this.planCell(block) : []));
  }

  /** Builds every shape before play begins. */
  prewarm(): void {
    for (const kind of Object.keys(VARIANTS) as DecorKind[]) {
      for (let variant = 0; variant < VARIANTS[kind]; variant++) this.shape(kind, variant);
    }
  }

  /** Tells whether the block is open ground: it never changes, and nothing lies or stands on it. */
  private isOpenGround(block: Block): boolean {
    const { x, y, z } = block;
    return (
      this.look.isGround(block) &&
      this.look.isStatic(block) &&
      !this.world.get(x, y + 1, z) &&
      !this.taken.has(block) &&
      !this.isDimmed(block)
    );
  }

  private planCell(block: Block): DecorItem[] {
    const { x, y, z } = block;
    const { seed = 1, density = 0.5, trees = true } = this.world.def.decor ?? {};
    const { autoChance, sizeMin, sizeMax } = VISUAL_CONFIG.trees;
    const { tuftChance, flowerChance, rockChance } = VISUAL_CONFIG.decor;
    const rng = makeRng(seed * 977 + 13 + x * 73856093 + y * 19349663 + z * 83492791);
    rng();
    rng();
    const place = (spread: number) => ({
      x: x + (rng() - 0.5) * spread,
      y: y + 0.5,
      z: z + (rng() - 0.5) * spread,
    });
    const pieceSeed = () => Math.floor(rng() * 1e9);
    const biome = this.look.groundBiome(block);

    if (trees && this.isInland(block) && rng() < autoChance * density && !this.isNearPlacedTree(block)) {
      const at = place(0.4);
      const scale = sizeMin + rng() * (sizeMax - sizeMin);
      // Nothing grows on ash, so boulders lie where the trees would be.
      return biome === "ash"
        ? [{ kind: "rock", ...at, scale: scale * BOULDER, seed: pieceSeed() }]
        : [{ kind: "tree", ...at, scale, seed: pieceSeed() }];
    }
    const items: DecorItem[] = [];
    const green = biome === "grass";
    if (green && rng() < density * tuftChance) {
      items.push({ kind: "tuft", ...place(0.7), scale: 1, seed: pieceSeed() });
    }
    if (green && rng() < density * flowerChance) {
      items.push({ kind: "flower", ...place(0.7), scale: 1, seed: pieceSeed() });
    }
    if (rng() < density * rockChance) {
      items.push({ kind: "rock", ...place(0.6), scale: 0.12 + rng() * 0.12, seed: pieceSeed() });
    }
    return items;
  }

  private isInland({ x, y, z }: Block): boolean {
    const { world } = this;
    return Boolean(
      world.get(x + 1, y, z) && world.get(x - 1, y, z) && world.get(x, y, z + 1) && world.get(x, y, z - 1),
    );
  }

  private isNearPlacedTree({ x, y, z }: Block): boolean {
    return this.placedTrees.some(
      ([tx, ty, tz]) => Math.abs(tx - x) <= 2 && Math.abs(tz - z) <= 2 && Math.abs(ty - y - 1) <= 3,
    );
  }

  private shape(kind: DecorKind, variant: number): BoxFaces {
    const name = `${kind} ${variant}`;
    const shape = this.shapes.get(name) ?? grow(kind, makeRng(variant * 7919 + 13));
    this.shapes.set(name, shape);
    return shape;
  }
}

/** Builds one shape in its natural size. Rocks have a radius of 1. */
function grow(kind: DecorKind, rng: Rng): BoxFaces {
  if (kind === "rock") return rockFaces(rng, 1);
  const batch = new VoxelBatch();
  if (kind === "tree") addTree(batch, 0, 0, 0, rng);
  else if (kind === "tuft") addGrassTuft(batch, 0, 0, 0, rng);
  else addFlower(batch, 0, 0, 0, rng);
  return batch.faces();
}
