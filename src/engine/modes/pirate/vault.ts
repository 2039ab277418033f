// The save of one window. Several windows may have the game open; each adds what was earned, spent and bought there
// to the stored save.
import type { StoredRecord } from "../../platform/stored-record";
import { type PirateSave, withPlay } from "./rules/config";
import { buy, ownedOf, type ShopItem } from "./rules/shop";

export class Vault {
  /** The save that the run changes while it is played. */
  readonly save: PirateSave;
  /** The save as it was last stored or read. */
  private known: PirateSave;

  constructor(private readonly record: StoredRecord<PirateSave>) {
    this.known = structuredClone(record.get()) as PirateSave;
    this.save = structuredClone(this.known);
  }

  /** Whether coins or a record aren't stored yet. It may be asked in every frame. */
  get isBehind(): boolean {
    const { known, save } = this;
    return save.coins !== known.coins || save.best !== known.best || save.bestTime !== known.bestTime;
  }

  /** Stores what play has changed, and takes over what other windows have stored. Returns whether they had stored
   * anything. */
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

  /** Buys an item. False when the coins don't suffice any more, or when another window has bought the same item and so
   * changed its price. */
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
