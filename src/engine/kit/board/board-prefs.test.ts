import { beforeEach, expect, test, vi } from "vitest";
import { storageKey } from "../../platform/config";
import { stubStorage } from "../../platform/storage-for-tests";
import { lookAgain } from "../../platform/stored-record";
import { boardPrefs, setBoardPrefs } from "./board-prefs";
import { boardGameStats, recordBoardResult } from "./board-stats";
import { CHESS_SETTINGS } from "./chess-settings";

let stored: Record<string, string>;
beforeEach(() => {
  stored = stubStorage();
  lookAgain();
});

test("chess is told only of changed settings", () => {
  const settings = { mode: "ai", level: "hard", yourName: "Ana", clock: 5 };
  stored[storageKey("chess.settings")] = JSON.stringify(settings);
  setBoardPrefs({ lockCamera: true });
  expect([boardPrefs().lockCamera, CHESS_SETTINGS.get()]).toEqual([true, settings]);
  setBoardPrefs({ name: "Rui" });
  expect(CHESS_SETTINGS.get()).toEqual({ ...settings, yourName: "Rui" });
});

test("unreadable settings count as never chosen", () => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  stored[storageKey("chess.settings")] = JSON.stringify({ level: "genius", team: 7, clock: "long", inc: 5 });
  expect(CHESS_SETTINGS.get()).toEqual({ inc: 5 });
});

test("the results of each game are added up separately", () => {
  for (const outcome of ["win", "draw", "played"] as const) recordBoardResult("checkers", outcome);
  expect(boardGameStats("checkers")).toEqual({ played: 3, wins: 1, losses: 0, draws: 1 });
  expect(boardGameStats("ludo").played).toBe(0);
});
