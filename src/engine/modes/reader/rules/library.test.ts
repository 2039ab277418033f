import { readFileSync } from "node:fs";
import { expect, test } from "vitest";
import { readWith } from "../../../core/checks";
import { makeRng } from "../../../core/random";
import { unpackText } from "../scripture";
import { chaptersIn, nextChapter } from "./chapters";
import { bookList, Library, topicList, topicRefs } from "./library";
import { medals } from "./medals";
import { planDay, READING_PLANS } from "./plans";
import { markRead } from "./reading";
import { freshState } from "./state";
import { cleanVerse, hash32, parseRefKey, refKey, type ScriptureText, verseText } from "./verses";

const file = (name: string) => readFileSync(`games/playground/assets/reader/${name}`);
const fail = (place: string) => expect.unreachable(place);
const { books } = readWith(bookList, JSON.parse(file("books.json").toString()), fail);
const { topics } = readWith(topicList, JSON.parse(file("topics.json").toString()), fail);
const library = new Library(books, topics);
/** A text that has every chapter. */
const whole: ScriptureText = books.map(({ verses }) => verses.map((count) => Array<string>(count).fill("x")));

/** How many chapters and verses these books have together. */
const sum = (from: number, to: number) => {
  const verses = books.slice(from, to).flatMap((book) => book.verses);
  return [verses.length, verses.reduce((all, count) => all + count, 0)];
};

test("the book list has the classic division", () => {
  expect([books.length, ...sum(0, 66)]).toEqual([66, 1189, 31102]);
  expect([sum(0, 39), sum(39, 66)]).toEqual([
    [929, 23145],
    [260, 7957],
  ]);
  expect(library.totalChapters).toBe(1189);
});

test.each(["pt", "en"])("the %s text has every verse of the topics", async (lang) => {
  const text = await unpackText(file(`${lang}.bin`).toString("base64"));
  const missing = topics.flatMap(topicRefs).filter((ref) => verseText(text, ref) === "");
  expect(missing).toEqual([]);
});

test("whoever reads a chapter a day wins every medal, even with a text of few chapters", async () => {
  const text = await unpackText(file("pt.bin").toString("base64"));
  const state = freshState();
  const won = () => medals(state, library, text).flatMap(([medal, isWon]) => (isWon ? medal : []));
  expect(won()).toEqual([]);
  chaptersIn(text).forEach(([b, c], day) => void markRead(state, b, c, { day, week: "" }));
  expect(won()).toEqual(medals(state, library, text).map(([medal]) => medal));
});

test("a damaged text is refused", async () => {
  await expect(unpackText(btoa("no gzip"))).rejects.toThrow();
});

test.each(READING_PLANS)("the plan $id contains each chapter once, in equal parts", (plan) => {
  const days = Array.from({ length: plan.days }, (_, day) => planDay(plan, day, whole));
  const [chapters] = sum(plan.books[0], plan.books[1] + 1);
  expect(new Set(days.flat().map(String)).size).toBe(chapters);
  expect(days.flat()).toHaveLength(chapters);
  const sizes = days.map((day) => day.length);
  expect(Math.max(...sizes) - Math.min(...sizes)).toBeLessThanOrEqual(1);
  expect(planDay(plan, plan.days + 10, whole)).toEqual(days.at(-1));
});

test("in a text with few chapters each day of a plan has one, and the way leads to the next chapter that exists", () => {
  const text: ScriptureText = [[["a"], [], ["b"]], [], [[], ["c"]]];
  const plan = { id: "x", name: "", days: 6, books: [0, 2] } as const;
  const days = Array.from({ length: plan.days }, (_, day) => planDay(plan, day, text).join());
  expect(days).toEqual(["0,1", "0,1", "0,3", "0,3", "2,2", "2,2"]);
  expect([nextChapter(text, [0, 1]), nextChapter(text, [0, 3]), nextChapter(text, [1, 5])]).toEqual([
    [0, 3],
    [2, 2],
    [2, 2],
  ]);
  expect(nextChapter(text, [2, 2])).toBeUndefined();
});

test("hashes are those of the published method", () => {
  expect([hash32(0), hash32(1)]).toEqual([0x92ca2f0e, 0x36deb503]);
});

test("references are written and read correctly", () => {
  expect(library.refLabel({ b: 42, c: 3, v: 16 }, "en", 18)).toBe("John 3:16–18");
  expect(library.refLabel({ b: 42, c: 3, v: 16 }, "ja", 16)).toBe("João 3:16");
  expect(library.bookName(99, "en")).toBe("");
  expect(["5:2", "5:2:0", "5:2:7"].map((key) => refKey(parseRefKey(key)))).toEqual([
    "5:2:1",
    "5:2:1",
    "5:2:7",
  ]);
});

const small = new Library([{ names: {}, verses: [9], cont: [[5, 6, 7]] }], []);

test("a passage begins at most two verses before its verse", () => {
  const start = (v: number) => small.sentenceStart({ b: 0, c: 1, v });
  expect([start(7), start(6), start(5), start(4)]).toEqual([5, 4, 4, 4]);
});

/** A text whose only verse stands in the first psalm, a book from which the feed picks. */
const psalm = (verse: string): ScriptureText => {
  const text: string[][][] = Array.from({ length: 66 }, () => [[]]);
  text[18] = [[verse]];
  return text;
};
const isPicked = (verse: string) => {
  const random = makeRng(7);
  const picks = Array.from({ length: 20 }, () => small.randomFeedVerse(psalm(verse), random));
  return picks.some(({ b }) => b === 18);
};

test.each([
  ["of 40 signs", `${"a".repeat(39)}.`, true],
  ["of 39 signs", `${"a".repeat(38)}.`, false],
  ["of 220 signs", `${"a".repeat(219)}.`, true],
  ["of 221 signs", `${"a".repeat(220)}.`, false],
  ["that answers another", `AND ${"a".repeat(50)}.`, false],
  ["that begins with a name", `Andrew ${"a".repeat(50)}.`, true],
  ["that doesn't end", `${"a".repeat(50)},`, false],
])("a verse %s is shown in the feed or not", (_, verse, expected) => expect(isPicked(verse)).toBe(expected));

test("a text without long verses still has a verse for each day", () => {
  expect(library.topicVerses).toContainEqual(library.randomFeedVerse([], makeRng(3)));
  expect(small.randomFeedVerse([], makeRng(3))).toEqual({ b: 42, c: 3, v: 16 });
});

test("supplied words lose their braces, and spaces run together", () => {
  expect(cleanVerse(" God {is}  love. ")).toBe("God is love.");
});
