import { expect, test } from "vitest";
import { dailyPuzzle, endReached, nextPuzzle, readPuzzles, solveDaily, streakNow } from "./puzzles";

const DAY = 86_400_000;
const GOOD = { id: "a", fen: "7k/8/6K1/8/8/8/8/R7 w", mate: 1, key: "a1a8" };

test("puzzles that can't be played are reported and left out", () => {
  const reported: string[] = [];
  const puzzles = readPuzzles(
    {
      puzzles: [
        GOOD,
        { ...GOOD },
        { ...GOOD, id: "letter", fen: "7k/8/6K1/8/8/8/8/X7 w" },
        { ...GOOD, id: "king", fen: "8/8/6K1/8/8/8/8/R7 w" },
        { ...GOOD, id: "key", key: "a1b2" },
        { ...GOOD, id: "mate", mate: 3 },
        null,
        { ...GOOD, id: "b" },
      ],
    },
    (place) => reported.push(place),
  );
  expect(puzzles.map(({ id }) => id)).toEqual(["a", "b"]);
  expect(reported).toEqual([
    "puzzles[1] a",
    "puzzles[2] letter",
    "puzzles[3] king",
    "puzzles[4] key",
    "puzzles[5] mate",
    "puzzles[6]",
  ]);
  expect(readPuzzles(undefined, () => expect.unreachable())).toEqual([]);
});

test("the row of days grows once a day, and a missed day ends it", () => {
  let state = { last: "", streak: 0, best: 0 };
  for (const day of [10, 11, 11, 12]) state = solveDaily(state, day * DAY);
  expect(state).toEqual({ last: "1970-01-13", streak: 3, best: 3 });
  expect([13, 14].map((day) => streakNow(state, day * DAY))).toEqual([3, 0]);
  expect(solveDaily(state, 14 * DAY)).toEqual({ last: "1970-01-15", streak: 1, best: 3 });
  // The puzzle of an earlier day was still open in another window.
  expect(solveDaily(state, 11 * DAY, 12 * DAY)).toEqual(state);
});

test("a clock that is a day back ends no row, and no day counts less than before", () => {
  const state = { last: "1970-01-13", streak: 3, best: 3 };
  expect(streakNow(state, 11 * DAY)).toBe(3);
  const back = solveDaily(state, 11 * DAY);
  expect(back).toEqual({ last: "1970-01-12", streak: 3, best: 3 });
  expect(solveDaily(back, 12 * DAY).streak).toBe(4);
});

test("the puzzle of the day comes from the harder ones, and the next puzzle is an unsolved one", () => {
  const list = (["1", "2", "3", "4"] as const).map(
    (id) => ({ ...GOOD, id, mate: id === "1" ? 1 : 2 }) as const,
  );
  expect([0, 1, 2, 3].map((day) => dailyPuzzle(list, day * DAY)!.id)).toEqual(["2", "3", "4", "2"]);
  expect(dailyPuzzle(list.slice(0, 1), 5 * DAY)!.id).toBe("1");
  expect(nextPuzzle(list, list[2], new Set(["3", "4"])).id).toBe("2");
  expect(nextPuzzle(list, list[2], new Set(["2", "3", "4"])).id).toBe("1");
  expect(nextPuzzle(list, list[2], new Set(["1", "2", "3", "4"])).id).toBe("4");
  const ends = [
    ["2", "3"],
    ["2", "3", "4"],
    ["1", "2", "3", "4"],
  ];
  const solved = { depth: 2, done: 3, count: 3 };
  expect(ends.map((ids) => endReached(list, list[2], new Set(ids)))).toEqual([
    null,
    { solved, other: { depth: 1, done: 0, count: 1 }, all: false },
    { solved, other: { depth: 1, done: 1, count: 1 }, all: true },
  ]);
});
