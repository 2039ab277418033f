// What the coins of the vault buy between runs.
import { buoyPrice, MAX_BUOYS, PIRATE_UPGRADES, type UpgradeKey, upgradePrice } from "./catalogue";
import type { PirateSave } from "./config";

/** Buys one level; false, and nothing changes, at the maximum or when the vault is too small. */
export function buyUpgrade(save: PirateSave, key: UpgradeKey): boolean {
  const price = upgradePrice(key, save.up[key]);
  if (save.up[key] >= PIRATE_UPGRADES[key].max || price > save.coins) return false;
  save.coins -= price;
  save.up[key]++;
  return true;
}

export function buyBuoy(save: PirateSave): boolean {
  const price = buoyPrice(save.buoys);
  if (save.buoys >= MAX_BUOYS || price > save.coins) return false;
  save.coins -= price;
  save.buoys++;
  return true;
}
