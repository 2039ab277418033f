// Drawing one shape in many places with one call. A stamp is cleared and set anew in every frame, so nothing has
// to be kept in step with the run.
import {
  type BufferGeometry,
  type Color,
  DynamicDrawUsage,
  Euler,
  Group,
  InstancedBufferAttribute,
  InstancedMesh,
  type Material,
  type Matrix4,
  MeshStandardMaterial,
  Quaternion,
  Vector3,
} from "three";
import { modelShape } from "./model-shapes";
import { uploadPart } from "./upload";

const FIRST_ROOM = 16;

export interface StampOptions {
  /** Each imprint has a colour of its own, which the material's is multiplied by. */
  readonly tinted?: boolean;
  readonly castShadow?: boolean;
  readonly receiveShadow?: boolean;
}

export class Stamp {
  readonly mesh: InstancedMesh;
  private count = 0;
  private readonly matrixRange = { start: 0, count: 0 };
  private readonly colourRange = { start: 0, count: 0 };

  constructor(
    geometry: BufferGeometry,
    material: Material,
    private readonly options: StampOptions = {},
  ) {
    this.mesh = new InstancedMesh(geometry, material, 0);
    this.mesh.frustumCulled = false;
    this.mesh.castShadow = options.castShadow ?? true;
    this.mesh.receiveShadow = options.receiveShadow ?? true;
    this.makeRoom(FIRST_ROOM);
  }

  clear(): void {
    this.count = 0;
  }

  put(matrix: Matrix4, tint?: Color): void {
    const { mesh } = this;
    if (this.count === mesh.instanceMatrix.count) this.makeRoom(2 * this.count);
    matrix.toArray(mesh.instanceMatrix.array, 16 * this.count);
    if (mesh.instanceColor) {
      if (tint) tint.toArray(mesh.instanceColor.array, 3 * this.count);
      else mesh.instanceColor.array.fill(1, 3 * this.count, 3 * this.count + 3);
    }
    this.count++;
  }

  /** Hands over what was set since `clear`. */
  show(): void {
    const { mesh, count } = this;
    mesh.count = count;
    mesh.visible = count > 0;
    if (count === 0) return;
    uploadPart(mesh.instanceMatrix, this.matrixRange, 0, 16 * count);
    if (mesh.instanceColor) uploadPart(mesh.instanceColor, this.colourRange, 0, 3 * count);
  }

  private makeRoom(room: number): void {
    const { mesh } = this;
    // Frees the small buffers on the graphics card; the mesh lives on with larger ones.
    mesh.dispose();
    mesh.instanceMatrix = grown(mesh.instanceMatrix, 16, room);
    if (this.options.tinted) mesh.instanceColor = grown(mesh.instanceColor, 3, room);
  }
}

function grown(old: InstancedBufferAttribute | null, size: number, room: number): InstancedBufferAttribute {
  const values = new Float32Array(size * room);
  if (old) values.set(old.array);
  const attribute = new InstancedBufferAttribute(values, size);
  attribute.setUsage(DynamicDrawUsage);
  return attribute;
}

/** All stamps of the mode, and the paint that the models share. */
export class Stamps {
  readonly root = new Group();
  private readonly paint = new MeshStandardMaterial({ vertexColors: true, roughness: 0.85 });
  private readonly all: Stamp[] = [];
  private readonly models = new Map<string, Stamp>();

  add(geometry: BufferGeometry, material: Material, options?: StampOptions): Stamp {
    const stamp = new Stamp(geometry, material, options);
    this.all.push(stamp);
    this.root.add(stamp.mesh);
    return stamp;
  }

  /** A shape that carries its own colours. */
  addPainted(geometry: BufferGeometry, options?: StampOptions): Stamp {
    return this.add(geometry, this.paint, options);
  }

  model(key: string): Stamp {
    let stamp = this.models.get(key);
    if (!stamp) {
      stamp = this.addPainted(modelShape(key), { tinted: true });
      this.models.set(key, stamp);
    }
    return stamp;
  }

  clear(): void {
    for (const stamp of this.all) stamp.clear();
  }

  show(): void {
    for (const stamp of this.all) stamp.show();
  }

  dispose(): void {
    for (const { mesh } of this.all) {
      mesh.dispose();
      mesh.geometry.dispose();
      for (const material of [mesh.material].flat()) material.dispose();
    }
    this.root.removeFromParent();
  }
}

const place = new Vector3();
const turn = new Quaternion();
const angles = new Euler(0, 0, 0, "YXZ");
const size3 = new Vector3();

/** Sets a matrix to a place, an attitude (turned, then pitched, then rolled) and a size. */
export function pose(
  into: Matrix4,
  x: number,
  y: number,
  z: number,
  size: number,
  yaw = 0,
  roll = 0,
  pitch = 0,
): Matrix4 {
  angles.set(pitch, yaw, roll);
  return into.compose(place.set(x, y, z), turn.setFromEuler(angles), size3.setScalar(size));
}
