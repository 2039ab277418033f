// Plays the sports as a player would: from the hub to a beaten rival by touch, and matches of two people with keys
// and gamepads.
import type { Browser, Page } from "playwright-core";
import type { Vector3 } from "three";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { BallSport } from "../src/engine/modes/sports/rules/ball-sport";
import type { SportsHost } from "../src/engine/modes/sports/sports-host";
import { openBrowser } from "./browser";
import { celebrate, holdTime, openGame } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

const SMALL = { width: 700, height: 360 };

const pass = (page: Page, seconds: number, held: string[] = [], hit: string[] = []) =>
  page.evaluate(([time, hold, codes]) => void __game!.sim(time, hold, codes), [seconds, held, hit] as const);
const press = (page: Page, act: string) =>
  page.locator(`.chess-overlay [data-a="${act}"]`).first().dispatchEvent("click");

/** Waits for the level's first card. From then on, time passes only when the test lets it. */
async function firstCard(page: Page, title: string): Promise<void> {
  await page.waitForFunction(
    (text) => document.querySelector(".sp-card h2")?.textContent?.trim() === text,
    title,
  );
  await holdTime(page);
}

/** Gives where a place on the court's middle line is in the window. */
const place = (page: Page, x: number) =>
  page.evaluate(async (along) => {
    const game = __game!;
    // The camera reaches its place only when a frame is drawn.
    game.clock.setFrozen(true);
    await new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn)));
    const { origin } = game.slot.controller() as unknown as { origin: { clone(): Vector3 } };
    const point = origin.clone();
    point.x += along;
    point.project(game.view.rig.activeCam);
    return { x: ((1 + point.x) / 2) * innerWidth, y: ((1 - point.y) / 2) * innerHeight };
  }, x);

/** Wins the match with one serve, which the rival can't return. */
async function winByLastServe(page: Page): Promise<void> {
  await page.evaluate(() => {
    const { live } = __game!.slot.controller() as unknown as SportsHost;
    live!.referee.score = [live!.referee.target - 1, 0];
    live!.referee.tp = [3, 2];
    live!.match.athletes[1]!.cd = 99;
  });
  await page.locator(".sp-btns .hit").dispatchEvent("pointerdown", { pointerId: 5, pointerType: "touch" });
  await pass(page, 0.1);
  await page.locator(".sp-btns .hit").dispatchEvent("pointerup", { pointerId: 5, pointerType: "touch" });
  await page.evaluate(() => {
    const { live } = __game!.slot.controller() as unknown as SportsHost;
    while (live!.referee.sets[0] === 0) __game!.sim(0.1);
  });
}

test("the way leads from the hub over the cup to the first rival, whom the player can then choose", async () => {
  const { errors, page } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=esportes&touch",
    ...SMALL,
  });
  await firstCard(page, "Sports");
  await page.evaluate(() => {
    __game!.clock.frozen = false;
  });
  await press(page, "tenis");
  await firstCard(page, "Tennis");
  await press(page, "cup");
  await press(page, "play");
  await pass(page, 4);
  expect(await page.locator(".sp-prompt").textContent()).toBe("press HIT to serve");

  await winByLastServe(page);
  // The win counts at once.
  const counted = await page.evaluate(() =>
    ["sports.stats", "save"].map((key) => JSON.parse(localStorage.getItem(`playground.${key}`)!)),
  );
  expect(counted).toMatchObject([
    { tennis: { played: 1, wins: 1 } },
    { stats: { counters: { tennis_games: 1, tennis_wins: 1, cup_tennis_rivals: 1 } } },
  ]);
  await pass(page, 3);
  const result = await page.locator(".sp-card").innerText();
  expect(result).toContain("Victory!");
  expect(result).toContain("Snow now plays with you!");
  expect(result).toMatch(/Set 1\s+3\s+0/);

  // The card of a lost match leads to the difficulty, and the settings lead back to the card.
  await page.evaluate(() => (__game!.slot.controller() as unknown as SportsHost).showResult(1));
  await press(page, "settings");
  await page.waitForSelector(".sp-settings");
  await page.keyboard.press("Escape");
  expect(await page.evaluate(() => __game!.clock.state)).toBe("playing");
  expect(await page.locator('.sp-card [data-a="settings"]').isVisible()).toBe(true);

  await page.goto(page.url().replace("level=esportes", "level=tenis"));
  await firstCard(page, "Tennis");
  expect(await page.locator('[data-a="cup"]').innerText()).toContain("1 of 5 rivals beaten");
  // A phone without a gamepad has nothing for a second player.
  expect(await page.locator('[data-a="2p"]').innerText()).toContain("Connect a gamepad first");
  await press(page, "2p");
  await press(page, "quick");
  expect(await page.locator('.sp-grid [data-char="pata"]').innerText()).toBe("Snow");
  expect(await page.locator(".sp-grid .locked").count()).toBe(11);
  // Who isn't in this sport's cup can be beaten in another one.
  await page.locator('.sp-grid [data-char="lontra"]').click();
  expect(await page.locator(".toast").innerText()).toContain("Soccer: Beat Tide in the Cup to unlock!");
  expect(errors).toEqual([]);
});

