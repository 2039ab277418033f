// What the reader remembers, stored after every change. Several windows share the one record: each change is made on
// what is stored at that moment, and a window only ever writes what has just happened in it.
import { type Check, fields, like, listOf, readWith, tableOf } from "../../core/checks";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";
import type { CloudUser, LocalCopy } from "./cloud/backend";
import { isoWeekId, localDay } from "./rules/days";
import { claimed, handedOver, isNews, merged } from "./rules/merge";
import * as notes from "./rules/notes";
import * as reading from "./rules/reading";
import { AVATAR_EMOJI, freshState, type ReaderState, readerState } from "./rules/state";
import { refKey, type VerseRef } from "./rules/verses";

const RECORD = new StoredRecord(storageKey("bible"), "own", readerState);

/** States of people whose sign-in ran out before their last changes reached the cloud, by account: somebody else has
 * signed in here since, and they may come back. */
const WAITING = new StoredRecord(storageKey("bible.waiting"), "own", tableOf(readerState));

/** The cloud's copy as it came, when parts of it couldn't be read. */
const UNREADABLE_COPY = new StoredRecord(storageKey("bible.copy"), "own", like("") as Check<string>);

/** A note in the hand of its writer. */
export interface Draft {
  readonly text: string;
  /** The stored note that she began from. */
  readonly before: string;
}

/** Notes that were neither finished nor given up, by account and verse: a phone may throw the page away at any time.
 * Several windows may write on the same one. */
const DRAFTS = new StoredRecord(
  storageKey("bible.drafts"),
  "own",
  tableOf(listOf(fields<Draft>({ text: "", before: "" }))),
);

export class ReaderStore implements LocalCopy {
  private readonly listeners: (() => void)[] = [];
  private readonly firstAvatar = AVATAR_EMOJI[Math.floor(Math.random() * AVATAR_EMOJI.length)];

  /** The goal counts until one is stored. */
  constructor(private readonly firstGoal = 3) {}

  get state(): Readonly<ReaderState> {
    return RECORD.get();
  }

  get goal(): number {
    return this.state.goal || this.firstGoal;
  }

  get avatar(): string {
    return this.state.avatar || this.firstAvatar;
  }

  get week(): ReaderState["week"] {
    return reading.weekNow(this.state, this.now.week);
  }

  /** Chapters marked today. */
  get today(): number {
    return this.state.days[this.now.day] ?? 0;
  }

  get streak(): number {
    return reading.streak(this.state, this.now.day);
  }

  get totalRead(): number {
    return Object.keys(this.state.read).length;
  }

  /** Called after every change made in this window. */
  onChange(listener: () => void): void {
    this.listeners.push(listener);
  }

  change(edit: (state: ReaderState) => void): void {
    this.write((state) => {
      edit(state);
      return state;
    });
  }

  markRead(b: number, c: number): boolean {
    const { now } = this;
    let isNew = false;
    this.change((state) => {
      isNew = reading.markRead(state, b, c, now);
    });
    return isNew;
  }

  unmarkRead(b: number, c: number): void {
    const { now } = this;
    this.change((state) => reading.unmarkRead(state, b, c, now));
  }

  /** Verses saved together have one time, and so stay in their order. */
  toggleSave(keys: readonly string[], topic: string): void {
    const now = Date.now();
    this.change((state) => {
      for (const key of keys) notes.toggleSave(state, key, topic, now);
    });
  }

  /** The new topic holds these verses from the start. */
  addTopic(name: string, keys: readonly string[] = []): void {
    const now = Date.now();
    this.change((state) => {
      const id = notes.addTopic(state, name, now);
      for (const key of keys) notes.toggleSave(state, key, id, now);
    });
  }

  setNote(key: string, text: string): void {
    this.finishNote(key, { text, before: this.noteOf(key) });
  }

  /** What was begun on a note and left. */
  draftsOf(key: string): readonly Draft[] {
    return DRAFTS.get()[this.draftKey(key)] ?? [];
  }

  /** What there is to write on: what was left of it, below a note that has come since. */
  openNote(key: string): Draft {
    const before = this.noteOf(key);
    const asStored = { text: before, before };
    if (this.draftsOf(key).length === 0) return asStored;
    this.changeDrafts(key, (drafts) => {
      if (drafts.length === 1 && drafts[0].before === before) return drafts;
      return [{ text: drafts.reduce((all, { text }) => notes.bothTexts(all, text), before), before }];
    });
    return this.draftsOf(key)[0] ?? asStored;
  }

  /** `last` is the draft's text so far. */
  keepDraft(key: string, draft: Draft, last: string): void {
    this.changeDrafts(key, (all) => [...all.filter(({ text }) => text !== last), draft]);
  }

  dropDraft(key: string, last: string): void {
    if (this.draftsOf(key).length > 0) {
      this.changeDrafts(key, (all) => all.filter(({ text }) => text !== last));
    }
  }

  /** Stores only what was changed: the note may have grown elsewhere meanwhile, and then both texts stay. */
  finishNote(key: string, { text, before }: Draft): void {
    if (text.trim() !== before) {
      const mark = Math.floor(Math.random() * 2 ** 32);
      const now = Date.now();
      this.change((state) => {
        const stored = state.saved[key]?.note ?? "";
        const note = stored === before ? text : notes.bothTexts(stored, text.trim());
        notes.setNote(state, key, note, now, mark);
      });
    }
    this.dropDraft(key, text);
  }

