import { beforeEach, expect, test, vi } from "vitest";
import { storageKey } from "../../../platform/config";
import { stubStorage } from "../../../platform/storage-for-tests";
import { squareName } from "../rules/squares";
import { formatClock, formatDuration } from "../times";
import { ChessGame } from "./chess-game";
import {
  type ChessMatchRecord,
  clearMatches,
  fastestWins,
  loadMatches,
  playerScores,
  recordMatch,
} from "./chess-records";

function play(game: ChessGame, ...names: readonly string[]): void {
  for (const name of names) {
    game.play(game.legal.find(({ from, to }) => squareName(from) + squareName(to) === name)!);
  }
}

test("taking back a move removes its entry and its captured piece, but not the time", () => {
  const game = new ChessGame(3, 2);
  game.runClock(5);
  play(game, "e2e4", "d7d5", "e4d5");
  expect([game.sanList, game.captured, game.fullMoves]).toEqual([["e4", "d5", "exd5"], [-1], 2]);
  expect(game.clocks).toEqual([179, 182]);
  game.undo(1);
  expect([game.sanList, game.captured, game.lastMove?.to]).toEqual([["e4", "d5"], [], 35]);
  game.undo(9);
  expect([game.sanList, game.lastMove, game.legal.length, game.clocks]).toEqual([[], null, 20, [179, 182]]);
});

test("a clock warns once, and its time is over at zero", () => {
  const game = new ChessGame(1, 0);
  expect([game.runClock(49), game.runClock(2), game.runClock(1), game.runClock(9)]).toEqual([
    null,
    "low",
    null,
    "out",
  ]);
  expect(game.clocks).toEqual([0, 60]);
  expect(new ChessGame(0, 5).runClock(99)).toBeNull();
});

test("a player who never thinks longer than the clock allows has time left after the longest game", () => {
  const game = new ChessGame(1, 0);
  expect(game.allowance).toBeLessThan(2000);
  for (let move = 0; move < 200; move++) expect(game.runClock(game.allowance / 1000)).not.toBe("out");
});

test.each([
  [[6], false],
  [[6, 2], false],
  [[6, 2, 2], true],
  [[6, 1], true],
])("can %j give mate: %s", (pieces, mates) => {
  const game = new ChessGame(0, 0);
  game.board.b.fill(0);
  game.board.b.set(pieces);
  game.board.b.set([-6, -5], 50);
  expect(game.hasMatingMaterial(1)).toBe(mates);
});

test("times are shown as players read them", () => {
  expect([9.96, 10, 65.9, 600, 3600, 9.5, -1].map(formatClock)).toEqual([
    "10.0",
    "0:10",
    "1:05",
    "10:00",
    "60:00",
    "9.5",
    "0.0",
  ]);
  expect([59.5, 3599, 3725].map(formatDuration)).toEqual(["1:00", "59:59", "1:02:05"]);
});

const match = (time: number, moves: number, winner: 1 | -1 | 0 = 1): ChessMatchRecord => ({
  date: 0,
  mode: "2p",
  light: "Ana",
  dark: "Rui",
  winner,
  reason: "",
  time,
  moves,
  clock: 0,
  resigned: false,
});

let stored: Record<string, string>;
beforeEach(() => {
  stored = stubStorage();
  clearMatches();
});

test("the ranking is sorted by time and then by moves, and has only ten places", () => {
  expect([recordMatch(match(40, 15)), recordMatch(match(40, 12)), recordMatch(match(39, 30))]).toEqual([
    1, 1, 1,
  ]);
  expect(recordMatch(match(1, 1, 0))).toBe(0);
  expect(fastestWins(loadMatches()).map(({ moves }) => moves)).toEqual([30, 12, 15]);
  for (let i = 0; i < 7; i++) recordMatch(match(50, 1, -1));
  expect(recordMatch(match(60, 1))).toBe(0);
  expect(playerScores(loadMatches())).toEqual([
    { name: "Rui", wins: 7, losses: 4, draws: 1, best: 50 },
    { name: "Ana", wins: 4, losses: 7, draws: 1, best: 39 },
  ]);
  for (let i = 0; i < 300; i++) recordMatch(match(i, 1));
  expect([loadMatches().length, loadMatches()[0].time]).toEqual([300, 0]);
});

test("a win because the other player gave up isn't one of the fastest", () => {
  expect(recordMatch({ ...match(2, 1, -1), resigned: true })).toBe(0);
  expect(playerScores(loadMatches())[0]).toMatchObject({ name: "Rui", wins: 1, best: null });
});

test("a record that is no list counts as empty", () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  stored[storageKey("chess.matches")] = '{"a":1}';
  expect([loadMatches(), recordMatch(match(5, 5))]).toEqual([[], 1]);
});
