import { expect, test } from "vitest";
import { LevelTimers } from "./level-timers";

test("delays run once, in game time, and die with the level", () => {
  const timers = new LevelTimers();
  const ran: string[] = [];
  timers.later(100, () => {
    ran.push("load another level");
    timers.clear();
  });
  timers.later(100, () => ran.push("of the old level"));
  timers.update(0.05);
  expect(ran).toEqual([]);
  timers.update(0.06);
  timers.update(1);
  expect(ran).toEqual(["load another level"]);
});
