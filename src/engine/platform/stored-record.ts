// The records that outlive the page. A stored record may be older than this build, newer or damaged, and several
// windows may change it at once. A browser tells a window a moment late what another one has stored, so one window's
// change can be overwritten. Each window therefore writes a mark of its own behind the JSON text, made of blanks that
// JSON ignores. Here two windows add coins to a stored 5, and the second overwrites the first:
//   window A reads 5, adds 1 and stores    6 + mark a
//   window B still reads 5, adds 2, stores 7 + mark b             A's coin is lost
//   A finds its mark missing, adds 1 again 8 + marks a and b      both changes are kept
import { type Check, readWith } from "../core/checks";
import { warnOnce } from "../core/warn-once";
import { platform } from "./platform";
import type { KeyValueStorage } from "./storage";

/** Erasing one's progress removes "earned" records; "own" ones (settings, names, notes) stay. */
export type Keeping = "earned" | "own";

interface OwnChange<T> {
  readonly edit: (record: T) => T;
  readonly mark: string;
  /** Milliseconds as `performance.now()` counts them; null while the change isn't in the storage, because there was
   * no room or because another window has overwritten it. */
  storedAt: number | null;
}

/** Milliseconds after which every open window surely knows of a change, so that nobody overwrites it any more. */
const KNOWN_AFTER = 3000;
const MARK_LENGTH = 16;
/** Marks that are kept behind a text. This many windows never change one record within that time. */
const MOST_MARKS = 8;

const records = new Map<string, StoredRecord<unknown>>();

/** What players are told about their records: "full" means that the device stores nothing more, "damaged" that
 * something stored can't be read. */
export type StorageTrouble = "full" | "damaged";

const troubles = new Set<StorageTrouble>();
let tellTrouble: (trouble: StorageTrouble) => void = () => {};

function noteTrouble(trouble: StorageTrouble): void {
  if (troubles.has(trouble)) return;
  troubles.add(trouble);
  tellTrouble(trouble);
}

/** Calls `tell` once for each kind of trouble, at once for those that have occurred already. */
export function onStorageTrouble(tell: (trouble: StorageTrouble) => void): void {
  tellTrouble = tell;
  troubles.forEach(tell);
}

/** The trouble that the records have at this moment, or null. */
export function storageTrouble(): StorageTrouble | null {
  if ([...records.values()].some((record) => record.lacking)) return "full";
  return troubles.has("damaged") ? "damaged" : null;
}

export class StoredRecord<T> {
  private value!: T;
  /** The stored text that `value` was read from or written as. */
  private text: string | null | undefined;
  /** Whether another window may have changed the stored text since it was read. */
  private stale = true;
  /** Whether part of the stored text can't be read. */
  private damaged = false;
  /** The changes made in this window that another one may still overwrite, oldest first. */
  private own: OwnChange<T>[] = [];
  /** The marks behind the text that was read last, or behind the text that has been erased since. */
  private marks = "";
  /** The mark of this window's last stored change. */
  private mark = "";

  /** `key` is the whole storage key, usually from `storageKey`. Each key has one record, made when its file loads. */
  constructor(
    readonly key: string,
    readonly keeping: Keeping,
    private readonly check: Check<T>,
    private readonly storage: KeyValueStorage = platform.storage,
  ) {
    records.set(key, this as StoredRecord<unknown>);
  }

  /** The record, for reading only. It is the same object until this window or another one changes the record. */
  get(): Readonly<T> {
    if (this.stale) this.read();
    return this.value;
  }

  /** Calls `edit` with a copy of the record as it is stored now, and stores what `edit` returns. `edit` may change
   * the copy. It must add what has just happened ("five coins more") and never return an earlier copy, since it is
   * called again when another window has overwritten the change, or when a full device has room again. */
  change(edit: (record: T) => T): void {
    this.read();
    const value = edit(structuredClone(this.value));
    // A change that changes nothing needn't be stored. But while others are missing, their marks must be written.
    if (!this.lacking && JSON.stringify(value) === this.text?.trimEnd()) return;
    this.value = value;
    // Where storage is forbidden, no other window can overwrite a change, and the list of changes would only grow.
    this.own = this.text === null && this.lacking ? [] : this.own.filter(mayBeLost);
    this.own.push({ edit, mark: newMark(), storedAt: null });
    this.write();
  }

  /** Whether a change exists in this window only, because the device has no room for it. */
  get lacking(): boolean {
    return this.own.some(({ storedAt }) => storedAt === null);
  }

  /** Whether the record holds anything, in the storage or in this window only. */
  get kept(): boolean {
    return this.lacking || this.stored;
  }

