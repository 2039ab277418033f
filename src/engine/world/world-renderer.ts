// Draws the blocks of a level. Its ground is built in square chunks: all at once, or during play and the nearest
// first.
import { Group, InstancedMesh, Mesh, type Object3D } from "three";
import { toonMaterial } from "../assets/art";
import { BlockLook } from "./block-look";
import { BoxFaces } from "./box-faces";
import { BoxMesh } from "./box-mesh";
import { applyCutaway } from "./cutaway";
import { Decor } from "./decor";
import { PassableBlocks } from "./passable-blocks";
import { SwitchingCells } from "./switching-cells";
import { Terrain } from "./terrain";
import { UNDERSIDE_CONTEXT, Underside } from "./underside";
import type { Block, World } from "./world";

/** Small levels can mostly be seen as a whole, so a few large chunks are cheaper there. */
const CHUNK_SIZE = { streamed: 16, whole: 32 };

/** The material of hanging grass, undersides and plants in all levels. */
const SCENERY = applyCutaway(toonMaterial({ vertexColors: true }));

export interface MapArea {
  readonly minX: number;
  readonly minZ: number;
  readonly maxX: number;
  readonly maxZ: number;
}

interface WorldRendererOptions {
  /** Chunks are built by `stream`, bit by bit, instead of all at once. */
  stream?: boolean;
}

interface Chunk {
  readonly x: number;
  readonly z: number;
  readonly centerX: number;
  readonly centerZ: number;
  readonly root: Group;
  readonly blocks: Block[];
  /** How many building steps are done. */
  steps: number;
}

export class WorldRenderer {
  readonly root = new Group();
  /** Is called for each piece of ground that `stream` has finished. */
  onBuilt: ((area: MapArea) => void) | null = null;

  private readonly look: BlockLook;
  private readonly underside: Underside;
  private readonly terrain: Terrain;
  private readonly decor: Decor;
  private readonly switching: SwitchingCells;
  private readonly passable: PassableBlocks;
  /** Collects the faces of a piece of scenery before they become a mesh. */
  private readonly faces = new BoxFaces("color");
  private readonly chunks = new Map<string, Chunk>();
  private readonly waiting: Chunk[];
  private readonly chunkSize: number;
  private time = 0;

  /** The steps that build a chunk, in their order. */
  private readonly steps: readonly ((chunk: Chunk) => void)[] = [
    (chunk) => this.buildGround(chunk),
    (chunk) => this.buildUnderside(chunk),
    (chunk) => this.buildDecor(chunk),
  ];

  constructor(
    private readonly world: World,
    /** Tells which blocks are drawn in grey and without plants. */
    isDimmed: (block: Block) => boolean = () => false,
    private readonly opts: WorldRendererOptions = {},
  ) {
    const { streamed } = this;
    this.chunkSize = CHUNK_SIZE[streamed ? "streamed" : "whole"];
    this.look = new BlockLook(world);
    this.underside = new Underside(world, this.look, isDimmed, streamed ? 1 : 4);
    this.terrain = new Terrain(world, this.look, this.underside, isDimmed, streamed);
    this.decor = new Decor(world, this.look, isDimmed);
    this.switching = new SwitchingCells(world, this.look, this.root);
    this.passable = new PassableBlocks(world, this.look, this.root);
    for (const block of world.blocks) {
      if (this.look.isStatic(block)) this.chunkAt(block.x, block.z).blocks.push(block);
    }
    this.waiting = [...this.chunks.values()];
    if (!streamed) this.stream(0, 0, Infinity, Infinity);
  }

  /** Tells whether the level is built bit by bit around the camera. */
  get streamed(): boolean {
    return Boolean(this.opts.stream);
  }

  /** The number of chunks that aren't finished. */
  get pendingChunks(): number {
    return this.waiting.length;
  }

  /** Builds chunks near (x, z), the nearest first, until the time is used up. Gives the number of unfinished chunks. */
  stream(x: number, z: number, radius: number, budgetMs: number): number {
    const end = performance.now() + budgetMs;
    let before = performance.now();
    let now = before;
    // The loop stops when another step as long as the last one would take too much time.
    while (now + (now - before) <= end) {
      const next = this.nextChunk(x, z, radius + this.chunkSize);
      if (next < 0) break;
      const chunk = this.waiting[next];
      this.steps[chunk.steps](chunk);
      chunk.steps++;
      if (chunk.steps === this.steps.length) this.finish(chunk, next);
      before = now;
      now = performance.now();
    }
    return this.waiting.length;
  }

  /** Shows the chunks near a point and hides all others. */
  setFocus(x: number, z: number, radius: number): void {
    // This is the distance from a chunk's middle to its corner, and a little more.
    const reach = radius + 0.75 * this.chunkSize;
    for (const chunk of this.chunks.values()) {
      chunk.root.visible = distance(chunk, x, z) < reach;
    }
  }

