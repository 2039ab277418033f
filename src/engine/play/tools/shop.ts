// What the offers of a shop cost and require, and what buying them changes.
import type { EngineItems, ShopItem } from "../../level/rule-def";
import type { Npc } from "../../world/entities/npc";
import { type Count, weaponLevel } from "./blows";

export const COIN = "moeda" satisfies keyof EngineItems;
/** Powers that the player keeps in all levels. */
export const POWER_ITEMS: readonly string[] = [
  "graveto",
  "arma",
  "vassoura",
  "mochila",
  "tiro",
  "escudo",
  "forca",
  "vida",
] satisfies (keyof EngineItems)[];

/** Tells whether an offer can be sold. With a price that isn't a number, for example, the player would lose all
 * coins. */
export function isSound({ id, name, price }: Partial<ShopItem>): boolean {
  return typeof id === "string" && typeof name === "string" && Number.isFinite(price) && price! >= 0;
}

/** Gives a name for the offer. Each level of a weapon is an offer of its own. */
export function offerId({ id, level }: ShopItem): string {
  return level ? `${id}:${level}` : id;
}

/** Gives the offer with a limit that leaves out what characters have given the player. Otherwise a gift would lower what
 * can be bought, but only if it came first. */
export function besidesGifts(offer: ShopItem, characters: readonly Pick<Npc, "def" | "traded">[]): ShopItem {
  const { id, max = 1 } = offer;
  if (max === 1) return offer;
  const gifts = characters.filter(({ def, traded }) => traded && def.trade?.give === id);
  return { ...offer, max: gifts.reduce((sum, { def }) => sum + (def.trade?.giveN ?? 1), max) };
}

export function isOwned({ id, level, max = 1 }: ShopItem, count: Count): boolean {
  return level ? weaponLevel(count) >= level : count(id) >= max;
}

/** Gives what the player lacks for this offer: the weapon before it, another power, or stars. Null means nothing. */
export function barOf(
  { level, needs, stars = 0 }: ShopItem,
  count: Count,
  starsGot: number,
): "weapon" | "power" | "stars" | null {
  if (level && weaponLevel(count) < level - 1) return "weapon";
  if (needs && count(needs) === 0) return "power";
  return starsGot < stars ? "stars" : null;
}

/** Gives how the player's items change, or null if the player can't buy the offer. */
export function purchase(item: ShopItem, count: Count, starsGot: number): Record<string, number> | null {
  if (isOwned(item, count) || barOf(item, count, starsGot) || count(COIN) < item.price) return null;
  return { [COIN]: -item.price, [item.id]: item.level ? item.level - weaponLevel(count) : 1 };
}
