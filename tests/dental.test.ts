// Plays the dental mode as a player would with a finger: opens the mouth, brushes, works in the mirror, and changes
// the style.
import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { DentalMirror } from "../src/engine/modes/dental/mirror/mirror";
import type { Mouth, MouthSpot } from "../src/engine/modes/dental/mouth/mouth";
import type { ToolView } from "../src/engine/modes/dental/tool/tool-view";
import { openBrowser } from "./browser";
import { celebrate, hasArrived, holdTime, openGame } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

const SIZE = { width: 640, height: 400 };

/** Opens a level and stops its time. */
async function openHeld(level: string) {
  const game = await openGame(browser, "PLAYGROUND_URL", { query: `level=${level}`, ...SIZE });
  await holdTime(game.page);
  return game;
}

/** Opens a level with a patient, and ends his first dialog. */
async function openLevel(level: string, open: number) {
  const game = await openHeld(level);
  const { page } = game;
  await listen(page);
  await wait(page, 0.2);
  const opening = () =>
    page.evaluate(() => (__game!.extension.current() as unknown as { mouth: Mouth }).mouth.open);
  // The patient smiles at most, and waits for a tap.
  expect(await opening()).toBeLessThan(0.35);
  const mouth = await page.evaluateHandle(
    () => (__game!.extension.current() as unknown as { mouth: Mouth }).mouth,
  );
  const lips = await mouth.evaluate(({ group }) =>
    __game!.play.host.screenPoint(group.localToWorld(group.position.clone().set(0, -0.4, 1.6))),
  );
  await page.mouse.click(lips.x, lips.y);
  await wait(page, 2);
  await listen(page);
  expect(await mouth.evaluate((each) => each.open)).toBeCloseTo(open);
  return { ...game, mouth };
}

/** Reads a dialog to its end. Each press turns one page of it. */
async function listen(page: Page): Promise<void> {
  while (await page.evaluate(() => __game!.play.talk.open)) {
    await page.mouse.click(320, 205);
    await wait(page, 0.05);
  }
}

/** Lets time pass. Only the mirror needs drawn frames. */
function wait(page: Page, seconds: number, draw = false): Promise<void> {
  return page.evaluate(
    ([frames, drawn]) => {
      for (let i = 1; i <= frames; i++) __game!.loop.frame(1 / 60, drawn && i === frames);
    },
    [Math.round(seconds * 60), draw] as const,
  );
}

/** Resizes the window, and waits until the game has heard of it. */
async function resize(page: Page, size: typeof SIZE): Promise<void> {
  await page.setViewportSize(size);
  await page.waitForFunction((width) => document.querySelector("canvas")!.clientWidth === width, size.width);
}

async function rub(page: Page, x: number, y: number, seconds: number): Promise<void> {
  await page.mouse.move(x, y);
  await page.mouse.down();
  await wait(page, seconds);
  await page.mouse.up();
}

const take = (page: Page, tool: string) =>
  page.locator(".tool-btn", { hasText: tool }).dispatchEvent("pointerdown");

const percent = (page: Page) => page.evaluate(() => __game!.extension.current()!.percent);

test("a tap opens the lips, the brush cleans where it rubs, and a clean mouth ends the level", async () => {
  const { page, errors, mouth } = await openLevel("primeira-limpeza", 0.6);
  await take(page, "Brush");
  for (const part of ["U2E", "U1E", "U1D", "U2D"]) {
    const { x, y } = await mouth.evaluate((each, name) => {
      const tooth = each.parts.get(name)!;
      return __game!.play.host.screenPoint(tooth.localToWorld(tooth.position.clone().set(0, 0.5, 0.3)));
    }, part);
    await rub(page, x, y, 1);
  }
  expect(await percent(page)).toBeGreaterThan(0);

  // Changing the style would remove what the player has cleaned. One touch only asks, and a quick second one doesn't
  // count as the answer. The question vanishes after some time.
  const style = page.locator(".gfx-btn");
  const asked = await style.evaluate(async (button) => {
    const press = () => button.dispatchEvent(new PointerEvent("pointerdown", { bubbles: true }));
    press();
    press();
    const asked = { words: button.textContent, percent: __game!.extension.current()!.percent };
    await new Promise((later) => setTimeout(later, 600));
    press();
    return asked;
  });
  expect(asked.words).toContain("Press again");
  expect(asked.percent).toBeGreaterThan(0);
  await page.waitForFunction(() => __game!.level.comp("mouth3d")?.style === "real");
  expect(await style.textContent()).toContain("in pixels");
  await page.waitForFunction(hasArrived);
  expect(await percent(page)).toBe(0);
  expect(await mouth.evaluate((old) => old.group.parent)).toBeNull();

  await page.evaluate(() => {
    const { mouth: now } = __game!.extension.current() as unknown as { mouth: Mouth };
    now.paint.current.fill(0);
    while (__game!.play.talk.open) __game!.play.talk.advance();
    (__game!.extension.current() as unknown as { effects: { changed: boolean } }).effects.changed = true;
  });
  await page.mouse.move(280, 190);
  // The patient looks at her smile and says goodbye, and only then the level ends.
  await wait(page, 0.5, true);
  expect(await page.locator(".dialog").textContent()).toContain("smooth");
  await celebrate(page, async () => {
    await listen(page);
    await wait(page, 0.1, true);
  });
  expect(await page.locator(".mirror-pip:not(.hidden)").count()).toBe(1);
  expect(await page.evaluate(() => __game!.clock.state)).toBe("complete");
  // The tool lies where the player pressed last, and not inside the mouth, which has closed since the last stroke.
  const tool = await page.evaluate(() => {
    const { instrument } = __game!.extension.current() as unknown as { instrument: ToolView };
    return __game!.play.host.screenPoint(instrument.pos.clone());
  });
  expect(Math.hypot(tool.x - 320, tool.y - 205)).toBeLessThan(10);
  expect(await page.locator(".stats-hud").textContent()).toContain("100%");
  expect(errors).toEqual([]);
});

