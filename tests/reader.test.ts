// The reader with its real cloud: a person's verses, notes and marks on two devices, offline and gone; and the ways
// back from every view.
import type { Browser, Page } from "playwright-core";
import { afterAll, beforeAll, expect, test } from "vitest";
import { isoWeekId, localDay } from "../src/engine/modes/reader/rules/days";
import { startCloud } from "../tools/reader/cloud.mjs";
import { openBrowser } from "./browser";
import { openGame } from "./game-page";

/** Where the playground looks for the cloud; the tests have one of their own. */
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

async function openReader(): Promise<Page> {
  const { page } = await openGame(browser, "PLAYGROUND_URL", { query: "level=biblia" });
  await page.context().route(`${CLOUD}/**`, (route) => {
    if (!online) return route.abort("connectionrefused");
    return route.continue({ url: route.request().url().replace(CLOUD, cloud.address) });
  });
  await page.waitForSelector(".bf-card");
  // The game behind the reader rests, as it does where the reader is all there is.
  await page.evaluate(() => {
    __game!.clock.frozen = true;
  });
  return page;
}

const stored = (page: Page): Promise<Stored> =>
  page.evaluate((key) => JSON.parse(localStorage.getItem(key) ?? "{}") as Stored, RECORD);

const view = (page: Page) =>
  page.evaluate(() => document.querySelector<HTMLElement>(".bf-app")?.dataset.view);

async function openTab(page: Page, tab: string): Promise<void> {
  await page.click(`[data-tab="${tab}"]`);
  await page.waitForSelector(`.bf-app[data-view="${tab}"]`);
}

async function openPsalm23(page: Page): Promise<void> {
  await openTab(page, "read");
  await page.click('[data-book="18"]');
  await page.click('[data-open="18:23:1"]');
  await page.waitForSelector(".bf-text");
}

async function signIn(page: Page): Promise<void> {
  await page.click("[data-act=fav]");
  await page.click("[data-login]");
  await expect.poll(() => page.locator(".bf-sheet").isVisible()).toBe(false);
}

/** What waits is sent when the page is hidden, and what others have written comes when it is looked at again. */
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

/** Another person in the ranking of this week. */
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

test("verses, notes and marks are on every device of a person, and on no other", async () => {
  await joinRanking("<i>Bia</i>", 12);
  const phone = await openReader();
  await phone.click("[data-act=fav]");
  expect(await phone.locator(".bf-sheet").isVisible()).toBe(true);
  expect((await stored(phone)).saved ?? {}).toEqual({});
  await phone.click("[data-login]");
  await expect.poll(() => phone.locator(".bf-sheet").isVisible()).toBe(false);

  await openPsalm23(phone);
  await phone.click("[data-v='2']");
  await phone.click("[data-hl='#ffe066']");
  await phone.click("[data-v='4']");
  await phone.click("[data-sel=note]");
  await phone.fill("textarea", "<b>On the porch</b>");
  await phone.click("[data-savenote]");
  // Whoever reads has read for a while and to the end.
  await phone.evaluate(() => {
    const now = performance.now.bind(performance);
    performance.now = () => now() + 60_000;
  });
  await phone.click("[data-mark]");
  await phone.waitForSelector(".bf-mark.done");
  await lookAway(phone);

  const tablet = await openReader();
  await signIn(tablet);
  await openPsalm23(tablet);
  await tablet.waitForSelector(".bf-mark.done");
  expect(await tablet.locator(".bf-v[style*=ffe066]").count()).toBe(1);

  // Both write without knowing of each other.
  await tablet.click("[data-v='1']");
  await tablet.click("[data-hl='#74c0fc']");
  await lookAgain(phone);
  await phone.click("[data-v='6']");
  await phone.click("[data-hl='#f783ac']");
  await lookAway(tablet);
  await lookAway(phone);
  await lookAgain(tablet);
  for (const page of [phone, tablet]) {
    await expect
      .poll(async () => Object.keys((await stored(page)).hl).sort())
      .toEqual(["18:23:1", "18:23:2", "18:23:6"]);
  }
  await expect.poll(() => tablet.locator(".bf-v[style*='--hl']").count()).toBe(3);

  await openTab(phone, "me");
  await expect
    .poll(() => phone.locator(".bf-rank li").allTextContents())
    .toEqual([expect.stringContaining("<i>Bia</i>"), expect.stringContaining("Ana")]);

  online = false;
  await lookAgain(phone);
  await openTab(phone, "saved");
  await phone.click("[data-newtopic]");
  await phone.fill("[data-newtname]", "Porch");
  await phone.click("[data-addtopic2]");
  await openTab(phone, "me");
  await expect.poll(() => phone.locator(".bf-rank").textContent()).toContain("can’t be reached");
  await phone.click("[data-logout]");
  await expect.poll(() => phone.locator(".bf-toast").textContent()).toContain("haven’t reached the cloud");
  expect((await stored(phone)).owner).not.toBe("");

  online = true;
  await phone.click("[data-logout]");
  await expect.poll(async () => stored(phone)).toMatchObject({ owner: "", saved: {}, hl: {}, read: {} });
  await openTab(phone, "feed");
  await signIn(phone);
  await openTab(phone, "saved");
  await expect.poll(() => phone.locator(".bf-folders").textContent()).toContain("Porch");
  expect((await stored(phone)).saved["18:23:4"]?.note).toBe("<b>On the porch</b>");

  await openTab(phone, "me");
  await phone.click("[data-delacc]");
  await phone.click("[data-delok]");
  await expect.poll(async () => stored(phone)).toMatchObject({ owner: "", saved: {}, hl: {} });
  await lookAgain(tablet);
  await expect.poll(async () => stored(tablet)).toMatchObject({ owner: "", saved: {}, hl: {} });
});

test("button, Escape and browser lead back through the views, and forward again", async () => {
  const page = await openReader();
  await openPsalm23(page);
  await page.click("[data-next]");
  await expect.poll(() => page.locator(".bf-head .t").textContent()).toContain("24");
  await page.click("[data-back]");
  await expect.poll(() => view(page)).toBe("chapters");
  await page.keyboard.press("Escape");
  await expect.poll(() => view(page)).toBe("read");
  await page.goForward();
  await page.goForward();
  await expect.poll(() => page.locator(".bf-head .t").textContent()).toContain("24");

  await page.reload();
  await expect.poll(() => page.locator(".bf-head .t").textContent()).toContain("24");
  await page.click("[data-tab=agenda]");
  await expect.poll(() => view(page)).toBe("agenda");
  await page.click("[data-plans], [data-plan]");
  await page.click("[data-plans]");
  await page.click(".bf-shade", { position: { x: 20, y: 20 } });
  await expect.poll(() => page.locator(".bf-sheet").isVisible()).toBe(false);
  await page.goBack();
  await expect.poll(() => view(page)).toBe("feed");
  await page.keyboard.press("Escape");
  expect(await view(page)).toBe("feed");
});
