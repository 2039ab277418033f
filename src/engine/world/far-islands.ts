// Small islands and stone pillars that float far behind a level.
import { makeRng, type Rng } from "../core/random";
import { VISUAL_CONFIG } from "../level/constants";
import { addTree, type VoxelBatch } from "./voxels";

export function addIsland(batch: VoxelBatch, rng: Rng, x: number, y: number, z: number, scale: number): void {
  const { islandGrass, islandStrata } = VISUAL_CONFIG.background;
  const cube = 0.5 * scale;
  const radius = 3 + Math.floor(4 * rng());
  for (let a = -radius; a <= radius; a++) {
    for (let b = -radius; b <= radius; b++) {
      const rim = Math.hypot(a, b) / radius + (rng() - 0.5) * 0.25;
      if (rim > 1) continue;
      const grass = islandGrass[(a + b + 99) % islandGrass.length];
      batch.add(x + a * cube, y, z + b * cube, cube, grass);
      const drop = Math.max(1, Math.round((1 - rim) * (4 + 3 * rng())));
      for (let k = 1; k <= drop; k++) {
        const stratum = Math.min(islandStrata.length - 1, k - 1 + (rng() < 0.2 ? 1 : 0));
        batch.add(x + a * cube, y - k * cube, z + b * cube, cube, islandStrata[stratum]);
      }
    }
  }
  const trees = Math.floor(3 * rng());
  for (let i = 0; i < trees; i++) {
    const dx = (rng() - 0.5) * radius * cube;
    const dz = (rng() - 0.5) * radius * cube;
    addTree(batch, x + dx, y + cube / 2, z + dz, rng, 2 * scale);
  }
}

export function addPillar(batch: VoxelBatch, rng: Rng, x: number, y: number, z: number, scale: number): void {
  const { pillarStone } = VISUAL_CONFIG.background;
  const cube = 0.5 * scale;
  const height = 8 + Math.floor(8 * rng());
  for (let k = 0; k < height; k++) {
    const half = k > height - 3 ? 2 : 1;
    for (let a = -half; a <= half; a++) {
      for (let b = -half; b <= half; b++) {
        const stone = pillarStone[(k + a + b + 99) % pillarStone.length];
        batch.add(x + a * cube, y + (k - 0.5 * height) * cube, z + b * cube, cube, stone);
      }
    }
  }
  // On its own, a pillar would look like a lost splinter. Its island has random numbers of its own, since the next ones
  // decide where all the others float. They come from a large seed: a small one begins with small numbers.
  addIsland(batch, makeRng(12_345_678 * height), x, y - (0.5 * height + 1) * cube, z, scale);
}
