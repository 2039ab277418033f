// Measures how hard the valley is. Each class plays the whole story several times, through the real rules and levels,
// on one difficulty after the other.
import { quantile } from "../../lib/quantile";
import { readJsonFile } from "../../lib/read-json.mjs";
import { Workers } from "../workers";
import type { Mark } from "./player";
import type { Chapter } from "./story";
import type { ValleyTasks } from "./worker";

const RUNS = 8;
/** The seconds within which half of all heroes have to reach each mark. */
const GOALS: readonly (readonly [Mark, number])[] = [
  ["kill", 15],
  ["level 2", 60],
  ["quest", 300],
  ["boss", 900],
];
/** On the first difficulty, half of all heroes of a class may die no more often than this. */
const MOST_DEATHS = 4;
/** The least share of the equipment found or offered that a hero can wear at once. */
const LEAST_WORN = 0.8;

const clock = (seconds: number) =>
  Number.isFinite(seconds)
    ? `${Math.floor(seconds / 60)}:${String(Math.floor(seconds % 60)).padStart(2, "0")}`
    : "-";
const median = <T>(runs: readonly T[], value: (run: T) => number) => quantile(runs.map(value), 0.5);

export async function balance(): Promise<boolean> {
  const file = new URL("../../../games/playground/design/rpg.json", import.meta.url);
  const design = readJsonFile(file) as {
    classes: object;
    difficulties: { name: string }[];
  };
  const workers = new Workers<ValleyTasks>(new URL("./worker.ts", import.meta.url));
  const results = await Promise.all(
    Object.keys(design.classes).map(async (cls) => {
      const seeds = Array.from({ length: RUNS }, (_, i) => 5 + i);
      const [hasty, ...runs] = await Promise.all([
        workers.ask("playStory", cls, 1, true),
        ...seeds.map((seed) => workers.ask("playStory", cls, seed)),
      ]);
      return { cls, hasty, runs };
    }),
  );
  workers.dismiss();

  const missed = results
    .flatMap(({ cls, hasty: { chapters, lost } }) => [
      ...lost.map((thing) => `${cls}: ${thing} was lost`),
      ...chapters.flatMap(({ stuck }) => stuck && `${cls}, who beats bosses early, is stuck in ${stuck}`),
    ])
    .filter(Boolean);
  const marks: Record<string, Record<string, string | number>> = {};
  for (const { cls, runs } of results) {
    const by = (mark: Mark) => median(runs, (run) => run.marks[mark] ?? Number.POSITIVE_INFINITY);
    const early = runs.filter(({ earlyDeaths }) => earlyDeaths > 0).length;
    marks[cls] = {
      ...Object.fromEntries(
        (["kill", "level 2", "magic thing", "quest", "boss", "level 5", "level 10", "end"] as const).map(
          (mark) => [mark, clock(by(mark))],
        ),
      ),
      "dies early": early,
    };
    for (const [mark, seconds] of GOALS) {
      if (by(mark) > seconds) missed.push(`${cls}: ${mark} at ${clock(by(mark))}, not by ${clock(seconds)}`);
    }
    if (early > RUNS / 4) missed.push(`${cls}: dies in the first field`);
  }
  console.table(marks);

  design.difficulties.forEach(({ name }, diff) => {
    const rows: Record<string, Record<string, string | number>> = {};
    for (const { cls, runs } of results) {
      const chapters = runs.flatMap((run) => run.chapters[diff] ?? []);
      rows[cls] = chapterRow(chapters);
      const ended = chapters.filter(({ stuck }) => stuck === "").length;
      if (ended < RUNS - 1) missed.push(`${name}, ${cls}: only ${ended} of ${RUNS} reach the end`);
      if (median(chapters, wearable) < LEAST_WORN) missed.push(`${name}, ${cls}: gear can't be worn`);
      if (diff === 0 && median(chapters, ({ deaths }) => deaths) > MOST_DEATHS) {
        missed.push(`${name}, ${cls}: dies too often`);
      }
    }
    console.log(name);
    console.table(rows);
  });
  for (const miss of missed) console.log(`MISSES  ${miss}`);
  if (missed.length === 0)
    console.log(
      "holds   every class comes through the story, on every difficulty; one in a hurry loses nothing that he has earned",
    );
  return missed.length === 0;
}

const wearable = ({ gear: { found, worn } }: Chapter) => worn / found;

function chapterRow(chapters: readonly Chapter[]): Record<string, string | number> {
  return {
    time: clock(median(chapters, ({ seconds }) => seconds)),
    level: median(chapters, ({ level }) => level),
    deaths: median(chapters, ({ deaths }) => deaths),
    "wearable gear": `${Math.round(100 * median(chapters, wearable))} %`,
    "reach the end": `${chapters.filter(({ stuck }) => stuck === "").length}/${RUNS}`,
  };
}
