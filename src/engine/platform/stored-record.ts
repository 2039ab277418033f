// The records that outlive the page. Several windows may have the game open, and a stored record may be older,
// newer or damaged: every change is made on what is stored at that moment, and nothing is lost by reading.
import { type Check, readWith } from "../core/checks";
import { warnOnce } from "../core/warn-once";
import { platform } from "./platform";
import type { KeyValueStorage } from "./storage";

/** "earned" goes when the player erases his progress; "own" (settings, names, notes) stays. */
export type Keeping = "earned" | "own";

const records = new Map<string, StoredRecord<unknown>>();

export class StoredRecord<T> {
  private value!: T;
  /** The stored text that `value` was read from or written as. */
  private text: string | null | undefined;
  /** Another window may have written since. */
  private stale = true;
  /** The text holds something that can't be read. */
  private damaged = false;
  /** What the storage has refused to keep since it last took something: it lives on in memory, and is done again on
   * whatever another window stores meanwhile. */
  private refused: ((record: T) => T)[] = [];

  /** `key` is the full one, as a rule from `storageKey`. One record a key, made when its file loads. */
  constructor(
    readonly key: string,
    readonly keeping: Keeping,
    private readonly check: Check<T>,
    private readonly storage: KeyValueStorage = platform.storage,
  ) {
    records.set(key, this as StoredRecord<unknown>);
  }

  /** To read only: the same object until this or another window changes the record. */
  get(): Readonly<T> {
    if (this.stale) this.read();
    return this.value;
  }

  /** Gives `edit` the record as it is stored now, its to change, and stores what it gives back. Write there what
   * has just happened ("five coins more"), never a copy from earlier. On a full device it may be called again later. */
  change(edit: (record: T) => T): void {
    this.read();
    this.value = edit(structuredClone(this.value));
    if (this.write(JSON.stringify(this.value))) this.refused = [];
    // Where storage is forbidden no other window stores anything either, and a list would only grow.
    else if (this.text === null) this.refused = [edit];
    else this.refused.push(edit);
  }

  /** Whether anything is kept under this key. */
  get kept(): boolean {
    return this.refused.length > 0 || this.stored;
  }

  /** Whether any of it outlives the page. */
  get stored(): boolean {
    return this.storage.getItem(this.key) !== null;
  }

  erase(): void {
    this.storage.removeItem(this.key);
    this.storage.removeItem(this.asideKey);
    this.refused = [];
    this.text = undefined;
    this.stale = true;
  }

  lookAgain(): void {
    this.stale = true;
  }

  private get asideKey(): string {
    return `${this.key}.damaged`;
  }

  private read(): void {
    this.stale = false;
    const text = this.storage.getItem(this.key);
    if (text === this.text) return;
    this.text = text;
    this.damaged = false;
    this.value = readWith(this.check, this.parse(text), (place) => {
      this.damaged = true;
      warnOnce(`[storage] ${this.key}: ilegível e descartado: ${place || "tudo"}`);
    });
    for (const edit of this.refused) this.value = edit(this.value);
  }

  private parse(text: string | null): unknown {
    if (!text) return undefined;
    try {
      return JSON.parse(text);
    } catch {
      return null;
    }
  }

  /** False when there is no room for it. */
  private write(text: string): boolean {
    if (text === this.text) return true;
    if (!this.setAside() || !this.store(this.key, text)) return false;
    this.text = text;
    return true;
  }

  /** Keeps a copy of what could not be read. Of two copies the longer stays: it holds more of the player's. */
  private setAside(): boolean {
    if (!this.damaged || !this.text) return true;
    const before = this.storage.getItem(this.asideKey) ?? "";
    if (before.length < this.text.length && !this.store(this.asideKey, this.text)) return false;
    this.damaged = false;
    return true;
  }

  /** Storage fails without a word, so its answer is what it then holds. */
  private store(key: string, text: string): boolean {
    this.storage.setItem(key, text);
    return this.storage.getItem(key) === text;
  }
}

/** Forgets what the player has earned, in every mode of this build. */
export function eraseEarned(): void {
  for (const record of records.values()) if (record.keeping === "earned") record.erase();
}

/** Where storage is forbidden there is nothing, and the settings say so. */
export function hasEarned(): boolean {
  return [...records.values()].some((record) => record.keeping === "earned" && record.stored);
}

/** Another window may have written. */
export function lookAgain(): void {
  for (const record of records.values()) record.lookAgain();
}

// Other windows tell what they write, but not to a page that sleeps in the browser's history.
globalThis.window?.addEventListener("storage", lookAgain);
globalThis.window?.addEventListener("pageshow", lookAgain);