  /** Where the person is reading. */
  setLast(last: VerseRef): void {
    const { last: before } = this.state;
    if (before && refKey(before) === refKey(last)) return;
    this.change((state) => {
      state.last = last;
    });
  }

  setHighlight(keys: readonly string[], colour: string): void {
    this.change((state) => {
      for (const key of keys) notes.setHighlight(state, key, colour);
    });
  }

  /** How others see the person. */
  present(looks: Partial<Pick<ReaderState, "name" | "avatar">>): void {
    this.change((state) => Object.assign(state, looks, { named: Math.max(Date.now(), state.named + 1) }));
  }

  /** False when the device has no room for the last change, which then lives in this window alone. */
  get kept(): boolean {
    return !RECORD.lacking;
  }

  /** False when the device has no room for what is being written. */
  get draftsKept(): boolean {
    return !DRAFTS.lacking;
  }

  // The cloud's side of it. None of this is a change that the cloud would have to hear of.

  get revision(): number {
    return this.state.rev;
  }

  get unsent(): boolean {
    return this.state.unsent;
  }

  export(): string {
    return JSON.stringify(this.state);
  }

  claim(uid: string): void {
    RECORD.lookAgain();
    if (this.state.owner === uid) return;
    const waiting = WAITING.get()[uid];
    this.letWait();
    RECORD.change((local) =>
      claimed(waiting ? { ...waiting, theme: local.theme, font: local.font } : local, uid),
    );
    if (waiting) WAITING.change(({ [uid]: _taken, ...others }) => others);
  }

  adopt(user: CloudUser, copy: string | null, revision: number): void {
    const [cloud, isWhole] = this.readCopy(copy);
    const { week } = this.now;
    RECORD.change((local) => {
      // Another window has signed somebody else in.
      if (local.owner && local.owner !== user.uid) return local;
      const { rev, unsent } = local;
      // A lower revision is that of a cloud that has lost its copy.
      const isKnown = isWhole && !unsent && rev >= 0 && rev < revision;
      const state = this.settled(merged(isKnown ? handedOver(local) : local, cloud, user, week));
      return { ...state, rev: revision, unsent: isNews(state, cloud, week) };
    });
  }

  /** Another window may have written since, or found its record damaged. */
  stored(uid: string, revision: number, json: string): void {
    RECORD.change((local) => {
      if (local.owner !== uid) return local;
      if (JSON.stringify(local) === json) return { ...local, rev: revision, unsent: false };
      const sent = JSON.parse(json) as ReaderState;
      return { ...local, rev: local.rev === sent.rev ? revision : local.rev, unsent: true };
    });
  }

  /** Nobody's again: only how this device shows the text stays. */
  reset(): void {
    RECORD.lookAgain();
    // What another window wrote at the last moment.
    if (this.state.unsent) this.letWait();
    this.write(({ theme, font, goal }) => freshState({ theme, font, goal, intro: true }));
  }

  /** Leaves nothing of an account, nor of what couldn't be read and was set aside: nobody can tell whose it was. */
  forget(uid: string): void {
    const { theme, font, goal } = this.state;
    const waiting = WAITING.get();
    const drafts = DRAFTS.get();
    for (const record of [RECORD, WAITING, DRAFTS, UNREADABLE_COPY]) record.erase();
    WAITING.change(() => without(waiting, (owner) => owner === uid));
    DRAFTS.change(() => without(drafts, (key) => key.startsWith(`${uid} `)));
    this.write(() => freshState({ theme, font, goal, intro: true }));
  }

  /** Somebody else comes: the state stays here for its owner. */
  private letWait(): void {
    const { state } = this;
    if (state.owner) WAITING.change((all) => ({ ...all, [state.owner]: structuredClone(state) }));
  }

  private noteOf(key: string): string {
    return this.state.saved[key]?.note ?? "";
  }

  private changeDrafts(key: string, edit: (drafts: Draft[]) => Draft[]): void {
    const name = this.draftKey(key);
    DRAFTS.change(({ [name]: drafts = [], ...others }) => {
      const left = edit(drafts);
      return left.length > 0 ? { ...others, [name]: left } : others;
    });
  }

  private draftKey(key: string): string {
    return `${this.state.owner} ${key}`;
  }

  /** And whether nothing had to be left out. */
  private readCopy(copy: string | null): [ReaderState, boolean] {
    if (!copy) return [freshState(), false];
    let parsed: unknown = null;
    try {
      parsed = JSON.parse(copy);
    } catch {
      // Nothing in it can be read, which the check reports.
    }
    let isWhole = true;
    const state = readWith(readerState, parsed, () => {
      isWhole = false;
    });
    if (!isWhole) UNREADABLE_COPY.change(() => copy);
    return [state, isWhole];
  }

  private get now(): reading.Today {
    const day = localDay(new Date());
    return { day, week: isoWeekId(day) };
  }

  private write(edit: (state: ReaderState) => ReaderState): void {
    RECORD.change((state) => ({ ...this.settled(edit(state)), unsent: true }));
    for (const tell of this.listeners) tell();
  }

  /** What was open until now is decided with the first change. */
  private settled(state: ReaderState): ReaderState {
    return { ...state, goal: state.goal || this.firstGoal, avatar: state.avatar || this.firstAvatar };
  }
}

function without<T>(table: Readonly<Record<string, T>>, leave: (name: string) => boolean): Record<string, T> {
  return Object.fromEntries(Object.entries(table).filter(([name]) => !leave(name)));
}
