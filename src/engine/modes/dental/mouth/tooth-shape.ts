// The shape and the colours of one tooth, grown from a sphere by its kind.
import { BufferAttribute, type BufferGeometry, Color, SphereGeometry } from "three";
import { clamp } from "../../../core/maths";
import type { ToothKind, ToothSize } from "./arches";
import { bell, mouthHash, signedPow, smoothstep } from "./noise";
import type { MouthDetail, MouthOptions } from "./options";

/** Where each vertex lies on its tooth. */
export interface ToothShape {
  /** 0 at the root, 1 at the biting edge. */
  readonly vt: Float32Array;
  /** -1 to 1 along the arch. */
  readonly u: Float32Array;
  /** -1 on the side of the tongue, 1 on that of lips and cheeks. */
  readonly t: Float32Array;
}

const SQUARENESS: Record<ToothKind, number> = { inc: 0.72, can: 0.72, pm: 0.6, mol: 0.6 };

/** Width and depth of the crown at a height; `m` is 0 at the root and 1 at the edge. */
const PROFILES: Record<ToothKind, (m: number) => readonly [width: number, depth: number]> = {
  inc: (m) => [0.8 + 0.2 * m, 1 - 0.72 * m ** 1.6],
  can: (m) => [0.88 + 0.12 * m - 0.4 * m ** 3, 1 - 0.3 * m],
  pm: (m) => [0.86 + 0.12 * Math.sin(Math.PI * m), 0.98],
  mol: (m) => [0.92 + 0.06 * Math.sin(Math.PI * m), 0.96],
};

/** How far the biting edge reaches beyond a plain end, at each place across it. */
const CUSPS: Record<ToothKind, (across: number, deep: number) => number> = {
  inc: () => 0,
  can: (across) => 0.13 * (1 - Math.min(1, Math.abs(across))) ** 1.6,
  pm: (_, deep) => 0.11 * (bell((deep - 0.45) / 0.32) + 0.8 * bell((deep + 0.45) / 0.32)),
  mol: (across, deep) => {
    let sum = 0;
    for (const x of [-0.42, 0.42]) {
      for (const z of [-0.42, 0.42]) sum += Math.exp(-((across - x) ** 2 + (deep - z) ** 2) / 0.07);
    }
    return 0.13 * sum;
  },
};

export function shapeTooth(
  size: ToothSize,
  upper: boolean,
  jitter: number,
  detail: MouthDetail,
  colorAt: (m: number, into: Color) => Color,
): { geometry: BufferGeometry; shape: ToothShape } {
  const { kind, w, h, d } = size;
  const [round, high] = detail.pick([40, 32], [28, 22], [14, 10]) as [number, number];
  const geometry = new SphereGeometry(1, round, high);
  const positions = geometry.getAttribute("position");
  const { count } = positions;
  const shape = { vt: new Float32Array(count), u: new Float32Array(count), t: new Float32Array(count) };
  const uvs = geometry.getAttribute("uv");
  const colors = new Float32Array(count * 3);
  const color = new Color();
  const hsl = { h: 0, s: 0, l: 0 };
  const lighter = (mouthHash(jitter, 1, 2, 3) - 0.5) * 0.04;
  const chews = kind === "pm" || kind === "mol";
  const chewing = new Float32Array(count * 2).fill(2);
  // Drawn back teeth are rounder and have lower cusps, since only their outline and their groove are seen.
  const power = detail.flat && chews ? 0.74 : SQUARENESS[kind];
  const cusps = detail.flat && chews ? 0.3 : 1;
  const sign = upper ? 1 : -1;
  for (let i = 0; i < count; i++) {
    const across = signedPow(positions.getX(i), power);
    const deep = signedPow(positions.getZ(i), power);
    const m = (1 - signedPow(positions.getY(i), power)) / 2;
    const neck = smoothstep(0.35, 0, m);
    const edge = smoothstep(0.62, 1, m);
    const [width, depth] = PROFILES[kind](m);
    let x = (across * w * width * (1 - 0.16 * neck)) / 2;
    let y = (1 - m) * h + Math.max(0, 0.12 - m) * 0.96 - cusps * CUSPS[kind](across, deep) * h * edge;
    if (kind === "can") x *= 1 - 0.18 * edge;
    if (kind === "inc" && detail.fine) y += 0.012 * Math.sin(3 * Math.PI * across) * edge;
    const z = (deep * d * depth * (1 - 0.1 * neck)) / 2;
    positions.setXYZ(i, sign * x, sign * y, z);
    if (chews) chewing.set([(2 * x) / w, (2 * z) / d], i * 2);
    shape.vt[i] = m;
    shape.u[i] = sign * across;
    shape.t[i] = deep;
    // A cartoon's material draws gum, shade and highlight by these.
    uvs.setXY(i, shape.u[i], m);
    colorAt(m, color);
    if (!detail.flat) {
      color.getHSL(hsl);
      color.setHSL(hsl.h, hsl.s, clamp(hsl.l + lighter, 0, 1));
    }
    color.toArray(colors, i * 3);
  }
  geometry.setAttribute("color", new BufferAttribute(colors, 3));
  // A cartoon's material draws the chewing surface by this. Front teeth lie outside it.
  if (detail.flat) geometry.setAttribute("chewing", new BufferAttribute(chewing, 2));
  geometry.computeVertexNormals();
  return { geometry, shape };
}

const WHITE = new Color("#ffffff");
const COOL = new Color("#cfe8ff");
const EDGE = new Color("#d6e0e6");
/** The colour of a cartoon's teeth far back in the mouth, where little light falls. */
const DEEP = new Color("#a98fb0");
/** How much of that colour each tooth has, from the midline backwards. */
const DEPTHS = [0, 0, 0, 0.03, 0.1, 0.22, 0.42];
const NECK = new Color("#e3cf9e");

/** Colours the enamel: clear towards the biting edge, yellower at the neck. `place` counts from the midline. */
export function enamelColors(
  { style, enamel }: MouthOptions,
  kind: ToothKind,
  place: number,
): (m: number, into: Color) => Color {
  const base = new Color(enamel);
  if (style === "toon") return (_, into) => into.copy(base);
  if (style === "cartoon") {
    return (m, into) =>
      into
        .copy(WHITE)
        .lerp(COOL, smoothstep(0.85, 1, m) * 0.6)
        .lerp(DEEP, DEPTHS[place]);
  }
  const clear = kind === "inc" ? 0.75 : 0.35;
  return (m, into) =>
    into
      .copy(base)
      .lerp(EDGE, smoothstep(0.78, 1, m) * clear)
      .lerp(NECK, smoothstep(0.32, 0.02, m) * 0.7);
}
