import { beforeEach, expect, test, vi } from "vitest";
import { storageKey } from "../../../platform/config";
import { stubStorage } from "../../../platform/storage-for-tests";
import { lookAgain } from "../../../platform/stored-record";
import { hasWonBoard } from "./games";

vi.mock("../../../level/design-data", () => {
  const puzzle = (id: string, mate: 1 | 2) => ({ id, fen: "6k1/5ppp/8/8/8/8/8/R5K1 w", mate, key: "a1a8" });
  const puzzles = [puzzle("a", 1), puzzle("b", 2), puzzle("c", 2)];
  return { designData: (name: string) => (name === "puzzles" ? { puzzles } : undefined) };
});

let stored: Record<string, string>;
beforeEach(() => {
  stored = stubStorage();
});

const GAMES = ["chess", "checkers", "ludo", "puzzles", "journey", "hub"] as const;

test.each([
  ["boardgames.stats", { chess: { played: 2, wins: 1 } }, ["chess", "hub"]],
  ["boardgames.stats", { ludo: { played: 2, wins: 1 }, checkers: { played: 9, losses: 9 } }, ["ludo", "hub"]],
  ["puzzles.solved", ["a", "b"], ["puzzles", "hub"]],
  ["puzzles.solved", ["c"], []],
  ["journey.meta", { runs: 5, wins: 1 }, ["journey", "hub"]],
  ["journey.meta", { runs: 5, bestStop: 17 }, []],
])("of %s, %j shows wins in %j", (name, record, won) => {
  stored[storageKey(name)] = JSON.stringify(record);
  lookAgain();
  expect(GAMES.filter(hasWonBoard)).toEqual(won);
});
