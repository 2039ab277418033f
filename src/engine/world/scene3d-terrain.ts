// The sea floor: its heights, its mesh, and the places of its props.
import { type Material, Mesh, Vector3 } from "three";
import { lerp, TAU } from "../core/maths";
import { makeMulberryRng } from "../core/random";
import type { PropDef, TerrainDef } from "../level/level-def";
import { type Band, TriangleSoup } from "./scene3d-shapes";

export type HeightAt = (x: number, z: number) => number;

const CELL = 2.2;

/** Makes a function that gives smooth random heights from 0 to 1. Each octave adds finer detail. */
function makeValueNoise(seed: number): (x: number, y: number, octaves?: number) => number {
  const rng = makeMulberryRng(seed);
  const values = Float64Array.from({ length: 256 }, rng);
  const order = Uint8Array.from({ length: 256 }, (_, i) => i);
  for (let i = 255; i > 0; i--) {
    const other = Math.floor(rng() * (i + 1));
    [order[i], order[other]] = [order[other], order[i]];
  }
  const lattice = (i: number, j: number) => values[order[(order[i & 255] + j) & 255]];
  const ease = (t: number) => t * t * (3 - 2 * t);
  const smooth = (x: number, y: number) => {
    const i = Math.floor(x);
    const j = Math.floor(y);
    const across = ease(x - i);
    const near = lerp(lattice(i, j), lattice(i + 1, j), across);
    const far = lerp(lattice(i, j + 1), lattice(i + 1, j + 1), across);
    return lerp(near, far, ease(y - j));
  };
  return (x, y, octaves = 4) => {
    let sum = 0;
    let frequency = 1;
    let amplitude = 0.5;
    for (let octave = 0; octave < octaves; octave++) {
      sum += smooth(x * frequency, y * frequency) * amplitude;
      frequency *= 2;
      amplitude /= 2;
    }
    return sum;
  };
}

function terrainHeight(terrain: TerrainDef): HeightAt {
  const { scale, height, size } = terrain;
  const noise = makeValueNoise(terrain.seed * 7 + 3);
  const bowl = terrain.type === "procedural" ? height * 1.2 : 0;
  return (x, z) => {
    const rim = Math.min(1, Math.hypot(x, z) / (size / 2));
    return (noise(x * scale + 50, z * scale + 50) - 0.5) * 2 * height + rim * rim * bowl;
  };
}

export function buildFloor(terrain: TerrainDef, material: Material): { mesh: Mesh; groundAt: HeightAt } {
  const groundAt = terrainHeight(terrain);
  const mesh = new Mesh(floorGrid(terrain, groundAt).geometry(), material);
  mesh.name = "floor";
  return { mesh, groundAt };
}

/** Builds the floor as an uneven grid with straight edges. The diagonals alternate, so that the floor shows no
 * direction. */
function floorGrid(terrain: TerrainDef, heightAt: HeightAt): TriangleSoup {
  const { size, seed } = terrain;
  const reach = bandReach(terrain);
  const rng = makeMulberryRng(seed);
  const edge = size / 2 + 10;
  const cells = Math.max(1, Math.round((2 * edge) / CELL));
  const cell = (2 * edge) / cells;
  const place = (i: number) => i * cell - edge + (i > 0 && i < cells ? (rng() - 0.5) * 0.6 * cell : 0);
  const points: Vector3[] = [];
  for (let i = 0; i <= cells; i++) {
    for (let j = 0; j <= cells; j++) {
      const x = place(i);
      const z = place(j);
      points.push(new Vector3(x, heightAt(x, z), z));
    }
  }
  const soup = new TriangleSoup();
  const tri = (a: Vector3, b: Vector3, c: Vector3) =>
    soup.tri(a, b, c, terrainBand((a.y + b.y + c.y) / 3, reach));
  for (let i = 0; i < cells; i++) {
    for (let j = 0; j < cells; j++) {
      const a = points[i * (cells + 1) + j];
      const b = points[(i + 1) * (cells + 1) + j];
      const c = points[i * (cells + 1) + j + 1];
      const d = points[(i + 1) * (cells + 1) + j + 1];
      if ((i + j) % 2 === 1) {
        tri(a, c, b);
        tri(b, c, d);
      } else {
        tri(a, c, d);
        tri(a, d, b);
      }
    }
  }
  return soup;
}

/** The shares of the floor's height at which the sand gets paler. */
export const BAND_ENDS = [0.28, 0.5, 0.72] as const;

/** The sand gets paler from this depth below zero to twice this height above it. */
export const bandReach = ({ height }: TerrainDef): number => Math.max(0.5, height);

function terrainBand(y: number, reach: number): Band {
  const share = (y + reach) / (3 * reach);
  if (share < BAND_ENDS[0]) return "deep";
  if (share < BAND_ENDS[1]) return "mid";
  return share < BAND_ENDS[2] ? "light" : "peak";
}

const SCATTERED = [
  { type: "rock", count: "rocks", margin: 3, scale: [0.7, 2] },
  { type: "pillar", count: "pillars", margin: 6, scale: [0.8, 1.2] },
  { type: "coral", count: "corals", margin: 4, scale: [0.8, 1.3] },
] as const;

export function scatterProps(terrain: TerrainDef, heightAt: HeightAt): PropDef[] {
  const rng = makeMulberryRng(terrain.seed * 3 + 11);
  const half = terrain.size / 2;
  const props: PropDef[] = [];
  const place = (type: string, x: number, y: number, z: number, [low, high]: readonly [number, number]) => {
    const rotY = cents(rng() * TAU);
    const scale = cents(low + rng() * (high - low));
    const seed = Math.floor(rng() * 1e6);
    props.push({ type, pos: [cents(x), cents(y), cents(z)], rotY, scale, seed });
  };
  for (const { type, count, margin, scale } of SCATTERED) {
    for (let i = 0; i < (terrain[count] ?? 0); i++) {
      const x = (rng() * 2 - 1) * (half - margin);
      const z = (rng() * 2 - 1) * (half - margin);
      place(type, x, heightAt(x, z) - 0.2, z, scale);
    }
  }
  if (!terrain.walls) return props;
  const ring = Math.max(12, Math.round(terrain.size / 3));
  for (let k = 0; k < ring; k++) {
    const angle = (k / ring) * TAU + rng() * 0.15;
    const distance = half + 4 + rng() * 3;
    const x = Math.cos(angle) * distance;
    const z = Math.sin(angle) * distance;
    place("wall", x, heightAt(x, z) - 1, z, [0.9, 1.3]);
  }
  return props;
}

const cents = (value: number) => Math.round(value * 100) / 100;
