import { expect, test } from "vitest";
import { readWith } from "../../../core/checks";
import { bubbleSaveCheck, dealSeed, hasWonWorld, starsInWorld, withWin } from "./save";

test.each([
  { stored: undefined, save: { unlocked: 1, stars: {}, best: {} } },
  {
    stored: { unlocked: 7, stars: "none", best: { 3: 900 } },
    save: { unlocked: 7, stars: {}, best: { 3: 900 } },
  },
  {
    stored: { unlocked: -2, stars: { 1: 3, 2: 9, 3: null }, best: { 1: 0.5 } },
    save: { unlocked: 1, stars: { 1: 3 }, best: {} },
  },
  { stored: { unlocked: 100_002 }, save: { unlocked: 100_002, stars: {}, best: {} } },
  { stored: { unlocked: 1e300 }, save: { unlocked: 1_000_000, stars: {}, best: {} } },
])("from the record $stored, all correct parts are kept", ({ stored, save }) => {
  expect(readWith(bubbleSaveCheck, stored, () => {})).toEqual(save);
});

test("a win keeps the best of all tries", () => {
  const save = { unlocked: 9, stars: { 4: 3 }, best: { 4: 100 } };
  const won = withWin(save, { level: 4, stars: 1, score: 250, unlocked: 5 });
  expect(won).toEqual({ unlocked: 9, stars: { 4: 3 }, best: { 4: 250 } });
});

test("a level is the same at every try until it was lost three times in a row", () => {
  const deals = [0, 1, 2, 3, 4].map((losses) => dealSeed(100, losses));
  expect(deals.slice(0, 3)).toEqual([100, 100, 100]);
  expect(new Set(deals).size).toBe(3);
});

test("a world's stars are those of its ten levels", () => {
  const save = { unlocked: 22, stars: { 10: 1, 11: 3, 15: 2, 20: 2, 21: 3 }, best: {} };
  expect([10, 20].map((boss) => starsInWorld(save, boss))).toEqual([1, 7]);
});

test("a world is won with its last level", () => {
  const won = [9, 10, 11, 30].map((level) => hasWonWorld({ unlocked: 31, stars: { [level]: 1 }, best: {} }));
  expect(won).toEqual([false, true, false, true]);
});
