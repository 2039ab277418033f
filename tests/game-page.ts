// Opens the built game for a test, and collects the errors of its page.
import type { Browser, Frame, Page } from "playwright-core";
import { expect, onTestFinished } from "vitest";
// This import only brings the types of `__game` and `__test`.
import type {} from "../src/engine/host/game";

interface GamePage {
  page: Page;
  /** The errors of the console and of scripts. */
  errors: string[];
}

interface GamePageOptions {
  /** Switches for the address, besides `shots`. */
  query?: string;
  width?: number;
  height?: number;
  /** The number of screen pixels to a pixel of the page. */
  density?: number;
  /** Whether the test looks at the drawn picture. */
  draws?: boolean;
  /** What is stored in the browser when the page opens. */
  stored?: Readonly<Record<string, string>>;
  /** A page of the same player. The new page shares what it has stored. */
  beside?: Page;
}

/** Whether the player is in a level and can press its buttons. The fade between two levels covers all of them, and it
 * may take long on a busy machine. */
export const hasArrived = () =>
  globalThis.__game?.clock.state === "playing" && !__game!.change.busy && !document.querySelector(".faded");

/** Waits until the page has opened its level, and then stops the game's time. Time passes only when the test lets it,
 * and no other frames are drawn. */
export async function holdTime(page: Page): Promise<void> {
  await page.waitForFunction(hasArrived);
  await page.evaluate(() => {
    __game!.clock.frozen = true;
  });
}

/** Lets time pass. `keys` are pressed at its beginning. */
export const pass = (page: Page, seconds: number, ...keys: string[]) =>
  page.evaluate(([time, press]) => void __game!.sim(time, [], press), [seconds, keys] as const);

/** Lets time pass, and gives the message that the game shows. It must be read in the same call, since messages vanish
 * after some real time. */
export const hear = (page: Page, seconds: number, ...keys: string[]) =>
  page.evaluate(
    ([time, press]) => {
      __game!.sim(time, [], press);
      return document.querySelector(".toast")!.textContent;
    },
    [seconds, keys] as const,
  );

/** Lets the next sound with this name fail, with the error "broken sound". */
export const breakSound = (page: Page, name: string) =>
  page.evaluate((broken) => {
    const { sfx } = __game!;
    const fx = sfx.fx.bind(sfx);
    sfx.fx = (clip, options) => {
      if (clip !== broken) return fx(clip, options);
      sfx.fx = fx;
      throw new Error("broken sound");
    };
  }, name);

/** Call it right after a level's first win. `celebration` lets time pass until the results show, and must store nothing
 * more: who leaves before them keeps everything, and who stays has it once. */
export async function celebrate(page: Page, celebration: () => Promise<unknown>): Promise<void> {
  const stored = () =>
    page.evaluate(() =>
      Object.entries(localStorage)
        .map(([key, text]) => `${key} ${text.replace(/"savedAt":\d+/, "").trimEnd()}`)
        .sort(),
    );
  const won = await stored();
  expect(won.join()).toContain('"finishes":1');
  await celebration();
  expect(await stored()).toEqual(won);
}

/** Waits until new buttons take presses. */
export const settled = (page: Page | Frame) =>
  page.waitForFunction(() => !document.querySelector(".fresh, .fresh-view"));

export function gameAddress(build: "PAGE_URL" | "PLAYGROUND_URL", query = ""): string {
  const url = process.env[build];
  if (!url) throw new Error(`${build} must name the served build.`);
  return `${url}?shots&nosplash&lang=en${query && `&${query}`}`;
}

/** Makes the graphics card of a page draw nothing. Without a real card the processors do its work, and drawing would
 * take half of the time that all browser tests need. Even a picture that is only cleared keeps one processor busy, since
 * the browser shows it anew in each frame. */
function drawNothing(): void {
  const nothing = () => {};
  Object.assign(WebGL2RenderingContext.prototype, {
    clear: nothing,
    blitFramebuffer: nothing,
    drawArrays: nothing,
    drawArraysInstanced: nothing,
    drawElements: nothing,
    drawElementsInstanced: nothing,
  });
}

/** Lets the page believe that it has captured the mouse. Without a window, the browser would draw only a frame or two a
 * minute as long as it holds a captured mouse. */
function captureMouseInName(): void {
  let captor: Element | null = null;
  const change = (next: Element | null) => {
    captor = next;
    document.dispatchEvent(new Event("pointerlockchange"));
  };
  Object.defineProperty(document, "pointerLockElement", { get: () => captor });
  document.exitPointerLock = () => change(null);
  Element.prototype.requestPointerLock = async function () {
    change(this);
  };
}

/** Opens the game. The page is closed at the end of the test, since a running game would slow down all others. */
export async function openGame(
  browser: Browser,
  build: "PAGE_URL" | "PLAYGROUND_URL",
  {
    query = "",
    width = 390,
    height = 844,
    density = 1,
    draws = false,
    stored = {},
    beside,
  }: GamePageOptions = {},
): Promise<GamePage> {
  const context =
    beside?.context() ??
    (await browser.newContext({ viewport: { width, height }, deviceScaleFactor: density }));
  if (!beside) onTestFinished(() => context.close());
  if (!draws) await context.addInitScript(drawNothing);
  if (!beside) await context.addInitScript(captureMouseInName);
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
