// The editor's preview, where the game runs in a frame of another page. The game ignores pages that the build doesn't
// list.
import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";
import type { Browser, Frame, Page } from "playwright-core";
import { afterAll, beforeAll, expect, onTestFinished, test } from "vitest";
import { openBrowser } from "./browser";
import { gameAddress } from "./game-page";

/** The playground's test build accepts messages only from an editor at this port. */
const LISTED_PORT = 4791;

function serveEditor(port = 0): Promise<Server> {
  const frame = `<iframe src="${gameAddress("PLAYGROUND_URL", "screen=title").replaceAll("&", "&amp;")}" width="800" height="600"></iframe>`;
  const server = createServer((_, response) => {
    response.writeHead(200, { "content-type": "text/html" });
    response.end(`<!doctype html><title>Editor</title>${frame}`);
  });
  const listen = () => server.listen(port, "127.0.0.1");
  // Another run of these tests may still use the port for a moment.
  server.on("error", () => setTimeout(listen, 500));
  return new Promise((resolve) => {
    server.on("listening", () => resolve(server));
    listen();
  });
}

let browser: Browser;
let listed: Server;
let stranger: Server;
beforeAll(async () => {
  browser = await openBrowser();
  [listed, stranger] = await Promise.all([serveEditor(LISTED_PORT), serveEditor()]);
});
afterAll(async () => {
  await browser.close();
  for (const server of [listed, stranger]) server.close();
});

async function openEditor(server: Server): Promise<{ page: Page; game: Frame }> {
  const page = await browser.newPage();
  onTestFinished(() => page.close());
  await page.goto(`http://127.0.0.1:${(server.address() as AddressInfo).port}/`);
  const game = page.frames()[1];
  await game.waitForFunction(() => globalThis.__game !== undefined);
  return { page, game };
}

/** Sends the messages and waits until the game has handled them. */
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

test("a listed editor can show screens, change their texts and start their animations", async () => {
  const { page, game } = await openEditor(listed);
  await send(page, game, [{ type: "show", screen: "complete" }]);
  expect(await at(game)).toEqual({ screen: "complete", frozen: true, text: "Level complete!" });

  const pause = await game.evaluate(() => ({ title: "", resume: "", retry: "", settings: "", menu: "" }));
  await send(page, game, [
    { type: "screens", data: { pause: { ...pause, title: "Parado!" } } },
    { type: "show", screen: "pause" },
    { type: "anim", on: true },
  ]);
  expect(await at(game)).toEqual({ screen: "pause", frozen: false, text: "Parado!" });

  // Messages that make no sense change nothing.
  await send(page, game, [
    null,
    7,
    { type: "show", screen: 5 },
    { type: "lang", lang: "xx" },
    { type: "i18n" },
  ]);
  expect(await at(game)).toEqual({ screen: "pause", frozen: false, text: "Parado!" });

  // The achievements were translated before they were shown.
  await send(page, game, [
    { type: "show", screen: "achievements" },
    { type: "lang", lang: "fr" },
  ]);
  expect(await game.textContent(".screen")).toContain("Premier cristal");
  await send(page, game, [{ type: "show", screen: "pause" }]);

  // No level is being played, so this button leads to the title.
  await game.evaluate(() => __game!.menus.onMenu("pause", "resume"));
  expect(await at(game)).toMatchObject({ screen: "title" });
});

test("the game ignores messages from any other page", async () => {
  const { page, game } = await openEditor(stranger);
  await send(page, game, [
    { type: "show", screen: "complete" },
    { type: "anim", on: true },
  ]);
  expect(await at(game)).toMatchObject({ screen: "title", frozen: true });
});
