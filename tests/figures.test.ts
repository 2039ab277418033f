// Checks the level that shows all figures: each has its picture, and all of them do the three movements.
import type { Browser } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { FiguresGame } from "../src/engine/modes/figures/figures-game";
import { openBrowser } from "./browser";
import { hasArrived, openGame } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

test("both armies and all animals are there, and a key makes them jump and land again", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", { query: "level=figures&touch" });
  await page.waitForFunction(hasArrived);
  // A phone has no key for the pause, which leads out.
  await page.getByRole("button", { name: "pause" }).click();
  await page.getByRole("button", { name: "Continue" }).click();
  // Each figure shows its own picture as soon as it has loaded.
  await page.waitForFunction(() => {
    const { root } = __game!.slot.controller() as FiguresGame;
    const pictures = new Set<unknown>();
    root.traverse((part) => {
      const { map } = (part as { material?: { map?: { image?: { naturalWidth?: number } } } }).material ?? {};
      if (map?.image?.naturalWidth === 1160) pictures.add(map.image);
    });
    return pictures.size === 12;
  });
  /** Gives the heights of all figures after some frames. The key is pressed before the first one. */
  const heights = (frames: number, code = "") =>
    page.evaluate(
      ([count, key]) => {
        const game = __game!;
        game.clock.frozen = true;
        window.dispatchEvent(new KeyboardEvent("keydown", { code: key }));
        for (let i = 0; i < count; i++) game.loop.frame(1 / 20, false);
        const { root } = game.slot.controller() as FiguresGame;
        return root.children.flatMap(({ position, type }) => (type === "Group" ? position.y : []));
      },
      [frames, code] as const,
    );
  const standing = await heights(1);
  expect(standing).toHaveLength(13 + 32);
  expect(Math.max(...(await heights(7, "Digit2")))).toBeGreaterThan(standing[0] + 1);
  expect(await heights(10)).toEqual(standing);
  await page.getByRole("button", { name: "Cheer" }).click();
  expect(await page.locator(".fg-acts .on").textContent()).toBe("3Cheer");
  expect(errors).toEqual([]);
});
