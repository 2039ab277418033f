// The reader with a real cloud on this machine: one person's verses, notes and marked chapters on two devices, with
// and without a connection; and the way back from every page.
import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, onTestFinished, test } from "vitest";
import { isoWeekId, localDay } from "../src/engine/modes/reader/rules/days";
import { startCloud } from "../tools/reader/cloud.mjs";
import { openBrowser } from "./browser";
import { openGame, settled } from "./game-page";

/** The address of the playground's cloud. The tests send its requests to a cloud of their own. */
const CLOUD = "http://127.0.0.1:5179";
const RECORD = "playground.bible";

interface Stored {
  read: Record<string, number>;
  saved: Record<string, { topics: string[]; note?: string }>;
  hl: Record<string, string>;
  owner: string;
  unsent: boolean;
}

let browser: Browser;
let cloud: Awaited<ReturnType<typeof startCloud>>;
let online = true;
beforeAll(async () => {
  [browser, cloud] = await Promise.all([openBrowser(), startCloud()]);
});
afterAll(() => Promise.all([browser.close(), cloud.close()]));

async function openReader(
  window: { width?: number; height?: number; stored?: Record<string, string> } = {},
): Promise<Page> {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=biblia", ...window });
  await page.context().route(`${CLOUD}/**`, (route) => {
    if (!online) return route.abort("connectionrefused");
    return route.continue({ url: route.request().url().replace(CLOUD, cloud.address) });
  });
  await page.waitForSelector(".bf-card");
  // The game behind the reader stands still, as it does in a game that is nothing but the reader.
  await page.evaluate(() => {
    __game!.clock.frozen = true;
  });
  return page;
}

/** A plain click event. A real click would first wait until nothing moves, which takes long in these browsers. */
const press = (page: Page, selector: string) => page.locator(selector).first().dispatchEvent("click");

const stored = (page: Page): Promise<Stored> =>
  page.evaluate((key) => JSON.parse(localStorage.getItem(key) ?? "{}") as Stored, RECORD);

const view = (page: Page) =>
  page.evaluate(() => document.querySelector<HTMLElement>(".bf-app")?.dataset.view);

async function openTab(page: Page, tab: string): Promise<void> {
  await press(page, `[data-tab="${tab}"]`);
  await page.waitForSelector(`.bf-app[data-view="${tab}"]`);
}

async function openPsalm23(page: Page): Promise<void> {
  await openTab(page, "read");
  await press(page, '[data-book="18"]');
  await press(page, '[data-open="18:23:1"]');
  await page.waitForSelector(".bf-text");
}

/** A chapter can only be marked after some time and at its end. */
const readOn = (page: Page) =>
  page.evaluate(() => {
    const now = performance.now.bind(performance);
    performance.now = () => now() + 60_000;
    document.querySelector(".bf-end")!.scrollIntoView();
  });

async function signIn(page: Page): Promise<void> {
  await press(page, "[data-act=fav]");
  await press(page, "[data-login]");
  await expect.poll(() => page.locator(".bf-sheet").isVisible()).toBe(false);
}

/** Hides the page, which then sends what isn't sent yet. */
async function lookAway(page: Page): Promise<void> {
  await page.evaluate((hidden) => {
    Object.defineProperty(document, "hidden", { value: hidden, configurable: true });
    document.dispatchEvent(new Event("visibilitychange"));
  }, true);
  await expect.poll(async () => (await stored(page)).unsent).toBe(false);
}

async function lookAgain(page: Page): Promise<void> {
  await page.evaluate(() => {
    Object.defineProperty(document, "hidden", { value: false, configurable: true });
    document.dispatchEvent(new Event("visibilitychange"));
  });
}

/** Ends the person's sign-in on the server, without telling the device. */
async function endSession(page: Page): Promise<void> {
  const authorization = await page.evaluate((key) => {
    const { token } = JSON.parse(localStorage.getItem(key)!) as { token: string };
    return token;
  }, `${RECORD}.account`);
  await fetch(`${cloud.address}/signout`, { method: "POST", headers: { authorization } });
}

