// Plays the endless map of bubble levels: how the first levels go for two kinds of players, and whether any later
// level holds them up.
import { quantile } from "../../lib/quantile";
import { Workers } from "../workers";
import { type LevelReport, PLAYERS, type PlayerName } from "./play";
import type { BubbleTasks } from "./worker";

const PLAYS = 24;
const MOST_TRIES = 12;
const FIRST_LEVELS = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 15, 20, 25, 30, 35, 40];
/** Some late levels. Four of them begin, at their first try, in a way that nobody has ever won. */
const FAR_LEVELS = [50, 60, 70, 80, 90, 95, 100, 110, 120, 150, 200, 500];
const NAMES = Object.keys(PLAYERS) as PlayerName[];
const SEEDS = Array.from({ length: PLAYS }, (_, i) => i + 1);

const mean = (values: readonly number[]) => values.reduce((sum, value) => sum + value, 0) / values.length;
const percent = (share: number) => `${Math.round(100 * share)} %`;
const wins = (reports: readonly LevelReport[]) => mean(reports.map(({ won }) => Number(won)));

type Reports = Record<PlayerName, LevelReport[]>;

function levelRow(reports: Reports): Record<string, string> {
  const row: Record<string, string> = {};
  for (const name of NAMES) {
    const won = reports[name].filter((report) => report.won);
    row[`${name}: wins`] = percent(wins(reports[name]));
    row[`${name}: shots left`] = won.length > 0 ? percent(mean(won.map(({ left }) => left))) : "";
    row[`${name}: stars`] = won.length > 0 ? mean(won.map(({ stars }) => stars)).toFixed(1) : "";
  }
  return row;
}

export async function balance(): Promise<boolean> {
  const workers = new Workers<BubbleTasks>(new URL("./worker.ts", import.meta.url));
  const first = await Promise.all(
    FIRST_LEVELS.map(async (level) => {
      const play = (name: PlayerName) =>
        Promise.all(SEEDS.map((seed) => workers.ask("level", level, name, seed)));
      const reports: Reports = { plain: await play("plain"), careful: await play("careful") };
      return { level, reports };
    }),
  );
  const far = await Promise.all(
    FAR_LEVELS.map(async (level) => {
      const tries = await Promise.all(
        SEEDS.map((seed) => workers.ask("tries", level, "careful", seed, MOST_TRIES)),
      );
      return { level, tries };
    }),
  );
  workers.dismiss();

  console.table(Object.fromEntries(first.map(({ level, reports }) => [`level ${level}`, levelRow(reports)])));
  console.table(
    Object.fromEntries(
      far.map(({ level, tries }) => [
        `level ${level}`,
        { "tries, median": quantile(tries, 0.5), "9 in 10": quantile(tries, 0.9), worst: Math.max(...tries) },
      ]),
    ),
  );

  const early = first.filter(({ level }) => level <= 10);
  const lowest = (name: PlayerName) => Math.min(...early.map(({ reports }) => wins(reports[name])));
  const slowest = Math.max(...far.map(({ tries }) => quantile(tries, 0.9)));
  const targets: [text: string, found: string, holds: boolean][] = [
    [
      "the first ten levels: a plain player wins 85 % of each",
      percent(lowest("plain")),
      lowest("plain") >= 0.85,
    ],
    ["and a careful one 95 %", percent(lowest("careful")), lowest("careful") >= 0.95],
    ["far on, six tries are enough for 9 in 10", `${slowest} tries`, slowest <= 6],
  ];
  for (const [text, found, holds] of targets)
    console.log(`${holds ? "holds " : "MISSES"}  ${text}: ${found}`);
  return targets.every(([, , holds]) => holds);
}
