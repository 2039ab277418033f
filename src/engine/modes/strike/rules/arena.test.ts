import { expect, test } from "vitest";
import type { Vec3 } from "../../../level/level-def";
import { parseRect } from "./arena-things";
import { testArena } from "./match-for-tests";

const at = (x: number, z: number, y = 0.5): Vec3 => [x, y, z];

test("paths go round corners, end beside closed places, and are one line where nothing is in the way", () => {
  const arena = testArena(`
    ......
    .####.
    .#..#.
    .##c#.
    ......
    ......`);
  const ends = (from: Vec3, to: Vec3) => arena.path(from, to).map(([x, , z]) => `${x},${z}`);
  expect(ends(at(0, 5), at(5, 5))).toEqual(["5,5"]);
  expect(ends(at(0, 0), at(5, 5)).at(-1)).toBe("5,5");
  expect(ends(at(0, 0), at(5, 5)).length).toBeGreaterThan(1);
  // The cell is walled in until the crate breaks.
  expect(ends(at(0, 5), at(2, 2))).toEqual([]);
  const [crate] = arena.breakables;
  expect([crate.maxHp, arena.damage(crate, 139), arena.damage(crate, 1)]).toEqual([140, false, true]);
  expect([arena.damage(crate, 1), arena.version]).toEqual([false, 1]);
  expect(ends(at(0, 5), at(2, 2)).at(-1)).toBe("2,2");
  arena.resetBreakables();
  expect([arena.version, ends(at(0, 5), at(2, 2))]).toEqual([2, []]);
  // A way to a wall ends at the first free cell round it. Outside the map there is no way at all.
  expect(ends(at(0, 5), at(1, 1)).at(-1)).toBe("0,0");
  expect(ends(at(-1, 0), at(5, 5))).toEqual([]);
});

test("nobody can walk between two walls that touch at a corner", () => {
  const arena = testArena(`
    ..#
    .#.
    #..`);
  expect(arena.path(at(0, 0), at(2, 2))).toEqual([]);
});

test("agents can see through panes, but not through crates and walls", () => {
  const arena = testArena(`
    ..g..
    ..c..
    ..#..`);
  const sees = (z: number) => arena.see(at(0, z, 1.5), at(4, z, 1.5));
  expect([sees(0), sees(1), sees(2)]).toEqual([true, false, false]);
  const hits = (skipGlass: boolean) => arena.rayBreak(at(0, 0, 1.5), [1, 0, 0], 9, skipGlass)?.t;
  expect([hits(false), hits(true)]).toEqual([1.5, undefined]);
  expect(arena.rayWorld(at(0, 2, 1.5), [1, 0, 0], 9)).toBe(1.5);
  expect(arena.rayWorld(at(2, 2, 1.5), [1, 0, 0], 9)).toBe(0);
  expect(arena.rayWorld(at(0, 0, 1.5), [1, 0, 0], 9)).toBe(9);
});

test("the corners of an area can be in any order, and what isn't a rectangle is no area", () => {
  expect(parseRect("5,1,-2,3,9")).toEqual({ x0: -2, z0: 1, x1: 5, z1: 3 });
  for (const text of [undefined, "", "1,2,3", "1,2,x,4"]) expect(parseRect(text)).toBeNull();
  const tags = { "site:B:0,0,1,1": [0, 0], "site:A": [3, 3], "quebra:barril:2": [4, 4] } as const;
  const arena = testArena(Array(5).fill(".....").join("\n"), { ...tags } as never);
  expect(arena.sites.map(({ name, x0, x1 }) => [name, x0, x1])).toEqual([
    ["A", -1, 7],
    ["B", 0, 1],
  ]);
  // An unknown kind breaks at the first hit.
  expect(arena.damage(arena.breakables[0], 0.1)).toBe(true);
});