/** Puts another person into this week's ranking. */
async function joinRanking(who: string, ch: number): Promise<void> {
  const send = async (token: string, method: string, path: string, body: object) =>
    (
      await fetch(cloud.address + path, {
        method,
        headers: { authorization: token },
        body: JSON.stringify(body),
      })
    ).json() as Promise<{ token: string }>;
  const { token } = await send("", "POST", "/signin", { who });
  const score = { name: who, avatar: "🦁", ch, streak: 3, total: ch };
  await send(token, "PUT", "/score", { week: isoWeekId(localDay(new Date())), score });
}

test("a person's verses, notes and marks are on all her devices, and on no others", async () => {
  await joinRanking("<i>Bia</i>", 12);
  const phone = await openReader();
  await press(phone, "[data-act=fav]");
  expect(await phone.locator(".bf-sheet").isVisible()).toBe(true);
  expect((await stored(phone)).saved ?? {}).toEqual({});
  await press(phone, "[data-login]");
  await expect.poll(() => phone.locator(".bf-sheet").isVisible()).toBe(false);
  await expect
    .poll(async () => Object.values((await stored(phone)).saved ?? {}))
    .toMatchObject([{ topics: ["fav"] }]);

  await openPsalm23(phone);
  await press(phone, "[data-v='2']");
  await press(phone, "[data-hl='#ffe066']");
  await press(phone, "[data-v='4']");
  await press(phone, "[data-sel=note]");
  await phone.fill("textarea", "<b>On the porch</b>");
  await press(phone, "[data-savenote]");
  await readOn(phone);
  await press(phone, "[data-mark]");
  await phone.waitForSelector(".bf-mark.done");
  await lookAway(phone);

  const tablet = await openReader();
  await signIn(tablet);
  await openPsalm23(tablet);
  await tablet.waitForSelector(".bf-mark.done");
  expect(await tablet.locator(".bf-v[style*=ffe066]").count()).toBe(1);

  // Both devices write before either has heard of the other.
  await press(tablet, "[data-v='1']");
  await press(tablet, "[data-hl='#74c0fc']");
  await lookAgain(phone);
  await press(phone, "[data-v='6']");
  await press(phone, "[data-hl='#f783ac']");
  await lookAway(tablet);
  await lookAway(phone);
  await lookAgain(tablet);
  for (const page of [phone, tablet]) {
    await expect
      .poll(async () => Object.keys((await stored(page)).hl).sort())
      .toEqual(["18:23:1", "18:23:2", "18:23:6"]);
  }
  await expect.poll(() => tablet.locator(".bf-v[style*='--hl']").count()).toBe(3);

  // The sign-in ends while a note is being written. After the next sign-in its text is there again.
  await press(phone, "[data-v='5']");
  await press(phone, "[data-sel=note]");
  await phone.fill("textarea", "Half a thought");
  await endSession(phone);
  await lookAgain(phone);
  await press(phone, "[data-login]");
  await expect.poll(() => phone.locator("textarea").inputValue()).toBe("Half a thought");
  await press(phone, "[data-savenote]");
  await expect.poll(async () => (await stored(phone)).saved["18:23:5"]?.note).toBe("Half a thought");

  await openTab(phone, "me");
  await expect
    .poll(() => phone.locator(".bf-rank li").allTextContents())
    .toEqual([expect.stringContaining("<i>Bia</i>"), expect.stringContaining("Ana")]);

  online = false;
  await lookAgain(phone);
  await openTab(phone, "saved");
  await press(phone, "[data-newtopic]");
  await phone.fill("[data-newtname]", "Porch");
  await press(phone, "[data-addtopic2]");
  await openTab(phone, "me");
  await expect.poll(() => phone.locator(".bf-rank").textContent()).toContain("can’t be reached");
  await press(phone, "[data-logout]");
  await expect.poll(() => phone.locator(".bf-toast").textContent()).toContain("haven’t reached the cloud");
  expect((await stored(phone)).owner).not.toBe("");

  online = true;
  await press(phone, "[data-logout]");
  await expect.poll(async () => stored(phone)).toMatchObject({ owner: "", saved: {}, hl: {}, read: {} });
  await openTab(phone, "feed");
  await signIn(phone);
  await openTab(phone, "saved");
  await expect.poll(() => phone.locator(".bf-folders").textContent()).toContain("Porch");
  expect((await stored(phone)).saved["18:23:4"]?.note).toBe("<b>On the porch</b>");

  await openTab(phone, "me");
  await press(phone, "[data-delacc]");
  await press(phone, "[data-delok]");
  await expect.poll(async () => stored(phone)).toMatchObject({ owner: "", saved: {}, hl: {} });
  await lookAgain(tablet);
  await expect.poll(async () => stored(tablet)).toMatchObject({ owner: "", saved: {}, hl: {} });
});

