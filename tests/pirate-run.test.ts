// Plays the shipped game from the title to a second run: a fight by touch and by keys, the buoy, the results, and the
// shop.
import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { formatMinSec } from "../src/engine/core/time-text";
import type { PirateHost } from "../src/engine/modes/pirate/pirate-host";
import type { PirateRun } from "../src/engine/modes/pirate/rules/state";
import { openBrowser } from "./browser";
import { breakSound, holdTime, openGame, pass, settled } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

/** Presses "play" and waits for the first card. From then on, time passes only when the test lets the ship sail. */
async function takeHelm(page: Page) {
  await page.getByRole("button", { name: "PLAY" }).click();
  await holdTime(page);
  const run = await page.evaluateHandle(
    () => (__game!.slot.controller() as unknown as { run: PirateRun }).run,
  );
  const card = page.locator(".k-card");
  const sail = (seconds: number) =>
    page.evaluate((time) => {
      __game!.sim(time);
    }, seconds);
  await sail(0.1);
  return {
    run,
    card,
    sail,
    choose: async (act: string) => {
      await card.locator(`[data-act="${act}"]`).click();
      await settled(page);
    },
    /** Gives the present state of the rules. */
    log: () =>
      run.evaluate(({ phase, time, vel, hearts, runCoins, save }) =>
        structuredClone({ phase, time, vel, hearts, runCoins, save }),
      ),
    /** Lets the ship sail without a helmsman until it has sunk and a card is open. */
    sink: async () => {
      const afloat = () => run.evaluate(({ phase }) => phase === "play" || phase === "sinking");
      for (let i = 0; i < 150 && (await afloat()); i++) await sail(2);
    },
  };
}

test("the player gets from the title over a fight to the results and the shop, and record and coins are there after a reload", async () => {
  const { page, errors } = await openGame(browser, "PAGE_URL");
  const { run, card, sail, choose, log, sink } = await takeHelm(page);
  await choose("go");
  expect((await log()).phase).toBe("play");

  // Without islands, nothing can turn the ship from its way.
  await run.evaluate(({ things }) => {
    things.length = 0;
  });
  // The ship sails in the direction in which a finger is dragged, wherever it touches the screen.
  const screen = await page.context().newCDPSession(page);
  const touch = (
    type: "touchStart" | "touchMove" | "touchEnd",
    ...touchPoints: { x: number; y: number; id?: number }[]
  ) => screen.send("Input.dispatchTouchEvent", { type, touchPoints });
  await touch("touchStart", { x: 200, y: 600 });
  await touch("touchMove", { x: 290, y: 600 });
  await sail(1);
  expect((await log()).vel.x).toBeGreaterThan(5);
  // Dragging back turns the ship at once, even if the finger has gone too far.
  for (const x of [380, 240]) {
    await touch("touchMove", { x, y: 600 });
    await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn))));
  }
  await sail(1);
  expect((await log()).vel.x).toBeLessThan(-2);
  // Another finger can pause meanwhile.
  const pause = (await page.locator(".bw-pause").boundingBox())!;
  const other = { x: pause.x + 20, y: pause.y + 20, id: 1 };
  // On a busy machine, waiting for the page between the two calls would make the tap too long.
  await Promise.all([touch("touchStart", { x: 240, y: 600, id: 0 }, other), touch("touchEnd", other)]);
  await page.waitForFunction(() => __game!.clock.state === "paused");
  await touch("touchEnd");
  await page.evaluate(() => __game!.menus.onMenu("pause", "resume"));
  await sail(1);
  expect((await log()).vel.x).toBeCloseTo(0, 1);

  // `sim` decides which keys are held. Without a second argument, it is none.
  await page.evaluate(() => __game!.sim(1, ["ArrowUp"]));
  expect((await log()).vel.z).toBeLessThan(-5);

  // A stick that is pushed half way gives half the speed. As long as the player uses keys, it may just be worn.
  for (const [tilt, speed] of [
    [0.5, 0],
    [1, 9.5],
    [0.5, 4.75],
  ]) {
    await page.evaluate((x) => {
      const pad = { connected: true, axes: [x, 0], buttons: [] };
      navigator.getGamepads = () => [pad as unknown as Gamepad];
      return new Promise((drawn) => requestAnimationFrame(() => setTimeout(drawn)));
    }, tilt);
    await sail(1);
    expect((await log()).vel.x).toBeCloseTo(speed, 1);
  }
  await page.evaluate(() => {
    navigator.getGamepads = () => [];
  });

  await sink();
  const down = await log();
  expect([down.phase, down.save.buoys]).toEqual(["offer", 1]);
  await choose("buoy");
  expect(await log()).toMatchObject({ phase: "play", hearts: 3, time: down.time, save: { buoys: 0 } });

  await sink();
  const end = await log();
  expect([end.phase, end.save.bestTime]).toEqual(["results", Math.floor(end.time)]);
  expect(await card.textContent()).toContain("New record!");
  const sunk = await page.evaluate(() => __game!.progress.d.stats.counters?.bw_kills);
  expect(sunk).toBeGreaterThan(0);

  // The player needs coins for the shop.
  await run.evaluate(({ save }) => {
    save.coins = 1100;
  });
  await choose("shop");
  await choose("buy-dmg");
  await choose("buy-buoy");
  const { save } = await log();
  expect(save).toMatchObject({ coins: 640, buoys: 1, up: { dmg: 1 } });

  await choose("back");
  await page.waitForFunction(({ phase }) => phase === "play", run);
  await sail(1);
  expect(await log()).toMatchObject({ hearts: 3, runCoins: 0, save });

  await page.reload();
  await page.waitForFunction(() => globalThis.__game !== undefined);
  const again = await takeHelm(page);
  expect((await again.log()).save).toEqual(save);
  for (const shown of [formatMinSec(save.bestTime), "640"]) {
    expect(await again.card.textContent()).toContain(shown);
  }
  expect(errors).toEqual([]);
});

