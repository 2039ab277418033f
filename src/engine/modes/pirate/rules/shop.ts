// What the coins of the vault buy between runs.
import {
  buoyPrice,
  MAX_BUOYS,
  PIRATE_UPGRADES,
  UPGRADE_KEYS,
  type UpgradeKey,
  upgradePrice,
} from "./catalogue";
import type { PirateSave } from "./config";

export type ShopItem = UpgradeKey | "buoy";
export const SHOP_ITEMS: readonly ShopItem[] = ["buoy", ...UPGRADE_KEYS];

/** How many levels of an upgrade, or how many buoys, the player owns. */
export function ownedOf(save: Readonly<PirateSave>, item: ShopItem): number {
  return item === "buoy" ? save.buoys : save.up[item];
}

/** The price of the next one; null at the maximum. */
export function priceOf(save: Readonly<PirateSave>, item: ShopItem): number | null {
  const owned = ownedOf(save, item);
  if (item === "buoy") return owned >= MAX_BUOYS ? null : buoyPrice(owned);
  return owned >= PIRATE_UPGRADES[item].max ? null : upgradePrice(item, owned);
}

/** Whether every upgrade is at its maximum. Life buoys can still be used up and bought again. */
export function hasAllUpgrades(save: Readonly<PirateSave>): boolean {
  return UPGRADE_KEYS.every((key) => priceOf(save, key) === null);
}

/** Buys one of the item. False, and nothing changes, at the maximum or when the coins don't suffice. */
export function buy(save: PirateSave, item: ShopItem): boolean {
  const price = priceOf(save, item);
  if (price === null || price > save.coins) return false;
  save.coins -= price;
  if (item === "buoy") save.buoys++;
  else save.up[item]++;
  return true;
}
