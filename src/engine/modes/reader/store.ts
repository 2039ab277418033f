// What the reader remembers, stored after every change. Several windows share the one record: each change is made on
// what is stored at that moment, and a window only ever writes what has just happened in it.
import { type Check, like, readWith, tableOf } from "../../core/checks";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";
import type { CloudUser, LocalCopy } from "./cloud/backend";
import { isoWeekId, localDay } from "./rules/days";
import { claimed, isNews, merged } from "./rules/merge";
import * as notes from "./rules/notes";
import * as reading from "./rules/reading";
import { AVATAR_EMOJI, freshState, type ReaderState, readerState } from "./rules/state";

const RECORD = new StoredRecord(storageKey("bible"), "own", readerState);

/** States of people whose sign-in ran out before their last changes reached the cloud, by account: somebody else has
 * signed in here since, and they may come back. */
const WAITING = new StoredRecord(storageKey("bible.waiting"), "own", tableOf(readerState));

/** The cloud's copy as it came, when parts of it couldn't be read. */
const UNREADABLE_COPY = new StoredRecord(storageKey("bible.copy"), "own", like("") as Check<string>);

export class ReaderStore implements LocalCopy {
  private readonly listeners: (() => void)[] = [];
  private readonly firstAvatar = AVATAR_EMOJI[Math.floor(Math.random() * AVATAR_EMOJI.length)]!;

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
    let isNew = false;
    this.change((state) => {
      isNew = reading.markRead(state, b, c, this.now);
    });
    return isNew;
  }

  unmarkRead(b: number, c: number): void {
    this.change((state) => reading.unmarkRead(state, b, c, this.now));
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
    this.change((state) => notes.setNote(state, key, text, Date.now()));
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

  /** Nobody's again: only how this device shows the text stays. */
  reset(): void {
    this.write(({ theme, font, goal }) => freshState({ theme, font, goal, intro: true }));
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
    const { state } = this;
    if (state.owner === uid) return;
    const waiting = WAITING.get()[uid];
    if (state.owner) WAITING.change((all) => ({ ...all, [state.owner]: structuredClone(state) }));
    RECORD.change((local) =>
      claimed(waiting ? { ...waiting, theme: local.theme, font: local.font } : local, uid),
    );
    if (waiting) WAITING.change(({ [uid]: _taken, ...others }) => others);
  }

  adopt(user: CloudUser, copy: string | null, revision: number): void {
    const cloud = this.readCopy(copy);
    const { week } = this.now;
    RECORD.change((local) => {
      const state = this.settled(merged(local, cloud, user, week));
      return { ...state, rev: revision, unsent: isNews(state, cloud, week) };
    });
  }

  stored(uid: string, revision: number, json: string): void {
    const unsent = this.export() !== json;
    RECORD.change((local) => (local.owner === uid ? { ...local, rev: revision, unsent } : local));
  }

  private readCopy(copy: string | null): ReaderState {
    if (!copy) return freshState();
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
    return state;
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
