// Which cheeses the player has ever brought to the last mast, for each level.
import { amount, listOf, tableOf } from "../../core/checks";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";

const BEST = new StoredRecord(storageKey("land.best"), "earned", tableOf(listOf(amount(0))));

const NONE: readonly number[] = [];

export function bestCheeses(level: string): readonly number[] {
  const best = BEST.get();
  return Object.hasOwn(best, level) ? best[level] : NONE;
}

export function addBestCheeses(level: string, taken: readonly number[]): void {
  BEST.change((best) => {
    const before = Object.hasOwn(best, level) ? best[level] : [];
    return { ...best, [level]: [...new Set([...before, ...taken])] };
  });
}
