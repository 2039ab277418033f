// Trees, grass, flowers and stones on open ground: where they stand, and their shapes.
import { makeRng } from "../core/random";
import { VISUAL_CONFIG } from "../level/constants";
import type { Vec3 } from "../level/level-def";
import type { BlockLook } from "./block-look";
import { BoxFaces } from "./box-faces";
import { addFlower, addGrassTuft, addTree, rockFaces, VoxelBatch } from "./voxels";
import type { Block, World } from "./world";

type DecorKind = "tree" | "tuft" | "flower" | "rock";

export interface DecorItem {
  readonly kind: DecorKind;
  /** Where its foot stands. */
  readonly x: number;
  readonly y: number;
  readonly z: number;
  readonly scale: number;
  readonly seed: number;
}

/** Kinds of a shape that a streamed level grows once and then copies. */
const VARIANTS: Record<DecorKind, number> = { tree: 8, tuft: 5, flower: 5, rock: 6 };
const TEMPLATE_ROCK = 0.45;

export class Decor {
  /** Cells on which an entity stands. */
  private readonly taken: ReadonlySet<Block | undefined>;
  private readonly placedTrees: readonly Vec3[];
  private readonly templates = new Map<string, BoxFaces>();

  constructor(
    private readonly world: World,
    private readonly look: BlockLook,
    private readonly dim: (block: Block) => boolean,
    /** Copies a few templates instead of growing every piece. */
    private readonly fromTemplates: boolean,
  ) {
    const { entities } = world.def;
    this.taken = new Set(entities.map(({ pos: [x, y, z] }) => world.get(x, y - 1, z)));
    this.placedTrees = entities
      .filter((entity) => entity.type === "deco" && entity.kind === "tree")
      .map((entity) => entity.pos);
  }

  /** All pieces that stand on some cells of the level, in one collection. */
  faces(blocks: readonly Block[]): BoxFaces {
    const faces = new BoxFaces("color");
    if (this.world.def.decor?.auto === false) return faces;
    for (const item of this.plan(blocks)) {
      if (this.fromTemplates) this.addCopy(faces, item);
      else faces.append(grow(item.kind, item.seed, item.scale), item.x, item.y, item.z);
    }
    return faces;
  }

  /** The same level always gets the same pieces at the same places. */
  plan(blocks: readonly Block[]): DecorItem[] {
    return blocks.flatMap((block) => (this.isOpenGround(block) ? this.planCell(block) : []));
  }

  /** Grows every template ahead of play. */
  prewarm(): void {
    const { sizeMin, sizeMax } = VISUAL_CONFIG.trees;
    for (const kind of Object.keys(VARIANTS) as DecorKind[]) {
      for (let variant = 0; variant < VARIANTS[kind]; variant++) {
        if (kind !== "tree") this.template(kind, variant, 1);
        else
          for (let size = halves(sizeMin); size <= halves(sizeMax); size += 0.5)
            this.template(kind, variant, size);
      }
    }
  }

  /** Uncovered ground that stays and that nothing stands on. */
  private isOpenGround(block: Block): boolean {
    const { x, y, z } = block;
    return (
      this.look.isGround(block) &&
      this.look.isStatic(block) &&
      !this.world.get(x, y + 1, z) &&
      !this.taken.has(block) &&
      !this.dim(block)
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
      // Nothing grows on ash: boulders lie where the trees would be.
      return [{ kind: biome === "ash" ? "rock" : "tree", ...at, scale, seed: pieceSeed() }];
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

  private addCopy(faces: BoxFaces, { kind, x, y, z, scale, seed }: DecorItem): void {
    const template = this.template(kind, seed % VARIANTS[kind], kind === "tree" ? halves(scale) : 1);
    faces.append(template, x, y, z, kind === "rock" ? scale / TEMPLATE_ROCK : 1);
  }

  private template(kind: DecorKind, variant: number, scale: number): BoxFaces {
    const key = `${kind}|${variant}|${scale}`;
    let template = this.templates.get(key);
    if (!template) {
      template = grow(kind, variant * 7919 + 13, kind === "rock" ? TEMPLATE_ROCK : scale);
      this.templates.set(key, template);
    }
    return template;
  }
}

function halves(scale: number): number {
  return Math.round(scale * 2) / 2;
}

function grow(kind: DecorKind, seed: number, scale: number): BoxFaces {
  const rng = makeRng(seed);
  if (kind === "rock") {
    const rock = new BoxFaces("color");
    rock.append(rockFaces(rng, scale), 0, 0.05, 0);
    return rock;
  }
  const batch = new VoxelBatch();
  if (kind === "tree") addTree(batch, 0, 0, 0, rng, scale);
  else if (kind === "tuft") addGrassTuft(batch, 0, 0, 0, rng);
  else addFlower(batch, 0, 0, 0, rng);
  return batch.faces();
}
