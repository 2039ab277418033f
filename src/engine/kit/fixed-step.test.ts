import { expect, test } from "vitest";
import { FixedStep } from "./fixed-step";

test("frames of any length give the same steps, presses belong to the first step, and a step that gives false ends the frame", () => {
  const steps = new FixedStep(1 / 120);
  const taken: boolean[] = [];
  const take = (first: boolean) => taken.push(first) < 6;
  steps.run(1 / 60, take);
  steps.run(1 / 240, take);
  expect(taken).toEqual([true, false]);
  steps.run(1 / 240, take);
  expect(taken).toEqual([true, false, true]);
  steps.run(5, take);
  expect(taken).toHaveLength(6);
  steps.run(1 / 240, take);
  expect(taken).toHaveLength(6);
});
