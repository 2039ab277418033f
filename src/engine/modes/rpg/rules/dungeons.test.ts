import { expect, test, vi } from "vitest";
import { readWith } from "../../../core/checks";
import { enterDungeon, useProp } from "./dungeons";
import { kill } from "./harm";
import { HEROES_CHECK } from "./hero-check";
import { saveNow } from "./heroes";
import { basicEquip } from "./items";
import { pickUp } from "./loot";
import { dist } from "./units";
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

test("a dungeon's chest opens only once, after its boss is dead", () => {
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

test("a hero who goes on in the middle of a dungeon doesn't stand among its monsters", () => {
  const hero = { where: cellar.level, pos: [12, 0] as [number, number] };
  const v = valleyWith({ places: { level: cellar.level }, hero });
  const ways = v.units.flatMap((unit) => (unit.faction === 1 ? dist(unit, v.heroUnit!) : []));
  expect(v.heroUnit!.x).toBe(12);
  expect(ways.length).toBeGreaterThan(10);
  expect(Math.min(...ways)).toBeGreaterThan(6);
});

test.each(["boss", "chest"])("the loot of the %s lies there until the hero has taken it", (giver) => {
  const kept: string[] = [];
  const { chest, v } = cellarWith(giver === "chest", {
    save: (hero: object) => kept.push(JSON.stringify(hero)),
  });
  const again = (level = cellar.level) => {
    const [hero] = readWith(HEROES_CHECK, [JSON.parse(kept.at(-1)!)], (place) => expect.fail(place));
    return valleyWith({
      hero,
      places: { level },
      stage: { save: (each) => kept.push(JSON.stringify(each)) },
    });
  };
  v.hero.inv.fill(basicEquip(v, "anel"));
  if (giver === "chest") useProp(v, chest);
  else kill(v, v.units.find(({ boss }) => boss)!);
  const things = v.loot.map(({ gold, item }) => item?.uid ?? gold);
  expect(things.length).toBeGreaterThan(3);
  expect(again("vale").loot).toHaveLength(0);
  const back = again();
  expect(back.loot.map(({ gold, item }) => item?.uid ?? gold)).toEqual(things);
  back.hero.inv.fill(null);
  const worn = back.loot.flatMap(({ item }) => (item?.kind === "equip" ? item.uid : []));
  for (const entry of [...back.loot]) pickUp(back, entry);
  saveNow(back);
  const taken = again();
  expect(taken.loot).toHaveLength(0);
  expect(taken.hero.inv.flatMap((item) => (item?.kind === "equip" ? item.uid : []))).toEqual(worn);
});

test("a hero who finds a dungeon by himself gets its quest", () => {
  const barn = DATA.dungeons.find(({ id }) => id === "celeiro")!;
  const v = valleyWith({ places: { level: barn.level, bossSpot: { mob: barn.boss, x: 12, z: 12 } } });
  kill(v, v.units.find(({ boss }) => boss)!);
  expect(v.hero.quests[barn.quest!]!.s).toBe("done");
});

test("a door stores the hero before it leads to another level, and the dungeon's exit leads back", () => {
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
  const inside = valleyWith({ places: { level: cellar.level }, stage });
  useProp(inside, { kind: "exit", id: "", x: 0, z: 0, hidden: false });
  expect(calls.slice(-2)).toEqual([expect.objectContaining({ where: cellar.level }), cellar.from]);
});
