// The records that outlive the page. Several windows may have the game open, and a stored record may be older,
// newer or damaged: every change is made on what is stored at that moment, and nothing is lost by reading.
// A window hears a moment late what another has written, and may write over it. So each leaves a mark behind the
// stored text, in blanks that JSON skips, and makes its last changes again where its mark is missing.
import { type Check, readWith } from "../core/checks";
import { warnOnce } from "../core/warn-once";
import { platform } from "./platform";
import type { KeyValueStorage } from "./storage";

/** "earned" goes when the player erases his progress; "own" (settings, names, notes) stays. */
export type Keeping = "earned" | "own";

interface OwnChange<T> {
  readonly edit: (record: T) => T;
  readonly mark: string;
  /** null while the storage lacks it: there was no room, or another window has written over it. */
  storedAt: number | null;
}

/** Milliseconds after which every open window has heard of a change. */
const HEARD = 3000;
const MARK_LENGTH = 16;
/** More windows than ever write one record within that time. */
const MOST_MARKS = 8;

const records = new Map<string, StoredRecord<unknown>>();

/** What a player should hear about his records: the device keeps nothing more, or something stored can't be read. */
export type StorageTrouble = "full" | "damaged";

const troubles = new Set<StorageTrouble>();
let tellTrouble: (trouble: StorageTrouble) => void = () => {};

function noteTrouble(trouble: StorageTrouble): void {
  if (troubles.has(trouble)) return;
  troubles.add(trouble);
  tellTrouble(trouble);
}

/** `tell` hears of each trouble once, also of what happened before. */
export function onStorageTrouble(tell: (trouble: StorageTrouble) => void): void {
  tellTrouble = tell;
  troubles.forEach(tell);
}

/** What troubles the records at this moment, or null. */
export function storageTrouble(): StorageTrouble | null {
  if ([...records.values()].some((record) => record.lacking)) return "full";
  return troubles.has("damaged") ? "damaged" : null;
}

export class StoredRecord<T> {
  private value!: T;
  /** The stored text that `value` was read from or written as. */
  private text: string | null | undefined;
  /** Another window may have written since. */
  private stale = true;
  /** The text holds something that can't be read. */
  private damaged = false;
  /** This window's changes that may be lost yet, in their order. */
  private own: OwnChange<T>[] = [];
  /** Of the windows whose changes are in what was read last, or were in what somebody has erased since. */
  private marks = "";
  /** This window's, behind its last change that was stored. */
  private mark = "";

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
   * has just happened ("five coins more"), never a copy from earlier: it may be called again, on what another window
   * has stored in the same moment, and on a full device later. */
  change(edit: (record: T) => T): void {
    this.read();
    this.value = edit(structuredClone(this.value));
    // Where storage is forbidden no other window stores anything either, and a list would only grow.
    this.own = this.text === null && this.lacking ? [] : this.own.filter(mayBeLost);
    this.own.push({ edit, mark: newMark(), storedAt: null });
    this.write();
  }

  /** Whether a change lives in this window alone, because the device has no room for it. */
  get lacking(): boolean {
    return this.own.some(({ storedAt }) => storedAt === null);
  }

  /** Whether anything is kept under this key. */
  get kept(): boolean {
    return this.lacking || this.stored;
  }

  /** Whether any of it outlives the page. */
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

  /** Another window may have written, perhaps over a change of this one. */
  lookAgain(): void {
    this.stale = true;
    if (this.own.length === 0) return;
    this.read();
    if (this.lacking) this.write();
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
      // A setting that is no longer offered is no loss.
      if (this.keeping === "earned" || place === "") noteTrouble("damaged");
      warnOnce(`[storage] ${this.key}: ilegível e descartado: ${place || "tudo"}`);
    });
    const marks = marksOf(text);
    this.marks = marks || this.marks;
    this.redo(marks);
  }

  /** Makes the changes again that a text with these marks lacks. */
  private redo(marks: string): void {
    const last = this.own.findLastIndex(({ mark }) => marks.includes(mark));
    // A text without marks comes from somebody who has erased the record or knows none: he has seen what was stored.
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

  /** Without room for it the record lives on in memory. */
  private write(): void {
    const json = JSON.stringify(this.value);
    if (json === this.text?.trimEnd()) {
      this.own = this.own.filter(({ storedAt }) => storedAt !== null);
      return;
    }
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
    // Some storage keeps the bare text.
    return this.storage.getItem(key)?.trimEnd() === text.trimEnd();
  }
}

function newMark(): string {
  return Array.from({ length: MARK_LENGTH }, () => " \t\n\r"[Math.floor(4 * Math.random())]).join("");
}

function marksOf(text: string | null): string {
  return text ? text.slice(text.trimEnd().length) : "";
}

function mayBeLost({ storedAt }: { readonly storedAt: number | null }): boolean {
  return storedAt === null || performance.now() - storedAt < HEARD;
}

/** Forgets what the player has earned, in every mode of this build. */
export function eraseEarned(): void {
  // The copies of what was damaged go, too.
  troubles.delete("damaged");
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
