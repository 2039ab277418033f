// The square of doors: into a level and home again, and what the player wins is still his after the page was closed.
import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { openBrowser } from "./browser";
import { gameAddress, openGame } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

const isPlaying = (page: Page, id: string) =>
  page.waitForFunction(
    (level) => __game!.level.def.id === level && !__game!.change.busy && __game!.clock.state === "playing",
    id,
  );

const stepIntoDoor = (page: Page, id: string) =>
  page.evaluate((level) => {
    const door = __game!.level.entities.find(({ def }) => def.type === "door" && def.level === level)!;
    __game!.player().spawn(door.pos);
  }, id);

const coins = (page: Page) => page.evaluate(() => __game!.play.items.moeda);

test("by a door into a level, home with its reward, and a reload keeps it", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=plaza",
    width: 640,
    height: 360,
  });
  await isPlaying(page, "plaza");
  await stepIntoDoor(page, "first-steps");
  await isPlaying(page, "first-steps");
  await page.keyboard.press("Escape");
  await page.getByRole("button", { name: "Main menu" }).click();
  await isPlaying(page, "plaza");
  expect(await coins(page)).toBe(0);

  await stepIntoDoor(page, "first-steps");
  await isPlaying(page, "first-steps");
  await page.evaluate(() => __test!.route(__game!.level.def.testRoute!));
  await page.getByRole("button", { name: "Next" }).click();
  await isPlaying(page, "plaza");
  expect(await coins(page)).toBe(10);

  await page.goto(gameAddress("PLAYGROUND_URL", "level=plaza"));
  await page.waitForFunction(() => globalThis.__game !== undefined);
  expect(await coins(page)).toBe(10);
  expect(errors).toEqual([]);
});
