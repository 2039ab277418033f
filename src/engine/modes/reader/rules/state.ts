// The record of everything that the reader remembers about one person, and the checks with which it is read from
// storage or from the cloud.
import { amount, type Check, fields, like, listOf, oneOf, tableOf, wholeAmount } from "../../../core/checks";
import { isRecord } from "../../../core/plain-record";
import type { VerseRef } from "./verses";

export interface SavedVerse {
  /** The ids of its topics, in the order in which they were added. */
  readonly topics: readonly string[];
  readonly note?: string;
  /** When the verse was saved, in milliseconds. */
  readonly at: number;
  /** When the note was last changed or deleted. */
  readonly noted?: number;
  /** A random number for each version of the note, the newest last. They tell which versions the writer of a note had
   * seen. */
  readonly versions?: readonly number[];
}

export interface Topic {
  readonly id: string;
  readonly name: string;
  readonly emoji: string;
}

export interface ReaderState {
  /** The day on which each chapter was marked, by chapter key. */
  read: Record<string, number>;
  /** The number of chapters marked on each day. */
  days: Record<string, number>;
  /** Saved verses by verse key. */
  saved: Record<string, SavedVerse>;
  /** The versions of deleted notes, by verse key. */
  gone: Record<string, readonly number[]>;
  /** The colour of highlighted verses, by verse key. */
  hl: Record<string, string>;
  topics: Topic[];
  last: VerseRef | null;
  plan: { id: string; start: number } | null;
  /** Chapters a day; 0 until the first change is stored. */
  goal: number;
  font: number;
  theme: "dark" | "light";
  xp: number;
  /** The number of chapters marked in this ISO week. */
  week: { id: string; ch: number };
  name: string;
  /** Empty until the first change is stored. */
  avatar: string;
  /** When the person last changed her name or avatar; 0 if never. */
  named: number;
  intro: boolean;
  /** The id of the account that the record belongs to, empty for a guest. */
  owner: string;
  /** The cloud's revision that was last joined with this record; -1 before the first. */
  rev: number;
  /** True when a change hasn't reached the cloud yet. */
  unsent: boolean;
  /** True when the verse in `last` hasn't reached it. That alone is no change that other devices must know. */
  moved: boolean;
}

export const FAVOURITES = "fav";
export const LONGEST_NAME = 24;
export const [SMALLEST_FONT, LARGEST_FONT] = [14, 30] as const;
export const LARGEST_GOAL = 20;

export const HIGHLIGHT_COLORS = ["#ffe066", "#8ce99a", "#74c0fc", "#f783ac"] as const;

export const AVATAR_EMOJI = ["🐑", "🦁", "🕊️", "🐟", "🦉", "🌻", "⭐", "🔥", "🌊", "⛰️", "🐻", "🦊"] as const;

export const DEFAULT_TOPICS: readonly Topic[] = [
  { id: FAVOURITES, name: "Favoritos", emoji: "💛" },
  { id: "ansiedade", name: "Ansiedade", emoji: "🌿" },
  { id: "coragem", name: "Coragem", emoji: "🦁" },
  { id: "gratidao", name: "Gratidão", emoji: "🌻" },
];

/** Cuts a long name, but never through the middle of an emoji. */
export function cutName(text: string): string {
  return text.slice(0, LONGEST_NAME).replace(/[\ud800-\udbff]$/, "");
}

const CHAPTER_KEY = /^\d+:\d+$/;
const VERSE_KEY = /^\d+:\d+:\d+$/;
const DAY_KEY = /^\d+$/;

/** Reads a table and leaves out names that don't have this form. */
function keyed<T>(form: RegExp, item: Check<T>): Check<Record<string, T>> {
  const table = tableOf(item);
  return (value, report, place) => {
    const read = table(value, report, place);
    for (const key in read) {
      if (form.test(key)) continue;
      report(`${place}.${key}`);
      delete read[key];
    }
    return read;
  };
}

function orNull<T>(check: Check<T>): Check<T | null> {
  return (value = null, report, place) => (value === null ? null : check(value, report, place));
}

