// Plays the bubble shooter from its map to a win by touch and a loss by keys. Stars and progress are still there
// after a reload.
import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { BubbleState } from "../src/engine/modes/bubbles/rules/state";
import type { BubbleView } from "../src/engine/modes/bubbles/view/bubble-view";
import { openBrowser } from "./browser";
import { breakSound, holdTime, openGame, settled } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

interface Shown {
  readonly state: BubbleState;
  readonly view: BubbleView;
}

/** Stops the game's time, which then passes only when the test lets it. */
async function takeOver(page: Page) {
  await holdTime(page);
  const game = await page.evaluateHandle(() => __game!.slot.controller() as unknown as Shown);
  const play = (seconds: number) =>
    page.evaluate((time) => {
      // The game counts no frame as longer than this.
      for (let left = time; left > 0; left -= 0.05) __game!.loop.frame(0.05, false);
    }, seconds);
  await play(0.1);
  return {
    game,
    play,
    phase: () => game.evaluate(({ state }) => state.phase),
    choose: async (act: string) => {
      await page.locator(`.bb-card [data-act="${act}"]`).click();
      await settled(page);
    },
    press: async (...codes: string[]) => {
      await settled(page);
      await page.evaluate((all) => {
        for (const code of all) __game!.sim(1 / 60, [], [code]);
      }, codes);
    },
  };
}

test("a phone that reports its old size after it was turned shows the picture undistorted", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=bubbles" });
  const { play } = await takeOver(page);
  await page.evaluate(() => {
    Object.defineProperties(window, { innerWidth: { value: 390 }, innerHeight: { value: 844 } });
  });
  await page.setViewportSize({ width: 844, height: 390 });
  const canvas = page.locator(".bb-ui > canvas");
  const size = async () => {
    await play(0.05);
    return canvas.evaluate(({ width, height }: HTMLCanvasElement) => [width, height]);
  };
  await expect.poll(size).toEqual([844, 390]);
  // The buttons have the size that suits the turned phone, too.
  await page.waitForSelector(".ui.compact");
  // A window that is moved to a sharper screen may keep its size.
  await page.evaluate(() => Object.defineProperty(window, "devicePixelRatio", { value: 2 }));
  await expect.poll(size).toEqual([1688, 780]);
});

