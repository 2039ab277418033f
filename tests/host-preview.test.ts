// The editor's preview: the game in a frame of another page. A page that the build does not list is ignored.
import { createServer, type Server } from "node:http";
import type { Browser, Frame, Page } from "playwright-core";
import { afterAll, beforeAll, expect, onTestFinished, test } from "vitest";
import { openBrowser } from "./browser";
import { gameAddress } from "./game-page";

/** The test build of the playground listens to the first of these alone. */
const LISTED_PORT = 4791;
const STRANGER_PORT = 4792;

function serveEditor(port: number): Promise<Server> {
  const frame = `<iframe src="${gameAddress("PLAYGROUND_URL", "screen=title").replaceAll("&", "&amp;")}" width="800" height="600"></iframe>`;
  const server = createServer((_, response) => {
    response.writeHead(200, { "content-type": "text/html" });
    response.end(`<!doctype html><title>Editor</title>${frame}`);
  });
  return new Promise((resolve) => server.listen(port, "127.0.0.1", () => resolve(server)));
}

let browser: Browser;
let servers: Server[];
beforeAll(async () => {
  browser = await openBrowser();
  servers = await Promise.all([LISTED_PORT, STRANGER_PORT].map(serveEditor));
});
afterAll(async () => {
  await browser.close();
  for (const server of servers) server.close();
});

async function openEditor(port: number): Promise<{ page: Page; game: Frame }> {
  const page = await browser.newPage();
  onTestFinished(() => page.close());
  await page.goto(`http://127.0.0.1:${port}/`);
  const game = page.frames()[1];
  await game.waitForFunction(() => globalThis.__game !== undefined);
  return { page, game };
}

/** Sends the messages and waits until the game has had its turn. */
async function send(page: Page, game: Frame, messages: readonly unknown[]): Promise<void> {
  await page.evaluate((list) => {
    for (const message of list) document.querySelector("iframe")!.contentWindow!.postMessage(message, "*");
  }, messages);
  await game.evaluate(() => new Promise((done) => setTimeout(done, 50)));
}

const at = (game: Frame) =>
  game.evaluate(() => ({
    screen: __game!.ui.current,
    frozen: __game!.clock.frozen,
    text: document.querySelector(".screen h1")?.textContent?.trim(),
  }));

test("a listed editor shows screens, changes their texts and lets them move", async () => {
  const { page, game } = await openEditor(LISTED_PORT);
  await send(page, game, [{ type: "show", screen: "complete" }]);
  expect(await at(game)).toEqual({ screen: "complete", frozen: true, text: "Level complete!" });

  const pause = await game.evaluate(() => ({ title: "", resume: "", retry: "", settings: "", menu: "" }));
  await send(page, game, [
    { type: "screens", data: { pause: { ...pause, title: "Parado!" } } },
    { type: "show", screen: "pause" },
    { type: "anim", on: true },
  ]);
  expect(await at(game)).toEqual({ screen: "pause", frozen: false, text: "Parado!" });

  // Rubbish changes nothing.
  await send(page, game, [
    null,
    7,
    { type: "show", screen: 5 },
    { type: "lang", lang: "xx" },
    { type: "i18n" },
  ]);
  expect(await at(game)).toEqual({ screen: "pause", frozen: false, text: "Parado!" });

  // There is no play to go on with, and no way out of an empty page.
  await game.evaluate(() => __game!.menus.onMenu("pause", "resume"));
  expect(await at(game)).toMatchObject({ screen: "title" });
});

test("any other page is ignored", async () => {
  const { page, game } = await openEditor(STRANGER_PORT);
  await send(page, game, [
    { type: "show", screen: "complete" },
    { type: "anim", on: true },
  ]);
  expect(await at(game)).toMatchObject({ screen: "title", frozen: true });
});
