// Plays the shooter as a player would: from the lobby through shop, rounds and result to a rematch, and once more
// after a reload.
import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { StrikeGame } from "../src/engine/modes/strike/strike-game";
import { openBrowser } from "./browser";
import { celebrate, holdTime, openGame } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

/** Stops the game's time, which then passes only when the test lets it. */
async function start(page: Page) {
  await holdTime(page);
  const game = await page.evaluateHandle(() => __game!.slot.controller() as unknown as StrikeGame);
  return {
    game,
    /** Lets time pass, and draws a frame at its end, so that the page shows what the test presses next. */
    play: (seconds: number, hold: string[] = [], press: string[] = []) =>
      page.evaluate((args) => void __game!.sim(...args), [seconds, hold, press] as const),
    press: (name: string) => page.getByRole("button", { name }).click(),
    /** Lets the player defeat all enemies. */
    win: () =>
      game.evaluate(({ played }) => {
        const { human, match } = played!;
        match.phase = "live";
        for (const agent of match.agents)
          if (agent.team === 1) match.damage(agent, human, 500, true, "rifle");
        __game!.sim(0.1);
      }),
    text: async (selector: string) => (await page.locator(selector).innerText()).replace(/\s+/g, " "),
  };
}

test("the player gets from the lobby through shop, rounds and result to a rematch, and his choices are there after a reload", async () => {
  const { errors, page } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=cheese-market",
    width: 844,
    height: 480,
    stored: { "playground.strike.prefs": '{"mode":"bomb9","sheet":"lumo","sens":1.5}' },
  });
  const { game, play, press, text, win } = await start(page);
  const chosen = () => page.locator(".rf-lobby .on b").allInnerTexts();
  expect(await chosen()).toEqual(["Cheesebomb 5v5", "Normal", "Random", "Lumo"]);
  for (const choice of ["Attack", "Easy", "Cheesebomb 3v3"]) await press(choice);

  await press("Visuals");
  await press("Dark");
  await press("Tritanopia");
  await press("Close");

  await press("START");
  await game.evaluate(({ played }) => {
    played!.human.money = 3000;
  });
  await play(0.1, [], ["KeyB"]);
  // In the game, Space makes the hero jump and buys nothing.
  await play(0.1, [], ["Space"]);
  expect(await text(".rf-shop header")).toContain("¢ 3000");
  await play(0.1, [], ["Digit3"]);
  expect(await text(".rf-shop header")).toContain("¢ 100");
  await play(0.1, [], ["KeyB"]);
  expect(await text(".rf-gun")).toContain("Cheddar Rifle 25");

  const from = await game.evaluate(({ played }) => {
    const { human, match } = played!;
    match.phaseT = 0;
    human.nades = 1;
    return [...human.pos];
  });
  await play(0.5, ["KeyW"]);
  expect(await game.evaluate(({ played }) => played!.human.pos)).not.toEqual(from);
  await play(0.1, ["Space"], ["Space"]);
  expect(await game.evaluate(({ played }) => played!.human.grounded)).toBe(false);
  for (const slot of [3, 2, 1]) {
    await play(0.5, [`Digit${slot}`]);
    expect(await game.evaluate(({ played }) => played!.human.slot)).toBe(slot);
  }
  await page.mouse.move(400, 200);
  await page.mouse.down();
  await play(0.4);
  await page.mouse.up();
  expect(await text(".rf-gun")).toMatch(/Cheddar Rifle 2[0-4]/);
  await page.mouse.down({ button: "right" });
  await play(0.1);
  expect(await game.evaluate(({ played }) => played!.human.aiming)).toBe(true);
  await page.mouse.up({ button: "right" });
  // Nobody hears it when a button is released over another window.
  const loaded = await text(".rf-gun");
  await page.mouse.down();
  await page.evaluate(() => window.dispatchEvent(new Event("blur")));
  await play(0.4);
  expect(await text(".rf-gun")).toBe(loaded);
  await page.mouse.up();
  // The button at the mouse's side doesn't leave the page in a fight.
  const leaves = await page.evaluate(() => {
    const release = new MouseEvent("mouseup", { button: 3, bubbles: true, cancelable: true });
    return document.querySelector("canvas")!.dispatchEvent(release);
  });
  expect(leaves).toBe(false);

  await win();
  expect(await text(".rf-banner")).toContain("ROUND WON");
  await play(0.05, ["Tab"]);
  await page.evaluate(() => {
    __game!.input.simHold(["Tab"]);
    __game!.loop.frame(1 / 60, false);
  });
  expect(await text(".rf-board")).toContain("Your team · Attack — 1");

  await play(0.1, [], ["Escape"]);
  expect(await page.evaluate(() => __game!.clock.state)).toBe("paused");
  await page.locator('.screen-pause [data-act="controls"]').click();
  expect(await page.locator(".screen-controls output").textContent()).toBe("1.50");
  await page.locator('.screen-controls [data-act="back"]').click();
  // A key that is pressed in the menu opens no shop.
  await play(0.1, [], ["KeyB"]);
  await play(0.1, [], ["Escape"]);
  expect(await page.evaluate(() => __game!.clock.state)).toBe("playing");
  expect(await page.locator(".rf-shop").count()).toBe(0);

  await game.evaluate(({ played }) => {
    const { match } = played!;
    match.score[0] = match.cfg.roundsToWin - 1;
    match.phaseT = 0;
  });
  await play(0.2);
  await win();
  await celebrate(page, () => play(4.2));
  expect(await text(".rf-result")).toMatch(/VICTORY! 4 × 0/);
  await press("Rematch");
  expect(await game.evaluate(({ played, stage }) => [stage, played!.match.round])).toEqual(["match", 1]);

  await page.reload();
  await start(page);
  expect(await chosen()).toEqual(["Cheesebomb 3v3", "Easy", "Attack", "Lumo"]);
  await press("Visuals");
  expect(await page.locator(".rf-visual .rf-choice.on").allInnerTexts()).toEqual(["Dark", "Tritanopia"]);
  expect(errors).toEqual([]);
});

