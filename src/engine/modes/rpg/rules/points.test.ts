import { expect, test, vi } from "vitest";
import { skillBar } from "./heroes";
import { learnSkill, putOnKey, spendPoint } from "./points";
import { putAway, sell, takeBack } from "./trade";
import { stepValley } from "./valley";
import { valleyWith } from "./valley-for-tests";

test("points go into attributes, one by one or all together", () => {
  const v = valleyWith({ hero: { statPts: 7 } });
  const { for: strength } = v.st;
  spendPoint(v, "for");
  expect(v.hero.statPts).toBe(6);
  spendPoint(v, "for", true);
  spendPoint(v, "for");
  expect([v.st.for, v.hero.statPts]).toEqual([strength + 7, 0]);
});

test("the first skill goes to the right mouse button, and the next ones don't", () => {
  const v = valleyWith({ hero: { level: 3, skillPts: 3 } });
  const [basic, first, second, late] = v.data.classes.get(v.hero.cls)!.skills;
  expect(v.hero.rmb).toBe(basic);
  learnSkill(v, first);
  learnSkill(v, second);
  expect(v.hero.rmb).toBe(first);
  learnSkill(v, late);
  expect([v.hero.ranks[late], v.hero.skillPts]).toEqual([undefined, 1]);
});

test("the hero's choices are stored at once, and the open windows show them", () => {
  const [changed, save] = [vi.fn(), vi.fn()];
  const v = valleyWith({ hero: { level: 3, skillPts: 1, statPts: 1 }, stage: { changed, save } });
  const skill = v.data.classes.get(v.hero.cls)!.skills[1];
  for (const choose of [
    () => learnSkill(v, skill),
    () => spendPoint(v, "for"),
    () => putAway(v, 0),
    () => takeBack(v, 0),
    () => sell(v, 0),
  ]) {
    stepValley(v, 0.01);
    changed.mockClear();
    save.mockClear();
    choose();
    expect(changed).toHaveBeenCalled();
    stepValley(v, 0.01);
    stepValley(v, 0.01);
    expect(save).toHaveBeenCalledTimes(1);
  }
});

test("a skill that already has a key changes places with the other one", () => {
  const v = valleyWith();
  const [a, b, c, d] = skillBar(v.data, v.hero);
  putOnKey(v, d, 1);
  expect(skillBar(v.data, v.hero)).toEqual([a, d, c, b]);
});
