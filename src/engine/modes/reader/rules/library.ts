// The lists of books and topics, and how verses are picked for the feed.
import { fields, like, listOf, tableOf } from "../../../core/checks";
import { cleanVerse, hash32, refKey, type ScriptureText, type VerseRef, versesOf } from "./verses";

interface Book {
  /** Names by language. "pt" is used where a language has none. */
  readonly names: Readonly<Record<string, string>>;
  /** The number of verses in each chapter. */
  readonly verses: readonly number[];
  /** For each chapter, the verses that continue the sentence of the verse before them. */
  readonly cont: readonly (readonly number[])[];
}

interface BibleTopic {
  readonly id: string;
  /** The Portuguese name, which is the key of its translations. */
  readonly name: string;
  readonly emoji: string;
  readonly refs: readonly (readonly number[])[];
}

export const bookList = fields<{ books: Book[] }>(
  { books: [] },
  {
    books: listOf(
      fields<Book>(
        { names: {}, verses: [], cont: [] },
        { names: tableOf(like("")), verses: listOf(like(0)), cont: listOf(listOf(like(0))) },
      ),
    ),
  },
);

export const topicList = fields<{ topics: BibleTopic[] }>(
  { topics: [] },
  {
    topics: listOf(
      fields<BibleTopic>({ id: "", name: "", emoji: "", refs: [] }, { refs: listOf(listOf(like(0))) }),
    ),
  },
);

export const FIRST_NEW_TESTAMENT = 39;

/** The feed picks from Psalms, Proverbs, Ecclesiastes, Isaiah, Lamentations, the Gospels and most of the letters. */
const FEED_BOOKS = [
  18, 19, 20, 22, 24, 39, 40, 41, 42, 44, 45, 46, 47, 48, 49, 50, 51, 53, 54, 57, 58, 59, 61,
] as const;
const TOPIC_SHARE = 0.45;
const TRIES = 40;
const SHORTEST = 40;
const LONGEST = 220;
const FALLBACK_DAYS = 9999;
/** A verse that begins with "and" continues something that the card doesn't show. */
const BEGINS_LATE = /^(e|and|y|et|und) /i;
const ENDS = /[.!?”»]$/;
/** A card shows at most this number of verses before the one that was picked. */
const LONGEST_SENTENCE = 2;

const FIRST_VERSE: VerseRef = { b: 42, c: 3, v: 16 };

export class Library {
  /** The verses of all topics, each of them once. */
  readonly topicVerses: readonly VerseRef[];
  readonly totalChapters: number;

  constructor(
    readonly books: readonly Book[],
    readonly topics: readonly BibleTopic[],
  ) {
    const verses = new Map<string, VerseRef>();
    for (const ref of topics.flatMap(topicRefs)) {
      if (!verses.has(refKey(ref))) verses.set(refKey(ref), ref);
    }
    this.topicVerses = [...verses.values()];
    this.totalChapters = books.reduce((sum, book) => sum + book.verses.length, 0);
  }

  chapters(b: number): number {
    return this.books[b]?.verses.length ?? 0;
  }

  bookName(b: number, lang: string): string {
    const names = this.books[b]?.names;
    return names?.[lang] || names?.pt || "";
  }

  /** For example "John 3:16–18". */
  refLabel({ b, c, v }: VerseRef, lang: string, endVerse = 0): string {
    const end = endVerse && endVerse !== v ? `–${endVerse}` : "";
    return `${this.bookName(b, lang)} ${c}:${v}${end}`;
  }

  topicOfVerse({ b, c, v }: VerseRef): BibleTopic | undefined {
    return this.topics.find(({ refs }) => refs.some((ref) => ref[0] === b && ref[1] === c && ref[2] === v));
  }

  continuesSentence({ b, c, v }: VerseRef): boolean {
    return this.books[b]?.cont[c - 1]?.includes(v) ?? false;
  }

  /** The first verse that a card shows, so that it begins with the beginning of a sentence. */
  sentenceStart(ref: VerseRef): number {
    let { v } = ref;
    while (v > 1 && ref.v - v < LONGEST_SENTENCE && this.continuesSentence({ ...ref, v })) v--;
    return v;
  }

  verseOfDay(day: number): VerseRef {
    const { topicVerses } = this;
    return topicVerses[hash32(day) % topicVerses.length] ?? FIRST_VERSE;
  }

  /** Picks a verse that can be understood alone. `random` gives numbers from 0 up to 1. */
  randomFeedVerse(text: ScriptureText, random: () => number): VerseRef {
    const below = (count: number) => Math.floor(random() * count);
    const { topicVerses } = this;
    if (topicVerses.length > 0 && random() < TOPIC_SHARE) return topicVerses[below(topicVerses.length)];
    for (let i = 0; i < TRIES; i++) {
      const b = FEED_BOOKS[below(FEED_BOOKS.length)];
      const c = below(text[b]?.length ?? 0) + 1;
      const v = below(versesOf(text, b, c).length) + 1;
      const ref = { b, c, v };
      if (this.standsAlone(ref, cleanVerse(versesOf(text, b, c)[v - 1] ?? ""))) return ref;
    }
    return this.verseOfDay(below(FALLBACK_DAYS));
  }

  private standsAlone(ref: VerseRef, verse: string): boolean {
    return (
      verse.length >= SHORTEST &&
      verse.length <= LONGEST &&
      !this.continuesSentence(ref) &&
      !BEGINS_LATE.test(verse) &&
      ENDS.test(verse)
    );
  }
}

export function topicRefs({ refs }: BibleTopic): VerseRef[] {
  return refs.map(([b = 0, c = 1, v = 1]) => ({ b, c, v }));
}