test("a quick second press does nothing, and a player who leaves when the buoy is offered keeps his record", async () => {
  const { page } = await openGame(browser, "PAGE_URL");
  const { card, choose, sink, log } = await takeHelm(page);
  await choose("go");
  await sink();
  const { time } = await log();
  expect(await card.locator('[data-act="buoy"]').isVisible()).toBe(true);

  // The pause menu shows the button for the language in the place of the pause button.
  const pause = (await page.locator(".bw-pause").boundingBox())!;
  const { x, y } = { x: pause.x + pause.width / 2, y: pause.y + pause.height / 2 };
  await page.mouse.dblclick(x, y);
  const language = () => page.evaluate(() => document.documentElement.lang);
  expect(await page.evaluate(() => __game!.clock.state)).toBe("paused");
  expect(await language()).toBe("en");
  await page.locator('[data-screen="pause"] .opt-lang').click({ position: { x: 20, y: 20 } });
  expect(await language()).not.toBe("en");

  await page.locator('[data-screen="pause"] [data-act="menu"]').click();
  await page.waitForFunction(() => __game!.clock.state === "title");
  const stored = await page.evaluate(() => localStorage.getItem("brinewake.pirate.survival.save"));
  expect(JSON.parse(stored!)).toMatchObject({ bestTime: Math.floor(time) });
});

test("a watched ad continues a run once and doubles its coins once, and one that fails gives nothing", async () => {
  const { page } = await openGame(browser, "PAGE_URL");
  const { run, card, choose, sink, log } = await takeHelm(page);
  // Only the app has ads. `answer` is what becomes of the next one.
  const answer = (how: "seen" | "closed" | "broken" | "not loaded") =>
    page.evaluate((end) => {
      const { host } = __game!.slot.controller() as unknown as { host: PirateHost };
      const rewarded = async () => {
        if (end === "broken") throw new Error(end);
        return end === "seen";
      };
      Object.assign(host, { adsAllowed: true, rewardReady: () => end !== "not loaded", rewarded });
    }, how);
  const sinkWithoutBuoy = async () => {
    await run.evaluate((now) => {
      now.save.buoys = 0;
      now.runCoins = 40;
    });
    await sink();
    return log();
  };
  await answer("seen");
  await choose("go");
  const down = await sinkWithoutBuoy();
  expect(down.phase).toBe("offer");
  await choose("revive");
  expect(await log()).toMatchObject({ phase: "play", hearts: 3, time: down.time });

  const { phase, runCoins, save } = await sinkWithoutBuoy();
  expect(phase).toBe("results");
  await answer("broken");
  await choose("double");
  expect(await log()).toMatchObject({ runCoins, save });
  expect(await card.locator('[data-act="double"]').count()).toBe(0);
  await choose("again");
  await page.waitForFunction((now) => now.phase === "play", run);

  await answer("closed");
  expect((await sinkWithoutBuoy()).phase).toBe("offer");
  await choose("revive");
  const end = await log();
  expect(end.phase).toBe("results");
  await answer("seen");
  await choose("double");
  expect(await log()).toMatchObject({
    runCoins: 2 * end.runCoins,
    save: { coins: end.save.coins + end.runCoins },
  });
  expect(await card.locator('[data-act="double"]').count()).toBe(0);

  await choose("again");
  await page.waitForFunction((now) => now.phase === "play", run);
  await answer("not loaded");
  expect((await sinkWithoutBuoy()).phase).toBe("results");
  expect(await card.locator('[data-act="double"]').count()).toBe(0);
});

