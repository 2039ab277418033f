import { expect, test, vi } from "vitest";
import type { LevelDef } from "../../level/level-def";
import { storageKey } from "../../platform/config";
import { stubStorage } from "../../platform/storage-for-tests";
import { lookAgain } from "../../platform/stored-record";
import { levelAfterStory, loadCampaignProgress, orderLevels, registerLevels } from "./campaign";

const level = (id: string): LevelDef => ({
  id,
  blocks: [],
  entities: [],
  start: { pos: [0, 0, 0], view: 0 },
  requiredCrystals: [],
});

test("levels are known by their files' names, and the campaign leaves out what has no file", () => {
  const levels = registerLevels({ "/levels/a.json": level("other"), "/levels/b.json": level("b") });
  expect([...levels.values()].map(({ id }) => id)).toEqual(["a", "b"]);

  const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
  expect(orderLevels(["b", "x", "a"], levels).map(({ id }) => id)).toEqual(["b", "a"]);
  expect(warn).toHaveBeenCalledExactlyOnceWith("[campanha] fase não encontrada:", "x");
});

test.each([
  [null, 0],
  ["2", 2],
  ["abc", 0],
  ["-3", 0],
  ["1.5", 1],
])("a stored progress of %j is the level %i", (stored, index) => {
  vi.spyOn(console, "warn").mockImplementation(() => {});
  stubStorage(stored === null ? {} : { [storageKey("progress")]: stored });
  lookAgain();
  expect(loadCampaignProgress()).toBe(index);
});

test.each([
  ["the level that it names", "c", 0, "square", "c"],
  ["the hub", undefined, 0, "square", "square"],
  ["the next level of the campaign", undefined, 0, null, "b"],
  ["the title after the last one", undefined, 1, null, null],
  ["the title outside the campaign", undefined, -1, null, null],
])("a story leads to %s", (_, next, levelIndex, hub, follows) => {
  const def = { ...level("a"), next };
  expect(levelAfterStory({ def, levelIndex }, hub, [def, level("b")])).toBe(follows);
});