test("a note isn't lost by opening other pages, by a reload, by a tap beside it or by a full device", async () => {
  const NOTED = "18:23:4";
  const [phone, tablet] = [await openReader(), await openReader()];
  const noteOf = async (page: Page) => (await stored(page)).saved[NOTED]?.note;
  const openNote = async (page: Page) => {
    if (!(await page.locator(".bf-selbar [data-sel=note]").isVisible())) await press(page, "[data-v='4']");
    await press(page, "[data-sel=note]");
    await page.waitForSelector("textarea");
  };
  const write = async (page: Page, text: string) => {
    await openNote(page);
    await page.fill("textarea", text);
    await press(page, "[data-savenote]");
    await lookAway(page);
  };
  for (const page of [phone, tablet]) {
    await signIn(page);
    await openPsalm23(page);
  }
  await write(phone, "bread");
  await lookAgain(tablet);
  await expect.poll(() => noteOf(tablet)).toBe("bread");
  await openNote(phone);
  await write(tablet, "bread and milk");
  await lookAgain(phone);
  await expect.poll(() => noteOf(phone)).toBe("bread and milk");
  await press(phone, "[data-savenote]");
  await expect.poll(() => phone.locator(".bf-sheet").isVisible()).toBe(false);
  expect(await noteOf(phone)).toBe("bread and milk");

  await openNote(phone);
  await phone.fill("textarea", "bread and honey");
  await phone.reload();
  await expect.poll(() => phone.locator("textarea").inputValue()).toBe("bread and honey");
  await phone.click(".bf-shade", { position: { x: 20, y: 20 } });
  await expect.poll(() => phone.locator(".bf-v[data-v='4'] .bf-draft").isVisible()).toBe(true);
  await openNote(phone);
  expect(await phone.locator("textarea").inputValue()).toBe("bread and honey");
  await press(phone, "[data-dropnote]");
  await expect.poll(() => phone.locator(".bf-draft").count()).toBe(0);
  expect(await noteOf(phone)).toBe("bread and milk");

  await phone.evaluate(() => {
    Storage.prototype.setItem = () => {
      throw new DOMException("full", "QuotaExceededError");
    };
  });
  online = false;
  onTestFinished(() => {
    online = true;
  });
  const toast = () => phone.locator(".bf-toast").textContent();
  await press(phone, "[data-v='4']");
  await press(phone, "[data-sel=save]");
  await press(phone, "[data-savetopic]");
  await expect.poll(toast).toContain("wasn’t saved");
  await press(phone, "[data-close]");
  await openNote(phone);
  await phone.fill("textarea", "lost?");
  await expect.poll(toast).toContain("the draft is lost");
  await press(phone, "[data-savenote]");
  await expect.poll(toast).toContain("wasn’t saved");
});

test("a person who finishes a book sees what she has reached and what is left, even if she first had to sign in", async () => {
  const read = { "31:1": 5, "31:2": 5, "31:3": 6 };
  const page = await openReader({ stored: { [RECORD]: JSON.stringify({ read }) } });
  const title = () => page.locator(".bf-head .t").textContent();
  const isDone = () => page.evaluate(() => __game!.progress.level("biblia").done);
  await openTab(page, "read");
  await press(page, '[data-book="31"]');
  await press(page, '[data-open="31:4:1"]');
  await readOn(page);
  expect(await isDone()).toBe(false);
  await press(page, "[data-mark]");
  await press(page, "[data-login]");
  await expect.poll(() => page.locator(".bf-finished").textContent()).toContain("Jonah");
  expect(Object.keys((await stored(page)).read)).toContain("31:4");
  expect(await isDone()).toBe(true);
  // The sample lacks all chapters between Jonah and Matthew 6.
  await press(page, "[data-goto]");
  await expect.poll(title).toContain("Matthew 6");
  await press(page, "[data-back]");
  await expect.poll(title).toContain("Jonah 4");
});

