// Draws the block world. The ground is built in chunks: all at once, or nearest first while the game runs.
import { Group, InstancedMesh, Mesh, type Object3D } from "three";
import { toonMaterial } from "../assets/art";
import { BlockLook } from "./block-look";
import { BoxFaces } from "./box-faces";
import { applyCutaway } from "./cutaway";
import { Decor } from "./decor";
import { Elements } from "./elements";
import { SwitchingCells } from "./switching-cells";
import { Terrain } from "./terrain";
import { UNDERSIDE_CONTEXT, Underside } from "./underside";
import type { Block, World } from "./world";

/** Small levels are mostly in sight as a whole: fewer pieces are cheaper there. */
const CHUNK_SIZE = { streamed: 16, whole: 32 };

/** For lips, undersides and decor of every level. */
const SCENERY = applyCutaway(toonMaterial({ vertexColors: true }));

export interface MapArea {
  readonly minX: number;
  readonly minZ: number;
  readonly maxX: number;
  readonly maxZ: number;
}

interface WorldRendererOptions {
  /** Chunks wait for `stream` instead of being built at once. */
  stream?: boolean;
}

interface Chunk {
  readonly x: number;
  readonly z: number;
  readonly centerX: number;
  readonly centerZ: number;
  readonly root: Group;
  readonly blocks: Block[];
  /** Building steps done so far. */
  steps: number;
}

export class WorldRenderer {
  readonly root = new Group();
  /** Told of each piece of ground that streaming adds. */
  onBuilt: ((area: MapArea) => void) | null = null;

  private readonly look: BlockLook;
  private readonly underside: Underside;
  private readonly terrain: Terrain;
  private readonly decor: Decor;
  private readonly switching: SwitchingCells;
  private readonly elements: Elements;
  /** Where scenery is gathered before it becomes a mesh. */
  private readonly faces = new BoxFaces("color");
  private readonly chunks = new Map<string, Chunk>();
  private readonly waiting: Chunk[];
  private readonly chunkSize: number;
  private time = 0;

  /** Ground, undersides and decor of a chunk, in the order in which they are built. */
  private readonly steps: readonly ((chunk: Chunk) => void)[] = [
    (chunk) => this.buildGround(chunk),
    (chunk) => this.buildUnderside(chunk),
    (chunk) => this.buildDecor(chunk),
  ];

  constructor(
    private readonly world: World,
    /** Blocks that are drawn greyed and bare. */
    dim: (block: Block) => boolean = () => false,
    private readonly opts: WorldRendererOptions = {},
  ) {
    const { streamed } = this;
    this.chunkSize = CHUNK_SIZE[streamed ? "streamed" : "whole"];
    this.look = new BlockLook(world);
    this.underside = new Underside(world, this.look, dim, streamed ? 1 : 4);
    this.terrain = new Terrain(world, this.look, this.underside, dim, streamed);
    this.decor = new Decor(world, this.look, dim);
    this.switching = new SwitchingCells(world, this.look, this.root);
    this.elements = new Elements(world, this.look, this.root);
    for (const block of world.blocks) {
      if (this.look.isStatic(block)) this.chunkAt(block.x, block.z).blocks.push(block);
    }
    this.waiting = [...this.chunks.values()];
    if (!streamed) this.stream(0, 0, Infinity, Infinity);
  }

  /** The level is built bit by bit, round the camera. */
  get streamed(): boolean {
    return Boolean(this.opts.stream);
  }

  /** Chunks that are not finished. */
  get pendingChunks(): number {
    return this.waiting.length;
  }

  /** Builds chunks near (x, z), nearest first, until the time is spent. Answers how many still wait. */
  stream(x: number, z: number, radius: number, budgetMs: number): number {
    const end = performance.now() + budgetMs;
    let before = performance.now();
    let now = before;
    // Stops when a step like the last one would no longer fit.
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

  /** Shows only the chunks near a point. */
  setFocus(x: number, z: number, radius: number): void {
    // From a chunk's middle to its corner, and a little more.
    const reach = radius + 0.75 * this.chunkSize;
    for (const chunk of this.chunks.values()) {
      chunk.root.visible = distance(chunk, x, z) < reach;
    }
  }

  /** Grows what a streamed level plants, ahead of play. */
  prewarmDecor(): void {
    if (this.streamed && this.world.def.decor?.auto !== false) this.decor.prewarm();
  }

  /** Swaps the picture of a block that can come and go. */
  setSkin(block: Block, artKey: string): void {
    this.switching.setSkin(block, artKey);
  }

  /** The cell's fire was put out: its charred ground stays. */
  extinguish(x: number, y: number, z: number): void {
    const block = this.world.get(x, y, z);
    if (block) this.elements.extinguish(block);
  }

  update(dt: number): void {
    this.time += dt;
    this.switching.update(dt, this.time);
    this.elements.update(dt, this.time);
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
    this.elements.dispose();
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

  /** Place in the queue of the chunk to work on: one that is begun, else the nearest. */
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
    // Blocks reach half a unit past their cell's number, and trees further: the neighbours' rim is told too.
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

  /** The chunk's own blocks and those of its neighbours that lie near. */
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

  /** Turns the faces gathered last into a mesh of the chunk. */
  private addScenery(chunk: Chunk, shadows: boolean): void {
    if (!this.faces.count) return;
    const mesh = new Mesh(this.faces.geometry(), SCENERY);
    mesh.castShadow = mesh.receiveShadow = shadows;
    this.place(chunk, mesh);
  }

  /** Nothing in a chunk moves, so its matrices are never computed again. */
  private place(chunk: Chunk, mesh: Object3D): void {
    mesh.matrixAutoUpdate = false;
    chunk.root.add(mesh);
  }
}

/** In every frame for every chunk, where `Math.hypot` would make garbage. */
function distance({ centerX, centerZ }: Chunk, x: number, z: number): number {
  return Math.sqrt((centerX - x) ** 2 + (centerZ - z) ** 2);
}
