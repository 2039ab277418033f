import { expect, test } from "vitest";
import { makeRng } from "../../../core/random";
import { CheckersBoard, type CheckersMove, landingOf } from "./checkers";
import { chooseCheckersMove } from "./checkers-search";
import { parseSquare } from "./variant";

function boardWith(pieces: Readonly<Record<string, number>>, forced = true): CheckersBoard {
  const board = CheckersBoard.initial({ forced });
  board.b.fill(0);
  for (const [name, code] of Object.entries(pieces)) board.b[parseSquare(name)] = code;
  return board;
}

function lines(board: CheckersBoard, depth: number): number {
  const moves = board.legal();
  if (depth === 1) return moves.length;
  return moves.reduce((sum, move) => {
    board.make(move);
    const below = lines(board, depth - 1);
    board.unmake();
    return sum + below;
  }, 0);
}

test("the number of possible games is the known one", () => {
  const counts = [1, 2, 3, 4, 5, 6, 7].map((depth) => lines(CheckersBoard.initial(), depth));
  expect(counts).toEqual([7, 49, 302, 1469, 7473, 37628, 187302]);
});

const notes = (board: CheckersBoard) => board.legal().map((move) => board.notation(move));
const ends = (moves: readonly CheckersMove[]) => moves.map(landingOf);

test("captures can go backwards, must be the longest, and a piece becomes a king only where it stops", () => {
  // e5 can take d4 behind it.
  expect(notes(boardWith({ e5: 1, d4: -1, h8: -1 }))).toEqual(["19x10"]);
  const two = { a1: 1, b2: -1, d4: -1, h4: 1, g5: -1 };
  expect(notes(boardWith(two))).toEqual(["1x10x19"]);
  expect(boardWith(two, false).legal()).toHaveLength(2);
  // Over d8 and on to b6: it stays a man.
  const passing = boardWith({ f6: 1, e7: -1, c7: -1, h2: -1 });
  expect(passing.legal()).toMatchObject([{ path: [parseSquare("d8"), parseSquare("b6")], promote: false }]);
  // A king lands anywhere behind its prey.
  expect(ends(boardWith({ a1: 2, d4: -1 }).legal())).toEqual(["e5", "f6", "g7", "h8"].map(parseSquare));
});

test("a game in which only kings move is a draw, and a player who can't move has lost", () => {
  const board = boardWith({ a1: 2, h8: 0, b8: -2 });
  board.quiet = 39;
  board.make(board.legal()[0]);
  expect(board.status()).toEqual({ over: true, winner: 0, reason: "quiet" });
  expect(boardWith({ b8: -1 }).status()).toEqual({ over: true, winner: -1, reason: "nomoves" });
});

test.each([
  ["easy", 40],
  ["medium", 4],
  ["hard", 4],
] as const)("the machine can play itself, %s", (level, games) => {
  const random = makeRng(level.length);
  for (let game = 0; game < games; game++) {
    const board = CheckersBoard.initial({ forced: game % 2 === 0 });
    let clock = 0;
    // Its time runs by looks at the clock, so that a game takes no longer on a slow machine.
    const mind = { random, now: () => (clock += 1000) };
    for (let ply = 0; ply < 300 && !board.status().over; ply++) {
      const before = board.serialize();
      const move = chooseCheckersMove(board, level, mind)!;
      expect(board.serialize()).toEqual(before);
      expect(board.legal()).toContainEqual(move);
      board.make(move);
      board.unmake();
      expect(board.serialize()).toEqual(before);
      board.make(move);
    }
  }
});
