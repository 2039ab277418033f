// The game in a frame of another page. That page keeps its keyboard focus and its scroll position.
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import type { Browser } from "playwright-core";
import { afterAll, beforeAll, expect, onTestFinished, test } from "vitest";
import { openBrowser } from "./browser";
import { gameAddress, hasArrived, settled } from "./game-page";

let browser: Browser;
beforeAll(async () => {
  browser = await openBrowser();
});
afterAll(() => browser.close());

/** Opens a long page with a text field at its top and the game below it. */
async function openAround(game: string) {
  const server = createServer((_, answer) => {
    answer.setHeader("content-type", "text/html");
    answer.end(`<body style="height: 3000px"><input autofocus>
      <div style="margin-top: 300px">
        <iframe src="${game}" style="display: block; border: 0; width: 600px; height: 400px"></iframe>
      </div>`);
  });
  await new Promise<void>((ready) => server.listen(0, "127.0.0.1", ready));
  const context = await browser.newContext({ viewport: { width: 800, height: 600 }, hasTouch: true });
  onTestFinished(async () => {
    await context.close();
    server.close();
  });
  const page = await context.newPage();
  await page.goto(`http://127.0.0.1:${(server.address() as AddressInfo).port}`, { waitUntil: "commit" });
  return page;
}

test.each([
  ["PAGE_URL", ""],
  ["PLAYGROUND_URL", "level=quadrinho"],
] as const)(
  "%s %s takes neither keys nor the scroll position from the page around it",
  async (build, query) => {
    const page = await openAround(gameAddress(build, query));
    const field = page.locator("input");
    await field.focus();
    const type = (text: string) => page.keyboard.type(text, { delay: 60 });
    await type("hello ");
    const frame = page.frames()[1];
    await frame.waitForFunction(() => globalThis.__game !== undefined);
    await type("wor");
    // The title's menu or the first page of the comic is visible by now.
    await frame.waitForFunction(() => ["title", "playing"].includes(__game!.clock.state));
    await settled(frame);
    await type("ld");
    expect(await field.inputValue()).toBe("hello world");
    const place = () => page.evaluate(() => scrollY);
    expect(await place()).toBe(0);

    await page.evaluate(() => scrollTo(0, 200));
    await page.mouse.move(300, 300);
    await page.mouse.wheel(0, 120);
    const finger = await page.context().newCDPSession(page);
    const touch = (type: "touchStart" | "touchMove" | "touchEnd", ...ys: number[]) =>
      finger.send("Input.dispatchTouchEvent", { type, touchPoints: ys.map((y) => ({ x: 300, y })) });
    await touch("touchStart", 400);
    for (let y = 380; y > 250; y -= 20) await touch("touchMove", y);
    await touch("touchEnd");
    // Outside the frame, the wheel scrolls the page. Once it has scrolled, the page has also handled all earlier
    // events.
    await page.mouse.move(700, 300);
    await page.mouse.wheel(0, 50);
    await page.waitForFunction(() => scrollY >= 250);
    expect(await place()).toBe(250);
  },
);

test("while the page around it has scrolled it away or folded it up, the game is paused and silent, and that page stays there", async () => {
  const page = await openAround(gameAddress("PAGE_URL"));
  const frame = (await (await page.waitForSelector("iframe")).contentFrame())!;
  await frame.waitForFunction(() => globalThis.__game?.clock.state === "title");
  await settled(frame);
  await frame.click("[data-act=play]");
  await frame.waitForFunction(hasArrived);
  await page.evaluate(() => scrollTo(0, 2000));
  // The browser draws no frames there, so the state is asked for by a clock.
  await frame.waitForFunction(() => __game!.clock.state === "paused", null, { polling: 100 });
  expect(await frame.evaluate(() => __game!.sfx.quiet)).toBe(true);
  expect(await page.evaluate(() => scrollY)).toBe(2000);

  await page.evaluate(() => scrollTo(0, 0));
  await frame.waitForFunction(() => !__game!.sfx.quiet, null, { polling: 100 });
  await page.evaluate(() => {
    document.querySelector("div")!.style.cssText = "height: 0; overflow: hidden";
  });
  await frame.waitForFunction(() => __game!.sfx.quiet, null, { polling: 100 });

  // A menu that opens while a part of the game still shows doesn't pull that page back.
  await page.evaluate(() => {
    document.querySelector("div")!.style.cssText = "";
    scrollTo(0, 330);
  });
  await frame.waitForFunction(() => !__game!.sfx.quiet, null, { polling: 100 });
  await frame.evaluate(() => __game!.session.gameOver());
  expect(await page.evaluate(() => scrollY)).toBe(330);
});
