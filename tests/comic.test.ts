// Reads the playable comic from its cover to both endings, and opens it many times.
import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { TEXTS } from "../games/playground/texts/comic-texts";
import type { ComicPage } from "../src/engine/modes/comic/rules/book";
import { openBrowser } from "./browser";
import { openGame, settled } from "./game-page";

const RECORD = "quillon.comic.Minhoca à Vista!";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

const screenOf = (page: Page) =>
  page.evaluate(() => /wg-m-(\w+)/.exec(document.querySelector(".wg-ui")?.className ?? "")?.[1]);

/** The parts of the mode's controller that tests need, since the page doesn't show everything. */
interface Insides {
  reader: {
    page: number;
    step: number;
    openRead(page: number): void;
    next(): void;
    view: { page: ComicPage; el: HTMLElement; fit(textScale: number): void };
  };
  altEnding: { sceneStep: number };
  minis: { mini: { x: number; time: number; mx: number; dig: number } };
}

/** Gives a text that changes with every step of the reader. */
const placeOf = (page: Page) =>
  page.evaluate(() => {
    const { altEnding, reader } = __game!.slot.controller() as unknown as Insides;
    const { className } = document.querySelector(".wg-ui")!;
    const bar = document.querySelector(".wg-nav")?.textContent;
    return [className, reader.page, reader.step, bar, altEnding.sceneStep].join();
  });

/** Lets a little game run to its end without a player. */
async function playOut(page: Page): Promise<void> {
  await page.evaluate(() => {
    const book = __game!.slot.controller()!;
    for (let i = 0; i < 1000 && document.querySelector(".wg-m-play"); i++) book.update(1 / 20);
  });
  expect(await screenOf(page)).toBe("result");
}

type Press = (selector: string) => Promise<void>;

/** The ways in which a reader turns a page, starts a game and presses a button. */
interface Reader {
  next(): Promise<void>;
  start(): Promise<void>;
  press: Press;
}

async function withFinger(page: Page): Promise<Reader> {
  const screen = await page.context().newCDPSession(page);
  await screen.send("Emulation.setTouchEmulationEnabled", { enabled: true });
  const tap = async (x: number, y: number) => {
    await screen.send("Input.dispatchTouchEvent", { type: "touchStart", touchPoints: [{ x, y }] });
    await screen.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
  };
  const press: Press = async (selector) => {
    // Waits until the button can be pressed.
    await page.locator(selector).click({ trial: true });
    const box = (await page.locator(selector).boundingBox())!;
    await tap(box.x + box.width / 2, box.y + box.height / 2);
  };
  const next = async () => {
    // A page that has just appeared ignores presses.
    await page.waitForFunction(() => !document.querySelector(".fresh-view"));
    const place = await placeOf(page);
    await tap(195, 420);
    // A tap may count only some time after it.
    await expect.poll(() => placeOf(page), { interval: 10 }).not.toBe(place);
  };
  return { next, start: () => press("[data-act=startmini]"), press };
}

async function withKeys(page: Page): Promise<Reader> {
  return {
    next: () => page.keyboard.press("ArrowRight"),
    start: () => page.keyboard.press("Enter"),
    press: (selector) => page.click(selector),
  };
}

test.each([
  { by: "touch on a phone", width: 390, height: 844, using: withFinger },
  { by: "keys on a desktop", width: 1280, height: 800, using: withKeys },
])("the book is read by $by to both endings", async ({ width, height, using }) => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=quadrinho",
    width,
    height,
  });
  await page.waitForSelector(".wg-m-home");
  const reader = await using(page);
  const readUntil = async (screen: string) => {
    await page.waitForSelector(".wg-m-read, .wg-m-scene");
    while (["read", "scene"].includes((await screenOf(page))!)) await reader.next();
    expect(await screenOf(page)).toBe(screen);
  };
  const skipGame = async () => {
    await readUntil("intro");
    await reader.press("[data-act=aftermini]");
  };
  const playGame = async (result: string) => {
    await readUntil("intro");
    await reader.start();
    await page.waitForSelector(".wg-m-play");
    await playOut(page);
    expect(await page.textContent(".wg-card h1")).toBe(result);
    await reader.press("[data-act=aftermini]");
  };

  await reader.press("[data-act=read]");
  await skipGame();
  await playGame("Well done!");
  await skipGame();
  await playGame("Oh no!");
  await skipGame();
  await page.waitForSelector(".wg-m-choice");
  await reader.press("[data-arg=alt]");
  await readUntil("end");
  await reader.press("[data-arg=book]");
  await readUntil("end");
  expect(await page.textContent(".wg-note")).toBe("Endings seen: 2 of 2");
  // The reading screen is closed by now, so another window size must cause no error.
  await page.evaluate(() => {
    window.dispatchEvent(new Event("resize"));
    __game!.slot.controller()!.updateVisual(1, true, false);
  });

  await page.reload();
  await page.waitForSelector(".wg-m-home");
  expect(await page.textContent("[data-act=read]")).toBe("Keep reading");
  const stored = await page.evaluate((key) => JSON.parse(localStorage.getItem(key)!) as unknown, RECORD);
  const best = { canto: expect.any(Number) as number };
  expect(stored).toMatchObject({ page: 12, seen: 12, stars: { fuga: 0 }, best, endings: ["alt", "book"] });
  await page.click("[data-act=album]");
  expect(await page.textContent("h1 small")).toBe("10/10");
  expect(errors).toEqual([]);
});

