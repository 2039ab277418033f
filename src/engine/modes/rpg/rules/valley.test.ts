import { expect, test, vi } from "vitest";
import { drinkPotion, openTownPortal, useConsumable, usePortal, useScroll } from "./consumables";
import { enterDungeon, useProp } from "./dungeons";
import { packBits } from "./heroes";
import { basicEquip, stackItem } from "./items";
import { dropLoot, gather, growSpots, pickUp, updateLoot } from "./loot";
import { removeUnits, spawnMob } from "./spawn";
import { after, runWaits } from "./state";
import { nextDifficulty, startHero } from "./valley";
import { DATA, gridOf, valleyWith } from "./valley-for-tests";
import type { GatherSpot, Prop, Valley } from "./world";
import { updateZones, zoneAlive } from "./zones";

const [cellar] = DATA.dungeons;
const cellarWith = (done: boolean, stage = {}) => {
  const chest: Prop = { kind: "chest", id: "bau", x: 15, z: 15, hidden: false };
  const v = valleyWith({
    places: { level: cellar!.level, props: [chest], bossSpot: { mob: cellar!.boss, x: 12, z: 12 } },
    hero: { dungeons: { [cellar!.id]: { done } } },
    stage,
  });
  return { v, chest };
};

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
  const [x, z] = cellar!.entrance;
  expect(at(cellar!.level, [1, 1])).toEqual([x + 1, z - 1.5]);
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

test("a thinned-out zone fills again once the hero is elsewhere", () => {
  const zone = { ...DATA.zones[1]!, rect: [-48, -20, -10, 20] as const, count: 10 };
  const home = { ...DATA.zones[0]!, rect: [10, -20, 48, 20] as const };
  const v = valleyWith({
    data: { ...DATA, zones: [zone, home], bosses: [] },
    grid: gridOf(48),
    places: { startX: 40 },
  });
  expect(zoneAlive(v, zone.id)).toBe(10);
  removeUnits(v, (unit) => unit.faction === 1);
  const wait = () => {
    for (let t = 0; t <= DATA.rules.respawnTime + 1; t++) updateZones(v, 1);
  };
  v.heroUnit!.x = -30;
  wait();
  expect(zoneAlive(v, zone.id)).toBe(0);
  v.heroUnit!.x = 40;
  updateZones(v, 1);
  expect(zoneAlive(v, zone.id)).toBe(10);
  // Nobody comes into being near him or near the town.
  for (const unit of v.units) if (unit.faction === 1) expect(unit.x).toBeLessThan(10);
});

test("the dead fade and go", () => {
  const v = valleyWith();
  const mob = spawnMob(v, "besouro", 5, 5, 1)!;
  mob.dead = true;
  updateZones(v, 13.25);
  expect(mob.pose.fade).toBe(0.5);
  updateZones(v, 0.75);
  expect(v.units).not.toContain(mob);
});

test("champions and difficulties", () => {
  const v = valleyWith({ hero: { diff: 1 } });
  const { hp, speed } = DATA.monsters.get("besouro")!;
  const { dmg, hp: harder, lvl } = DATA.difficulties[1]!;
  const mob = spawnMob(v, "besouro", 5, 5, 2, { champion: true })!;
  expect(mob).toMatchObject({ lvl: 2 + lvl, armor: 3 * (2 + lvl), speed: speed * 1.15 });
  expect(mob.maxHp).toBe(Math.round(hp * (1 + 0.3 * (1 + lvl)) * harder * 3));
  expect(mob.dmg[0]).toBeCloseTo(3 * (1 + 0.16 * (1 + lvl)) * dmg * 1.5);
  expect(spawnMob(v, "bigodes", 5, 5, 2)).toMatchObject({ kind: "ally", faction: 0, lvl: 2 });
  expect(spawnMob(v, "lost", 5, 5, 2)).toBeNull();
});

test("a dungeon's chest opens once, and only behind its boss", () => {
  const toast = vi.fn();
  const { chest, v } = cellarWith(false, { toast });
  expect(v.units.find(({ boss }) => boss)).toMatchObject({ mobId: cellar!.boss, zone: "dungeon" });
  expect(v.hero.quests[cellar!.quest!]).toEqual({ s: "active", n: 0 });
  useProp(v, chest);
  expect(v.loot).toHaveLength(0);
  v.hero.dungeons![cellar!.id]!.done = true;
  useProp(v, chest);
  expect(v.loot.map(({ gold, item }) => item?.rarity ?? gold)).toEqual([
    expect.any(Number),
    expect.any(Number),
    expect.any(Number),
    expect.any(Number),
    Math.round((cellar!.mlevel + 2) * 40 * 0.6),
  ]);
  expect(v.loot[0]!.item!.rarity).toBeGreaterThanOrEqual(2);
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
  enterDungeon(v, cellar!.id);
  expect(calls.slice(-2)).toEqual([
    expect.objectContaining({ where: cellar!.level, pos: [0, 0] }),
    cellar!.level,
  ]);
});

function lay(v: Valley, item: ReturnType<typeof stackItem>) {
  const entry = { x: v.heroUnit!.x, z: v.heroUnit!.z, item, gold: 0, quest: "" };
  v.loot.push(entry);
  return entry;
}

