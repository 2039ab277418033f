// Checks that a book with mistakes stays readable, and that the story goes on in the right order.
import { expect, test } from "vitest";
import { readWith } from "../../../core/checks";
import { type ComicMeta, type ComicPage, readContent } from "./book";
import { cameraShot, cameraTarget, closeUp, letteringBox } from "./page-layout";
import { readSteps } from "./reading";
import { comicSaveCheck, isRecord, withResult } from "./save";
import { afterChapter, bookEnding, chapterOf } from "./story";

const KNOWN = {
  page: (name: string) => ["a", "b"].includes(name),
  sprite: (name: string) => name === "worm",
  background: (name: string) => name === "sea",
  game: (id: string) => id === "anzol",
};

function read(data: unknown) {
  const left: string[] = [];
  return { ...readContent(data, KNOWN, (place) => left.push(place)), left };
}

const panels = [
  [0, 0, 1, 0.3],
  [0, 0.3, 1, 0.3],
  [0, 0.6, 1, 0.4],
];
const balloon = (panel: number) => ({ panel, box: [0, 0, 0.5, 0.1], text: "Oi", size: 0.02 });

test("without data the book has no pages, and without chapters all pages are one chapter", () => {
  const nothing = read(undefined);
  expect(nothing).toMatchObject({ pages: [], saveKey: "quillon.comic.livro", left: [] });
  expect(nothing.meta.chapters).toMatchObject([{ name: "Livro", pages: [] }]);
  expect(read({ book: { pages: [{ img: "a" }, { img: "b" }] } }).meta.chapters[0].pages).toEqual([0, 1]);
});

test("every wrong entry is reported, and the rest of the book stays", () => {
  const { pages, meta, left } = read({
    book: { pages: [{ img: "a", panels, balloons: [balloon(0), balloon(3)] }, 7, { img: "gone", panels }] },
    meta: {
      title: "T",
      chapters: [
        { id: "c1", pages: [0, 1], game: "chess" },
        { id: "c2", pages: [] },
        { id: "c3", pages: [2, 9], game: "anzol" },
      ],
      games: { anzol: { stars: [1, "two", 3] }, chess: {} },
      altEnding: [{ bg: "moon", actors: [{ sprite: "ghost" }] }],
      album: [{ sprite: "worm" }, { sprite: "ghost" }],
    },
  });
  expect(pages.map((page) => page.balloons.length)).toEqual([1, 0, 0]);
  expect(meta.chapters.map(({ id, pages: own }) => [id, own])).toEqual([
    ["c1", [0, 1]],
    ["c3", [2]],
  ]);
  expect(meta.games).toMatchObject({ anzol: { id: "anzol", stars: [1, 3] } });
  expect(left).toEqual([
    "book.pages[0].balloons[1].panel 3",
    'book.pages[1].img ""',
    'book.pages[2].img "gone"',
    "meta.games.anzol.stars[1]",
    "meta.games.chess",
    'meta.chapters[0].game "chess"',
    "meta.chapters[1].pages",
    "meta.chapters[2].pages",
    'meta.album[1].sprite "ghost"',
    'meta.altEnding[0].actors[0].sprite "ghost"',
    'meta.altEnding[0].bg "moon"',
  ]);
});

const page = (count: number, balloons: readonly number[]) =>
  ({
    img: "a",
    aspect: 1.5,
    panels: panels.slice(0, count),
    balloons: balloons.map(balloon),
  }) as unknown as ComicPage;

test("a step is a balloon, or a panel without one", () => {
  const steps = (each: ComicPage) => readSteps(each).map((step) => [step.panel, step.balloon]);
  expect(steps(page(3, [0, 0, 2]))).toEqual([
    [0, 0],
    [0, 1],
    [1, -1],
    [2, 2],
  ]);
  expect(steps(page(0, []))).toEqual([[0, -1]]);
});

test("the camera goes from panel to panel, and on a page with one panel it follows the balloons, but only in a wide window", () => {
  const wide = { width: 1280, height: 800 };
  const upright = { width: 390, height: 844 };
  expect(cameraTarget(page(3, [0]), { panel: 1, balloon: -1 }, upright)).toEqual(panels[1]);
  expect(cameraTarget(page(1, [0]), { panel: 0, balloon: 0 }, wide)).toEqual([0.04, 0, 0.92, 0.5]);
  expect(cameraTarget(page(1, [0]), { panel: 0, balloon: 0 }, upright)).toBeNull();
  expect(cameraTarget(page(1, []), { panel: 0, balloon: -1 }, wide)).toBeNull();
});

