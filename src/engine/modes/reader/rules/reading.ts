// Which chapters are marked as read, on which days, and how many days in a row the person has read.
import type { Chapter } from "./chapters";
import type { ReaderState } from "./state";
import { chapterKey } from "./verses";

export const XP_A_CHAPTER = 10;

/** The day on which something is changed. */
export interface Today {
  readonly day: number;
  /** The ISO week of this day. */
  readonly week: string;
}

/** The count of the current week, which begins at 0. */
export function weekNow({ week }: Readonly<ReaderState>, id: string): { id: string; ch: number } {
  return week.id === id ? week : { id, ch: 0 };
}

/** Answers false when the chapter was marked already. */
export function markRead(state: ReaderState, b: number, c: number, { day, week }: Today): boolean {
  const key = chapterKey(b, c);
  if (Object.hasOwn(state.read, key)) return false;
  state.read[key] = day;
  state.days[day] = (state.days[day] ?? 0) + 1;
  const { id, ch } = weekNow(state, week);
  state.week = { id, ch: ch + 1 };
  state.xp += XP_A_CHAPTER;
  return true;
}

/** Lowers the count of this week only for a chapter that was marked today: of older ones nobody knows the week. */
export function unmarkRead(state: ReaderState, b: number, c: number, { day, week }: Today): void {
  const key = chapterKey(b, c);
  const marked = state.read[key];
  if (marked === undefined) return;
  delete state.read[key];
  state.days[marked] = Math.max(0, (state.days[marked] ?? 0) - 1);
  const { id, ch } = weekNow(state, week);
  state.week = { id, ch: marked === day ? Math.max(0, ch - 1) : ch };
  state.xp = Math.max(0, state.xp - XP_A_CHAPTER);
}

export function isRead({ read }: Readonly<ReaderState>, [b, c]: Chapter): boolean {
  return Object.hasOwn(read, chapterKey(b, c));
}

/** True when all these chapters are read, and false for an empty list. */
export function areRead(state: Readonly<ReaderState>, chapters: readonly Chapter[]): boolean {
  return chapters.length > 0 && chapters.every((chapter) => isRead(state, chapter));
}

export function readInBook({ read }: Readonly<ReaderState>, b: number): number {
  let count = 0;
  for (const key in read) if (key.startsWith(`${b}:`)) count++;
  return count;
}

export function isBookRead(state: Readonly<ReaderState>, b: number, chapters: number): boolean {
  return chapters > 0 && readInBook(state, b) === chapters;
}

/** How many days in a row the person has read, up to today. If she hasn't read today, the row up to yesterday still
 * counts. If the clock was set back by a day, as it is for somebody who flies west, the row may even end tomorrow. */
export function streak({ days }: Readonly<ReaderState>, today: number): number {
  const rowUpTo = (last: number) => {
    let day = last;
    while (days[day]) day--;
    return last - day;
  };
  return Math.max(rowUpTo(today - 1), rowUpTo(today), rowUpTo(today + 1));
}

export function bestStreak({ days }: Readonly<ReaderState>): number {
  let best = 0;
  let length = 0;
  let before = Number.NaN;
  // JavaScript gives the days in ascending order, since their names are whole numbers.
  for (const key in days) {
    if (!days[key]) continue;
    length = Number(key) === before + 1 ? length + 1 : 1;
    before = Number(key);
    best = Math.max(best, length);
  }
  return best;
}
