// Draws the blocks that are never solid: spikes, fire and water. While a block is hidden, nothing of it is drawn.
import {
  BoxGeometry,
  type BufferGeometry,
  Color,
  ConeGeometry,
  DoubleSide,
  Float32BufferAttribute,
  InstancedBufferAttribute,
  InstancedMesh,
  Matrix4,
  Mesh,
  MeshBasicMaterial,
  type Object3D,
} from "three";
import { artTexture, hasArt, toonMaterial } from "../assets/art";
import { TAU } from "../core/maths";
import { findComponent, levelComponents } from "../level/components";
import type { BlockLook } from "./block-look";
import { BoxFaces, FACE_NORMALS } from "./box-faces";
import { hash4 } from "./position-hash";
import { DynamicSet } from "./switching-cells";
import { mergedVoxelMaterial } from "./voxels";
import type { Block, World } from "./world";

const FLAMES = 9;
/** The place of each flame in their order by height, lowest first. They stand in three rows of three, with the tallest
 * in the middle. Without this order, some fires would look like a glowing tile. */
const FROM_RIM = [0, 4, 1, 5, 8, 6, 2, 7, 3];
const FLAME_COLORS = ["#ffe27a", "#ffb347", "#ff7a1a", "#e8331a"];
/** The steps of one flame from its foot to its tip: how wide each is, and how much of the glow inside it shows. */
const FLAME_STEPS = [
  { wide: 1.5, glow: 0.9 },
  { wide: 1.7, glow: 0.8 },
  { wide: 1.3, glow: 0.6 },
  { wide: 0.9, glow: 0.35 },
  { wide: 0.45, glow: 0.1 },
] as const;
const TOP = 2;

export class PassableBlocks {
  private readonly spikes: DynamicSet;
  private readonly embers: DynamicSet;
  private readonly flames: Flames;
  private readonly water: Water;
  /** Blocks whose fire was put out. Their charred ground stays. */
  private readonly charred = new Set<Block>();

  constructor(world: World, look: BlockLook, parent: Object3D) {
    const ofType = (type: string) => world.blocks.filter((block) => block.type === type);
    this.spikes = new DynamicSet(parent, spikesShape(), mergedVoxelMaterial.clone());
    this.embers = new DynamicSet(
      parent,
      new BoxGeometry(0.96, 0.08, 0.96).translate(0, -0.46, 0),
      toonMaterial({ color: "#2a1a14" }),
      (block) => !block.hidden || this.charred.has(block),
    );
    for (const block of ofType("spikes")) this.spikes.add(block);
    for (const block of ofType("fire")) this.embers.add(block);
    this.spikes.rebuild();
    this.embers.rebuild();
    this.flames = new Flames(ofType("fire"), parent);
    this.water = new Water(ofType("water"), world, look, parent);
  }

  extinguish(block: Block): void {
    this.charred.add(block);
  }

  update(dt: number, time: number): void {
    this.spikes.update(dt);
    this.embers.update(dt);
    this.flames.update(time);
    this.water.update();
  }

  dispose(): void {
    for (const set of [this.spikes, this.embers]) {
      set.geometry.dispose();
      set.dispose();
    }
    this.flames.dispose();
    this.water.dispose();
  }
}

/** Builds a plate with nine points, every other one shorter. */
function spikesShape(): BufferGeometry {
  const faces = new BoxFaces("color");
  const plate = new Color("#6e6e82");
  const steel = new Color("#c9cbd6");
  for (let face = 0; face < 6; face++) {
    faces.add(face, 0, -0.46, 0, 0.96, 0.08, 0.96);
    faces.color(plate.r, plate.g, plate.b);
  }
  for (let i = 0; i < 3; i++) {
    for (let j = 0; j < 3; j++) {
      const height = 0.42 * ((i + j) % 2 ? 1.15 : 0.8);
      const cone = new ConeGeometry(0.11, height, 4, 1, true).rotateY(TAU / 8).toNonIndexed();
      cone.translate((i - 1) * 0.3, -0.42 + height / 2, (j - 1) * 0.3);
      cone.computeVertexNormals();
      const corners = cone.getAttribute("position").array;
      const normals = cone.getAttribute("normal").array;
      for (let k = 0; k < corners.length; k += 9) {
        faces.addTriangle(corners.slice(k, k + 9), normals.slice(k, k + 3));
        faces.color(steel.r, steel.g, steel.b);
      }
      cone.dispose();
    }
  }
  return faces.geometry();
}

/** The colour of the glow inside the flames. */
const GLOW = new Color("#ff6210");

