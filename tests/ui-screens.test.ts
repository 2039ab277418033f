// Checks every menu screen in every size and language, and that all of them can be used by keys alone and by gamepad
// alone.
import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { TEXT_TABLE } from "../src/engine/texts/translate";
import { openBrowser } from "./browser";
import { hasArrived, openGame, settled } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

const SIZES = [
  [360, 640],
  [390, 844],
  [844, 390],
  [1280, 800],
] as const;
/** A phone held sideways whose browser shows its bars. */
const LOW = [844, 300] as const;

const SCREENS = ["title", "levels", "controls", "achievements", "pause", "gameover", "complete"] as const;

function showScreen(page: Page, screen: (typeof SCREENS)[number]): Promise<void> {
  return page.evaluate((name) => {
    const { menus, ui } = __game!;
    const stats = { time: "1:23", crystals: "1/1", hits: "2", falls: "0", stars: "2/3", percent: "75%" };
    if (name === "complete") ui.showComplete(true, true, stats);
    else if (name === "levels" || name === "controls" || name === "achievements") menus.onMenu("title", name);
    else ui.show(name);
  }, screen);
}

/** Finds what doesn't fit on the screen: elements that are cut off, too small to hit, or wider than their place. */
function faults(page: Page): Promise<string[]> {
  return page.evaluate(() => {
    const found: string[] = [];
    for (const element of document.querySelectorAll<HTMLElement>(".ui .screen *")) {
      const box = element.getBoundingClientRect();
      if (box.width === 0) continue;
      const name = `${element.className || element.localName} "${element.textContent?.trim().slice(0, 30)}"`;
      const scrolls = element.closest(".list, .settings, .grid") !== null;
      const outside = box.left < -1 || box.right > innerWidth + 1;
      const above = !scrolls && (box.top < -1 || box.bottom > innerHeight + 1);
      if (outside || above) found.push(`outside: ${name}`);
      const target = element.matches("button, a");
      if (target && Math.min(box.width, box.height) < 43.5) found.push(`small: ${name}`);
      const inline = getComputedStyle(element).display === "inline";
      if (!inline && element.scrollWidth > element.clientWidth + 2) found.push(`too wide: ${name}`);
    }
    return found;
  });
}

/** Finds visible texts that are still Portuguese, although the table has a translation. */
async function leftovers(page: Page, language: string): Promise<string[]> {
  const texts = await page.evaluate(() =>
    [...document.querySelectorAll(".ui .screen *")]
      .flatMap((element) => [...element.childNodes])
      .flatMap((node) => (node.nodeType === Node.TEXT_NODE ? [node.textContent!.trim()] : [])),
  );
  return texts.filter((text) => {
    const translated = TEXT_TABLE.strings[text]?.[language];
    return translated !== undefined && translated !== text;
  });
}

test.each(Object.keys(TEXT_TABLE.languages))("every screen fits every window in %s", async (language) => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", { query: `lang=${language}` });
  await page.evaluate((code) => {
    document.querySelector<HTMLElement>(`[data-lang="${code}"]`)!.click();
    __game!.clock.frozen = true;
    document.documentElement.classList.add("no-anim");
  }, language);
  const found: Record<string, string[]> = {};
  for (const [width, height] of [...SIZES, LOW]) {
    await page.setViewportSize({ width, height });
    for (const screen of SCREENS) {
      await showScreen(page, screen);
      const list = [...(await faults(page)), ...(language === "pt" ? [] : await leftovers(page, language))];
      if (list.length > 0) found[`${screen} ${width} x ${height}`] = list;
    }
  }
  expect(found).toEqual({});
  expect(errors).toEqual([]);
});

type Press = "up" | "down" | "left" | "right" | "ok" | "back";

/** Waits until the game has noticed a press. */
const frames = (page: Page) =>
  page.evaluate(
    () => new Promise<void>((done) => requestAnimationFrame(() => requestAnimationFrame(() => done()))),
  );

const KEYS: Readonly<Record<Press, string>> = {
  up: "ArrowUp",
  down: "ArrowDown",
  left: "ArrowLeft",
  right: "ArrowRight",
  ok: "Enter",
  back: "Escape",
};
const PAD: Readonly<Record<Press, number>> = { up: 12, down: 13, left: 14, right: 15, ok: 0, back: 1 };

async function pressKey(page: Page, press: Press): Promise<void> {
  await page.keyboard.press(KEYS[press]);
  await frames(page);
}

