import { expect, test } from "vitest";
import { basicEquip, itemPrice, stackItem } from "./items";
import { buyConsumable, buyItem, newStock, putAway, sell, takeBack } from "./trade";
import { DATA, valleyWith } from "./valley-for-tests";

test("who can't pay or carry it gets nothing and pays nothing", () => {
  const v = valleyWith({ hero: { gold: 3 } });
  const stock = newStock(v, "smith");
  expect(buyItem(v, stock, 0)).toBe(false);
  v.hero.gold = 9999;
  v.hero.inv = v.hero.inv.map(() => basicEquip(v, v.hero.equip.arma!.base));
  expect(buyItem(v, stock, 0)).toBe(false);
  expect([v.hero.gold, stock.length]).toEqual([9999, 10]);
  v.hero.inv[0] = null;
  const price = itemPrice(v.data, stock[0]);
  expect(buyItem(v, stock, 0)).toBe(true);
  expect([v.hero.gold, stock[0]]).toEqual([9999 - price, null]);
});

test("potions go to the belt as long as it has room, then into the bag", () => {
  const v = valleyWith({ hero: { gold: 9999 } });
  const { potionMax } = v.data.rules;
  v.hero.belt.hp = potionMax - 1;
  buyConsumable(v, "pocao_vida");
  buyConsumable(v, "pocao_vida");
  expect(v.hero.belt.hp).toBe(potionMax);
  expect(v.hero.inv.find((item) => item?.base === "pocao_vida")?.n).toBe(1);
});

test("traders have no legends, and nobody buys what a quest needs", () => {
  const v = valleyWith();
  const rarities = Array.from({ length: 40 }, () => newStock(v, "shop").map(({ rarity }) => rarity)).flat();
  expect(rarities).not.toContain(3);
  const [questItem] = v.data.questItems.keys();
  const wanted = stackItem(v, questItem, 2);
  v.hero.inv[1] = wanted;
  sell(v, 1);
  sell(v, 0);
  expect(v.hero.inv.slice(0, 2)).toEqual([null, wanted]);
});

test("on every difficulty the smith sells what the hero can wear, and better things on each", () => {
  const levels = DATA.difficulties.map((_, diff) => {
    const stock = newStock(valleyWith({ hero: { diff, level: 17 } }), "smith");
    expect(stock.filter(({ req }) => req > 17)).toEqual([]);
    return stock[0].ilvl;
  });
  expect(levels).toEqual([...new Set(levels)].sort((a, b) => a - b));
});

test("the chest keeps things and gives them back", () => {
  const v = valleyWith();
  const cheese = v.hero.inv[0];
  putAway(v, 0);
  expect(v.hero.inv[0]).toBeNull();
  takeBack(v, v.hero.stash.indexOf(cheese));
  expect(v.hero.inv).toContain(cheese);
});
