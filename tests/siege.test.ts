// Plays the domino siege as a player would: over the map, through a lost and a won battle, to the shop and the
// bridge.
import type { Browser } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { DominoSiegeGame } from "../src/engine/modes/siege/siege-game";
import { cellX, cellY, nodeX, nodeY, SiegeLayout } from "../src/engine/modes/siege/view/layout";
import { openBrowser } from "./browser";
import { hasArrived, holdTime, openGame, settled } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

const SAVE = "playground.keepstone";
const HALF_TILE = 8;
/** A dragged slab is this far above the finger, in logical pixels. */
const LIFT = 18;

/** Opens the map. From then on, time passes only when the test lets it. */
async function openSiege(save?: object) {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=siege",
    ...(save && { stored: { [SAVE]: JSON.stringify(save) } }),
  });
  await holdTime(page);
  const game = await page.evaluateHandle(() => {
    // The slabs depend on the clock. With this time, the first hand can hurt the boss.
    Date.now = () => 7;
    return __game!.slot.controller() as unknown as DominoSiegeGame;
  });
  const layout = new SiegeLayout();
  const { width, height } = page.viewportSize()!;
  const at = (x: number, y: number, inPlay = true) => {
    layout.fit({ width, height, ratio: 1, top: 0, bottom: 0 }, inPlay);
    return [layout.ox + x * layout.s, layout.oy + y * layout.s] as const;
  };
  const wait = (seconds: number) => game.evaluate((siege, time) => siege.step(time), seconds);
  const choose = async (act: string) => {
    await page.locator(`[data-act="${act}"]:visible`).dispatchEvent("click");
    await settled(page);
  };
  const press = async (code: string) => {
    await settled(page);
    await page.evaluate((key) => {
      __game!.sim(0.05, [], [key]);
    }, code);
  };

  /** Gives a move that hurts the boss, the number of the player's slabs, and the selected one. */
  const turn = () =>
    game.evaluate(({ state }) => {
      const move = state.moves.find(({ outer }) => outer > 0);
      return { slabs: state.board?.hands[0].length ?? 0, move, sel: state.sel };
    });
  const slabAt = (tile: number, slabs: number) => {
    at(0, 0);
    const { h, w, x, y } = layout.handOf(slabs).boxes[tile];
    return at(x + w / 2, y + h / 2);
  };
  const cellAt = ([c, r]: readonly [number, number], lift = 0) =>
    at(cellX(c) + HALF_TILE, cellY("cerco", r) + HALF_TILE + lift);

  return {
    page,
    errors,
    wait,
    choose,
    press,
    turn,
    card: page.locator(".kp-card"),
    saved: () => page.evaluate((key) => JSON.parse(localStorage.getItem(key) ?? "{}") as unknown, SAVE),
    tapNode: (siege: number) => page.mouse.click(...at(nodeX(siege), nodeY(siege, 0), false)),
    setHealth: (rats: number, boss: number) =>
      game.evaluate(({ state }, hp) => Object.assign(state.board!.hp, hp), [rats, boss]),
    /** Plays a move by taps: on a slab, and then on its cells on the board. */
    async tapSlab(seconds = 2) {
      const { move, slabs } = await turn();
      await page.mouse.click(...slabAt(move!.tile, slabs));
      for (const cell of move!.cells) if ((await turn()).sel >= 0) await page.mouse.click(...cellAt(cell));
      return wait(seconds);
    },
    async dragSlab() {
      const { move, slabs } = await turn();
      await page.mouse.move(...slabAt(move!.tile, slabs));
      await page.mouse.down();
      await page.mouse.move(...cellAt(move!.cells[0]!, LIFT), { steps: 3 });
      await page.mouse.up();
      if ((await turn()).sel >= 0) await page.mouse.click(...cellAt(move!.cells[1]!));
      return wait(2);
    },
    async cancelDrag() {
      const { move, slabs } = await turn();
      await page.mouse.move(...slabAt(move!.tile, slabs));
      await page.mouse.down();
      await page.mouse.move(...cellAt(move!.cells[0]!, LIFT), { steps: 3 });
      await page.evaluate(() => window.dispatchEvent(new Event("blur")));
      await page.mouse.up();
    },
  };
}

