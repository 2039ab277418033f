// The dirt of a mouth, held on the vertices of its meshes: painted on, found under a ray, worn away, measured.
import {
  BufferAttribute,
  DynamicDrawUsage,
  type Intersection,
  Matrix3,
  Matrix4,
  type Mesh,
  type Object3D,
  type Ray,
  Raycaster,
  Sphere,
  Vector3,
} from "three";
import { acceleratedRaycast, MeshBVH } from "three-mesh-bvh";
import { clamp } from "../../../core/maths";
import { DIRT_FAINTEST, DIRT_LAYER_INDEX, DIRT_LAYERS, type DirtLayer } from "./dirt-kinds";
import { Neighbours, VertexGrid } from "./vertex-grid";

const DIRT_ATTRIBUTES = ["dirtA", "dirtB", "dirtC"] as const;
/** A removable piece counts as clean when less of its dirt than this is left. */
const PIECE_LEFT = 0.12;
const PIECE_SPEED = 1.8;
/** Every removable piece counts this much in the progress, whatever its size. */
const PIECE_WEIGHT = 40;
const PIECE_LAYERS: ReadonlySet<DirtLayer> = new Set(["comida", "aparelho", "encaixe"]);
const FARTHEST = 500;
const CARIES = DIRT_LAYER_INDEX.carie;
const HOLE = DIRT_LAYER_INDEX.buraco;

export interface PaintOptions {
  /** The mesh stops rays and views, but holds no dirt. */
  readonly blocker?: boolean;
  /** The mesh changes its shape, so its search tree is built by `rebuildTree`. */
  readonly dynamic?: boolean;
  /** The piece is worked on as a whole, and vanishes when it is clean. */
  readonly removable?: boolean;
  readonly noPrune?: boolean;
  /** A hurting tool hurts the patient here. */
  readonly sensitive?: boolean;
  /** The name by which level rules know a press on this mesh. */
  readonly press?: string;
  /** Called instead of hiding a piece that is done. */
  readonly onDone?: () => void;
}

export interface PaintEntry {
  readonly mesh: Mesh;
  readonly options: PaintOptions;
  /** Three vertex attributes with four layers each. A blocker has none. */
  readonly dirt: readonly BufferAttribute[];
  readonly grid: VertexGrid | null;
  /** How much dirt the mesh held when play began. */
  start: number;
  done: boolean;
}

export interface SurfaceHit {
  readonly entry: PaintEntry;
  readonly point: Vector3;
  /** The surface's normal, on the side of the eye. */
  readonly normal: Vector3;
  readonly distance: number;
}

export function isShownInScene(object: Object3D): boolean {
  for (let at: Object3D | null = object; at; at = at.parent) if (!at.visible) return false;
  return true;
}

export class DirtLayers {
  readonly entries: PaintEntry[] = [];
  private readonly byMesh = new Map<Object3D, PaintEntry>();
  readonly initial = new Float64Array(DIRT_LAYERS.length);
  readonly current = new Float64Array(DIRT_LAYERS.length);
  /** For each layer, how many removable pieces hold some of it. */
  private readonly pieces = new Uint16Array(DIRT_LAYERS.length);
  private holeAdded = 0;
  /** Grows with every change that could make a ray hit something else. */
  version = 0;

  private readonly caster = new Raycaster();
  private readonly found: Intersection[] = [];
  private readonly reach = new Sphere();
  private readonly local = new Vector3();
  private readonly scale = new Vector3();
  private readonly inverse = new Matrix4();
  /** The last search for vertices round a hit, kept because a tool asks several times for the same. */
  private readonly neighbours = new Neighbours();
  private nearHit: SurfaceHit | null = null;
  private nearRadius = 0;

  add(mesh: Mesh, options: PaintOptions = {}): PaintEntry {
    const { geometry } = mesh;
    const positions = geometry.getAttribute("position");
    let dirt: BufferAttribute[] = [];
    let grid: VertexGrid | null = null;
    geometry.computeBoundingSphere();
    if (!options.blocker) {
      dirt = DIRT_ATTRIBUTES.map((name) => {
        const attribute = new BufferAttribute(new Float32Array(positions.count * 4), 4);
        attribute.setUsage(DynamicDrawUsage);
        geometry.setAttribute(name, attribute);
        return attribute;
      });
      grid = new VertexGrid(positions, Math.max(0.05, (geometry.boundingSphere?.radius ?? 1) / 12));
    }
    mesh.raycast = acceleratedRaycast;
    if (!options.dynamic) geometry.boundsTree = new MeshBVH(geometry);
    const entry: PaintEntry = { mesh, options, dirt, grid, start: 0, done: false };
    this.entries.push(entry);
    this.byMesh.set(mesh, entry);
    return entry;
  }

