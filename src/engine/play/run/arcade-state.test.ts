import { expect, test } from "vitest";
import { componentDefaults } from "../../level/components";
import { addMana, freshRun, passTime, takeLight } from "./arcade-state";

const timer = componentDefaults("timer");

test("lights taken in a row are worth more each time, up to four times as much", () => {
  const run = freshRun({ timer, spells: null });
  const gains = Array.from({ length: 5 }, () => {
    const gain = takeLight(run, "", timer, 1);
    passTime(run, 2.4, null);
    return gain;
  });
  expect(gains).toEqual([2, 4, 6, 8, 8]);
  passTime(run, 0.2, null);
  expect(takeLight(run, "", timer, 1)).toBe(2);
});

test("gold and deep lights are worth more, and a level can go without rows of lights or without a clock", () => {
  const run = freshRun({ timer, spells: null });
  expect([takeLight(run, "gold", timer, 1), run.score]).toEqual([10, 5]);
  expect([takeLight(run, "", { ...timer, combo: 0 }, 1.5), run.score]).toEqual([3, 7]);
  expect([takeLight(run, "", null, 1), run.time]).toEqual([0, timer.start + 13]);
});

test("mana refills up to its limit, and nobody owes any", () => {
  const spells = componentDefaults("spells");
  const run = freshRun({ timer: null, spells });
  run.mana = 90;
  passTime(run, 1, spells);
  expect(run.mana).toBe(90 + spells.regen);
  passTime(run, 60, spells);
  expect(run.mana).toBe(spells.mana);
  addMana(run, -999, spells.mana);
  expect(run.mana).toBe(0);
});