/** Replaces the browser's gamepads by one that the test controls. */
async function plugPad(page: Page): Promise<void> {
  await page.evaluate(() => {
    const buttons = Array.from({ length: 17 }, () => ({ pressed: false, touched: false, value: 0 }));
    const pad = { connected: true, id: "Pad <b>One</b> (Vendor: 1)", index: 0, axes: [0, 0], buttons };
    navigator.getGamepads = () => [pad as unknown as Gamepad];
  });
}

async function pressPad(page: Page, press: Press): Promise<void> {
  for (const pressed of [true, false]) {
    await page.evaluate(
      ([index, on]) => Object.assign(navigator.getGamepads()[0]!.buttons[index], { pressed: on }),
      [PAD[press], pressed] as const,
    );
    await frames(page);
  }
}

const at = (page: Page) =>
  page.evaluate(() => ({
    screen: __game!.ui.current,
    action: document.querySelector<HTMLElement>(".ui .screen .sel")?.dataset.act,
  }));

test.each([
  ["keys", pressKey],
  ["a gamepad", pressPad],
])("every menu can be reached by %s alone", async (device, press) => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { width: 844, height: 390 });
  if (device !== "keys") await plugPad(page);
  const reach = async (action: string, way: Press = "down") => {
    for (let i = 0; i < 12 && (await at(page)).action !== action; i++) await press(page, way);
    expect((await at(page)).action).toBe(action);
    const inSight = await page.evaluate(() => {
      const box = document.querySelector(".ui .screen .sel")!.getBoundingClientRect();
      return box.top >= 0 && box.bottom <= innerHeight;
    });
    expect(inSight).toBe(true);
  };
  const choose = async (action: string, way?: Press) => {
    await reach(action, way);
    await settled(page);
    await press(page, "ok");
  };
  for (const screen of ["levels", "controls", "achievements"]) {
    await choose(screen);
    expect((await at(page)).screen).toBe(screen);
    await press(page, "back");
    expect((await at(page)).screen).toBe("title");
  }
  await choose("controls");
  await choose("sound");
  expect(await page.evaluate(() => __game!.sfx.muted)).toBe(true);
  await reach("bind:pad:left");
  await reach("bind:keys:left", "left");
  await choose("bind:pad:left", "right");
  await press(page, "back");
  await reach("restore", "up");
  await choose("back", "right");
  expect((await at(page)).screen).toBe("title");
});

/** Starts at each button of the open card or menu, and moves on by arrow keys. Gives the buttons that can't be
 * reached. */
function unreached(page: Page): Promise<string[]> {
  return page.evaluate(() => {
    const press = (key: string) => void __game!.sim(1 / 60, [], [key]);
    press("ArrowDown");
    const view = document.activeElement!.closest(".k-card, .screen")!;
    const controls = view.matches(".screen") ? "button, a[href], input, [tabindex='0']" : "button";
    const buttons = () =>
      [...view.querySelectorAll<HTMLElement>(controls)].filter(
        (button) => !button.matches(":disabled, [inert] *") && button.offsetParent !== null,
      );
    const led = buttons().map((_, from) =>
      ["ArrowUp", "ArrowDown", "ArrowLeft", "ArrowRight"].map((key) => {
        for (const marked of document.querySelectorAll(".padfocus")) marked.classList.remove("padfocus");
        buttons()[from].focus();
        press(key);
        return buttons().indexOf(document.activeElement as HTMLElement);
      }),
    );
    const name = (i: number) => buttons()[i].textContent!.trim().replace(/\s+/g, " ");
    return led.flatMap((_, start) => {
      const reached = new Set([start]);
      for (const at of reached) for (const next of led[at]) reached.add(next);
      return led.flatMap((__, i) => (reached.has(i) ? [] : [`${name(start)} -> ${name(i)}`]));
    });
  });
}

const CARDS = ["jogos", "tabuleiro", "futebol", "vale", "cheese-market", "pirate-run"];

