// Buying, selling, and the chest that keeps what the bag has no room for.
import { translate } from "../../../texts/translate";
import { addToInv, stow } from "./bag";
import { GOLD, REFUSED } from "./colours";
import { addGold, saveSoon } from "./heroes";
import { itemPrice, type RpgItem, randomItem, stackItem } from "./items";
import { difficulty } from "./state";
import type { Valley } from "./valley-record";

export type ShopKind = "shop" | "smith" | "food";

/** What each kind of shop always sells. */
export const SHOP_SHELF: Readonly<Record<ShopKind, readonly string[]>> = {
  shop: ["pocao_vida", "pocao_mana", "portal", "queijo"],
  smith: [],
  food: ["queijo", "maca", "banana", "sementes", "macarrao"],
};

/** Rolls a shop's equipment for the hero's class and level. */
export function newStock(v: Valley, kind: ShopKind): RpgItem[] {
  const { hero } = v;
  if (!hero || kind === "food") return [];
  const { cls } = hero;
  const { lvl: bonus } = difficulty(v);
  const level = hero.level + bonus;
  const roll = (count: number, luck: number) =>
    Array.from({ length: count }, () => randomItem(v, level, { luck, cls, bonus }));
  if (kind === "shop") return roll(5, 0.8).filter(({ rarity }) => rarity < 3);
  return roll(10, 1.4).map((item) => (item.rarity === 3 ? randomItem(v, level, { cls, bonus }) : item));
}

export function buyConsumable(v: Valley, id: string): boolean {
  const price = v.data.consumables.get(id)?.price ?? 0;
  const item = stackItem(v, id);
  // Potions go to the belt as long as it has room.
  return buy(v, price, () => stow(v, item) || addToInv(v, item));
}

/** Buys the item at this place of a shop's stock. The place stays empty, so that the same press again buys nothing else.
 * Answers whether the hero could pay and carry it. */
export function buyItem(v: Valley, stock: (RpgItem | null)[], place: number): boolean {
  const item = stock[place];
  if (!item) return false;
  return buy(v, itemPrice(v.data, item), () => {
    if (!addToInv(v, item)) return false;
    stock[place] = null;
    return true;
  });
}

function buy(v: Valley, price: number, take: () => boolean): boolean {
  const { hero, stage } = v;
  if (!hero) return false;
  const refusal = hero.gold < price ? "Ouro insuficiente" : take() ? "" : "Mochila cheia!";
  if (refusal) {
    stage.toast(translate(refusal), REFUSED);
    return false;
  }
  hero.gold -= price;
  paid(v);
  return true;
}

function paid(v: Valley): void {
  v.stage.sound("rpg_coin", "crystal", { volume: 0.6 });
  v.stage.changed();
  saveSoon(v);
}

/** Sells what lies in this cell of the bag. Quest items can't be sold. */
export function sell(v: Valley, cell: number): void {
  const { data, hero, stage } = v;
  const item = hero?.inv[cell];
  if (!hero || !item || item.kind === "quest") return;
  const price = itemPrice(data, item, true);
  hero.inv[cell] = null;
  addGold(v, price);
  stage.toast(translate("Vendido por {n} de ouro", { n: price }), GOLD);
  paid(v);
}

/** Moves an item from the bag into the chest. */
export function putAway(v: Valley, cell: number): void {
  if (v.hero) move(v, v.hero.inv, cell, v.hero.stash, "Baú cheio!");
}

/** Moves an item from the chest into the bag. */
export function takeBack(v: Valley, cell: number): void {
  if (v.hero) move(v, v.hero.stash, cell, v.hero.inv, "Mochila cheia!");
}

type Cells = (RpgItem | null)[];

function move(v: Valley, from: Cells, cell: number, to: Cells, full: string): void {
  const item = from[cell];
  if (!item) return;
  const free = to.indexOf(null);
  if (free < 0) {
    v.stage.toast(translate(full), REFUSED);
    return;
  }
  to[free] = item;
  from[cell] = null;
  v.stage.sound("rpg_equip", "ui_move", { volume: 0.6 });
  v.stage.changed();
  saveSoon(v);
}
