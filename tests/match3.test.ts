// Plays match-3 from its first card to a win by touch and a loss by keys. Stars are still there after a reload.
import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { Match3Round } from "../src/engine/modes/match3/rules/round";
import type { Match3View } from "../src/engine/modes/match3/view/match3-view";
import { openBrowser } from "./browser";
import { holdTime, openGame, settled } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

interface Shown {
  readonly round: Match3Round;
  readonly view: Match3View;
  readonly host: { rewardReady(): boolean; rewarded(): Promise<boolean> };
  begin(): void;
}

declare global {
  /** Ends the ad that the test shows, so that the player gets the reward. */
  var __endAd: () => void;
}

/** Stops the game's time, which then passes only when the test lets it. */
async function takeOver(page: Page) {
  await holdTime(page);
  // The controller is looked up for each call, since a retry makes a new one.
  const round = <T>(read: (shown: Shown) => T) =>
    page.evaluate(`(${read.toString()})(__game.slot.controller())`) as Promise<T>;
  const play = (seconds: number) =>
    page.evaluate((time) => {
      // The game counts no frame as longer than this.
      for (let left = time; left > 0; left -= 0.05) __game!.loop.frame(0.05, false);
    }, seconds);
  await play(0.1);
  return {
    round,
    play,
    phase: () => round(({ round: { phase } }) => phase),
    press: (...codes: string[]) =>
      page.evaluate((all) => {
        for (const code of all) __game!.sim(1 / 60, [], [code]);
      }, codes),
  };
}

test("a level can be won by touch and lost by keys, and its stars are there after a reload", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", { query: "level=match3-01" });
  const { round, play, phase, press } = await takeOver(page);
  const screen = await page.context().newCDPSession(page);
  const touch = (type: "touchStart" | "touchMove" | "touchEnd" | "touchCancel", x?: number, y = 0) =>
    screen.send("Input.dispatchTouchEvent", { type, touchPoints: x === undefined ? [] : [{ x, y }] });
  const untilDone = async () => {
    for (let i = 0; i < 60 && (await phase()) !== "done"; i++) await play(0.5);
  };

  expect(await phase()).toBe("intro");
  await page.locator('.k-card [data-act="go"]').click();
  await settled(page);
  await play(1.5);
  // Gives the two cells of the best move, as places on the screen.
  const [from, to] = await round(({ round: { board }, view }) =>
    board.findHint()!.map((cell) => {
      const [r, c] = board.rc(cell);
      return view.placeOf(r, c);
    }),
  );
  // A touch that the system cancels swaps nothing.
  await touch("touchStart", from.x, from.y);
  await touch("touchCancel");
  expect([await phase(), await round(({ round: { board } }) => board.moves)]).toEqual(["idle", 20]);

  // With these numbers, one move wins, and one is left over.
  await round(({ round: { board } }) => {
    board.goals.splice(0, 1, { type: "score", n: 60, got: 0 });
    board.moves = 2;
  });
  await touch("touchStart", from.x, from.y);
  await touch("touchMove", to.x, to.y);
  await touch("touchEnd");
  expect(await phase()).toBe("swap");
  // The win is stored as soon as the goal is met, while the tiles still fall.
  await play(0.4);
  expect(await page.evaluate(() => __game!.progress.level("match3-01").done)).toBe(true);
  expect(["pop", "fall"]).toContain(await phase());
  // If the page goes away during the bonus, the rest of it counts at once.
  for (let i = 0; i < 60 && (await phase()) !== "bonus"; i++) await play(0.1);
  await play(1.3);
  await page.evaluate(() => window.dispatchEvent(new Event("pagehide")));
  expect(await phase()).toBe("won");
  await untilDone();
  await play(2);
  expect(await page.evaluate(() => __game!.ui.current)).toBe("complete");
  // Messages appear below the board, also while a card is open.
  const news = await page.evaluate(() => document.querySelector(".ach-pop")!.getBoundingClientRect().top);
  expect(news).toBeGreaterThan(700);
  const stars = () => page.evaluate(() => __game!.progress.level("match3-01").stars.length);
  const won = await stars();
  expect(won).toBeGreaterThan(0);

  await page.evaluate(() => {
    __game!.clock.frozen = false;
  });
  await page.locator('.screen-complete [data-act="retry"]').click();
  await takeOver(page);

  // A player who begins while the ad is still loading plays without its reward.
  await round((mode) => {
    mode.host.rewardReady = () => true;
    mode.host.rewarded = () =>
      new Promise((resolve) => {
        globalThis.__endAd = () => resolve(true);
      });
    mode.begin();
  });
  await page.locator('.k-card [data-act="boost"]').click();
  await press("ArrowUp", "Enter");
  await page.evaluate(() => __endAd());
  expect([await phase(), await round(({ round: { board } }) => board.specials())]).toEqual(["idle", []]);

  await round(({ round: { board } }) => board.goals.splice(0, 1, { type: "score", n: 1e6, got: 0 }));
  await press("ArrowRight");
  expect(await round(({ round: { cursor } }) => cursor)).toBe(1);
  const playLastMove = async () => {
    // The test puts the cursor at the best move, and keys do the rest.
    const way = await round(({ round: game }) => {
      const [a, b] = game.board.findHint()!;
      game.board.moves = 1;
      game.cursor = a;
      return b === a + 1 ? "KeyD" : "KeyS";
    });
    await press("Space", way);
    expect(await phase()).toBe("swap");
    for (let i = 0; i < 60 && (await phase()) !== "lost"; i++) await play(0.25);
  };
  await playLastMove();
  // A player who is far from the goal isn't told that it was close.
  expect(await page.locator(".m3-banner").innerText()).toBe("Out of moves!");
  // An ad gives him five more moves, but only once.
  await play(2);
  await page.locator('.k-card [data-act="moves"]').click();
  await page.evaluate(() => __endAd());
  await expect.poll(phase).toBe("idle");
  expect(await round(({ round: { board } }) => board.moves)).toBe(5);
  await playLastMove();
  await untilDone();
  expect(await page.evaluate(() => __game!.ui.current)).toBe("gameover");

  await page.reload();
  await page.waitForFunction(() => globalThis.__game !== undefined);
  expect(await stars()).toBe(won);
  expect(errors).toEqual([]);
});

test("a finger that lies on a tile while the phone is turned swaps nothing", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=match3-01" });
  const { round, play, phase } = await takeOver(page);
  await page.locator('.k-card [data-act="go"]').click();
  await settled(page);
  await play(1.5);
  const chosen = () => round(({ round: { sel } }) => sel >= 0);
  const tile = await round(({ round: { board }, view }) => {
    const [r, c] = board.rc(board.findHint()![0]);
    return view.placeOf(r, c);
  });
  const screen = await page.context().newCDPSession(page);
  const touch = (type: "touchStart" | "touchMove", x: number, y: number) =>
    screen.send("Input.dispatchTouchEvent", { type, touchPoints: [{ x, y }] });
  await touch("touchStart", tile.x, tile.y);
  expect(await chosen()).toBe(true);
  await page.setViewportSize({ width: 844, height: 390 });
  await page.waitForFunction(() => innerWidth > innerHeight);
  // This is the same spot on the glass.
  await touch("touchMove", tile.y, 390 - tile.x);
  expect([await phase(), await chosen()]).toEqual(["idle", false]);
});
