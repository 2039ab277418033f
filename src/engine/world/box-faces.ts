// Collects single faces of boxes and merges them into one geometry, coloured or textured.
import { Box3, BufferAttribute, BufferGeometry, Sphere, Vector3 } from "three";

/** The outward directions of a box's six faces. A face's index in this list is its number everywhere. */
export const FACE_NORMALS = [
  [1, 0, 0],
  [-1, 0, 0],
  [0, 1, 0],
  [0, -1, 0],
  [0, 0, 1],
  [0, 0, -1],
] as const;

/** The corners of each face as signs of x, y and z: lower left, lower right, upper right and upper left, seen from
 * outside. */
const FACE_CORNERS = [
  [1, -1, 1, 1, -1, -1, 1, 1, -1, 1, 1, 1],
  [-1, -1, -1, -1, -1, 1, -1, 1, 1, -1, 1, -1],
  [-1, 1, 1, 1, 1, 1, 1, 1, -1, -1, 1, -1],
  [-1, -1, -1, 1, -1, -1, 1, -1, 1, -1, -1, 1],
  [-1, -1, 1, 1, -1, 1, 1, 1, 1, -1, 1, 1],
  [1, -1, -1, -1, -1, -1, -1, 1, -1, 1, 1, -1],
] as const;

/** How many numbers each corner has for its paint. Colours need three, and a fourth fills them up to whole 32-bit
 * words. */
const PAINT_SIZE = { color: 4, uv: 2 } as const;
const FULL = 65535;

export class BoxFaces {
  count = 0;
  private positions = new Float32Array(0);
  private normals = new Int8Array(0);
  private paints = new Uint16Array(0);
  private readonly paintSize: number;

  constructor(private readonly paint: keyof typeof PAINT_SIZE) {
    this.paintSize = PAINT_SIZE[paint];
  }

  /** Removes all faces but keeps the memory, so that a collection can be filled again without garbage. */
  clear(): this {
    this.count = 0;
    return this;
  }

  /** Adds one face of a box with this centre and size. `color` or `texture` must then be called to paint it. */
  add(face: number, x: number, y: number, z: number, sx: number, sy: number, sz: number): void {
    const corners = FACE_CORNERS[face];
    const start = this.start(FACE_NORMALS[face]);
    for (let i = 0; i < 12; i += 3) {
      this.positions[start + i] = x + (corners[i] * sx) / 2;
      this.positions[start + i + 1] = y + (corners[i + 1] * sy) / 2;
      this.positions[start + i + 2] = z + (corners[i + 2] * sz) / 2;
    }
  }

  /** Adds a triangle, as a face whose last two corners lie at one point. */
  addTriangle(corners: ArrayLike<number>, normal: ArrayLike<number>): void {
    const start = this.start(normal);
    for (let i = 0; i < 12; i++) this.positions[start + i] = corners[i < 9 ? i : i - 3];
  }

  /** Colours the face that was added last. The numbers are in the renderer's linear colour space. */
  color(r: number, g: number, b: number): void {
    const end = this.count * 16;
    for (let i = end - 16; i < end; i += 4) {
      this.paints[i] = r * FULL;
      this.paints[i + 1] = g * FULL;
      this.paints[i + 2] = b * FULL;
      this.paints[i + 3] = FULL;
    }
  }

  /** Lays a part of the texture over the face that was added last. */
  texture(left: number, bottom: number, right: number, top: number): void {
    const start = (this.count - 1) * 8;
    this.paints[start] = this.paints[start + 6] = left * FULL;
    this.paints[start + 1] = this.paints[start + 3] = bottom * FULL;
    this.paints[start + 2] = this.paints[start + 4] = right * FULL;
    this.paints[start + 5] = this.paints[start + 7] = top * FULL;
  }

  /** Copies all faces of another collection, moved and scaled. */
  append(other: BoxFaces, x = 0, y = 0, z = 0, scale = 1): void {
    const from = this.count;
    this.reserve(from + other.count);
    this.count += other.count;
    this.normals.set(other.normals.subarray(0, other.count * 16), from * 16);
    this.paints.set(other.paints.subarray(0, other.count * 4 * this.paintSize), from * 4 * this.paintSize);
    const end = other.count * 12;
    for (let i = 0, to = from * 12; i < end; i += 3, to += 3) {
      this.positions[to] = other.positions[i] * scale + x;
      this.positions[to + 1] = other.positions[i + 1] * scale + y;
      this.positions[to + 2] = other.positions[i + 2] * scale + z;
    }
  }

  geometry(): BufferGeometry {
    const corners = this.count * 4;
    const geometry = new BufferGeometry();
    geometry.setAttribute("position", new BufferAttribute(this.positions.slice(0, corners * 3), 3));
    geometry.setAttribute("normal", new BufferAttribute(this.normals.slice(0, corners * 4), 4, true));
    geometry.setAttribute(
      this.paint,
      new BufferAttribute(this.paints.slice(0, corners * this.paintSize), this.paintSize, true),
    );
    const index = corners > FULL ? new Uint32Array(this.count * 6) : new Uint16Array(this.count * 6);
    for (let face = 0, i = 0, corner = 0; face < this.count; face++, i += 6, corner += 4) {
      index[i] = index[i + 3] = corner;
      index[i + 1] = corner + 1;
      index[i + 2] = index[i + 4] = corner + 2;
      index[i + 5] = corner + 3;
    }
    geometry.setIndex(new BufferAttribute(index, 1));
    geometry.boundingSphere = this.boundingSphere();
    return geometry;
  }

  /** Gives the sphere around the box that holds all faces. It is a little larger than needed, but quick to find. */
  private boundingSphere(): Sphere {
    const min = [Infinity, Infinity, Infinity];
    const max = [-Infinity, -Infinity, -Infinity];
    for (let i = 0; i < this.count * 12; i += 3) {
      for (let axis = 0; axis < 3; axis++) {
        const at = this.positions[i + axis];
        if (at < min[axis]) min[axis] = at;
        if (at > max[axis]) max[axis] = at;
      }
    }
    return new Box3(new Vector3().fromArray(min), new Vector3().fromArray(max)).getBoundingSphere(
      new Sphere(),
    );
  }

  /** Makes room for one more face, writes its normal, and gives the index at which its positions begin. */
  private start(normal: ArrayLike<number>): number {
    this.reserve(this.count + 1);
    const start = this.count * 16;
    for (let i = start; i < start + 16; i += 4) {
      for (let axis = 0; axis < 3; axis++) this.normals[i + axis] = Math.round(normal[axis] * 127);
    }
    return this.count++ * 12;
  }

  private reserve(faces: number): void {
    if (faces * 12 <= this.positions.length) return;
    const room = Math.max(64, faces, this.count * 2);
    const grown = <T extends Float32Array | Int8Array | Uint16Array>(list: T, larger: T): T => {
      larger.set(list);
      return larger;
    };
    this.positions = grown(this.positions, new Float32Array(room * 12));
    this.normals = grown(this.normals, new Int8Array(room * 16));
    this.paints = grown(this.paints, new Uint16Array(room * 4 * this.paintSize));
  }
}
