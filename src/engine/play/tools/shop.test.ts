import { expect, test } from "vitest";
import type { ShopItem } from "../../level/rule-def";
import type { Npc } from "../../world/entities/npc";
import { boughtText } from "./power-windows";
import { barOf, besidesGifts, isOwned, isSound, purchase } from "./shop";

const having = (items: Record<string, number>) => (item: string) => items[item] ?? 0;
const heart: ShopItem = { id: "vida", name: "Coração", price: 20, max: 3 };
const iron: ShopItem = { id: "arma", name: "Espada de ferro", price: 30, level: 2 };

test("an offer can have a limit, or need the weapon before it, another power or stars", () => {
  expect([2, 3].map((vida) => isOwned(heart, having({ vida })))).toEqual([false, true]);
  expect([0, 1].map((arma) => barOf(iron, having({ arma }), 0))).toEqual(["weapon", null]);
  expect(barOf({ ...heart, needs: "arma" }, having({}), 0)).toBe("power");
  expect([4, 5].map((stars) => barOf({ ...heart, stars: 5 }, having({}), stars))).toEqual(["stars", null]);
});

test("buying takes the price and gives the power, or changes nothing", () => {
  expect(purchase(heart, having({ moeda: 20 }), 0)).toEqual({ moeda: -20, vida: 1 });
  expect(purchase(iron, having({ moeda: 99, arma: 1 }), 0)).toEqual({ moeda: -30, arma: 1 });
  expect(purchase(heart, having({ moeda: 19 }), 0)).toBeNull();
  expect(purchase(iron, having({ moeda: 99 }), 0)).toBeNull();
});

test("a heart from a character is none of those that a shop sells, but nobody needs two swords", () => {
  const giver = (give: string, traded = true) => ({ def: { type: "npc", trade: { give } }, traded }) as Npc;
  const sword: ShopItem = { id: "arma", name: "Espada", price: 9 };
  expect(besidesGifts(heart, [giver("vida"), giver("vida", false), giver("arma")]).max).toBe(4);
  expect(isOwned(besidesGifts(sword, [giver("arma")]), having({ arma: 1 }))).toBe(true);
});

test("only a power is called one when it is bought", () => {
  const basket = { id: "cesta", name: "{n|Cesta|Cestas}", price: 5 };
  expect([heart, basket].map(boughtText)).toEqual(["New power: Coração!", "+1 Cesta"]);
});

test.each([-1, Number.NaN, "10", undefined, null])("a price of %s can't be paid", (price) => {
  expect(isSound({ ...heart, price } as ShopItem)).toBe(false);
});