test("a double tap opens the book at its first balloon", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=quadrinho" });
  await page.dblclick("[data-act=read]");
  await page.waitForSelector(".wg-m-read");
  expect(await page.locator(".wg-bl.on").count()).toBe(1);
});

test("who comes back to the menu by keys goes on from the button that led away", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=quadrinho" });
  await page.waitForSelector(".wg-m-home");
  const pressByKey = async (act: string) => {
    await settled(page);
    await page.locator(`[data-act=${act}]`).focus();
    await page.keyboard.press("Enter");
  };
  await pressByKey("album");
  await pressByKey("home");
  await page.waitForSelector(".wg-m-home [data-act=album]:focus");
  // What the menu opens begins anew, so that Enter alone can't lead on to a button that erases something.
  await pressByKey("album");
  await page.waitForSelector(".wg-album");
  expect(await page.locator(".wg-ui :focus").count()).toBe(0);
});

test("a gamepad leaves the card before a game, and answers the question before progress is erased", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=quadrinho",
    stored: { [RECORD]: JSON.stringify({ seen: 12 }) },
  });
  await page.waitForSelector(".wg-m-home");
  /** Presses the gamepad's buttons one after another, and gives the screen and the selected button. */
  const steer = async (...codes: string[]) => {
    await settled(page);
    return page.evaluate((all) => {
      const game = __game!;
      game.input.device = "pad";
      for (const code of all) game.sim(1 / 60, [], [code]);
      game.sim(1 / 60, [], []);
      const screen = /wg-m-(\w+)/.exec(document.querySelector(".wg-ui")!.className)![1];
      return `${screen} ${document.querySelector<HTMLElement>(".wg-ui .sel")?.dataset.act}`;
    }, codes);
  };
  const press = (selector: string) => page.locator(selector).dispatchEvent("click");
  await press("[data-act=games]");
  await press("[data-arg=toca]");
  expect(await steer()).toBe("intro startmini");
  expect(await steer("Pad13", "Pad0")).toBe("list home");

  await press("[data-act=home]");
  await press("[data-act=chapters]");
  await press("[data-act=reset]");
  expect(await steer()).toBe("list chapters");
  expect(await steer("Pad13", "Pad0")).toBe("home read");
  expect(await page.textContent("[data-act=read]")).toBe("Open the book");

  // Skipping one little game doesn't select "Skip" for the next one.
  const readOn = async () => {
    await steer("Pad0");
    await page.evaluate(() => {
      const { reader } = __game!.slot.controller() as unknown as Insides;
      while (document.querySelector(".wg-m-read")) reader.next();
    });
    return steer();
  };
  expect(await readOn()).toBe("intro startmini");
  expect(await steer("Pad13", "Pad0")).toMatch(/^read/);
  expect(await readOn()).toBe("intro startmini");
});

test("on an upright phone a little game is turned by a quarter, and each thumb can do something else", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=quadrinho",
    stored: { [RECORD]: JSON.stringify({ seen: 12 }) },
  });
  const screen = await page.context().newCDPSession(page);
  await screen.send("Emulation.setTouchEmulationEnabled", { enabled: true, maxTouchPoints: 5 });
  await page.click("[data-act=games]");
  await page.click("[data-arg=fuga]");
  await page.click("[data-act=startmini]");
  await page.evaluate(() => {
    __game!.clock.frozen = true;
  });
  const stage = (await page.locator(".wg-canvas").boundingBox())!;
  expect(stage.height).toBeGreaterThan(690);
  /** Touches places on the stage. On an upright phone, the stage is turned, and its top is at the right. */
  const touch = (type: "touchStart" | "touchMove", ...places: [x: number, y: number][]) =>
    screen.send("Input.dispatchTouchEvent", {
      type,
      touchPoints: places.map(([x, y], id) => ({
        id,
        x: stage.x + stage.width * (1 - y / 720),
        y: stage.y + (stage.height * x) / 1280,
      })),
    });
  const after = (frames: number) =>
    page.evaluate((count) => {
      const { minis } = __game!.slot.controller() as unknown as Insides;
      for (let i = 0; i < count; i++) __game!.loop.frame(1 / 60, false);
      return { mx: minis.mini.mx, dig: minis.mini.dig };
    }, frames);
  await touch("touchStart", [900, 300]);
  const walked = await after(30);
  expect(walked.mx).toBeGreaterThan(400);
  await touch("touchStart", [900, 300], [1170, 620]);
  await after(20);
  await touch("touchMove", [906, 300], [1170, 620]);
  const dug = await after(5);
  expect(dug.dig).toBeGreaterThan(0.9);
  expect(dug.mx).toBeGreaterThan(walked.mx);
});

