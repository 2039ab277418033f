// Dirt on teeth of blocks. It is drawn finer than the blocks: round, with a dark rim and a gleam, also when half of it is
// cleaned away. What the tool touches are still the blocks.
import {
  Box3,
  BufferGeometry,
  Color,
  InstancedMesh,
  type Material,
  Mesh,
  type MeshToonMaterial,
  type Object3D,
  Vector3,
} from "three";
import { artTexture, hasArt } from "../../assets/art";
import { BoxFaces, FACE_NORMALS } from "../../world/box-faces";
import { mergedVoxelMaterial } from "../../world/voxels";
import type { Block, World } from "../../world/world";
import type { BlockEnamel } from "./block-enamel";
import { FOOD_OUTLINES, leafAside } from "./block-food";

/** How one kind of dirt looks. Distances are counted in grains, of which a block has two along each edge. */
interface Look {
  /** It lies on the tooth and gets round edges. Other dirt is a part of the tooth's surface. */
  readonly raised?: boolean;
  readonly rim: string;
  /** Inside the rim, on the side towards the lamp and away from it. */
  readonly light: string;
  readonly shade: string;
  readonly body: string;
  /** What shows far from the rim. */
  readonly core?: string;
  /** Where its gleam is, from its middle. */
  readonly gleam?: readonly [right: number, up: number, color: string];
  /** The middle rib of a leaf. */
  readonly rib?: string;
}

const LOOKS: Readonly<Record<string, Look>> = {
  tooth_plaque: {
    raised: true,
    rim: "#a9711f",
    light: "#ffe27a",
    shade: "#dba12c",
    body: "#f4c73e",
    gleam: [-2.5, 3, "#fffbe0"],
  },
  tooth_tartar: { raised: true, rim: "#6b3f1f", light: "#e3b878", shade: "#93602c", body: "#bd8440" },
  tooth_stain: {
    rim: "#a06a3e",
    light: "#c08a58",
    shade: "#d3a172",
    body: "#d3a172",
    gleam: [-1.5, 1.5, "#e9c8a0"],
  },
  tooth_caries: { rim: "#a06c44", light: "#542618", shade: "#e3a869", body: "#38150f", core: "#190809" },
  tooth_food: {
    rim: "#cf5a1c",
    light: "#ffb04c",
    shade: "#f08426",
    body: "#ff9a38",
    gleam: [0, 0, "#ffdc8c"],
  },
  tooth_food_2: { rim: "#2c6b34", light: "#8fd05a", shade: "#4c9c3e", body: "#66b848", rib: "#d2f09a" },
  tooth_food_3: { raised: true, rim: "#7c4a26", light: "#f3cf92", shade: "#b97a3e", body: "#dca864" },
  tooth_resin: { rim: "#c3dbe8", light: "#ffffff", shade: "#dcebf2", body: "#eef6f9" },
};

/** How far from the edge the rim ends and the ring inside it, and where the core begins. The grains of raised dirt are
 * farther from the tooth's clean surface. */
const ENDS = { raised: [1.9, 3.4], flat: [1.1, 2.4] } as const;
const CORE = 3.6;
/** A grain of raised dirt stays if at least this share of what is round its outer corner is solid. */
const ROUND = 0.48;

const AIR = 0;
const CLEAN = 1;
const DIRT = 2;

/** Dirt that hangs together, as it was when the level began. */
interface Patch {
  readonly middle: Vector3;
  readonly radius: number;
}

const colors = new Map<string, Color>();

function colorOf(name: string): Color {
  let color = colors.get(name);
  if (!color) {
    color = new Color(name);
    colors.set(name, color);
  }
  return color;
}

export class BlockDirt extends Mesh<BufferGeometry, Material> {
  private readonly dirt: readonly Block[];
  private readonly patches = new Map<Block, Patch>();
  private readonly faces = new BoxFaces("color");
  /** The lowest block and the size in grains of the box round all dirt. It has room for what lies beside the dirt. */
  private readonly corner: Vector3;
  private readonly size: Vector3;
  /** What each grain is without the dirt, and now. */
  private readonly bare: Uint8Array;
  private readonly grains: Uint8Array;
  /** The nearest grain of the tooth's clean surface, and the square of how far it is. */
  private readonly edges: Int32Array;
  private readonly far: Float32Array;
  /** What to add to a grain's number for the eight grains of a block, the sides of a grain, and all grains round it. */
  private readonly inBlock: readonly number[];
  private readonly sides: readonly number[];
  private readonly around: readonly number[];
  /** The skin in which each block of dirt was drawn last, or null if it was hidden. */
  private readonly drawn: (string | null)[] = [];

