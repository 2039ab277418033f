// Notes that were begun but neither saved nor cancelled. They are stored because a phone may close the page at any time.
import { fields, listOf, tableOf } from "../../core/checks";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";
import { bothTexts } from "./rules/notes";

/** A note that somebody is writing. */
export interface Draft {
  readonly text: string;
  /** The stored note at the time when the writing began. */
  readonly before: string;
}

/** The drafts by account and verse. One verse can have several, written in different windows. */
const DRAFTS = new StoredRecord(
  storageKey("bible.drafts"),
  "own",
  tableOf(listOf(fields<Draft>({ text: "", before: "" }))),
);

export class NoteDrafts {
  /** `owner` gives the account whose drafts these are. */
  constructor(private readonly owner: () => string) {}

  /** False when the device has no room for them. */
  get kept(): boolean {
    return !DRAFTS.lacking;
  }

  /** The drafts of a verse. */
  of(key: string): readonly Draft[] {
    return DRAFTS.get()[this.nameOf(key)] ?? [];
  }

  /** The text with which the note sheet opens: the stored note, and below it what was left unfinished. */
  open(key: string, before: string): Draft {
    const asStored = { text: before, before };
    if (this.of(key).length === 0) return asStored;
    this.change(key, (drafts) => {
      if (drafts.length === 1 && drafts[0].before === before) return drafts;
      return [{ text: drafts.reduce((all, { text }) => bothTexts(all, text), before), before }];
    });
    return this.of(key)[0] ?? asStored;
  }

  /** Replaces the draft whose text was `last`. */
  keep(key: string, draft: Draft, last: string): void {
    this.change(key, (all) => [...all.filter(({ text }) => text !== last), draft]);
  }

  drop(key: string, last: string): void {
    if (this.of(key).length > 0) this.change(key, (all) => all.filter(({ text }) => text !== last));
  }

  /** Removes all drafts of a deleted account, and what couldn't be read. */
  forget(uid: string): void {
    const others = Object.entries(DRAFTS.get()).filter(([name]) => !name.startsWith(`${uid} `));
    DRAFTS.erase();
    DRAFTS.change(() => Object.fromEntries(others));
  }

  private change(key: string, edit: (drafts: Draft[]) => Draft[]): void {
    const name = this.nameOf(key);
    DRAFTS.change(({ [name]: drafts = [], ...others }) => {
      const left = edit(drafts);
      return left.length > 0 ? { ...others, [name]: left } : others;
    });
  }

  private nameOf(key: string): string {
    return `${this.owner()} ${key}`;
  }
}