/** Stacks the steps of one flame in a column one unit high. */
function flameShape(): BufferGeometry {
  const faces = new BoxFaces("uv");
  const glows: number[] = [];
  const high = 1 / FLAME_STEPS.length;
  FLAME_STEPS.forEach(({ wide, glow }, step) => {
    for (let face = 0; face < 6; face++) {
      faces.add(face, 0, (step + 0.5) * high, 0, wide, high, wide);
      glows.push(glow, glow, glow, glow);
    }
  });
  return faces.geometry().setAttribute("flameGlow", new Float32BufferAttribute(glows, 1));
}

/** All flames of the level as one mesh. The graphics card makes them flicker. */
class Flames {
  private readonly mesh: InstancedMesh;
  private readonly heights: InstancedBufferAttribute;
  private readonly fullHeights: Float32Array;
  private readonly time = { value: 0 };
  private readonly lit: boolean[];

  constructor(
    private readonly fires: readonly Block[],
    parent: Object3D,
  ) {
    const count = fires.length * FLAMES;
    const geometry = flameShape();
    const phases = new Float32Array(count);
    this.fullHeights = new Float32Array(count);
    this.mesh = new InstancedMesh(geometry, flameMaterial(this.time), count);
    const place = new Matrix4();
    const color = new Color();
    fires.forEach(({ x, y, z }, fire) => {
      const start = hash4(x, y, z, 3);
      const growth = Float64Array.from({ length: FLAMES }, (_, flame) =>
        hash4(x, y, z, flame * 4 + 2),
      ).sort();
      for (let flame = 0; flame < FLAMES; flame++) {
        const i = fire * FLAMES + flame;
        const column = (flame % 3) - 1;
        const row = Math.floor(flame / 3) - 1;
        const jitter = (what: number) => hash4(x, y, z, flame * 4 + what);
        place.makeTranslation(
          x + column * 0.28 + (jitter(0) - 0.5) * 0.1,
          y - 0.5,
          z + row * 0.28 + (jitter(1) - 0.5) * 0.1,
        );
        this.mesh.setMatrixAt(i, place);
        this.mesh.setColorAt(i, color.set(FLAME_COLORS[flame % 4]));
        this.fullHeights[i] =
          0.35 + growth[FROM_RIM[flame]] * 0.55 - 0.12 * (Math.abs(column) + Math.abs(row));
        // The tallest flames take turns, so that the fire never sinks as a whole.
        phases[i] = (start + 0.37 * FROM_RIM[flame]) * TAU;
      }
    });
    this.heights = new InstancedBufferAttribute(this.fullHeights.slice(), 1);
    geometry.setAttribute("flameHeight", this.heights);
    geometry.setAttribute("flamePhase", new InstancedBufferAttribute(phases, 1));
    this.lit = fires.map(() => true);
    this.mesh.computeBoundingSphere();
    // Without a flame the mesh has no colours, and its shader would fail.
    if (count > 0) parent.add(this.mesh);
  }

  update(time: number): void {
    this.time.value = time;
    for (let fire = 0; fire < this.fires.length; fire++) {
      const lit = !this.fires[fire].hidden;
      if (lit === this.lit[fire]) continue;
      this.lit[fire] = lit;
      for (let i = fire * FLAMES; i < (fire + 1) * FLAMES; i++) {
        this.heights.array[i] = lit ? this.fullHeights[i] : 0;
      }
      this.heights.needsUpdate = true;
    }
  }

  dispose(): void {
    this.mesh.removeFromParent();
    this.mesh.dispose();
    this.mesh.geometry.dispose();
    (this.mesh.material as MeshBasicMaterial).dispose();
  }
}

function flameMaterial(time: { value: number }): MeshBasicMaterial {
  const material = new MeshBasicMaterial({ fog: false });
  material.onBeforeCompile = (shader) => {
    shader.uniforms.time = time;
    shader.uniforms.glow = { value: GLOW };
    shader.vertexShader = shader.vertexShader
      .replace(
        "#include <common>",
        "#include <common>\nattribute float flameHeight;\nattribute float flamePhase;\nattribute float flameGlow;\nuniform float time;\nuniform vec3 glow;",
      )
      .replace(
        "#include <color_vertex>",
        "#include <color_vertex>\nvColor.rgb = mix(vColor.rgb, glow, flameGlow);",
      )
      .replace(
        "#include <begin_vertex>",
        /* glsl */ `
        float swell = 0.75 + 0.35 * sin(9.0 * time + flamePhase) + 0.15 * sin(23.0 * time + 2.0 * flamePhase);
        float tall = flameHeight > 0.0 ? max(0.08, flameHeight * swell) : 0.0;
        float wide = flameHeight > 0.0 ? 0.2 * (0.8 + 0.2 * sin(7.0 * time + flamePhase)) : 0.0;
        vec3 transformed = position * vec3(wide, tall, wide);
        // The tips sway, the feet stand still.
        transformed.x += 0.07 * position.y * position.y * sin(5.0 * time + 3.0 * flamePhase);
      `,
      );
  };
  material.customProgramCacheKey = () => "flames";
  return material;
}

