// Blocks that appear and vanish during play: colour blocks, gates, and all blocks of a group. Blocks that look alike
// are drawn as one mesh, yet each one grows and shrinks on its own.
import {
  type BufferGeometry,
  Color,
  InstancedMesh,
  type Material,
  Matrix4,
  MeshBasicMaterial,
  type Object3D,
  type Texture,
  Vector3,
} from "three";
import { artTexture, hasArt, toonMaterial } from "../assets/art";
import type { BlockLook, ThinShape } from "./block-look";
import { shareShadowMaterial } from "./instanced-shadows";
import type { Block, World } from "./world";

const PLAIN_ART = "box_gray_1";
const PLAIN_COLOR = "#b9b4c4";

interface DynamicBlock {
  readonly block: Block;
  readonly center: Vector3;
  readonly size: Vector3;
  /** The share of its full size, from 0 (gone) to 1. */
  shown: number;
}

/** Blocks that have the same shape and picture. */
export class DynamicSet {
  readonly cells: DynamicBlock[] = [];
  mesh: InstancedMesh;
  /** A factor on the size of all blocks in the set. */
  scale = 1;
  private drawnScale = Infinity;

  constructor(
    private readonly parent: Object3D,
    readonly geometry: BufferGeometry,
    readonly material: Material,
    private readonly isShown: (block: Block) => boolean = (block) => !block.hidden,
  ) {
    this.mesh = new InstancedMesh(geometry, material, 0);
  }

  add(block: Block, film: ThinShape | null = null): void {
    const { offset, size } = film ?? WHOLE;
    const center = new Vector3(block.x + offset[0], block.y + offset[1], block.z + offset[2]);
    this.cells.push({ block, center, size: new Vector3(...size), shown: this.isShown(block) ? 1 : 0 });
  }

  has(block: Block): boolean {
    return this.cells.some((cell) => cell.block === block);
  }

  /** Moves a block to another set just as it is, thin or half gone. */
  moveTo(other: DynamicSet, block: Block): void {
    const place = this.cells.findIndex((cell) => cell.block === block);
    other.cells.push(...this.cells.splice(place, 1));
  }

  /** Builds the mesh again. This is needed after blocks were added or removed. */
  rebuild(): void {
    this.mesh.removeFromParent();
    this.mesh.dispose();
    this.mesh = new InstancedMesh(this.geometry, this.material, this.cells.length);
    shareShadowMaterial(this.mesh);
    this.mesh.castShadow = this.mesh.receiveShadow = true;
    this.parent.add(this.mesh);
    for (let i = 0; i < this.cells.length; i++) this.write(i, this.cells[i], 1);
    // The sphere is computed while all blocks have their full size, since they never get larger.
    this.mesh.computeBoundingSphere();
    this.drawnScale = Infinity;
  }

  update(dt: number): void {
    const rescaled = Math.abs(this.scale - this.drawnScale) > 0.002;
    let changed = rescaled;
    let visible = false;
    for (let i = 0; i < this.cells.length; i++) {
      const cell = this.cells[i];
      const goal = this.isShown(cell.block) ? 1 : 0;
      if (cell.shown !== goal) {
        cell.shown += (goal - cell.shown) * Math.min(1, 8 * dt);
        if (Math.abs(cell.shown - goal) < 0.02) cell.shown = goal;
        changed = true;
        this.write(i, cell, cell.shown * this.scale);
      } else if (rescaled) {
        this.write(i, cell, cell.shown * this.scale);
      }
      visible ||= cell.shown > 0;
    }
    this.mesh.visible = visible;
    if (changed) this.mesh.instanceMatrix.needsUpdate = true;
    if (rescaled) this.drawnScale = this.scale;
  }

  dispose(): void {
    this.mesh.removeFromParent();
    this.mesh.dispose();
    this.material.dispose();
  }

  private write(i: number, { center, size }: DynamicBlock, scale: number): void {
    const grown = Math.max(1e-4, scale);
    place.makeScale(size.x * grown, size.y * grown, size.z * grown).setPosition(center);
    this.mesh.setMatrixAt(i, place);
  }
}

const place = new Matrix4();
const WHOLE: ThinShape = { offset: [0, 0, 0], size: [1, 1, 1] };

/** All blocks of one colour, drawn solid and as ghosts. */
interface ColorPair {
  readonly solid: DynamicSet;
  readonly ghost: DynamicSet;
  /** A block of this colour that is never hidden. It tells whether the colour makes blocks solid. */
  readonly sample: Block;
  /** Moves towards 1 while the colour makes the blocks solid, and towards 0 otherwise. */
  presence: number;
}

export class SwitchingCells {
  private readonly plain = new Map<string, DynamicSet>();
  private readonly colored = new Map<string, ColorPair>();

