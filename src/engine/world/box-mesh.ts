// A mesh of merged boxes that draws only those sides that can face the camera, or for shadows, the light.
import {
  BackSide,
  BufferAttribute,
  type BufferGeometry,
  type Camera,
  DoubleSide,
  type Material,
  Mesh,
  OrthographicCamera,
  type Scene,
  type WebGLRenderer,
} from "three";
import { FACE_NORMALS } from "./box-faces";

/** All triangles that look the same way. */
interface Side {
  /** The axis along which they look, and whether that is forward (1) or back (-1). The last side holds what lies aslant
   * and has no axis. */
  readonly axis: number | null;
  readonly sign: number;
  /** How many corners the triangles have, and where in the index the last one ends. */
  corners: number;
  end: number;
  /** How far out along the axis the innermost and the outermost triangle lie. */
  low: number;
  high: number;
}

const ASLANT = FACE_NORMALS.length;
/** The sides in the order of drawing. Sides that are mostly hidden at the same time follow each other. */
const ORDER = [ASLANT, 4, 2, 1, 5, 3, 0];

const sorted = new WeakMap<BufferGeometry, readonly Side[]>();

export class BoxMesh<M extends Material = Material> extends Mesh<BufferGeometry, M> {
  private readonly sides: readonly Side[];

  /** The geometry must have an index, and one normal for all corners of a triangle. */
  constructor(geometry: BufferGeometry, material: M) {
    super(geometry, material);
    this.sides = sorted.get(geometry) ?? sortSides(geometry);
    sorted.set(geometry, this.sides);
  }

  override clone(recursive?: boolean): this {
    return new BoxMesh(this.geometry, this.material).copy(this, recursive) as this;
  }

  override onBeforeRender(
    _renderer: WebGLRenderer,
    _scene: Scene,
    camera: Camera,
    _geometry: BufferGeometry,
    material: Material,
  ): void {
    this.chooseSides(camera, material);
  }

  override onBeforeShadow(
    _renderer: WebGLRenderer,
    _scene: Scene,
    _camera: Camera,
    light: Camera,
    _geometry: BufferGeometry,
    material: Material,
  ): void {
    this.chooseSides(light, material);
  }

  /** Leaves out the longest row of hidden sides. The sides form a ring, so the row may go on from the last to the
   * first. */
  private chooseSides(eye: Camera, material: Material): void {
    const { geometry, sides } = this;
    let row = 0;
    let longest = 0;
    let start = 0;
    for (let i = 0; i < 2 * sides.length; i++) {
      const side = sides[i % sides.length];
      row = this.isSeen(side, eye, material) ? 0 : row + side.corners;
      if (row <= longest) continue;
      longest = row;
      start = side.end;
    }
    geometry.setDrawRange(start, Math.max(0, geometry.index!.count / 2 - longest));
  }

  private isSeen({ axis, sign, low, high }: Side, eye: Camera, { side }: Material): boolean {
    if (axis === null || side === DoubleSide) return true;
    const own = this.matrixWorld.elements;
    const its = eye.matrixWorld.elements;
    const x = sign * own[4 * axis];
    const y = sign * own[4 * axis + 1];
    const z = sign * own[4 * axis + 2];
    // Without perspective, the eye looks at all places from the same direction.
    if (eye instanceof OrthographicCamera) {
      const toward = x * its[8] + y * its[9] + z * its[10];
      return side === BackSide ? toward < 0 : toward > 0;
    }
    const height = x * (its[12] - own[12]) + y * (its[13] - own[13]) + z * (its[14] - own[14]);
    const unit = x * x + y * y + z * z;
    return side === BackSide ? height < high * unit : height > low * unit;
  }
}

/** Puts the triangles of each side together. The index holds all of them twice, so that each row of the ring is one
 * stretch of it. */
function sortSides(geometry: BufferGeometry): readonly Side[] {
  const { array: corners, count } = geometry.index!;
  const position = geometry.getAttribute("position");
  const normal = geometry.getAttribute("normal");
  const sides = Array.from({ length: ASLANT + 1 }, (_, i): Side => {
    const axis = i === ASLANT ? null : i >> 1;
    return { axis, sign: i & 1 ? -1 : 1, corners: 0, end: 0, low: Infinity, high: -Infinity };
  });
  const places = new Uint8Array(count / 3);
  for (let i = 0; i < count; i += 3) {
    const corner = corners[i];
    const place = sideOf(normal.getX(corner), normal.getY(corner), normal.getZ(corner));
    const side = sides[place];
    places[i / 3] = place;
    side.corners += 3;
    if (side.axis === null) continue;
    const height = side.sign * position.getComponent(corner, side.axis);
    side.low = Math.min(side.low, height);
    side.high = Math.max(side.high, height);
  }
  const ring = ORDER.map((place) => sides[place]).filter((side) => side.corners > 0);
  for (let i = 1; i < ring.length; i++) ring[i].end = ring[i - 1].end + ring[i - 1].corners;
  const index = corners instanceof Uint32Array ? new Uint32Array(2 * count) : new Uint16Array(2 * count);
  for (let i = 0; i < count; i += 3) {
    const side = sides[places[i / 3]];
    for (let corner = i; corner < i + 3; corner++) index[side.end++] = corners[corner];
  }
  geometry.setIndex(new BufferAttribute(index.copyWithin(count, 0, count), 1));
  geometry.setDrawRange(0, count);
  return ring;
}

/** Gives the number of the side to which this normal belongs. */
function sideOf(x: number, y: number, z: number): number {
  if (Math.abs(x) + Math.abs(y) + Math.abs(z) > 1.001) return ASLANT;
  const axis = Math.abs(x) > 0.5 ? 0 : Math.abs(y) > 0.5 ? 1 : 2;
  return 2 * axis + (x + y + z > 0 ? 0 : 1);
}
