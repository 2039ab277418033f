// The square of doors: the player gets there, enters a level and comes back. What the player has won is kept after a
// reload.
import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { openBrowser } from "./browser";
import { gameAddress, holdTime, openGame, settled } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

const isPlaying = (page: Page, id: string) =>
  page.waitForFunction(
    (level) => __game!.level.def.id === level && !__game!.change.busy && __game!.clock.state === "playing",
    id,
  );

const stepIntoDoor = (page: Page, id: string) =>
  page.evaluate((level) => {
    const door = __game!.level.entities.find(({ def }) => def.type === "door" && def.level === level)!;
    __game!.player().spawn(door.pos);
  }, id);

/** Talks to a character until nothing more is said. A shop that opens then stays open. */
const talkTo = (page: Page, name: string) =>
  page.evaluate((who) => {
    const { drivers, level, play } = __game!;
    const [x, y, z] = level.entities.find(({ def }) => def.name === who)!.pos;
    __game!.player().spawn([x, y, z + 1]);
    do drivers.sim(0.05, [], ["KeyF"]);
    while (play.talk.open);
  }, name);

/** Gives what a character says at the moment. */
const linesOf = (page: Page, name: string) =>
  page.evaluate(
    (who) =>
      __game!.level.entities.flatMap(({ alive, def }) =>
        alive && def.name === who ? (def.lines ?? []) : [],
      ),
    name,
  );

const sweep = (page: Page, tag: string) =>
  page.evaluate((patch) => {
    const { drivers, level, play } = __game!;
    const dirt = level.entities.find(({ def }) => def.tag === patch)!;
    const [x, y, z] = dirt.pos;
    play.belt.select("broom");
    __game!.player().spawn([x, y, z]);
    for (let i = 0; i < 4 && dirt.alive; i++) drivers.sim(0.4, [], ["KeyJ"]);
  }, tag);

const owned = (page: Page) =>
  page.evaluate(() => {
    const { entities } = __game!.level;
    const { arma, moeda } = __game!.play.items;
    return { arma, moeda, mole: entities.some(({ alive, def }) => alive && def.name === "Toupeira") };
  });

test("the way leads through tutorial and story to the square, and everything that was won there is kept after a reload and a retry", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", { width: 480, height: 270 });
  await page.evaluate(() => {
    const { drivers, menus } = __game!;
    menus.onMenu("title", "play");
    drivers.sim(0.6, ["ArrowUp"]);
    drivers.sim(1.2);
    drivers.sim(0.1, [], ["KeyJ"]);
    drivers.sim(4);
  });
  await page.waitForFunction(() => __game!.cutscenes.running && !__game!.change.busy);
  await page.click(".skip-story");
  await isPlaying(page, "plaza");

  await stepIntoDoor(page, "lantern-garden");
  await isPlaying(page, "lantern-garden");
  await talkTo(page, "Toupeira");
  await page.evaluate(() => __game!.play.rules.add("semente", 3));
  await talkTo(page, "Avelã");
  for (const lamp of ["lamp1", "lamp2", "lamp3"]) await sweep(page, lamp);
  expect(await linesOf(page, "Toupeira")).toEqual(["Lumo! O jardim brilha de novo."]);
  await page.evaluate(() => {
    const { level, play } = __game!;
    const isGuard = (entity: { alive: boolean; def: { tag?: string } }) =>
      entity.alive && entity.def.tag === "guarda";
    play.foes.strike(level.entities.find(isGuard) as Parameters<typeof play.foes.strike>[0], 999);
    __game!.player().spawn(level.entities.find(({ def }) => def.type === "portal")!.pos);
  });
  await page.getByRole("button", { name: "Back to the square" }).click();
  await isPlaying(page, "plaza");
  const home = await owned(page);
  expect(home).toMatchObject({ mole: true });
  expect(home.moeda).toBeGreaterThanOrEqual(15 + 8);

  await talkTo(page, "Grande Castor Andante");
  await page.click("[data-act='arma:1']");
  const after = { arma: 1, moeda: home.moeda! - 15, mole: true };
  expect(await owned(page)).toEqual(after);

  await page.goto(gameAddress("PLAYGROUND_URL", "level=plaza"));
  await page.waitForFunction(() => globalThis.__game !== undefined);
  expect(await owned(page)).toEqual(after);
  await isPlaying(page, "plaza");
  await page.evaluate(() => __game!.menus.restart("retry"));
  await isPlaying(page, "plaza");
  expect(await owned(page)).toEqual(after);
  expect(errors).toEqual([]);
});

