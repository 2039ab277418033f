// One build carries one game: GAME names its folder below games/.
import { readFileSync } from "node:fs";
import { defineConfig } from "vitest/config";

const game = process.env.GAME ?? "brinewake";
const folder = (id: string) => new URL(`./games/${id}`, import.meta.url).pathname;
const config = JSON.parse(readFileSync(`${folder(game)}/game.json`, "utf8")) as { assetsFrom?: string };

export default defineConfig({
  base: "./",
  resolve: {
    alias: { "@game": folder(game), "@borrowed": folder(config.assetsFrom ?? game) },
  },
  define: { __EDITOR_ORIGINS__: JSON.stringify(process.env.EDITOR_ORIGINS ?? "") },
  build: {
    outDir: game === "brinewake" ? "dist" : `dist-${game}`,
    target: "es2022",
    assetsInlineLimit: 4 * 1024 * 1024,
    chunkSizeWarningLimit: 12_000,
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
