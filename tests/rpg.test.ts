// The valley as a player sees it: a first quest by mouse, a reload, a dungeon, a fight and a shop by thumb, and one
// hero in two windows.
import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import type { RpgGame } from "../src/engine/modes/rpg/rpg-game";
import { xpToLevel } from "../src/engine/modes/rpg/rules/heroes";
import { openBrowser } from "./browser";
import { holdTime, openGame, pass, settled } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

const press = (page: Page, act: string) =>
  page.locator(`[data-act="${act}"]`).filter({ visible: true }).first().dispatchEvent("click");
const inPlay = (page: Page) =>
  page.waitForFunction(() => (__game!.slot.controller() as RpgGame).valley.phase === "play");

/** Puts the hero beside a place of the valley, healed and without an order. */
const stand = (page: Page, x: number, z: number) =>
  page.evaluate(
    ([toX, toZ]) => {
      const { valley } = __game!.slot.controller() as RpgGame;
      valley.order = null;
      valley.hp = valley.st.maxHp;
      Object.assign(valley.heroUnit!, { x: toX, z: toZ });
    },
    [x, z],
  );

/** Gives where a point on the ground appears in the window. */
const onScreen = (page: Page, x: number, z: number) =>
  page.evaluate(
    ([toX, toZ]) => {
      const { rig } = __game!.view;
      // The camera glides after the hero. It has to arrive first, or the target would move away from under the mouse.
      __game!.loop.frame(1 / 60);
      __game!.cam.target.copy(rig.playerFocus());
      __game!.loop.frame(1 / 60);
      const point = (__game!.slot.controller() as RpgGame).focus.clone().set(toX, 0.9, toZ);
      rig.activeCam.updateMatrixWorld();
      point.project(rig.activeCam);
      return { x: ((point.x + 1) / 2) * innerWidth, y: ((1 - point.y) / 2) * innerHeight };
    },
    [x, z] as const,
  );

/** Clicks what stands at this point of the ground. */
async function click(page: Page, x: number, z: number): Promise<void> {
  const at = await onScreen(page, x, z);
  await page.mouse.click(at.x, at.y);
}

const nearestBeetle = (page: Page) =>
  page.evaluate(() => {
    const { heroUnit, units } = (__game!.slot.controller() as RpgGame).valley;
    const far = ({ x, z }: { x: number; z: number }) => Math.hypot(x - heroUnit!.x, z - heroUnit!.z);
    const beetles = units.filter(({ dead, mobId }) => mobId === "besouro" && !dead);
    const { x, z } = beetles.sort((a, b) => far(a) - far(b))[0]!;
    return { x, z };
  });

/** Lets the hero kill a beetle with one blow, so that he surely wins. The rules' own tests check how fights go. */
const strikeHard = (page: Page) =>
  page.evaluate(() => {
    (__game!.slot.controller() as RpgGame).valley.st.dmg = [500, 500];
  });

async function create(page: Page): Promise<void> {
  await page.waitForSelector('[data-act="create"]');
  await press(page, "create");
  await page.waitForSelector('[data-act="skip"]');
  await press(page, "skip");
  await inPlay(page);
}