test("after a defeat by the moth queen the player begins at her door, and the square changes when she is beaten", async () => {
  const won = { done: true };
  const levels = { "first-light": won, "lantern-garden": won, "dark-mine": won };
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=plaza",
    width: 320,
    height: 180,
    stored: { "playground.save": JSON.stringify({ levels }) },
  });
  await isPlaying(page, "plaza");
  for (const part of ["moth-tower", "moth-queen"]) {
    await stepIntoDoor(page, part);
    await isPlaying(page, part);
  }
  await page.evaluate(() => {
    __game!.play.damage(99, 1);
    __game!.sim(4);
  });
  await page.getByRole("button", { name: "Try again" }).click();
  await isPlaying(page, "moth-queen");

  const crowns = await page.evaluate(() => {
    const { level, play } = __game!;
    const visit = (tag: string) => {
      __game!.player().spawn(level.entities.find(({ def }) => def.tag === tag)!.pos);
      do __game!.sim(0.1, [], ["KeyF"]);
      while (play.talk.open);
    };
    visit("topo");
    for (const queen of ["rainha1", "rainha2", "rainha3"]) {
      for (const wick of ["pavio1", "pavio2", "pavio3", "pavio4"]) visit(wick);
      for (let seconds = 0; seconds < 9; seconds++) {
        play.rig.player.invuln = 2;
        __game!.sim(1);
      }
      const foe = level.entities.find(({ def }) => def.tag === queen)!;
      if (foe.alive) play.foes.strike(foe as Parameters<typeof play.foes.strike>[0], 999);
    }
    do __game!.sim(0.1, [], ["KeyF"]);
    while (play.talk.open);
    __game!.player().spawn(level.entities.find(({ def }) => def.type === "portal")!.pos);
    return play.items.coroa;
  });
  expect(crowns).toBe(1);
  expect(await linesOf(page, "Coruja")).toEqual([expect.stringContaining("tudo brilha de novo")]);
  await page.getByRole("button", { name: "Back to the square" }).click();
  await isPlaying(page, "plaza");
  const square = await page.evaluate(() => {
    const { entities } = __game!.level;
    const there = entities.filter(({ alive }) => alive).map(({ def }) => def);
    return {
      done: __game!.play.host.progress.level("moth-tower").done,
      owl: there.some(({ name }) => name === "Coruja"),
      signs: there.flatMap(({ text, type }) => (type === "sign" ? text : [])),
    };
  });
  expect(square).toEqual({ done: true, owl: true, signs: ["Farol da praça: aceso todas as noites."] });
  // Who has won the tutorial isn't sent back to it, even if he left before its last step.
  const next = await page.evaluate(() => {
    __game!.playEntry.play();
    return __game!.level.def.id;
  });
  expect(next).not.toBe("first-light");
  expect(errors).toEqual([]);
});

