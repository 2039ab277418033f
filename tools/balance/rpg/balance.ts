// The whole story, told some times by each class through the real rules and levels.
import { readFileSync } from "node:fs";
import { quantile } from "../../lib/quantile";
import { Crew } from "../crew";
import type { Mark } from "./traveller";
import type { ValleyTasks } from "./worker";

const RUNS = 8;
/** By when half of all heroes have come so far, in seconds. */
const GOALS: readonly (readonly [Mark, number])[] = [
  ["kill", 15],
  ["level 2", 60],
  ["quest", 300],
  ["boss", 900],
];

const clock = (seconds: number) =>
  Number.isFinite(seconds)
    ? `${Math.floor(seconds / 60)}:${String(Math.floor(seconds % 60)).padStart(2, "0")}`
    : "-";

export async function balance(): Promise<boolean> {
  const file = new URL("../../../games/playground/design/rpg.json", import.meta.url);
  const classes = Object.keys((JSON.parse(readFileSync(file, "utf8")) as { classes: object }).classes);
  const crew = new Crew<ValleyTasks>(new URL("./worker.ts", import.meta.url));
  const told = await Promise.all(
    classes.map(async (cls) => {
      const seeds = Array.from({ length: RUNS }, (_, i) => 5 + i);
      return { cls, runs: await Promise.all(seeds.map((seed) => crew.ask("tell", cls, seed))) };
    }),
  );
  crew.dismiss();

  const rows: Record<string, Record<string, string | number>> = {};
  const missed: string[] = [];
  for (const { cls, runs } of told) {
    const median = (value: (run: (typeof runs)[number]) => number) => quantile(runs.map(value), 0.5);
    const by = (mark: Mark) => median(({ marks }) => marks[mark] ?? Number.POSITIVE_INFINITY);
    const ended = runs.filter(({ stuck }) => stuck === "").length;
    rows[cls] = {
      ...Object.fromEntries(
        (["kill", "level 2", "magic thing", "quest", "boss", "level 5", "level 10", "end"] as const).map(
          (mark) => [mark, clock(by(mark))],
        ),
      ),
      level: median(({ level }) => level),
      deaths: median(({ deaths }) => deaths),
      "dies early": runs.filter(({ earlyDeaths }) => earlyDeaths > 0).length,
      "reach the end": `${ended}/${RUNS}`,
    };
    for (const [mark, seconds] of GOALS) {
      if (by(mark) > seconds) missed.push(`${cls}: ${mark} at ${clock(by(mark))}, not by ${clock(seconds)}`);
    }
    if (ended < RUNS - 1) missed.push(`${cls}: only ${ended} of ${RUNS} reach the end`);
    if (runs.filter(({ earlyDeaths }) => earlyDeaths > 0).length > RUNS / 4)
      missed.push(`${cls}: dies in the first field`);
  }
  console.table(rows);
  for (const miss of missed) console.log(`MISSES  ${miss}`);
  if (missed.length === 0) console.log("holds   every class comes through the story in time");
  return missed.length === 0;
}
