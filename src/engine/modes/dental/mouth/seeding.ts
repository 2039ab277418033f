// Where a level's dirt lies: food between the teeth, films, crusts and caries, all drawn from the mouth's seed.
import { type BufferGeometry, type Group, IcosahedronGeometry, type Mesh, Vector3 } from "three";
import type { DirtLayers } from "../dirt/dirt-layers";
import { LOWER, UPPER } from "./arches";
import { spot } from "./braces";
import { detailNoise, latticeNoise, mouthHash, smoothstep } from "./noise";
import type { MouthOptions } from "./options";
import type { ToothRecord } from "./teeth";
import type { Tissues } from "./tissues";

function crumbShape(radius: number, seed: number): BufferGeometry {
  const geometry = new IcosahedronGeometry(radius, 2);
  const positions = geometry.getAttribute("position");
  for (let i = 0; i < positions.count; i++) {
    const [x, y, z] = [positions.getX(i), positions.getY(i), positions.getZ(i)];
    const scale = 0.75 + 0.5 * latticeNoise(20 * x, 20 * y, 20 * z, seed);
    positions.setXYZ(i, x * scale, y * scale * 0.7, z * scale);
  }
  geometry.computeVertexNormals();
  return geometry;
}

/** Puts crumbs between the back teeth, every third one above. */
export function buildFood(
  { food, seed }: MouthOptions,
  parents: { readonly upper: Group; readonly lower: Group },
  tissues: Tissues,
  dirt: DirtLayers,
): void {
  const draw = (k: number) => mouthHash(k, seed, 7, 1);
  for (let j = 0; j < Math.round(food); j++) {
    const upper = j % 3 === 2;
    const arch = upper ? UPPER : LOWER;
    const { b, size } = arch.spans[3 + Math.floor(draw(j) * 3)];
    const side = draw(j + 50) < 0.5 ? -1 : 1;
    const { out, p } = arch.curve.at(side * (b + (draw(j + 9) - 0.5) * 0.3));
    const geometry = crumbShape(0.1 + draw(j + 3) * 0.06, j);
    const crumb = tissues.mesh(geometry, tissues.of("food", true), upper ? parents.upper : parents.lower);
    // In a cartoon the material shades the rim, and no outline is needed.
    crumb.clear();
    crumb.position.copy(p).addScaledVector(out, 0.25 * size.d);
    crumb.position.y = size.tip + (upper ? 0.06 : -0.02);
    dirt.add(crumb, { removable: true });
    dirt.setLayer(crumb, "comida", () => 1);
  }
}

const outer = (t: number) => smoothstep(-0.3, 0.4, t);
const inner = (t: number) => smoothstep(0.3, -0.5, t);

/** Tells how much tartar a tooth has. It grows where spit comes out: behind the lower front teeth and beside the
 * upper molars. */
function tartarShare({ i, upper }: ToothRecord): number {
  if (upper) return i >= 5 ? 1 : 0.15;
  return i <= 2 ? 1 : 0.35;
}

export function paintDirt(
  teeth: readonly ToothRecord[],
  tongue: Mesh,
  { caries, plaque, saburra, seed, stain, tartar }: MouthOptions,
  dirt: DirtLayers,
): void {
  const sound = teeth.filter(({ rotten }) => !rotten);
  for (const record of sound) {
    const { i, mesh, upper } = record;
    const { t, u, vt } = record.shape;
    if (plaque > 0) {
      dirt.setLayer(mesh, "placa", (at, _, v) => {
        const corners = smoothstep(0.72, 0.95, Math.abs(u[v])) * smoothstep(0.9, 0.4, vt[v]);
        const edge = smoothstep(0.5, 0.08, vt[v]) + 0.7 * corners;
        return plaque * edge * outer(t[v]) * (0.35 + 1.1 * detailNoise(at, 6, seed + i));
      });
    }
    if (tartar > 0) {
      const share = tartar * tartarShare(record) * 1.4;
      dirt.setLayer(mesh, "tartaro", (at, _, v) => {
        const patch = smoothstep(0.35, 0.6, detailNoise(at, 5, seed + 40 + i));
        return share * smoothstep(0.3, 0.02, vt[v]) * outer(t[v]) * patch;
      });
    }
    if (stain > 0 && upper && i <= 2) {
      dirt.setLayer(mesh, "mancha", (at, _, v) => {
        const patch = smoothstep(0.55, 0.8, detailNoise(at, 4, seed + 80 + i));
        const belt = smoothstep(0.15, 0.4, vt[v]) * smoothstep(0.95, 0.7, vt[v]);
        return stain * outer(t[v]) * belt * (patch + 0.6 * smoothstep(0.7, 0.95, Math.abs(u[v])));
      });
    }
  }
  paintCaries(
    sound.filter(({ i }) => i >= 2),
    Math.round(caries),
    seed,
    dirt,
  );
  if (saburra > 0) {
    dirt.setLayer(tongue, "saburra", (at, normal) => {
      const back = smoothstep(0.2, 0.7, normal.y) * smoothstep(1.6, -0.6, at.z);
      return saburra * back * (0.3 + detailNoise(at, 2.2, seed + 200));
    });
  }
}

