// Opens the built game for a test, and keeps what the page complains about.
import type { Browser, Frame, Page } from "playwright-core";
import { onTestFinished } from "vitest";
// Brings the types of `__game` and `__test`.
import type {} from "../src/engine/host/game";

interface GamePage {
  page: Page;
  /** Errors of the console and of scripts. */
  errors: string[];
}

interface GamePageOptions {
  /** Address switches besides `shots`. */
  query?: string;
  width?: number;
  height?: number;
  /** The screen's pixels per pixel of the page. */
  density?: number;
  /** Stored already when the page opens. */
  stored?: Readonly<Record<string, string>>;
  /** Another window of the same player. */
  beside?: Page;
}

/** Whether the player is in his level and can press what he sees. The fade between two levels lies over every button,
 * and on a busy machine it takes its time. */
export const hasArrived = () =>
  globalThis.__game?.clock.state === "playing" && !__game!.change.busy && !document.querySelector(".faded");

/** From here on time passes only when the test lets it, and no frame is drawn for nothing. A page that has only just
 * been opened is waited for. */
export async function holdTime(page: Page): Promise<void> {
  await page.waitForFunction(hasArrived);
  await page.evaluate(() => {
    __game!.clock.frozen = true;
  });
}

/** Lets time pass; `keys` are pressed at its start. */
export const pass = (page: Page, seconds: number, ...keys: string[]) =>
  page.evaluate(([time, press]) => void __game!.sim(time, [], press), [seconds, keys] as const);

/** The same, and what the game tells meanwhile: its messages go again by the clock on the wall. */
export const hear = (page: Page, seconds: number, ...keys: string[]) =>
  page.evaluate(
    ([time, press]) => {
      __game!.sim(time, [], press);
      return document.querySelector(".toast")!.textContent;
    },
    [seconds, keys] as const,
  );

/** What has only just come takes no second press. */
export const settled = (page: Page | Frame) =>
  page.waitForFunction(() => !document.querySelector(".fresh, .fresh-view"));

export function gameAddress(build: "PAGE_URL" | "PLAYGROUND_URL", query = ""): string {
  const url = process.env[build];
  if (!url) throw new Error(`${build} must name the served build.`);
  return `${url}?shots&nosplash&lang=en${query && `&${query}`}`;
}

/** Closes the page with the test: drawn in software, a game left running slows down all others. */
export async function openGame(
  browser: Browser,
  build: "PAGE_URL" | "PLAYGROUND_URL",
  { query = "", width = 390, height = 844, density = 1, stored = {}, beside }: GamePageOptions = {},
): Promise<GamePage> {
  const context =
    beside?.context() ??
    (await browser.newContext({ viewport: { width, height }, deviceScaleFactor: density }));
  if (!beside) onTestFinished(() => context.close());
  const page = await context.newPage();
  const entries = Object.entries(stored);
  if (entries.length > 0) {
    await page.goto(gameAddress(build, "screen=title"));
    await page.evaluate((all) => {
      for (const [key, text] of all) localStorage.setItem(key, text);
    }, entries);
  }
  const errors: string[] = [];
  page.on("pageerror", (error) => errors.push(String(error)));
  page.on("console", (message) => {
    if (message.type() === "error") errors.push(message.text());
  });
  await page.goto(gameAddress(build, query));
  await page.waitForFunction(() => globalThis.__game !== undefined);
  return { page, errors };
}
