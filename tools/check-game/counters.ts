// Finds what the game modes count for achievements, as their code names it.
import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";

/** Gives the counters of each mode's folder. "…" stands for a part that only the running game knows. */
export function modeCounters(root: string): ReadonlyMap<string, ReadonlySet<string>> {
  const folder = join(root, "src/engine/modes");
  const counted = new Map<string, Set<string>>();
  for (const file of readdirSync(folder, { recursive: true, encoding: "utf8" }).sort()) {
    if (!file.endsWith(".ts") || file.endsWith(".test.ts")) continue;
    const source = readFileSync(join(folder, file), "utf8");
    const [mode = ""] = file.split(/[\\/]/);
    const names = counted.get(mode) ?? new Set();
    counted.set(mode, names);
    for (const [, name = ""] of source.matchAll(/\bachieve\(\s*(?:v, )?["`]([^"`]+)["`]/g)) {
      names.add(name.replace(/\$\{.*\}/, "…"));
    }
  }
  return counted;
}
