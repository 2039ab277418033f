import { expect, test } from "vitest";
import { GameClock } from "./game-clock";

test("slow motion holds at its slowest and ends in half a second", () => {
  const clock = new GameClock(() => {});
  clock.slowDown(0.9);
  expect(clock.advance(0.1)).toBeCloseTo(0.03);
  clock.advance(0.3);
  expect(clock.timeScale).toBeCloseTo(0.3);
  clock.advance(0.25);
  expect(clock.timeScale).toBeCloseTo(0.65);
  clock.advance(0.25);
  expect(clock.advance(0.1)).toBeCloseTo(0.1);
});

test("the platform learns with each state whether gameplay is on, and a state can begin as if it had run already", () => {
  const reports: boolean[] = [];
  const clock = new GameClock((on) => reports.push(on));
  clock.setState("intro");
  clock.setState("paused");
  clock.setState("dying", 0.9);
  expect(reports).toEqual([true, false, true]);
  clock.advance(0.1);
  expect(clock.stateT).toBeCloseTo(1);
});
