import { expect, test, vi } from "vitest";
import type { LevelDef } from "../../level/level-def";
import { orderLevels, registerLevels } from "./campaign";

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