test("a first quest is done by mouse, its reward is there after a reload, and the hero enters a dungeon", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=vale",
    width: 1000,
    height: 620,
  });
  await create(page);
  await holdTime(page);
  const hero = () =>
    page.evaluate(() => {
      const { equip, level, quests, ranks } = (__game!.slot.controller() as RpgGame).valley.hero!;
      return { worn: Object.keys(equip).length, level, quest: quests.q_besouros?.s, ranks };
    });

  const elder = await page.evaluate(() => {
    const { npcs } = (__game!.slot.controller() as RpgGame).valley;
    const { x, z } = npcs.find(({ npc }) => npc === "ricota")!;
    return { x, z };
  });
  // The life that the orb's description names is that on the orb, also when it changes.
  await page.locator(".rpg-orb.hp").hover();
  await page.evaluate(() => {
    (__game!.slot.controller() as RpgGame).valley.hp = 20;
  });
  await pass(page, 0.1);
  const [life] = (await page.locator(".rpg-orb.hp b").innerText()).split("/");
  expect(await page.locator(".rpg-tip").innerText()).toContain(`${life!.trim()}/`);

  await stand(page, elder.x - 3, elder.z);
  await pass(page, 0.5);
  await click(page, elder.x, elder.z);
  await pass(page, 2);
  await press(page, "talk:quest:q_besouros");
  await pass(page, 0.1);
  await press(page, "talk:accept:q_besouros");
  await pass(page, 0.1, "Escape");

  for (let i = 0; i < 12 && (await hero()).quest !== "ready"; i++) {
    // A new level takes the strong blow away again.
    await strikeHard(page);
    const beetle = await nearestBeetle(page);
    await stand(page, beetle.x - 1.2, beetle.z);
    await pass(page, 0.4);
    const { x, z } = await nearestBeetle(page);
    await click(page, x, z);
    await pass(page, 0.5);
  }
  await stand(page, elder.x - 2, elder.z);
  // The banners of the fight and of the town have to be gone, or they would wait behind the talk and come before the
  // new level.
  await pass(page, 8);
  // The hero needs just one more point, so the reward surely brings a new level.
  await page.evaluate(
    (xp) => {
      (__game!.slot.controller() as RpgGame).valley.hero!.xp = xp;
    },
    xpToLevel((await hero()).level) - 1,
  );
  await click(page, elder.x, elder.z);
  await pass(page, 1.5);
  await press(page, "talk:quest:q_besouros");
  // The banner of the new level waits until the talk is closed.
  const banner = page.locator(".rpg-banner");
  await pass(page, 4);
  expect(await banner.count()).toBe(0);
  await pass(page, 0.2, "Escape");
  expect(await banner.innerText()).toMatch(/^Level/);
  expect((await hero()).quest).toBe("done");

  await pass(page, 0.1, "KeyH");
  await page.locator('[data-act^="learn:"]').first().dispatchEvent("click");
  await pass(page, 0.1, "Escape");
  const played = await hero();
  expect(played.level).toBeGreaterThan(1);

  await page.reload();
  await page.waitForSelector('[data-act="play"]');
  await press(page, "play");
  await inPlay(page);
  await holdTime(page);
  expect(await hero()).toEqual(played);

  const door = await page.evaluate(() => {
    const { places, units } = (__game!.slot.controller() as RpgGame).valley;
    const { x, z } = places.props.find(({ id }) => id === "adega")!;
    // A monster before the door would take the click.
    units.splice(0, units.length, ...units.filter(({ faction }) => faction === 0));
    return { x, z };
  });
  const level = (id: string) =>
    page.waitForFunction(
      (want) =>
        __game!.level.def.id === want &&
        (__game!.slot.controller() as RpgGame | null)?.valley.phase === "play",
      id,
    );
  await stand(page, door.x, door.z + 2);
  await pass(page, 1.5);
  await click(page, door.x, door.z);
  await page.evaluate(() => {
    __game!.clock.frozen = false;
  });
  await level("masmorra-adega");
  await pass(page, 0.5);
  expect(await hero()).toEqual(played);

  // The boss's death brings several banners at once. Each of them has to show.
  await holdTime(page);
  await pass(page, 6);
  const boss = await page.evaluate(() => {
    const { cheat, hero, st, units } = (__game!.slot.controller() as RpgGame).valley;
    // Other monsters may strike the hero meanwhile, and a dead one would see no banners.
    cheat.god = true;
    const { x, z } = Object.assign(units.find((unit) => unit.boss)!, { hp: 1 });
    hero!.xp = 60 * hero!.level ** 1.65;
    st.dmg = [500, 500];
    return { x, z };
  });
  await stand(page, boss.x - 1, boss.z);
  const told: string[] = [];
  for (let i = 0; i < 24; i++) {
    if (told.length === 0) await click(page, boss.x, boss.z);
    await pass(page, 0.5);
    const title = page.locator(".rpg-banner:not(.out) b");
    const text = (await title.count()) > 0 ? await title.innerText() : "";
    if (text && text !== told.at(-1)) told.push(text);
  }
  expect(told[0]).toMatch(/^Level/);
  const deeds = told.filter((text) => !text.startsWith("Level"));
  expect(deeds).toEqual(["Dungeon complete!", "Quest complete", "Auntie Silk defeated!"]);

  // A player who opens a dungeon by its address first chooses a hero at the valley's campfire.
  await page.goto(page.url().replace("=vale", "=masmorra-adega"));
  await page.waitForSelector('[data-act="play"]');
  await press(page, "play");
  await level("masmorra-adega");
  expect(errors).toEqual([]);
});