const name: Check<string> = (value = "") => (typeof value === "string" ? cutName(value) : undefined);

/** Reads a value, and also answers whether everything in it could be read. */
function readAll<T>(
  check: Check<T>,
  ...[value, report, place]: Parameters<Check<T>>
): [T | undefined, boolean] {
  let isWhole = true;
  const read = check(
    value,
    (each) => {
      isWhole = false;
      report(each);
    },
    place,
  );
  return [read, isWhole];
}

/** Reads all versions or none: without the last one, an older version would count as the newest. */
const versions: Check<readonly number[]> = (value, _report, place) => {
  const [read, isWhole] = readAll(listOf(wholeAmount(0)), value, () => {}, place);
  return isWhole ? read : undefined;
};

/** Records of older builds call the versions of a note `marks`. */
function withVersions(entry: unknown): unknown {
  if (!isRecord(entry) || entry.marks === undefined) return entry;
  const { marks: versions, ...others } = entry;
  return { versions, ...others };
}

/** When a part of the entry can't be read, its note loses its versions and time, so that it never replaces a note on
 * another device. */
const savedVerse: Check<SavedVerse> = (value, report, place) => {
  const known = fields(
    { topics: [] as string[], at: 0, note: "", noted: 0, versions: [] as readonly number[] },
    { topics: listOf(like("")), at: amount(0), noted: amount(0), versions },
  );
  const [read, isWhole] = readAll(known, withVersions(value), report, place);
  if (!read) return undefined;
  const { note, noted, versions: all, ...rest } = read;
  return {
    ...rest,
    ...(note && { note }),
    ...(isWhole && noted && { noted }),
    ...(isWhole && all.length > 0 && { versions: all }),
  };
};

const topics: Check<Topic[]> = (value = DEFAULT_TOPICS, report, place) =>
  listOf(fields<Topic>({ id: "", name: "", emoji: "🔖" }))(value, report, place);

const FRESH: ReaderState = {
  read: {},
  days: {},
  saved: {},
  gone: {},
  hl: {},
  topics: [...DEFAULT_TOPICS],
  last: null,
  plan: null,
  goal: 0,
  font: 19,
  theme: "dark",
  xp: 0,
  week: { id: "", ch: 0 },
  name: "",
  avatar: "",
  named: 0,
  intro: false,
  owner: "",
  rev: -1,
  unsent: false,
  moved: false,
};

const state = fields(FRESH, {
  read: keyed(CHAPTER_KEY, wholeAmount(0)),
  days: keyed(DAY_KEY, wholeAmount(0)),
  saved: keyed(VERSE_KEY, savedVerse),
  gone: keyed(VERSE_KEY, versions),
  hl: keyed(VERSE_KEY, oneOf<string>(HIGHLIGHT_COLORS)),
  topics,
  last: orNull(
    fields<VerseRef>({ b: 0, c: 1, v: 1 }, { b: wholeAmount(0), c: wholeAmount(1, 1), v: wholeAmount(1, 1) }),
  ),
  plan: orNull(fields({ id: "", start: 0 }, { start: wholeAmount(0) })),
  goal: wholeAmount(0, 0, LARGEST_GOAL),
  font: wholeAmount(19, SMALLEST_FONT, LARGEST_FONT),
  theme: oneOf(["dark", "light"]),
  xp: wholeAmount(0),
  week: fields({ id: "", ch: 0 }, { ch: wholeAmount(0) }),
  name,
  avatar: oneOf<string>(["", ...AVATAR_EMOJI]),
  named: wholeAmount(0),
  rev: wholeAmount(-1, -1),
});

/** What couldn't be read here may still be in the cloud. So the revision becomes -1, and the cloud's copy is read
 * again before anything is written to it. */
export const readerState: Check<ReaderState> = (value, report, place) => {
  const [read, isWhole] = readAll(state, value, report, place);
  return read && !isWhole ? { ...read, rev: -1 } : read;
};

export function freshState(kept: Partial<ReaderState> = {}): ReaderState {
  return { ...structuredClone(FRESH), ...kept };
}