test("the mirror shows the back of a tooth, and the drill works in the mirror", async () => {
  const { page, errors, mouth } = await openLevel("resgate-do-dente", 0.65);
  await take(page, "Mirror");
  const spot = await page.evaluate(() => {
    const spots = __game!.level.def.mouthSpots as MouthSpot[];
    return spots.find(({ layer, p }) => layer === "carie" && p[2] < 0)!;
  });
  const edge = await mouth.evaluate((each, { part }) => {
    const tooth = each.parts.get(part)!;
    return __game!.play.host.screenPoint(tooth.getWorldPosition(tooth.position.clone()));
  }, spot);
  await rub(page, edge.x, edge.y, 0.1);
  await wait(page, 0.05, true);
  const window = (await page.locator(".mirror-pip:not(.hidden)").boundingBox())!;
  const cavity = await mouth.evaluate((each, { p, part }) => {
    const { mirror } = __game!.extension.current() as unknown as { mirror: DentalMirror };
    const tooth = each.parts.get(part)!;
    const { x, y } = tooth.localToWorld(tooth.position.clone().set(...p)).project(mirror.camera);
    return { x: (x + 1) / 2, y: (1 - y) / 2 };
  }, spot);
  await take(page, "Drill");
  const before = await mouth.evaluate(({ paint }) => paint.current[4]);
  await rub(page, window.x + cavity.x * window.width, window.y + cavity.y * window.height, 2);
  expect(await mouth.evaluate(({ paint }) => paint.current[4])).toBeLessThan(before);
  expect(errors).toEqual([]);
});

/** Counts the visible elements of both kinds, and how many of the first kind overlap one of the second. */
const covered = (page: Page, some: string, others: string) =>
  page.evaluate(
    (each) => {
      const [first, second] = each.map((css) =>
        [...document.querySelectorAll(css)]
          .map((el) => el.getBoundingClientRect())
          .filter(({ width }) => width > 0),
      );
      const overlaps = (a: DOMRect, b: DOMRect) =>
        a.left < b.right && a.right > b.left && a.top < b.bottom && a.bottom > b.top;
      const touched = first.filter((box) => second.some((other) => overlaps(box, other)));
      return [first.length, second.length, touched.length];
    },
    [some, others],
  );

