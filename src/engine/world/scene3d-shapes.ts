// Angular shapes for the sea floor. Each triangle has one colour, taken from a cell of a small palette picture.
import { BufferAttribute, BufferGeometry, IcosahedronGeometry, Vector3 } from "three";
import { TAU } from "../core/maths";
import { makeMulberryRng, type Rng } from "../core/random";

/** The column and row of each colour in the palette of 8 x 8 cells, counted from its upper left. */
export const PALETTE_CELLS = {
  deep: [3, 6],
  mid: [2, 6],
  light: [1, 6],
  peak: [0, 6],
  rock: [2, 7],
  rockDark: [3, 1],
  coral: [5, 4],
  coralDark: [7, 4],
} as const satisfies Record<string, readonly [number, number]>;

export type Band = keyof typeof PALETTE_CELLS;

/** A list of triangles that grows into a shape. */
export class TriangleSoup {
  private readonly positions: number[] = [];
  private readonly uvs: number[] = [];

  tri(a: Vector3, b: Vector3, c: Vector3, band: Band): void {
    const [column, row] = PALETTE_CELLS[band];
    for (const corner of [a, b, c]) {
      this.positions.push(corner.x, corner.y, corner.z);
      this.uvs.push((column + 0.5) / 8, (row + 0.5) / 8);
    }
  }

  geometry(): BufferGeometry {
    const geometry = new BufferGeometry()
      .setAttribute("position", new BufferAttribute(new Float32Array(this.positions), 3))
      .setAttribute("uv", new BufferAttribute(new Float32Array(this.uvs), 2));
    geometry.computeVertexNormals();
    return geometry;
  }
}

/** Adds a closed, irregular lump. Triangles that share a corner stay joined, since it is moved only once. */
function addBlob(
  soup: TriangleSoup,
  rng: Rng,
  centre: Vector3,
  r: number,
  heightFactor: number,
  mainBand: Band,
  otherBand: Band,
): void {
  const ball = new IcosahedronGeometry(1, 1);
  const position = ball.getAttribute("position");
  const moved = new Map<string, Vector3>();
  const corner = (index: number): Vector3 => {
    const at = new Vector3().fromBufferAttribute(position, index);
    const key = `${at.x.toFixed(3)},${at.y.toFixed(3)},${at.z.toFixed(3)}`.replaceAll("-0.000", "0.000");
    let point = moved.get(key);
    if (!point) {
      const jitter = r * (0.75 + rng() * 0.5);
      point = new Vector3(at.x * jitter, at.y * jitter * heightFactor, at.z * jitter).add(centre);
      moved.set(key, point);
    }
    return point;
  };
  for (let i = 0; i < position.count; i += 3) {
    const [a, b, c] = [corner(i), corner(i + 1), corner(i + 2)];
    soup.tri(a, b, c, rng() < 0.75 ? mainBand : otherBand);
  }
  ball.dispose();
}

/** Adds a three-sided twig that gets thinner, and the branches that grow from its tip. */
function addCoralBranch(
  soup: TriangleSoup,
  rng: Rng,
  base: Vector3,
  length: number,
  dir: Vector3,
  depth: number,
): void {
  const tip = base.clone().addScaledVector(dir, length);
  const radius = 0.042 * length + 0.04;
  const u = new Vector3().crossVectors(dir, new Vector3(0, 0, 1));
  if (u.lengthSq() < 0.01) u.set(1, 0, 0);
  u.normalize();
  const v = new Vector3().crossVectors(dir, u).normalize();
  const ring = (centre: Vector3, size: number) =>
    [0, 1, 2].map((k) =>
      centre
        .clone()
        .addScaledVector(u, Math.cos((k * TAU) / 3) * size)
        .addScaledVector(v, Math.sin((k * TAU) / 3) * size),
    );
  const low = ring(base, radius);
  const high = ring(tip, radius * 0.55);
  for (let k = 0; k < 3; k++) {
    const next = (k + 1) % 3;
    soup.tri(low[k], low[next], high[k], "coral");
    soup.tri(high[k], low[next], high[next], "coralDark");
  }
  if (depth <= 0) return;
  const branches = 1 + Math.floor(rng() * 2.2);
  for (let i = 0; i < branches; i++) {
    const bend = new Vector3(rng() - 0.5, 0.3 * rng(), rng() - 0.5);
    const heading = dir.clone().addScaledVector(bend, 1.4).normalize();
    addCoralBranch(soup, rng, tip, length * (0.55 + rng() * 0.2), heading, depth - 1);
  }
}

/** Builds the shape of one kind of prop. Any unknown kind is a wall around the sea floor. */
export function propGeometry(type: string, seed: number): BufferGeometry {
  const rng = makeMulberryRng(seed * 13 + 5);
  const soup = new TriangleSoup();
  if (type === "rock") {
    const radius = 1 + rng() * 0.6;
    addBlob(soup, rng, new Vector3(0, 0.35 * radius, 0), radius, 0.6 + rng() * 0.5, "rock", "rockDark");
  } else if (type === "pillar") {
    addPillar(soup, rng);
  } else if (type === "coral") {
    const length = 1.8 + rng() * 1.4;
    const heading = new Vector3((rng() - 0.5) * 0.4, 1, (rng() - 0.5) * 0.4).normalize();
    addCoralBranch(soup, rng, new Vector3(0, -0.1, 0), length, heading, 2);
  } else {
    addBlob(soup, rng, new Vector3(0, 3, 0), 6 + rng() * 2, 1.3 + rng() * 0.6, "mid", "deep");
  }
  return soup.geometry();
}

function addPillar(soup: TriangleSoup, rng: Rng): void {
  const radius = 1.6 + rng() * 0.8;
  const height = 7 + rng() * 7;
  for (let k = 0; k < 3; k++) {
    const centre = new Vector3((rng() - 0.5) * 0.8, ((k + 0.5) * height) / 3, (rng() - 0.5) * 0.8);
    const heightFactor = (height / 3 / radius) * 0.75;
    const bands: [Band, Band] = k < 2 ? ["deep", "mid"] : ["light", "mid"];
    addBlob(soup, rng, centre, radius * (1 - 0.18 * k), heightFactor, ...bands);
  }
}
