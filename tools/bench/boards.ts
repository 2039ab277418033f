// Measures a full chess board in the middle of play, the number of moves that the machine considers, and the map of
// the chess journey.
import type { Page } from "playwright-core";
import { ChessBoard } from "../../src/engine/modes/boards/rules/chess";
import { ChessSearch, orderChessMoves } from "../../src/engine/modes/boards/rules/chess-search";
import { boardFromFen } from "../../src/engine/modes/boards/rules/puzzles";
import { VariantSearch } from "../../src/engine/modes/boards/rules/variant-search";
import { holdFrames, measureFrames } from "./frames";
import type { Result } from "./result";

const OPENING = [
  "e2e4",
  "e7e5",
  "g1f3",
  "b8c6",
  "f1c4",
  "f8c5",
  "d2d3",
  "d7d6",
  "b1c3",
  "g8f6",
  "c1g5",
  "c8g4",
];
const DEPTH = 5;

export async function measureBoards(page: Page): Promise<Result[]> {
  await page.locator('.chess-setup [data-a="start"]').dispatchEvent("click");
  await page.waitForFunction(() => document.querySelector(".chess-hud:not(.hidden)"));
  await holdFrames(page);
  return [...searchSpeed(), variantSpeed(), ...(await measureFrames(page, "chess"))];
}

/** Measures the map with all its stops and everybody who waits there. */
export async function measureJourney(page: Page): Promise<Result[]> {
  await page.locator('[data-a="hero:queijada"]').dispatchEvent("click");
  await page.waitForFunction(() => document.querySelector(".jr-next"));
  await holdFrames(page);
  return measureFrames(page, "journey's map");
}

function searchSpeed(): Result[] {
  const board = ChessBoard.initial();
  for (const name of OPENING) {
    const square = (at: number) => "abcdefgh".indexOf(name[at]) + (Number(name[at + 1]) - 1) * 8;
    board.make(board.legal().find(({ from, to }) => from === square(0) && to === square(2))!);
  }
  const search = new ChessSearch(() => performance.now(), Number.POSITIVE_INFINITY);
  const begun = performance.now();
  search.root(board, DEPTH, orderChessMoves(board.legal()));
  const seconds = (performance.now() - begun) / 1000;
  return [
    ["chess: moves tried a second", search.nodes / seconds, ""],
    [`chess: a search of ${DEPTH} steps`, seconds * 1000, "ms"],
  ];
}

/** Measures how fast the machine thinks in the middle of a game with other rules, as in the puzzles and the
 * journey. */
function variantSpeed(): Result {
  const board = boardFromFen("r2qk2r/ppp2ppp/2np1n2/2b1p1B1/2B1P1b1/2NP1N2/PPP2PPP/R2QK2R w");
  const search = new VariantSearch(() => performance.now(), Number.POSITIVE_INFINITY, "normal");
  const begun = performance.now();
  search.nm(board, 4, Number.NEGATIVE_INFINITY, Number.POSITIVE_INFINITY, 0);
  return ["variant chess: moves tried a second", (search.n * 1000) / (performance.now() - begun), ""];
}
