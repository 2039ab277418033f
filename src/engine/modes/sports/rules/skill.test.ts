import { expect, test } from "vitest";
import { teamSkills } from "./skill";

test("two people have equally good team mates at every difficulty, and those of a machine get better with it", () => {
  for (const level of ["easy", "medium", "hard"] as const) {
    const [own, other] = teamSkills(level, "person");
    expect(other).toBe(own);
  }
  const rivals = (["easy", "medium", "hard"] as const).map((level) => teamSkills(level, "machine")[1]);
  expect(rivals).toEqual([0.375, 0.585, 0.7875].map((skill) => expect.closeTo(skill)));
});
