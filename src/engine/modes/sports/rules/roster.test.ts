import { expect, test, vi } from "vitest";
import sportsJson from "../../../../../games/playground/design/sports.json";
import { SPORT_IDS, SPORTS_CATALOGUE } from "./catalogue";
import { readRoster } from "./roster";

const anySheet = () => true;

test("every locked athlete is a rival somewhere, every rival exists, and later rivals are never weaker", () => {
  const warn = vi.fn();
  const { chars, cups } = readRoster(sportsJson, anySheet, warn);
  expect(warn).not.toHaveBeenCalled();
  const met = new Set(SPORT_IDS.flatMap((sport) => cups[sport].rivals.flatMap((rival) => rival.chars)));
  expect(chars.filter(({ id, start }) => met.has(id) === start)).toEqual([]);
  for (const sport of SPORT_IDS) {
    const { rivals } = cups[sport];
    expect(rivals.map(({ chars: team }) => team.length)).toEqual(
      rivals.map(() => SPORTS_CATALOGUE[sport].cupSize),
    );
    const levels = rivals.map(({ level }) => level);
    expect(levels).toEqual(levels.toSorted((a, b) => a - b));
  }
});

test("a wrong entry is reported and replaced, and the rest stays", () => {
  const places: string[] = [];
  const data = {
    chars: [
      { id: "a", name: "A", sheet: "a", speed: 5, start: true },
      { id: "b", name: "B", sheet: "nobody" },
      "no athlete",
    ],
    cups: {
      tennis: { name: "T", desc: "", rivals: [{ name: "R", chars: ["a", "ghost"], level: 7 }] },
    },
  };
  const { chars, cups } = readRoster(
    data,
    (sheet) => sheet !== "nobody",
    (place) => places.push(place),
  );
  expect(chars.map(({ sheet, speed, jump }) => [sheet, speed, jump])).toEqual([
    ["a", 5, 3],
    ["rato", 3, 3],
  ]);
  expect(cups.tennis.rivals[0]).toMatchObject({ chars: ["a"], level: 0.5 });
  expect(cups.soccer).toEqual({ name: "Copa", desc: "", rivals: [] });
  const named = [
    "chars[1].sheet",
    "chars[2]",
    "cups.tennis.rivals[0].chars[1]",
    "cups.tennis.rivals[0].level",
  ];
  expect(places).toEqual(expect.arrayContaining([...named, "cups.soccer"]));
});

test("without data one athlete can play, and every cup is empty", () => {
  const warn = vi.fn();
  const { chars, cups } = readRoster(undefined, anySheet, warn);
  expect(warn).not.toHaveBeenCalled();
  expect(chars.map(({ id, start }) => [id, start])).toEqual([["rato", true]]);
  expect(Object.values(cups).every(({ rivals }) => rivals.length === 0)).toBe(true);
});
