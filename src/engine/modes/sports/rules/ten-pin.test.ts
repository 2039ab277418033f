import { expect, test } from "vitest";
import { TenPinGame } from "./ten-pin";

const X = 10;
const times = (n: number, ...balls: number[]) => Array.from({ length: n }, () => balls).flat();

function game(frames: number, balls: readonly number[]): TenPinGame {
  const bowler = new TenPinGame(frames);
  for (const ball of balls) bowler.add(ball);
  return bowler;
}

test.each([
  ["twelve strikes", times(12, X), 300],
  ["only gutters", times(20, 0), 0],
  ["all ones", times(20, 1), 20],
  ["nine and a miss", times(10, 9, 0), 90],
  ["spares with five", times(21, 5), 150],
  ["spares with nine", [...times(10, 9, 1), 9], 190],
  ["strike and spare in turn", [...times(5, X, 5, 5), X], 200],
  ["spare and strike in turn", [...times(5, 5, 5, X), 5, 5], 200],
  ["a mixed game", [X, 7, 3, 9, 0, X, 0, 8, 8, 2, 0, 6, X, X, X, 8, 1], 167],
])("%s", (_, balls, total) => {
  const bowler = game(10, balls);
  expect([bowler.done, bowler.total()]).toEqual([true, total]);
});

test("a frame's total waits for its bonus balls, except in the last frame", () => {
  expect(game(3, [X, X]).card()).toEqual([null, null]);
  expect(game(3, [X, X, X]).card()).toEqual([30, null, 40]);
  expect(game(3, times(5, X)).card()).toEqual([30, 60, 90]);
  expect(game(5, [3, 7, 4]).card()).toEqual([14, null]);
});

test.each([
  [[X, 3, 7], "X 3 /"],
  [[X, X, 7], "X X 7"],
  [[0, X, X], "− / X"],
  [[0, 7], "− 7"],
])("the marks of a last frame of %j", (balls, marks) => {
  const bowler = game(1, balls);
  expect([bowler.done, bowler.marks()]).toEqual([true, [marks]]);
});
