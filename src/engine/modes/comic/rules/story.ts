// Where the story goes on: from chapter to game, choice, next chapter and end.
import { type ComicChapter, type ComicMeta, LAST_CHAPTER } from "./book";

export type Sequel =
  | { readonly to: "home" }
  | { readonly to: "game"; readonly id: string }
  | { readonly to: "choice" }
  | { readonly to: "end" }
  | { readonly to: "read"; readonly page: number };

/** The first chapter when none holds the page. */
export function chapterOf(chapters: readonly ComicChapter[], page: number): number {
  return Math.max(
    0,
    chapters.findIndex(({ pages }) => pages.includes(page)),
  );
}

export const firstPage = ({ pages }: ComicChapter): number => pages[0];
export const lastPage = ({ pages }: ComicChapter): number => pages.at(-1)!;

/** What follows the chapter with this index; `gameDone` when its game was played or left. */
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

/** The book's own ending: its closing chapter, or at once the end. */
export function bookEnding({ chapters }: ComicMeta): Sequel {
  const closing = chapters.find(({ id }) => id === LAST_CHAPTER);
  return closing ? { to: "read", page: firstPage(closing) } : { to: "end" };
}
