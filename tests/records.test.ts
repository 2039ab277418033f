// Checks that the player's progress survives a second window and a damaged record, and that only the player can erase
// it.
import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { PirateRun } from "../src/engine/modes/pirate/rules/state";
import { openBrowser } from "./browser";
import { gameAddress, holdTime, openGame, pass } from "./game-page";

const SAVE = "brinewake.pirate.survival.save";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

/** Starts the game, and stops its time at the first card. */
async function play(page: Page): Promise<void> {
  await page.getByRole("button", { name: "PLAY" }).click();
  await holdTime(page);
  await pass(page, 0.1);
}

function earn(page: Page, coins: number): Promise<void> {
  return page.evaluate((amount) => {
    const { run } = __game!.slot.controller() as unknown as { run: PirateRun };
    run.save.coins += amount;
  }, coins);
}

const storedCoins = (page: Page) =>
  page.evaluate((key) => (JSON.parse(localStorage.getItem(key) ?? "{}") as { coins?: number }).coins, SAVE);

test.each(["idle first", "busy first"])(
  "two windows, closed with the %s, keep everything that was earned in both",
  async (order) => {
    const stored = { [SAVE]: '{"coins":100,"buoys":1}' };
    const { page: idle } = await openGame(browser, "PAGE_URL", { stored });
    await play(idle);
    const { page: busy } = await openGame(browser, "PAGE_URL", { beside: idle });
    await play(busy);
    await earn(busy, 500);
    const pages = order === "idle first" ? [idle, busy] : [busy, idle];
    const watcher = await idle.context().newPage();
    await watcher.goto(busy.url().replace(/\?.*/, "?screen=title"));
    for (const page of pages) await page.close({ runBeforeUnload: true });
    await expect.poll(() => storedCoins(watcher)).toBe(600);
  },
);

test("a damaged record is stored under another key, and the game can be played", async () => {
  const cut = '{"coins":1234,"up":{"dmg":3';
  const { page } = await openGame(browser, "PAGE_URL", { stored: { [SAVE]: cut, "brinewake.save": "[1" } });
  await play(page);
  await earn(page, 7);
  await page.evaluate(() => __game!.menus.onMenu("pause", "menu"));
  await page.waitForFunction(() => __game!.clock.state === "title");
  expect(await storedCoins(page)).toBe(7);
  const aside = await page.evaluate((key) => localStorage.getItem(`${key}.damaged`), SAVE);
  expect(aside).toBe(cut);
});

test("erasing the progress also erases the pirates' coins, and keeps the settings", async () => {
  const stored = { [SAVE]: '{"coins":640,"bestTime":61,"up":{"dmg":2}}', "brinewake.controls": "{}" };
  const { page } = await openGame(browser, "PAGE_URL", { stored });
  await page.evaluate(() => __game!.menus.onMenu("title", "controls"));
  const erase = page.locator('[data-act="reset"]');
  await erase.click();
  await erase.click();
  await page.evaluate(() => __game!.menus.onMenu("controls", "back"));
  await play(page);
  const card = await page.locator(".k-card").textContent();
  expect(card).toContain("0:00");
  expect(card).not.toContain("640");
  expect(await page.evaluate(() => localStorage.getItem("brinewake.controls"))).toBe("{}");
});

test("an address that erases the progress asks first, and only a yes erases anything", async () => {
  // A player without any progress isn't asked.
  const { page, errors } = await openGame(browser, "PAGE_URL", { query: "reset" });
  await page.evaluate((key) => localStorage.setItem(key, '{"coins":640}'), SAVE);
  const follow = async (answer: () => Promise<void>) => {
    await page.goto(gameAddress("PAGE_URL", "reset&screen=title"));
    await page.locator("dialog").waitFor();
    await answer();
    await page.waitForFunction(() => globalThis.__game !== undefined);
    expect(page.url()).not.toContain("reset");
    return storedCoins(page);
  };
  for (const key of ["Enter", "Escape"]) expect(await follow(() => page.keyboard.press(key))).toBe(640);
  expect(await follow(() => page.getByRole("button", { name: "Erase progress" }).click())).toBeUndefined();
  expect(errors).toEqual([]);
});

test("on a full device a message and the settings say that nothing can be stored", async () => {
  const { page } = await openGame(browser, "PAGE_URL");
  const told = await page.evaluate(() => {
    Storage.prototype.setItem = () => {
      throw new DOMException("full", "QuotaExceededError");
    };
    __game!.progress.persist();
    return document.querySelector(".toast")!.textContent;
  });
  const words = "can’t save on this device";
  expect(told).toContain(words);
  await page.evaluate(() => __game!.menus.onMenu("title", "controls"));
  expect(await page.locator(".save").textContent()).toContain(words);
});
