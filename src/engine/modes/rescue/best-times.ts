// The fastest rescue of each level, in seconds.
import { amount, tableOf } from "../../core/checks";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";

const RescueBest = new StoredRecord(storageKey("rescue.best"), "earned", tableOf(amount(0)));

/** The best time of a level in seconds; 0 when there is none. */
export function bestTime(levelId: string): number {
  return RescueBest.get()[levelId] ?? 0;
}

export function noteTime(levelId: string, seconds: number): void {
  RescueBest.change((times) => ({ ...times, [levelId]: Math.min(seconds, times[levelId] || seconds) }));
}