/** Puts each cavity on a tooth of its own. */
function paintCaries(teeth: readonly ToothRecord[], count: number, seed: number, dirt: DirtLayers): void {
  const taken = new Set<number>();
  for (let e = 0; e < Math.min(teeth.length, count); e++) {
    let k = Math.floor(mouthHash(e, seed, 3, 9) * teeth.length);
    for (let steps = 1; taken.has(k); steps++) {
      // Steps of five can lead round in a circle, so then one place more is taken.
      k = (k + (steps % teeth.length === 0 ? 6 : 5)) % teeth.length;
    }
    taken.add(k);
    const record = teeth[k];
    const { t, u, vt } = record.shape;
    const onTop = mouthHash(e, seed, 5, 1) < 0.5 && !record.upper;
    const score = (v: number) =>
      onTop
        ? 2 * vt[v] - Math.abs(u[v]) - Math.abs(t[v])
        : 2 * t[v] - Math.abs(u[v]) - 3 * Math.abs(vt[v] - 0.28);
    rot(record, score, 0.12 + mouthHash(e, seed, 8, 2) * 0.07, dirt);
  }
}

/** Paints the dirt that only the mirror shows. */
export function paintLingual(
  teeth: readonly ToothRecord[],
  { caries, lingual, seed }: MouthOptions,
  dirt: DirtLayers,
): void {
  const from = seed + 300;
  const sound = teeth.filter(({ rotten }) => !rotten);
  for (const { i, mesh, shape, upper } of sound) {
    const { t, vt } = shape;
    dirt.setLayer(mesh, "placa", (at, _, v) => {
      const film = 0.8 * inner(t[v]) * smoothstep(0.55, 0.1, vt[v]);
      return lingual * film * (0.3 + detailNoise(at, 6, from + i));
    });
    if (upper || i > 2) continue;
    dirt.setLayer(mesh, "tartaro", (at, _, v) => {
      const patch = 1.5 * smoothstep(0.3, 0.55, detailNoise(at, 5, from + 20 + i));
      return lingual * inner(t[v]) * smoothstep(0.4, 0.05, vt[v]) * patch;
    });
  }
  if (caries <= 0) return;
  const back = sound.filter(({ i }) => i >= 3);
  for (let e = 0; e < Math.min(back.length, Math.round(4 * lingual)); e++) {
    const record = back[Math.floor(mouthHash(e, from, 9, 4) * back.length)];
    const { t, u, vt } = record.shape;
    const score = (v: number) => -2 * t[v] - Math.abs(u[v]) - 2 * Math.abs(vt[v] - 0.45);
    rot(record, score, 0.15, dirt);
  }
}

/** Paints a cavity round the vertex with the best score. */
function rot(
  { mesh }: ToothRecord,
  score: (vertex: number) => number,
  radius: number,
  dirt: DirtLayers,
): void {
  const positions = mesh.geometry.getAttribute("position");
  let best = 0;
  let bestScore = -Infinity;
  for (let vertex = 0; vertex < positions.count; vertex++) {
    const value = score(vertex);
    // Of several equal scores the first counts, whatever the rounding.
    if (value <= bestScore + 1e-9) continue;
    best = vertex;
    bestScore = value;
  }
  const centre = new Vector3().fromBufferAttribute(positions, best);
  dirt.setLayer(mesh, "carie", (at) => spot(at.distanceTo(centre) / radius, 1.6));
}
