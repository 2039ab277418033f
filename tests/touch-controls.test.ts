// Playing with a finger: each level shows only the controls it has a use for, and the follow camera can be dragged.
import type { Browser, CDPSession, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { openBrowser } from "./browser";
import { openGame } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

async function openByTouch(level: string): Promise<{ page: Page; drag: (...xs: number[]) => Promise<void> }> {
  const options = { query: `level=${level}`, width: 844, height: 390 };
  const { page } = await openGame(browser, "PLAYGROUND_URL", options);
  await page.waitForFunction(() => __game!.clock.state === "playing");
  const finger: CDPSession = await page.context().newCDPSession(page);
  const drag = async (...xs: number[]) => {
    for (const [i, x] of xs.entries()) {
      const type = i === 0 ? "touchStart" : "touchMove";
      await finger.send("Input.dispatchTouchEvent", { type, touchPoints: [{ x, y: 180 }] });
    }
    await finger.send("Input.dispatchTouchEvent", { type: "touchEnd", touchPoints: [] });
  };
  // The first touch brings the controls.
  await drag(420);
  await page.waitForSelector(".touch:not(.hidden)");
  return { page, drag };
}

const TURN_BUTTONS = [".t-rot-left", ".t-rot-right"];

test.each([
  ["first-steps", [...TURN_BUTTONS, ".t-zone-turn"]],
  ["turning-isles", [...TURN_BUTTONS, ".t-zone-turn", ".t-colors"]],
  ["island-chain", [".t-colors"]],
])("%s shows %s", async (level, shown) => {
  const { page } = await openByTouch(level);
  const parts = [...TURN_BUTTONS, ".t-zone-turn", ".t-colors"];
  const visible = await Promise.all(parts.map((part) => page.locator(part).isVisible()));
  expect(parts.filter((_, i) => visible[i])).toEqual(shown);
});

test("a finger on the right half drags the follow camera all the way", async () => {
  const { page, drag } = await openByTouch("sea-floor");
  const yaw = () => page.evaluate(() => __game!.cam.yaw);
  const before = await yaw();
  await drag(500, 520, 540, 560, 580, 600);
  expect(before - (await yaw())).toBeCloseTo(0.6);
});
