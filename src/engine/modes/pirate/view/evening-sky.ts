// The low sun and the bands of cloud behind a boss's fight. They stand where the sea ends in the haze.
import {
  type BufferGeometry,
  CircleGeometry,
  Color,
  Float32BufferAttribute,
  Mesh,
  MeshBasicMaterial,
  type PerspectiveCamera,
  PlaneGeometry,
  Shape,
  ShapeGeometry,
  Vector2,
} from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";

/** How far before the camera the sky stands. Nearer things hide it; farther ones are lost in the haze. */
const DISTANCE = 84;
const SUN = { x: -20, y: 8.2, radius: 5.6 };
/** How far to the right of straight ahead the sun stands, in parts of its distance. */
export const SUN_SIDE = SUN.x / DISTANCE;
/** The lower end of each part fades into the haze between these two heights. */
const HAZE = { from: 1, to: 9 };

/** Bands of cloud from the back to the front. Each has its middle, half its length and its thickness. */
const CLOUDS = [
  { x: 34, y: 15.5, half: 34, thick: 2.6, colour: "#d8808a" },
  { x: -46, y: 11.5, half: 30, thick: 2.2, colour: "#e08c84" },
  { x: -14, y: 7, half: 17, thick: 1.5, colour: "#d97f80" },
  { x: 48, y: 8, half: 24, thick: 1.6, colour: "#e59580" },
] as const;

export class EveningSky {
  readonly mesh: Mesh<BufferGeometry, MeshBasicMaterial>;

  constructor() {
    const material = new MeshBasicMaterial({
      vertexColors: true,
      transparent: true,
      depthWrite: false,
      fog: false,
      toneMapped: false,
    });
    const dusk = faded(new PlaneGeometry(400, 40, 1, 8).translate(0, 20, 0), "#8a5590", 0.62, 4, 34);
    const glow = faded(new CircleGeometry(1.45 * SUN.radius, 14).translate(SUN.x, SUN.y, 0), "#ffd08a", 0.45);
    const sun = faded(new CircleGeometry(SUN.radius, 14).translate(SUN.x, SUN.y, 0), "#fff0b8", 1);
    const clouds = CLOUDS.map((cloud) => faded(band(cloud), cloud.colour, 0.9));
    this.mesh = new Mesh(
      mergeGeometries([dusk, glow, sun, ...clouds].map((part) => part.toNonIndexed())),
      material,
    );
    // The haze has its colour already, so this comes before all other clear things.
    this.mesh.renderOrder = -1;
    this.mesh.frustumCulled = false;
  }

  /** Call it in every frame. `dusk` is 0 by day and 1 in the evening. */
  update(dusk: number, { position }: PerspectiveCamera): void {
    const { mesh } = this;
    mesh.visible = dusk > 0.01;
    mesh.material.opacity = dusk;
    mesh.position.set(position.x, 0, position.z - DISTANCE);
  }

  dispose(): void {
    this.mesh.geometry.dispose();
    this.mesh.material.dispose();
  }
}

/** A long flat cloud with pointed ends and a few steps along its top. */
function band({ x, y, half, thick }: (typeof CLOUDS)[number]): BufferGeometry {
  const outline = [
    [-1, 0],
    [-0.72, 0.45],
    [-0.45, 0.5],
    [-0.3, 1],
    [0.12, 1.1],
    [0.3, 0.6],
    [0.62, 0.55],
    [1, 0.1],
    [0.5, -0.3],
    [0.1, -0.15],
    [-0.35, -0.4],
    [-0.7, -0.1],
  ] as const;
  const points = outline.map(([along, up]) => new Vector2(x + half * along, y + thick * up));
  return new ShapeGeometry(new Shape(points));
}

/** Colours a shape whose opacity falls to nothing at the haze. */
function faded(
  shape: BufferGeometry,
  colour: string,
  alpha: number,
  from = HAZE.from,
  to = HAZE.to,
): BufferGeometry {
  const { r, g, b } = new Color(colour);
  const places = shape.getAttribute("position");
  const colours: number[] = [];
  for (let i = 0; i < places.count; i++) {
    const clear = Math.min(1, Math.max(0, (places.getY(i) - from) / (to - from)));
    colours.push(r, g, b, alpha * clear);
  }
  return shape.setAttribute("color", new Float32BufferAttribute(colours, 4));
}
