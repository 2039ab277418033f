import { expect, test } from "vitest";
import { Match3Board } from "../rules/board";
import { goalWords } from "./goals";

test.each([
  ["c.c./....", "crate", "2 caixas"],
  ["C.c./....", "crate", "3 camadas das caixas"],
  ["MMmm/....", "mud", "6 camadas de lama"],
  ["I..C/....", "ice", "2 camadas de gelo"],
] as const)("the goal of the board %s for %s reads: %s", (layout, type, words) => {
  const setup = { layout, cols: 0, rows: 0, colors: 5, moves: 9, goals: [{ type, n: 0 }], seed: 1 };
  const board = new Match3Board(setup);
  expect(goalWords(board, board.goals[0], [])).toContain(words);
});