test("in the lesson a tap names a tooth, and the player can give it a cavity and drill it", async () => {
  const { page, errors } = await openHeld("aula-dos-dentes");
  await wait(page, 3, true);
  const { x, y } = await page.evaluate(() => {
    const { mouth } = __game!.extension.current() as unknown as { mouth: Mouth };
    const tooth = mouth.parts.get("U1D")!;
    return __game!.play.host.screenPoint(tooth.localToWorld(tooth.position.clone().set(0, 0.5, 0.3)));
  });
  // Taps the canvas as a finger does, without moving there first.
  const tap = async () => {
    const finger = { clientX: x, clientY: y, pointerType: "touch", isPrimary: true, bubbles: true };
    await page.locator("canvas").first().dispatchEvent("pointerdown", finger);
    await page.locator("canvas").first().dispatchEvent("pointerup", finger);
  };
  const caries = () =>
    page.evaluate(() => {
      const { mouth } = __game!.extension.current() as unknown as { mouth: Mouth };
      const [, second] = mouth.paint.entryOf(mouth.parts.get("U1D")!)!.dirt;
      return Math.max(...Array.from(second.array, (value, i) => (i % 4 === 0 ? value : 0)));
    });
  await tap();
  expect(await page.locator(".edu-info").textContent()).toContain("21");
  // Another style would begin the lesson anew, so one press only asks.
  await page.locator(".gfx-btn").dispatchEvent("pointerdown");
  expect(await page.locator(".gfx-btn").textContent()).toContain("Press again");
  await page.locator(".edu-bar button", { hasText: "Cavity" }).dispatchEvent("pointerdown");
  await tap();
  expect(await caries()).toBe(1);
  await page.locator(".edu-bar button", { hasText: "Treat" }).dispatchEvent("pointerdown");
  await take(page, "Drill");
  await rub(page, x, y, 2);
  expect(await caries()).toBeLessThan(0.5);
  expect(await page.evaluate(() => __game!.clock.state)).toBe("playing");

  // Each number must point at its own tooth. Teeth behind the cheek have no visible number.
  const taught = () =>
    page.evaluate(() => {
      const canvas = document.querySelector("canvas")!;
      return [...document.querySelectorAll<HTMLElement>(".edu-line:not([hidden])")].map((line) => {
        const [clientX, clientY] = line.style.translate.split(" ").map(Number.parseFloat);
        canvas.dispatchEvent(new PointerEvent("pointermove", { clientX, clientY }));
        const named = document.querySelector(".edu-info:not([hidden]) > b")?.textContent;
        return [line.nextElementSibling!.textContent, named];
      });
    });
  const see = async () => {
    for (let frame = 0; frame < 30; frame++) await wait(page, 1 / 60, true);
    const numbers = await taught();
    for (const [number, named] of numbers) expect(named).toBe(number);
    return numbers.map(([number]) => number);
  };
  expect(await see()).toHaveLength(28);

  // On a small phone, the buttons that turn the mouth cover no number.
  await resize(page, { width: 360, height: 640 });
  await see();
  expect(await covered(page, ".edu-num:not([hidden])", ".t-pointer .t-btn")).toEqual([28, 5, 0]);
  await resize(page, SIZE);

  await page.evaluate(() => void __game!.sim(0.3, ["KeyQ"], ["KeyQ"]));
  const numbers = await see();
  expect(numbers).toContain("17");
  expect(numbers).not.toContain("27");

  // The lesson ends when the player has heard the names of all teeth.
  await page.evaluate(() => void __game!.sim(0.3, ["KeyE"], ["KeyE"]));
  await see();
  await page.evaluate(() => {
    const canvas = document.querySelector("canvas")!;
    for (const line of document.querySelectorAll<HTMLElement>(".edu-line:not([hidden])")) {
      const [clientX, clientY] = line.style.translate.split(" ").map(Number.parseFloat);
      canvas.dispatchEvent(new PointerEvent("pointerdown", { clientX, clientY }));
    }
  });
  expect(await page.locator(".edu-info").textContent()).toContain("28/28");
  await wait(page, 0.1);
  expect(await page.evaluate(() => __game!.clock.state)).toBe("complete");
  expect(errors).toEqual([]);
});

test("on a small phone the lesson's first message covers no button, and one button shows the problems", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=aula-dos-dentes&touch",
    width: 667,
    height: 300,
  });
  await page.waitForSelector(".toast > *");
  const buttons = ".edu-mode button, .tool-btn, .t-btn";
  expect(await covered(page, ".toast > *", buttons)).toEqual([1, 13, 0]);
  await page.locator(".edu-leg").dispatchEvent("pointerdown");
  expect(await covered(page, ".edu-legend", buttons)).toEqual([1, 13, 0]);

  const problems = page.locator(".edu-put");
  const shown = async () =>
    Promise.all([".edu-legend", ".edu-bar", ".tool-bar"].map((piece) => page.locator(piece).isVisible()));
  await problems.dispatchEvent("pointerdown");
  expect(await shown()).toEqual([false, true, true]);
  expect(await covered(page, ".edu-bar", ".edu-top, .tool-btn, .t-btn")).toEqual([1, 11, 0]);
  await page.locator(".edu-bar button", { hasText: "Cavity" }).dispatchEvent("pointerdown");
  expect(await shown()).toEqual([false, true, false]);
  await problems.dispatchEvent("pointerdown");
  expect(await shown()).toEqual([false, false, true]);
});

test("on a small upright phone the lesson's messages cover neither a button nor a number, and the way back to the tools is in sight", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=aula-dos-dentes&touch",
    width: 360,
    height: 640,
  });
  await holdTime(page);
  const numbers = ".edu-num:not([hidden])";
  while ((await page.locator(numbers).count()) < 28) await wait(page, 0.1, true);
  await page.evaluate(() => {
    const messages = __game!.ui.el.querySelector(".toast")!;
    messages.replaceChildren();
    __game!.ui.toast("That won’t come off with the polisher! Use: Scaler");
    // It has come up to its place.
    for (const motion of messages.firstElementChild!.getAnimations()) {
      motion.pause();
      motion.currentTime = 1000;
    }
  });
  const buttons = ".edu-mode button, .gfx-btn, .tool-btn, .t-btn";
  expect(await covered(page, ".toast > *", `${buttons}, ${numbers}`)).toEqual([1, 46, 0]);
  expect(await covered(page, buttons, numbers)).toEqual([18, 28, 0]);

  // Whoever puts problems finds the way back to the tools in their place.
  const treat = page.locator(".edu-bar button", { hasText: "Treat" });
  const tools = page.locator(".tool-bar");
  await page.locator(".edu-bar button", { hasText: "Cavity" }).dispatchEvent("pointerdown");
  expect([await treat.isVisible(), await tools.isVisible()]).toEqual([true, false]);
  await treat.dispatchEvent("pointerdown");
  expect([await treat.isVisible(), await tools.isVisible()]).toEqual([false, true]);
});