test("when a hero is open in two windows, the older one stores nothing and leads back to the list of heroes", async () => {
  const old = await openGame(browser, "PLAYGROUND_URL", { query: "level=vale", width: 844, height: 390 });
  await create(old.page);
  await holdTime(old.page);
  const gold = (page: Page) => page.evaluate(() => (__game!.slot.controller() as RpgGame).valley.hero?.gold);

  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=vale", beside: old.page });
  await page.waitForSelector('[data-act="play"]');
  await press(page, "play");
  await inPlay(page);
  await holdTime(page);
  await page.evaluate(() => {
    Object.assign((__game!.slot.controller() as RpgGame).valley.hero!, { level: 12, gold: 5000 });
  });
  // Only the end of the page saves him now.
  await page.goto("about:blank");

  await old.page.bringToFront();
  await pass(old.page, 9);
  await old.page.evaluate(() => {
    __game!.clock.frozen = false;
  });
  await old.page.waitForSelector('[data-act="play"]');
  expect(await old.page.locator(".rpg-heroes").innerText()).toContain("Level 12");

  // The second of two quick clicks must not confirm the question whether to erase the hero.
  const remove = (await old.page.locator('[data-act="del"]').boundingBox())!;
  const middle = [remove.x + remove.width / 2, remove.y + remove.height / 2] as const;
  for (let i = 0; i < 4; i++) await old.page.mouse.click(...middle, { delay: 60 });
  await old.page.waitForTimeout(500);
  if (await old.page.locator('[data-act="keep"]').isVisible()) await press(old.page, "keep");
  await press(old.page, "play");
  await inPlay(old.page);
  expect(await gold(old.page)).toBe(5000);

  // Erasing all progress in the pause menu ends the play and removes the hero, so the game asks for a new one.
  await old.page.evaluate(() => {
    __game!.menus.pause();
    for (let i = 0; i < 2; i++) __game!.menus.eraseProgress();
  });
  await old.page.waitForFunction(() => __game!.clock.state === "title");
  expect(await old.page.evaluate(() => localStorage.getItem("playground.rpg.heroes"))).toBeNull();
  await old.page.reload();
  await old.page.waitForSelector('[data-act="create"]');
  expect(old.errors).toEqual([]);
});

