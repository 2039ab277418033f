// Tells where the story goes on: from a chapter to its game, to the choice of an ending, to the next chapter, or to
// the end.
import { type ComicChapter, type ComicMeta, LAST_CHAPTER } from "./book";

export type Sequel =
  | { readonly to: "home" }
  | { readonly to: "game"; readonly id: string }
  | { readonly to: "choice" }
  | { readonly to: "end" }
  | { readonly to: "read"; readonly page: number };

/** Gives the index of the chapter with this page. If there is none, it is the first one. */
export function chapterOf(chapters: readonly ComicChapter[], page: number): number {
  return Math.max(
    0,
    chapters.findIndex(({ pages }) => pages.includes(page)),
  );
}

export const firstPage = ({ pages }: ComicChapter): number => pages[0];
export const lastPage = ({ pages }: ComicChapter): number => pages.at(-1)!;

/** Gives what follows the chapter with this index. `gameDone` is true when its game was already played or left. */
export function afterChapter({ chapters, games }: ComicMeta, index: number, gameDone: boolean): Sequel {
  const chapter = chapters[index];
  const next = chapters[index + 1];
  if (!chapter) return { to: "home" };
  if (!gameDone && Object.hasOwn(games, chapter.game)) return { to: "game", id: chapter.game };
  if (chapter.choice) return { to: "choice" };
  if (chapter.id === LAST_CHAPTER) return { to: "end" };
  if (!next || next.id === LAST_CHAPTER) return { to: "choice" };
  return { to: "read", page: firstPage(next) };
}

/** Gives where the book's own ending begins: with the last chapter, or with the end card if there is no such
 * chapter. */
export function bookEnding({ chapters }: ComicMeta): Sequel {
  const closing = chapters.find(({ id }) => id === LAST_CHAPTER);
  return closing ? { to: "read", page: firstPage(closing) } : { to: "end" };
}
