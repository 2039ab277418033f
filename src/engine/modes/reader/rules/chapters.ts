// Which chapters a text has. A sample lacks most of them, so plans, medals and the button for the next chapter go by
// this list.
import type { ScriptureText } from "./verses";

/** The book counts from 0, the chapter from 1. */
export type Chapter = readonly [b: number, c: number];

/** The chapters of all books from the first to the last given. */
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

/** The next chapter that the text has. Undefined after the last one. */
export function nextChapter(text: ScriptureText, chapter: Chapter): Chapter | undefined {
  return chaptersIn(text, chapter[0]).find((each) => isBefore(chapter, each));
}
