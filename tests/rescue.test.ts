// Plays the rescue game as a player would: by keys from the first baby to the best time, and by touch.
import type { Browser } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { RescueGame } from "../src/engine/modes/rescue/rescue-game";
import { openBrowser } from "./browser";
import { breakSound, celebrate, hear, holdTime, openGame } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

const BEST = "playground.rescue.best";

/** Opens the level and stops its time. The foes stand still until a test needs them. */
async function openRescue(query = "") {
  const { errors, page } = await openGame(browser, "PLAYGROUND_URL", {
    query: `level=midnight-pantry${query}`,
    width: 844,
    height: 390,
  });
  const start = async () => {
    await holdTime(page);
    return page.evaluateHandle(() => {
      const { state } = __game!.slot.controller() as unknown as RescueGame;
      for (const foe of state.foes) foe.spawn = 1000;
      return state;
    });
  };
  const state = await start();
  return {
    page,
    errors,
    state,
    start,
    press: (seconds: number, held: string[] = [], hit: string[] = []) =>
      page.evaluate(
        ([time, hold, codes]) => {
          __game!.sim(time, hold, codes);
        },
        [seconds, held, hit] as const,
      ),
    /** Lets the hero walk through a place, so that he meets whatever is there. */
    visit: (x: number, y: number) =>
      state.evaluate(
        ({ hero }, [left, feet]) => {
          Object.assign(hero, { x: left - 0.8, y: feet, vy: 0 });
          __game!.sim(0.25, ["ArrowRight"]);
        },
        [x, y] as const,
      ),
    hud: async () => (await page.locator(".rc-hud").innerText()).replace(/\s+/g, " "),
  };
}

test("the hero collects babies, loses his line, stuns a cat and reaches the burrow, and the best time is there after a reload", async () => {
  const { errors, hud, page, press, start, state, visit } = await openRescue();
  // Another window has stored a time for another level, and the time of this level is damaged.
  await page.evaluate((key) => {
    localStorage.setItem(key, '{"midnight-pantry":"fast","roof-gardens":30}');
  }, BEST);
  for (const [x, y] of [
    [16, 0.5],
    [23, 0.5],
    [26, 3.5],
  ] as const) {
    await visit(x, y);
  }
  expect(await hud()).toContain("0/7 line ×3");

  await state.evaluate(({ chain, foes }) => {
    const { x, y } = chain[1].body;
    Object.assign(foes[0], { spawn: 0 });
    Object.assign(foes[0].body, { x, y });
  });
  expect(await hear(page, 0.02)).toContain("The line broke!");
  expect(await state.evaluate(({ chain }) => chain.length)).toBeLessThan(2);

  await visit(7, 3.5);
  await state.evaluate(({ foes, hero }) => {
    Object.assign(hero, { x: 2, y: 0.5 });
    Object.assign(foes[0].body, { x: 5, y: 0.5 });
  });
  await press(0.5, [], ["KeyX"]);
  expect(await hud()).toContain("000100");

  await state.evaluate(({ babies, hero }) => {
    for (const baby of babies) {
      baby.cool = 0;
      Object.assign(baby.body, { x: hero.x, y: hero.y });
    }
  });
  await press(0.1);
  // The win and its time are stored even if their sound fails.
  await breakSound(page, "rc_clear");
  await expect(visit(9, 0.5)).rejects.toThrow("broken sound");
  await press(0.1);
  expect(await hud()).toContain("7/7");
  expect(await hud()).toContain("005000");
  await celebrate(page, () => press(4));
  expect((await page.locator(".screen").innerText()).replace(/\s+/g, " ")).toContain("Pups 7/7 Points 5");

  // The title shows the level as its picture, which takes no points away. In the next play the level's points wait until
  // it is won, too, and who leaves its celebration keeps them with the bonus.
  await page.evaluate(() => __game!.menus.restart("menu"));
  await page.waitForFunction(() => __game!.clock.state === "title" && !__game!.change.busy);
  await page.evaluate(() => __game!.playEntry.start(__game!.level.def, true));
  const again = await start();
  expect(await again.evaluate(({ run }) => run.score)).toBe(0);
  const kept = await again.evaluate((rescue) => {
    Object.assign(rescue, { clear: 0.1, time: 80 });
    rescue.run.score = 9000;
    __game!.slot.controller()!.leave!();
    return rescue.run.score;
  });
  expect(kept).toBe(9100);

  await page.reload();
  await start();
  await press(0.1);
  expect(await hud()).toMatch(/Best 0:0\d/);
  // The hint at the level's start leaves room for the best time.
  const hint = (await page.locator(".hint").boundingBox())!;
  const numbers = (await page.locator(".rc-box.rc-right").boundingBox())!;
  expect(hint.x + hint.width).toBeLessThan(numbers.x);
  const times = await page.evaluate((key) => JSON.parse(localStorage.getItem(key)!) as unknown, BEST);
  expect(times).toEqual({ "midnight-pantry": expect.any(Number), "roof-gardens": 30 });
  expect(errors).toEqual([]);
});

