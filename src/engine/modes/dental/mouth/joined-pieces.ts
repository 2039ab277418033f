// Pieces of a mouth that share a material, drawn in one call for as long as they stand still: lines, brackets, rubber.
import { BufferGeometry, type Material, Matrix4, Mesh, type Object3D, type Vector3 } from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";

const ATTRIBUTES = ["position", "normal", "uv"];

interface Piece {
  readonly mesh: Mesh;
  /** What the piece belongs to, such as a tooth, and where that stood. An extracted tooth flies away. */
  readonly owner: Object3D;
  readonly stood: Vector3;
  /** Where the piece's corners end in the list of all. */
  readonly end: number;
  shown: boolean;
}

/** Joins all pieces of these materials that lie in one of the parents. The jaw moves, so it is a parent of its own. */
export function joinPieces(parents: readonly Object3D[], materials: ReadonlySet<Material>): JoinedPieces[] {
  return parents.flatMap((parent) => {
    const alike = new Map<Material, Mesh[]>();
    const collect = (at: Object3D) => {
      for (const child of at.children) {
        if (parents.includes(child)) continue;
        if (child instanceof Mesh && materials.has(child.material)) {
          alike.set(child.material, [...(alike.get(child.material) ?? []), child]);
        }
        collect(child);
      }
    };
    collect(parent);
    return [...alike].flatMap(([material, meshes]) =>
      meshes.length > 1 ? new JoinedPieces(parent, material, meshes) : [],
    );
  });
}

export class JoinedPieces extends Mesh<BufferGeometry, Material> {
  private readonly pieces: readonly Piece[];
  private readonly corners: ArrayLike<number>;

  constructor(parent: Object3D, material: Material, meshes: readonly Mesh[]) {
    const shapes = meshes.map((mesh) => shapeIn(parent, mesh));
    super(mergeGeometries(shapes), material);
    this.corners = this.geometry.index!.array.slice();
    let end = 0;
    this.pieces = meshes.map((mesh, i) => {
      let owner: Object3D = mesh;
      while (owner.parent !== parent) owner = owner.parent!;
      end += shapes[i].index!.count;
      return { mesh, owner, stood: owner.position.clone(), end, shown: false };
    });
    const [first] = meshes;
    this.renderOrder = first.renderOrder;
    this.castShadow = first.castShadow;
    this.receiveShadow = first.receiveShadow;
    this.raycast = () => {};
    parent.add(this);
    this.update();
  }

  /** Call it after pieces may have vanished, appeared, moved or got another material. */
  update(): void {
    let changed = false;
    for (const piece of this.pieces) {
      const { mesh, owner, stood } = piece;
      const stands = mesh.material === this.material && owner.position.equals(stood);
      // Layers hide the piece from cameras alone. Tools still find it.
      if (stands) mesh.layers.disableAll();
      else mesh.layers.set(0);
      const shown = stands && isShownIn(this.parent!, mesh);
      if (shown === piece.shown) continue;
      piece.shown = shown;
      changed = true;
    }
    if (changed) this.listCorners();
  }

  private listCorners(): void {
    const index = this.geometry.index!;
    let start = 0;
    let count = 0;
    for (const { end, shown } of this.pieces) {
      if (shown) for (let i = start; i < end; i++) index.array[count++] = this.corners[i];
      start = end;
    }
    index.needsUpdate = true;
    this.geometry.setDrawRange(0, count);
    this.visible = count > 0;
  }
}

/** Gives the shape of a mesh as it lies in the space of a parent above it. */
function shapeIn(parent: Object3D, mesh: Mesh): BufferGeometry {
  const place = new Matrix4();
  for (let at: Object3D = mesh; at !== parent; at = at.parent!) {
    at.updateMatrix();
    place.premultiply(at.matrix);
  }
  const { index } = mesh.geometry;
  const { count } = mesh.geometry.getAttribute("position");
  const shape = new BufferGeometry();
  for (const name of (mesh.material as Material).vertexColors ? [...ATTRIBUTES, "color"] : ATTRIBUTES) {
    shape.setAttribute(name, mesh.geometry.getAttribute(name).clone());
  }
  shape.setIndex(index ? [...index.array] : Array.from({ length: count }, (_, i) => i));
  return shape.applyMatrix4(place);
}

/** Tells whether a mesh would be drawn if its parent is. */
function isShownIn(parent: Object3D, mesh: Mesh): boolean {
  for (let at: Object3D = mesh; at !== parent; at = at.parent!) if (!at.visible) return false;
  return true;
}
