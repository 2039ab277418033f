// Collects the faces of one model. A face with four sides has a single normal, even if it is bent, so that sails and
// planks look smooth.
import { Euler, Matrix3, Matrix4, Quaternion, Vector3 } from "three";
import { lerp } from "../../../src/engine/core/maths";
import { makeRng, type Rng } from "../../../src/engine/core/random";
import { colorOf, type Paint, vary } from "./paint";

export type Point = Vector3;
export const point = (x: number, y: number, z: number): Point => new Vector3(x, y, z);

export type Rgb = [number, number, number];

export interface Triangle {
  points: [Point, Point, Point];
  color: Rgb;
  normal: Vector3;
  /** How much of the baked shade the face gets: 1 for solid things, less for cloth, none for lamps and eyes. */
  shade: number;
}

export interface Place {
  x?: number;
  y?: number;
  z?: number;
  /** Turns in radians, first about y, then x, then z. */
  turnX?: number;
  turnY?: number;
  turnZ?: number;
  scale?: number;
}

const TINY = 1e-6;

export class Modeller {
  triangles: Triangle[] = [];
  readonly random: Rng;
  private matrix = new Matrix4();
  private shade = 1;

  constructor(seed: number) {
    this.random = makeRng(seed * 7919);
  }

  between(low: number, high: number): number {
    return lerp(low, high, this.random());
  }

  vary(paint: Paint, amount: number) {
    return vary(this.random, paint, amount);
  }

  /** Builds something moved, turned and scaled. */
  at(place: Place, build: () => void): void {
    const outer = this.matrix;
    const { x = 0, y = 0, z = 0, turnX = 0, turnY = 0, turnZ = 0, scale = 1 } = place;
    const turn = new Quaternion().setFromEuler(new Euler(turnX, turnY, turnZ, "YXZ"));
    const local = new Matrix4().compose(point(x, y, z), turn, point(scale, scale, scale));
    this.matrix = outer.clone().multiply(local);
    build();
    this.matrix = outer;
  }

  /** Builds something that gets only a share of the baked shade. */
  shaded(share: number, build: () => void): void {
    const outer = this.shade;
    this.shade = share;
    build();
    this.shade = outer;
  }

  /**
   * A convex face. Its corners run anticlockwise as seen from the front; with `facing` they may run either
   * way, and the front is the side that `facing` points to. Four corners may be bent: they still share one
   * normal, and `split` picks the diagonal.
   */
  face(corners: readonly Point[], paint: Paint, facing?: Vector3, split: "first" | "second" = "first"): void {
    const normal = areaNormal(corners);
    if (normal.length() < TINY) return;
    const flipped = facing !== undefined && normal.dot(facing) < 0;
    const ring = flipped ? [...corners].reverse() : [...corners];
    if (flipped) normal.negate();
    if (split === "second") ring.push(ring.shift()!);
    const color = colorOf(paint);
    const rgb: Rgb = [color.r, color.g, color.b];
    normal.applyNormalMatrix(new Matrix3().getNormalMatrix(this.matrix)).normalize();
    const placed = ring.map((corner) => corner.clone().applyMatrix4(this.matrix));
    for (let i = 1; i < placed.length - 1; i++) {
      const points: Triangle["points"] = [placed[0], placed[i], placed[i + 1]];
      if (areaNormal(points).length() < TINY) continue;
      this.triangles.push({ points, color: rgb, normal, shade: this.shade });
    }
  }

  /** Cuts away everything below this height. */
  cutBelow(height: number): void {
    this.triangles = this.triangles.flatMap((triangle) => upperPart(triangle, height));
  }
}

/** The normal of a ring of corners. Its length is twice the ring's area. */
export function areaNormal(corners: readonly Point[]): Vector3 {
  const normal = new Vector3();
  const [first] = corners;
  for (let i = 1; i < corners.length - 1; i++) {
    const a = corners[i].clone().sub(first);
    const b = corners[i + 1].clone().sub(first);
    normal.add(a.cross(b));
  }
  return normal;
}

/** The corners of a ring that lie on the side `normal` · p <= `distance` of a plane, with new ones on it. */
export function cutRing(ring: readonly Point[], normal: Vector3, distance: number): Point[] {
  return ring.flatMap((corner, i) => {
    const next = ring[(i + 1) % ring.length];
    const here = normal.dot(corner) - distance;
    const there = normal.dot(next) - distance;
    const kept = here <= 1e-7 ? [corner] : [];
    const crosses = (here < -1e-7 && there > 1e-7) || (here > 1e-7 && there < -1e-7);
    return crosses ? [...kept, corner.clone().lerp(next, here / (here - there))] : kept;
  });
}

const DOWN = point(0, -1, 0);

function upperPart(triangle: Triangle, height: number): Triangle[] {
  if (triangle.points.every((corner) => corner.y >= height)) return [triangle];
  const ring = cutRing(triangle.points, DOWN, -height);
  const parts: Triangle[] = [];
  for (let i = 1; i < ring.length - 1; i++) {
    const points: Triangle["points"] = [ring[0], ring[i], ring[i + 1]];
    if (areaNormal(points).length() > TINY) parts.push({ ...triangle, points });
  }
  return parts;
}