test("a text that doesn't load can be requested again", async () => {
  const page = await openReader();
  await page.route("**/texts/pt*", (route) => route.abort());
  await openTab(page, "me");
  await page.selectOption("[data-lang]", "pt");
  await page.waitForSelector("[data-retry]");
  await page.unroute("**/texts/pt*");
  await press(page, "[data-retry]");
  await page.waitForSelector('.bf-app[data-view="me"]');
});

test.each([
  { held: "held sideways", width: 568, height: 320 },
  { held: "with a browser's bars", width: 375, height: 553 },
])("on a small phone $held no verse lies under a button", async ({ width, height }) => {
  const page = await openReader({ width, height });
  await press(page, "[data-feed=topics]");
  const topics = await page.locator("[data-ftopic]").count();
  const covered: string[] = [];
  for (let topic = 0; topic < topics; topic++) {
    await page.locator("[data-ftopic]").nth(topic).dispatchEvent("click");
    const found = await page.locator(".bf-card").evaluateAll((cards) =>
      cards.flatMap((card) => {
        (card as HTMLElement).style.contentVisibility = "visible";
        const { left } = card.querySelector(".bf-acts")!.getBoundingClientRect();
        const { top, bottom } = card.getBoundingClientRect();
        // The row of topics covers the top of each card.
        const chips = document.querySelector(".bf-ftopics")!.getBoundingClientRect().bottom;
        const isFree = [...card.querySelectorAll("p, b, em")].every((words) => {
          const box = words.getBoundingClientRect();
          const isWhole = words.scrollHeight <= words.clientHeight + 1;
          return isWhole && box.right <= left && box.top >= top + chips && box.bottom <= bottom;
        });
        return isFree ? [] : [card.textContent ?? ""];
      }),
    );
    covered.push(...found);
  }
  expect(topics).toBeGreaterThan(5);
  expect(covered).toEqual([]);
});

test("a verse that is selected at the foot of the window comes out from under the selection bar", async () => {
  const page = await openReader({ width: 360, height: 640 });
  await openPsalm23(page);
  const verse = page.locator("[data-v='5']");
  const barTop = async () => (await page.locator(".bf-selbar").boundingBox())!.y;
  const foot = async () => {
    const { y, height } = (await verse.boundingBox())!;
    return y + height;
  };
  const before = await foot();
  await press(page, "[data-v='5']");
  const top = await barTop();
  expect(before).toBeGreaterThan(top);
  await expect.poll(foot).toBeLessThan(top);
});

test("the button, Escape and the browser lead back from page to page, and the browser also forward", async () => {
  const controls = JSON.stringify({ keys: { pause: ["KeyB"] } });
  const page = await openReader({ stored: { "playground.controls": controls } });
  await openPsalm23(page);
  await press(page, "[data-next]");
  await expect.poll(() => page.locator(".bf-head .t").textContent()).toContain("46");
  await press(page, "[data-back]");
  await expect.poll(() => view(page)).toBe("chapters");
  await page.keyboard.press("Escape");
  await expect.poll(() => view(page)).toBe("read");
  await page.goForward();
  await page.goForward();
  await expect.poll(() => page.locator(".bf-head .t").textContent()).toContain("46");

  await page.reload();
  await expect.poll(() => page.locator(".bf-head .t").textContent()).toContain("46");
  await press(page, "[data-tab=agenda]");
  await expect.poll(() => view(page)).toBe("agenda");
  await press(page, "[data-plans], [data-plan]");
  await press(page, "[data-plans]");
  await page.click(".bf-shade", { position: { x: 20, y: 20 } });
  await expect.poll(() => page.locator(".bf-sheet").isVisible()).toBe(false);
  await press(page, "[data-plans]");
  await page.click(".bf-grab");
  await expect.poll(() => page.locator(".bf-sheet").isVisible()).toBe(false);
  await press(page, "[data-plans]");
  const slipped = await page.locator(".bf-grab").evaluate((handle) => {
    const closed = new Promise((done) => {
      window.addEventListener("popstate", () => done("closed"), { once: true });
      setTimeout(done, 500, "open");
    });
    const clientY = handle.getBoundingClientRect().bottom + 10;
    handle.dispatchEvent(new PointerEvent("pointerup", { bubbles: true, clientY }));
    return closed;
  });
  expect(slipped, "a tap that slips off the handle").toBe("open");
  // A finger has pulled the handle to the window's lower edge.
  await page.locator(".bf-grab").dispatchEvent("pointerup", { clientY: 800 });
  await expect.poll(() => page.locator(".bf-sheet").isVisible()).toBe(false);
  await page.goBack();
  await expect.poll(() => view(page)).toBe("feed");
  const state = () => page.evaluate(() => __game!.clock.state);
  // With Ctrl a key is the browser's.
  await page.keyboard.press("Control+KeyB");
  expect(await state()).toBe("playing");
  for (const key of ["Escape", "KeyB"]) {
    await page.keyboard.press(key);
    expect(await state(), `${key} leads out of the first page`).toBe("paused");
    await page.evaluate(() => {
      __game!.menus.resume();
      __game!.loop.frame(1 / 60, false);
    });
  }
  expect(await view(page)).toBe("feed");
});

