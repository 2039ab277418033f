// Drawing one shape in many places with one call. A stamp is cleared and set anew in every frame, so nothing has
// to be kept in step with the run.
import {
  type BufferGeometry,
  type Color,
  DynamicDrawUsage,
  Group,
  InstancedBufferAttribute,
  InstancedMesh,
  type Material,
  type Matrix4,
  MeshStandardMaterial,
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

/** Place, size and attitude: turned, then pitched, then rolled. */
export interface Stance {
  x: number;
  y: number;
  z: number;
  size: number;
  yaw: number;
  roll: number;
  pitch: number;
}

const stance: Stance = { x: 0.5, y: 0.5, z: 0.5, size: 0.5, yaw: 0.5, roll: 0.5, pitch: 0.5 };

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
  stance.x = x;
  stance.y = y;
  stance.z = z;
  stance.size = size;
  stance.yaw = yaw;
  stance.roll = roll;
  stance.pitch = pitch;
  return poseAs(into, stance);
}

/** For what is drawn by the hundred: many numbers handed to a call are garbage afterwards, a record is not. */
export function poseAs(matrix: Matrix4, stance: Readonly<Stance>): Matrix4 {
  const { size } = stance;
  const cosPitch = Math.cos(stance.pitch);
  const sinPitch = Math.sin(stance.pitch);
  const cosYaw = Math.cos(stance.yaw);
  const sinYaw = Math.sin(stance.yaw);
  const cosRoll = Math.cos(stance.roll);
  const sinRoll = Math.sin(stance.roll);
  const to = matrix.elements;
  to[0] = size * (cosYaw * cosRoll + sinYaw * sinPitch * sinRoll);
  to[1] = size * cosPitch * sinRoll;
  to[2] = size * (cosYaw * sinPitch * sinRoll - sinYaw * cosRoll);
  to[3] = 0;
  to[4] = size * (sinYaw * sinPitch * cosRoll - cosYaw * sinRoll);
  to[5] = size * cosPitch * cosRoll;
  to[6] = size * (sinYaw * sinRoll + cosYaw * sinPitch * cosRoll);
  to[7] = 0;
  to[8] = size * cosPitch * sinYaw;
  to[9] = -size * sinPitch;
  to[10] = size * cosPitch * cosYaw;
  to[11] = 0;
  to[12] = stance.x;
  to[13] = stance.y;
  to[14] = stance.z;
  to[15] = 1;
  return matrix;
}