  constructor(
    private readonly world: World,
    private readonly look: BlockLook,
    private readonly parent: Object3D,
  ) {
    for (const block of world.blocks) {
      const isPassable = block.type === "water" || block.type === "fire" || block.type === "spikes";
      if (look.isSwitching(block) && !isPassable && block.type !== "barrier") this.add(block);
    }
    for (const set of this.sets()) set.rebuild();
    this.update(0, 0);
  }

  /** Gives the block another picture. */
  setSkin(block: Block, artKey: string): void {
    if (!hasArt(artKey)) return;
    const worn = this.sets().filter((set) => set.has(block));
    if (!worn.length) return;
    const wanted = this.setsFor(block, artKey, worn[0].geometry);
    worn.forEach((set, i) => {
      set.moveTo(wanted[i], block);
    });
    for (const set of new Set([...worn, ...wanted])) set.rebuild();
  }

  update(dt: number, time: number): void {
    for (const set of this.plain.values()) set.update(dt);
    for (const pair of this.colored.values()) {
      const goal = this.world.isSolid(pair.sample) ? 1 : 0;
      pair.presence += (goal - pair.presence) * Math.min(1, 12 * dt);
      this.updateColored(pair, dt, time);
    }
  }

  dispose(): void {
    for (const set of this.sets()) set.dispose();
  }

  private updateColored({ solid, ghost, presence }: ColorPair, dt: number, time: number): void {
    solid.scale = 0.85 + 0.15 * presence;
    solid.update(dt);
    solid.material.opacity = presence;
    solid.material.depthWrite = presence > 0.6;
    solid.mesh.castShadow = presence > 0.6;
    solid.mesh.visible &&= presence > 0.03;
    ghost.scale = 0.98;
    ghost.update(dt);
    ghost.material.opacity = (1 - presence) * (0.3 + 0.08 * Math.sin(3 * time));
    ghost.mesh.castShadow = false;
    ghost.mesh.visible &&= presence < 0.97;
  }

  private sets(): DynamicSet[] {
    const pairs = [...this.colored.values()];
    return [...this.plain.values(), ...pairs.flatMap(({ solid, ghost }) => [solid, ghost])];
  }

  private add(block: Block): void {
    const film = this.look.thinShape(block);
    const shape = film ? this.look.cube : this.look.shape(block);
    for (const set of this.setsFor(block, block.skin, shape)) set.add(block, film);
  }

  /** Gives the sets in which blocks like this one are drawn. For coloured blocks these are two: solid ones and
   * ghosts. */
  private setsFor(block: Block, skin: string | undefined, shape: BufferGeometry): DynamicSet[] {
    const art = skin !== undefined && hasArt(skin) ? skin : plainArt(block);
    const name = [block.type, block.color, art, shape.id].join("|");
    const colored = block.type === "color" || block.type === "gate";
    return colored ? this.pair(name, block, art, shape) : this.single(name, block, art, shape);
  }

  private single(name: string, block: Block, art: string, shape: BufferGeometry): DynamicSet[] {
    let set = this.plain.get(name);
    if (!set) {
      set = new DynamicSet(this.parent, shape, toonMaterial(picture(art, block)));
      this.plain.set(name, set);
    }
    return [set];
  }

  private pair(name: string, block: Block, art: string, shape: BufferGeometry): DynamicSet[] {
    let pair = this.colored.get(name);
    if (!pair) {
      const sample = { ...block, hidden: false };
      const ghostArt = art === plainArt(block) ? `box_${block.color}_2` : art;
      const material = toonMaterial({ ...picture(art, block), transparent: true });
      const ghostMaterial = new MeshBasicMaterial({
        ...picture(ghostArt, block),
        transparent: true,
        depthWrite: false,
      });
      pair = {
        solid: new DynamicSet(this.parent, shape, material),
        ghost: new DynamicSet(this.parent, shape, ghostMaterial),
        sample,
        presence: this.world.isSolid(sample) ? 1 : 0,
      };
      this.colored.set(name, pair);
    }
    return [pair.solid, pair.ghost];
  }
}

function plainArt(block: Block): string {
  if (block.type === "color") return `box_${block.color}_1`;
  if (block.type === "gate") return `box_${block.color}_3`;
  return block.type === "wood" ? "tile_wood" : PLAIN_ART;
}

/** Gives the block's picture. If that is missing, the block has its colour or a plain grey. */
function picture(art: string, block: Block): { map?: Texture; color?: Color } {
  if (hasArt(art)) return { map: artTexture(art) };
  const { color = "" } = block;
  return { color: new Color(color in Color.NAMES ? color : PLAIN_COLOR) };
}