  entryOf(mesh: Object3D): PaintEntry | undefined {
    return this.byMesh.get(mesh);
  }

  /** Adds dirt to a layer. Dirt that is already there never becomes less. */
  setLayer(
    mesh: Mesh,
    layer: DirtLayer,
    amount: (position: Vector3, normal: Vector3, vertex: number) => number,
  ): void {
    const entry = this.byMesh.get(mesh);
    const index = DIRT_LAYER_INDEX[layer];
    const dirt = entry?.dirt[index >> 2];
    if (!dirt) return;
    const positions = mesh.geometry.getAttribute("position");
    const normals = mesh.geometry.getAttribute("normal");
    const position = new Vector3();
    const normal = new Vector3();
    for (let vertex = 0; vertex < positions.count; vertex++) {
      position.fromBufferAttribute(positions, vertex);
      normal.fromBufferAttribute(normals, vertex);
      const at = vertex * 4 + (index & 3);
      dirt.array[at] = Math.max(dirt.array[at], clamp(amount(position, normal, vertex), 0, 1));
    }
    dirt.needsUpdate = true;
  }

  /** Takes what is painted now as the whole that the player has to clean. */
  finish(): void {
    this.initial.fill(0);
    this.pieces.fill(0);
    for (const entry of this.entries) {
      entry.start = 0;
      if (entry.dirt.length === 0) continue;
      for (let index = 0; index < DIRT_LAYERS.length; index++) {
        const sum = layerSum(entry, index);
        this.initial[index] += sum;
        entry.start += sum;
        if (sum > 0 && entry.options.removable) this.pieces[index]++;
      }
    }
    this.current.set(this.initial);
    this.holeAdded = 0;
  }

  raycast(ray: Ray): SurfaceHit | null {
    const { caster, found, reach } = this;
    caster.ray.copy(ray);
    caster.far = FARTHEST;
    caster.firstHitOnly = true;
    let best: Intersection | null = null;
    let owner: PaintEntry | null = null;
    for (const entry of this.entries) {
      const { mesh } = entry;
      reach.copy(mesh.geometry.boundingSphere!).applyMatrix4(mesh.matrixWorld);
      if (!ray.intersectsSphere(reach) || !isShownInScene(mesh)) continue;
      found.length = 0;
      mesh.raycast(caster, found);
      for (const hit of found) {
        if (!hit.face || (best && hit.distance >= best.distance)) continue;
        best = hit;
        owner = entry;
        // Meshes behind this hit can't be nearer.
        caster.far = hit.distance;
      }
    }
    if (!best?.face || !owner) return null;
    const turn = new Matrix3().getNormalMatrix(owner.mesh.matrixWorld);
    const normal = best.face.normal.clone().applyNormalMatrix(turn);
    if (normal.dot(ray.direction) > 0) normal.negate();
    return { entry: owner, point: best.point, normal, distance: best.distance };
  }

  /** Gives the average of every layer round the hit. */
  sample(hit: SurfaceHit, radius: number, into: Float64Array): Float64Array {
    const { dirt, done } = hit.entry;
    into.fill(0);
    if (dirt.length === 0 || done) return into;
    const { count, vertices, weights } = this.near(hit, radius);
    let total = 0;
    for (let i = 0; i < count; i++) {
      const weight = weights[i];
      total += weight;
      for (let index = 0; index < into.length; index++) {
        into[index] += weight * dirt[index >> 2].array[vertices[i] * 4 + (index & 3)];
      }
    }
    if (total > 0) for (let index = 0; index < into.length; index++) into[index] /= total;
    return into;
  }

  /** Wears a layer away round the hit, and answers how much went. */
  work(hit: SurfaceHit, layer: DirtLayer, radius: number, amount: number): number {
    const { entry } = hit;
    const index = DIRT_LAYER_INDEX[layer];
    const dirt = entry.dirt[index >> 2];
    if (!dirt || entry.done) return 0;
    let removed = 0;
    if (entry.options.removable) {
      for (let vertex = 0; vertex < dirt.count; vertex++) {
        removed += this.wear(entry, index, vertex, amount * PIECE_SPEED);
      }
    } else {
      const { count, vertices, weights } = this.near(hit, radius);
      for (let i = 0; i < count; i++) {
        removed += this.wear(entry, index, vertices[i], amount * (0.35 + 0.65 * weights[i]));
      }
    }
    if (removed === 0) return 0;
    dirt.needsUpdate = true;
    this.current[index] -= removed;
    if (entry.options.removable) this.checkRemovable(entry);
    return removed;
  }

