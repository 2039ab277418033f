// Adds soft shade to the colours of a model. Where a corner sees little of the sky, its colour becomes darker and
// bluer.
import { BufferAttribute, BufferGeometry, DoubleSide, Ray, type Vector3 } from "three";
import { MeshBVH } from "three-mesh-bvh";
import { TAU } from "../../../src/engine/core/maths";
import type { Corner } from "./glb";
import { point, type Rgb, type Triangle } from "./modeller";

const RAYS = 40;
/** How far a ray looks for an obstacle, as a share of the model's longest side. */
const REACH = 0.22;
const STRENGTH = 0.9;
/** Factors by which full shade multiplies red, green and blue. */
const SHADE: Rgb = [0.36, 0.33, 0.48];

const GOLDEN_TURN = TAU * (1 - 2 / (1 + Math.sqrt(5)));
/** Directions over the half sphere round z. They are denser near its middle, like the light of a wide sky. */
const DIRECTIONS = Array.from({ length: RAYS }, (_, i) => {
  const radius = Math.sqrt((i + 0.5) / RAYS);
  const angle = i * GOLDEN_TURN;
  return point(radius * Math.cos(angle), radius * Math.sin(angle), Math.sqrt(1 - radius * radius));
});

/** The corners of all triangles, with the shade in their colours. The model is moved down to stand on y 0. */
export function bakeShade(triangles: readonly Triangle[]): Corner[] {
  const positions = new BufferAttribute(new Float32Array(triangles.length * 9), 3);
  triangles.forEach(({ points }, i) => {
    points.forEach((corner, k) => {
      positions.setXYZ(i * 3 + k, corner.x, corner.y, corner.z);
    });
  });
  const geometry = new BufferGeometry().setAttribute("position", positions);
  geometry.computeBoundingBox();
  const size = geometry.boundingBox!.getSize(point(0, 0, 0));
  const base = geometry.boundingBox!.min.y;
  geometry.translate(0, -base, 0);
  const sky = new Sky(geometry, Math.max(...size.toArray()));

  return triangles.flatMap(({ points, color, normal, shade }) => {
    const placed = points.map((corner) => corner.clone().setY(corner.y - base));
    const middle = placed.reduce((sum, corner) => sum.add(corner), point(0, 0, 0)).divideScalar(3);
    return placed.map((position) => {
      const depth = shade === 0 ? 0 : Math.min(1, sky.hidden(position, normal, middle) * STRENGTH) * shade;
      const shaded = color.map((part, i) => part * (1 - depth * (1 - SHADE[i]))) as Rgb;
      return { position, normal, color: shaded };
    });
  });
}

class Sky {
  private readonly tree: MeshBVH;
  private readonly known = new Map<string, number>();
  private readonly ray = new Ray();

  constructor(
    geometry: BufferGeometry,
    private readonly size: number,
  ) {
    this.tree = new MeshBVH(geometry);
  }

  /** Share of the sky that a corner doesn't see, measured a little inside the corner's face. */
  hidden(corner: Vector3, normal: Vector3, middle: Vector3): number {
    const key = [...corner.toArray(), ...normal.toArray()].map((part) => Math.round(part * 200)).join();
    const known = this.known.get(key);
    if (known !== undefined) return known;

    const reach = REACH * this.size;
    const inward = middle.clone().sub(corner);
    const { origin, direction } = this.ray;
    origin
      .copy(corner)
      .addScaledVector(inward, Math.min(0.25, (0.02 * this.size) / inward.length()))
      .addScaledVector(normal, 0.003 * this.size);
    const right = (Math.abs(normal.y) > 0.9 ? point(1, 0, 0) : point(0, 1, 0)).cross(normal).normalize();
    const up = normal.clone().cross(right);
    let blocked = 0;
    for (const { x, y, z } of DIRECTIONS) {
      direction.set(0, 0, 0).addScaledVector(right, x).addScaledVector(up, y).addScaledVector(normal, z);
      const hit = this.tree.raycastFirst(this.ray, DoubleSide, 0, reach);
      if (hit) blocked += 1 - (0.6 * hit.distance) / reach;
      // The ground below the model hides some light, too.
      else if (corner.y + direction.y * reach < 0) blocked += 0.25;
    }
    const share = blocked / RAYS;
    this.known.set(key, share);
    return share;
  }
}
