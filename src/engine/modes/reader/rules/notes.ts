// Saved verses: the topics they lie in and the notes written to them.
import { cutName, type ReaderState, type SavedVerse } from "./state";

/** An entry lives as long as it has a topic or a note. */
function keep(state: ReaderState, key: string, entry: SavedVerse): void {
  if (entry.topics.length > 0 || entry.note) state.saved[key] = entry;
  else delete state.saved[key];
}

export function toggleSave(state: ReaderState, key: string, topic: string, now: number): void {
  const entry = state.saved[key] ?? { topics: [], at: now };
  const without = entry.topics.filter((id) => id !== topic);
  const topics = without.length < entry.topics.length ? without : [...without, topic];
  keep(state, key, { ...entry, topics });
}

/** A blank note is none. It is newer than the one that it replaces, also when that was written on a device whose clock
 * is ahead. */
export function setNote(state: ReaderState, key: string, text: string, now: number): void {
  const { note: before, ...entry }: SavedVerse = state.saved[key] ?? { topics: [], at: now };
  const note = text.trim();
  if (note === (before ?? "")) return;
  keep(state, key, { ...entry, ...(note && { note }), noted: Math.max(now, (entry.noted ?? 0) + 1) });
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
