// Takes away the dirt that the player could never see, and so never clean.
import {
  BackSide,
  BufferAttribute,
  BufferGeometry,
  DoubleSide,
  Matrix3,
  type Mesh,
  Ray,
  Vector3,
} from "three";
import { MeshBVH } from "three-mesh-bvh";
import { DIRT_FAINTEST } from "./dirt-kinds";
import { type DirtLayers, isShownInScene, type PaintEntry } from "./dirt-layers";

/** A removable piece is left out if a smaller share of it than this can be seen. */
const PIECE_SEEN = 0.3;

const sideOf = (mesh: Mesh) => (Array.isArray(mesh.material) ? mesh.material[0] : mesh.material).side;

/** Everything that can hide dirt from the player, as one search tree over triangles in the world. */
class Occluders {
  private readonly owners: Mesh[] = [];
  private readonly first: number[] = [];
  private readonly tree: MeshBVH;

  constructor(entries: readonly PaintEntry[]) {
    const points: number[] = [];
    const point = new Vector3();
    for (const { mesh, options } of entries) {
      if (options.removable || sideOf(mesh) === BackSide || !isShownInScene(mesh)) continue;
      const { drawRange, index } = mesh.geometry;
      const positions = mesh.geometry.getAttribute("position");
      this.owners.push(mesh);
      this.first.push(points.length / 9);
      const count = Math.min(drawRange.count, index?.count ?? positions.count);
      for (let i = 0; i < count; i++) {
        point.fromBufferAttribute(positions, index ? index.getX(i) : i).applyMatrix4(mesh.matrixWorld);
        points.push(point.x, point.y, point.z);
      }
    }
    const geometry = new BufferGeometry();
    geometry.setAttribute("position", new BufferAttribute(new Float32Array(points), 3));
    this.tree = new MeshBVH(geometry, { indirect: true });
  }

  firstOn(ray: Ray, length: number): Mesh | null {
    const hit = this.tree.raycastFirst(ray, DoubleSide, 0, length);
    if (!hit || typeof hit.faceIndex !== "number") return null;
    let low = 0;
    let high = this.first.length - 1;
    while (low < high) {
      const middle = (low + high + 1) >> 1;
      if (this.first[middle] <= hit.faceIndex) low = middle;
      else high = middle - 1;
    }
    return this.owners[low];
  }
}

/** Removes dirt that the player can never see. Dirt closer than `reach` to some that can be seen stays. */
export function prune(dirt: DirtLayers, viewpoints: readonly Vector3[], reach: number): void {
  const occluders = new Occluders(dirt.entries);
  for (const entry of dirt.entries) {
    if (entry.dirt.length === 0 || entry.options.noPrune) continue;
    dropFaint(entry);
    const dirty = dirtyVertices(entry);
    if (dirty.length === 0) continue;
    const kept = keepNear(entry, seenVertices(entry, dirty, viewpoints, occluders), dirty, reach);
    const gone = entry.options.removable === true && kept.size < PIECE_SEEN * dirty.length;
    if (gone) {
      entry.mesh.visible = false;
      entry.done = true;
    }
    for (const attribute of entry.dirt) {
      for (const vertex of dirty) {
        if (gone || !kept.has(vertex)) attribute.array.fill(0, vertex * 4, vertex * 4 + 4);
      }
      attribute.needsUpdate = true;
    }
  }
}

function dropFaint({ dirt }: PaintEntry): void {
  for (const [place, { array }] of dirt.entries()) {
    for (let at = 0; at < array.length; at++) {
      if (array[at] < DIRT_FAINTEST[4 * place + (at & 3)]) array[at] = 0;
    }
  }
}

function dirtyVertices({ dirt }: PaintEntry): number[] {
  const vertices: number[] = [];
  for (let vertex = 0; vertex < dirt[0].count; vertex++) {
    let sum = 0;
    for (const { array } of dirt) for (let k = 0; k < 4; k++) sum += array[vertex * 4 + k];
    if (sum > 0) vertices.push(vertex);
  }
  return vertices;
}

/** Tells which vertices can be seen. One vertex speaks for all that lie beside it and face the same way. */
function seenVertices(
  { mesh }: PaintEntry,
  dirty: readonly number[],
  viewpoints: readonly Vector3[],
  occluders: Occluders,
): { seen: Set<number>; seeds: number[] } {
  const positions = mesh.geometry.getAttribute("position");
  const normals = mesh.geometry.getAttribute("normal");
  const turn = new Matrix3().getNormalMatrix(mesh.matrixWorld);
  const bothSides = sideOf(mesh) === DoubleSide;
  const answers = new Map<string, boolean>();
  const seen = new Set<number>();
  const seeds: number[] = [];
  const point = new Vector3();
  const normal = new Vector3();
  const ray = new Ray();
  const isSeen = () =>
    viewpoints.some((view) => {
      ray.direction.copy(view).sub(point);
      const length = ray.direction.length();
      ray.direction.divideScalar(length);
      if (!bothSides && normal.dot(ray.direction) < 0.08) return false;
      ray.origin.copy(point).addScaledVector(ray.direction, 0.03).addScaledVector(normal, 0.004);
      const first = occluders.firstOn(ray, length);
      return first === null || first === mesh;
    });
  for (const vertex of dirty) {
    point.fromBufferAttribute(positions, vertex);
    normal.fromBufferAttribute(normals, vertex);
    const place = [point.x, point.y, point.z].map((at) => Math.round(at * 10));
    const key = [...place, normal.x > 0, normal.y > 0, normal.z > 0].join();
    let answer = answers.get(key);
    if (answer === undefined) {
      point.applyMatrix4(mesh.matrixWorld);
      normal.applyNormalMatrix(turn);
      answer = isSeen();
      answers.set(key, answer);
      if (answer) seeds.push(vertex);
    }
    if (answer) seen.add(vertex);
  }
  return { seen, seeds };
}

function keepNear(
  { mesh }: PaintEntry,
  { seen, seeds }: { seen: Set<number>; seeds: readonly number[] },
  dirty: readonly number[],
  reach: number,
): Set<number> {
  const positions = mesh.geometry.getAttribute("position");
  const scale = new Vector3().setFromMatrixScale(mesh.matrixWorld);
  const far = (reach * 0.8 * 3) / (scale.x + scale.y + scale.z);
  const keyOf = (x: number, y: number, z: number) => (x * 73856093) ^ (y * 19349663) ^ (z * 83492791);
  const cellAt = (at: number) => Math.floor(at / far);
  const cells = new Map<number, number[]>();
  for (const vertex of dirty) {
    const key = keyOf(
      cellAt(positions.getX(vertex)),
      cellAt(positions.getY(vertex)),
      cellAt(positions.getZ(vertex)),
    );
    const cell = cells.get(key);
    if (cell) cell.push(vertex);
    else cells.set(key, [vertex]);
  }
  const point = new Vector3();
  const other = new Vector3();
  for (const seed of seeds) {
    point.fromBufferAttribute(positions, seed);
    for (let i = 0; i < 27; i++) {
      const key = keyOf(
        cellAt(point.x) + (i % 3) - 1,
        cellAt(point.y) + (Math.floor(i / 3) % 3) - 1,
        cellAt(point.z) + Math.floor(i / 9) - 1,
      );
      for (const vertex of cells.get(key) ?? []) {
        if (other.fromBufferAttribute(positions, vertex).distanceTo(point) < far) seen.add(vertex);
      }
    }
  }
  return seen;
}
