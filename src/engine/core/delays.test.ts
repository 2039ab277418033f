import { expect, test } from "vitest";
import { Delays } from "./delays";

test("delayed actions run once, in game time, and never after their level has ended", () => {
  const timers = new Delays();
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
