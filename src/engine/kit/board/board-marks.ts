// Flat marks that lie on a board. Each owns its geometry and material: whoever takes one away disposes of both.
import {
  type BufferGeometry,
  CircleGeometry,
  type ColorRepresentation,
  Mesh,
  MeshBasicMaterial,
  PlaneGeometry,
  RingGeometry,
} from "three";

export type BoardMark = Mesh<BufferGeometry, MeshBasicMaterial>;

/** After the board, before the figures. */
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