test("hasty presses neither lead the hero astray, nor begin the next difficulty, nor cost him his things", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=vale",
    stored: { "playground.controls": JSON.stringify({ keys: { pause: ["Enter", "Escape"] } }) },
    width: 1000,
    height: 620,
  });
  await page.waitForSelector('[data-act="class:maga"]');
  await press(page, "class:maga");
  await create(page);
  await holdTime(page);
  const hero = () =>
    page.evaluate(() => {
      const { hero, heroUnit, hp, time } = (__game!.slot.controller() as RpgGame).valley;
      const { diff, kills } = hero!;
      return { x: heroUnit!.x, z: heroUnit!.z, diff, hp, kills, time };
    });

  // The button stays down after the beetle under it is dead.
  await page.evaluate(() => {
    const { cheat, st } = (__game!.slot.controller() as RpgGame).valley;
    cheat.god = true;
    st.dmg = [500, 500];
  });
  const beetle = await nearestBeetle(page);
  await stand(page, beetle.x - 4, beetle.z);
  const at = await onScreen(page, beetle.x, beetle.z);
  await page.mouse.move(at.x, at.y);
  await page.mouse.down();
  await pass(page, 1);
  const shot = await hero();
  expect(shot.kills).toBeGreaterThan(0);
  await pass(page, 1);
  await page.mouse.up();
  const { x, z } = await hero();
  expect(Math.hypot(x - shot.x, z - shot.z)).toBeLessThan(0.5);

  // The offer of the next difficulty opens in the middle of a fight. While it shows, the valley stands still.
  await page.evaluate(() => {
    const { cheat, hero, stage, units } = (__game!.slot.controller() as RpgGame).valley;
    const { x, z } = units[0]!;
    cheat.god = false;
    hero!.ended = true;
    for (const unit of units.filter(({ mobId }) => mobId === "besouro")) Object.assign(unit, { x: x + 1, z });
    stage.open("nightmare");
  });
  const { hp, time } = await hero();
  await pass(page, 5);
  expect(await hero()).toMatchObject({ hp, time });
  await settled(page);
  const next = (await page.locator('[data-act="next"]').boundingBox())!;
  for (let i = 0; i < 6 && (await page.locator(".rpg-screen:not(.hidden)").count()) > 0; i++) {
    await page.mouse.click(next.x + next.width / 2, next.y + next.height / 2);
    await pass(page, 0.1);
    await settled(page);
  }
  await page.evaluate(() => (__game!.slot.controller() as RpgGame).valley.stage.open("nightmare"));
  await settled(page);
  // The player has also given Enter to Pause. Here it only presses the selected button.
  await pass(page, 0.1, "Enter");
  expect(await page.evaluate(() => __game!.clock.state)).toBe("playing");
  expect(await page.locator(".rpg-screen:not(.hidden)").count()).toBe(0);
  expect((await hero()).diff).toBe(0);

  // A fighter also steers, and his way can lead over both buttons that begin the next difficulty.
  await page.evaluate(() => (__game!.slot.controller() as RpgGame).valley.stage.open("nightmare"));
  for (const [i, way] of ["ArrowRight", "ArrowUp", "ArrowUp"].entries()) {
    await settled(page);
    await page.evaluate(
      ([code, timeStamp]) => {
        for (const key of [code, "Enter"]) {
          const event = new KeyboardEvent("keydown", { code: key });
          window.dispatchEvent(Object.defineProperty(event, "timeStamp", { value: timeStamp }));
          __game!.sim(0.05);
          window.dispatchEvent(new KeyboardEvent("keyup", { code: key }));
        }
      },
      [way, 1e6 + 500 * i] as const,
    );
  }
  expect(await page.locator('[data-act="begin"]').count()).toBe(1);
  await press(page, "stay");
  await pass(page, 1);
  expect((await hero()).diff).toBe(0);

  // A player who chooses the next difficulty on purpose gets there, and begins in town.
  await page.evaluate(() => (__game!.slot.controller() as RpgGame).valley.stage.open("nightmare"));
  for (const act of ["next", "begin"]) {
    await settled(page);
    await press(page, act);
  }
  await pass(page, 1);
  const start = await page.evaluate(() => __game!.level.def.start.pos);
  expect(await hero()).toMatchObject({ diff: 1, x: start[0], z: start[2] });

  // An item that hangs at the pointer stays in the bag when another finger is lifted, and when the bag closes.
  const bag = () =>
    page.evaluate(() =>
      (__game!.slot.controller() as RpgGame).valley.hero!.inv.map((item) => item && [item.base, item.n]),
    );
  const carried = await bag();
  for (const close of ["KeyI", "Escape"]) {
    await pass(page, 0.1, "KeyI");
    await page.locator('[data-act="bag:0"]').hover();
    await page.mouse.down();
    await page.mouse.move(400, 300, { steps: 3 });
    await page.evaluate(() => window.dispatchEvent(new PointerEvent("pointerup", { pointerId: 9 })));
    expect(await page.locator(".rpg-ghost").isVisible()).toBe(true);
    await pass(page, 0.1, close);
    await page.mouse.up();
    await pass(page, 0.1);
    expect(await page.locator(".rpg-panel.right").isVisible()).toBe(false);
    expect(await bag(), close).toEqual(carried);
  }

  // After a weapon was taken off or the last point was spent, the same key uses nothing of what lies in the bag.
  await page.evaluate(() => {
    (__game!.slot.controller() as RpgGame).valley.hero!.statPts = 1;
  });
  for (const key of ["KeyI", "ArrowUp", "Space", "Space", "KeyC", "Space", "Space"]) {
    await settled(page);
    await pass(page, 0.1, key);
  }
  expect(await bag()).toEqual([carried[0], ["cajado", undefined], ...carried.slice(2)]);
  await press(page, "bag:1");
  await pass(page, 0.1, "KeyI");
  expect(await bag()).toEqual(carried);

  // Until the card tells that the hero has fallen, his bag may be open. He drops nothing then.
  const fall = (dead: boolean) =>
    page.evaluate((isDead) => {
      (__game!.slot.controller() as RpgGame).valley.heroUnit!.dead = isDead;
    }, dead);
  await pass(page, 0.1, "KeyI");
  await fall(true);
  await page.locator('[data-act="bag:0"]').click({ button: "right" });
  expect(await bag()).toEqual(carried);
  await fall(false);
  await pass(page, 0.1, "KeyI");

  // A treasure takes two clicks to sell, also when the player has been here before and clicked once.
  const shop = await page.evaluate(() => {
    const { hero, npcs } = (__game!.slot.controller() as RpgGame).valley;
    hero!.inv[1] = { ...hero!.equip.arma!, uid: "treasure", rarity: 3 };
    const { x, z } = npcs.find(({ npc }) => npc === "avela")!;
    return { x, z };
  });
  await stand(page, shop.x + 1, shop.z);
  for (let visit = 0; visit < 2; visit++) {
    await page.evaluate(() => (__game!.slot.controller() as RpgGame).valley.stage.open("dialog", "avela"));
    await pass(page, 0.1);
    await press(page, "talk:shop:shop");
    await pass(page, 0.1);
    await press(page, "bag:1");
    await pass(page, 0.1, "Escape");
    expect((await bag())[1]).not.toBeNull();
  }

  // The hero falls while the button is held, and the player lets go over the card that tells of it.
  const killer = await nearestBeetle(page);
  await stand(page, killer.x + 0.8, killer.z);
  await page.mouse.move(800, 500);
  await page.evaluate(() => {
    const { valley } = __game!.slot.controller() as RpgGame;
    valley.heroUnit!.stun = 9;
    valley.hp = 1;
  });
  await page.mouse.down();
  await pass(page, 4);
  await settled(page);
  await page.mouse.up();
  await page.evaluate(() => {
    (__game!.slot.controller() as RpgGame).valley.heroUnit!.stun = 0;
  });
  await press(page, "rise");
  await pass(page, 1);
  const woken = await hero();
  await pass(page, 1);
  expect(await hero()).toMatchObject({ x: woken.x, z: woken.z });
  expect(errors).toEqual([]);
});

