// Names of days and months in the language of the interface.
import { localDayDate } from "../rules/days";

/** For example "Wednesday, Dec 23". */
export function dayName(day: number, locale: string): string {
  const form = new Intl.DateTimeFormat(locale, { weekday: "long", day: "numeric", month: "short" });
  return form.format(localDayDate(day));
}

/** For example "December 2026". */
export function monthName(day: number, locale: string): string {
  return new Intl.DateTimeFormat(locale, { month: "long", year: "numeric" }).format(localDayDate(day));
}

/** For example "W" for Wednesday. */
export function weekdayLetter(day: number, locale: string): string {
  return new Intl.DateTimeFormat(locale, { weekday: "narrow" }).format(localDayDate(day));
}
