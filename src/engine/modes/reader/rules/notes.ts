// Saved verses: the topics that they are in, and their notes.
import { cutName, type ReaderState, type SavedVerse } from "./state";
import { hash32 } from "./verses";

/** A note remembers this number of versions. A device that is further behind counts as one that never saw the note. */
const MOST_VERSIONS = 40;

type Notes = Pick<ReaderState, "saved" | "gone">;

/** The entry of a saved verse. For a deleted one whose note had versions, it is an empty entry with these versions. */
export function entryOf({ saved, gone }: Readonly<Notes>, key: string): SavedVerse | undefined {
  if (Object.hasOwn(saved, key)) return saved[key];
  return Object.hasOwn(gone, key) ? { topics: [], at: 0, versions: gone[key]! } : undefined;
}

/** Stores an entry if it has a topic or a note, else deletes it. The versions of a deleted note are kept, because
 * otherwise another device that still has the note would bring it back. */
export function keep(notes: Notes, key: string, entry: SavedVerse): void {
  delete notes.gone[key];
  if (entry.topics.length > 0 || entry.note) {
    notes.saved[key] = entry;
    return;
  }
  delete notes.saved[key];
  if (entry.versions) notes.gone[key] = entry.versions;
}

/** The entry of a verse, or a new one. */
function opened(state: ReaderState, key: string, now: number): SavedVerse {
  return state.saved[key] ?? { ...entryOf(state, key), topics: [], at: now };
}

export function toggleSave(state: ReaderState, key: string, topic: string, now: number): void {
  const entry = opened(state, key, now);
  const without = entry.topics.filter((id) => id !== topic);
  const topics = without.length < entry.topics.length ? without : [...without, topic];
  keep(state, key, { ...entry, topics });
}

/** The versions of a note. An old note without any gets one that is made from its time. */
export function versionsOf({ versions, note, noted }: SavedVerse): readonly number[] {
  return versions ?? (note || noted ? [hash32(noted ?? 0)] : []);
}

export function withVersion(versions: readonly number[], version: number): readonly number[] {
  return [...versions, version].slice(-MOST_VERSIONS);
}

/** Changes a note, or deletes it when the text is blank. `version` is a number that no other change has. */
export function setNote(state: ReaderState, key: string, text: string, now: number, version: number): void {
  const before = opened(state, key, now);
  const { note: old = "", ...entry } = before;
  const note = text.trim();
  if (note === old) return;
  const noted = Math.max(now, (entry.noted ?? 0) + 1);
  keep(state, key, {
    ...entry,
    ...(note && { note }),
    noted,
    versions: withVersion(versionsOf(before), version),
  });
}

/** Puts two texts that were changed apart below each other. Lines that are the same at their beginnings or ends
 * appear once. */
export function bothTexts(first: string, second: string): string {
  const [a, b] = [first.split("\n"), second.split("\n")];
  const shorter = Math.min(a.length, b.length);
  let start = 0;
  while (start < shorter && a[start] === b[start]) start++;
  let end = 0;
  while (end < shorter - start && a.at(-1 - end) === b.at(-1 - end)) end++;
  return [...a.slice(0, a.length - end), ...b.slice(start)].join("\n").trim();
}

/** Answers the id of the new topic. */
export function addTopic(state: ReaderState, name: string, now: number, emoji = "🔖"): string {
  let number = now;
  const taken = (id: string) => state.topics.some((topic) => topic.id === id);
  while (taken(`u${number.toString(36)}`)) number++;
  const id = `u${number.toString(36)}`;
  state.topics.push({ id, name: cutName(name.trim()), emoji });
  return id;
}

export function removeTopic(state: ReaderState, id: string): void {
  state.topics = state.topics.filter((topic) => topic.id !== id);
  for (const [key, entry] of Object.entries(state.saved)) {
    if (entry.topics.includes(id)) {
      keep(state, key, { ...entry, topics: entry.topics.filter((each) => each !== id) });
    }
  }
}

export function isInTopic({ saved }: Readonly<ReaderState>, key: string, id: string): boolean {
  return saved[key]?.topics.includes(id) ?? false;
}

/** The verses of a topic. The one that was saved last comes first. */
export function inTopic({ saved }: Readonly<ReaderState>, id: string): [key: string, entry: SavedVerse][] {
  return Object.entries(saved)
    .filter(([, { topics }]) => topics.includes(id))
    .sort(([, a], [, b]) => b.at - a.at);
}

export function setHighlight(state: ReaderState, key: string, colour: string | null): void {
  if (colour) state.hl[key] = colour;
  else delete state.hl[key];
}
