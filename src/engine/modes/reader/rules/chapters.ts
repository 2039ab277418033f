// The chapters that a text has. A text may lack some, so plans, medals and the way to the next chapter go by these.
import type { ScriptureText } from "./verses";

/** Book from 0, chapter from 1. */
export type Chapter = readonly [b: number, c: number];

/** The chapters of a range of books, in their order. */
export function chaptersIn(text: ScriptureText, firstBook = 0, lastBook = text.length - 1): Chapter[] {
  const chapters: Chapter[] = [];
  for (let b = firstBook; b <= lastBook; b++) {
    text[b]?.forEach((verses, i) => {
      if (verses.length > 0) chapters.push([b, i + 1]);
    });
  }
  return chapters;
}

export function isBefore([b, c]: Chapter, other: Chapter): boolean {
  return b < other[0] || (b === other[0] && c < other[1]);
}

/** Undefined after the text's last chapter. */
export function chapterAfter(text: ScriptureText, chapter: Chapter): Chapter | undefined {
  return chaptersIn(text, chapter[0]).find((each) => isBefore(chapter, each));
}
