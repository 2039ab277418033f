// Reading plans. Each spreads the chapters of some books evenly over a number of days.
import { type Chapter, chaptersIn } from "./chapters";
import type { ScriptureText } from "./verses";

export interface ReadingPlan {
  readonly id: string;
  /** The Portuguese name, which is the key of its translations. */
  readonly name: string;
  readonly days: number;
  /** The first and the last book. */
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

/** When the plan's time is over, its last day stays. */
export function clampPlanDay(plan: ReadingPlan, day: number): number {
  return Math.min(plan.days - 1, Math.max(0, day));
}

/** The chapters for one day of the plan; the first day is 0. If the text has fewer chapters than the plan has days,
 * each chapter stays for several days, so that no day is empty. */
export function planDay(plan: ReadingPlan, day: number, text: ScriptureText): Chapter[] {
  const chapters = planChapters(plan, text);
  const d = clampPlanDay(plan, day);
  const upTo = (days: number) => Math.floor((days * chapters.length) / plan.days);
  return chapters.slice(upTo(d), Math.max(upTo(d + 1), upTo(d) + 1));
}
