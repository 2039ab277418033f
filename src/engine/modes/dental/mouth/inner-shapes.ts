// The shapes round the teeth that keep their form: gums, palate, uvula, tongue and the cavity behind them.
import {
  BufferAttribute,
  BufferGeometry,
  CapsuleGeometry,
  Color,
  Float32BufferAttribute,
  SphereGeometry,
} from "three";
import { clamp, lerp } from "../../../core/maths";
import { type Arch, spanAt, UPPER } from "./arches";
import { bell, latticeNoise, smoothstep } from "./noise";
import type { MouthDetail } from "./options";

/** Builds a surface from rows of points, each joined to the next row. */
class Sheet {
  private readonly positions: number[] = [];
  private readonly uvs: number[] = [];

  constructor(
    private readonly columns: number,
    /** Turns all triangles round, so that they are seen from the other side. */
    private readonly flipped = false,
  ) {}

  add(x: number, y: number, z: number, u: number, v: number): void {
    this.positions.push(x, y, z);
    this.uvs.push(u, v);
  }

  build(): BufferGeometry {
    const { columns } = this;
    const rows = this.positions.length / 3 / columns;
    const index: number[] = [];
    for (let row = 0; row < rows - 1; row++) {
      for (let column = 0; column < columns - 1; column++) {
        const a = columns * row + column;
        const below = a + columns;
        if (this.flipped) index.push(a, below, a + 1, a + 1, below, below + 1);
        else index.push(a, a + 1, below, a + 1, below + 1, below);
      }
    }
    const geometry = new BufferGeometry();
    geometry.setAttribute("position", new Float32BufferAttribute(this.positions, 3));
    geometry.setAttribute("uv", new Float32BufferAttribute(this.uvs, 2));
    geometry.setIndex(index);
    geometry.computeVertexNormals();
    return geometry;
  }
}

/** The gum's profile from the lips to the tongue: distances outwards from the teeth, and upwards from the gum's
 * edge. */
const GUM_PROFILE: readonly (readonly [out: number, up: number])[] = [
  [0.3, 1.45],
  [0.27, 1.05],
  [0.24, 0.75],
  [0.18, 0.45],
  [0.1, 0.16],
  [0.035, 0],
  [-0.12, 0.22],
  [0, 0.6],
  [0.12, 0.22],
  [-0.035, 0],
  [-0.1, 0.16],
  [-0.22, 0.45],
  [-0.42, 0.85],
];
const GUM_MIDDLE = 7;
const BEYOND_TEETH = 1.3;

/** The gum's edge at one place of the arch. `round` makes it one round arc for each tooth. */
function gumEdge(arch: Arch, far: number, round: boolean) {
  const { end, spans, upper } = arch;
  const span = spanAt(arch, far);
  let { h, tip, d, tilt } = span.size;
  let papilla = 0;
  let crown: number;
  if (far < end) {
    const gap = Math.min(far < 0.02 ? 0 : far, ...spans.map(({ b }) => Math.abs(far - b)));
    const nearer = far - span.a < span.b - far ? -1 : 1;
    const beside = spans[spans.indexOf(span) + nearer]?.size;
    if (beside) {
      // Between two teeth of different size, the edge meets half-way.
      const share = 0.5 * (1 - smoothstep(0, 0.3, gap));
      h = lerp(h, beside.h, share);
      tip = lerp(tip, beside.tip, share);
      d = lerp(d, beside.d, share);
      tilt = lerp(tilt, beside.tilt, share);
    }
    const half = span.size.w / 2;
    papilla = round
      ? 1 - Math.sqrt(1 - (1 - gap / half) ** 2)
      : Math.max(0, 1 - Math.hypot(gap, 0.04) / Math.min(0.36, half)) ** 1.9;
    crown = h * 0.86;
  } else {
    crown = h * (0.55 + 0.31 * smoothstep(0.5, 0, far - end));
  }
  const drop = 0.3 * h * papilla;
  const height = crown - drop;
  const lean = (upper ? 1 : -1) * height * tilt;
  return { y: upper ? tip + height : tip - height, depth: d, papilla, drop, lean };
}

/** The gum has an arch over each tooth and a papilla between two. It leans with the roots. */
export function gumShape(arch: Arch, detail: MouthDetail): BufferGeometry {
  const { curve, end, upper } = arch;
  const columns = detail.pick(260, 170, 90);
  const sheet = new Sheet(GUM_PROFILE.length, true);
  for (let column = 0; column < columns; column++) {
    const share = column / (columns - 1);
    const place = (end + BEYOND_TEETH) * (2 * share - 1);
    const far = Math.abs(place);
    const { out, p } = curve.at(place);
    const edge = gumEdge(arch, far, detail.flat);
    const half = 0.45 * edge.depth;
    GUM_PROFILE.forEach(([offset, up], row) => {
      const flat = up > 0.1 && up < 0.6 ? 0.03 * (1 - edge.papilla) : 0;
      const back = 0.2 * edge.depth * edge.papilla * smoothstep(0.75, 0.05, up) - flat;
      const side = row < GUM_MIDDLE ? half + offset - back : -half + offset + back;
      const lateral = edge.lean + (row === GUM_MIDDLE ? 0 : side);
      const height = up + edge.drop * smoothstep(0.2, 1.05, up) + Math.max(0, far - end) * 0.5;
      const y = edge.y + (upper ? height : -height);
      const v = row / (GUM_PROFILE.length - 1);
      sheet.add(p.x + out.x * lateral, y, p.z + out.z * lateral, share * 8, v);
    });
  }
  return sheet.build();
}

