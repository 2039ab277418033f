// Coin, heart and cheese, built of small coloured boxes.
import { type BufferGeometry, ExtrudeGeometry, Shape } from "three";
import type { VoxelBatch } from "../../../world/voxels";

const COIN_CELL = 1 / 14;
const COIN_MARKS = new Set(["1,1", "-1,-1", "2,-1"]);

export function coinBoxes(batch: VoxelBatch): void {
  for (let i = -3; i <= 3; i++) {
    for (let j = -3; j <= 3; j++) {
      const radius = Math.hypot(i, j);
      if (radius > 3.4) continue;
      const mark = COIN_MARKS.has(`${i},${j}`);
      // The dark rim tells the coin from sand.
      const colour = radius > 2.5 ? "#8a5a00" : mark ? "#d89a1a" : radius > 2.2 ? "#e8a820" : "#ffd23a";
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

const CHEESE_CELL = 0.04;
const CHEESE_LENGTH = 20;
const CHEESE_HEIGHT = 13;
const CHEESE_WIDTH = 13;
/** The middle and radius of each hole, in cells. */
const CHEESE_HOLES = [
  // These are in the flat sides.
  [5, 5, -0.5, 2.4],
  [10.5, 3, 0, 1.7],
  [2.5, 9.5, 0, 1.4],
  [14.5, 3, 0, 1.2],
  [4, 8, 12.5, 2.3],
  [9, 3.5, 12.5, 2.2],
  [13.5, 4, 12, 1.4],
  [3, 2.5, 12, 1.3],
  // These are in the back.
  [-0.5, 7.5, 4, 2.3],
  [-0.5, 3.5, 8.5, 2.2],
  [0, 10, 9.5, 1.3],
  [0, 2.5, 2.5, 1.2],
  // These are in the slope.
  [5, 11, 4.5, 2.2],
  [10, 8.5, 8.5, 2.2],
  [14.5, 6.5, 4, 1.6],
] as const;

/** How many cells the wedge is high at this distance from its back. */
function cheeseHeight(x: number): number {
  return CHEESE_HEIGHT - Math.floor(x / 2);
}

/** A wedge of cheese with holes in all faces and a dark rind along its edges. */
export function cheeseBoxes(batch: VoxelBatch): void {
  const [middleX, middleY, middleZ] = [CHEESE_LENGTH, CHEESE_HEIGHT, CHEESE_WIDTH].map(
    (cells) => (cells - 1) / 2,
  );
  for (let x = 0; x < CHEESE_LENGTH; x++) {
    const top = cheeseHeight(x) - 1;
    for (let y = 0; y <= top; y++) {
      for (let z = 0; z < CHEESE_WIDTH; z++) {
        const hole = Math.min(...CHEESE_HOLES.map(([i, j, k, r]) => Math.hypot(x - i, y - j, z - k) - r));
        if (hole < 0) continue;
        const ends = [
          x === 0 || x === CHEESE_LENGTH - 1,
          y === 0 || y === top,
          z === 0 || z === CHEESE_WIDTH - 1,
        ];
        const sides = ends.filter(Boolean).length;
        const colour = sides > 1 ? "#c8780e" : sides === 0 ? "#a85c10" : y === top ? "#ffe680" : "#ffcc33";
        batch.add(
          (x - middleX) * CHEESE_CELL,
          (y - middleY) * CHEESE_CELL,
          (z - middleZ) * CHEESE_CELL,
          CHEESE_CELL,
          colour,
        );
      }
    }
  }
}

/** The wedge without holes, a little larger on all sides. */
export function cheeseOutline(): BufferGeometry {
  const line = 0.6;
  const [back, front, foot] = [-line, CHEESE_LENGTH + line, -line];
  const side = new Shape();
  side.moveTo(back, foot);
  side.lineTo(front, foot);
  side.lineTo(front, cheeseHeight(CHEESE_LENGTH - 1) + line);
  side.lineTo(2, cheeseHeight(0) + line);
  side.lineTo(back, cheeseHeight(0) + line);
  const depth = CHEESE_WIDTH + 2 * line;
  return new ExtrudeGeometry(side, { depth, bevelEnabled: false })
    .translate(-CHEESE_LENGTH / 2, -CHEESE_HEIGHT / 2, -depth / 2)
    .scale(CHEESE_CELL, CHEESE_CELL, CHEESE_CELL);
}