test.each([
  { build: "PAGE_URL", level: "", screens: ["title", "pause", "controls"] },
  { build: "PLAYGROUND_URL", level: "", screens: SCREENS },
  ...CARDS.map((level) => ({ build: "PLAYGROUND_URL", level, screens: [] }) as const),
] as const)(
  "arrow keys lead from every button to every other: $build $level",
  async ({ build, level, screens }) => {
    const { page } = await openGame(browser, build, { query: level && `level=${level}` });
    await page.waitForFunction(() => ["title", "playing"].includes(__game!.clock.state));
    await page.evaluate(() => {
      __game!.clock.frozen = true;
      document.documentElement.classList.add("no-anim");
      __game!.sim(1);
    });
    const found: Record<string, string[]> = {};
    for (const [width, height] of SIZES) {
      await page.setViewportSize({ width, height });
      for (const screen of screens.length > 0 ? screens : [null]) {
        if (screen) await showScreen(page, screen);
        const list = await unreached(page);
        if (list.length > 0) found[`${screen ?? "card"} ${width} x ${height}`] = list;
      }
    }
    expect(found).toEqual({});
  },
);

test.each(["jogos", "esportes", "vale"])(
  "on the smallest phones no button of %s is cut off",
  async (level) => {
    const { page } = await openGame(browser, "PLAYGROUND_URL", {
      query: `level=${level}`,
      width: 280,
      height: 653,
    });
    await page.waitForFunction(hasArrived);
    const cut = () =>
      page.evaluate(() => {
        const buttons = [...document.querySelectorAll<HTMLElement>(".k-card button, .rpg-screen button")];
        const isCut = (button: HTMLElement) => {
          const { left, right, bottom } = button.getBoundingClientRect();
          const below = bottom > innerHeight && !button.closest(".k-list");
          // Pictures have empty space around them, so the text is measured.
          const words = button.querySelector("b") ?? button;
          return left < 0 || right > innerWidth || below || words.scrollWidth > button.clientWidth + 2;
        };
        return buttons.length > 0
          ? buttons.filter(isCut).map(({ textContent }) => textContent)
          : ["no buttons"];
      });
    await expect.poll(cut).toEqual([]);
    await page.setViewportSize({ width: 568, height: 320 });
    await expect.poll(cut).toEqual([]);
  },
);

test("a cutscene shows who is talking, and hides the HUD", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=story" });
  expect(await page.locator(".dialog").isVisible()).toBe(true);
  expect(await page.locator(".hud").isVisible()).toBe(false);
});

test.each([
  { build: "PAGE_URL", level: "", card: ".screen-achievements", dead: ".ach-card" },
  { build: "PLAYGROUND_URL", level: "jornada", card: ".k-card", dead: "button:disabled" },
] as const)("under the mouse, $dead doesn't look like a button", async ({ build, card, dead, level }) => {
  const { page } = await openGame(browser, build, { query: level && `level=${level}`, width: 1280 });
  if (!level) await showScreen(page, "achievements");
  await settled(page);
  const looks = () =>
    page.locator(`${card} ${dead}`).evaluateAll((elements) =>
      elements.map((element) => {
        const { cursor, filter, outlineStyle } = getComputedStyle(element);
        return { cursor, filter, outlineStyle };
      }),
    );
  const before = await looks();
  expect(before.length).toBeGreaterThan(1);
  for (const element of await page.locator(`${card} ${dead}`).all()) {
    const { x, y, width, height } = (await element.boundingBox())!;
    await page.mouse.move(x + width / 3, y + height / 2);
    await page.mouse.move(x + width / 2, y + height / 2);
    expect(await looks()).toEqual(before);
  }
  expect(before.map(({ cursor }) => cursor)).not.toContain("pointer");
  const chosen = page.locator(`${card} .sel`);
  expect(await chosen.evaluate((element) => element.matches("button:enabled"))).toBe(true);
});

test("the button that erases the progress warns before its second press", async () => {
  const { page } = await openGame(browser, "PAGE_URL");
  await page.evaluate(() => {
    __game!.progress.persist();
    __game!.menus.onMenu("title", "controls");
  });
  const erase = page.locator('[data-act="reset"]');
  const warns = () => erase.evaluate((button) => button.classList.contains("danger"));
  expect(await warns()).toBe(false);
  await erase.click();
  expect(await warns()).toBe(true);
  // A player who comes back to the settings is warned anew.
  await page.evaluate(() => {
    __game!.menus.onMenu("controls", "back");
    __game!.menus.onMenu("title", "controls");
  });
  expect(await warns()).toBe(false);
  await erase.click();
  // The element screens use the same class for something else, and their style must not change this button.
  expect(await erase.evaluate((button) => getComputedStyle(button).opacity)).toBe("1");
  await erase.click();
  expect(await erase.count()).toBe(0);
});

