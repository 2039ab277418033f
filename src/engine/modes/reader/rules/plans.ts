// Reading plans: the chapters of a range of books, spread evenly over a number of days.
import type { Library } from "./library";

export interface ReadingPlan {
  readonly id: string;
  /** A source text. */
  readonly name: string;
  readonly days: number;
  /** First and last book. */
  readonly books: readonly [number, number];
}

export const READING_PLANS: readonly ReadingPlan[] = [
  { id: "gospels", name: "Evangelhos em 30 dias", days: 30, books: [39, 42] },
  { id: "wisdom", name: "Salmos e Provérbios em 60 dias", days: 60, books: [18, 19] },
  { id: "nt", name: "Novo Testamento em 90 dias", days: 90, books: [39, 65] },
  { id: "year", name: "Bíblia em 1 ano", days: 365, books: [0, 65] },
];

export type Chapter = readonly [b: number, c: number];

export function planChapters({ books: [first, last] }: ReadingPlan, library: Library): Chapter[] {
  const chapters: Chapter[] = [];
  for (let b = first; b <= last; b++) {
    for (let c = 1; c <= library.chapters(b); c++) chapters.push([b, c]);
  }
  return chapters;
}

/** What is left after the last day stays that day's share. */
export function clampPlanDay(plan: ReadingPlan, day: number): number {
  return Math.min(plan.days - 1, Math.max(0, day));
}

/** The share of one day, counted from 0. */
export function planDay(plan: ReadingPlan, day: number, library: Library): Chapter[] {
  const chapters = planChapters(plan, library);
  const d = clampPlanDay(plan, day);
  const upTo = (days: number) => Math.floor((days * chapters.length) / plan.days);
  return chapters.slice(upTo(d), upTo(d + 1));
}
