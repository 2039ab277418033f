// A picture cut out of a board, with as few faces as its outline allows: for large figures that stand about in numbers.
import { type BufferGeometry, InstancedBufferAttribute, InstancedMesh, Object3D } from "three";
import { artPixels, artTexture, hasArt, toonMaterial } from "../../assets/art";
import { BoxFaces } from "../box-faces";
import { shareShadowMaterial } from "../instanced-shadows";
import { voxelFigure } from "./voxel-figure";

const PIXEL = 1 / 32;
const FRONT = 4;
const BACK = 5;
/** Right, left, top and bottom, with the pixel that lies beyond. */
const SIDES = [
  { face: 0, dx: 1, dy: 0 },
  { face: 1, dx: -1, dy: 0 },
  { face: 2, dx: 0, dy: -1 },
  { face: 3, dx: 0, dy: 1 },
] as const;
/** Of a pixel: keeps the neighbours' colours off the edge of a face. */
const INSET = 0.05;

const crowds = new Map<string, Crowd>();

/** `thickness` counts in pixels. Dispose of the figure: the crowd that it belongs to outlives a level. */
export function reliefFigure(key: string, thickness: number): ReliefFigure | InstancedMesh {
  return hasArt(key) ? new ReliefFigure(key, thickness) : voxelFigure(key);
}

/** One of many like it. */
class ReliefFigure extends Object3D {
  private readonly crowd: Crowd;

  constructor(key: string, thickness: number) {
    super();
    const name = `${key}|${thickness}`;
    this.crowd = crowds.get(name) ?? new Crowd(key, thickness);
    crowds.set(name, this.crowd);
    this.crowd.figures.add(this);
  }

  override dispose(): void {
    this.crowd.figures.delete(this);
  }

  override updateMatrixWorld(force?: boolean): void {
    super.updateMatrixWorld(force);
    if (!this.crowd.parent) rootOf(this).add(this.crowd);
  }
}

/** All figures of one picture, drawn in one call. It stands last in the scene, when they have their places. */
class Crowd extends InstancedMesh {
  readonly figures = new Set<ReliefFigure>();

  constructor(key: string, thickness: number) {
    const material = toonMaterial({ map: artTexture(key) });
    super(cutOut(artPixels(key), thickness * PIXEL), material, 0);
    this.frustumCulled = false;
    shareShadowMaterial(this);
    this.castShadow = this.receiveShadow = true;
  }

  override updateMatrixWorld(force?: boolean): void {
    super.updateMatrixWorld(force);
    const { figures } = this;
    if (figures.size * 16 > this.instanceMatrix.array.length) {
      this.instanceMatrix = new InstancedBufferAttribute(new Float32Array(figures.size * 32), 16);
    }
    this.count = 0;
    for (const figure of figures) if (isShown(figure)) this.setMatrixAt(this.count++, figure.matrixWorld);
    this.visible = this.count > 0;
    this.instanceMatrix.needsUpdate = true;
  }
}

function rootOf(object: Object3D): Object3D {
  return object.parent ? rootOf(object.parent) : object;
}

/** Neither hidden nor below something hidden. */
function isShown({ parent, visible }: Object3D): boolean {
  return visible && (parent ? isShown(parent) : true);
}

function cutOut({ data, height, width }: ImageData, thickness: number): BufferGeometry {
  const faces = new BoxFaces("uv");
  const isSolid = (x: number, y: number) =>
    x >= 0 && y >= 0 && x < width && y < height && data[(y * width + x) * 4 + 3] > 100;
  const addTo = (face: number) => (left: number, top: number, right: number, bottom: number) => {
    const x = ((left + right - width) / 2) * PIXEL;
    const y = (height - (top + bottom) / 2) * PIXEL;
    faces.add(face, x, y, 0, (right - left) * PIXEL, (bottom - top) * PIXEL, thickness);
    const u = [(left + INSET) / width, (right - INSET) / width] as const;
    // From behind, left is right.
    const [from, to] = face === BACK ? [u[1], u[0]] : u;
    faces.texture(from, 1 - (bottom - INSET) / height, to, 1 - (top + INSET) / height);
  };
  for (const face of [FRONT, BACK]) cover(width, height, isSolid, true, true, addTo(face));
  for (const { dx, dy, face } of SIDES) {
    const isEdge = (x: number, y: number) => isSolid(x, y) && !isSolid(x + dx, y + dy);
    cover(width, height, isEdge, dy !== 0, dx !== 0, addTo(face));
  }
  return faces.geometry();
}

/** Lays rectangles over the pixels that pass; they grow along the rows, the columns, or both. */
function cover(
  width: number,
  height: number,
  passes: (x: number, y: number) => boolean,
  wide: boolean,
  tall: boolean,
  add: (left: number, top: number, right: number, bottom: number) => void,
): void {
  const covered = new Uint8Array(width * height);
  const isFree = (x: number, y: number) => passes(x, y) && !covered[y * width + x];
  for (let top = 0; top < height; top++) {
    for (let left = 0; left < width; left++) {
      if (!isFree(left, top)) continue;
      let right = left + 1;
      while (wide && isFree(right, top)) right++;
      const isRowFree = (y: number) => {
        for (let x = left; x < right; x++) if (!isFree(x, y)) return false;
        return true;
      };
      let bottom = top + 1;
      while (tall && isRowFree(bottom)) bottom++;
      for (let y = top; y < bottom; y++) covered.fill(1, y * width + left, y * width + right);
      add(left, top, right, bottom);
    }
  }
}
