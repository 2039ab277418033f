// Whole rounds, played without a page.
import { expect, test } from "vitest";
import { Match3Board, type Match3Setup } from "./board";
import { boardOf } from "./board-for-tests";
import { MATCH3_DEFAULTS } from "./config";
import { type Match3Event, Match3Round } from "./round";

function start(text: string, setup: Partial<Match3Setup> = {}) {
  const told: Match3Event[] = [];
  const board = boardOf(text, setup);
  const config = { ...MATCH3_DEFAULTS, moves: board.moves };
  const round = new Match3Round(board, config, (event) => told.push(event), Math.random);
  return {
    round,
    board,
    told,
    /** Gives the events since the last call. */
    heard: () => told.splice(0).map(({ type }) => type),
    run: (seconds: number) => {
      for (let t = 0; t < seconds; t += 0.02) round.update(0.02);
    },
  };
}

const ROWS = "1 0 1 2 3\n2 1 3 0 2\n3 2 0 3 1\n0 3 2 1 0";
const GOAL = { type: "score", n: 60 } as const;

test("a swap that clears nothing costs no move, and the last move can still meet the goals", () => {
  const { round, board, heard, run } = start(ROWS, { moves: 1, goals: [GOAL] });
  round.nextTurn();
  round.trySwap(3, 4);
  expect([round.phase, board.moves]).toEqual(["bad", 1]);
  run(0.3);
  expect(round.phase).toBe("idle");
  heard();

  round.trySwap(6, 1);
  run(20);
  const all = heard();
  expect([all.slice(0, 2), all.slice(-2)]).toEqual([
    ["swapped", "cleared"],
    ["won", "complete"],
  ]);
  expect(round.phase).toBe("done");
});

test("moves that are left over become stripes one by one, and all of them go off", () => {
  const { round, board, heard, run } = start(ROWS, { moves: 4, goals: [GOAL] });
  round.nextTurn();
  round.trySwap(6, 1);
  run(30);
  const all = heard();
  expect([all.filter((type) => type === "stripe").length, board.moves, board.specials()]).toEqual([3, 0, []]);
});

test("a player who leaves isn't held by a bonus without end", () => {
  const plain = { layout: "", cols: 16, rows: 16, colors: 4, moves: 9, seed: 1 };
  const board = new Match3Board({ ...plain, goals: [GOAL] });
  const round = new Match3Round(board, MATCH3_DEFAULTS, () => {}, Math.random);
  round.nextTurn();
  round.trySwap(...board.findHint()!);
  for (let t = 0; t < 3; t += 0.02) round.update(0.02);
  round.finishBonus();
  expect([round.phase === "won", board.goalsDone()]).toEqual([false, true]);
});

test("the last move ends the level, and additional moves let it go on, with another warning", () => {
  const { round, board, heard, run } = start(ROWS, { moves: 1, goals: [{ type: "score", n: 999999 }] });
  round.nextTurn();
  round.trySwap(6, 1);
  run(10);
  expect([round.phase, heard().slice(-2)]).toEqual(["lost", ["lost", "over"]]);
  round.addMoves(4);
  expect([round.phase, board.moves]).toEqual(["idle", 4]);
  round.trySwap(...board.findHint()!);
  run(10);
  expect(heard()).toContain("fewMoves");
});

test("a board without a move, even after shuffling, is lost at once", () => {
  const { round, told, run } = start("0 1\n1 0");
  round.nextTurn();
  run(2);
  expect(round.phase).toBe("lost");
  // More moves would be of no use then.
  expect(told).toEqual([
    { type: "lost", stuck: true },
    { type: "over", stuck: true },
  ]);
});

test("a player who waits is shown a move, and one who asks sees it at once", () => {
  const { round, run } = start(ROWS);
  round.nextTurn();
  run(4.9);
  expect(round.hint).toBeNull();
  run(0.2);
  expect(round.hint).not.toBeNull();
  round.wake();
  round.showHint();
  expect(round.hint).not.toBeNull();
});
