// Nothing that dresses the market stops an agent or a shot, so none of it may seem to stand in the way.
import type { Mesh } from "three";
import { expect, test } from "vitest";
import { World } from "../../../world/world";
import { StrikeArena } from "../rules/arena";
import { MarketDressing } from "./market-dressing";

test("flags hang across a street above the heads, and all that is lower is close to a wall", () => {
  const blocks = [
    { type: "stone", from: [0, 0, 0], to: [16, 0, 24] },
    { type: "brick", from: [0, 1, 0], to: [4, 4, 24] },
    { type: "brick", from: [12, 1, 0], to: [16, 4, 24] },
  ];
  const arena = new StrikeArena(new World({ blocks } as unknown as World["def"]), []);
  const points: number[][] = [];
  for (const mesh of new MarketDressing(arena).root.children) {
    const { array } = (mesh as Mesh).geometry.getAttribute("position");
    for (let i = 0; i < array.length; i += 3) points.push([array[i], array[i + 1], array[i + 2]]);
  }
  const inStreet = points.filter(([x]) => x > 4.9 && x < 11.1);
  expect(inStreet.length).toBeGreaterThan(0);
  expect(Math.min(...inStreet.map(([, y]) => y))).toBeGreaterThan(2.5);
  expect(points.some(([, y]) => y < 1)).toBe(true);
});