test("restarting takes back the level's points, and after the last life a card shows the results of the run", async () => {
  const { errors, hud, page, press, start, state: first } = await openRescue();
  await first.evaluate(({ run }) => {
    run.score = 900;
  });
  // The control hints show at the start, and again after a pause.
  await press(10);
  const keys = page.locator(".rc-hints.on");
  expect(await keys.count()).toBe(0);
  const card = page.locator(".screen-pause");
  await press(0.1, [], ["Escape"]);
  await card.locator("button").first().dispatchEvent("click");
  await press(0.1);
  expect(await keys.innerText()).toContain("Throw");

  await press(0.1, [], ["Escape"]);
  await card.getByText("Restart level").dispatchEvent("click");
  await page.waitForFunction((old) => {
    const mode = __game!.slot.controller() as unknown as RescueGame;
    return mode.state !== old;
  }, first);
  const state = await start();
  await press(0.1);
  expect(await hud()).toContain("000000");

  await state.evaluate((rescue) => {
    Object.assign(rescue.run, { lives: 1, score: 1200 });
    rescue.babies[0].state = "saved";
    rescue.saved = 1;
    Object.assign(rescue.foes[0], { spawn: 0 });
    Object.assign(rescue.foes[0].body, { x: rescue.hero.x, y: rescue.hero.y });
  });
  await press(4);
  const end = (await page.locator(".screen-gameover").innerText()).replace(/\s+/g, " ");
  expect(end).toContain("Pups 1/7 Points 1200");
  expect(errors).toEqual([]);
});

test("by touch the hero runs, jumps and drops through a shelf, and a pause releases all buttons", async () => {
  const { errors, page, press, state } = await openRescue("&touch");
  /** Touches a button and lets time pass. Both happen in one call, since a press is forgotten at the end of its
   * frame. */
  const thumb = (name: string, event: "pointerdown" | "pointerup", seconds: number) =>
    page.locator(`.rc-touch .rc-${name}`).evaluate(
      (button, [type, time]) => {
        button.dispatchEvent(new PointerEvent(type, { pointerId: 1, isPrimary: true }));
        __game!.sim(time);
      },
      [event, seconds] as const,
    );
  const hero = () => state.evaluate(({ hero: { grounded, x, y } }) => ({ grounded, x, y }));
  // The mouse is 22 pixels high, and a block 30.
  const rows = await page.evaluate(() => __game!.slot.controller()!.viewH);
  expect((390 / rows) * (22 / 30)).toBeGreaterThan(32);
  await state.evaluate((rescue) => Object.assign(rescue.hero, { x: 4, y: 3.5 }));
  await press(0.1);
  await thumb("jump", "pointerdown", 0.2);
  expect((await hero()).y).toBeGreaterThan(5);
  await thumb("jump", "pointerup", 1);
  expect(await hero()).toMatchObject({ grounded: true, y: 3.5 });
  await thumb("down", "pointerdown", 1);
  await thumb("down", "pointerup", 0.1);
  expect(await hero()).toMatchObject({ grounded: true, y: 0.5 });

  await thumb("right", "pointerdown", 0.3);
  expect((await hero()).x).toBeGreaterThan(5);
  // A thumb that slides to another arrow steers by that arrow.
  const left = (await page.locator(".rc-touch .rc-left").boundingBox())!;
  const before = (await hero()).x;
  await page.locator(".rc-touch .rc-right").evaluate((button, { height, width, x, y }) => {
    const to = { clientX: x + width / 2, clientY: y + height / 2 };
    const slide = (type: string, at: PointerEventInit) =>
      button.dispatchEvent(new PointerEvent(type, { pointerId: 1, isPrimary: true, ...at }));
    slide("pointerdown", {});
    slide("pointermove", to);
    __game!.sim(0.5);
    slide("pointerup", to);
  }, left);
  const slid = (await hero()).x;
  expect(slid).toBeLessThan(before - 1);
  await press(1);
  const still = (await hero()).x;
  await press(0.2);
  expect((await hero()).x).toBe(still);
  await thumb("right", "pointerdown", 0.1);
  await thumb("pause", "pointerdown", 0.1);
  expect(await page.locator(".rc-touch").isVisible()).toBe(false);
  await page.locator(".screen button").first().dispatchEvent("click");
  await press(0.5);
  const { x } = await hero();
  await press(0.5);
  expect((await hero()).x).toBe(x);
  expect(errors).toEqual([]);
});
