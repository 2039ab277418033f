import { expect, test, vi } from "vitest";
import { EQUIP_SLOTS } from "./data";
import { hitBy } from "./hits";
import { itemBase, usableBy } from "./items";
import { spawnMob } from "./spawn";
import { clearEnemies, dps, respawnFixed, spawnNear, startTest } from "./training";
import { stepValley } from "./valley";
import { DATA, valleyWith } from "./valley-for-tests";

test("one who trains is equipped for his level, and never kept", () => {
  const save = vi.fn();
  const achieve = vi.fn();
  const v = valleyWith({ stage: { achieve, save }, test: true });
  v.heroUnit!.x = 5;
  for (const [cls, { main, skills }] of DATA.classes) {
    startTest(v, cls, 6, 5);
    const { add, equip, ranks } = v.hero;
    expect(v.heroUnit!.x).toBe(5);
    expect(add[main] + (main === "vit" ? 0 : add.vit)).toBe(5 * DATA.rules.statPerLevel);
    for (const id of skills) expect(ranks[id] ?? 0).toBe(DATA.skills.get(id)!.unlock <= 6 ? 5 : 0);
    for (const slot of EQUIP_SLOTS) {
      const item = equip[slot]!;
      expect([item.slot, item.rarity, item.req <= 6]).toEqual([slot, 1, true]);
    }
    expect(usableBy(itemBase(DATA, equip.arma!)!, cls)).toBe(true);
  }
  for (let i = 0; i < 200; i++) stepValley(v, 0.05);
  expect([save.mock.calls, achieve.mock.calls]).toEqual([[], []]);
});

test("damage a second is that of the last five", () => {
  const v = valleyWith({ test: true });
  spawnNear(v, "boneco", 1);
  const dummy = v.units.at(-1)!;
  dummy.armor = 0;
  hitBy(v, dummy, { dmg: 120, crit: false }, "fisico");
  const after = (seconds: number) => {
    v.time += seconds;
    return dps(v);
  };
  expect([after(0), after(3), after(2.1), v.dmgTotal]).toEqual([120, 40, 0, 120]);
});

test("nothing kills a dummy", () => {
  const v = valleyWith({ test: true });
  spawnNear(v, "boneco", 1);
  const dummy = v.units.at(-1)!;
  dummy.burn = { dps: 9999, t: 2 };
  dummy.poison = { dps: 9999, t: 2 };
  for (let i = 0; i < 40; i++) stepValley(v, 0.05);
  expect([dummy.dead, v.hero.kills]).toEqual([false, 0]);
});

test("allies strike nobody who was taken away", () => {
  const v = valleyWith({ test: true });
  spawnNear(v, "besouro", 3);
  const ally = spawnMob(v, "bigodes", 4, 0, 30)!;
  for (let i = 0; i < 200 && ally.windup <= 0; i++) stepValley(v, 0.05);
  expect(ally.target).not.toBeNull();
  const { kills } = v.hero;
  clearEnemies(v);
  for (let i = 0; i < 100; i++) stepValley(v, 0.05);
  expect([ally.target, v.hero.kills]).toEqual([null, kills]);
});

test("called monsters go, the ground's own stay", () => {
  const v = valleyWith({ test: true, places: { fixedMobs: [{ mob: "boneco", x: 3, z: 3 }] } });
  spawnNear(v, "besouro", 3, true);
  expect(v.units.filter(({ champion }) => champion)).toHaveLength(3);
  clearEnemies(v);
  respawnFixed(v);
  expect(v.units.map(({ mobId }) => mobId)).toEqual(["", "boneco"]);
});
