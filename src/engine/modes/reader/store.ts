// What the reader remembers about the person, stored after every change. Several windows share this record, so a
// change is always made to what is stored at that moment, never to an older copy.
import { type Check, fields, like, listOf, readWith, tableOf, wholeAmount } from "../../core/checks";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";
import type { CloudUser, LocalCopy } from "./cloud/backend";
import { type Draft, NoteDrafts } from "./note-drafts";
import { isoWeekId, localDay } from "./rules/days";
import { apart, claimed, handedOver, isNews, merged, parts, withSent } from "./rules/merge";
import * as notes from "./rules/notes";
import * as reading from "./rules/reading";
import { AVATAR_EMOJI, freshState, type ReaderState, readerState } from "./rules/state";
import { hash32, refKey, type VerseRef } from "./rules/verses";

const RECORD = new StoredRecord(storageKey("bible"), "own", readerState);

/** Records of people who were signed out before their last changes reached the cloud, by account. They wait here
 * while somebody else uses the device. */
const WAITING = new StoredRecord(storageKey("bible.waiting"), "own", tableOf(readerState));

/** The cloud's copy as text, kept when parts of it couldn't be read. */
const UNREADABLE_COPY = new StoredRecord(storageKey("bible.copy"), "own", like("") as Check<string>);

/** The hashes of the texts that were sent to the cloud since it last answered. One of them may have arrived. They are
 * stored for the other windows, and because this one may close before the answer comes. */
const SENT = new StoredRecord(storageKey("bible.sent"), "own", listOf(wholeAmount(0)));

/** What the cloud's copy held when this device last knew all of it. It counts only for a record of this owner and
 * revision. */
interface Common {
  readonly owner: string;
  readonly rev: number;
  readonly parts: Readonly<Record<string, string>>;
}
const COMMON = new StoredRecord(
  storageKey("bible.common"),
  "own",
  fields<Common>(
    { owner: "", rev: -1, parts: {} },
    { rev: wholeAmount(-1, -1), parts: tableOf(like("") as Check<string>) },
  ),
);

/** What a change leaves for the cloud: something that the person has written, or only the place where she reads. */
type News = Partial<Pick<ReaderState, "unsent" | "moved">>;

export class ReaderStore implements LocalCopy {
  private readonly listeners: ((news: News) => void)[] = [];
  /** Notes that were begun but neither saved nor cancelled. */
  readonly drafts = new NoteDrafts(() => this.state.owner);
  private readonly firstAvatar = AVATAR_EMOJI[Math.floor(Math.random() * AVATAR_EMOJI.length)];

  /** `firstGoal` is the daily goal until the first change is stored. */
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

  /** The number of chapters marked as read today. */
  get today(): number {
    return this.state.days[this.now.day] ?? 0;
  }

  get streak(): number {
    return reading.streak(this.state, this.now.day);
  }

  get totalRead(): number {
    return Object.keys(this.state.read).length;
  }