test("when a sheet closes, the focus is where it was, even if the page was drawn anew", async () => {
  const page = await openReader();
  const focused = () => page.evaluate(() => ({ ...(document.activeElement as HTMLElement).dataset }));
  const pressByKey = async (selector: string) => {
    await settled(page);
    await page.locator(selector).first().focus();
    await page.keyboard.press("Enter");
  };
  // The verse that a guest wanted to save is saved after she has signed in, and its button changes.
  await pressByKey("[data-act=fav]");
  await pressByKey("[data-login]");
  await expect.poll(focused).toEqual({ act: "fav" });

  await pressByKey(".bf-card:nth-child(2) [data-act=save]");
  await pressByKey("[data-savetopic]");
  await page.keyboard.press("Escape");
  await expect.poll(focused).toEqual({ act: "save" });
  expect(await page.locator(".bf-card:nth-child(2) :focus").count()).toBe(1);

  await openPsalm23(page);
  await pressByKey("[data-v='4']");
  await pressByKey("[data-sel=note]");
  await page.fill("textarea", "bread");
  await pressByKey("[data-savenote]");
  await expect.poll(focused).toEqual({ v: "4" });
});

test("Enter adds a topic, and the button that deletes it asks first", async () => {
  const page = await openReader();
  await signIn(page);
  await openTab(page, "saved");
  await press(page, "[data-newtopic]");
  await page.fill("[data-newtname]", "Harvest");
  await page.keyboard.press("Enter");
  const folders = page.locator("[data-topic]");
  await expect.poll(() => folders.allTextContents()).toContainEqual(expect.stringContaining("Harvest"));
  const count = await folders.count();
  await folders.filter({ hasText: "Harvest" }).dispatchEvent("click");
  await press(page, "[data-deltopic]");
  await press(page, "[data-close]");
  await expect.poll(() => page.locator(".bf-sheet").isVisible()).toBe(false);
  expect(await view(page)).toBe("topic");
  await press(page, "[data-deltopic]");
  await press(page, "[data-deltopicok]");
  await expect.poll(() => view(page)).toBe("saved");
  expect(await folders.count()).toBe(count - 1);
});

test("a phone that is turned while reading still shows the same verses, also at a chapter's end", async () => {
  const page = await openReader({ width: 390, height: 844 });
  await openTab(page, "read");
  await press(page, '[data-book="0"]');
  await press(page, '[data-open="0:1:1"]');
  await page.waitForSelector(".bf-text");
  const top = () => page.evaluate(() => document.querySelector(".bf-main")!.scrollTop);
  const y = (verse: number) =>
    page.evaluate((v) => document.querySelector(`[data-v="${v}"]`)!.getBoundingClientRect().top, verse);
  /** The page has heard of the scrolling when two frames have passed. */
  const scroll = (distance: number) =>
    page.evaluate(async (by) => {
      document.querySelector(".bf-main")!.scrollBy(0, by);
      await new Promise((done) => requestAnimationFrame(() => requestAnimationFrame(done)));
    }, distance);
  await scroll((await y(16)) - 100);
  const before = await top();
  await page.setViewportSize({ width: 844, height: 390 });
  await expect.poll(top).toBeLessThan(before - 100);
  const twoLines = 66;
  expect(Math.abs((await y(16)) - 100)).toBeLessThan(twoLines);
  await page.setViewportSize({ width: 390, height: 844 });
  await expect.poll(async () => Math.abs((await top()) - before)).toBeLessThan(5);

  await page.setViewportSize({ width: 844, height: 390 });
  await expect.poll(top).toBeLessThan(before - 100);
  await scroll(9999);
  await page.setViewportSize({ width: 390, height: 844 });
  await expect.poll(() => y(31)).toBeLessThan(600);
});