  constructor(
    world: World,
    private readonly terrain: Object3D,
    private readonly enamel: BlockEnamel,
  ) {
    super(new BufferGeometry(), mergedVoxelMaterial.clone());
    // Faces that are seen almost from their edge have no exact depth, and the tooth would show through them.
    this.material.polygonOffset = true;
    this.material.polygonOffsetFactor = this.material.polygonOffsetUnits = -1;
    this.dirt = world.blocks.filter(({ group }) => group !== undefined);
    const box = new Box3().setFromPoints(this.dirt.map(({ x, y, z }) => new Vector3(x, y, z)));
    this.corner = box.expandByScalar(2).min;
    this.size = box.getSize(new Vector3()).addScalar(1).multiplyScalar(2);
    const step = (x: number, y: number, z: number) => x + this.size.x * (y + this.size.y * z);
    const steps = (reach: readonly number[]) =>
      reach.flatMap((z) => reach.flatMap((y) => reach.map((x) => step(x, y, z))));
    this.inBlock = steps([0, 1]);
    this.around = steps([-1, 0, 1]).filter(Boolean);
    this.sides = FACE_NORMALS.map(([x, y, z]) => step(x, y, z));
    const count = step(0, 0, this.size.z);
    this.bare = new Uint8Array(count);
    this.grains = new Uint8Array(count);
    this.edges = new Int32Array(count);
    this.far = new Float32Array(count);
    for (const block of world.blocks) {
      if (!block.group && box.containsPoint(at.copy(block))) this.fill(this.bare, block, CLEAN);
    }
    this.findPatches();
  }

  /** Draws the dirt anew if some of it was cleaned away, treated, shown or hidden. */
  update(): void {
    if (!this.hasChanged()) return;
    this.hideBlocks();
    this.grains.set(this.bare);
    const shown = this.dirt.filter(({ hidden }) => !hidden);
    for (const block of shown) this.fill(this.grains, block, (block.skin ?? "") in LOOKS ? DIRT : CLEAN);
    const raised = shown.filter(({ skin }) => LOOKS[skin ?? ""]?.raised);
    this.round(raised);
    this.measure(raised);
    this.faces.clear();
    for (const block of shown)
      for (const step of this.inBlock) this.addGrain(block, this.first(block) + step);
    this.geometry.dispose();
    this.geometry = this.faces.geometry();
  }

  override dispose(): void {
    this.removeFromParent();
    this.geometry.dispose();
    this.material.dispose();
  }

  private hasChanged(): boolean {
    const { dirt, drawn } = this;
    let changed = false;
    for (let i = 0; i < dirt.length; i++) {
      const { hidden, skin = "" } = dirt[i];
      const now = hidden ? null : skin;
      if (drawn[i] === now) continue;
      drawn[i] = now;
      changed = true;
    }
    return changed;
  }

  /** The terrain would draw the dirt, and what was treated, as whole blocks. */
  private hideBlocks(): void {
    const skins = new Set(this.dirt.map(({ skin }) => skin ?? ""));
    const tiles = new Set<unknown>();
    for (const skin of skins) if (hasArt(skin) && this.draws(skin)) tiles.add(artTexture(skin));
    for (const mesh of this.terrain.children) {
      if (!(mesh instanceof InstancedMesh)) continue;
      const { material } = mesh as InstancedMesh<BufferGeometry, MeshToonMaterial>;
      if (tiles.has(material.map)) material.visible = false;
    }
  }

  private draws(skin: string): boolean {
    return skin in LOOKS || this.enamel.has(skin);
  }

  private findPatches(): void {
    const left = new Set(this.dirt);
    for (const first of left) {
      left.delete(first);
      const blocks = [first];
      for (const { x, y, z } of blocks) {
        for (const other of left) {
          const far = Math.max(Math.abs(other.x - x), Math.abs(other.y - y), Math.abs(other.z - z));
          if (far > 1 || other.skin !== first.skin) continue;
          left.delete(other);
          blocks.push(other);
        }
      }
      const middle = new Vector3();
      for (const block of blocks) middle.add(at.copy(block));
      middle.divideScalar(blocks.length);
      const patch = { middle, radius: Math.max(...blocks.map((block) => spread(at.copy(block), middle))) };
      for (const block of blocks) this.patches.set(block, patch);
    }
  }

  /** Gives the number of a block's first grain. */
  private first({ x, y, z }: Block): number {
    const { corner, size } = this;
    return 2 * (x - corner.x + size.x * (y - corner.y + size.y * (z - corner.z)));
  }

  private fill(grains: Uint8Array, block: Block, what: number): void {
    const first = this.first(block);
    for (const step of this.inBlock) grains[first + step] = what;
  }

  private placeOf(grain: number, into: Vector3): Vector3 {
    const { x, y } = this.size;
    return into.set(grain % x, Math.floor(grain / x) % y, Math.floor(grain / (x * y)));
  }