test("settings that are changed in a pause count at once, and the cup shows when it is won", async () => {
  const { errors, page } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=tenis&touch",
    stored: { "playground.sports.cup.tennis": JSON.stringify({ beaten: 4, titles: 0 }) },
    ...SMALL,
  });
  await firstCard(page, "Tennis");
  await press(page, "cup");
  await press(page, "play");
  await pass(page, 4);
  const rival = () =>
    page.evaluate(() => (__game!.slot.controller() as unknown as SportsHost).live!.match.athletes[1]!.skill);
  const before = await rival();
  await page.evaluate(() => {
    __game!.menus.pause();
    __game!.menus.openSettings();
  });
  await page.locator(".sp-settings input").first().fill("Mia");
  for (const key of ["ArrowDown", "ArrowDown", "ArrowLeft", "Escape"]) await page.keyboard.press(key);
  await page.evaluate(() => void __game!.menus.resume());
  await pass(page, 0.1);
  expect(await rival()).toBeLessThan(before - 0.1);
  expect(await page.locator(".sp-side.t0 .sp-name").innerText()).toBe("Mia");

  await winByLastServe(page);
  await celebrate(page, () => pass(page, 3));
  const end = await page.locator(".sp-card").innerText();
  expect(end).toContain("Champion of the Cheese Cup on Clay!");
  expect(end).toContain("5 of 5 rivals beaten · Cups won: 1/9");
  expect(await page.locator(".sp-card .k-main").innerText()).toBe("Next cup: Table tennis");
  expect(await page.evaluate(() => __game!.progress.level("tenis").done)).toBe(true);
  await press(page, "cup");
  await page.waitForSelector(".sp-ladder");
  expect(await page.locator(".sp-card").innerText()).toContain("The cup is yours!");
  expect(errors).toEqual([]);
});

