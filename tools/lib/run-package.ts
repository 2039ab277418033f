// Runs the programs of packages. Node itself runs them, because their short names are scripts that Windows can't start.
import { type SpawnSyncOptions, spawnSync } from "node:child_process";
import { fileURLToPath } from "node:url";

const root = fileURLToPath(new URL("../..", import.meta.url));
const PROGRAMS = { biome: "@biomejs/biome/bin/biome", vite: "vite/bin/vite.js" } as const;

/** Throws when the program fails. */
export function runPackage(
  name: keyof typeof PROGRAMS,
  args: readonly string[],
  options: SpawnSyncOptions = {},
): void {
  const file = `${root}node_modules/${PROGRAMS[name]}`;
  const { status } = spawnSync(process.execPath, [file, ...args], {
    cwd: root,
    stdio: "inherit",
    ...options,
  });
  if (status !== 0) throw new Error(`${name} ${args[0]} failed.`);
}