test("after a reload, and on the way back into the book, the reader is where she was", async () => {
  const page = await openReader({ width: 390, height: 450 });
  await openPsalm23(page);
  const top = () => page.evaluate(() => document.querySelector(".bf-main")!.scrollTop);
  const scroll = () =>
    page.evaluate(() => {
      document.querySelector(".bf-main")!.scrollTop = 200;
    });
  await scroll();
  await page.waitForFunction(() => (history.state as { top: number }).top === 200);
  await page.reload();
  await page.waitForSelector(".bf-text");
  expect(await top()).toBe(200);
  await openTab(page, "read");
  await press(page, ".bf-go");
  await expect.poll(top).toBeGreaterThan(120);
  expect(await top()).toBeLessThan(280);
});

test.each([
  { who: "comes back", act: lookAgain },
  {
    who: "has left the page open and goes to another tab",
    act: async (page: Page) => {
      await openTab(page, "read");
      await openTab(page, "feed");
    },
  },
])("a person who $who in the morning sees the verse of the new day", async ({ act }) => {
  const page = await openReader();
  const first = () => page.locator(".bf-card").first().textContent();
  const yesterday = await first();
  await page.evaluate(() => {
    const now = Date.now;
    const RealDate = Date;
    const later = () => now() + 86_400_000;
    globalThis.Date = class extends RealDate {
      constructor(...parts: []) {
        super(...((parts.length > 0 ? parts : [later()]) as []));
      }
      static override now = later;
    } as DateConstructor;
  });
  await act(page);
  await expect.poll(first).not.toBe(yesterday);
  expect(await first()).toContain("Verse of the day");
});

test("a gamepad can leave the endless feed, and choose verses", async () => {
  const page = await openReader({ width: 320, height: 568 });
  /** Presses the gamepad's buttons one after another, and gives what the selected button or verse stands for. */
  const steer = (...codes: string[]) =>
    page.evaluate((all) => {
      for (const code of all) __game!.sim(1 / 60, [], [code]);
      return { ...document.querySelector<HTMLElement>(".sel")?.dataset };
    }, codes);
  expect(await steer("PadDown", "PadDown", "PadDown", "PadLeft", "PadDown", "PadRight")).toEqual({
    tab: "read",
  });

  await openPsalm23(page);
  await settled(page);
  expect(await steer("PadDown", "PadDown", "PadDown", "PadDown", "Pad0", "PadUp", "Pad0")).toEqual({
    v: "2",
  });
  expect(await page.locator(".bf-v.on sup").allTextContents()).toEqual(["2", "3"]);
  expect(await steer("PadRight", "PadRight", "PadDown")).toEqual({ sel: "note" });
  expect(await steer("PadRight", "Pad0")).toMatchObject({ v: "2" });
  expect(await page.locator(".bf-v.on").count()).toBe(0);

  await openTab(page, "agenda");
  await page.locator("[data-goal='1']").focus();
  await steer("Pad0", "Pad0", "Pad0");
  expect(await page.locator(".bf-ring").textContent()).toBe("0/6");
});

test("one notch of the mouse wheel moves the feed by one card", async () => {
  const page = await openReader({ width: 800, height: 600 });
  const card = () =>
    page.evaluate(() => {
      const { clientHeight, scrollTop } = document.querySelector(".bf-cards")!;
      return scrollTop / clientHeight;
    });
  await page.mouse.move(400, 300);
  await page.mouse.wheel(0, 100);
  await expect.poll(card).toBe(1);
  await page.mouse.wheel(0, -100);
  await expect.poll(card).toBe(0);
});
