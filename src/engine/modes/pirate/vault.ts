// The save that a window plays on: several may have the game open, and each earns, spends and buys on what is stored.
import type { StoredRecord } from "../../platform/stored-record";
import { type PirateSave, withPlay } from "./rules/config";
import { buy, ownedOf, type ShopItem } from "./rules/shop";

export class Vault {
  /** The run's own, which changes as it is played. */
  readonly save: PirateSave;
  /** As it was stored or read last. */
  private known: PirateSave;

  constructor(private readonly record: StoredRecord<PirateSave>) {
    this.known = structuredClone(record.get()) as PirateSave;
    this.save = structuredClone(this.known);
  }

  /** Stores what play has changed, and takes over what others have: true when there was any of that. */
  store(): boolean {
    const { known, record, save } = this;
    const shown = JSON.stringify(save);
    if (shown !== JSON.stringify(known)) {
      const played = structuredClone(save);
      record.change((stored) => withPlay(stored, known, played));
    }
    this.takeOver();
    return JSON.stringify(save) !== shown;
  }

  /** False when the vault is too small by now, or another window has bought the same: then the price has changed. */
  buy(item: ShopItem): boolean {
    const shown = ownedOf(this.save, item);
    this.store();
    let bought = false;
    this.record.change((stored) => {
      bought = ownedOf(stored, item) === shown && buy(stored, item);
      return stored;
    });
    this.takeOver();
    return bought;
  }

  private takeOver(): void {
    this.known = structuredClone(this.record.get()) as PirateSave;
    Object.assign(this.save, structuredClone(this.known));
  }
}