test("potions fill the belt, and the rest of the stack stays a stack", () => {
  const v = valleyWith({ hero: { belt: { hp: DATA.rules.potionMax - 2, mp: 0 } } });
  const entry = lay(v, stackItem(v, "pocao_vida", 5));
  updateLoot(v);
  updateLoot(v);
  expect([v.hero.belt.hp, entry.item.n, v.loot.length]).toEqual([DATA.rules.potionMax, 3, 1]);
  pickUp(v, entry);
  expect([v.hero.inv[1], v.loot.length]).toEqual([entry.item, 0]);
});

test("a full bag refuses things, but not food for its stack, scrolls or gold", () => {
  const v = valleyWith();
  const ring = basicEquip(v, "anel");
  v.hero.inv.fill(ring, 1);
  const spot: GatherSpot = { item: "erva", x: 1, z: 1, ready: true, t: 0 };
  const left = lay(v, basicEquip(v, "anel"));
  for (const entry of [left, lay(v, stackItem(v, "queijo", 2)), lay(v, stackItem(v, "portal", 2))])
    pickUp(v, entry);
  gather(v, spot);
  expect([v.loot, spot.ready, v.hero.inv[0]!.n, v.hero.scrolls]).toEqual([[left], true, 5, 3]);
  v.hero.inv[1] = null;
  gather(v, spot);
  expect([spot.ready, v.hero.inv[1]!.base]).toEqual([false, "erva"]);
});

test("what was gathered grows back", () => {
  const spot: GatherSpot = { item: "minerio", x: 1, z: 1, ready: true, t: 0 };
  const v = valleyWith({ places: { nodes: [spot] } });
  gather(v, spot);
  growSpots(v, 59);
  expect(spot.ready).toBe(false);
  growSpots(v, 31);
  expect(spot.ready).toBe(true);
});

test("bosses always leave gold, a potion and something rare", () => {
  const v = valleyWith();
  const boss = spawnMob(v, "lorde_sapo", 5, 5, 8)!;
  for (let i = 0; i < 20; i++) {
    v.loot.length = 0;
    dropLoot(v, boss);
    const worn = v.loot.filter(({ item }) => item?.kind === "equip");
    expect([2, 3, 4]).toContain(worn.length);
    expect(worn[0]!.item!.rarity).toBeGreaterThanOrEqual(2);
    expect(v.loot[0]!.gold).toBeGreaterThanOrEqual(Math.round(8 * 2 * 0.6 * 12));
    expect(v.loot[1]!.item!.kind).toBe("potion");
  }
});

test("potions and food", () => {
  const v = valleyWith({ cls: "maga", hero: { belt: { hp: 1, mp: 1 } } });
  const { maxHp, maxRes } = v.st;
  v.res = 0.9 * maxRes;
  drinkPotion(v, "mp");
  drinkPotion(v, "hp");
  drinkPotion(v, "hp");
  expect([v.res, v.potHeal, v.hero.belt]).toEqual([
    maxRes,
    { t: 1.5, rate: (maxHp * DATA.rules.potionHeal) / 1.5 },
    { hp: 0, mp: 0 },
  ]);
  const [cheese] = v.hero.inv;
  useConsumable(v, cheese!);
  expect([v.potHeal.t, cheese!.n]).toEqual([5, 2]);
  const ore = stackItem(v, "minerio");
  v.hero.inv[1] = ore;
  useConsumable(v, ore);
  expect(v.hero.inv[1]).toBe(ore);
  const potions = stackItem(v, "pocao_vida", 1);
  v.hero.inv[2] = potions;
  useConsumable(v, potions);
  expect([v.hero.inv[2], v.hero.belt.hp]).toEqual([null, 1]);
});

test("the portal leads home and back, never through a wall", () => {
  const v = valleyWith({
    data: { ...DATA, zones: [] },
    grid: gridOf(20, [[5, 6]]),
    places: { waypoints: [{ name: "Vila", x: -10, z: -10 }], startX: 5, startZ: 5 },
  });
  useScroll(v);
  expect(v.portalCast).toBeGreaterThan(0);
  // He looks at the wall behind which nobody may come out.
  openTownPortal(v);
  expect([v.heroUnit!.x, v.heroUnit!.z, v.hero.scrolls]).toEqual([-6.5, -10, 0]);
  expect(v.portals!.field).toEqual([5, 5]);
  usePortal(v, "field");
  expect(v.portals).not.toBeNull();
  usePortal(v, "town");
  expect([v.heroUnit!.x, v.heroUnit!.z, v.portals]).toEqual([6, 6, null]);
  v.portalCast = 0;
  useScroll(v);
  expect(v.portalCast).toBe(0);
});

test("gates are as the hero has left them", () => {
  const gates: Record<string, boolean> = {};
  const v = valleyWith({
    stage: { gate: (group, open) => (gates[group] = open) },
    hero: { quests: { q_lorde: { s: "done", n: 1 } } },
  });
  expect(gates).toEqual({ portao_norte: true, portao_oeste: false });
  nextDifficulty(v);
  expect(gates).toEqual({ portao_norte: false, portao_oeste: false });
});