test("in soccer, letters steer the first player, and arrows or a second gamepad the other", async () => {
  const { errors, page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=futebol", ...SMALL });
  await firstCard(page, "Soccer");
  await press(page, "2p");
  // The second player gets another athlete than the first.
  expect(await page.locator('[data-slot="3"]').innerText()).toMatch(/Player 2\s+Clover/);
  await press(page, "go");
  await pass(page, 3.5);
  const look = () =>
    page.evaluate(() => {
      const { athletes, rally } = (__game!.slot.controller() as unknown as SportsHost).live!.match;
      const [first, second] = [0, 1].map((player) => athletes.find(({ human }) => human === player)!);
      return { z: first!.z, x: second!.x, kicks: rally };
    });
  const before = await look();
  await pass(page, 0.3, ["KeyS", "ArrowRight"]);
  const after = await look();
  expect(after.z).toBeGreaterThan(before.z + 0.5);
  expect(after.x).toBeGreaterThan(before.x + 0.5);

  await page.evaluate(() => {
    const pad = (x: number) => ({ connected: true, id: "pad", axes: [x, 0], buttons: [] });
    navigator.getGamepads = () => [pad(0), pad(-1)] as never;
  });
  await pass(page, 0.3, [], ["KeyF"]);
  const last = await look();
  expect(last.x).toBeLessThan(after.x - 0.5);
  expect([after.kicks, last.kicks]).toEqual([0, 1]);
  // The hints don't blink while keys and gamepad are pressed in turn.
  const hints = await page.evaluate(() =>
    (["pad", "keys"] as const).map((device) => {
      __game!.input.device = device;
      __game!.sim(0.1);
      return document.querySelector(".k-hints")!.classList.contains("on");
    }),
  );
  expect(hints).toEqual([true, true]);
  // A goal changes texts, but brings no elements, for which browsers would calculate the styles of the whole page again.
  const added = await page.evaluate(() => {
    const { live } = __game!.slot.controller() as unknown as SportsHost;
    const watch = new MutationObserver(() => {});
    watch.observe(document.querySelector(".ui")!, { childList: true, subtree: true });
    (live as unknown as { onPoint(team: number, text: string): void }).onPoint(0, "Gol!");
    __game!.sim(0.1);
    return watch.takeRecords().flatMap(({ addedNodes }) => [...addedNodes].map(({ nodeName }) => nodeName));
  });
  expect(added).toEqual([]);
  expect(await page.locator(".sp-side.t0 > b").innerText()).toBe("1");

  // In the rematch the other one begins, also after a restart.
  await page.evaluate(() => (__game!.slot.controller() as unknown as SportsHost).showResult(0));
  await press(page, "rematch");
  await page.waitForFunction(
    () => (__game!.slot.controller() as unknown as SportsHost).live?.plan.first === 1,
  );
  const restarted = await page.evaluate(() => {
    const host = __game!.slot.controller() as unknown as SportsHost;
    const { live, root } = host;
    const things = root.children.length;
    host.pauseWay!.run();
    const { plan, referee } = host.live!;
    return [host.live !== live, plan.first, referee.score, root.children.length - things];
  });
  expect(restarted).toEqual([true, 1, [0, 0], 0]);

  // Whoever then plays the cup alone has the keys of a single player again.
  await page.evaluate(() => {
    navigator.getGamepads = () => [];
    (__game!.slot.controller() as unknown as SportsHost).showResult(0);
  });
  for (const button of ["home", "cup", "play"]) await press(page, button);
  await pass(page, 3.5);
  const { dive, z } = await page.evaluate(() => {
    const { athletes } = (__game!.slot.controller() as unknown as SportsHost).live!.match;
    const player = athletes.find(({ human }) => human === 0)!;
    const { z } = player;
    __game!.sim(0.3, ["ArrowDown"]);
    __game!.sim(0.1, [], ["ShiftLeft"]);
    return { dive: player.dive, z: player.z - z };
  });
  expect(z).toBeGreaterThan(0.5);
  expect(dive).not.toBe(0);
  expect(errors).toEqual([]);
});

test("in bowling with a gamepad, one press stops the arrow, and the next one sets the power", async () => {
  const { errors, page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=boliche", ...SMALL });
  await firstCard(page, "Bowling");
  await press(page, "quick");
  await press(page, "go");
  await pass(page, 4);
  /** Presses the button that strikes for one frame. */
  const hit = () =>
    page.evaluate(() => {
      for (const pressed of [true, false]) {
        const buttons = Array.from({ length: 17 }, (_, i) => ({ pressed: pressed && i === 2, value: 0 }));
        navigator.getGamepads = () => [{ connected: true, id: "pad", axes: [0, 0], buttons }] as never;
        __game!.input.poll();
        __game!.loop.frame(1 / 60, false);
      }
    });
  await hit();
  expect(await page.locator(".sp-prompt").textContent()).toMatch(/^X stops the arrow, X again/);
  await pass(page, 0.6);
  await hit();
  await pass(page, 4);
  expect(await page.locator(".sp-bowling .t0 td small").first().innerText()).toMatch(/[X−\d]/);
  expect(errors).toEqual([]);
});

test("an upright phone shows the whole lane between score and touch buttons, also when the camera has turned", async () => {
  const { errors, page } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=boliche&touch",
    ...SMALL,
  });
  await firstCard(page, "Bowling");
  await press(page, "quick");
  await press(page, "go");
  await pass(page, 4);
  const stick = page.locator(".sp-stick");
  await stick.dispatchEvent("pointerdown", { pointerId: 5, pointerType: "touch" });
  expect(await stick.getAttribute("class")).toContain("held");
  // This is the part of a phone's screen that a browser leaves for the page.
  await page.setViewportSize({ width: 390, height: 664 });
  /** Gives the room between the lane and what stands above and below it, whichever is less. The camera moves only after
   * the page has noticed its new size. */
  const room = async () => {
    await pass(page, 1);
    const [prompt, sheet, button] = await Promise.all(
      [".sp-prompt", ".sp-bowling", ".sp-btns .hit"].map((part) => page.locator(part).boundingBox()),
    );
    const above = Math.max(prompt!.y + prompt!.height, sheet!.y + sheet!.height);
    return Math.min((await place(page, 6.3)).y - above, button!.y - (await place(page, -6.9)).y);
  };
  await expect.poll(room).toBeGreaterThan(0);
  // The stick has moved away from under the thumb, so the thumb no longer steers.
  expect(await stick.getAttribute("class")).not.toContain("held");
  expect(await page.locator(".rotate-hint").isVisible()).toBe(false);

  for (let turn = 0; turn < 2; turn++) await pass(page, 2, [], ["KeyE"]);
  expect((await place(page, -6.9)).x).toBeGreaterThan(0);
  expect((await place(page, 6.3)).x).toBeLessThan(390);
  expect(errors).toEqual([]);
});

test("on a short upright phone no button lies on the field, and who skates away does not hide the puck", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=hoquei&touch",
    width: 360,
    height: 640,
  });
  await firstCard(page, "Pond hockey");
  await press(page, "quick");
  await press(page, "go");
  await pass(page, 5);
  const end = await page.evaluate(() => (__game!.slot.controller() as unknown as SportsHost).info.area[0]);
  const buttons = await page.locator(".sp-btns button").all();
  const tops = await Promise.all(buttons.map(async (button) => (await button.boundingBox())!.y));
  expect((await place(page, -end)).y).toBeLessThan(Math.min(...tops));

  // A skater who carries the puck away from the viewer doesn't hide it. Seen from behind, z runs to the right.
  const beside = await page.evaluate(() => {
    const { live } = __game!.slot.controller() as unknown as SportsHost;
    const { match, view } = live as unknown as { match: BallSport; view: { ball: { position: Vector3 } } };
    const [skater] = match.athletes;
    for (const rival of match.team(1)) rival.cd = 99;
    Object.assign(skater!, { x: -4, z: 0 });
    match.carrier = skater!;
    __game!.sim(0.4, ["ArrowUp"]);
    return match.carrier === skater ? Math.abs(view.ball.position.z - skater!.z) : null;
  });
  expect(beside).toBeGreaterThan(0.4);
});
