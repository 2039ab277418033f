// One build carries one game: GAME names its folder below games/.
import { readFileSync } from "node:fs";
import type { Plugin } from "vite";
import { defineConfig } from "vitest/config";

const game = process.env.GAME ?? "brinewake";
const folder = (id: string) => new URL(`./games/${id}`, import.meta.url).pathname;
const config = JSON.parse(readFileSync(`${folder(game)}/game.json`, "utf8")) as { assetsFrom?: string };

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
    alias: { "@game": folder(game), "@borrowed": folder(config.assetsFrom ?? game) },
  },
  define: { __EDITOR_ORIGINS__: JSON.stringify(process.env.EDITOR_ORIGINS ?? "") },
  plugins: [classicScript],
  build: {
    outDir: game === "brinewake" ? "dist" : `dist-${game}`,
    target: "es2022",
    assetsInlineLimit: 4 * 1024 * 1024,
    chunkSizeWarningLimit: 12_000,
    modulePreload: false,
    rolldownOptions: { output: { format: "iife", codeSplitting: false }, checks: { emptyImportMeta: false } },
  },
  server: { host: true, port: Number(process.env.PORT ?? 5173) },
  preview: { host: true, port: Number(process.env.PORT ?? 4173) },
  test: {
    // With a page to look at, the browser tests run; without, everything that needs none.
    include: process.env.PAGE_URL ? ["tests/**/*.test.ts"] : ["src/**/*.test.ts", "tools/**/*.test.ts"],
    testTimeout: process.env.PAGE_URL ? 120_000 : 20_000,
    hookTimeout: 120_000,
    maxWorkers: process.env.PAGE_URL ? 3 : undefined,
  },
});