/** The colour of the film over the ground under water. Without it, sand would look grey through the water. */
const DEPTH = { color: "#0a86b4", opacity: 0.8 };

/** Gives the colour of the level's own light. No lamp reaches the water, so it would shine at night without this. */
function skyLight(world: World): Color {
  const environment = findComponent(levelComponents(world.def), "environment");
  return new Color(environment?.customLight ? environment.ambientSky : "#ffffff");
}

/** Bodies of water. Only their outer faces are drawn, so that no walls show inside. */
class Water {
  private readonly mesh: Mesh<BufferGeometry, MeshBasicMaterial>;
  /** A film over the ground that the water touches. */
  private readonly bed: Mesh<BufferGeometry, MeshBasicMaterial>;
  /** Tells for each block whether it was hidden when the meshes were built. */
  private readonly hidden: boolean[];

  constructor(
    private readonly blocks: readonly Block[],
    private readonly world: World,
    private readonly look: BlockLook,
    parent: Object3D,
  ) {
    this.hidden = blocks.map((block) => block.hidden);
    const seenThrough = { transparent: true, depthWrite: false, side: DoubleSide, forceSinglePass: true };
    const light = skyLight(world);
    const material = new MeshBasicMaterial({
      ...(hasArt("tile_water") ? { map: artTexture("tile_water") } : { color: "#2e94a8" }),
      opacity: 0.75,
      ...seenThrough,
    });
    material.color.multiply(light);
    const { color, opacity } = DEPTH;
    this.mesh = new Mesh(this.surface(), material);
    this.mesh.renderOrder = 5;
    this.bed = new Mesh(
      this.ground(),
      new MeshBasicMaterial({
        color: new Color(color).multiply(light),
        opacity,
        ...seenThrough,
        polygonOffset: true,
        polygonOffsetFactor: -1,
        polygonOffsetUnits: -1,
      }),
    );
    this.bed.renderOrder = 4;
    this.mesh.visible = this.bed.visible = blocks.length > 0;
    parent.add(this.bed, this.mesh);
  }

  update(): void {
    let changed = false;
    for (let i = 0; i < this.blocks.length; i++) {
      const { hidden } = this.blocks[i];
      if (hidden === this.hidden[i]) continue;
      this.hidden[i] = hidden;
      changed = true;
    }
    if (!changed) return;
    this.mesh.geometry.dispose();
    this.bed.geometry.dispose();
    this.mesh.geometry = this.surface();
    this.bed.geometry = this.ground();
  }

  dispose(): void {
    for (const mesh of [this.mesh, this.bed]) {
      mesh.removeFromParent();
      mesh.geometry.dispose();
      mesh.material.dispose();
    }
  }

  private surface(): BufferGeometry {
    const faces = new BoxFaces("uv");
    for (const { x, y, z, hidden } of this.blocks) {
      if (hidden) continue;
      // The water's surface lies a little below the block's top, unless there is more water above.
      const height = this.isWater(this.world.get(x, y + 1, z)) ? 1 : 0.9;
      for (let face = 0; face < 6; face++) {
        const normal = FACE_NORMALS[face];
        const neighbor = this.world.get(x + normal[0], y + normal[1], z + normal[2]);
        if (this.isWater(neighbor) || (face !== TOP && this.look.hidesFace(neighbor))) continue;
        faces.add(face, x, y - (1 - height) / 2, z, 1, height, 1);
        faces.texture(0, 0, 1, 1);
      }
    }
    return faces.geometry();
  }

  private ground(): BufferGeometry {
    const faces = new BoxFaces("uv");
    for (const { x, y, z, hidden } of this.blocks) {
      if (hidden) continue;
      for (let face = 0; face < 6; face++) {
        const [dx, dy, dz] = FACE_NORMALS[face];
        if (face === TOP || !this.look.hidesFace(this.world.get(x + dx, y + dy, z + dz))) continue;
        faces.add(face, x, y, z, 1, 1, 1);
      }
    }
    return faces.geometry();
  }

  private isWater(block: Block | undefined): boolean {
    return block?.type === "water" && !block.hidden;
  }
}
