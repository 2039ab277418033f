// The way through the shipped game by keys and buttons: title, play, pause, and back.
import type { Browser } from "playwright-core";
import { afterAll, beforeAll, expect, onTestFinished, test } from "vitest";
import { openBrowser } from "./browser";
import { gameAddress, hasArrived, holdTime, openGame, pass } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

test("memory doesn't grow when the player goes from the title into play and back many times", async () => {
  const { page, errors } = await openGame(browser, "PAGE_URL");
  const session = await page.context().newCDPSession(page);
  const round = () =>
    page.evaluate(async () => {
      const game = __game!;
      const settled = async (state: string) => {
        while (game.change.busy || game.clock.state !== state) {
          await new Promise((done) => setTimeout(done, 20));
        }
      };
      game.menus.onMenu("title", "play");
      game.drivers.sim(1.5);
      await settled("playing");
      game.menus.pause();
      game.menus.onMenu("pause", "resume");
      game.menus.pause();
      game.menus.onMenu("pause", "menu");
      await settled("title");
    });
  const measure = async () => {
    await session.send("HeapProfiler.collectGarbage");
    const { usedSize } = await session.send("Runtime.getHeapUsage");
    const counts = await page.evaluate(() => {
      // On a busy machine the title may not be drawn yet, and only drawn things are in the graphics memory.
      __game!.loop.frame(0);
      const { memory } = __game!.view.pipeline.renderer.info;
      return { ...memory, nodes: document.querySelectorAll("*").length };
    });
    return { ...counts, heap: usedSize };
  };

  // A single measurement of the heap can be wrong by half of what a leak adds, so the smallest of several counts.
  const measureRounds = async () => {
    let least = Number.POSITIVE_INFINITY;
    for (let i = 0; ; i++) {
      await round();
      const counts = await measure();
      least = Math.min(least, counts.heap);
      if (i === 3) return { ...counts, heap: least };
    }
  };

  for (let i = 0; i < 3; i++) await round();
  const before = await measureRounds();
  for (let i = 0; i < 10; i++) await round();
  const after = await measureRounds();
  expect(after.nodes).toBe(before.nodes);
  expect(after.textures).toBe(before.textures);
  // The sea shows other islands each time, so the number of shapes varies a little. A leak would add one in each
  // round.
  expect(after.geometries).toBeLessThan(before.geometries + 8);
  expect(after.heap).toBeLessThan(before.heap + 3_000_000);
  expect(errors).toEqual([]);
});

test("one press acts once", async () => {
  const { page } = await openGame(browser, "PAGE_URL");
  const state = () => page.evaluate(() => ({ state: __game!.clock.state, screen: __game!.ui.current }));
  const frames = () =>
    page.evaluate(
      () => new Promise<void>((done) => requestAnimationFrame(() => requestAnimationFrame(() => done()))),
    );
  const press = async (key: string) => {
    await page.keyboard.press(key);
    await frames();
    return state();
  };
  await page.evaluate(() => {
    __game!.menus.onMenu("title", "play");
    __game!.drivers.sim(1.5);
  });
  expect(await press("KeyP")).toEqual({ state: "paused", screen: "pause" });
  expect(await press("KeyP")).toEqual({ state: "playing", screen: null });
  expect(await press("Escape")).toEqual({ state: "paused", screen: "pause" });

  // The press that closes the settings must not act on the pause screen below.
  await page.evaluate(() => __game!.menus.onMenu("pause", "controls"));
  expect(await press("Escape")).toEqual({ state: "paused", screen: "pause" });

  // Presses during an ad, or while the game is frozen, are ignored.
  for (const hold of ["adPause", "frozen"] as const) {
    await page.evaluate((name) => {
      __game!.clock[name] = true;
    }, hold);
    await press("KeyP");
    await page.evaluate((name) => {
      __game!.clock[name] = false;
    }, hold);
    await frames();
    expect(await state()).toEqual({ state: "paused", screen: "pause" });
  }
});

test("the hint at a level's start waits behind the pause menu", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=first-steps" });
  await holdTime(page);
  const shown = await page.evaluate(() => {
    const { drivers, menus, session } = __game!;
    const isShown = () => !document.querySelector(".hint")!.classList.contains("hidden");
    session.startGame(true);
    menus.pause();
    drivers.sim(5);
    const afterPause = isShown();
    menus.onMenu("pause", "resume");
    drivers.sim(5);
    return [afterPause, isShown()];
  });
  expect(shown).toEqual([true, false]);
});

