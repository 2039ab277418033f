// The solid ground of a chunk, merged into few meshes without the faces that nobody can see. Grass hangs over its
// edges.
import {
  type BufferGeometry,
  Color,
  Float32BufferAttribute,
  InstancedMesh,
  Matrix4,
  type Mesh,
  type MeshToonMaterial,
  type Object3D,
} from "three";
import { toonMaterial } from "../assets/art";
import { VISUAL_CONFIG } from "../level/constants";
import type { Biome } from "../level/level-def";
import type { BlockLook } from "./block-look";
import { BoxFaces, FACE_NORMALS } from "./box-faces";
import { BoxMesh } from "./box-mesh";
import { applyCutaway } from "./cutaway";
import { shareShadowMaterial } from "./instanced-shadows";
import { hash4 } from "./position-hash";
import { TileAtlas } from "./tile-atlas";
import type { Underside } from "./underside";
import type { Block, World } from "./world";

const DIMMED = "#b4b0c4";
const TOP = 2;
const BOTTOM = 3;
const SIDES = [0, 1, 4, 5] as const;

const LIP_STRIPS = 8;
const LIP_COLORS: Record<Exclude<Biome, "grass">, readonly string[]> = {
  snow: ["#ffffff", "#eef6ff", "#dbe9fa"],
  ash: ["#3b3436", "#2c2628", "#4a4042"],
};

/** Blocks that can be drawn as one mesh, since the light treats them alike. */
interface Layer {
  readonly dimmed: boolean;
  readonly shadows: boolean;
}

export class Terrain {
  private readonly atlas: TileAtlas;
  private readonly material: MeshToonMaterial;
  private readonly dimmedMaterial: MeshToonMaterial;
  private readonly faces = new BoxFaces("uv");
  /** The shapes of rounded blocks, by the pictures of their faces. */
  private readonly roundedShapes = new Map<string, BufferGeometry>();

  constructor(
    private readonly world: World,
    private readonly look: BlockLook,
    private readonly underside: Underside,
    private readonly isDimmed: (block: Block) => boolean,
    /** True for large levels that are built bit by bit. Their ground casts no shadows, which would fall on nothing. */
    private readonly streamed: boolean,
  ) {
    this.atlas = new TileAtlas(look.tilesInUse());
    const map = this.atlas.texture;
    this.material = applyCutaway(toonMaterial({ map }));
    this.dimmedMaterial = applyCutaway(toonMaterial({ map, color: DIMMED }));
  }

  /** Builds the meshes of blocks that never change. */
  build(blocks: readonly Block[]): Object3D[] {
    const meshes: Object3D[] = [];
    for (const dimmed of [false, true]) {
      for (const shadows of [false, true]) {
        const layer = { dimmed, shadows };
        const inLayer = blocks.filter((block) => this.isIn(block, layer));
        if (inLayer.length) meshes.push(...this.buildLayer(inLayer, layer));
      }
    }
    return meshes;
  }

  dispose(): void {
    this.atlas.dispose();
    this.material.dispose();
    this.dimmedMaterial.dispose();
    for (const shape of this.roundedShapes.values()) shape.dispose();
  }

  private isIn(block: Block, layer: Layer): boolean {
    const wide = block.type === "sand" || (this.look.isGround(block) && !this.look.wearsSkin(block));
    const shadows = !(this.streamed && wide);
    return this.isDimmed(block) === layer.dimmed && shadows === layer.shadows;
  }

  private buildLayer(blocks: readonly Block[], layer: Layer): Object3D[] {
    const faces = this.faces.clear();
    const rounded = new Map<string, Block[]>();
    for (const block of blocks) {
      if (this.look.isRounded(block) && !this.isDeep(block)) this.fileRounded(rounded, block);
      else this.addFaces(faces, block);
    }
    const material = layer.dimmed ? this.dimmedMaterial : this.material;
    const meshes: (Mesh | InstancedMesh)[] = [];
    if (faces.count) meshes.push(new BoxMesh(faces.geometry(), material));
    for (const [tiles, alike] of rounded) {
      const mesh = new InstancedMesh(this.roundedShapes.get(tiles)!, material, alike.length);
      const place = new Matrix4();
      for (const [i, { x, y, z }] of alike.entries()) mesh.setMatrixAt(i, place.makeTranslation(x, y, z));
      mesh.computeBoundingSphere();
      shareShadowMaterial(mesh);
      meshes.push(mesh);
    }
    for (const mesh of meshes) {
      mesh.receiveShadow = true;
      mesh.castShadow = layer.shadows;
    }
    return meshes;
  }

