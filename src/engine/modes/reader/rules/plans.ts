// Reading plans: the chapters of a range of books, spread evenly over a number of days.
import { type Chapter, chaptersIn } from "./chapters";
import type { ScriptureText } from "./verses";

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

export function planChapters({ books: [first, last] }: ReadingPlan, text: ScriptureText): Chapter[] {
  return chaptersIn(text, first, last);
}

/** What is left after the last day stays that day's share. */
export function clampPlanDay(plan: ReadingPlan, day: number): number {
  return Math.min(plan.days - 1, Math.max(0, day));
}

/** The chapters of one day, counted from 0. Where a text has fewer chapters than the plan has days, each chapter stays
 * for several days, so that no day is empty. */
export function planDay(plan: ReadingPlan, day: number, text: ScriptureText): Chapter[] {
  const chapters = planChapters(plan, text);
  const d = clampPlanDay(plan, day);
  const upTo = (days: number) => Math.floor((days * chapters.length) / plan.days);
  return chapters.slice(upTo(d), Math.max(upTo(d + 1), upTo(d) + 1));
}