  /** Builds the shapes of plants and stones before play begins, if the level needs them later. */
  prewarmDecor(): void {
    if (this.streamed && this.world.def.decor?.auto !== false) this.decor.prewarm();
  }

  /** Changes the picture of a block that can appear and vanish. */
  setSkin(block: Block, artKey: string): void {
    this.switching.setSkin(block, artKey);
  }

  /** Must be called when the fire of this cell was put out, so that its charred ground stays. */
  extinguish(x: number, y: number, z: number): void {
    const block = this.world.get(x, y, z);
    if (block) this.passable.extinguish(block);
  }

  update(dt: number): void {
    this.time += dt;
    this.switching.update(dt, this.time);
    this.passable.update(dt, this.time);
  }

  dispose(): void {
    this.root.removeFromParent();
    for (const chunk of this.chunks.values()) {
      for (const mesh of chunk.root.children) {
        if (mesh instanceof Mesh) mesh.geometry.dispose();
        if (mesh instanceof InstancedMesh) mesh.dispose();
      }
    }
    this.switching.dispose();
    this.passable.dispose();
    this.terrain.dispose();
    this.look.dispose();
  }

  private chunkAt(x: number, z: number): Chunk {
    const column = Math.floor(x / this.chunkSize);
    const row = Math.floor(z / this.chunkSize);
    const key = `${column},${row}`;
    let chunk = this.chunks.get(key);
    if (!chunk) {
      chunk = {
        x: column,
        z: row,
        centerX: (column + 0.5) * this.chunkSize,
        centerZ: (row + 0.5) * this.chunkSize,
        root: new Group(),
        blocks: [],
        steps: 0,
      };
      this.chunks.set(key, chunk);
      this.root.add(chunk.root);
    }
    return chunk;
  }

  /** Gives the place in the queue of the chunk to work on: one that is begun, else the nearest. It is -1 if no chunk
   * is near enough. */
  private nextChunk(x: number, z: number, radius: number): number {
    let nearest = -1;
    let nearestDistance = radius;
    for (let i = 0; i < this.waiting.length; i++) {
      const chunk = this.waiting[i];
      if (chunk.steps > 0) return i;
      const far = distance(chunk, x, z);
      if (far > nearestDistance || (far === nearestDistance && nearest >= 0)) continue;
      nearest = i;
      nearestDistance = far;
    }
    return nearest;
  }

  private finish({ centerX, centerZ }: Chunk, place: number): void {
    this.waiting.splice(place, 1);
    // Blocks reach half a unit beyond their cell's centre, and trees reach farther, so the area includes the edges of
    // the neighbours.
    const reach = this.chunkSize / 2 + 1;
    this.onBuilt?.({
      minX: centerX - 0.5 - reach,
      minZ: centerZ - 0.5 - reach,
      maxX: centerX - 0.5 + reach,
      maxZ: centerZ - 0.5 + reach,
    });
  }

  private buildGround(chunk: Chunk): void {
    for (const mesh of this.terrain.build(chunk.blocks)) this.place(chunk, mesh);
  }

  private buildUnderside(chunk: Chunk): void {
    this.underside.addTo(this.faces.clear(), chunk.blocks, this.blocksRound(chunk, UNDERSIDE_CONTEXT));
    this.addScenery(chunk, false);
  }

  private buildDecor(chunk: Chunk): void {
    this.terrain.addLips(this.faces.clear(), chunk.blocks);
    this.decor.addTo(this.faces, chunk.blocks);
    this.addScenery(chunk, true);
  }

  /** Gives the chunk's blocks and those of its neighbours that are near. */
  private blocksRound(chunk: Chunk, margin: number): Block[] {
    const reach = this.chunkSize / 2 + margin;
    const near: Block[] = [];
    for (let x = chunk.x - 1; x <= chunk.x + 1; x++) {
      for (let z = chunk.z - 1; z <= chunk.z + 1; z++) {
        for (const block of this.chunks.get(`${x},${z}`)?.blocks ?? []) {
          const far = Math.max(Math.abs(block.x - chunk.centerX), Math.abs(block.z - chunk.centerZ));
          if (far <= reach) near.push(block);
        }
      }
    }
    return near;
  }

  /** Turns the collected faces into a mesh of the chunk. */
  private addScenery(chunk: Chunk, shadows: boolean): void {
    if (!this.faces.count) return;
    const mesh = new BoxMesh(this.faces.geometry(), SCENERY);
    mesh.castShadow = mesh.receiveShadow = shadows;
    this.place(chunk, mesh);
  }

  /** Adds a mesh to the chunk. It never moves, so its matrix need not be computed in each frame. */
  private place(chunk: Chunk, mesh: Object3D): void {
    mesh.matrixAutoUpdate = false;
    chunk.root.add(mesh);
  }
}

/** Gives the distance to a chunk's centre. It runs for every chunk in every frame, where `Math.hypot` would make
 * garbage. */
function distance({ centerX, centerZ }: Chunk, x: number, z: number): number {
  return Math.sqrt((centerX - x) ** 2 + (centerZ - z) ** 2);
}