test("a siege can be lost, tried again and won, and stars, gold and slabs are there after a reload", async () => {
  const siege = await openSiege();
  const { card, choose, dragSlab, errors, page, press, saved, setHealth, tapNode, tapSlab, turn, wait } =
    siege;
  await tapNode(2);
  await wait(0.1);
  expect(await card.isVisible()).toBe(false);
  await tapNode(1);
  expect(await card.innerText()).toContain("Foreman Cat");
  await choose("go");
  expect(await wait(2)).toMatchObject({ phase: "play", hp: [80, 50], turn: 0 });

  await siege.cancelDrag();
  expect((await turn()).slabs).toBe(8);
  expect((await dragSlab()).phase).toBe("play");
  expect((await turn()).slabs).toBe(7);

  // With one point of health left, the player loses as soon as the boss hurts him.
  let { phase } = await wait(3);
  await setHealth(1, 50);
  for (let i = 0; i < 12 && phase === "play"; i++) {
    if ((await turn()).move) await tapSlab();
    else await press("Space");
    ({ phase } = await wait(4));
  }
  expect(phase).toBe("lost");
  expect(await card.innerText()).toContain("The siege failed…");

  await choose("retry");
  await choose("go");
  await wait(2);
  await setHealth(60, 1);
  // A win is stored at once, before the castle has fallen.
  expect((await tapSlab(0)).phase).toBe("play");
  expect(await saved()).toMatchObject({ unlocked: 2 });
  expect((await wait(6)).phase).toBe("won");
  expect(await card.locator(".k-stars .on").count()).toBe(3);
  const offer = await card.innerText();

  // A player who leaves before he has chosen a slab finds the same ones when he comes back.
  await page.reload();
  await page.waitForFunction(hasArrived);
  expect(await card.innerText()).toBe(offer);
  await card.locator("button").first().dispatchEvent("click");
  await choose("map");
  await card.waitFor({ state: "hidden" });
  const save = { unlocked: 2, stars: { 1: 3 }, gold: 25, offers: [] };
  expect(await saved()).toMatchObject(save);
  const known = await page.evaluate(() => {
    const { state } = __game!.slot.controller() as unknown as DominoSiegeGame;
    return { ...state.save, phase: state.phase };
  });
  expect(known).toMatchObject({ ...save, phase: "map" });
  expect(errors).toEqual([]);
});

test("gold buys slabs in the shop, and keys lead through its card into a duel", async () => {
  const { card, choose, errors, page, press, saved, wait } = await openSiege({ gold: 100 });
  const shop = page.locator('[data-act="shop"]');
  // On the map, the arrows lead to the bar below.
  await press("ArrowRight");
  expect(await shop.getAttribute("class")).toContain("sel");
  await shop.focus();
  await choose("shop");
  await choose("buy-ponte");
  await choose("buy-ponte");
  await choose("buy-ponte");
  expect(await saved()).toMatchObject({ gold: 10, owned: { curinga: 1, ponte: 2 } });
  await choose("close");
  expect(await shop.evaluate((button) => button === document.activeElement)).toBe(true);
  await choose("duel");
  expect(await card.innerText()).toContain("Bridge duel");

  await press("Enter");
  expect(await wait(2)).toMatchObject({ phase: "play", hp: [30, 36] });
  const selected = () =>
    page.evaluate(() => (__game!.slot.controller() as unknown as DominoSiegeGame).state.sel);
  await press("ArrowRight");
  await press("ArrowRight");
  expect(await selected()).toBe(1);
  await press("ArrowLeft");
  expect(await selected()).toBe(0);
  expect(errors).toEqual([]);
});

test("a player who left while the last castle fell sees the end when he comes back, and only once", async () => {
  const { card, choose, errors, saved } = await openSiege({ unlocked: 9, stars: { 8: 2 }, endOwed: 8 });
  expect(await card.innerText()).toContain("The kingdom is free!");
  await choose("map");
  expect(await card.isVisible()).toBe(false);
  expect(await saved()).toMatchObject({ endOwed: 0 });
  expect(errors).toEqual([]);
});