test("in half of a phone's screen, title and shop cut off no button at the side, and no bar covers coins or hearts there or in a wide window", async () => {
  const { page } = await openGame(browser, "PAGE_URL", { width: 360, height: 320 });
  const cut = (buttons: string) =>
    page.evaluate((selector) => {
      const all = [...document.querySelectorAll<HTMLElement>(selector)];
      const isCut = (button: HTMLElement) => {
        const { left, right } = button.getBoundingClientRect();
        return left < 0 || right > innerWidth || button.scrollWidth > button.clientWidth + 2;
      };
      return all.length > 0 ? all.filter(isCut).map(({ textContent }) => textContent) : ["no buttons"];
    }, buttons);
  expect(await cut('#el-ui [data-screen="menu"] button')).toEqual([]);
  const { run, choose, sail } = await takeHelm(page);
  await choose("shop");
  expect(await cut(".bw-buy")).toEqual([]);
  await choose("back");
  await sail(0.1);
  const room = await page.evaluate(() => {
    const [bar, hearts] = [".bw-dist", ".bw-hearts"].map((part) => document.querySelector(part)!);
    return bar.getBoundingClientRect().top - hearts.getBoundingClientRect().bottom;
  });
  expect(room).toBeGreaterThan(0);

  // In a wide window, the bar is between them, even in the smallest one and beside a million coins.
  await page.setViewportSize({ width: 610, height: 610 });
  await run.evaluate(({ save }) => {
    save.coins = 1_234_567;
  });
  await sail(0.1);
  const rooms = await page.evaluate(() => {
    const [coins, bar, hearts] = [".bw-coins", ".bw-dist", ".bw-hearts"].map((part) =>
      document.querySelector(part)!.getBoundingClientRect(),
    );
    return [bar.left - coins.right, hearts.left - bar.right, coins.bottom - bar.bottom].map(Math.sign);
  });
  expect(rooms).toEqual([1, 1, 1]);
});

test("a press down and a press of Enter in the same slow frame choose the button below", async () => {
  const { page } = await openGame(browser, "PAGE_URL");
  const { log } = await takeHelm(page);
  await settled(page);
  await pass(page, 1 / 60, "ArrowDown", "Enter");
  expect((await log()).phase).toBe("shop");
});

test("closing the page when the buoy is offered, or leaving a run by the pause menu, keeps record and coins, and the achievements count them once", async () => {
  const { page } = await openGame(browser, "PAGE_URL");
  const stored = () =>
    page.evaluate(() => JSON.parse(localStorage.getItem("brinewake.pirate.survival.save") ?? "{}") as object);
  const first = await takeHelm(page);
  await first.choose("go");
  await first.sink();
  const { phase, time } = await first.log();
  expect(phase).toBe("offer");
  await first.run.evaluate((run) => Object.assign(run, { things: [], delayed: [], dist: 500, runCoins: 40 }));
  await page.reload();
  expect(await stored()).toMatchObject({ bestTime: Math.floor(time), buoys: 1 });

  await page.waitForFunction(() => globalThis.__game !== undefined);
  const counted = () => page.evaluate(() => __game!.progress.d.stats.counters);
  expect(await counted()).toMatchObject({ bw_dist: 250, bw_coins: 40 });
  const second = await takeHelm(page);
  await second.choose("go");
  await second.run.evaluate(({ save }) => {
    save.coins = 20;
  });
  await second.sail(5);
  // An empty battery tells the page nothing.
  expect(((await stored()) as PirateRun["save"]).coins).toBeGreaterThanOrEqual(20);
  await second.run.evaluate((run) => {
    run.time = 200;
    // The run may have collected other coins on its way.
    run.save.coins = 30;
    Object.assign(run, { things: [], delayed: [], runCoins: 5 });
    // The page hears this before it is closed, but the player may also come back.
    window.dispatchEvent(new Event("pagehide"));
    run.runCoins = 7;
  });
  await page.evaluate(() => {
    __game!.menus.onMenu("pause", "menu");
  });
  await page.waitForFunction(() => __game!.clock.state === "title");
  expect(await stored()).toMatchObject({ bestTime: 200, coins: 30 });
  expect(await counted()).toMatchObject({ bw_dist: 250, bw_coins: 47 });
});

