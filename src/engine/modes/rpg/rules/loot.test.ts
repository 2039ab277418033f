import { expect, test } from "vitest";
import { basicEquip, stackItem } from "./items";
import { dropLoot, gather, growSpots, pickUp, updateLoot } from "./loot";
import { spawnMob } from "./spawn";
import { DATA, valleyWith } from "./valley-for-tests";
import type { Valley } from "./valley-record";
import type { GatherSpot } from "./world";

function lay(v: Valley, item: ReturnType<typeof stackItem>) {
  const entry = { x: v.heroUnit!.x, z: v.heroUnit!.z, item, gold: 0, quest: "" };
  v.loot.push(entry);
  return entry;
}

test("potions fill the belt, and the rest of them stay together", () => {
  const v = valleyWith({ hero: { belt: { hp: DATA.rules.potionMax - 2, mp: 0 } } });
  const entry = lay(v, stackItem(v, "pocao_vida", 5));
  updateLoot(v);
  updateLoot(v);
  expect([v.hero.belt.hp, entry.item.n, v.loot.length]).toEqual([DATA.rules.potionMax, 3, 1]);
  pickUp(v, entry);
  expect([v.hero.inv[1], v.loot.length]).toEqual([entry.item, 0]);
});

test("a full bag has no room for new things, but still for more food, scrolls and gold", () => {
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

test("plants and ores grow back", () => {
  const spot: GatherSpot = { item: "minerio", x: 1, z: 1, ready: true, t: 0 };
  const v = valleyWith({ places: { nodes: [spot] } });
  gather(v, spot);
  growSpots(v, 59);
  expect(spot.ready).toBe(false);
  growSpots(v, 31);
  expect(spot.ready).toBe(true);
});

test("a hero who can wear the loot of a zone can also wear it on the hardest difficulty, where it is better", () => {
  const diff = DATA.difficulties.length - 1;
  for (const { level, mobs } of DATA.zones) {
    const gear = [0, diff].map((diff) => {
      const v = valleyWith({ hero: { diff } });
      const monster = mobs[0] && spawnMob(v, mobs[0][0], 5, 5, level, { champion: true });
      if (monster) dropLoot(v, monster);
      return v.loot.find(({ item }) => item?.kind === "equip")?.item;
    });
    const [easy, hard] = gear;
    if (!easy || !hard) continue;
    expect([hard.req, hard.ilvl - easy.ilvl]).toEqual([easy.req, DATA.difficulties[diff].lvl]);
  }
});

test("bosses always leave gold, a potion and something rare", () => {
  const v = valleyWith();
  const boss = spawnMob(v, "lorde_sapo", 5, 5, 8)!;
  for (let i = 0; i < 20; i++) {
    v.loot.length = 0;
    dropLoot(v, boss);
    const worn = v.loot.filter(({ item }) => item?.kind === "equip");
    expect([2, 3, 4]).toContain(worn.length);
    expect(worn[0].item!.rarity).toBeGreaterThanOrEqual(2);
    expect(v.loot[0].gold).toBeGreaterThanOrEqual(Math.round(8 * 2 * 0.6 * 12));
    expect(v.loot[1].item!.kind).toBe("potion");
  }
});
