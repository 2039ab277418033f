import { expect, test } from "vitest";
import { localDay } from "../rules/days";
import { dayName, monthName, weekdayLetter } from "./dates";

const DAY = localDay(new Date(2026, 11, 23));

test.each([
  ["pt", "quarta-feira, 23 de dez.", "dezembro de 2026", "STQQSSD"],
  ["en", "Wednesday, Dec 23", "December 2026", "MTWTFSS"],
  ["es", "miércoles, 23 dic", "diciembre de 2026", "LMXJVSD"],
  ["fr", "mercredi 23 déc.", "décembre 2026", "LMMJVSD"],
  ["zh-CN", "12月23日星期三", "2026年12月", "一二三四五六日"],
])("a day in %s", (locale, name, month, week) => {
  const letters = Array.from({ length: 7 }, (_, i) => weekdayLetter(DAY - 2 + i, locale)).join("");
  expect([dayName(DAY, locale), monthName(DAY, locale), letters]).toEqual([name, month, week]);
});
