// What shows a voxel figure: one mesh for the whole animal, drawn in one call, whose bones are the figure's joints.
// Outlines and silhouettes are further meshes over the same bones.
import {
  type Bone,
  type BufferGeometry,
  Float32BufferAttribute,
  type Material,
  Matrix4,
  type Object3D,
  Skeleton,
  SkinnedMesh,
  Sphere,
  Uint16BufferAttribute,
  Vector3,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import type { CharShape } from "./char-shape";

/** How far an outline stands out, as a share of each part. */
const OUTLINE = 0.08;

/** By shape, and kept for as long as the page is open, like the shape itself. */
const bodies = new Map<CharShape, BufferGeometry>();
const outlines = new Map<CharShape, BufferGeometry>();
const middle = new Vector3();

/** All parts in one; each follows the bone of its place in the list. */
function mergeParts(parts: readonly (BufferGeometry | null)[], grown = 0): BufferGeometry {
  return mergeGeometries(
    parts.flatMap((part, bone) => {
      if (!part) return [];
      const geometry = part.clone();
      const { count } = geometry.getAttribute("position");
      geometry.computeBoundingBox();
      geometry.boundingBox!.getCenter(middle).multiplyScalar(-grown);
      geometry.scale(1 + grown, 1 + grown, 1 + grown).translate(middle.x, middle.y, middle.z);
      const only = (value: number) => Array.from({ length: 4 * count }, (_, i) => (i % 4 === 0 ? value : 0));
      geometry.setAttribute("skinIndex", new Uint16BufferAttribute(only(bone), 4));
      geometry.setAttribute("skinWeight", new Float32BufferAttribute(only(1), 4));
      return geometry;
    }),
  );
}

function bodyOf(shape: CharShape): BufferGeometry {
  let body = bodies.get(shape);
  if (!body) {
    body = mergeParts([...shape.joints, ...shape.lids].map(({ geometry }) => geometry));
    bodies.set(shape, body);
  }
  return body;
}

/** Without eyelids. */
function outlineOf(shape: CharShape): BufferGeometry {
  let outline = outlines.get(shape);
  if (!outline) {
    outline = mergeParts(
      shape.joints.map(({ geometry }) => geometry),
      OUTLINE,
    );
    outlines.set(shape, outline);
  }
  return outline;
}

export class CharSkin {
  private readonly skeleton: Skeleton;
  private readonly bounds: Sphere;

  /** `bones` are those of the shape's joints, then those of its eyelids. `height` is in the parent's units. */
  constructor(
    private readonly parent: Object3D,
    private readonly shape: CharShape,
    bones: Bone[],
    height: number,
    material: Material,
  ) {
    // The parts are drawn where their bones are.
    this.skeleton = new Skeleton(
      bones,
      bones.map(() => new Matrix4()),
    );
    // Room for raised arms and a long tail.
    this.bounds = new Sphere(new Vector3(0, height / 2, 0), height);
    this.add(bodyOf(shape), material).castShadow = true;
  }

  /** Stands round the figure; the material shows back faces alone. */
  addOutline(material: Material): SkinnedMesh {
    return this.add(outlineOf(this.shape), material);
  }

  /** The figure again, all in this material. */
  addSilhouette(material: Material): SkinnedMesh {
    return this.add(bodyOf(this.shape), material);
  }

  /** The materials stay their owner's to dispose of. */
  dispose(): void {
    this.skeleton.dispose();
  }

  private add(geometry: BufferGeometry, material: Material): SkinnedMesh {
    const mesh = new SkinnedMesh(geometry, material);
    mesh.bind(this.skeleton, new Matrix4());
    mesh.boundingSphere = this.bounds;
    this.parent.add(mesh);
    return mesh;
  }
}
