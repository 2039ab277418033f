// Everything that the reader remembers about one person: the record, and how it is read from storage or the cloud.
import { amount, type Check, fields, like, listOf, oneOf, tableOf, wholeAmount } from "../../../core/checks";
import type { VerseRef } from "./verses";

export interface SavedVerse {
  /** Topic ids in the order in which they were added. */
  readonly topics: readonly string[];
  readonly note?: string;
  /** When the verse was saved, in milliseconds. */
  readonly at: number;
  /** When the note last changed or went. */
  readonly noted?: number;
  /** One for each change of the note, the newest last: whoever lacks the last one hasn't seen this text. */
  readonly marks?: readonly number[];
}

export interface Topic {
  readonly id: string;
  readonly name: string;
  readonly emoji: string;
}

export interface ReaderState {
  /** Chapter key to the day on which it was marked. */
  read: Record<string, number>;
  /** Day to the number of chapters marked on it. */
  days: Record<string, number>;
  /** By verse key. */
  saved: Record<string, SavedVerse>;
  /** The marks of notes that went together with their entry, by verse key. */
  gone: Record<string, readonly number[]>;
  /** Verse key to colour. */
  hl: Record<string, string>;
  topics: Topic[];
  last: VerseRef | null;
  plan: { id: string; start: number } | null;
  /** Chapters a day; 0 until something is stored. */
  goal: number;
  font: number;
  theme: "dark" | "light";
  xp: number;
  /** Chapters marked in an ISO week. */
  week: { id: string; ch: number };
  name: string;
  /** Empty until something is stored. */
  avatar: string;
  /** When the person last changed name or avatar; 0 for never. */
  named: number;
  intro: boolean;
  /** The account that this belongs to; a guest has none. */
  owner: string;
  /** The revision of the cloud's copy that is part of this; -1 before one was read. */
  rev: number;
  /** Something in it hasn't reached the cloud. */
  unsent: boolean;
}

export const FAVOURITES = "fav";
export const LONGEST_NAME = 24;
export const [SMALLEST_FONT, LARGEST_FONT] = [14, 30] as const;
export const LARGEST_GOAL = 20;

export const HIGHLIGHT_COLORS = ["#ffe066", "#8ce99a", "#74c0fc", "#f783ac"] as const;

export const AVATAR_EMOJI = ["🐑", "🦁", "🕊️", "🐟", "🦉", "🌻", "⭐", "🔥", "🌊", "⛰️", "🐻", "🦊"] as const;

const DEFAULT_TOPICS: readonly Topic[] = [
  { id: FAVOURITES, name: "Favoritos", emoji: "💛" },
  { id: "ansiedade", name: "Ansiedade", emoji: "🌿" },
  { id: "coragem", name: "Coragem", emoji: "🦁" },
  { id: "gratidao", name: "Gratidão", emoji: "🌻" },
];

/** Never half a sign at the end. */
export function cutName(text: string): string {
  return text.slice(0, LONGEST_NAME).replace(/[\ud800-\udbff]$/, "");
}

const CHAPTER_KEY = /^\d+:\d+$/;
const VERSE_KEY = /^\d+:\d+:\d+$/;
const DAY_KEY = /^\d+$/;

/** A table whose names have this form. */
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

/** Reads with a check and tells whether nothing had to be left out. */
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

/** All of them or none: a list with a gap would name the wrong one as the last. */
const marks: Check<readonly number[]> = (value, _report, place) => {
  const [read, isWhole] = readAll(listOf(wholeAmount(0)), value, () => {}, place);
  return isWhole ? read : undefined;
};

/** Where something of it can't be read, its note replaces no other. */
const savedVerse: Check<SavedVerse> = (value, report, place) => {
  const known = fields(
    { topics: [] as string[], at: 0, note: "", noted: 0, marks: [] as readonly number[] },
    { topics: listOf(like("")), at: amount(0), noted: amount(0), marks },
  );
  const [read, isWhole] = readAll(known, value, report, place);
  if (!read) return undefined;
  const { note, noted, marks: all, ...rest } = read;
  return {
    ...rest,
    ...(note && { note }),
    ...(isWhole && noted && { noted }),
    ...(isWhole && all.length > 0 && { marks: all }),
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
};

const state = fields(FRESH, {
  read: keyed(CHAPTER_KEY, wholeAmount(0)),
  days: keyed(DAY_KEY, wholeAmount(0)),
  saved: keyed(VERSE_KEY, savedVerse),
  gone: keyed(VERSE_KEY, marks),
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

/** What had to be left out may still lie in the cloud: then its copy counts as never read, and comes before anything is
 * written over it. */
export const readerState: Check<ReaderState> = (value, report, place) => {
  const [read, isWhole] = readAll(state, value, report, place);
  return read && !isWhole ? { ...read, rev: -1 } : read;
};

export function freshState(kept: Partial<ReaderState> = {}): ReaderState {
  return { ...structuredClone(FRESH), ...kept };
}
