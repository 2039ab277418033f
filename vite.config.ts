// One build carries one game: GAME names its folder below games/.
import { fileURLToPath } from "node:url";
import type { Plugin } from "vite";
import { defineConfig } from "vitest/config";
import { BaseSequencer, type TestSpecification } from "vitest/node";
import { gameConfig } from "./tools/check-game/game-folder.ts";
import { ownModes } from "./tools/check-game/own-modes.ts";
import { gameCheck } from "./tools/check-game/plugin.ts";
import { dataScripts } from "./tools/data-scripts.ts";
import { collectNotices, writeNotices } from "./tools/notices.ts";
import { serverGuard } from "./tools/server-guard.ts";

const game = process.env.GAME ?? "brinewake";
const path = (inside: string) => fileURLToPath(new URL(inside, import.meta.url));
const folder = (id: string) => path(`./games/${id}`);
const config = gameConfig(folder(game));

/** The page bears the game's name before its program is there. */
const gameName: Plugin = {
  name: "game-name",
  transformIndexHtml: (page) => page.replace("%GAME_NAME%", () => config.name ?? game),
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

/** Starts the longest file first, or the others would wait for it at the end. Without results of an earlier run, the
 * largest files would come first. */
class LongestFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]): Promise<TestSpecification[]> {
    const sorted = await super.sort(files);
    const isLongest = ({ moduleId }: TestSpecification) => moduleId.endsWith("/firefox-webkit.test.ts");
    return [...sorted.filter(isLongest), ...sorted.filter((file) => !isLongest(file))];
  }
}

export default defineConfig({
  base: "./",
  // What the check of the game's files has told stays on the screen.
  clearScreen: false,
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
  // The scan of packages at start finds no modes by itself. A package found later would load the page anew.
  optimizeDeps: { entries: ["index.html", "src/engine/modes/*/*-{mode,extension}.ts"] },
  define: { __EDITOR_ORIGINS__: JSON.stringify(process.env.EDITOR_ORIGINS ?? "") },
  plugins: [
    serverGuard,
    ownModes(folder(game)),
    gameCheck(path("."), folder(game)),
    gameName,
    classicScript,
    dataScripts(),
    collectNotices(),
    writeNotices(),
  ],
  worker: { plugins: () => [collectNotices()] },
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
    // What the browser's console says of a level would repeat what the check of the game's files tells here.
    forwardConsole: false,
    fs: {
      // Phones beside it may open the game. Without "extended", plugins would hand them files from outside the project.
      strict: "extended",
      // Nobody reads what the reader's cloud keeps. The others are usual ones.
      deny: ["**/out/cloud/**", ".env", ".env.*", "*.{crt,pem,key}", ".npmrc", "**/.git/**"],
    },
  },
  preview: { host: true, port: Number(process.env.PORT ?? 4173) },
  test: {
    // With a page to look at, the browser tests run; without, everything that needs none.
    include: process.env.PAGE_URL ? ["tests/**/*.test.ts"] : ["src/**/*.test.ts", "tools/**/*.test.ts"],
    // A busy machine is slow, not wrong. A browser test gives up sooner when a single thing doesn't come.
    testTimeout: process.env.PAGE_URL ? 300_000 : 120_000,
    hookTimeout: 120_000,
    sequence: { sequencer: LongestFirst },
    expect: { poll: { timeout: 60_000 } },
    // Each browser needs about two processors.
    maxWorkers: process.env.PAGE_URL ? 4 : undefined,
  },
});
