// The sports as somebody plays them: from the hub to a beaten rival by thumbs, and two people with keys and gamepads.
import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { SportsHost } from "../src/engine/modes/sports/sports-host";
import { openBrowser } from "./browser";
import { openGame } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

const SMALL = { width: 700, height: 360 };

const pass = (page: Page, seconds: number, held: string[] = [], hit: string[] = []) =>
  page.evaluate(([time, hold, codes]) => void __game!.sim(time, hold, codes), [seconds, held, hit] as const);
const press = (page: Page, act: string) =>
  page.locator(`.chess-overlay [data-a="${act}"]`).first().dispatchEvent("click");

/** The level's first card stands; from now on time passes only when the test lets it. */
async function firstCard(page: Page, title: string): Promise<void> {
  await page.waitForFunction(
    (text) =>
      globalThis.__game?.clock.state === "playing" &&
      document.querySelector(".sp-card h2")?.textContent?.trim() === text,
    title,
  );
  await page.evaluate(() => {
    __game!.clock.frozen = true;
  });
}

test("from the hub over the cup to the first rival, who then plays with you", async () => {
  const { errors, page } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=esportes&touch",
    ...SMALL,
  });
  await firstCard(page, "Sports");
  await page.evaluate(() => {
    __game!.clock.frozen = false;
  });
  await press(page, "pingpong");
  await firstCard(page, "Table tennis");
  await press(page, "cup");
  await press(page, "play");
  await pass(page, 3.5);
  expect(await page.locator(".sp-prompt").innerText()).toBe("press HIT to serve");

  // The rival sleeps through the last point.
  await page.evaluate(() => {
    const { live } = __game!.slot.controller() as unknown as SportsHost;
    live!.referee.score = [10, 3];
    live!.match.athletes[1]!.cd = 99;
  });
  await page.locator(".sp-btns .hit").dispatchEvent("pointerdown", { pointerId: 5, pointerType: "touch" });
  await pass(page, 0.1);
  await page.locator(".sp-btns .hit").dispatchEvent("pointerup", { pointerId: 5, pointerType: "touch" });
  await pass(page, 6);
  const result = await page.locator(".sp-card").innerText();
  expect(result).toContain("Victory!");
  expect(result).toContain("Marsh now plays with you!");
  expect(result).toMatch(/Set 1\s+11\s+3/);

  await page.goto(page.url().replace("level=esportes", "level=pingpong"));
  await firstCard(page, "Table tennis");
  expect(await page.locator('[data-a="cup"]').innerText()).toContain("1 of 5 rivals beaten");
  await press(page, "quick");
  expect(await page.locator('.sp-grid [data-char="sapo"]').innerText()).toBe("Marsh");
  expect(await page.locator(".sp-grid .locked").count()).toBe(11);
  expect(errors).toEqual([]);
});

test("two people: letters move the first, arrows and a second gamepad the other", async () => {
  const { errors, page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=pingpong", ...SMALL });
  await firstCard(page, "Table tennis");
  await press(page, "2p");
  await press(page, "go");
  await pass(page, 3.5);
  const places = () =>
    page.evaluate(() => {
      const { live } = __game!.slot.controller() as unknown as SportsHost;
      return live!.match.athletes.map(({ x, z }) => [x, z] as const);
    });
  const [before] = [await places()];
  await pass(page, 0.3, ["KeyS", "ArrowRight"]);
  const after = await places();
  expect(after[0]![1]).not.toBeCloseTo(before[0]![1], 1);
  expect(after[1]![0]).toBeGreaterThan(before[1]![0] + 0.5);

  await page.evaluate(() => {
    const pad = (x: number) => ({ connected: true, id: "pad", axes: [x, 0], buttons: [] });
    navigator.getGamepads = () => [pad(0), pad(-1)] as never;
  });
  await pass(page, 0.3);
  expect((await places())[1]![0]).toBeLessThan(after[1]![0] - 0.5);
  expect(errors).toEqual([]);
});
