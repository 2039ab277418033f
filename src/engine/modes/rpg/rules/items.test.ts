import { expect, test } from "vitest";
import { makeRng } from "../../../core/random";
import {
  basicEquip,
  type ItemSource,
  itemName,
  itemPrice,
  randomItem,
  stackItem,
  statText,
  uniqueItem,
} from "./items";
import { DATA } from "./valley-for-tests";

const maker = (more: Partial<ItemSource["data"]> = {}): ItemSource => ({
  data: { ...DATA, ...more },
  random: makeRng(5),
});

test("a million random items show how probable each rarity is", () => {
  const from = maker({ affixes: [] });
  const counts = [0, 0, 0, 0];
  const rolls = 1e6;
  for (let i = 0; i < rolls; i++) counts[randomItem(from, 20).rarity]++;
  const [, magic, rare, legendary] = counts.map((count) => (100 * count) / rolls);
  expect(legendary).toBeCloseTo(1.5, 1);
  expect(rare).toBeCloseTo(8.5, 1);
  expect(magic).toBeCloseTo(28, 1);
});

test("a random item has the wanted kind and rarity", () => {
  const from = maker();
  for (let i = 0; i < 300; i++) {
    const magic = randomItem(from, 8, { luck: 0, minRarity: 1, slot: "pes" });
    expect(magic).toMatchObject({ rarity: 1, slot: "pes", ilvl: 8, req: 6 });
    expect([1, 2]).toContain(magic.affixes!.length);
    expect(new Set(magic.affixes).size).toBe(magic.affixes!.length);
  }
  // Without a unique that fits, a legendary roll gives a rare item, whose name has two words.
  const rare = randomItem(maker({ uniques: [] }), 8, { minRarity: 3 });
  expect(rare.rarity).toBe(2);
  expect([3, 4]).toContain(rare.affixes!.length);
  expect(rare.rare).toHaveLength(2);
  // An item has each affix only once, even when there are too few of them.
  const [affix] = DATA.affixes;
  expect(randomItem(maker({ affixes: [affix], uniques: [] }), 8, { minRarity: 2 }).affixes).toEqual([
    affix.id,
  ]);
});

test("a unique item is never weaker than its own level", () => {
  const sword = DATA.uniques.find(({ id }) => id === "u_palito")!;
  const low = uniqueItem(maker(), sword, 1);
  expect(low).toMatchObject({ ilvl: sword.lvl, req: sword.lvl, stats: sword.stats });
  // The base's 4 to 7 grow to 6 to 10 at level 3. A unique adds a quarter and three tenths.
  expect(low.dmg).toEqual([Math.round(6 * 1.25), Math.round(10 * 1.3)]);
});

test("even the plainest item helps the hero who wears it", () => {
  for (const id of [...DATA.weapons.keys(), ...DATA.armors.keys()]) {
    const { armor, dmg, stats } = basicEquip(maker(), id);
    expect([id, Boolean(armor || dmg || Object.keys(stats).length > 0)]).toEqual([id, true]);
  }
});

test("items have the right prices and names", () => {
  const from = maker();
  const ring = basicEquip(from, "guizo");
  expect([itemPrice(DATA, ring), itemPrice(DATA, ring, true)]).toEqual([19, 5]);
  expect(itemPrice(DATA, stackItem(from, "pocao_vida", 3), true)).toBe(18);
  expect(itemPrice(DATA, stackItem(from, "carta"))).toBe(0);
  expect(itemName(DATA, { ...ring, affixes: ["vida"] })).toBe(`${itemName(DATA, ring)} da Vida`);
  expect(itemName(DATA, { ...ring, base: "lost", affixes: ["lost"] })).toBe("lost");
  expect(statText(DATA, "crit", 0.07)).toContain("7%");
  expect(statText(DATA, "lost", 1)).toBe("");
});
