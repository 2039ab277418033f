import { expect, test, vi } from "vitest";
import { todayStamp } from "./leaderboard";

test("a day's stamp is the player's own date, with leading zeros", () => {
  vi.useFakeTimers({ now: new Date(2025, 2, 5, 23, 59) });
  expect(todayStamp()).toBe("20250305");
  vi.useRealTimers();
});
