import { expect, test, vi } from "vitest";
import { enterDungeon, useProp } from "./dungeons";
import { startHero } from "./valley";
import { DATA, valleyWith } from "./valley-for-tests";
import type { Prop } from "./world";

const [cellar] = DATA.dungeons;
const cellarWith = (done: boolean, stage = {}) => {
  const chest: Prop = { kind: "chest", id: "bau", x: 15, z: 15, hidden: false };
  const v = valleyWith({
    places: { level: cellar.level, props: [chest], bossSpot: { mob: cellar.boss, x: 12, z: 12 } },
    hero: { dungeons: { [cellar.id]: { done } } },
    stage,
  });
  return { v, chest };
};

test("a dungeon's chest opens once, and only behind its boss", () => {
  const toast = vi.fn();
  const { chest, v } = cellarWith(false, { toast });
  expect(v.units.find(({ boss }) => boss)).toMatchObject({ mobId: cellar.boss, zone: "dungeon" });
  expect(v.hero.quests[cellar.quest!]).toEqual({ s: "active", n: 0 });
  useProp(v, chest);
  expect(v.loot).toHaveLength(0);
  v.hero.dungeons![cellar.id].done = true;
  useProp(v, chest);
  expect(v.loot.map(({ gold, item }) => item?.rarity ?? gold)).toEqual([
    expect.any(Number),
    expect.any(Number),
    expect.any(Number),
    expect.any(Number),
    Math.round((cellar.mlevel + 2) * 40 * 0.6),
  ]);
  expect(v.loot[0].item!.rarity).toBeGreaterThanOrEqual(2);
  useProp(v, chest);
  expect(v.loot).toHaveLength(5);
  startHero(v, v.hero);
  expect([chest.hidden, v.units.some(({ boss }) => boss)]).toEqual([true, false]);
});

test("doors keep the hero before they take him along", () => {
  const calls: unknown[] = [];
  const stage = {
    save: (hero: object) => calls.push({ ...hero }),
    goToLevel: (level: string) => calls.push(level),
  };
  const v = valleyWith({ places: { level: "vale" }, stage });
  calls.length = 0;
  enterDungeon(v, "lost");
  enterDungeon(v, cellar.id);
  expect(calls.slice(-2)).toEqual([
    expect.objectContaining({ where: cellar.level, pos: [0, 0] }),
    cellar.level,
  ]);
});