const SOFT_ROWS = 10;

/** The palate is a vault, and behind it the soft palate rises to an arch. Also gives the place where the uvula
 * hangs. */
export function palateShape(detail: MouthDetail): {
  geometry: BufferGeometry;
  hook: readonly [number, number];
} {
  const rows = detail.fine ? 60 : 36;
  const columns = detail.fine ? 40 : 24;
  const sheet = new Sheet(columns);
  const last = { y: 0, z: 0, left: 0, right: 0, vault: 0 };
  const vaultAt = (share: number) => 1.5 * Math.min(1, 2.2 * share);
  for (let row = 0; row < rows; row++) {
    const share = row / (rows - 1);
    const far = 0.05 + share * (UPPER.end + 1);
    const { size } = spanAt(UPPER, far);
    const { out, p } = UPPER.curve.at(far);
    p.addScaledVector(out, -(0.45 * size.d + 0.42));
    Object.assign(last, {
      y: size.tip + size.h + 0.85,
      z: p.z,
      left: -p.x,
      right: p.x,
      // The vault stays as high where the back teeth stand lower.
      vault: vaultAt(share) - size.tip,
    });
    for (let column = 0; column < columns; column++) {
      const f = column / (columns - 1);
      const y = last.y + last.vault * Math.max(0, Math.sin(Math.PI * f)) ** 0.75;
      sheet.add(lerp(last.left, last.right, f), y, p.z, f, Math.min(0.98, 2 * share));
    }
  }
  let hook: readonly [number, number] = [1, -7];
  for (let row = 1; row <= SOFT_ROWS; row++) {
    const s = row / SOFT_ROWS;
    for (let column = 0; column < columns; column++) {
      const f = column / (columns - 1);
      const arch = Math.max(0, Math.sin(Math.PI * f));
      const y = last.y + last.vault * arch ** 0.75 - 1.6 * s * s * arch + 0.5 * s * (1 - arch);
      const z = last.z - 1.8 * s;
      sheet.add(lerp(last.left, last.right, f) * (1 - 0.25 * s), y, z, f, 0.98);
      if (column === columns >> 1) hook = [y, z];
    }
  }
  return { geometry: sheet.build(), hook };
}

/** The uvula is a drop with a waist. */
export function uvulaShape(): BufferGeometry {
  const geometry = new CapsuleGeometry(0.22, 0.75, 6, 14);
  const positions = geometry.getAttribute("position");
  const half = 0.595;
  for (let i = 0; i < positions.count; i++) {
    const t = clamp((positions.getY(i) + half) / (2 * half), 0, 1);
    const wide =
      1.25 - 0.2 * smoothstep(0, 0.45, t) - 0.4 * smoothstep(0.35, 0.75, t) + 0.65 * smoothstep(0.8, 1, t);
    positions.setXYZ(i, positions.getX(i) * wide, -half + 1.6 * half * t + 0.24, positions.getZ(i) * wide);
  }
  geometry.computeVertexNormals();
  return geometry;
}

export function tongueShape(detail: MouthDetail): BufferGeometry {
  const [round, high] = detail.pick([96, 64], [64, 44], [32, 22]) as [number, number];
  const geometry = new SphereGeometry(1, round, high);
  const positions = geometry.getAttribute("position");
  for (let i = 0; i < positions.count; i++) {
    const z = positions.getZ(i);
    const up = positions.getY(i) * (positions.getY(i) < 0 ? 0.45 : 1);
    const x = 1.95 * positions.getX(i) * (1 - 0.32 * Math.max(0, z) ** 2);
    let y = 0.7 * up;
    if (up > 0) y -= 0.13 * bell(x / 0.32) * up;
    if (detail.fine && up > 0.2) y += (latticeNoise(9 * x, 9 * 2.35 * z, 0, 3) - 0.5) * 0.03;
    positions.setXYZ(i, x, y, 2.35 * z);
  }
  geometry.computeVertexNormals();
  return geometry;
}

export const CAVITY_WIDTH = 4.7;
export const CAVITY_DEPTH = 5.6;

/** The dark cavity is pressed flat behind the face, so that it fits every opening of the jaw. The wall of its throat is
 * a little lighter behind the uvula. */
export function cavityShape(): BufferGeometry {
  const geometry = new SphereGeometry(1, 64, 48);
  const positions = geometry.getAttribute("position");
  const colors = new Float32Array(positions.count * 3);
  const front = new Color("#c25866");
  const throat = new Color("#6a3840");
  const wall = new Color("#945058");
  const color = new Color();
  for (let i = 0; i < positions.count; i++) {
    const x = positions.getX(i);
    const y = positions.getY(i);
    let z = positions.getZ(i);
    color
      .copy(front)
      .lerp(throat, smoothstep(0.1, -0.6, z))
      .lerp(wall, z < 0 ? smoothstep(1, 0.75, Math.hypot(x / 0.4, (y - 0.3) / 0.4)) : 0)
      .toArray(colors, i * 3);
    if (z <= 0) continue;
    for (const open of [0, 0.5, 1]) {
      const across = CAVITY_WIDTH * x;
      const high = (3.9 + 1.8 * open) * y - 0.1 - 1.4 * open;
      const low = smoothstep(0.3, -1.2, high);
      const face = 4.58 - 0.045 * across * across - 0.028 * (high + 1) ** 2 - 0.3 * open * low;
      z = Math.min(z, face / CAVITY_DEPTH);
    }
    positions.setZ(i, z);
  }
  geometry.setAttribute("color", new BufferAttribute(colors, 3));
  return geometry;
}
