import { expect, test } from "vitest";
import { LEVELS, playPatient } from "./balance";
import { SKILLS } from "./hand";

test.each(LEVELS)("%s is won by cleaning what is drawn", (id) => {
  const { cleaned, goal, hearts } = playPatient(id, SKILLS[0]);
  expect(cleaned.percent).toBeGreaterThanOrEqual(goal);
  expect(cleaned.hurts).toBeLessThan(hearts);
  expect(cleaned.seen).toBeGreaterThan(0.8);
});
