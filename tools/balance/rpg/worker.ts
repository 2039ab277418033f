// A child process that plays the story with one class. The rules use the game's texts, which only its bundler can
// load.
import { fileURLToPath } from "node:url";
import { createServer } from "vite";
import { serve } from "../workers";
import type { StoryRun } from "./story";

process.env.GAME = "playground";
const root = fileURLToPath(new URL("../../..", import.meta.url));
const bundler = await createServer({
  root,
  configFile: `${root}vite.config.ts`,
  logLevel: "error",
  appType: "custom",
  server: { middlewareMode: true, hmr: false, ws: false, watch: null },
  optimizeDeps: { noDiscovery: true },
});
const { playStory } = (await bundler.ssrLoadModule(
  "/tools/balance/rpg/story.ts",
)) as typeof import("./story");

const TASKS = {
  playStory: (cls: string, seed: number, hasty = false): StoryRun => playStory(cls, seed, hasty),
};
export type ValleyTasks = typeof TASKS;

serve(TASKS);
