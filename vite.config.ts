// One build carries one game: GAME names its folder below games/.
import { readdirSync, readFileSync } from "node:fs";
import { fileURLToPath } from "node:url";
import type { Plugin } from "vite";
import { defineConfig } from "vitest/config";
import { MODE_FOLDERS } from "./src/engine/modes/list.ts";
import { textScripts } from "./tools/reader/text-scripts.ts";

const game = process.env.GAME ?? "brinewake";
const path = (inside: string) => fileURLToPath(new URL(inside, import.meta.url));
const folder = (id: string) => path(`./games/${id}`);
const config = JSON.parse(readFileSync(`${folder(game)}/game.json`, "utf8")) as {
  name: string;
  assetsFrom?: string;
};

/** The folders of the modes that the game's levels name. */
function modeFolders(): string[] {
  const levels = `${folder(game)}/levels`;
  const named = new Set<string>();
  for (const file of readdirSync(levels)) {
    const level = JSON.parse(readFileSync(`${levels}/${file}`, "utf8")) as {
      components?: { type: string }[];
    };
    for (const { type } of level.components ?? []) named.add(type);
  }
  return Object.entries(MODE_FOLDERS).flatMap(([type, name]) => (named.has(type) ? name : []));
}

/** In an import.meta.glob, "@modes/" stands for these folders: what lies in others stays out of the build. */
const ownModes: Plugin = {
  name: "own-modes",
  enforce: "pre",
  transform: (code) =>
    code.includes('"@modes/')
      ? code.replaceAll('"@modes/', `"/src/engine/modes/{${[...modeFolders(), "none"]}}/`)
      : null,
};

/** The page bears the game's name before its program is there. */
const gameName: Plugin = {
  name: "game-name",
  transformIndexHtml: (page) => page.replace("%GAME_NAME%", () => config.name),
};

/** Browsers load no modules from a file address, so the built page carries one classic script. */
const classicScript: Plugin = {
  name: "classic-script",
  apply: "build",
  transformIndexHtml: {
    order: "post",
    handler: (page) => page.replace(/<script type="module" crossorigin/g, "<script defer"),
  },
};

export default defineConfig({
  base: "./",
  // One each, so that two games can be built or served side by side.
  cacheDir: `node_modules/.vite/${game}`,
  resolve: {
    alias: {
      "@game": folder(game),
      "@borrowed": folder(config.assetsFrom ?? game),
      // For the scan of packages at start, which runs without the plugins.
      "@modes": path("./src/engine/modes"),
    },
  },
  define: { __EDITOR_ORIGINS__: JSON.stringify(process.env.EDITOR_ORIGINS ?? "") },
  plugins: [ownModes, gameName, classicScript, textScripts()],
  build: {
    outDir: game === "brinewake" ? "dist" : `dist-${game}`,
    // What README.md promises and main.ts asks for.
    target: ["chrome111", "safari16.4", "firefox128"],
    assetsInlineLimit: 4 * 1024 * 1024,
    chunkSizeWarningLimit: 12_000,
    modulePreload: false,
    rolldownOptions: { output: { format: "iife", codeSplitting: false }, checks: { emptyImportMeta: false } },
  },
  server: {
    host: true,
    port: Number(process.env.PORT ?? 5173),
    // Phones beside it may open the game, but nobody reads what the reader's cloud keeps. The others are usual ones.
    fs: { deny: ["**/out/cloud/**", ".env", ".env.*", "*.{crt,pem,key}", ".npmrc", "**/.git/**"] },
  },
  preview: { host: true, port: Number(process.env.PORT ?? 4173) },
  test: {
    // With a page to look at, the browser tests run; without, everything that needs none.
    include: process.env.PAGE_URL ? ["tests/**/*.test.ts"] : ["src/**/*.test.ts", "tools/**/*.test.ts"],
    testTimeout: process.env.PAGE_URL ? 120_000 : 60_000,
    hookTimeout: 120_000,
    // A busy machine is slow, not wrong.
    expect: { poll: { timeout: 20_000 } },
    maxWorkers: process.env.PAGE_URL ? 3 : undefined,
  },
});