  /** The share of all dirt that is gone, whatever the level counts. */
  get cleaned(): number {
    let before = 0;
    let left = 0;
    for (let index = 0; index < this.initial.length; index++) {
      before += this.initial[index];
      left += Math.max(0, this.current[index]);
    }
    return before > 0 ? clamp(1 - left / before, 0, 1) : 1;
  }

  /** Tells how much of these layers is cleaned. With `withFill`, drilled holes count too until they are filled. */
  progress(layers: readonly DirtLayer[], withFill: boolean): { done: number; total: number } {
    let done = 0;
    let total = 0;
    for (const layer of layers) {
      const index = DIRT_LAYER_INDEX[layer];
      const initial = this.initial[index];
      if (initial <= 0) continue;
      const share = Math.max(0, initial - Math.max(0, this.current[index])) / initial;
      const pieces = PIECE_LAYERS.has(layer) ? this.pieces[index] : 0;
      const weight = pieces > 0 ? PIECE_WEIGHT * pieces : initial;
      total += weight;
      done += share * weight;
    }
    if (withFill) {
      total += this.initial[CARIES];
      done += Math.max(0, this.holeAdded - Math.max(0, this.current[HOLE]));
    }
    return { done, total };
  }

  /** Builds or drops the search tree of a mesh. A mesh that changes its shape does without one while it moves. */
  rebuildTree({ geometry }: Mesh, build: boolean): void {
    this.version++;
    // The triangles' order must stay, since the index is rewritten with every change of shape.
    if (build) geometry.boundsTree = new MeshBVH(geometry, { indirect: true });
    else delete geometry.boundsTree;
  }

  dispose(): void {
    this.nearHit = null;
    for (const { mesh } of this.entries) delete mesh.geometry.boundsTree;
    this.entries.length = 0;
    this.byMesh.clear();
  }

  private near(hit: SurfaceHit, radius: number): Neighbours {
    const { neighbours } = this;
    if (hit === this.nearHit && radius === this.nearRadius) return neighbours;
    this.nearHit = hit;
    this.nearRadius = radius;
    const { grid, mesh } = hit.entry;
    this.scale.setFromMatrixScale(mesh.matrixWorld);
    const size = Math.max(1e-6, (this.scale.x + this.scale.y + this.scale.z) / 3);
    this.local.copy(hit.point).applyMatrix4(this.inverse.copy(mesh.matrixWorld).invert());
    grid!.near(this.local, radius / size, neighbours);
    return neighbours;
  }

  private wear(entry: PaintEntry, index: number, vertex: number, amount: number): number {
    const dirt = entry.dirt[index >> 2];
    const at = vertex * 4 + (index & 3);
    const value = dirt.array[at];
    if (value <= 0) return 0;
    const left = value - amount;
    dirt.array[at] = left < DIRT_FAINTEST[index] ? 0 : left;
    const gone = value - dirt.array[at];
    if (index === CARIES) this.openHole(entry, vertex, gone);
    return gone;
  }

  private openHole({ dirt }: PaintEntry, vertex: number, gone: number): void {
    const hole = dirt[HOLE >> 2];
    const at = vertex * 4 + (HOLE & 3);
    const before = hole.array[at];
    hole.array[at] = Math.min(1, before + gone);
    // The value is read back as it was stored, with fewer digits: the sums must come out even when all is filled.
    const opened = hole.array[at] - before;
    this.current[HOLE] += opened;
    this.holeAdded += opened;
  }

  private checkRemovable(entry: PaintEntry): void {
    const left = DIRT_LAYERS.reduce((sum, _, index) => sum + layerSum(entry, index), 0);
    if (left > PIECE_LEFT * entry.start) return;
    this.clear(entry);
    // An extracted tooth takes its bracket with it.
    for (const piece of this.entries) if (piece.mesh.parent === entry.mesh) this.clear(piece);
    this.version++;
    if (entry.options.onDone) entry.options.onDone();
    else entry.mesh.visible = false;
  }

  private clear(entry: PaintEntry): void {
    for (let index = 0; index < DIRT_LAYERS.length; index++) this.current[index] -= layerSum(entry, index);
    for (const attribute of entry.dirt) {
      attribute.array.fill(0);
      attribute.needsUpdate = true;
    }
    entry.done = true;
  }
}

function layerSum({ dirt }: PaintEntry, index: number): number {
  const { array } = dirt[index >> 2];
  let sum = 0;
  for (let at = index & 3; at < array.length; at += 4) sum += array[at];
  return sum;
}