  /** Whether the storage holds anything under this key, so that it outlives the page. */
  get stored(): boolean {
    return this.storage.getItem(this.key) !== null;
  }

  erase(): void {
    this.marks = marksOf(this.storage.getItem(this.key)) || this.marks;
    this.storage.removeItem(this.key);
    this.storage.removeItem(this.asideKey);
    this.own = [];
    this.text = undefined;
    this.stale = true;
  }

  /** Reads the stored text again, in case another window has changed it, and restores changes of this window that
   * were overwritten. */
  lookAgain(): void {
    this.stale = true;
    if (this.own.length === 0) return;
    this.read();
    if (this.lacking) this.write();
    this.stale = true;
  }

  /** Where a copy of a damaged text is kept. */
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
      // A single unreadable setting is usually one that is no longer offered. Players needn't be told of it.
      if (this.keeping === "earned" || place === "") noteTrouble("damaged");
      warnOnce(`[storage] ${this.key}: ilegível e descartado: ${place || "tudo"}`);
    });
    const marks = marksOf(text);
    this.marks = marks || this.marks;
    this.redo(marks);
  }

  /** Repeats the changes of this window that are missing in a text that has these marks. */
  private redo(marks: string): void {
    const last = this.own.findLastIndex(({ mark }) => marks.includes(mark));
    // A text without marks was written after the record was erased, or by an old build. Nothing was overwritten then.
    const lost = this.own.slice(last + 1).filter((one) => one.storedAt === null || (marks && mayBeLost(one)));
    for (const one of lost) {
      this.value = one.edit(this.value);
      one.storedAt = null;
    }
    this.own = [...this.own.slice(0, last + 1), ...lost];
  }

  private parse(text: string | null): unknown {
    if (!text) return undefined;
    try {
      return JSON.parse(text);
    } catch {
      return null;
    }
  }

  /** Stores the record. On a full device it stays in memory. */
  private write(): void {
    const json = JSON.stringify(this.value);
    const { mark } = this.own[this.own.length - 1];
    let others = this.marks.replace(this.mark, "");
    for (const one of this.own) others = others.replace(one.mark, "");
    const marks = (mark + others).slice(0, MOST_MARKS * MARK_LENGTH);
    if (!this.setAside() || !this.store(this.key, json + marks)) {
      noteTrouble("full");
      return;
    }
    this.text = json + marks;
    this.marks = marks;
    this.mark = mark;
    for (const one of this.own) one.storedAt ??= performance.now();
  }

  /** Stores a copy of a damaged text, and answers whether that worked or wasn't needed. Only the longest damaged
   * text is kept, since it holds most. */
  private setAside(): boolean {
    if (!this.damaged || !this.text) return true;
    const before = this.storage.getItem(this.asideKey) ?? "";
    if (before.length < this.text.length && !this.store(this.asideKey, this.text)) return false;
    this.damaged = false;
    return true;
  }

  /** Answers whether the text was stored. A storage reports no failure, so the text is read back. */
  private store(key: string, text: string): boolean {
    this.storage.setItem(key, text);
    // Some kinds of storage cut off the blanks at the end.
    return this.storage.getItem(key)?.trimEnd() === text.trimEnd();
  }
}

/** A row of random blanks that no other window will draw. */
function newMark(): string {
  return Array.from({ length: MARK_LENGTH }, () => " \t\n\r"[Math.floor(4 * Math.random())]).join("");
}

function marksOf(text: string | null): string {
  return text ? text.slice(text.trimEnd().length) : "";
}

function mayBeLost({ storedAt }: { readonly storedAt: number | null }): boolean {
  return storedAt === null || performance.now() - storedAt < KNOWN_AFTER;
}

const forgetters: (() => void)[] = [];

/** Calls `forget` whenever the player erases his progress. Use it for what he earns only until the page closes. */
export function onErase(forget: () => void): void {
  forgetters.push(forget);
}

/** Forgets what the player has earned, in every mode of this build. */
export function eraseEarned(): void {
  // Erasing also removes the copies of damaged texts.
  troubles.delete("damaged");
  for (const record of records.values()) if (record.keeping === "earned") record.erase();
  for (const forget of forgetters) forget();
}

/** Whether the storage holds anything that the player has earned. */
export function hasEarned(): boolean {
  return [...records.values()].some((record) => record.keeping === "earned" && record.stored);
}

/** Makes every record read its stored text again, in case another window has changed it. */
export function lookAgain(): void {
  for (const record of records.values()) record.lookAgain();
}

// A "storage" event tells what another window has stored. A page that was kept in the browser's history missed them.
globalThis.window?.addEventListener("storage", lookAgain);
globalThis.window?.addEventListener("pageshow", lookAgain);
