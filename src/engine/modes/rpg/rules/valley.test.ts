import { expect, test, vi } from "vitest";
import { World } from "../../../world/world";
import { box, levelOf } from "../../../world/world-for-tests";
import { kill } from "./harm";
import { packBits } from "./heroes";
import { basicEquip } from "./items";
import { completeQuest } from "./quests";
import { spawnMob } from "./spawn";
import { after, runWaits } from "./state";
import { nextDifficulty, startHero, stepValley } from "./valley";
import { DATA, gridOf, valleyWith } from "./valley-for-tests";
import { WalkGrid } from "./walk-grid";

const [cellar] = DATA.dungeons;

test("a hero arrives where he was, beside the dungeon he comes from, or at the start", () => {
  const at = (where: string | undefined, pos: [number, number]) => {
    const grid = gridOf(50);
    const v = valleyWith({ grid, places: { level: "vale", startX: 9, startZ: 1 }, hero: { where, pos } });
    return [v.heroUnit!.x, v.heroUnit!.z];
  };
  expect(at("vale", [4, -3.5])).toEqual([4, -3.5]);
  expect(at(undefined, [0, 0])).toEqual([9, 1]);
  expect(at("other", [4, 4])).toEqual([9, 1]);
  expect(at("vale", [70, 0])).toEqual([9, 1]);
  const [x, z] = cellar.entrance;
  expect(at(cellar.level, [1, 1])).toEqual([x + 1, z - 1.5]);
});

test("a kept thing takes no more to wear than one that is found on his difficulty", () => {
  const v = valleyWith({ hero: { diff: 1, level: 17 } });
  v.hero.inv[1] = { ...basicEquip(v, "elmo", 29), req: 27 };
  v.hero.stash[0] = { ...basicEquip(v, "elmo", 12), req: 3 };
  startHero(v, v.hero);
  expect([v.hero.inv[1].req, v.hero.stash[0].req]).toEqual([29 - DATA.difficulties[1].lvl - 2, 1]);
});

test("what he has seen comes back, when the level still has its size", () => {
  const b = packBits(new Uint8Array(41 * 41).fill(1));
  const seen = (hero: object, level = "vale") =>
    valleyWith({ places: { level }, hero }).explored.reduce((sum, cell) => sum + cell, 0);
  expect(seen({ fog: { vale: { w: 41, b } } })).toBe(41 * 41);
  expect(seen({ fog: { vale: { w: 40, b } } })).toBe(0);
  expect(seen({ explored: b })).toBe(41 * 41);
  expect(seen({ explored: b }, "meadow")).toBe(0);
});

test("what the hero gains is stored within seconds, and while nothing happens nothing is stored", () => {
  const save = vi.fn();
  const v = valleyWith({ stage: { save } });
  const stored = (seconds: number) => {
    save.mockClear();
    for (let i = 0; i < 20 * seconds; i++) stepValley(v, 0.05);
    return save.mock.calls.length;
  };
  expect(stored(30)).toBe(0);
  const beetle = () => kill(v, spawnMob(v, "besouro", 15, 0, 1)!);
  beetle();
  beetle();
  expect([stored(5), stored(30)]).toEqual([1, 0]);
  v.heroUnit!.x += 3;
  expect([stored(5), stored(30)]).toEqual([1, 0]);
});

test("what was to happen later dies with its world", () => {
  const v = valleyWith();
  const told: string[] = [];
  after(v, 0.1, () => {
    told.push("first");
    after(v, 0, () => told.push("second"));
  });
  runWaits(v, 0.2);
  expect(told).toEqual(["first"]);
  runWaits(v, 0.01);
  expect(told).toEqual(["first", "second"]);
  after(v, 0.1, () => startHero(v, v.hero));
  after(v, 0.1, () => told.push("of the old world"));
  runWaits(v, 0.2);
  runWaits(v, 0.2);
  expect(told).toHaveLength(2);
});

test("a companion who has joined the hero waits for him no longer, and everybody else still does", () => {
  const npcs = ["bigodes", "ricota"].map((id) => ({
    id,
    x: 1,
    z: 1,
    facingX: 0,
    facingZ: 1,
    look: "",
    name: "",
  }));
  const hidden = (ally: boolean) =>
    valleyWith({ places: { npcs }, hero: { ally } }).npcs.map((npc) => npc.hidden);
  expect([hidden(false), hidden(true)]).toEqual([
    [false, false],
    [true, false],
  ]);
});

test("gates are as the hero has left them, and the way through one is free once it opens", () => {
  const gate = { ...box([0, 1, 3], [0, 1, 3]), group: "portao_norte" };
  const level = levelOf([box([-20, 0, -20], [20, 0, 20]), gate]);
  const world = new World(level);
  const gates: Record<string, boolean> = {};
  const v = valleyWith({
    grid: new WalkGrid(world, level),
    stage: {
      gate: (group, open) => {
        gates[group] = open;
        world.setGroupHidden(group, open);
      },
    },
    hero: { quests: { q_lorde: { s: "done", n: 1 } } },
  });
  expect([gates, v.grid.walkable(0, 3)]).toEqual([{ portao_norte: true, portao_oeste: false }, true]);
  nextDifficulty(v);
  expect([gates, v.grid.walkable(0, 3)]).toEqual([{ portao_norte: false, portao_oeste: false }, false]);
  v.hero.quests.q_lorde = { s: "ready", n: 1 };
  completeQuest(v, DATA.quests.find(({ id }) => id === "q_lorde")!);
  expect(v.grid.walkable(0, 3)).toBe(true);
});
