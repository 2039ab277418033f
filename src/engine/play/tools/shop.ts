// What a shop's offers cost and ask for, and what buying them changes.
import type { EngineItems, ShopItem } from "../../level/rule-def";
import { type Count, weaponLevel } from "./blows";

export const COIN = "moeda" satisfies keyof EngineItems;

/** Anything else can't be paid: a text would turn all coins into nothing. */
export function isSound({ id, name, price }: Partial<ShopItem>): boolean {
  return typeof id === "string" && typeof name === "string" && Number.isFinite(price) && price! >= 0;
}

/** A weapon's levels are offers of their own. */
export function offerId({ id, level }: ShopItem): string {
  return level ? `${id}:${level}` : id;
}

export function isOwned({ id, level, max = 1 }: ShopItem, count: Count): boolean {
  return level ? weaponLevel(count) >= level : count(id) >= max;
}

/** What bars the offer: the weapon before it, another power, or too few stars. */
export function barOf(
  { level, needs, stars = 0 }: ShopItem,
  count: Count,
  starsGot: number,
): "weapon" | "power" | "stars" | null {
  if (level && weaponLevel(count) < level - 1) return "weapon";
  if (needs && count(needs) === 0) return "power";
  return starsGot < stars ? "stars" : null;
}

/** The changes of items, or null where the deal isn't possible. */
export function purchase(item: ShopItem, count: Count, starsGot: number): Record<string, number> | null {
  if (isOwned(item, count) || barOf(item, count, starsGot) || count(COIN) < item.price) return null;
  return { [COIN]: -item.price, [item.id]: item.level ? item.level - weaponLevel(count) : 1 };
}
