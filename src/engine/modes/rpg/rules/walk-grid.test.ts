import { expect, test } from "vitest";
import { MinHeap } from "../../../core/min-heap";
import { makeRng } from "../../../core/random";
import { World } from "../../../world/world";
import { box, levelOf } from "../../../world/world-for-tests";
import { randInt, randRange } from "./items";
import { gridOf } from "./valley-for-tests";
import { CELL, WalkGrid } from "./walk-grid";

test("the heap gives the smallest first, whatever the order of coming", () => {
  const random = makeRng(3);
  const heap = new MinHeap();
  const keys = Array.from({ length: 200 }, () => Math.floor(random() * 50));
  for (const [i, key] of keys.entries()) heap.push(i, key);
  const popped = keys.map(() => keys[heap.pop()!]);
  expect(popped).toEqual(keys.toSorted((a, b) => a - b));
  expect(heap.pop()).toBeUndefined();
});

/** Finds the length of the shortest way by going through all cells until nothing changes. It has the same rule for
 * corners as the grid's own search. */
function plainLength(grid: WalkGrid, from: number, to: number): number {
  const { cells, H, W } = grid;
  const lengths = new Float64Array(cells.length).fill(Number.POSITIVE_INFINITY);
  lengths[from] = 0;
  for (let changed = true; changed; ) {
    changed = false;
    for (let i = 0; i < cells.length; i++) {
      if (cells[i] !== CELL.floor) continue;
      for (const [dx, dz] of [-1, 0, 1].flatMap((x) => [-1, 0, 1].map((z) => [x, z] as const))) {
        const column = (i % W) + dx;
        const row = Math.floor(i / W) + dz;
        if (column < 0 || column >= W || row < 0 || row >= H) continue;
        const corner = cells[i + dx] !== CELL.floor || cells[i + dz * W] !== CELL.floor;
        const length = lengths[column + row * W] + Math.hypot(dx, dz);
        if (corner || length >= lengths[i] - 1e-9) continue;
        lengths[i] = length;
        changed = true;
      }
    }
  }
  return lengths[to];
}

test("ways on random ground are as short as any", () => {
  const random = makeRng(11);
  const size = 7;
  const coordinate = () => Math.floor(random() * (2 * size + 1)) - size;
  let reached = 0;
  for (let run = 0; run < 60; run++) {
    const grid = gridOf(
      size,
      Array.from({ length: 70 }, () => [coordinate(), coordinate()] as const),
    );
    const from = [coordinate(), coordinate()] as const;
    const to = [coordinate(), coordinate()] as const;
    if (!grid.walkable(...from) || !grid.walkable(...to)) continue;
    const shortest = plainLength(grid, grid.idx(...from), grid.idx(...to));
    // The grid usually straightens its paths. This test measures the search's own steps.
    grid.clearWay = () => false;
    const path = grid.path(...from, ...to) ?? [];
    const last = path.at(-1) ?? from;
    if (shortest === Number.POSITIVE_INFINITY) {
      expect(last).not.toEqual(to);
      continue;
    }
    reached++;
    const steps = [from, ...path];
    const length = steps.reduce(
      (sum, [x, z], i) => (i === 0 ? 0 : sum + Math.hypot(x - steps[i - 1][0], z - steps[i - 1][1])),
      0,
    );
    expect(last).toEqual(to);
    expect(length).toBeCloseTo(shortest, 6);
  }
  expect(reached).toBeGreaterThan(15);
});

test("walls, props and void block what they should", () => {
  const grid = gridOf(
    5,
    [[2, 0]],
    [
      { type: "deco", kind: "sprite", key: "rpg_barril", pos: [0, 1, 2] },
      { type: "deco", kind: "sprite", key: "rpg_barril", pos: [1, 1, 2], tag: "coleta:erva" },
      { type: "deco", kind: "rock", scale: 1, pos: [2, 1, 2] },
    ],
  );
  expect([0, 1, 2].map((x) => grid.walkable(x, 2))).toEqual([false, true, true]);
  expect(grid.los(0, 0, 0, 4, false)).toBe(false);
  expect(grid.los(0, 0, 0, 4, true)).toBe(true);
  expect(grid.los(0, 0, 4, 0, true)).toBe(false);
  expect(grid.blocksShot(6, 0)).toBe(true);
  // The search goes to the floor beside the wall, but the last point of the path is the one that was clicked.
  expect(grid.path(0, 0, 2.2, 0)?.at(-1)).toEqual([2.2, 0]);
});

test("who sees somebody can also hit him", () => {
  const random = makeRng(5);
  const walls = Array.from({ length: 40 }, () => [randInt(random, -9, 9), randInt(random, -9, 9)] as const);
  const grid = gridOf(9, walls);
  const place = () => randRange(random, -9, 9);
  let seen = 0;
  for (let i = 0; i < 3000; i++) {
    const [x1, z1, x2, z2] = [place(), place(), place(), place()];
    if (!grid.walkable(x1, z1) || !grid.walkable(x2, z2)) continue;
    let free = true;
    for (let k = 0; k <= 500; k++) {
      free &&= !grid.blocksShot(x1 + ((x2 - x1) * k) / 500, z1 + ((z2 - z1) * k) / 500);
    }
    const sight = grid.los(x1, z1, x2, z2, true);
    if (sight) seen++;
    if (sight) expect(free).toBe(true);
    else expect(grid.los(x2, z2, x1, z1, true)).toBe(false);
  }
  expect(seen).toBeGreaterThan(500);
});

test("nobody slips between two corners", () => {
  const diagonal = gridOf(2, [
    [1, 0],
    [0, 1],
  ]);
  expect(diagonal.path(0, 0, 1, 1)).not.toEqual([[1, 1]]);
});

test("a room behind a gate is approached as far as it goes, and one without any way in is no floor", () => {
  const room = (group?: string) => {
    const level = levelOf([
      box([-6, 0, -6], [6, 0, 6]),
      { ...box([3, 1, -1], [5, 1, 1]), group },
      { ...box([4, 1, 0], [4, 1, 0]), type: "air" },
    ]);
    return new WalkGrid(new World(level), level);
  };
  expect(room("gate").path(-3, 0, 4, 0)?.at(-1)).toEqual([2, 0]);
  expect([room("gate").walkable(4, 0), room().walkable(4, 0)]).toEqual([true, false]);
});

test("whoever is set down has room to step", () => {
  const grid = gridOf(5, [[1, 0]]);
  for (const [x, z] of [
    [0.45, 0.1],
    [1, 0],
    [5.4, 5.4],
    [0.49, 0.49],
  ] as const) {
    expect(grid.fits(...grid.roomNear(x, z, 0.3), 0.3)).toBe(true);
  }
  expect(grid.roomNear(0.1, 0.1, 0.3)).toEqual([0.1, 0.1]);
});