test("progress that is erased during a run doesn't come back", async () => {
  const { page } = await openGame(browser, "PAGE_URL");
  const { run, choose, sail } = await takeHelm(page);
  await choose("go");
  await sail(5);
  await run.evaluate((now) => Object.assign(now, { things: [], delayed: [], time: 200, dist: 500 }));
  await page.evaluate(() => {
    const { menus } = __game!;
    menus.pause();
    for (let i = 0; i < 2; i++) menus.eraseProgress();
  });
  await page.waitForFunction(() => __game!.clock.state === "title");
  const left = await page.evaluate(() => [
    __game!.progress.d.stats.counters,
    localStorage.getItem("brinewake.pirate.survival.save"),
  ]);
  expect(left).toEqual([undefined, null]);
});

test("who stays afloat to the end sees the results, even if their sound fails", async () => {
  const { page } = await openGame(browser, "PAGE_URL");
  const { run, card, choose, sail } = await takeHelm(page);
  await choose("go");
  await run.evaluate((now) => {
    now.time = now.config.survivalGoal;
  });
  await breakSound(page, "bw_win");
  await expect(sail(0.1)).rejects.toThrow("broken sound");
  await expect.poll(() => card.textContent()).toContain("You survived!");
});

test("closing the page while the coins of a sunken boss are still flying keeps them", async () => {
  const { page } = await openGame(browser, "PAGE_URL", { query: "boss" });
  const { run, choose, sail, log } = await takeHelm(page);
  await choose("go");
  const state = () => run.evaluate(({ bossState }) => bossState);
  for (let i = 0; i < 100 && (await state()) !== "dying"; i++) {
    await run.evaluate((now) => {
      now.hearts = 3;
      if (now.boss) now.boss.hp = Math.min(now.boss.hp, 0.1);
    });
    await sail(0.2);
  }
  const flying = await run.evaluate(({ things }) => things.filter(({ pulled }) => pulled).length);
  expect(flying).toBeGreaterThan(10);
  const { coins } = (await log()).save;
  await page.reload();
  await page.waitForFunction(() => globalThis.__game !== undefined);
  const again = await takeHelm(page);
  expect((await again.log()).save.coins).toBeGreaterThanOrEqual(coins + flying);
});

test.each([
  [390, 844],
  [844, 390],
  [420, 390],
  [1024, 768],
])("at %i x %i, no achievement covers a boss's health bar or a banner", async (width, height) => {
  const { page } = await openGame(browser, "PAGE_URL", { query: "boss", width, height });
  const { run, choose, sail } = await takeHelm(page);
  await choose("go");
  await run.evaluate((now) => {
    now.bonusHearts = 5;
  });
  await sail(4);
  // A banner doesn't rise into the bar at its end either.
  const risen = await run.evaluate(({ events }) => {
    events.banner("heart");
    __game!.sim(0.1);
    const banner = document.querySelector(".bw-banner")!;
    const [first, last] = [1000, 2600].map((age) => {
      banner.getAnimations()[0].currentTime = age;
      return banner.getBoundingClientRect().top;
    });
    return first - last;
  });
  expect(risen).toBe(0);
  // The message is measured in the same call, since it vanishes after some seconds.
  const [above, below] = await run.evaluate(async ({ events }) => {
    events.achieve("bw_revive", 1);
    __game!.sim(0.1);
    // A timer shows the message.
    await new Promise((later) => setTimeout(later));
    const [bar, news, banners] = [".bw-bossbar", ".toast.on", ".bw-banners"].map((part) =>
      document.querySelector(part)!.getBoundingClientRect(),
    );
    return [news!.top - bar!.bottom, banners!.top - news!.bottom];
  });
  expect(above).toBeGreaterThanOrEqual(0);
  expect(below).toBeGreaterThanOrEqual(0);
});
