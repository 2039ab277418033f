// Leaves in the light, for trees, bushes and the fir. Each leaf has one colour.
import { hash4 } from "../../../src/engine/world/position-hash";
import type { Ink } from "../kit/ink";
import { part } from "../kit/light";
import type { Picture } from "../kit/picture";

/** Colours from the darkest leaf to the lightest. */
const LEAVES: readonly Ink[] = ["grass1", "turf0", "grass2", "grass3"];

export interface Ball {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
  /** How much darker the leaves are than others, for those in the background. */
  readonly dim?: number;
}

const LEAF = { width: 4, height: 3 };
const RAGGED = 0.2;
/** Amounts of light above which a leaf gets the next lighter colour. */
const STEPS = [0.14, 0.44, 0.77];

/** Overlapping balls of leaves, each with a light and a dark side. Later ones are nearer. */
export function crown(picture: Picture, balls: readonly Ball[], leaves = LEAVES): void {
  const { width, height } = picture;
  const owner = new Int16Array(width * height).fill(-1);
  const light = new Float32Array(width * height);
  balls.forEach((ball, number) => {
    for (let y = 0; y < height; y++) {
      for (let x = 0; x < width; x++) {
        const u = (x + 0.5 - ball.x) / ball.width;
        const v = (y + 0.5 - ball.y) / ball.height;
        if (u * u + v * v > 1) continue;
        owner[y * width + x] = number;
        light[y * width + x] = 0.5 - (ball.dim ?? 0) - 0.62 * (0.5 * u + 0.8 * v);
      }
    }
  });
  part(picture, "grass0", (sheet) => {
    sheet.repaint((_, x, y) => {
      const here = y * width + x;
      if (owner[here] < 0) return null;
      const leaf = leafAt(x, y);
      const middle = leaf.y * width + leaf.x;
      const inside = leaf.x >= 0 && leaf.x < width && leaf.y < height && owner[middle] === owner[here];
      const value = light[inside ? middle : here] + (hash4(leaf.column, leaf.row) - 0.5) * RAGGED;
      return leaves[STEPS.filter((step) => value >= step).length];
    });
  });
}

/** The leaf to which a pixel belongs. Leaves are in rows like bricks, with rounded corners. */
function leafAt(x: number, y: number): { x: number; y: number; column: number; row: number } {
  const corner = x % LEAF.width === 0 || x % LEAF.width === LEAF.width - 1;
  const row = Math.floor((y + (corner ? 1 : 0)) / LEAF.height);
  const shift = (row % 2) * (LEAF.width / 2);
  const column = Math.floor((x + shift) / LEAF.width);
  return {
    x: column * LEAF.width - shift + LEAF.width / 2,
    y: row * LEAF.height + 1,
    column: column + 50,
    row: row + 9,
  };
}
