// The reader's progress in the book.
import { amount, type Check, fields, listOf, oneOf, tableOf } from "../../../core/checks";

export type Ending = "book" | "alt";
export type ReadingMode = "panel" | "page";

export interface ComicSave {
  /** The index of the page that was shown last. */
  page: number;
  /** The highest index of all pages ever shown. Chapters, games and stickers unlock by it. */
  seen: number;
  /** The most stars and the highest score of each game. */
  stars: Record<string, number>;
  best: Record<string, number>;
  /** The endings that the reader has seen, the first one first. */
  endings: Ending[];
  mode: ReadingMode;
  textScale: number;
}

export const COMIC_SAVE_DEFAULTS: ComicSave = {
  page: 0,
  seen: 0,
  stars: {},
  best: {},
  endings: [],
  mode: "panel",
  textScale: 1,
};

const LARGEST_TEXT = 1.3;
const SMALLEST_TEXT = 0.85;
const TEXT_STEP = 0.15;

export function comicSaveCheck(pageCount: number): Check<ComicSave> {
  const pageNumber: Check<number> = (value, report, place) => {
    const page = amount(0, 0, Math.max(0, pageCount - 1))(value, report, place);
    return page === undefined ? undefined : Math.floor(page);
  };
  return fields(COMIC_SAVE_DEFAULTS, {
    page: pageNumber,
    seen: pageNumber,
    stars: tableOf(amount(0, 0, 3)),
    best: tableOf(amount(0)),
    endings: listOf(oneOf(["book", "alt"])),
    mode: oneOf(["panel", "page"]),
    textScale: oneOf([1, SMALLEST_TEXT, 1.15, LARGEST_TEXT]),
  });
}

/** Gives the next size of the letters. The smallest follows the largest. */
export function nextTextScale(scale: number): number {
  return scale >= LARGEST_TEXT ? SMALLEST_TEXT : Math.round((scale + TEXT_STEP) * 100) / 100;
}

export interface GameResult {
  readonly score: number;
  readonly stars: number;
  readonly failed: boolean;
}

/** Whether a result beats the best one. A lost game never does. */
export function isRecord(save: Readonly<ComicSave>, id: string, { score, failed }: GameResult): boolean {
  return !failed && score > (save.best[id] ?? -1);
}

export function withResult(save: ComicSave, id: string, { score, stars, failed }: GameResult): ComicSave {
  if (!failed) save.best[id] = Math.max(save.best[id] ?? 0, score);
  save.stars[id] = Math.max(save.stars[id] ?? 0, stars);
  return save;
}

export function allStars({ stars }: Readonly<ComicSave>): number {
  return Object.values(stars).reduce((sum, count) => sum + count, 0);
}
