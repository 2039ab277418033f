import { expect, test } from "vitest";
import type { LevelDef } from "../../level/level-def";
import { makeDailyLevel } from "./daily";

const reef: LevelDef = {
  id: "reef",
  blocks: [],
  entities: [
    { type: "light", pos: [0, 0, 0] },
    { type: "star", pos: [1, 0, 0] },
  ],
  start: { pos: [9, 9, 9], view: 2 },
  requiredCrystals: [],
};

test("the date is the seed of the day's seabed, and the level itself stays as it was", () => {
  const school = {
    center: [0, 0, 0] as const,
    size: 9,
    spawnBounds: [1, 1, 1] as const,
    minSpeed: 1,
    maxSpeed: 2,
    radius: 3,
  };
  const level = {
    ...reef,
    scene3d: {
      terrain: { type: "procedural", seed: 1, size: 1, height: 1, scale: 1 },
      bounds: { min: [0, 0, 0], max: [1, 1, 1] },
      flocks: [school],
    },
  } as unknown as LevelDef;
  const before = structuredClone(level);
  const daily = makeDailyLevel(level, "20260731");
  expect(daily.scene3d?.terrain.seed).toBe(20260731);
  expect(daily.scene3d?.flocks).toEqual([{ ...school, center: [-12, 6, 8] }]);
  expect(daily.entities.map(({ type }) => type)).toEqual(["star"]);
  expect(daily.start.pos).toEqual([0, 6, 0]);
  expect(level).toEqual(before);
});

test("without a seabed only the id changes, and nobody is taught", () => {
  const lesson = { ...reef, components: [{ type: "swim" }, { type: "tutorial" }] };
  expect(makeDailyLevel(reef, "20260731")).toEqual({ ...reef, id: "__daily" });
  expect(makeDailyLevel(lesson, "20260731").components).toEqual([{ type: "swim" }]);
});
