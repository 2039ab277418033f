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

/** Levels or buoys. */
export function ownedOf(save: Readonly<PirateSave>, item: ShopItem): number {
  return item === "buoy" ? save.buoys : save.up[item];
}

/** Null at the maximum. */
export function priceOf(save: Readonly<PirateSave>, item: ShopItem): number | null {
  const owned = ownedOf(save, item);
  if (item === "buoy") return owned >= MAX_BUOYS ? null : buoyPrice(owned);
  return owned >= PIRATE_UPGRADES[item].max ? null : upgradePrice(item, owned);
}

/** Nothing makes the ship stronger any more; life buoys can still be used up and bought again. */
export function hasAllUpgrades(save: Readonly<PirateSave>): boolean {
  return UPGRADE_KEYS.every((key) => priceOf(save, key) === null);
}

/** Buys one; false, and nothing changes, at the maximum or when the vault is too small. */
export function buy(save: PirateSave, item: ShopItem): boolean {
  const price = priceOf(save, item);
  if (price === null || price > save.coins) return false;
  save.coins -= price;
  if (item === "buoy") save.buoys++;
  else save.up[item]++;
  return true;
}
