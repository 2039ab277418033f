import { expect, test, vi } from "vitest";
import { isoWeekId, localDay, localDayDate, weekdayOf } from "./days";

const day = (text: string) => localDay(new Date(`${text}T12:00`));

test.each([
  ["2005-01-01", "2004-W53"],
  ["2005-12-31", "2005-W52"],
  ["2006-01-02", "2006-W01"],
  ["2007-12-31", "2008-W01"],
  ["2008-12-28", "2008-W52"],
  ["2008-12-29", "2009-W01"],
  ["2010-01-03", "2009-W53"],
  ["2021-01-01", "2020-W53"],
  ["2024-12-30", "2025-W01"],
  ["2027-01-03", "2026-W53"],
  ["2027-01-04", "2027-W01"],
])("%s lies in the week %s", (date, week) => expect(isoWeekId(day(date))).toBe(week));

test("in 400 years, 71 years have 53 weeks", () => {
  const ends = Array.from({ length: 400 }, (_, i) => isoWeekId(localDay(new Date(2000 + i, 11, 28))));
  expect(ends.filter((week) => week.endsWith("-W53"))).toHaveLength(71);
});

test.each(["Europe/Lisbon", "America/Sao_Paulo", "Pacific/Kiritimati", "UTC"])(
  "a day stays the same day through a year in %s",
  (zone) => {
    vi.stubEnv("TZ", zone);
    const days = Array.from({ length: 366 }, (_, i) => new Date(2026, 0, 1 + i));
    for (const date of days) {
      expect(localDayDate(localDay(date)).toDateString()).toBe(date.toDateString());
      expect(localDay(new Date(date.getTime() + 1000))).toBe(localDay(date));
      expect(weekdayOf(localDay(date))).toBe((date.getDay() + 6) % 7);
    }
    vi.unstubAllEnvs();
  },
);
