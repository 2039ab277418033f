// What the development server hands to others in the same network.
import { writeFileSync } from "node:fs";
import { mkdtemp, rm } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { fileURLToPath } from "node:url";
import { createLogger, createServer, type ViteDevServer } from "vite";
import { afterAll, beforeAll, expect, test } from "vitest";

const root = fileURLToPath(new URL("..", import.meta.url));
let elsewhere: string;
let server: ViteDevServer;
let address: string;
const told: string[] = [];

beforeAll(async () => {
  elsewhere = await mkdtemp(join(tmpdir(), "elsewhere-"));
  const tell = (text: string) => void told.push(text);
  server = await createServer({
    root,
    cacheDir: join(elsewhere, "cache"),
    customLogger: { ...createLogger(), info: tell, warn: tell, warnOnce: tell, error: tell },
    optimizeDeps: { noDiscovery: true },
    server: { host: "127.0.0.1", port: 0, watch: null },
  });
  await server.listen();
  address = server.resolvedUrls!.local[0];
});
afterAll(async () => {
  await server.close();
  await rm(elsewhere, { recursive: true });
});

const ask = (path: string, headers = {}) => fetch(address + path, { headers });

test("it makes scripts of the game's music, but of no file outside the project", async () => {
  const music = await (await ask("games/playground/assets/audio/music_game.ogg?import&script")).text();
  const [, script = ""] = /"(music\/.*?)"/.exec(music) ?? [];
  expect((await ask(script)).headers.get("content-type")).toBe("text/javascript");

  const secret = join(elsewhere, "secret");
  writeFileSync(secret, "secret");
  expect((await ask(`@fs/${secret.replaceAll("\\", "/")}?import&script`)).status).toBe(403);
});

test("its messages carry colours into the terminal, but no other control characters", async () => {
  await ask("index.html?%1b%5d0;S%C3%A3o%07%c2%9b?import&script");
  expect(told.at(-1)).toContain("index.html?]0;São'");

  server.config.logger.info("\u001b[33mhmr invalidate\u001b[39m a.css\n\t\u001b]52;c;cm0=\u0007");
  expect(told.at(-1)).toBe("\u001b[33mhmr invalidate\u001b[39m a.css\n\t]52;c;cm0=");
});

test("no other page opens the maker's editor", async () => {
  const editor = "__open-in-editor?file=missing";
  expect((await ask(editor)).status).toBe(403);
  expect((await ask(editor, { "sec-fetch-site": "cross-site" })).status).toBe(403);
  expect((await ask(editor, { "sec-fetch-site": "same-origin" })).status).toBe(200);
});
