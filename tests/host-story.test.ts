// The stories of the playground: the opening, a cutscene in a level, and the drawn cinematic.
import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { openBrowser } from "./browser";
import { openGame } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

/** Marks the tutorial as finished, since it would come before every story. */
const LEARNED = { "playground.tutorialDone": "1" };

/** Waits for the end of the story and gives the level that follows. */
async function levelAfter(page: Page): Promise<string> {
  await page.waitForFunction(() => !__game!.cutscenes.running && !__game!.change.busy);
  return page.evaluate(() => (__game!.clock.state === "title" ? "title" : __game!.level.def.id));
}

test("the opening is told once, and from then on play leads straight to the hub", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", { stored: LEARNED });
  const opening = await page.evaluate(() => {
    const game = __game!;
    game.menus.onMenu("title", "play");
    const level = game.level.def.id;
    // This time ends within the last step of the story, and the next second is after it.
    game.drivers.sim(11);
    const running = game.cutscenes.running;
    game.drivers.sim(1);
    return { level, running, over: !game.cutscenes.running };
  });
  expect(opening).toEqual({ level: "opening", running: true, over: true });
  expect(await levelAfter(page)).toBe("plaza");

  await page.reload();
  await page.waitForFunction(() => globalThis.__game !== undefined);
  await page.evaluate(() => __game!.menus.onMenu("title", "play"));
  expect(await page.evaluate(() => __game!.level.def.id)).toBe("plaza");
  expect(errors).toEqual([]);
});

test("play begins with the tutorial, which leads on to the opening and is done for good", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL");
  await page.evaluate(() => {
    const game = __game!;
    game.menus.onMenu("title", "play");
    game.drivers.sim(0.6, ["ArrowUp"]);
    game.drivers.sim(1.2);
    game.drivers.sim(0.1, [], ["KeyJ"]);
    game.drivers.sim(4);
  });
  await page.waitForFunction(() => __game!.level.def.id === "opening" && !__game!.change.busy);
  expect(await page.evaluate(() => Number(localStorage.getItem("playground.tutorialDone")))).toBe(1);
  expect(errors).toEqual([]);
});

test("a cutscene can be skipped, and leads on", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=story" });
  await page.keyboard.press("Escape");
  expect(await levelAfter(page)).toBe("village");
});

test("a story in the campaign is completed when it has been told", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=story" });
  await page.evaluate(() => {
    __game!.level.levelIndex = 0;
  });
  await page.click(".skip-story");
  expect(await levelAfter(page)).toBe("village");
  const kept = await page.evaluate(() => ({
    reached: Number.parseInt(localStorage.getItem("playground.progress")!, 10),
    done: __game!.progress.level("story").done,
  }));
  expect(kept).toEqual({ reached: 1, done: true });
});

test("a restart ends a story and removes its button", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=story" });
  await page.evaluate(() => __game!.restartForTest());
  expect(await page.locator(".skip-story").count()).toBe(1);
  // In a pause it would lie over the menu's own buttons.
  await page.evaluate(() => __game!.menus.pause());
  expect(await page.locator(".skip-story").isVisible()).toBe(false);
  await page.evaluate(() => {
    __game!.loadCampaignLevel(0);
    __game!.session.startGame(true);
  });
  expect(await page.locator(".skip-story").count()).toBe(0);
  expect(await page.evaluate(() => __game!.cutscenes.running)).toBe(false);
});

test("a cutscene that leads nowhere ends on the title", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=story" });
  await page.evaluate(() => {
    __game!.level.def.next = "no such level";
  });
  await page.click(".skip-story");
  expect(await levelAfter(page)).toBe("title");
});

test("a hub whose opening has no cutscene shows its cinematic instead", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", { stored: LEARNED });
  await page.evaluate(() => {
    const hub = __game!.drivers.hubDef()!;
    hub.opening = "village";
    for (const scene of hub.cinematic!) scene.t = 0.4;
    __game!.menus.onMenu("title", "play");
  });
  expect(await page.locator(".cinematic").count()).toBe(1);
  await page.waitForFunction(() => __game!.level.def.id === "plaza");
  await page.waitForFunction(() => document.querySelector(".cinematic") === null);
  expect(errors).toEqual([]);
});
