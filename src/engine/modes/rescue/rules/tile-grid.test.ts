import { describe, expect, it, test } from "vitest";
import roofGardens from "../../../../../games/playground/levels/roof-gardens.json";
import type { LevelDef } from "../../../level/level-def";
import { World } from "../../../world/world";
import { makeBlock } from "./level-for-tests";
import { TILE, TileGrid } from "./tile-grid";

const row = (from: number, to: number) =>
  Array.from({ length: to - from + 1 }, (_, i) => makeBlock(from + i, 0, "stone"));

describe("layers", () => {
  it.each([
    { front: "wood", behind: { type: "stone", z: 1 }, kind: TILE.solid },
    { front: "wood", behind: { type: "spikes", z: -1 }, kind: TILE.hazard },
    { front: "water", behind: { type: "wood", z: 1 }, kind: TILE.shelf },
    { front: "water", behind: { type: "stone", z: 2 }, kind: TILE.empty },
  ])("of $front and $behind.type at $behind.z give $kind", ({ behind, front, kind }) => {
    const blocks = [makeBlock(0, 0, front), makeBlock(0, 0, behind.type, behind.z)];
    for (const order of [blocks, blocks.toReversed()]) {
      expect(new TileGrid(order, { wrap: false, width: 0, viewH: 14 }).cell(0, 0)).toBe(kind);
    }
  });
});

test("the hero can jump through the hanging gardens, since nothing solid lies behind their wood", () => {
  const { blocks } = new World(roofGardens as unknown as LevelDef);
  const grid = new TileGrid(blocks, { wrap: false, width: 0, viewH: 11 });
  const wood = blocks.filter(({ type, z }) => type === "wood" && z === 0);
  expect(wood.length).toBeGreaterThan(0);
  expect(wood.filter(({ x, y }) => grid.cell(x, y) !== TILE.shelf)).toEqual([]);
});

test("a level with ends is as wide as its tiles", () => {
  const grid = new TileGrid(row(3, 12), { wrap: false, width: 0, viewH: 14 });
  expect(grid).toMatchObject({ x0: 3, width: 10, lo: -0.5, hi: 13.5 });
  expect([2, 3, 12, 13].map((x) => grid.cell(x, 0))).toEqual([0, 1, 1, 0]);
});

test("a level without ends leads back to its beginning", () => {
  const blocks = row(0, 19).map((block) => (block.x === 3 ? makeBlock(3, 0, "wood") : block));
  const grid = new TileGrid(blocks, { wrap: true, width: 0, viewH: 14 });
  expect([23, 3, -17].map((x) => grid.cell(x, 0))).toEqual([TILE.shelf, TILE.shelf, TILE.shelf]);
  expect(grid.distance(1, 19)).toBe(-2);
  expect(grid.nearest(1, 58)).toBe(61);
});

test("a level without blocks still has room for the hero", () => {
  const grid = new TileGrid([], { wrap: true, width: 0, viewH: 14 });
  expect(grid).toMatchObject({ x0: 0, width: 21, lo: -0.5 });
  expect(grid.cell(5, 0)).toBe(TILE.empty);
});
