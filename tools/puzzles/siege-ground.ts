// The ground of the siege: meadow, river, rocks, trees and chests.
import { makeMulberryRng } from "../../src/engine/core/random";
import { Drawing } from "../pictures/kit/drawing";
import type { Ink } from "../pictures/kit/ink";
import type { Picture } from "../pictures/kit/picture";
import { textGrid } from "../pictures/kit/text-grid";

const MEADOW = 64;
const TUFTS = 46;

type Spot = readonly [x: number, y: number];
type Blade = readonly [x: number, y: number, ink: Ink];

const TUFT_KINDS: readonly (readonly Blade[])[] = [
  [
    [0, 0, "turf1"],
    [1, 0, "turf1"],
    [1, -1, "turf1"],
    [3, 0, "turf1"],
    [3, -1, "grass3"],
  ],
  [
    [0, 0, "turf0"],
    [1, 0, "turf0"],
    [2, 0, "turf0"],
    [3, 0, "turf0"],
    [1, 1, "turf0"],
    [2, 1, "turf0"],
  ],
  [
    [0, 0, "turf1"],
    [1, 0, "turf1"],
    [2, 0, "turf1"],
  ],
  [
    [0, 0, "turf0"],
    [1, 0, "turf0"],
  ],
];

/** The distance between two places, also across the edges, where the tile meets its own copy. Rows are closer together
 * than columns. */
function distance([x1, y1]: Spot, [x2, y2]: Spot): number {
  const across = Math.min(Math.abs(x1 - x2), MEADOW - Math.abs(x1 - x2));
  const down = Math.min(Math.abs(y1 - y2), MEADOW - Math.abs(y1 - y2));
  return across * across + down * down * 1.6;
}

/** Random places that are far from each other. Each is the loneliest of forty tries. */
function scattered(count: number): Spot[] {
  const rng = makeMulberryRng(11);
  const spots: Spot[] = [];
  while (spots.length < count) {
    let loneliest: Spot = [0, 0];
    let farthest = -1;
    for (let i = 0; i < 40; i++) {
      const x = Math.floor(rng() * MEADOW);
      const spot: Spot = [x, Math.floor(rng() * MEADOW)];
      const away = Math.min(1e9, ...spots.map((other) => distance(spot, other)));
      if (away <= farthest) continue;
      farthest = away;
      loneliest = spot;
    }
    spots.push(loneliest);
  }
  return spots;
}

export function grass(): Picture {
  const meadow = new Drawing(MEADOW, MEADOW, "grass2");
  scattered(TUFTS).forEach(([x, y], i) => {
    for (const [dx, dy, ink] of TUFT_KINDS[i % TUFT_KINDS.length])
      meadow.dot((x + dx + MEADOW) % MEADOW, (y + dy + MEADOW) % MEADOW, ink);
  });
  return meadow;
}

const CELL = 16;
const MOWN: Ink = "#51aa45";

/** The meadow of the battle, on which every other cell is a little darker. */
export function field(): Picture {
  return grass().repaint((ink, x, y) => {
    const isDark = (Math.floor(x / CELL) + Math.floor(y / CELL)) % 2 === 1;
    return isDark && ink === "grass2" ? MOWN : ink;
  });
}

const RIPPLES: readonly (readonly [x: number, y: number, length: number, ink: Ink])[] = [
  [1, 2, 6, "sea2"],
  [9, 5, 5, "sea2"],
  [3, 9, 5, "sea2"],
  [10, 12, 5, "sea2"],
  [2, 2, 3, "sea3"],
  [11, 12, 2, "sea3"],
  [5, 6, 4, "sea0"],
  [12, 9, 3, "sea0"],
  [1, 13, 4, "sea0"],
];

export function water(step: number): Picture {
  const tile = new Drawing(16, 16, "sea1");
  for (const [x, y, length, ink] of RIPPLES) {
    const sunk = step > 0 && ink === "sea0" ? 1 : 0;
    for (let i = 0; i < length; i++) tile.dot((x + i + step * 4) % 16, y + sunk, ink);
  }
  return tile;
}

export function rock(): Picture {
  return new Drawing(16, 16)
    .ball(6, 10, 5.4, 4.8, ["stone1", "stone2", "stone3"], 2.8)
    .ball(10.5, 8, 4.4, 6, ["stone1", "stone2", "stone4"], 2.8)
    .stroke([9, 5], [10, 8], "stone1")
    .dot(4, 11, "stone1")
    .dot(5, 11, "stone1")
    .rim("night0")
    .box(2, 15, 12, 1, "grass1")
    .dot(1, 14, "turf1")
    .dot(14, 14, "turf1")
    .dot(13, 15, "turf1");
}

export function tree(): Picture {
  return new Drawing(16, 20)
    .box(7, 14, 3, 5, "wood2")
    .box(7, 14, 1, 5, "wood3")
    .ball(5, 11, 4.6, 4, ["grass1", "turf0", "grass2"])
    .ball(11, 11, 4.6, 4, ["grass0", "grass1", "turf0"])
    .ball(8, 6, 5.5, 5.2, ["grass1", "turf0", "grass3"])
    .dot(9, 8, "grass1")
    .dot(6, 10, "grass1")
    .dot(11, 12, "turf0")
    .rim("night0");
}

export function chest(): Picture {
  return textGrid(
    { k: "night0", a: "wood3", l: "wood4", d: "wood2", y: "gold2", o: "gold1", z: "gold3" },
    `
    ..kkkkkkkkkk..
    .kyllllllllyk.
    kyllllllllllyk
    kyaaaaaaaaaayk
    kyaaaazzaaaayk
    kkkkkkyokkkkkk
    koaaakyokaaaok
    koaaaakkaaaaok
    koaaaaaaaaaaok
    koddddddddddok
    .kkkkkkkkkkkk.`,
  );
}
