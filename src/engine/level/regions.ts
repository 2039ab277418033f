// Which of a level's named regions a point lies in.
import type { RegionDef, Vec3 } from "./level-def";

/** Blocks are centred on whole numbers; upward there is room to stand and jump. */
const MARGIN: Vec3 = [0.5, 1, 0.5];

function contains({ from, to }: RegionDef, point: Vec3): boolean {
  return point.every((value, axis) => {
    const low = Math.min(from[axis]!, to[axis]!);
    const high = Math.max(from[axis]!, to[axis]!);
    return value >= low - MARGIN[axis]! && value <= high + MARGIN[axis]!;
  });
}

/** Index of the region, or -1. Where regions overlap the later one holds. */
export function regionAt(regions: readonly RegionDef[] | undefined, x: number, y: number, z: number): number {
  if (!regions || regions.length === 0) return -1;
  const point: Vec3 = [x, y, z];
  return regions.findLastIndex((region) => contains(region, point));
}
