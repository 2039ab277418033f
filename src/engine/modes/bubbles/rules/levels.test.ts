import { expect, test } from "vitest";
import { genLevel } from "./levels";

const named = (n: number) => genLevel(n).goals.map(({ type, piece }) => `${type}${piece ?? ""}`);

test.each([
  [1, ["score"]],
  [2, ["collect0"]],
  [3, ["rats"]],
  [4, ["stone"]],
  [5, ["collect1", "collect0"]],
  [6, ["rats", "collect0"]],
  [7, ["rats", "stone"]],
  [9, ["ice", "rats", "collect3"]],
  [10, ["rats", "score"]],
  [11, ["collect4"]],
  [16, ["ice"]],
  [18, ["clear"]],
  [25, ["collect2", "collect0"]],
])("level %i asks for %j", (n, goals) => {
  expect(named(n)).toEqual(goals);
});

test.each([
  [1, { colors: 3, rows: 5, shotK: 0.299, dropEvery: 7, stoneP: 0, iceP: 0, pets: 0, bombs: 0, seed: 1016 }],
  [7, { colors: 4, rows: 6, iceP: 0.02, bombs: 1, boss: false }],
  [10, { colors: 5, rows: 7, pets: 6, world: 0, boss: true }],
  // Without the goal to free mice, a level has two of them at most.
  [14, { pets: 2 }],
  [20, { rows: 9, pets: 8, bombs: 2 }],
  [41, { world: 0, boss: false }],
  [50, { colors: 6, rows: 10, pets: 13, dropEvery: 4 }],
  [1000, { colors: 6, shotK: 0.2, dropEvery: 3, stoneP: 0.12, iceP: 0.14, pets: 13 }],
])("level %i has %o", (n, numbers) => {
  expect(genLevel(n)).toMatchObject(numbers);
});
