// A child process that tells the story for a class. The rules speak to players, and their texts come through the
// games' own bundler.
import { fileURLToPath } from "node:url";
import { createServer } from "vite";
import { serve } from "../crew";
import type { Told } from "./tale";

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
const { tell } = (await bundler.ssrLoadModule("/tools/balance/rpg/tale.ts")) as typeof import("./tale");

const TASKS = { tell: (cls: string, seed: number, hasty = false): Told => tell(cls, seed, hasty) };
export type ValleyTasks = typeof TASKS;

serve(TASKS);
