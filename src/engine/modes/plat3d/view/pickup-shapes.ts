// Coin, heart and cheese, built of small coloured boxes.
import type { VoxelBatch } from "../../../world/voxels";

const COIN_CELL = 1 / 14;
const COIN_MARKS = new Set(["1,1", "-1,-1", "2,-1"]);

export function coinBoxes(batch: VoxelBatch): void {
  for (let i = -3; i <= 3; i++) {
    for (let j = -3; j <= 3; j++) {
      const radius = Math.hypot(i, j);
      if (radius > 3.4) continue;
      const mark = COIN_MARKS.has(`${i},${j}`);
      const colour = mark ? "#d89a1a" : radius > 2.2 ? "#e8a820" : "#ffd23a";
      batch.add(i * COIN_CELL, j * COIN_CELL, 0, [COIN_CELL, COIN_CELL, mark ? 1 / 28 : 1 / 10], colour);
    }
  }
}

const HEART = [".##.##.", "#o#####", "#######", ".#####.", "..###..", "...#..."];

export function heartBoxes(batch: VoxelBatch): void {
  HEART.forEach((row, y) => {
    [...row].forEach((cell, x) => {
      if (cell === ".") return;
      const colour = cell === "o" ? "#ffb0b8" : "#ff3b4e";
      batch.add((x - 3) / 12, (2.5 - y) / 12, 0, [1 / 12, 1 / 12, 1 / 8], colour);
    });
  });
}

const CHEESE_CELL = 0.1;

/** A wedge of cheese with holes in its outer faces. */
export function cheeseBoxes(batch: VoxelBatch): void {
  for (let x = 0; x < 8; x++) {
    const top = 4 - x / 2;
    for (let y = 0; y <= top; y++) {
      for (let z = 0; z < 5; z++) {
        const outside = z === 0 || z === 4 || y === 0;
        const hole = outside && (x + 3 * y + 5 * z) % 7 === 0;
        const colour = hole ? "#d8961a" : y >= top - 1 ? "#ffe680" : "#ffcc33";
        batch.add((x - 3.5) * CHEESE_CELL, (y - 2) * CHEESE_CELL, (z - 2) * CHEESE_CELL, CHEESE_CELL, colour);
      }
    }
  }
}
