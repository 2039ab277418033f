// Measures the comic: a frame of each little game, and the turning of a page.
import type { Page } from "playwright-core";
import type { MiniGame } from "../../src/engine/modes/comic/rules/mini-game";
import { quantile } from "../lib/quantile";
import type { Result } from "./result";

const FRAMES = 400;

/** Members of the mode's controller that the scene needs. */
interface Controller {
  readonly minis: { readonly mini: MiniGame | null; drawMini(): void };
  readonly reader: { openRead(page: number): void; next(): void; readonly page: number };
  update(dt: number): void;
  act(action: string, argument: string): void;
}

export async function measureComic(page: Page): Promise<Result[]> {
  await page.waitForSelector(".wg-m-home");
  const results: Result[] = [];
  for (const id of ["anzol", "canto", "dieta", "fuga", "toca"]) {
    const times = await page.evaluate(playGame, { id, frames: FRAMES });
    results.push([`comic, ${id}: script of a frame, median`, quantile(times, 0.5), "ms"]);
    results.push([`comic, ${id}: script of a frame, 95 of 100 below`, quantile(times, 0.95), "ms"]);
  }
  const turns = await page.evaluate(readBook);
  return [...results, ["comic: turning a page, longest", Math.max(...turns), "ms"]];
}

/** Runs in the page. The browser may draw between two frames, so that no frame waits for those before it. */
async function playGame({ id, frames }: { id: string; frames: number }): Promise<number[]> {
  const game = __game!;
  game.clock.frozen = true;
  const book = game.slot.controller() as unknown as Controller;
  const painted = () => new Promise((resolve) => requestAnimationFrame(resolve));
  const times: number[] = [];
  while (times.length < frames) {
    if (!book.minis.mini) {
      book.act("playmini", id);
      book.act("startmini", "");
      await new Promise((resolve) => setTimeout(resolve, 200));
    }
    const begun = performance.now();
    book.update(1 / 60);
    book.minis.drawMini();
    times.push(performance.now() - begun);
    await painted();
  }
  book.act("home", "");
  return times;
}

/** Runs in the page. It reads from the first balloon to the last, one chapter after the other. */
async function readBook(): Promise<number[]> {
  const { reader } = __game!.slot.controller() as unknown as Controller;
  const times: number[] = [];
  reader.openRead(0);
  for (let page = 0; page < 12; ) {
    const begun = performance.now();
    reader.next();
    // Asking for a size makes the browser finish its layout, so that the measured time includes it.
    document.querySelector(".wg-cam")?.getBoundingClientRect();
    const time = performance.now() - begun;
    await new Promise((resolve) => requestAnimationFrame(resolve));
    if (!document.querySelector(".wg-m-read")) reader.openRead(page + 1);
    if (reader.page !== page) times.push(time);
    page = reader.page;
  }
  return times;
}
