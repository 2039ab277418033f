// Measures crowds of running figures: what voxel animals and flat pieces cost, and whether reloading the level frees
// all their memory.
import type { Page } from "playwright-core";
import type { FiguresGame } from "../../src/engine/modes/figures/figures-game";
import { holdFrames, measureFrames } from "./frames";
import type { Result } from "./result";

const CHARS = 20;
const PIECES = 100;
const RELOADS = 10;

export async function measureFigures(page: Page): Promise<Result[]> {
  await holdFrames(page);
  const first = await page.evaluate(reload);
  for (let i = 1; i < RELOADS; i++) await page.evaluate(reload);
  const last = await page.evaluate(reload);
  await page.evaluate(gather, { chars: 0, pieces: 0 });
  const empty = await measureFrames(page, "figures: nobody");
  await page.evaluate(gather, { chars: CHARS, pieces: 0 });
  const chars = await measureFrames(page, `figures: ${CHARS} voxel animals`);
  await page.evaluate(gather, { chars: 0, pieces: PIECES });
  const pieces = await measureFrames(page, `figures: ${PIECES} flat pieces`);
  return [
    ...empty,
    ...chars,
    ...pieces,
    ["figures: memory of the graphics card", first / 1e6, "MB"],
    [`figures: the same after ${RELOADS} reloads`, last / 1e6, "MB"],
  ];
}

/** Runs in the page. */
function gather(crowd: { chars: number; pieces: number }): void {
  const show = __game!.slot.controller() as FiguresGame;
  show.clear();
  const sheets = ["rato", "gato_preto", "esquilo", "castor"];
  for (let i = 0; i < crowd.chars; i++) show.addChar(sheets[i % 4], i % 10, Math.floor(i / 10));
  for (let i = 0; i < crowd.pieces; i++)
    show.addPiece(1 + (i % 6), i % 2 ? 1 : -1, i % 10, Math.floor(i / 10));
  show.start("run");
}

/** Runs in the page. Returns the bytes that the graphics card holds. */
function reload(): number {
  const game = __game!;
  game.restartForTest();
  for (let i = 0; i < 30; i++) game.loop.frame(1 / 60);
  return __card.bytes;
}
