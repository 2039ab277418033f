import { expect, test, vi } from "vitest";
import { Library } from "../rules/library";
import { freshState } from "../rules/state";
import type { Desk } from "./desk";
import { celebrateFinished, finishedSheet, hasFinishedBook } from "./finished";

const JONAH = 1;
const books = [3, 2].map((chapters, b) => ({
  names: { en: ["Obadiah", "Jonah"][b] },
  verses: Array<number>(chapters).fill(1),
  cont: [],
}));
/** Of the first book it has only the second chapter. */
const text = [
  [[], ["a"], []],
  [["b"], ["c"]],
];

function afterReading(...read: string[]): { desk: Desk; told: number } {
  const openSheet = vi.fn();
  const desk = {
    library: new Library(books, []),
    store: { state: freshState({ read: Object.fromEntries(read.map((key) => [key, 1])) }) },
    text,
    lang: "en",
    host: { markDone: () => {} },
    trail: { openSheet },
  } as unknown as Desk;
  celebrateFinished(desk, read.at(-1)!.split(":").map(Number) as [number, number]);
  return { desk, told: openSheet.mock.calls.length };
}

test("the end of a book tells what is left to read, and the last chapter of the text that it was the last", () => {
  const begun = afterReading("1:1");
  const book = afterReading("1:1", "1:2");
  expect([begun.told, book.told]).toEqual([0, 1]);
  expect([begun.desk, book.desk].map(hasFinishedBook)).toEqual([false, true]);
  const sheet = finishedSheet(book.desk, [JONAH, 2]).text;
  expect(sheet).toContain("Jonah");
  expect(sheet).toContain("1 capítulo ");
  // No book ends with it, since the text lacks the others of its book.
  const all = afterReading("1:1", "1:2", "0:2");
  expect(all.told).toBe(1);
  expect(finishedSheet(all.desk, [0, 2]).text).toContain("todos os capítulos");
});