test("a speech bubble stays in the window, a press anywhere moves it on, and nothing opens while the player travels", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=plaza",
    width: 640,
    height: 300,
  });
  await holdTime(page);
  const talking = () => page.evaluate(() => __game!.play.talk.open);
  const edges = await page.evaluate(() => {
    const { drivers, level, ui } = __game!;
    const [x, y, z] = level.entities.find(({ def }) => def.name === "Nina")!.pos;
    __game!.player().spawn([x, y, z + 1]);
    drivers.sim(0.05, [], ["KeyF"]);
    return [0, innerWidth].flatMap((edge) => {
      ui.moveDialog({ x: edge, y: 0 });
      const { left, right, top } = document.querySelector(".dialog")!.getBoundingClientRect();
      return [left, top, innerWidth - right];
    });
  });
  expect(Math.min(...edges)).toBeGreaterThanOrEqual(0);
  // Presses that come too soon are ignored, since they may be the second half of a double tap on the button before.
  await page.waitForTimeout(350);
  expect(await talking()).toBe(true);
  // The press and the step happen in one call, since a press during stopped time is forgotten with the next frame.
  await page.evaluate(() => {
    const press = new PointerEvent("pointerdown", { bubbles: true });
    document.elementFromPoint(30, 250)!.dispatchEvent(press);
    __game!.sim(0.05);
  });
  expect(await talking()).toBe(false);

  const travel = await page.evaluate(() => {
    const { clock, drivers, level, play, ui } = __game!;
    __game!.player().spawn([1, 1, 1]);
    play.hub.useWell(level.entities.find(({ def }) => def.type === "well") as never);
    __game!.player().spawn([9, 1, 4]);
    drivers.sim(0.1, [], ["KeyM"]);
    drivers.sim(0.05, [], ["Enter"]);
    const { state } = clock;
    drivers.sim(0.05, [], ["Escape"]);
    drivers.sim(1);
    return [state, clock.state, ui.current, Math.hypot(play.rig.player.x, play.rig.player.z) < 3];
  });
  expect(travel).toEqual(["paused", "playing", null, true]);
  expect(errors).toEqual([]);
});

test("a gamepad and a finger change the tool and open powers and map, the attack button shows the tool, and no message hides the tools", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=plaza&touch",
    width: 640,
    height: 360,
  });
  await holdTime(page);
  const tools = (...press: string[]) =>
    page.evaluate((keys) => {
      const { drivers, play } = __game!;
      drivers.sim(0.1, [], keys);
      const [special, attack] = [...document.querySelectorAll<HTMLImageElement>(".t-fight img")];
      return { kit: play.belt.kit, special: special.src, attack: attack.src };
    }, press);
  await page.evaluate(() => __game!.play.rules.add("graveto", 1));
  const stick = await tools();
  await page.evaluate(() => __game!.play.rules.add("vassoura", 1));
  await tools();
  await page.locator('[data-tool="broom"]').dispatchEvent("pointerdown");
  const broom = await tools();
  expect(broom).toMatchObject({ kit: "broom", special: stick.special });
  expect(broom.attack).not.toBe(stick.attack);
  expect((await tools("Pad1")).kit).toBe("weapon");

  const isOpen = (...press: string[]) =>
    page.evaluate((keys) => {
      __game!.drivers.sim(0.1, [], keys);
      return __game!.play.dialogOpen;
    }, press);
  expect([await isOpen("Pad11"), await isOpen("Pad1")]).toEqual([true, false]);
  await settled(page);
  await page.locator(".emap-button").dispatchEvent("pointerdown");
  expect([await isOpen(), await isOpen("Pad1")]).toEqual([true, false]);

  const gap = await page.evaluate(() => {
    __game!.ui.toast("News");
    const said = document.querySelector(".toast")!.getBoundingClientRect();
    return document.querySelector(".pw-bar")!.getBoundingClientRect().top - said.bottom;
  });
  expect(gap).toBeGreaterThan(0);
  expect(errors).toEqual([]);
});