test("the names of friends who stand together don't cover each other", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=cheese-market",
    width: 844,
    height: 480,
    stored: { "playground.strike.prefs": '{"mode":"mayhem"}' },
  });
  const { game, press } = await start(page);
  await press("START");
  const [shown, overlaps] = await game.evaluate(({ played }) => {
    const { human, match } = played!;
    const { pos, yaw } = human;
    const friends = match.agents.filter(({ human: own, team }) => team === 0 && !own);
    for (let frame = 0; frame < 4; frame++) {
      for (const [i, friend] of friends.entries()) {
        friend.pos[0] = pos[0] - Math.sin(yaw) * 8 + i / 10;
        friend.pos[2] = pos[2] - Math.cos(yaw) * 8 + i / 10;
      }
      __game!.loop.frame(1 / 60, false);
    }
    const boxes = [...document.querySelectorAll(".rf-labels > :not([hidden]) > b")].map((name) =>
      name.getBoundingClientRect(),
    );
    // Names may overlap a little at their ends, but no name may cover the middle of another.
    const hidden = boxes.filter(({ height, width, x, y }) => {
      const under = boxes.filter(
        ({ bottom, left, right, top }) =>
          left < x + width / 2 && x + width / 2 < right && top < y + height / 2 && y + height / 2 < bottom,
      );
      return under.length > 1;
    });
    return [boxes.length, hidden.length];
  });
  expect(shown).toBeGreaterThan(0);
  expect(overlaps).toBe(0);
});

test("from above, the aim stays under the mouse when the window grows", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=cheese-market-above",
    width: 844,
    height: 480,
  });
  const { play, press } = await start(page);
  await press("START");
  await page.setViewportSize({ width: 1280, height: 800 });
  await page.mouse.move(320, 200);
  const aim = async () => {
    await play(0.1);
    return page.evaluate(() => {
      const { style } = document.querySelector<HTMLElement>('[style*="--aim-x"]')!;
      return ["--aim-x", "--aim-y"].map((name) => style.getPropertyValue(name));
    });
  };
  await expect.poll(aim).toEqual(["25%", "25%"]);
});

test("Escape closes neither the lobby nor the result, though a fight ended while its weapon card was open", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=cheese-market",
    stored: { "playground.strike.prefs": '{"mode":"mayhem"}' },
  });
  const { game, play, press } = await start(page);
  await press("START");
  await play(0.1, [], ["KeyB"]);
  expect(await page.locator(".rf-overlay.buy").count()).toBe(1);
  await game.evaluate(({ played }) => {
    played!.match.phaseT = 0;
  });
  await play(5);
  await page.locator('.rf-result [data-act="lobby"]').click();
  for (let i = 0; i < 2; i++) await play(0.1, [], ["Escape"]);
  expect(await page.evaluate(() => __game!.clock.state)).toBe("playing");
  expect(await page.locator(".rf-lobby").isVisible()).toBe(true);
});

test("a phone shows the market, says what it lacks and offers a way out, and the first key opens the lobby", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=cheese-market&touch",
    width: 390,
    height: 844,
  });
  const { game, play, press, text } = await start(page);
  await play(0.1);
  expect(await text(".rf-hint")).toBe("You need a keyboard and a mouse to play");
  expect(await page.locator(".rf-lobby, .rotate-hint:not(.hidden)").count()).toBe(0);
  await press("Pause");
  expect(await page.evaluate(() => __game!.clock.state)).toBe("paused");
  await press("Continue");
  await page.keyboard.press("KeyW");
  await play(0.1);
  await press("START");
  expect(await game.evaluate(({ stage }) => stage)).toBe("match");
});
