// Saved verses: the topics they lie in and the notes written to them.
import { cutName, type ReaderState, type SavedVerse } from "./state";
import { hash32 } from "./verses";

/** So many changes behind, a device counts as one that never saw the note. */
const MOST_MARKS = 40;

type Notes = Pick<ReaderState, "saved" | "gone">;

/** What is known of a verse: nothing, or an entry, which is empty when its note went with it. */
export function entryOf({ saved, gone }: Readonly<Notes>, key: string): SavedVerse | undefined {
  if (Object.hasOwn(saved, key)) return saved[key];
  return Object.hasOwn(gone, key) ? { topics: [], at: 0, marks: gone[key]! } : undefined;
}

/** An entry lives as long as it has a topic or a note. Of a note that goes with it the marks stay, or the next device
 * that still has it would bring it back. */
export function keep(notes: Notes, key: string, entry: SavedVerse): void {
  delete notes.gone[key];
  if (entry.topics.length > 0 || entry.note) {
    notes.saved[key] = entry;
    return;
  }
  delete notes.saved[key];
  if (entry.marks) notes.gone[key] = entry.marks;
}

/** The entry to be changed, made now where there is none. */
function opened(state: ReaderState, key: string, now: number): SavedVerse {
  return state.saved[key] ?? { ...entryOf(state, key), topics: [], at: now };
}

export function toggleSave(state: ReaderState, key: string, topic: string, now: number): void {
  const entry = opened(state, key, now);
  const without = entry.topics.filter((id) => id !== topic);
  const topics = without.length < entry.topics.length ? without : [...without, topic];
  keep(state, key, { ...entry, topics });
}

/** None where there never was a note. One that came without marks has its time for one. */
export function marksOf({ marks, note, noted }: SavedVerse): readonly number[] {
  return marks ?? (note || noted ? [hash32(noted ?? 0)] : []);
}

export function withMark(marks: readonly number[], mark: number): readonly number[] {
  return [...marks, mark].slice(-MOST_MARKS);
}

/** A blank note is none. `mark` is a number that no other change has. */
export function setNote(state: ReaderState, key: string, text: string, now: number, mark: number): void {
  const before = opened(state, key, now);
  const { note: old = "", ...entry } = before;
  const note = text.trim();
  if (note === old) return;
  const noted = Math.max(now, (entry.noted ?? 0) + 1);
  keep(state, key, { ...entry, ...(note && { note }), noted, marks: withMark(marksOf(before), mark) });
}

/** Two texts that grew apart, one below the other. The lines with which both begin or end stand there once. */
export function bothTexts(first: string, second: string): string {
  const [a, b] = [first.split("\n"), second.split("\n")];
  const shorter = Math.min(a.length, b.length);
  let start = 0;
  while (start < shorter && a[start] === b[start]) start++;
  let end = 0;
  while (end < shorter - start && a.at(-1 - end) === b.at(-1 - end)) end++;
  return [...a.slice(0, a.length - end), ...b.slice(start)].join("\n").trim();
}

/** Gives the new topic's id. */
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

/** Newest first. */
export function inTopic({ saved }: Readonly<ReaderState>, id: string): [key: string, entry: SavedVerse][] {
  return Object.entries(saved)
    .filter(([, { topics }]) => topics.includes(id))
    .sort(([, a], [, b]) => b.at - a.at);
}

export function setHighlight(state: ReaderState, key: string, colour: string | null): void {
  if (colour) state.hl[key] = colour;
  else delete state.hl[key];
}
