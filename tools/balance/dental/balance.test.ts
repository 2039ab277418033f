import { expect, test } from "vitest";
import { PATIENTS, playPatient } from "./balance";
import { SKILLS } from "./player";

test.each(PATIENTS)("%s is won in the %s style by cleaning what is drawn", (id, style) => {
  const { cleaned, goal, hearts } = playPatient(id, style, SKILLS.at(-1)!);
  expect(cleaned.percent).toBeGreaterThanOrEqual(goal);
  expect(cleaned.hurts).toBeLessThan(hearts);
  expect(cleaned.seen).toBeGreaterThan(0.8);
});