test("a level is left only once, even if several buttons are pressed", async () => {
  const { page, errors } = await openGame(browser, "PAGE_URL");
  const result = await page.evaluate(async () => {
    const game = __game!;
    let loads = 0;
    const load = game.loader.loadDef.bind(game.loader);
    game.loader.loadDef = (...level) => {
      loads++;
      load(...level);
    };
    game.menus.onMenu("title", "level:jogo");
    game.menus.onMenu("title", "level:jogo");
    game.menus.onMenu("title", "play");
    game.menus.onMenu("title", "controls");
    while (game.change.busy) await new Promise((done) => setTimeout(done, 20));
    return { loads, state: game.clock.state, screen: game.ui.current };
  });
  expect(result).toEqual({ loads: 1, state: "playing", screen: null });
  expect(errors).toEqual([]);
});

test("a single error between title, play, pause and results never holds the player", async () => {
  const { page, errors } = await openGame(browser, "PAGE_URL");
  const places = await page.evaluate(async () => {
    const game = __game!;
    const { drivers, menus, play, ui, view } = game;
    const places: string[] = [];
    /** Presses twice. The first time, `member` of `part` fails on the way. */
    const pressTwice = async (part: object, member: string, press: () => void) => {
      const real: unknown = Reflect.get(part, member);
      const fail = () => {
        Reflect.set(part, member, real);
        throw new Error("once");
      };
      Reflect.set(part, member, fail);
      for (let i = 0; i < 2; i++) {
        try {
          press();
        } catch (error) {
          setTimeout(() => reportError(error));
        }
        for (let n = 0; game.change.busy && n < 500; n++) await new Promise((done) => setTimeout(done, 20));
        places.push(`${game.clock.state} ${ui.current}`);
      }
    };
    await pressTwice(view.rig, "enterPlay", () => menus.onMenu("title", "play"));
    await pressTwice(game.eui!, "show", () => menus.pause());
    await pressTwice(document, "hasFocus", () => menus.onMenu("pause", "controls"));
    menus.back();
    await pressTwice(ui, "clearToasts", () => menus.onMenu("pause", "menu"));
    menus.onMenu("title", "play");
    await pressTwice(ui, "showComplete", () => {
      play.completeLevel(play.rig.lumo.root.position);
      drivers.sim(2);
    });
    return places;
  });
  expect(places).toEqual([
    "title title",
    "playing null",
    "playing null",
    "paused pause",
    "paused pause",
    "paused controls",
    "paused pause",
    "title title",
    "complete null",
    "complete complete",
  ]);
  await expect.poll(() => errors.length).toBe(5);
});

test("a level that fails to load in the middle of play leads to the title, and loads at the next try", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=first-steps" });
  await page.waitForFunction(hasArrived);
  await page.evaluate(() => {
    const { menus, view } = __game!;
    view.load = () => {
      Reflect.deleteProperty(view, "load");
      throw new Error("once");
    };
    menus.startLevel("island-chain");
  });
  await page.waitForFunction(() => __game!.ui.current === "title");
  await page.evaluate(() => __game!.menus.startLevel("island-chain"));
  await page.waitForFunction(hasArrived);
  expect(await page.evaluate(() => __game!.level.incomplete)).toBe(false);
});

test.each([
  ["level=jogo", { state: "playing", level: "jogo", screen: null, frozen: false }],
  ["level=nowhere", { state: "title", level: "jogo", screen: "title", frozen: false }],
  ["screen=controls", { state: "title", level: "jogo", screen: "controls", frozen: true }],
  ["screen=pause&anim=1", { state: "title", level: "jogo", screen: "pause", frozen: false }],
])("the address with %s leads to the right place", async (query, expected) => {
  const { page, errors } = await openGame(browser, "PAGE_URL", { query });
  const at = await page.evaluate(() => ({
    state: __game!.clock.state,
    level: __game!.level.def.id,
    screen: __game!.ui.current,
    frozen: __game!.clock.frozen,
  }));
  expect(at).toEqual(expected);
  expect(errors).toEqual([]);
});

test("a browser without 3D graphics shows a message", async () => {
  const page = await browser.newPage();
  onTestFinished(() => page.close());
  await page.addInitScript(() => {
    HTMLCanvasElement.prototype.getContext = () => null;
  });
  await page.goto(gameAddress("PAGE_URL"));
  await page.getByRole("alert").waitFor();
  expect(await page.locator("body").innerText()).toMatch(/^The game couldn’t start\./);
});

test("a program that didn't arrive is asked for again", async () => {
  const page = await browser.newPage();
  onTestFinished(() => page.close());
  await page.route("**/assets/*.js", (route) => route.abort(), { times: 1 });
  await page.goto(gameAddress("PAGE_URL"));
  expect(await page.locator("#app").getAttribute("data-failed")).toContain("Check your connection");
  await page.waitForFunction(() => globalThis.__game !== undefined);
});

