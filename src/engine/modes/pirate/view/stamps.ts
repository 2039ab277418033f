// Draws one shape in many places with one call. A stamp's places are removed and set again in every frame, so nothing
// has to follow the run's changes.
import {
  type BufferGeometry,
  Color,
  DynamicDrawUsage,
  Group,
  InstancedBufferAttribute,
  InstancedMesh,
  type Material,
  Matrix4,
  MeshDepthMaterial,
  MeshStandardMaterial,
} from "three";
import { UploadRange } from "../../../world/upload-range";
import { modelShape } from "./model-shapes";

const FIRST_ROOM = 16;
const WHITE = new Color(1, 1, 1);
const NOWHERE = new Matrix4().makeScale(0, 0, 0);

interface StampOptions {
  readonly castShadow?: boolean;
  readonly receiveShadow?: boolean;
}

export class Stamp {
  readonly mesh: InstancedMesh;
  private count = 0;
  /** Whether any place ever had a tint. Until then the graphics card needs no new tints. */
  private tinted = false;
  private drawn = false;
  private matrices!: UploadRange;
  private tints!: UploadRange;

  constructor(geometry: BufferGeometry, material: Material, options: StampOptions = {}) {
    this.mesh = new InstancedMesh(geometry, material, 0);
    this.mesh.frustumCulled = false;
    this.mesh.castShadow = options.castShadow ?? true;
    this.mesh.receiveShadow = options.receiveShadow ?? true;
    this.mesh.onAfterRender = () => {
      this.drawn = true;
    };
    this.makeRoom(FIRST_ROOM);
  }

  clear(): void {
    this.count = 0;
  }

  /** Adds a place. The material's colours are multiplied by the tint. */
  put(matrix: Matrix4, tint = WHITE): void {
    const { mesh } = this;
    if (this.count === mesh.instanceMatrix.count) this.makeRoom(2 * this.count);
    matrix.toArray(mesh.instanceMatrix.array, 16 * this.count);
    if (tint !== WHITE) this.tinted = true;
    if (this.tinted) tint.toArray(mesh.instanceColor!.array, 3 * this.count);
    this.count++;
  }

  /** Shows the places that were added since `clear`. The first picture draws every shape, if only at no size. Otherwise
   * the graphics card would prepare each in the middle of a fight, and hold up the picture. */
  show(): void {
    if (!this.drawn && this.count === 0) this.put(NOWHERE);
    const { mesh, count } = this;
    mesh.count = count;
    mesh.visible = count > 0;
    if (count === 0) return;
    this.matrices.upload(0, count);
    if (this.tinted) this.tints.upload(0, count);
  }

  /** Every stamp has tints. One without would need another compiled program, and stamps share their materials. */
  private makeRoom(room: number): void {
    const { mesh } = this;
    // Frees the small buffers on the graphics card. The mesh stays and gets larger ones.
    mesh.dispose();
    mesh.instanceMatrix = grown(mesh.instanceMatrix, 16, room);
    mesh.instanceColor = grown(mesh.instanceColor, 3, room);
    this.matrices = new UploadRange(mesh.instanceMatrix);
    this.tints = new UploadRange(mesh.instanceColor);
  }
}

function grown(old: InstancedBufferAttribute | null, size: number, room: number): InstancedBufferAttribute {
  // 1 everywhere makes the tints white.
  const values = new Float32Array(size * room).fill(1);
  if (old) values.set(old.array);
  const attribute = new InstancedBufferAttribute(values, size);
  attribute.setUsage(DynamicDrawUsage);
  return attribute;
}

/** All stamps of the pirate game, and the material that the models share. */
export class Stamps {
  readonly root = new Group();
  private readonly paint = new MeshStandardMaterial({ vertexColors: true, roughness: 0.85 });
  /** The stamps' own material for shadows. Sharing the one for single meshes would change its program twice in each
   * frame. */
  private readonly shadow = new MeshDepthMaterial();
  private readonly all: Stamp[] = [];
  private readonly models = new Map<string, Stamp>();

  add(geometry: BufferGeometry, material: Material, options?: StampOptions): Stamp {
    const stamp = new Stamp(geometry, material, options);
    stamp.mesh.customDepthMaterial = this.shadow;
    this.all.push(stamp);
    this.root.add(stamp.mesh);
    return stamp;
  }

  /** Adds a stamp for a shape that has colours at its corners. */
  addPainted(geometry: BufferGeometry, options?: StampOptions): Stamp {
    return this.add(geometry, this.paint, options);
  }

  /** The stamp of a model. Views ask for theirs while the level loads, since making a shape in the middle of a fight would
   * hold up the picture. */
  model(key: string): Stamp {
    let stamp = this.models.get(key);
    if (!stamp) {
      stamp = this.addPainted(modelShape(key));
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
    this.shadow.dispose();
    this.root.removeFromParent();
  }
}

/** Place, size and rotation. The shape is turned by `yaw`, then by `pitch`, then by `roll`. */
export interface Stance {
  x: number;
  y: number;
  z: number;
  size: number;
  yaw: number;
  roll: number;
  pitch: number;
}

/** The numbers begin with fractions. The browser stores a number that is whole at first in a way that makes garbage
 * with each later change. */
export function restingStance(): Stance {
  return { x: 0.5, y: 0.5, z: 0.5, size: 0.5, yaw: 0.5, roll: 0.5, pitch: 0.5 };
}

const shared = restingStance();

/** A stance that is valid until the next call. Hundreds of things are drawn in a frame, and passing many numbers to a
 * large function makes garbage, which one record doesn't. */
export function at(x: number, y: number, z: number, size: number, yaw = 0, roll = 0, pitch = 0): Stance {
  shared.x = x;
  shared.y = y;
  shared.z = z;
  shared.size = size;
  shared.yaw = yaw;
  shared.roll = roll;
  shared.pitch = pitch;
  return shared;
}

export function pose(matrix: Matrix4, stance: Readonly<Stance>): Matrix4 {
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
