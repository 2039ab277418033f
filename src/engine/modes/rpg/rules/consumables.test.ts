import { expect, test } from "vitest";
import { drinkPotion, openTownPortal, useConsumable, usePortal, useScroll } from "./consumables";
import { stackItem } from "./items";
import { DATA, gridOf, valleyWith } from "./valley-for-tests";

test("potions and food have their effects", () => {
  const v = valleyWith({ cls: "maga", hero: { belt: { hp: 1, mp: 1 } } });
  const { maxHp, maxRes } = v.st;
  v.res = 0.9 * maxRes;
  drinkPotion(v, "mp");
  expect([v.res, v.potHeal.t, v.hero.belt]).toEqual([maxRes, 0, { hp: 1, mp: 0 }]);
  drinkPotion(v, "hp");
  drinkPotion(v, "hp");
  expect([v.potHeal, v.hero.belt]).toEqual([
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
  v.heroUnit!.dead = true;
  useConsumable(v, cheese!);
  expect(cheese!.n).toBe(2);
});

test("the portal leads to the town and back, and never opens in a wall", () => {
  const v = valleyWith({
    data: { ...DATA, zones: [] },
    grid: gridOf(20, [[5, 6]]),
    places: { waypoints: [{ name: "Vila", x: -10, z: -10 }], startX: 5, startZ: 5 },
  });
  useScroll(v);
  expect(v.portalCast).toBeGreaterThan(0);
  // The hero faces a wall, and the portal must not open behind it.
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
