// A voxel figure drawn in one call in place of one for each joint, for crowds: its joints become the bones of a single
// mesh. Outlines and silhouettes are further meshes over the same bones.
import {
  type Bone,
  type BufferGeometry,
  Float32BufferAttribute,
  type Material,
  Matrix4,
  Mesh,
  Skeleton,
  SkinnedMesh,
  Sphere,
  Uint16BufferAttribute,
  Vector3,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import type { BlockChar } from "./block-char";
import { type CharShape, charShape } from "./char-shape";

/** How far an outline stands out, as a share of each part. */
const OUTLINE = 0.08;

interface SkinShape {
  /** With its eyelids. */
  readonly body: BufferGeometry;
  readonly outline: BufferGeometry;
}

const shapes = new Map<CharShape, SkinShape>();
const middle = new Vector3();

/** All parts in one; each follows the bone of its place in the list. */
function mergeParts(parts: readonly BufferGeometry[], grown = 0): BufferGeometry {
  return mergeGeometries(
    parts.map((part, bone) => {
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

function partsOf(shape: CharShape): BufferGeometry[] {
  return shape.joints.flatMap(({ geometry }) => geometry ?? []);
}

/** Kept for as long as the page is open, like the shape itself. */
function skinShape(shape: CharShape): SkinShape {
  let skin = shapes.get(shape);
  if (!skin) {
    const parts = partsOf(shape);
    skin = {
      body: mergeParts([...parts, ...shape.lids.map(({ geometry }) => geometry)]),
      outline: mergeParts(parts, OUTLINE),
    };
    shapes.set(shape, skin);
  }
  return skin;
}

export class CharSkin {
  private readonly shape: SkinShape;
  private readonly skeleton: Skeleton;
  private readonly lids: readonly Mesh[];
  private readonly bounds: Sphere;

  /** Takes over the drawing of the figure, which goes on moving it. `height` is in world units. */
  constructor(
    private readonly char: BlockChar,
    height: number,
  ) {
    const shape = charShape(char.sheet);
    this.shape = skinShape(shape);
    const meshes = new Map<BufferGeometry, Mesh<BufferGeometry, Material>>();
    char.root.traverse((part) => {
      if (part instanceof Mesh) meshes.set(part.geometry, part);
    });
    const joints = partsOf(shape).map((geometry) => meshes.get(geometry)!);
    this.lids = shape.lids.map(({ geometry }) => meshes.get(geometry)!);
    const bones = [...joints, ...this.lids];
    // They are drawn no more themselves; what hangs on them still is, within the figure's one shadow.
    for (const bone of bones) bone.layers.disableAll();
    for (const mesh of meshes.values()) mesh.castShadow = false;
    this.skeleton = new Skeleton(
      bones as unknown as Bone[],
      bones.map(() => new Matrix4()),
    );
    // Room for raised arms and a long tail.
    this.bounds = new Sphere(new Vector3(0, height / 2, 0), height);
    this.add(this.shape.body, joints[0].material).castShadow = true;
  }

  /** Stands round the figure; the material shows back faces alone. */
  addOutline(material: Material): SkinnedMesh {
    return this.add(this.shape.outline, material);
  }

  /** The figure again, all in this material. */
  addSilhouette(material: Material): SkinnedMesh {
    return this.add(this.shape.body, material);
  }

  /** After each update of the figure: bones can't be hidden, so open eyes have no lids. */
  update(): void {
    for (const lid of this.lids) lid.scale.setScalar(lid.visible ? 1 : 0);
  }

  /** The figure and the materials stay their owner's to dispose of. */
  dispose(): void {
    this.skeleton.dispose();
  }

  private add(geometry: BufferGeometry, material: Material): SkinnedMesh {
    const mesh = new SkinnedMesh(geometry, material);
    mesh.bind(this.skeleton, new Matrix4());
    mesh.boundingSphere = this.bounds;
    this.char.root.add(mesh);
    return mesh;
  }
}
