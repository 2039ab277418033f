// Finds mistakes in a game's achievements that its types allow: names that stand twice, and counters that nothing counts.
import { isRecord } from "../../src/engine/core/plain-record";
import { modeCounters } from "./counters";
import type { GameFile } from "./game-files";
import { checkNames } from "./level-check";
import { instead } from "./nearest";

export function checkAchievements({ tell, value }: GameFile, root: string): void {
  checkNames(value, "achievement", "", tell);
  const counters = [...modeCounters(root).values()].flatMap((names) => [...names]);
  const isCounted = (key: string) =>
    counters.some((name) => {
      const [start = "", end] = name.split("…");
      return end === undefined ? key === name : key.startsWith(start) && key.endsWith(end);
    });
  for (const [i, each] of (Array.isArray(value) ? value : []).entries()) {
    const condition = isRecord(each) && isRecord(each.condition) ? each.condition : {};
    const { key, type } = condition;
    if (type !== "counter" || typeof key !== "string" || isCounted(key)) continue;
    tell(`[${i}].condition.key`, `no game mode counts \`${key}\`${instead(key, counters)}`);
  }
}