test("a name over a door is neither cut by the picture's edge nor covers another door, and a turned phone shows them all", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=plaza&lang=en",
    width: 390,
    height: 844,
  });
  await isPlaying(page, "plaza");
  /** The names that can be seen from a place, and whether the window holds them whole. */
  const namesFrom = (...place: [number, number, number]) =>
    page.evaluate(async (pos) => {
      __game!.player().spawn(pos);
      __game!.sim(8);
      // The names are placed with the next picture.
      for (let frames = 0; frames < 2; frames++) await new Promise(requestAnimationFrame);
      return [...document.querySelectorAll(".door-sign")].flatMap((sign) => {
        if (!sign.checkVisibility({ visibilityProperty: true })) return [];
        const { bottom, left, right, top } = sign.getBoundingClientRect();
        return {
          name: sign.textContent,
          whole: top >= 0 && left >= 0 && right <= innerWidth && bottom <= innerHeight,
        };
      });
    }, place);
  const whole = (...names: string[]) => names.map((name) => ({ name, whole: true }));
  // The third name has no room that is clear of the mine's door.
  expect(await namesFrom(-10, 1, 0)).toEqual(whole("Lantern Garden", "Dark Mine"));
  // The nearest doors are beside the picture.
  expect(await namesFrom(5, 1, -5)).toEqual([]);
  await page.setViewportSize({ width: 844, height: 390 });
  expect(await namesFrom(5, 1, -5)).toEqual(whole("Animal cannon", "Kingdom of Cheese", "Dentist"));
  expect(await namesFrom(-10, 1, 0)).toEqual(whole("Lantern Garden", "Dark Mine", "Valley of Heroes"));
  expect(errors).toEqual([]);
});

test("every door opens its level, games begin at once there, and one without a level does nothing", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=plaza",
    width: 320,
    height: 180,
  });
  await isPlaying(page, "plaza");
  const doors = await page.evaluate(() => {
    const { clock, level, play } = __game!;
    // While the page draws nothing, levels still open.
    clock.frozen = true;
    return level.entities.flatMap(({ def }) => {
      if (def.type !== "door") return [];
      // The doors' conditions are tested elsewhere.
      delete def.needLevels;
      return { id: String(def.level), exists: play.host.levels.has(String(def.level)) };
    });
  });
  expect(doors.filter(({ exists }) => exists).length).toBeGreaterThan(10);
  for (const { exists, id } of doors) {
    await page.evaluate((level) => {
      const { entities } = __game!.level;
      // A door in which the player arrives stays shut.
      __game!.drivers.sim(0.2);
      __game!.ui.toast("News of the square");
      __game!.player().spawn(entities.find(({ def }) => def.type === "door" && def.level === level)!.pos);
      __game!.drivers.sim(0.05);
    }, id);
    await page.waitForFunction(() => !__game!.change.busy);
    const arrival = await page.evaluate(() => {
      const { clock, level, slot } = __game!;
      // The camera flies only into levels that the built-in play plays.
      const begins = clock.state === (slot.controller() ? "playing" : "intro");
      const hearsNews = document.querySelector(".toast")!.textContent.includes("News of the square");
      return { id: level.def.id, begins, hearsNews };
    });
    if (exists) expect(arrival).toEqual({ id, begins: true, hearsNews: false });
    else expect(arrival.id).toBe("plaza");
    await page.evaluate(() => __game!.playEntry.start(__game!.play.host.levels.get("plaza")!, true));
  }
  expect(errors).toEqual([]);
});

test("a level that fails to load, behind a door or on the way home, costs and gives no coins", async () => {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=plaza" });
  await isPlaying(page, "plaza");
  await page.evaluate(() => {
    __game!.play.rules.add("moeda", 7);
    __game!.play.keep();
  });
  /** Goes through the door, or home. The level there fails to load, so the player opens the page anew. */
  const failOnTheWay = async (go: () => Promise<unknown>) => {
    await page.evaluate(() => {
      __game!.view.load = () => {
        throw new Error("broken level");
      };
    });
    await go();
    await page.waitForFunction(() => !__game!.change.busy);
    await page.evaluate(() => __game!.play.keep());
    await page.reload();
    await isPlaying(page, "plaza");
    expect(await owned(page)).toMatchObject({ moeda: 7 });
  };
  const enter = async () => {
    await stepIntoDoor(page, "lantern-garden");
    await page.waitForFunction(() => __game!.level.def.id === "lantern-garden");
  };
  await failOnTheWay(enter);
  await enter();
  await isPlaying(page, "lantern-garden");
  await failOnTheWay(() => page.evaluate(() => __game!.play.leaveLevel()));
});
