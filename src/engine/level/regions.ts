// Finds the named region of a level in which a point lies.
import type { RegionDef } from "./level-def";

function between(value: number, a: number, b: number, margin: number): boolean {
  return value >= Math.min(a, b) - margin && value <= Math.max(a, b) + margin;
}

/** Gives the index of the region that holds the point, or -1. Where regions overlap, the last one counts. */
export function regionAt(regions: readonly RegionDef[] | undefined, x: number, y: number, z: number): number {
  for (let i = (regions?.length ?? 0) - 1; i >= 0; i--) {
    const { from, to } = regions![i];
    // A block reaches half a length around its whole-numbered centre. Above the blocks there is room to stand and
    // jump.
    const inside =
      between(x, from[0], to[0], 0.5) && between(y, from[1], to[1], 1) && between(z, from[2], to[2], 0.5);
    if (inside) return i;
  }
  return -1;
}
