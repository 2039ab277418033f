// The room behind a drawn patient: a window, a shelf and a lamp, in calm colours that go with the level's sky.
import {
  type BufferGeometry,
  CapsuleGeometry,
  Color,
  Float32BufferAttribute,
  type Group,
  MathUtils,
  Mesh,
  MeshBasicMaterial,
  Shape,
  ShapeGeometry,
  SphereGeometry,
  Vector3,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import type { Tissues } from "./tissues";

/** A flat piece with round corners: its middle, its size, the corners' radius, and its colour. */
type Piece = readonly [x: number, y: number, width: number, height: number, round: number, color: string];

const FRAME = "#ffffff";
const GLASS = "#c4ecfb";
const WOOD = "#c99a74";

const WINDOW: readonly Piece[] = [
  [0, 0, 21, 25, 1.5, FRAME],
  [-4.9, 5.7, 8.6, 10.6, 0.5, GLASS],
  [4.9, 5.7, 8.6, 10.6, 0.5, GLASS],
  [-4.9, -5.7, 8.6, 10.6, 0.5, GLASS],
  [4.9, -5.7, 8.6, 10.6, 0.5, GLASS],
  [4.9, 7.2, 4.6, 4.6, 2.3, "#ffe9a3"],
  [-5.6, 4.2, 5.6, 2, 1, FRAME],
  [-4.6, 5.2, 2.8, 2.4, 1.2, FRAME],
  [-4.9, -8.7, 8.6, 4.6, 0.5, "#8fce9a"],
  [4.9, -9.3, 8.6, 3.4, 0.5, "#8fce9a"],
  [0, -13, 24, 2, 0.8, FRAME],
];

const SHELF: readonly Piece[] = [
  [0, -9, 24, 1.5, 0.6, WOOD],
  [0, 3, 24, 1.5, 0.6, WOOD],
  [-8, -5.6, 3.6, 5.4, 1, "#f6a5a5"],
  [-8, -2.5, 3, 1.4, 0.5, FRAME],
  [-3.2, -6.2, 3.6, 4.2, 1, "#f8d27c"],
  [-3.2, -3.8, 3, 1.3, 0.5, FRAME],
  [3, -5, 1.9, 6.5, 0.3, "#7fb4e6"],
  [5.1, -5.4, 1.9, 5.7, 0.3, "#e58fae"],
  [7.2, -4.9, 1.9, 6.7, 0.3, "#9a8fdc"],
  // A tooth, with its roots, and a plant.
  [-7.3, 5.7, 2, 4, 0.9, FRAME],
  [-4.3, 5.7, 2, 4, 0.9, FRAME],
  [-5.8, 8.2, 6, 4.6, 2, FRAME],
  [5.5, 5.4, 4.6, 3.4, 0.8, "#e9906c"],
  [5.5, 10, 2, 6.5, 1, "#6dbb83"],
  [3.6, 9, 3.4, 2.6, 1.3, "#6dbb83"],
  [7.5, 9.8, 3.4, 2.6, 1.3, "#6dbb83"],
];

/** How much of the sky's colour lies over the room, so that the patient stands out. */
const HAZE = 0.42;

function pieceShape([x, y, width, height, r]: Piece): Shape {
  const [left, right, low, high] = [x - width / 2, x + width / 2, y - height / 2, y + height / 2];
  return new Shape()
    .moveTo(left + r, low)
    .lineTo(right - r, low)
    .quadraticCurveTo(right, low, right, low + r)
    .lineTo(right, high - r)
    .quadraticCurveTo(right, high, right - r, high)
    .lineTo(left + r, high)
    .quadraticCurveTo(left, high, left, high - r)
    .lineTo(left, low + r)
    .quadraticCurveTo(left, low, left + r, low);
}

/** Lays flat pieces on each other, the later ones in front. */
function panel(pieces: readonly Piece[], sky: Color): BufferGeometry {
  const parts = pieces.map((piece, i) => {
    const geometry = new ShapeGeometry(pieceShape(piece), 6).translate(0, 0, 0.1 * i);
    const { r, g, b } = new Color(piece[5]).lerp(sky, HAZE);
    const colors = Array.from({ length: geometry.getAttribute("position").count }, () => [r, g, b]).flat();
    geometry.setAttribute("color", new Float32BufferAttribute(colors, 3));
    return geometry;
  });
  return mergeGeometries(parts);
}

export function addTreatmentRoom(parent: Group, sky: string, tissues: Tissues): void {
  const air = new Color(sky).lerp(new Color("#ffffff"), 0.3);
  const flat = tissues.keep(new MeshBasicMaterial({ vertexColors: true, fog: false }));
  for (const [side, pieces] of [
    [-1, WINDOW],
    [1, SHELF],
  ] as const) {
    const wall = new Mesh(panel(pieces, air), flat);
    wall.position.set(33 * side, 6, -28);
    wall.raycast = () => {};
    parent.add(wall);
  }
  addLamp(parent, tissues);
}

const UP = new Vector3(0, 1, 0);
const LAMP = new Vector3(19, 12, -19);
const ELBOW = new Vector3(26, 16.5, -21);
const CEILING = new Vector3(22, 36, -23);
/** The lamp's three lights, round its middle. */
const LIGHTS = [90, 210, 330].map((degrees) => MathUtils.degToRad(degrees));

function addLamp(parent: Group, tissues: Tissues): void {
  for (const [from, to] of [
    [LAMP, ELBOW],
    [ELBOW, CEILING],
  ] as const) {
    const way = to.clone().sub(from);
    const arm = tissues.farMesh(new CapsuleGeometry(0.5, way.length(), 6, 12), "#a9c0cc", parent);
    arm.position.copy(from).addScaledVector(way, 0.5);
    arm.quaternion.setFromUnitVectors(UP, way.normalize());
  }
  const head = tissues.farMesh(new SphereGeometry(1, 32, 20).scale(3.4, 3.4, 0.9), "#b9d0db", parent);
  head.position.copy(LAMP);
  head.rotation.set(0.3, -0.4, 0);
  const glow = tissues.keepPlain(new MeshBasicMaterial({ color: "#fffef2", fog: false }));
  for (const turn of LIGHTS) {
    const light = tissues.mesh(new SphereGeometry(1, 24, 16).scale(1.1, 1.1, 0.4), glow, head);
    light.position.set(1.5 * Math.cos(turn), 1.5 * Math.sin(turn), 0.8);
    light.raycast = () => {};
  }
}