test("a level can be won by touch and lost by keys, and stars and progress are there after a reload", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", { query: "level=bubbles" });
  const { game, play, phase, choose, press } = await takeOver(page);
  const screen = await page.context().newCDPSession(page);
  const touch = (type: "touchStart" | "touchMove" | "touchEnd" | "touchCancel", x?: number, y = 0) =>
    screen.send("Input.dispatchTouchEvent", { type, touchPoints: x === undefined ? [] : [{ x, y }] });

  const node = await game.evaluate(({ view }) => {
    const unit = view.toMapLength(1);
    return { x: view.map.nodeX(1) / unit, y: view.map.nodeY(1) / unit };
  });
  await touch("touchStart", node.x, node.y);
  await touch("touchEnd");
  expect(await phase()).toBe("intro");
  await choose("go");

  // A touch that the system cancels fires no shot.
  await touch("touchStart", 195, 500);
  await touch("touchCancel");
  expect(await phase()).toBe("aim");

  // The first landing fails to show, but it counts.
  await breakSound(page, "bb_land");
  const failed: unknown[] = [];
  for (let shot = 0; shot < 18 && (await phase()) === "aim"; shot++) {
    await touch("touchStart", 195, 500);
    await touch("touchMove", 110 + 40 * (shot % 5), 400);
    await touch("touchEnd");
    expect(await phase()).toBe("fly");
    for (let i = 0; i < 20 && !["aim", "won"].includes(await phase()); i++) {
      await play(0.25).catch((error) => failed.push(error));
      // A win is stored at once, before its card shows.
      const [result, unlocked] = await game.evaluate(({ state }) => [
        state.board!.state,
        state.save.unlocked,
      ]);
      expect(unlocked).toBe(result === "won" ? 2 : 1);
    }
  }
  expect(failed).toMatchObject([{ message: expect.stringContaining("broken sound") }]);
  expect(await phase()).toBe("won");
  const [best, score] = await game.evaluate(({ state }) => [state.save.best[1], state.board!.score]);
  expect(best).toBe(score);
  await choose("next");
  await page.waitForFunction(({ state }) => state.phase === "intro", game);
  expect(await game.evaluate(({ state }) => state.level)).toBe(2);

  await press("Enter", "ArrowLeft", "KeyA", "ArrowRight");
  expect(await game.evaluate(({ state }) => (state.ang * 180) / Math.PI)).toBeCloseTo(-3);

  // A finger that touches the screen during a shot aims the next one.
  await touch("touchStart", 110, 400);
  await touch("touchEnd");
  expect(await phase()).toBe("fly");
  const angle = () => game.evaluate(({ state }) => state.ang);
  const fired = await angle();
  await touch("touchStart", 270, 400);
  expect(await angle()).toBe(fired);
  for (let i = 0; i < 20 && (await phase()) !== "aim"; i++) await play(0.25);
  await play(0.05);
  expect(await angle()).toBeGreaterThan(fired);
  await touch("touchEnd");
  expect(await phase()).toBe("fly");
  for (let i = 0; i < 20 && (await phase()) !== "aim"; i++) await play(0.25);

  // Restarting in the pause menu begins the same level.
  await page.evaluate(() => {
    __game!.menus.pause();
    __game!.menus.onMenu("pause", "retry");
  });
  expect(await phase()).toBe("intro");
  expect(await game.evaluate(({ state }) => state.level)).toBe(2);
  await choose("go");

  await game.evaluate(({ state }) => {
    state.board!.shots = 1;
  });
  await press("KeyS", "Space");
  expect(await phase()).toBe("fly");
  await play(3);
  expect(await phase()).toBe("lost");
  await press("Enter");
  await page.waitForFunction(({ state }) => state.phase === "intro", game);
  // A level that is given up counts as lost, too.
  expect(await page.evaluate(() => localStorage.getItem("playground.bubbles.losses"))).toMatch(/"2":2/);

  const { save } = await game.evaluate(({ state }) => ({ save: structuredClone(state.save) }));
  expect(save).toMatchObject({ unlocked: 2, stars: { 1: expect.any(Number) } });
  await page.reload();
  await page.waitForFunction(() => globalThis.__game !== undefined);
  const again = await takeOver(page);
  expect(await again.game.evaluate(({ state }) => structuredClone(state.save))).toEqual(save);
  expect(await page.locator(".bb-total").textContent()).toContain(String(save.stars[1]));
  expect(errors).toEqual([]);
});

/** The parts of the mode's controller that the test replaces, since no platform here shows ads. */
interface Watched extends Shown {
  readonly host: { rewardReady(): boolean; rewarded(): Promise<boolean> };
}

test("an ad gives a lost level five more shots, only once, and nothing if its card is closed meanwhile", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", { query: "level=bubbles" });
  const { game, play, phase, choose, press } = await takeOver(page);
  await game.evaluate((mode) => {
    const { host } = mode as Watched;
    host.rewardReady = () => true;
    host.rewarded = () =>
      new Promise((resolve) => document.addEventListener("ad-over", () => resolve(true), { once: true }));
  });
  const endAd = () => page.evaluate(() => void document.dispatchEvent(new Event("ad-over")));
  /** Fires the last shot of a level whose goal can't be reached. */
  const loseNow = async () => {
    await game.evaluate(({ state }) => {
      state.board!.goals = [{ type: "score", n: 1e6, got: 0 }];
      state.board!.shots = 1;
    });
    await press("Space");
    await play(3);
  };

  await press("Enter");
  await press("Enter");
  await loseNow();
  expect(await phase()).toBe("offer");
  await choose("shots");
  await endAd();
  await page.waitForFunction(({ state }) => state.phase === "settle", game);
  await play(0.3);
  expect(await game.evaluate(({ state }) => [state.phase, state.board!.shots])).toEqual(["aim", 5]);
  await loseNow();
  expect(await phase()).toBe("lost");

  await choose("retry");
  await page.waitForFunction(({ state }) => state.phase === "intro", game);
  await choose("boost");
  await choose("map");
  await endAd();
  await play(0.3);
  expect(await phase()).toBe("map");
  expect(errors).toEqual([]);
});