test("a key is released when the window loses the focus, and a paused game stands still or begins again", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=quadrinho",
    width: 1280,
    height: 800,
    stored: { [RECORD]: JSON.stringify({ seen: 12 }) },
  });
  await page.click("[data-act=games]");
  await page.click("[data-arg=anzol]");
  await page.keyboard.press("Enter");
  await page.waitForSelector(".wg-m-play");
  /** Lets some frames pass, and gives the hero's place. `keys` are pressed first, in the same call: while time is
   * frozen, the next picture would forget the press. */
  const after = (frames: number, ...keys: string[]) =>
    page.evaluate(
      ([count, codes]) => {
        const game = __game!;
        game.clock.frozen = true;
        for (const code of codes) window.dispatchEvent(new KeyboardEvent("keydown", { code }));
        for (let i = 0; i < count; i++) game.loop.frame(1 / 60, false);
        const { x, time } = (game.slot.controller() as unknown as Insides).minis.mini;
        return { x, time };
      },
      [frames, keys] as const,
    );
  const start = await after(1);
  expect((await after(30, "ArrowLeft")).x).toBeLessThan(start.x - 50);
  await page.evaluate(() => window.dispatchEvent(new Event("blur")));
  const stopped = await after(120);
  // With Ctrl, the letter is meant for the browser.
  expect((await after(30, "ControlLeft", "KeyA")).x).toBeCloseTo(stopped.x, 0);

  await page.evaluate(() => __game!.menus.pause());
  const paused = await after(1);
  expect(await page.locator(".wg-dim").count()).toBe(1);
  expect(await after(30)).toEqual(paused);
  // The pause menu begins the little game again instead of closing it.
  await page.evaluate(() => __game!.menus.onMenu("pause", "retry"));
  expect(await page.locator(".wg-m-intro").count()).toBe(1);
});

test("a book opened ten times leaves nothing behind", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=quadrinho" });
  await page.waitForSelector(".wg-m-home");
  const inspector = await page.context().newCDPSession(page);
  const listeners = async () => {
    const { result } = await inspector.send("Runtime.evaluate", { expression: "window" });
    const found = await inspector.send("DOMDebugger.getEventListeners", { objectId: result.objectId! });
    return found.listeners.length;
  };
  const before = await listeners();
  const left = await page.evaluate(async () => {
    const outputs: AudioContext[] = [];
    const { AudioContext: Real } = globalThis;
    globalThis.AudioContext = class extends Real {
      constructor() {
        super();
        outputs.push(this);
      }
    };
    const game = __game!;
    for (let i = 0; i < 10; i++) {
      const press = (selector: string) => document.querySelector<HTMLElement>(selector)!.click();
      game.loader.loadDef(game.level.def, game.level.levelIndex);
      game.slot.controller()!.begin();
      press("[data-act=read]");
      for (let step = 0; step < 99 && document.querySelector(".wg-m-read"); step++) press(".wg-stage");
      press("[data-act=startmini]");
      // This is long enough for the hook to catch a bubble.
      for (let step = 0; step < 200; step++) game.slot.controller()!.update(1 / 20);
    }
    game.loader.loadDef(game.level.def, game.level.levelIndex);
    await new Promise((resolve) => setTimeout(resolve, 100));
    return {
      layers: document.querySelectorAll(".wg-ui").length,
      outputs: outputs.filter(({ state }) => state !== "closed").length,
    };
  });
  expect(left).toEqual({ layers: 1, outputs: 0 });
  expect(await listeners()).toBe(before);
});

test("on a phone every balloon has room for its text in all languages", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=quadrinho" });
  await page.waitForSelector(".wg-m-home");
  const { fitted, tooLarge } = await page.evaluate((texts) => {
    const { reader } = __game!.slot.controller() as unknown as Insides;
    const tooLarge: string[] = [];
    let fitted = 0;
    for (let number = 0; number < 13; number++) {
      reader.openRead(number);
      const { page, el, fit } = reader.view;
      const spans = [...el.querySelectorAll<HTMLElement>(".wg-bl > span")];
      for (const lang of ["pt", "en", "es", "fr", "zh"]) {
        page.balloons.forEach(({ text }, i) => {
          spans[i].textContent = texts[text][lang] ?? text;
        });
        fit.call(reader.view, 1);
        page.balloons.forEach(({ box, size }, i) => {
          const span = spans[i];
          const shrunk = Number.parseFloat(getComputedStyle(span).fontSize) < size * el.clientHeight;
          const overflows = span.offsetHeight > box[3] * el.clientHeight + 1;
          if (shrunk || overflows || span.scrollWidth > span.clientWidth + 1)
            tooLarge.push(span.textContent!);
          fitted++;
        });
        // Letters of the largest size may fill a balloon, but no word leaves it.
        fit.call(reader.view, 1.3);
        for (const span of spans)
          if (span.scrollWidth > 1.02 * span.clientWidth + 1) tooLarge.push(span.textContent!);
      }
    }
    return { fitted, tooLarge };
  }, TEXTS);
  expect(tooLarge).toEqual([]);
  expect(fitted).toBe(46 * 5);
});