  /** The listener is called after every change that is made in this window. */
  onChange(listener: (news: News) => void): void {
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

  /** All these verses get the same time, so they stay in their order. */
  toggleSave(keys: readonly string[], topic: string): void {
    const now = Date.now();
    this.change((state) => {
      for (const key of keys) notes.toggleSave(state, key, topic, now);
    });
  }

  /** Puts these verses into the new topic. */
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

  /** The text with which the note sheet opens. */
  openNote(key: string): Draft {
    return this.drafts.open(key, this.noteOf(key));
  }

  /** Saves a note only if its text was changed. When the stored note has changed meanwhile, in another window or on
   * another device, both texts are kept. */
  finishNote(key: string, { text, before }: Draft): void {
    if (text.trim() !== before) {
      const version = Math.floor(Math.random() * 2 ** 32);
      const now = Date.now();
      this.change((state) => {
        const stored = state.saved[key]?.note ?? "";
        const note = stored === before ? text : notes.bothTexts(stored, text.trim());
        notes.setNote(state, key, note, now, version);
      });
    }
    this.drafts.drop(key, text);
  }

  /** Remembers the verse at which the person is reading. */
  setLast(last: VerseRef): void {
    const { last: before } = this.state;
    if (before && refKey(before) === refKey(last)) return;
    this.write((state) => ({ ...state, last }), { moved: true });
  }

  setHighlight(keys: readonly string[], colour: string): void {
    this.change((state) => {
      for (const key of keys) notes.setHighlight(state, key, colour);
    });
  }

  /** Changes the name or avatar that others see in the ranking. */
  present(looks: Partial<Pick<ReaderState, "name" | "avatar">>): void {
    this.change((state) => Object.assign(state, looks, { named: Math.max(Date.now(), state.named + 1) }));
  }

  /** False when the device had no room for the last change. It is then lost when the window closes. */
  get kept(): boolean {
    return !RECORD.lacking;
  }

  // The rest is called by the cloud's side. These changes come from the cloud, so they aren't sent to it.

  get revision(): number {
    return this.state.rev;
  }

  get unsent(): boolean {
    return this.state.unsent || this.state.moved;
  }

  export(): string {
    const json = JSON.stringify(this.state);
    // On a full device this text may soon be all that holds the last changes. It must then be read like any other copy.
    if (this.kept) SENT.change((all) => [...new Set([...all, textHash(json)])]);
    const { state } = this;
    COMMON.change((common) => {
      const isOurs = common.owner === state.owner && common.rev === state.rev;
      return isOurs ? { ...common, parts: withSent(common.parts, state) } : common;
    });
    return json;
  }

  claim(uid: string): void {
    RECORD.lookAgain();
    if (this.state.owner === uid) return;
    const waiting = WAITING.get()[uid];
    RECORD.change((local) => {
      if (local.owner !== uid) this.letWait(local);
      return this.together(claimed(local, uid), waiting);
    });
    if (waiting) WAITING.change(({ [uid]: _taken, ...others }) => others);
  }

  adopt(user: CloudUser, copy: string | null, revision: number): void {
    // The copy is from this device, and only the answer was lost. What was removed since then stays removed.
    if (copy && this.revision >= 0 && SENT.get().includes(textHash(copy))) {
      this.stored(user.uid, revision, copy);
      return;
    }
    const [cloud, isWhole] = this.readCopy(copy);
    const { week } = this.now;
    const common = COMMON.get();
    RECORD.change((local) => {
      // Another window has signed in somebody else meanwhile, or has joined this copy.
      if ((local.owner && local.owner !== user.uid) || local.rev === revision) return local;
      const { owner, rev, unsent } = local;
      // When the cloud's revision is lower than ours, the cloud has lost its copy and began again.
      const isKnown = isWhole && rev >= 0 && rev < revision;
      let [mine, theirs] = [local, cloud];
      if (isKnown && !unsent) mine = handedOver(local);
      else if (isKnown && common.owner === owner && common.rev === rev)
        [mine, theirs] = apart(local, cloud, common.parts);
      const state = this.settled(merged(mine, theirs, user, week));
      return { ...state, rev: revision, unsent: isNews(state, cloud, week) };
    });
    this.keepCommon(user.uid, revision, cloud);
  }

  /** Another window may have changed the record since it was sent, or may have found it damaged. */
  stored(uid: string, revision: number, json: string): void {
    const sent = JSON.parse(json) as ReaderState;
    RECORD.change((local) => {
      if (local.owner !== uid) return local;
      if (JSON.stringify(local) === json) return { ...local, rev: revision, unsent: false, moved: false };
      return { ...local, rev: local.rev === sent.rev ? revision : local.rev, unsent: true };
    });
    this.keepCommon(uid, revision, sent);
    // This comes last. Another window that reads the same copy now must know it by its hash or by its revision.
    SENT.change(() => []);
  }

  /** Remembers what the cloud's copy of this revision holds, if the record has taken it in. */
  private keepCommon(uid: string, revision: number, copy: ReaderState): void {
    const { owner, rev } = this.state;
    if (owner === uid && rev === revision) COMMON.change(() => ({ owner, rev, parts: parts(copy) }));
  }

  /** Removes the person's data from this device. Only the look of the page and the daily goal stay. */
  reset(): void {
    RECORD.lookAgain();
    this.write((state) => {
      // Another window wrote something at the last moment, or before it heard of this.
      if (state.unsent) this.letWait(state);
      const { theme, font, goal } = state;
      return freshState({ theme, font, goal, intro: true });
    });
    COMMON.erase();
  }

  /** Removes everything of a deleted account. Records that couldn't be read go too, since nobody can tell whose they
   * were. */
  forget(uid: string): void {
    const { theme, font, goal } = this.state;
    const { [uid]: _deleted, ...waiting } = WAITING.get();
    for (const record of [RECORD, WAITING, UNREADABLE_COPY, SENT, COMMON]) record.erase();
    WAITING.change(() => waiting);
    this.drafts.forget(uid);
    this.write(() => freshState({ theme, font, goal, intro: true }));
  }

  /** Keeps the record for its owner while somebody else uses the device. */
  private letWait(state: ReaderState): void {
    const { owner } = state;
    if (!owner) return;
    WAITING.change((all) => ({ ...all, [owner]: this.together(structuredClone(state), all[owner]) }));
  }

  /** Joins a record with the one of the same person that has waited, if there is any. */
  private together(mine: ReaderState, waiting: ReaderState | undefined): ReaderState {
    if (!waiting) return mine;
    const { week } = this.now;
    const all = merged(mine, waiting, { uid: mine.owner, name: "" }, week);
    const unsent = waiting.unsent || isNews(all, waiting, week);
    return { ...all, goal: waiting.goal, rev: Math.max(mine.rev, waiting.rev), unsent };
  }

  private noteOf(key: string): string {
    return this.state.saved[key]?.note ?? "";
  }

  /** The second value tells whether every part of the copy could be read. */
  private readCopy(copy: string | null): [ReaderState, boolean] {
    if (!copy) return [freshState(), false];
    let parsed: unknown = null;
    try {
      parsed = JSON.parse(copy);
    } catch {
      // The text is no JSON. The check below reports it.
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

  private write(edit: (state: ReaderState) => ReaderState, news: News = { unsent: true }): void {
    RECORD.change((state) => ({ ...this.settled(edit(state)), ...news }));
    for (const tell of this.listeners) tell(news);
  }

  /** Fills in the goal and the avatar, which are open until the first change is stored. */
  private settled(state: ReaderState): ReaderState {
    return { ...state, goal: state.goal || this.firstGoal, avatar: state.avatar || this.firstAvatar };
  }
}

function textHash(text: string): number {
  let hash = 0;
  for (let i = 0; i < text.length; i++) hash = hash32(hash ^ text.charCodeAt(i));
  return hash;
}
