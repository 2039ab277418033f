// Plays the platformer as a player would: from the first coin over a lost life to the last mast, and once more by
// touch.
import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { Plat3dGame } from "../src/engine/modes/plat3d/plat3d-game";
import { openBrowser } from "./browser";
import { breakSound, celebrate, holdTime, openGame, settled } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

/** Stops the game's time, which then passes only when the test lets it. */
async function start(page: Page) {
  await holdTime(page);
  const game = await page.evaluateHandle(() => __game!.slot.controller() as unknown as Plat3dGame);
  return {
    play: (seconds: number, hold: string[] = [], press: string[] = []) =>
      page.evaluate((args) => void __game!.sim(...args), [seconds, hold, press] as const),
    /** Holds a touch button for some time. Both happen in one call, since the page forgets presses while its time
     * stands still. */
    thumb: (button: string, seconds: number) =>
      page.evaluate(
        ([name, time]) => {
          document.querySelector(`.p3-touch .${name}`)!.dispatchEvent(new PointerEvent("pointerdown"));
          __game!.sim(time);
        },
        [button, seconds] as const,
      ),
    /** Lets the hero fall onto a place of the level. */
    drop: (...place: [x: number, y: number, z: number]) =>
      game.evaluate(({ run: { hero } }, at) => {
        hero.pos.splice(0, 3, ...at);
        hero.vel.fill(0);
        hero.grounded = false;
      }, place),
    hero: () =>
      game.evaluate(({ run: { hero, session, stomps } }) => ({
        pos: hero.pos.map(Math.round),
        hearts: hero.hearts,
        coins: session.coins,
        lives: session.lives,
        stomps,
      })),
  };
}

const MEADOW_CAT = 0;

test("by keys the hero collects a coin, beats a cat, loses a life and reaches the mast, his cheese is stored, and his last life ends the game", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=mill-hill",
    width: 1280,
    height: 800,
  });
  const { drop, hero, play } = await start(page);

  await play(0.8, ["KeyW", "KeyA"]);
  expect((await hero()).coins).toBeGreaterThan(0);
  expect(await page.locator(".p3-coins").textContent()).toBe(`× ${(await hero()).coins}`);

  const [x, y, z] = await page.evaluate((cat) => {
    const { run } = __game!.slot.controller() as unknown as Plat3dGame;
    return run.objects.foes[cat].pos;
  }, MEADOW_CAT);
  await drop(x, y + 2.5, z);
  await play(0.4);
  expect(await hero()).toMatchObject({ stomps: 1, hearts: 3 });

  await drop(0, 4, -36);
  await play(0.3);
  await drop(0, -8.9, -30);
  await play(2);
  expect(await hero()).toMatchObject({ pos: [0, 4, -36], lives: 4, hearts: 3 });

  // If Space ends the pause, it doesn't also make the hero jump. Nor does a press just before the pause.
  await page.evaluate(() => {
    __game!.input.simPress("Space");
    __game!.loop.frame(0, false);
  });
  await play(0.1, [], ["Escape"]);
  expect(await page.evaluate(() => __game!.clock.state)).toBe("paused");
  await settled(page);
  await play(0.1, [], ["Space"]);
  expect(await hero()).toMatchObject({ pos: [0, 4, -36] });
  expect(await page.evaluate(() => __game!.clock.state)).toBe("playing");

  await drop(-5.5, 14, -61);
  await play(0.3);
  await drop(3, 15, -58);
  // The win and the cheese are stored even if their sound fails.
  await breakSound(page, "p3_flag");
  await expect(play(1)).rejects.toThrow("broken sound");
  await celebrate(page, () => play(3.5));
  const card = page.locator(".screen:visible .stats");
  await expect.poll(() => card.textContent()).toContain("1/5");
  expect(await card.textContent()).toContain("20%");

  await page.reload();
  const again = await start(page);
  expect(await page.locator(".p3-ch").evaluateAll((all) => all.map((icon) => icon.className))).toEqual([
    ...Array.from({ length: 4 }, () => "p3-ch"),
    "p3-ch old",
  ]);
  await again.play(0.1);
  const run = await page.evaluateHandle(() => (__game!.slot.controller() as unknown as Plat3dGame).run);
  const yaw = await run.evaluate(({ camYaw }) => camYaw);
  await again.play(0.5, ["KeyW"]);
  await again.play(0.1, ["KeyW", "KeyC"], ["Space"]);
  expect(await run.evaluate(({ hero }) => hero.longJump)).toBe(true);
  await again.play(1, [], ["KeyE"]);
  expect(await run.evaluate(({ camYaw }) => camYaw)).not.toBeCloseTo(yaw, 1);
  await run.evaluate(({ session }) => {
    session.lives = 1;
  });
  await again.drop(0, -8.9, -30);
  await again.play(3);
  expect(await page.locator(".screen-gameover").isVisible()).toBe(true);
  expect(errors).toEqual([]);
});

test("by touch the stick runs and the button jumps, and a pause releases both", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=clockwork-keep&touch",
    width: 844,
    height: 390,
  });
  const { hero, play, thumb } = await start(page);
  await play(0.1);
  const from = await hero();

  await page.mouse.move(120, 280);
  await page.mouse.down();
  await page.mouse.move(120, 220);
  await play(0.5);
  const there = await hero();
  expect(there.pos[2]).toBeLessThan(from.pos[2] - 1);

  await thumb("pause", 0.1);
  expect(await page.evaluate(() => __game!.clock.state)).toBe("paused");
  expect(await page.locator(".p3-touch").isVisible()).toBe(false);
  await settled(page);
  await play(0.1, [], ["Enter"]);
  await play(0.5);
  const rested = await hero();
  await play(0.3);
  expect((await hero()).pos).toEqual(rested.pos);

  await thumb("thumbJump", 0.25);
  expect((await hero()).pos[1]).toBeGreaterThan(rested.pos[1]);
});
