import { expect, test } from "vitest";
import { drinkPotion } from "./rules/consumables";
import { DATA, valleyWith } from "./rules/valley-for-tests";
import { ValleyStage } from "./valley-stage";

test("who hammers the button of an empty potion reads and hears once why nothing happens, and again later", () => {
  const told: string[] = [];
  const heard: string[] = [];
  const host = { sfx: (key: string) => heard.push(key), toast: (text: string) => told.push(text) };
  const stage = new ValleyStage(host as never, DATA, () => {});
  const v = valleyWith({ stage: { toast: (text, colour) => stage.toast(text, colour) } });
  stage.fill(v, {} as never, {} as never);
  v.hero.belt = { hp: 0, mp: 0 };
  for (let i = 0; i < 5; i++) drinkPotion(v, "hp");
  expect(told).toHaveLength(1);
  drinkPotion(v, "mp");
  expect(told).toHaveLength(2);
  v.time += 5;
  drinkPotion(v, "mp");
  expect(told).toHaveLength(3);
  expect(heard).toHaveLength(3);
});
