import { expect, test } from "vitest";
import { makeRng } from "../../core/random";
import { SharedStorage } from "../../platform/storage-for-tests";
import { StoredRecord } from "../../platform/stored-record";
import { type PirateSave, pirateSaveCheck, readPirateSave } from "./rules/config";
import { ownedOf, priceOf, SHOP_ITEMS } from "./rules/shop";
import { Vault } from "./vault";

/** What the player has paid for everything in this save. */
function worth(save: Readonly<PirateSave>): number {
  const fresh = readPirateSave({});
  let sum = 0;
  for (const item of SHOP_ITEMS)
    while (ownedOf(fresh, item) < ownedOf(save, item)) {
      sum += priceOf(fresh, item)!;
      if (item === "buoy") fresh.buoys++;
      else fresh.up[item]++;
    }
  return sum;
}

test("two windows pay for everything that they buy, count each win once and keep the best time, even at the same moment", () => {
  for (let seed = 1; seed <= 30; seed++) {
    const random = makeRng(seed);
    const shared = new SharedStorage();
    const windows = [1, 2].map(() => {
      const record: StoredRecord<PirateSave> = new StoredRecord(
        "pirate.save",
        "earned",
        pirateSaveCheck,
        shared.window(() => record.lookAgain()),
      );
      return { record, vault: new Vault(record) };
    });
    let earned = 0;
    let bought = 0;
    let wins = 0;
    let bestTime = 0;
    for (let step = 0; step < 150; step++) {
      const { vault } = windows[Math.floor(2 * random())];
      if (random() < 0.3) {
        const coins = Math.ceil(400 * random());
        earned += coins;
        vault.save.coins += coins;
        vault.save.wins++;
        vault.save.bosses++;
        wins++;
        const time = Math.ceil(300 * random());
        vault.save.bestTime = Math.max(vault.save.bestTime, time);
        bestTime = Math.max(bestTime, time);
        if (random() < 0.5) vault.store();
      } else bought += Number(vault.buy(SHOP_ITEMS[Math.floor(SHOP_ITEMS.length * random())]));
      if (random() < 0.5) shared.settle();
    }
    for (const { vault } of windows) vault.store();
    shared.settle();
    expect(bought).toBeGreaterThan(10);
    for (const { record } of windows) {
      expect(record.get().coins + worth(record.get())).toBe(earned);
      expect(record.get()).toMatchObject({ wins, bosses: wins, bestTime });
    }
  }
});
