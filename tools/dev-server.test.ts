// What the development server hands to others in the same network.
import { writeFileSync } from "node:fs";
import { mkdtemp, rm } from "node:fs/promises";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { fileURLToPath } from "node:url";
import { createServer, type ViteDevServer } from "vite";
import { afterAll, beforeAll, expect, test } from "vitest";

const root = fileURLToPath(new URL("..", import.meta.url));
let elsewhere: string;
let server: ViteDevServer;
let address: string;

beforeAll(async () => {
  elsewhere = await mkdtemp(join(tmpdir(), "elsewhere-"));
  server = await createServer({
    root,
    cacheDir: join(elsewhere, "cache"),
    logLevel: "silent",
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

test("its messages repeat no control characters, and no other page opens the maker's editor", async () => {
  expect((await ask("?level=%1b%5d0;hello%07")).status).toBe(400);
  expect((await ask("?level=S%C3%A3o")).status).toBe(200);

  const editor = "__open-in-editor?file=missing";
  expect((await ask(editor)).status).toBe(403);
  expect((await ask(editor, { "sec-fetch-site": "cross-site" })).status).toBe(403);
  expect((await ask(editor, { "sec-fetch-site": "same-origin" })).status).toBe(200);
});