  /** Takes away the outer corners of raised dirt. */
  private round(raised: readonly Block[]): void {
    const gone: number[] = [];
    for (const block of raised) {
      const first = this.first(block);
      const out = this.inBlock.filter((_, corner) => this.solidRound(first, corner) < ROUND);
      if (out.length < this.inBlock.length) gone.push(...out.map((step) => first + step));
    }
    for (const grain of gone) this.grains[grain] = AIR;
  }

  /** Tells how much is solid round a block's outer corner number `corner`. */
  private solidRound(first: number, corner: number): number {
    let solid = 0;
    for (let other = 0; other < 8; other++) {
      let grain = first;
      let weight = 1;
      for (let axis = 0; axis < 3; axis++) {
        const beside = (other >> axis) & 1;
        weight *= beside ? 0.25 : 0.75;
        if (beside) grain += 2 * this.sides[2 * axis + ((corner >> axis) & 1 ? 0 : 1)];
      }
      if (this.grains[grain] !== AIR) solid += weight;
    }
    return solid;
  }

  /** Finds how far each grain of raised dirt is from where its patch ends now. */
  private measure(raised: readonly Block[]): void {
    const { around, edges, far, grains } = this;
    const reached: number[] = [];
    const reach = (grain: number, edge: number) => {
      const distance = this.placeOf(grain, at).distanceToSquared(this.placeOf(edge, beside));
      if (distance >= far[grain]) return;
      far[grain] = distance;
      edges[grain] = edge;
      reached.push(grain);
    };
    far.fill(Infinity);
    for (const block of raised) {
      for (const step of this.inBlock) {
        const grain = this.first(block) + step;
        if (grains[grain] === AIR) continue;
        for (const way of around) if (this.isBare(grain + way)) reach(grain, grain + way);
      }
    }
    for (const grain of reached) {
      for (const way of around) if (grains[grain + way] === DIRT) reach(grain + way, edges[grain]);
    }
  }

  /** Tells whether a grain belongs to the clean surface. */
  private isBare(grain: number): boolean {
    return this.grains[grain] === CLEAN && this.sides.some((way) => this.grains[grain + way] === AIR);
  }

  private addGrain(block: Block, grain: number): void {
    if (this.grains[grain] === AIR) return;
    this.placeOf(grain, at).multiplyScalar(0.5).add(this.corner).subScalar(0.25);
    const { x, y, z } = at;
    const color = this.colorAt(block, grain);
    if (!color) return;
    for (const [face, way] of this.sides.entries()) {
      if (this.grains[grain + way] !== AIR) continue;
      this.faces.add(face, x, y, z, 0.5, 0.5, 0.5);
      this.faces.color(color.r, color.g, color.b);
    }
  }

  /** Gives the colour of the grain at `at`, or null if it isn't drawn. */
  private colorAt(block: Block, grain: number): Color | null {
    const skin = block.skin ?? "";
    if (!(skin in LOOKS)) return this.draws(skin) ? this.enamel.colorAt(at.x, at.y, at.z) : null;
    const look = LOOKS[skin];
    const { middle, radius } = this.patches.get(block)!;
    const outline = FOOD_OUTLINES[skin];
    const right = 2 * (at.x - middle.x);
    const up = 2 * (at.y - middle.y);
    let far: number;
    if (look.raised) {
      far = Math.sqrt(this.far[grain]);
      this.placeOf(this.edges[grain], beside).sub(this.placeOf(grain, here));
    } else {
      const wave = 0.25 * Math.sin(1.3 * right + 0.4) * Math.sin(1.1 * up + 1.9);
      far = 2 * (outline ? outline(right / 2, up / 2) : radius + 0.1 + wave - spread(at, middle));
      // What lies on top is seen from above, where the back is up.
      beside.set(right, up - 2 * (at.z - middle.z), 0);
    }
    if (far < 0) return outline ? null : this.enamel.colorAt(at.x, at.y, at.z);
    const [rim, ring] = ENDS[look.raised ? "raised" : "flat"];
    if (far < rim) return colorOf(look.rim);
    if (look.rib && Math.abs(leafAside(right, up)) < 0.6) return colorOf(look.rib);
    if (look.gleam && Math.hypot(right - look.gleam[0], up - look.gleam[1]) < 1.2)
      return colorOf(look.gleam[2]);
    if (far < ring) {
      const lit = (0.85 * beside.y - 0.5 * beside.x) / beside.length();
      // Only the lowest part of a hole's wall is lit.
      return colorOf(lit > (look.core ? -0.6 : 0) ? look.light : look.shade);
    }
    return colorOf(look.core && far > CORE ? look.core : look.body);
  }
}

/** Tells how far a place is from its patch's middle. Patches reach farther back than to the sides. */
function spread({ x, y, z }: Vector3, middle: Vector3): number {
  return Math.hypot(x - middle.x, y - middle.y, (z - middle.z) / 2);
}

const at = new Vector3();
const beside = new Vector3();
const here = new Vector3();