test("the hero walks and fights by touch", async () => {
  const { page, errors } = await openGame(browser, "PLAYGROUND_URL", {
    query: "level=vale&touch",
    width: 844,
    height: 390,
  });
  await create(page);
  await holdTime(page);
  const hero = () =>
    page.evaluate(() => {
      const { hero, heroUnit } = (__game!.slot.controller() as RpgGame).valley;
      return { x: heroUnit!.x, z: heroUnit!.z, kills: hero!.kills };
    });
  const thumb = { pointerId: 7, pointerType: "touch" };

  const ring = page.locator(".rpg-joy");
  const { height, width, x, y } = (await ring.boundingBox())!;
  const start = await hero();
  await ring.dispatchEvent("pointerdown", { ...thumb, clientX: x + 0.9 * width, clientY: y + height / 2 });
  await pass(page, 0.5);
  await ring.dispatchEvent("pointerup", thumb);
  const there = await hero();
  expect(Math.hypot(there.x - start.x, there.z - start.z)).toBeGreaterThan(1);
  await pass(page, 0.5);
  expect(await hero()).toEqual(there);

  await strikeHard(page);
  const beetle = await nearestBeetle(page);
  await stand(page, beetle.x - 1, beetle.z);
  const attack = page.locator('[data-touch="attack"]').filter({ visible: true });
  await attack.dispatchEvent("pointerdown", thumb);
  await pass(page, 6);
  await attack.dispatchEvent("pointerup", thumb);
  expect((await hero()).kills).toBeGreaterThan(0);

  // In the shop the first tap shows an item and the second buys it. A quick third tap buys nothing more.
  await page.evaluate(() => {
    const { hero, heroUnit, npcs } = (__game!.slot.controller() as RpgGame).valley;
    const { x, z } = npcs.find((each) => each.npc === "avela")!;
    hero!.gold = 100;
    Object.assign(heroUnit!, { x: x - 1, z });
  });
  await pass(page, 0.1);
  // The hint that tells how to talk works as a button.
  await page.locator(".rpg-hints.on").click();
  await pass(page, 0.1);
  await press(page, "talk:shop:shop");
  await pass(page, 0.1);
  await settled(page);
  const portal = (await page.locator('[data-act="shelf:portal"]').boundingBox())!;
  const wealth = () =>
    page.evaluate(() => {
      const { gold, scrolls } = (__game!.slot.controller() as RpgGame).valley.hero!;
      return [gold, scrolls];
    });
  const tap = (times: number) =>
    page.evaluate(
      ([x, y, count]) => {
        for (let i = 0; i < count!; i++) {
          // A finger hits whatever takes its press. A button that takes none at the moment lets it through.
          const hit = document.elementFromPoint(x!, y!)!;
          const finger = { pointerType: "touch", clientX: x!, clientY: y!, bubbles: true };
          for (const type of ["pointerdown", "pointerup", "click"]) {
            hit.dispatchEvent(new PointerEvent(type, finger));
          }
          __game!.sim(0.05);
        }
      },
      [portal.x + portal.width / 2, portal.y + portal.height / 2, times],
    );
  const [, scrolls] = await wealth();
  await tap(1);
  expect(await page.locator(".rpg-tip").innerText()).toContain("Portal");
  expect(await wealth()).toEqual([100, scrolls]);
  await tap(2);
  expect(await wealth()).toEqual([70, scrolls! + 1]);

  // Two thumbs close the shop and the bag at the same time.
  await settled(page);
  const ways = page.locator('[data-act^="close:"]').filter({ visible: true });
  expect(await ways.count()).toBe(2);
  await ways.evaluateAll((buttons) => {
    for (const button of buttons) {
      const { x, y, width, height } = button.getBoundingClientRect();
      const hit = document.elementFromPoint(x + width / 2, y + height / 2)!;
      hit.dispatchEvent(new MouseEvent("click", { bubbles: true }));
    }
  });
  await pass(page, 0.1);
  expect(await ways.count()).toBe(0);

  // The large map fits the window again after the phone was turned.
  await page.setViewportSize({ width: 390, height: 844 });
  await pass(page, 0.1);
  await press(page, "open:map");
  await page.setViewportSize({ width: 844, height: 390 });
  const room = async () => {
    await pass(page, 0.3);
    return page.evaluate(() => {
      const [title, , hint] = document.querySelector(".rpg-bigmap")!.children;
      return Math.min(title!.getBoundingClientRect().top, innerHeight - hint!.getBoundingClientRect().bottom);
    });
  };
  await expect.poll(room, { timeout: 10_000 }).toBeGreaterThanOrEqual(0);
  expect(errors).toEqual([]);
});
