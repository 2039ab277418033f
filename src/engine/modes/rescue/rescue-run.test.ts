import { expect, test } from "vitest";
import { eraseEarned } from "../../platform/stored-record";
import { LevelPoints, rescueRun } from "./rescue-run";

function play(level: string, points: number, end: "keep" | "giveUp" = "keep"): number {
  const played = new LevelPoints(level, 5);
  rescueRun.score += points;
  played[end]();
  return rescueRun.score;
}

test("a level that is played again counts only with its best result, and after a lost run the next one begins at zero", () => {
  expect(play("pantry", 500)).toBe(500);
  expect(play("gardens", 100)).toBe(600);
  expect(play("pantry", 300)).toBe(600);
  expect(play("pantry", 700)).toBe(800);
  expect(play("pantry", 900, "giveUp")).toBe(800);
  const last = new LevelPoints("pantry", 5);
  expect([last.total(rescueRun.score + 100), last.total(rescueRun.score + 900)]).toEqual([800, 1000]);
  Object.assign(rescueRun, { lives: -1, score: 0 });
  expect(play("pantry", 200)).toBe(200);
  eraseEarned();
  expect(play("pantry", 100)).toBe(100);
});