test("the page is loaded again if the browser never restores the 3D graphics", async () => {
  const { page } = await openGame(browser, "PAGE_URL", { query: "level=jogo" });
  await holdTime(page);
  const waitInTheDark = () =>
    page.evaluate(() => {
      for (let i = 0; i < 120; i++) __game!.loop.frame(0.05);
    });
  await page.evaluate(() => {
    const { renderer } = __game!.view.pipeline;
    renderer.getContext().getExtension("WEBGL_lose_context")!.loseContext();
  });
  // Without a connection the page can't be loaded again.
  await page.context().setOffline(true);
  await waitInTheDark();
  await page.locator(".toast", { hasText: "once you’re online" }).waitFor();
  await page.context().setOffline(false);
  const renewed = page.waitForEvent("load");
  await waitInTheDark();
  await renewed;
  await page.waitForFunction(hasArrived);
  const lost = () => __game!.view.pipeline.renderer.getContext().isContextLost();
  expect(await page.evaluate(lost)).toBe(false);
});

test("the game has sound for somebody who uses only a gamepad", async () => {
  const { page } = await openGame(browser, "PAGE_URL");
  await page.evaluate(() => {
    const pad = { connected: true, axes: [], buttons: [{ pressed: true, value: 1 }] };
    navigator.getGamepads = () => [pad as unknown as Gamepad];
  });
  await page.waitForFunction(() => __game!.sfx.music?.track.playing);
});

test("the sounds play even in a browser that doesn't know ogg", async () => {
  const { page, errors } = await openGame(browser, "PAGE_URL");
  await page.evaluate(() => {
    AudioContext.prototype.decodeAudioData = () => Promise.reject(new Error("Unknown format"));
    HTMLMediaElement.prototype.canPlayType = () => "";
  });
  await page.mouse.click(5, 400);
  await page.waitForFunction(() => __game!.sfx.buffers.has("bw_coin") && __game!.sfx.music?.track.playing);
  expect(errors).toEqual([]);
});

test("the play pauses when the gamepad in use is disconnected", async () => {
  const { page } = await openGame(browser, "PAGE_URL", { query: "level=jogo" });
  await page.waitForFunction(hasArrived);
  const losePad = (lastUsed: "pad" | "keys") =>
    page.evaluate((device) => {
      __game!.input.device = device;
      window.dispatchEvent(new Event("gamepaddisconnected"));
      return __game!.clock.state;
    }, lastUsed);
  expect([await losePad("keys"), await losePad("pad")]).toEqual(["playing", "paused"]);
});

test("leaving the window while dying doesn't pause the next try", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=first-steps" });
  await holdTime(page);
  await page.evaluate(() => {
    const { clock, menus, sim } = __game!;
    clock.setState("dying");
    menus.interrupt();
    sim(3);
    menus.onMenu("gameover", "retry");
  });
  await page.waitForFunction(hasArrived);
  await pass(page, 0.2);
  expect(await page.evaluate(() => __game!.clock.state)).toBe("playing");
});

test("time stands still behind the card that asks to turn the phone", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", { query: "level=mill-hill" });
  const card = page.locator(".rotate-hint");
  const time = () => page.evaluate(() => __game!.clock.stateT);
  const drawn = () =>
    page.evaluate(
      () => new Promise<void>((done) => requestAnimationFrame(() => requestAnimationFrame(() => done()))),
    );
  await page.evaluate(() =>
    window.dispatchEvent(new PointerEvent("pointerdown", { pointerType: "touch", bubbles: true })),
  );
  await card.waitFor();
  const covered = await time();
  for (let i = 0; i < 5; i++) await drawn();
  expect(await time()).toBe(covered);

  await page.setViewportSize({ width: 844, height: 390 });
  await card.waitFor({ state: "hidden" });
  await page.waitForFunction((before) => __game!.clock.stateT > before, covered);
  await page.setViewportSize({ width: 390, height: 844 });
  await card.getByRole("button").click();
  const refused = await time();
  await page.waitForFunction((before) => __game!.clock.stateT > before, refused);
  expect(errors).toEqual([]);
});

test("a mode can replace a button of the pause menu by its own, or leave it out", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=mill-hill" });
  await page.waitForFunction(hasArrived);
  const offered = (way: { label: string } | null | undefined) =>
    page.evaluate((wanted) => {
      const game = __game!;
      const mode = game.slot.controller()!;
      const run = () => document.body.setAttribute("data-went", game.clock.state);
      Object.defineProperty(mode, "pauseWay", { configurable: true, value: wanted && { ...wanted, run } });
      game.menus.pause();
      const labels = game.ui.buttons().map((button) => button.textContent);
      game.menus.onMenu("pause", wanted ? "retry" : "resume");
      return labels;
    }, way);
  expect(await offered(undefined)).toEqual(["Continue", "Restart level", "Settings", "Main menu"]);
  expect(await offered(null)).toEqual(["Continue", "Settings", "Main menu"]);
  expect(await offered({ label: "Mapa" })).toEqual(["Continue", "Map", "Settings", "Main menu"]);
  expect(await page.getAttribute("body", "data-went")).toBe("playing");
});