test("a panel takes an upright phone's whole width; a page that fits stays in the middle of the window", () => {
  const upright = { width: 390, height: 844 };
  const half = cameraShot([0, 0, 0.5, 0.5], { width: 366, height: 549 }, upright);
  expect(half.zoom * 366 * 0.5).toBeCloseTo(0.94 * 390);
  expect(half.x).toBeCloseTo(366 / 4);
  const wide = cameraShot([0, 0, 1, 0.4], { width: 366, height: 549 }, upright);
  expect([wide.x, wide.y]).toEqual([0, 0]);
  const desktop = cameraShot([0, 0, 0.5, 0.5], { width: 465, height: 697 }, { width: 1280, height: 800 });
  expect([desktop.x, desktop.y]).toEqual([0, 697 / 4]);
});

test("on a small screen the current balloon is enlarged and stays beside the bars", () => {
  const balloon = { panel: 0, box: [0.05, 0.05, 0.3, 0.08], text: "", size: 0.01 } as const;
  const size = { width: 192, height: 288 };
  const window = { width: 844, height: 390 };
  const shot = cameraShot([0, 0, 0.5, 0.5], size, window);
  const letters = 4;
  expect(closeUp(balloon, 12, size, shot, window)).toBeNull();
  const { scale, x, y } = closeUp(balloon, letters, size, shot, window)!;
  expect(letters * shot.zoom * scale).toBeCloseTo(15);
  const [, top, , height] = letteringBox(balloon);
  const middle = ((top + height / 2 - 0.5) * size.height + shot.y + y) * shot.zoom;
  const half = (height * size.height * shot.zoom * scale) / 2;
  expect(x).toBe(0);
  expect(y).toBeLessThan(0);
  expect(middle - half).toBeGreaterThanOrEqual(-(390 - 12) / 2 - 0.01);
});

test("the story goes from chapter to game, choice, next chapter and end", () => {
  const chapter = (id: string, first: number, game = "", choice = false) => ({
    ...{ id, name: id, pages: [first, first + 1], game, choice },
  });
  const book = {
    chapters: [
      chapter("a", 0, "anzol"),
      chapter("b", 2, "chess"),
      chapter("c", 4, "", true),
      chapter("fim", 6),
    ],
    games: { anzol: {} },
  } as unknown as ComicMeta;
  expect([3, 99].map((at) => chapterOf(book.chapters, at))).toEqual([1, 0]);
  expect(afterChapter(book, 0, false)).toEqual({ to: "game", id: "anzol" });
  expect(afterChapter(book, 0, true)).toEqual({ to: "read", page: 2 });
  expect(afterChapter(book, 1, false)).toEqual({ to: "read", page: 4 });
  expect(afterChapter(book, 2, false)).toEqual({ to: "choice" });
  expect(afterChapter(book, 3, false)).toEqual({ to: "end" });
  expect(afterChapter(book, 9, false)).toEqual({ to: "home" });
  expect(bookEnding(book)).toEqual({ to: "read", page: 6 });
  const open = { ...book, chapters: book.chapters.slice(0, 2) };
  expect(afterChapter(open, 1, false)).toEqual({ to: "choice" });
  expect(bookEnding(open)).toEqual({ to: "end" });
});

test("a damaged record keeps its readable parts, and a page after the last becomes the last", () => {
  const stored = {
    page: 40,
    seen: "x",
    stars: { anzol: 9, toca: null },
    endings: ["alt", "none"],
    textScale: 7,
    more: 1,
  };
  expect(readWith(comicSaveCheck(13), stored, () => {})).toEqual({
    ...{ page: 12, seen: 0, stars: { anzol: 3 }, best: {}, endings: ["alt"], mode: "panel", textScale: 1 },
    more: 1,
  });
});

test("a first win is a record even without points, and a lost game never is", () => {
  const save = readWith(comicSaveCheck(1), {}, () => {});
  const won = { score: 0, stars: 0, failed: false };
  expect(isRecord(save, "toca", won)).toBe(true);
  withResult(save, "toca", won);
  const lost = { score: 50, stars: 0, failed: true };
  expect(isRecord(save, "toca", lost)).toBe(false);
  expect(isRecord(save, "toca", won)).toBe(false);
  expect(withResult(save, "toca", lost)).toMatchObject({ best: { toca: 0 }, stars: { toca: 0 } });
});