test("the sound can be switched in a phone's settings", async () => {
  const { page } = await openGame(browser, "PAGE_URL", { query: "touch" });
  await page.evaluate(() => __game!.menus.onMenu("title", "controls"));
  for (const muted of [true, false]) {
    await settled(page);
    await page.locator('[data-act="sound"]').click();
    await page.waitForFunction((wanted) => __game!.sfx.muted === wanted, muted);
  }
});

test("a mode's settings list the keys that it uses, a held Enter isn't bound to an action, and two presses in one place erase nothing", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=tabuleiro",
    stored: { "playground.chess.matches": '[{"date":1,"light":"A","dark":"B"}]' },
    width: 1000,
    height: 700,
  });
  await page.waitForFunction(hasArrived);
  const open = () =>
    page.evaluate(() => {
      __game!.menus.pause();
      __game!.menus.onMenu("pause", "controls");
    });
  await open();
  const rows = page.locator(".bg-srow.bind:not(.head)");
  const names = await rows.locator("> span").allInnerTexts();
  expect(names).toContain("Turn left");
  expect(names).not.toContain("Green");

  // The key that switches the sound also changes what the page tells about it.
  const sound = page.locator(".bg-srow:not(.bind)", { hasText: "Sound" });
  await page.keyboard.press("KeyN");
  await expect.poll(() => sound.innerText()).toContain("No");

  const left = rows.first().locator('[data-bind="keys"]');
  const bound = await left.innerText();
  await rows.first().hover();
  // Each further "down" is a repeat, since the key is still held.
  for (let i = 0; i < 3; i++) await page.keyboard.down("Enter");
  await page.keyboard.up("Enter");
  expect(await left.innerText()).toBe("press a key…");
  await page.keyboard.press("Escape");
  expect(await left.innerText()).toBe(bound);

  const erase = page.locator('[data-btn="reset"]');
  const place = (await erase.boundingBox())!;
  const at = [place.x + place.width / 2, place.y + place.height / 2] as const;
  await page.mouse.click(...at);
  await page.waitForFunction(() => !document.querySelector(".fresh"));
  await page.mouse.click(...at);
  expect(await page.evaluate(() => localStorage.getItem("playground.chess.matches"))).toContain('"A"');
  // The second click has closed the settings. The button that resets the keys isn't in that place.
  expect(await rows.count()).toBe(0);

  // A click elsewhere ends the waiting for a key.
  await open();
  await left.click();
  expect(await left.innerText()).toBe("press a key…");
  await settled(page);
  await page.locator('[data-btn="back"]').click();
  expect(await rows.count()).toBe(0);

  // Erasing ends the match, and its settings close with it.
  await open();
  for (let i = 0; i < 2; i++) {
    await settled(page);
    await erase.click();
  }
  await page.waitForFunction(() => __game!.ui.current === "title");
  expect(await rows.count()).toBe(0);
  expect(await page.evaluate(() => localStorage.getItem("playground.chess.matches"))).toBeNull();
  expect(errors).toEqual([]);
});

test("an action can get another key, and leaving the settings ends the wait for it", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL");
  await plugPad(page);
  await page.evaluate(() => __game!.menus.onMenu("title", "controls"));
  const jump = page.locator('[data-act="bind:keys:jump"]');
  await jump.click();
  expect(await jump.textContent()).toBe("press a key…");
  // The message is read in the same call, since it vanishes after two seconds.
  const toast = await page.evaluate(() => {
    window.dispatchEvent(new KeyboardEvent("keydown", { code: "KeyW" }));
    return document.querySelector(".toast-item")?.textContent;
  });
  expect(toast).toBe("Jump: W · Forward: ↑");
  await frames(page);
  expect(await jump.textContent()).toBe("W");
  expect(await page.locator('[data-act="bind:keys:forward"]').textContent()).toBe("↑ Space");
  expect(await page.locator(".pad-line b").textContent()).toBe("Pad <b>One</b>");

  await jump.click();
  await page.locator('[data-act="back"]').click();
  await page.keyboard.press("KeyL");
  await page.evaluate(() => __game!.menus.onMenu("title", "controls"));
  expect(await jump.textContent()).toBe("W");
});

test("a contrast theme takes no colours away", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL");
  await page.evaluate(() => {
    __game!.clock.frozen = true;
    document.documentElement.classList.add("no-anim");
  });
  await showScreen(page, "levels");
  const plain = await page.screenshot();
  await page.emulateMedia({ forcedColors: "active", colorScheme: "dark" });
  expect(plain.equals(await page.screenshot())).toBe(true);
});
