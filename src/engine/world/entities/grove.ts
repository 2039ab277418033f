// Draws trees, rocks and other still figures together, so that a whole piece of ground needs only a few draw calls.
import { type BufferGeometry, Group, InstancedMesh, Matrix4, Mesh, type Object3D, type Vector3 } from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { shareShadowMaterial } from "../instanced-shadows";
import { mergedVoxelMaterial } from "../voxels";

/** The length of a square piece of ground, called a stretch. Stretches out of sight aren't drawn. */
const STRETCH = 20;
/** Plants with more corners than this are drawn in quarters of their piece of ground, down to this length. Then fewer
 * of them are drawn in vain beside the picture. */
const MOST_CORNERS = 20_000;
const SHORTEST = 5;
/** From this many copies on, a figure gets a mesh of its own. Fewer copies are cheaper in the mesh that joins all
 * others. */
const COPIES = 4;

interface Plant {
  readonly root: Object3D;
  /** This part is hidden while the grove draws it. It is shown again as soon as the figure is moved or hidden. */
  readonly part: Object3D;
  /** What `part` looks like, as one coloured shape. */
  readonly shape: BufferGeometry;
  readonly place: Matrix4;
}

const groves = new WeakMap<Object3D, Grove>();
const moved = new Matrix4();

/** Lets the grove draw a figure for as long as it stands still. `part` is a child of `root`. */
export function joinGrove(root: Object3D, part: Object3D, shape: BufferGeometry): void {
  const plant: Plant = { root, part, shape, place: new Matrix4() };
  let grove: Grove | undefined;
  root.addEventListener("added", () => {
    const ground = root.parent!;
    grove = groves.get(ground) ?? new Grove(ground);
    grove.plant(plant);
  });
  root.addEventListener("removed", () => grove?.leave(plant));
}

class Grove extends Group {
  private readonly stretches = new Map<string, Stretch>();
  /** How many figures stand on this ground, including those that are drawn on their own again. */
  private members = 0;

  constructor(private readonly ground: Object3D) {
    super();
    groves.set(ground, this);
    ground.add(this);
  }

  plant(plant: Plant): void {
    const { part, place, root } = plant;
    root.updateMatrix();
    part.updateMatrix();
    place.copy(root.matrix);
    this.stretchAt(root.position).plant(plant);
    this.members++;
  }

  leave(plant: Plant): void {
    for (const stretch of this.stretches.values()) stretch.uproot(plant);
    this.members--;
    if (this.members > 0) return;
    groves.delete(this.ground);
    this.removeFromParent();
    for (const stretch of this.stretches.values()) stretch.clearMeshes();
  }

  /** The renderer calls this before each frame. */
  override updateMatrixWorld(force?: boolean): void {
    for (const stretch of this.stretches.values()) stretch.update();
    super.updateMatrixWorld(force);
  }

  private stretchAt(place: Vector3): Stretch {
    const name = squareAt(place, STRETCH);
    let stretch = this.stretches.get(name);
    if (!stretch) {
      stretch = new Stretch();
      this.stretches.set(name, stretch);
      this.add(stretch);
    }
    return stretch;
  }
}

class Stretch extends Group {
  private readonly plants = new Set<Plant>();
  private changed = false;

  plant(plant: Plant): void {
    plant.part.visible = false;
    this.plants.add(plant);
    this.changed = true;
  }

  uproot(plant: Plant): void {
    if (!this.plants.delete(plant)) return;
    plant.part.visible = true;
    this.changed = true;
  }

  update(): void {
    for (const plant of this.plants) {
      const { place, root } = plant;
      root.updateMatrix();
      if (!root.visible || !root.matrix.equals(place)) this.uproot(plant);
    }
    if (!this.changed) return;
    this.changed = false;
    this.clearMeshes();
    if (this.plants.size > 0) this.add(...drawSquare([...this.plants], STRETCH));
  }

  clearMeshes(): void {
    for (const mesh of this.children as Mesh[]) {
      // The shape of copies is shared with other figures, so it isn't freed here.
      if (mesh instanceof InstancedMesh) mesh.dispose();
      else mesh.geometry.dispose();
    }
    this.clear();
  }
}

/** Draws the plants of a square piece of ground with sides of this length. */
function drawSquare(plants: readonly Plant[], length: number): Mesh[] {
  const corners = plants.reduce((sum, { shape }) => sum + shape.getAttribute("position").count, 0);
  if (corners <= MOST_CORNERS || length <= SHORTEST) return drawTogether(plants);
  const half = length / 2;
  const quarters = new Map<string, Plant[]>();
  for (const plant of plants) {
    const name = squareAt(plant.root.position, half);
    quarters.set(name, [...(quarters.get(name) ?? []), plant]);
  }
  return [...quarters.values()].flatMap((quarter) => drawSquare(quarter, half));
}

/** Names the square with sides of this length in which a place lies. */
function squareAt({ x, z }: Vector3, length: number): string {
  return `${Math.floor(x / length)},${Math.floor(z / length)}`;
}

/** Builds one mesh for each figure of which there are many copies, and one that joins all others. */
function drawTogether(plants: readonly Plant[]): Mesh[] {
  const alike = new Map<BufferGeometry, Plant[]>();
  for (const plant of plants) alike.set(plant.shape, [...(alike.get(plant.shape) ?? []), plant]);
  const single: BufferGeometry[] = [];
  const meshes: Mesh[] = [];
  for (const [shape, copies] of alike) {
    if (copies.length < COPIES) {
      for (const { part, place } of copies) {
        single.push(shape.clone().applyMatrix4(moved.multiplyMatrices(place, part.matrix)));
      }
      continue;
    }
    const mesh = new InstancedMesh(shape, mergedVoxelMaterial, copies.length);
    for (const [i, { part, place }] of copies.entries()) {
      mesh.setMatrixAt(i, moved.multiplyMatrices(place, part.matrix));
    }
    shareShadowMaterial(mesh);
    meshes.push(mesh);
  }
  if (single.length > 0) meshes.push(new Mesh(mergeGeometries(single), mergedVoxelMaterial));
  for (const mesh of meshes) mesh.castShadow = mesh.receiveShadow = true;
  return meshes;
}