  /** Tells whether the block lies between others and the earth. At most it shows through the gaps between round blocks,
   * where nobody sees whether its own edges are round. */
  private isDeep(block: Block): boolean {
    const { x, y, z } = block;
    const { look, underside, world } = this;
    if (!underside.hangsBelow(block) || !look.isStatic(world.get(x, y + 1, z))) return false;
    for (let dx = -1; dx <= 1; dx++) {
      for (let dz = -1; dz <= 1; dz++) if (!look.isStatic(world.get(x + dx, y, z + dz))) return false;
    }
    return true;
  }

  private addFaces(faces: BoxFaces, block: Block): void {
    const { x, y, z } = block;
    const covered = this.world.hasNeighborAbove(block);
    for (let face = 0; face < 6; face++) {
      // The mass below the block covers this face. It also casts the shadow, with far fewer faces.
      if (face === BOTTOM && this.streamed && this.underside.hangsBelow(block)) continue;
      const normal = FACE_NORMALS[face];
      if (this.look.hidesFace(this.world.get(x + normal[0], y + normal[1], z + normal[2]))) continue;
      faces.add(face, x, y, z, 1, 1, 1);
      const { left, bottom, right, top } = this.atlas.region(this.look.tile(block, face, covered)!);
      faces.texture(left, bottom, right, top);
    }
  }

  /** Adds a rounded block to those with the same pictures. It is left out if other blocks bury it. */
  private fileRounded(rounded: Map<string, Block[]>, block: Block): void {
    const { x, y, z } = block;
    if (FACE_NORMALS.every(([nx, ny, nz]) => this.look.isStatic(this.world.get(x + nx, y + ny, z + nz)))) {
      return;
    }
    const covered = this.world.hasNeighborAbove(block);
    const tiles = FACE_NORMALS.map((_, face) => this.look.tile(block, face, covered)!);
    const name = tiles.join();
    const alike = rounded.get(name);
    if (alike) alike.push(block);
    else rounded.set(name, [block]);
    if (!this.roundedShapes.has(name)) this.roundedShapes.set(name, this.texturedShape(block, tiles));
  }

  /** Gives the rounded shape with each face's picture taken from the atlas. */
  private texturedShape(block: Block, tiles: readonly string[]): BufferGeometry {
    const shape = this.look.shape(block).clone();
    const plain = shape.getAttribute("uv");
    const uv = new Float32Array(plain.count * 2);
    for (let i = 0; i < plain.count; i++) {
      const { left, bottom, right, top } = this.atlas.region(tiles[Math.floor((i * 6) / plain.count)]);
      uv[i * 2] = left + plain.getX(i) * (right - left);
      uv[i * 2 + 1] = bottom + plain.getY(i) * (top - bottom);
    }
    return shape.setAttribute("uv", new Float32BufferAttribute(uv, 2));
  }

  /** Adds ragged strips that hang over the open sides of uncovered grass, snow and ash. */
  addLips(faces: BoxFaces, blocks: readonly Block[]): void {
    if (!VISUAL_CONFIG.island.grassLipEnabled) return;
    for (const block of blocks) {
      // Strips would stand off from round edges.
      if (!this.look.isGround(block) || this.look.wearsSkin(block) || this.look.isRounded(block)) continue;
      if (this.isDimmed(block) || this.world.hasNeighborAbove(block)) continue;
      const biome = this.look.groundBiome(block);
      const colors = biome === "grass" ? VISUAL_CONFIG.island.grassLip : LIP_COLORS[biome];
      for (const side of SIDES) this.addLip(faces, block, side, colors);
    }
  }

  private addLip(faces: BoxFaces, { x, y, z }: Block, side: number, colors: readonly string[]): void {
    const [dx, , dz] = FACE_NORMALS[side];
    if (this.look.isStatic(this.world.get(x + dx, y, z + dz))) return;
    const width = 1 / LIP_STRIPS;
    const color = new Color(colors[0]);
    // The strips rise a little above the ground. Without this back, the sky would show between the two.
    faces.add(side ^ 1, x + 0.5625 * dx, y + 0.51, z + 0.5625 * dz, dx ? width : 1, 0.02, dz ? width : 1);
    faces.color(color.r, color.g, color.b);
    for (let strip = 0; strip < LIP_STRIPS; strip++) {
      const along = (strip + 0.5) * width - 0.5;
      const height =
        width * (1 + Math.floor(hash4(LIP_STRIPS * x + strip, y, LIP_STRIPS * z + 3 * dx + dz, 7) * 2.4));
      color.set(colors[strip % colors.length]);
      for (let face = 0; face < 6; face++) {
        // The rest of the strip's back lies on the block, so it can't be seen.
        const normal = FACE_NORMALS[face];
        if (normal[0] === -dx && normal[2] === -dz && face !== TOP && face !== BOTTOM) continue;
        const cx = x + (dx ? 0.5625 * dx : along);
        const cz = z + (dz ? 0.5625 * dz : along);
        faces.add(face, cx, y + 0.52 - height / 2, cz, width, height, width);
        faces.color(color.r, color.g, color.b);
      }
    }
  }
}
