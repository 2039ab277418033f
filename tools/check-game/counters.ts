// Finds what the game modes count for achievements, as their code names it.
import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";

/** Where counters are named: in calls, as fields, and in a table or function of their own. */
const PLACES = [
  /\bachieve\(([^)]*)\)/g,
  /\bcounter: ("[^"]*")/g,
  /\b(?:const COUNTERS|function counterOf)\b(.*?)\n\}/gs,
];
/** Unlike the other texts there, a counter's name has several words. */
const COUNTER = /["`]([^"`\s]+_[^"`\s]+)["`]/g;
/** The host itself counts the matches that a mode reports as ended. */
const MATCH_END = /\bonMatchEnd\(/;
const MATCH_COUNTERS = ["chess_games", "chess_wins", "chess_win_…", "chess_win_fast"];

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
    if (MATCH_END.test(source)) for (const name of MATCH_COUNTERS) names.add(name);
    for (const [, part = ""] of PLACES.flatMap((place) => [...source.matchAll(place)])) {
      for (const [, name = ""] of part.matchAll(COUNTER)) names.add(name.replace(/\$\{.*\}/, "…"));
    }
  }
  return counted;
}
