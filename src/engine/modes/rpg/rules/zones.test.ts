import { expect, test } from "vitest";
import { kill } from "./harm";
import { acceptQuest } from "./quests";
import { removeUnits, spawnMob } from "./spawn";
import { dist } from "./units";
import { DATA, gridOf, valleyWith } from "./valley-for-tests";
import { updateZones, zoneAlive, zoneAt } from "./zones";

test("between two neighbouring zones there is no gap", () => {
  const v = valleyWith();
  expect([15, 15.4, 15.6, 16].map((x) => zoneAt(v, x, 0)?.id)).toEqual(["vila", "vila", "trevo", "trevo"]);
});

test("a thinned-out zone fills again once the hero is elsewhere", () => {
  const zone = { ...DATA.zones[1], rect: [-48, -20, -10, 20] as const, count: 10 };
  const home = { ...DATA.zones[0], rect: [10, -20, 48, 20] as const };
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
  // New monsters don't appear near the hero or near the town.
  for (const unit of v.units) if (unit.faction === 1) expect(unit.x).toBeLessThan(10);
});

test("monsters spread, at first and when little room is left far from the hero", () => {
  const zone = { ...DATA.zones[1], rect: [-24, -20, 24, 20] as const, count: 40 };
  const data = { ...DATA, zones: [zone], bosses: [] };
  for (let seed = 1; seed <= 8; seed++) {
    const v = valleyWith({ data, grid: gridOf(40), places: { startX: 40 }, seed });
    const monsters = () => v.units.filter(({ faction }) => faction === 1);
    const crowd = () =>
      Math.max(...monsters().map((one) => monsters().filter((other) => dist(one, other) <= 6).length));
    expect(crowd()).toBeLessThan(13);
    removeUnits(v, ({ faction }) => faction === 1);
    v.heroUnit!.x = 25;
    for (let t = 0; t <= DATA.rules.respawnTime + 1; t++) updateZones(v, 1);
    expect(monsters().length).toBeGreaterThan(10);
    expect(crowd()).toBeLessThan(13);
  }
});

test("a beaten boss comes back: at once for who is sent to him, later for who wants his loot", () => {
  const [boss] = DATA.bosses;
  const data = { ...DATA, zones: [], bosses: [{ ...boss, pos: [-40, 0] as const }] };
  const v = valleyWith({ data, grid: gridOf(48), places: { startX: 30 } });
  const there = () => v.units.filter(({ dead, mobId }) => mobId === boss.mob && !dead).length;
  const beat = () => kill(v, v.units.find(({ dead, mobId }) => mobId === boss.mob && !dead)!);
  const wait = (seconds: number) => {
    for (let t = 0; t < seconds; t++) updateZones(v, 1);
  };
  beat();
  wait(60);
  expect(there()).toBe(0);
  v.hero.quests.q_besouros = { s: "done", n: 5 };
  acceptQuest(v, DATA.quests.find(({ id }) => id === "q_lorde")!);
  // The boss doesn't appear while the hero can see his place.
  v.heroUnit!.x = -30;
  wait(1);
  expect(there()).toBe(0);
  v.heroUnit!.x = 30;
  wait(2);
  expect(there()).toBe(1);
  beat();
  expect(v.hero.quests.q_lorde!.s).toBe("ready");
  wait(60);
  expect(there()).toBe(0);
  wait(300);
  expect(there()).toBe(1);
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
