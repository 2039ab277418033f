// Moves the hero's box along one axis at a time, and stops it at blocks, crates and platforms.
import type { Vec3 } from "../../../level/level-def";
import { cellOf } from "../../../world/views";
import type { Plat3dBox } from "./level-objects";
import { PLAT3D_EPSILON, PLAT3D_PHYSICS } from "./physics";
import type { Plat3dRun } from "./run";

const HALF: Readonly<Vec3> = [PLAT3D_PHYSICS.hw, PLAT3D_PHYSICS.hh, PLAT3D_PHYSICS.hw];
/** How far a floor may be below the feet and still hold them. Platforms sink, and steps are rounded. */
const GRIP = 0.03;

type Axis = 0 | 1 | 2;

/** Moves the hero along an axis. Returns what his head has hit: a box or "world"; null when it has hit nothing. */
export function moveAxis(run: Plat3dRun, axis: Axis, distance: number): Plat3dBox | "world" | null {
  if (distance === 0) return null;
  const { hero } = run;
  const { pos, vel } = hero;
  pos[axis] += distance;
  const way = distance > 0 ? 1 : -1;
  let face = worldFace(run, axis, way);
  let contact: Plat3dBox | null = null;
  for (const box of run.objects.boxes) {
    if (!overlaps(pos, box)) continue;
    const own = way > 0 ? box.min[axis] : box.max[axis];
    // When both are equally near, the world's blocks count.
    if (way * own >= way * face) continue;
    face = own;
    contact = box;
  }
  if (!Number.isFinite(face)) return null;
  pos[axis] = face - way * (HALF[axis] + PLAT3D_EPSILON);
  vel[axis] = 0;
  if (axis !== 1) return null;
  if (way > 0) return contact ?? "world";
  hero.grounded = true;
  hero.groundRef = contact;
  return null;
}

/** The nearest face of the solid cells that the hero's box overlaps. */
function worldFace({ hero: { pos }, world }: Plat3dRun, axis: Axis, way: 1 | -1): number {
  const [x, y, z] = pos;
  const [hx, hy, hz] = HALF;
  const lastX = cellOf(x + hx - PLAT3D_EPSILON);
  const lastY = cellOf(y + hy - PLAT3D_EPSILON);
  const lastZ = cellOf(z + hz - PLAT3D_EPSILON);
  let face = way * Number.POSITIVE_INFINITY;
  for (let cx = cellOf(x - hx + PLAT3D_EPSILON); cx <= lastX; cx++) {
    for (let cy = cellOf(y - hy + PLAT3D_EPSILON); cy <= lastY; cy++) {
      for (let cz = cellOf(z - hz + PLAT3D_EPSILON); cz <= lastZ; cz++) {
        if (!world.solid3(cx, cy, cz)) continue;
        const own = (axis === 0 ? cx : axis === 1 ? cy : cz) - 0.5 * way;
        if (way * own < way * face) face = own;
      }
    }
  }
  return face;
}

function overlaps(pos: Readonly<Vec3>, { min, max }: Plat3dBox): boolean {
  for (let axis = 0; axis < 3; axis++) {
    const reach = HALF[axis] - PLAT3D_EPSILON;
    if (pos[axis] - reach >= max[axis] || pos[axis] + reach <= min[axis]) return false;
  }
  return true;
}

/** Keeps the hero on ground that is just below his feet. */
export function probeGround(run: Plat3dRun): void {
  const { hero } = run;
  const height = hero.pos[1];
  const speed = hero.vel[1];
  hero.pos[1] -= GRIP;
  moveAxis(run, 1, -PLAT3D_EPSILON);
  if (hero.grounded) return;
  hero.pos[1] = height;
  hero.vel[1] = speed;
}
