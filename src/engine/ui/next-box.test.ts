import { expect, test } from "vitest";
import { type Box, nextBox, type Way } from "./next-box";

type Place = readonly [left: number, top: number, width: number, height: number];

/** As browsers laid them out. */
const CARDS: Readonly<Record<string, Readonly<Record<string, Place>>>> = {
  "all games, 1280 x 800": {
    chess: [330, 231, 305, 119],
    checkers: [645, 231, 305, 119],
    ludo: [330, 360, 305, 119],
    puzzles: [645, 360, 305, 119],
    journey: [330, 489, 620, 102],
    achievements: [330, 606, 305, 60],
    menu: [645, 606, 305, 60],
  },
  "a new hero, 1280 x 800": {
    knight: [273, 360, 140, 149],
    archer: [421, 360, 140, 149],
    wizard: [570, 360, 140, 149],
    gravedigger: [719, 360, 140, 149],
    guardian: [868, 360, 140, 149],
    main: [379, 699, 390, 77],
    menu: [782, 699, 119, 77],
  },
  "a game of chess, 844 x 390": {
    people: [208, 94, 137, 44],
    computer: [348, 94, 137, 44],
    easy: [208, 142, 90, 44],
    medium: [301, 142, 90, 44],
    hard: [395, 142, 90, 44],
    white: [208, 191, 90, 48],
    black: [301, 191, 90, 48],
    random: [395, 191, 90, 48],
    "no clock": [208, 291, 52, 44],
    "1 min": [263, 291, 34, 44],
    "3 min": [301, 291, 34, 44],
    "5 min": [338, 291, 34, 44],
    "10 min": [376, 291, 34, 44],
    "15 min": [414, 291, 34, 44],
    "30 min": [451, 291, 34, 44],
    main: [502, 114, 205, 45],
    ranking: [502, 168, 205, 44],
    games: [502, 220, 205, 44],
    menu: [502, 272, 205, 44],
  },
};

/** Presses one after the other, as on a card that keeps the column while they go up and down. */
function walk(card: string, start: string, ...ways: readonly Way[]): string[] {
  const boxes = new Map<string, Box>(
    Object.entries(CARDS[card]).map(([name, [left, top, width, height]]) => [
      name,
      { left, top, right: left + width, bottom: top + height },
    ]),
  );
  const [left, , width] = CARDS[card][start];
  let at = start;
  return ways.map((way) => {
    const next = nextBox(boxes.get(at)!, [...boxes.values()], way, left + width / 2, boxes.get("main"));
    at = [...boxes].find(([, box]) => box === next)?.[0] ?? at;
    return at;
  });
}

test.each(Object.keys(CARDS))("%s: every button is reached from every other", (card) => {
  const names = Object.keys(CARDS[card]);
  for (const start of names) {
    const reached = new Set([start]);
    for (const name of reached)
      for (const way of ["up", "down", "left", "right"] as const) reached.add(walk(card, name, way)[0]);
    expect([...reached].sort(), `from ${start}`).toEqual([...names].sort());
  }
});

test("down skips no row and leads to its main button, and up leads back", () => {
  const there = ["down", "down", "up", "up"] as const;
  expect(walk("all games, 1280 x 800", "puzzles", ...there)).toEqual([
    "journey",
    "menu",
    "journey",
    "puzzles",
  ]);
  expect(walk("a new hero, 1280 x 800", "guardian", "down", "up")).toEqual(["main", "guardian"]);
  expect(walk("a game of chess, 844 x 390", "black", "down", "up")).toEqual(["5 min", "black"]);
});
