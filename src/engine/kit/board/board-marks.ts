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

/** Colour of the edge round a mark that would be hard to see on a square of nearly the same colour. */
export const MARK_RIM = "#0f5a36";
/** Place in the drawing order: marks are drawn after the board and before the figures. */
const ORDER = 1;

function mark(shape: BufferGeometry, color: ColorRepresentation, opacity: number): BoardMark {
  const material = new MeshBasicMaterial({ color, opacity, transparent: true, depthWrite: false });
  const mesh = new Mesh(shape.rotateX(-Math.PI / 2), material);
  mesh.renderOrder = ORDER;
  return mesh;
}

/** A mark that covers a square. */
export function boardTileMesh(colour: ColorRepresentation, opacity: number, size = 0.92): BoardMark {
  return mark(new PlaneGeometry(size, size), colour, opacity);
}

/** A disc for a square to which a piece can move, or a ring where it can capture. */
export function boardDotMesh(colour: ColorRepresentation, radius = 0.14, ring = false): BoardMark {
  return mark(ring ? new RingGeometry(0.36, 0.46, 16) : new CircleGeometry(radius, 12), colour, 0.85);
}

/** A frame along the edge of a square. `from` is the width of its hole, `to` its outer width; 1 is the whole
 * square. */
export function boardEdgeMesh(colour: ColorRepresentation, from = 0.86, to = 0.98): BoardMark {
  // A ring with four corners is a square that stands on one of them, so it is turned by an eighth.
  const shape = new RingGeometry((from / 2) * Math.SQRT2, (to / 2) * Math.SQRT2, 4, 1, Math.PI / 4);
  return mark(shape, colour, 1);
}

export function disposeMark({ geometry, material }: BoardMark): void {
  geometry.dispose();
  material.dispose();
}

/** The marks that are removed and added again whenever something changes on the board. */
export class BoardMarks {
  readonly root = new Group();

  /** A mark with a larger `lift` lies over the others. The board disposes of the mark's geometry and material. */
  add(mark: BoardMark, point: Vector3, lift = 0.006): void {
    mark.position.copy(point).y += lift;
    this.root.add(mark);
  }

  /** Adds a dot on a square to which a piece can move. */
  addTarget(colour: ColorRepresentation, radius: number, point: Vector3, lift: number): void {
    this.add(boardDotMesh(MARK_RIM, radius + 0.05), point, lift);
    this.add(boardDotMesh(colour, radius), point, lift);
  }

  clear(): void {
    for (const mark of this.root.children as BoardMark[]) disposeMark(mark);
    this.root.clear();
  }
}
