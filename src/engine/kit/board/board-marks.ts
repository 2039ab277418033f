// Flat marks that lie on a board.
import {
  type BufferGeometry,
  CircleGeometry,
  type ColorRepresentation,
  Group,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  RingGeometry,
  type Vector3,
} from "three";

export type BoardMark = Mesh<BufferGeometry, MeshBasicMaterial>;

/** Edge round a mark that would be lost on a square of nearly its colour. */
export const MARK_RIM = "#0f5a36";
/** Marks are drawn after the board and before the figures. */
const ORDER = 1;

function mark(shape: BufferGeometry, color: ColorRepresentation, opacity: number): BoardMark {
  const material = new MeshBasicMaterial({ color, opacity, transparent: true, depthWrite: false });
  const mesh = new Mesh(shape.rotateX(-Math.PI / 2), material);
  mesh.renderOrder = ORDER;
  return mesh;
}

/** Covers a square. */
export function boardTileMesh(colour: ColorRepresentation, opacity: number, size = 0.92): BoardMark {
  return mark(new PlaneGeometry(size, size), colour, opacity);
}

/** A disc where a piece can go; a ring where it can strike. */
export function boardDotMesh(colour: ColorRepresentation, radius = 0.14, ring = false): BoardMark {
  return mark(ring ? new RingGeometry(0.36, 0.46, 16) : new CircleGeometry(radius, 12), colour, 0.85);
}

/** The edge of a square. `from` is the width of the hole in it, `to` that of the whole. */
export function boardEdgeMesh(colour: ColorRepresentation, from = 0.86, to = 0.98): BoardMark {
  // A ring of four corners is a square that stands on one of them.
  const shape = new RingGeometry((from / 2) * Math.SQRT2, (to / 2) * Math.SQRT2, 4, 1, Math.PI / 4);
  return mark(shape, colour, 1);
}

export function disposeMark({ geometry, material }: BoardMark): void {
  geometry.dispose();
  material.dispose();
}

/** Those that are written anew whenever something changes on the board. */
export class BoardMarks {
  readonly root = new Group();

  /** `lift` says which lies on top. The mark's geometry and material are the board's from now on. */
  add(mark: BoardMark, point: Vector3, lift = 0.006): void {
    mark.position.copy(point).y += lift;
    this.root.add(mark);
  }

  /** A dot where a piece can go. */
  addTarget(colour: ColorRepresentation, radius: number, point: Vector3, lift: number): void {
    this.add(boardDotMesh(MARK_RIM, radius + 0.05), point, lift);
    this.add(boardDotMesh(colour, radius), point, lift);
  }

  clear(): void {
    for (const mark of this.root.children as BoardMark[]) disposeMark(mark);
    this.root.clear();
  }
}
