// Plays the survivor variant with five kinds of simulated players, and whole careers. npm run balance -- pirate
// --runs 400 --careers 100 --workers 4
import { availableParallelism } from "node:os";
import { parseArgs } from "node:util";
import { formatMinSec } from "../../../src/engine/core/time-text";
import { quantile } from "../../lib/quantile";
import { Workers } from "../workers";
import { type CareerRun, FITTINGS, type Fitting, type RunReport } from "./play";
import { PLAYERS, type PlayerName } from "./players";
import type { PirateTasks } from "./worker";

const { values: options } = parseArgs({
  allowPositionals: true,
  options: {
    runs: { type: "string", default: "120" },
    careers: { type: "string", default: "48" },
    workers: { type: "string", default: String(availableParallelism()) },
  },
});
const MOST_CAREER_RUNS = 30;

const median = (values: readonly number[]) => quantile(values, 0.5);
const percent = <T>(list: readonly T[], holds: (item: T) => boolean) =>
  Math.round((100 * list.filter(holds).length) / list.length);

type Cells = Record<PlayerName, Record<Fitting, RunReport[]>>;

async function playAll(workers: Workers<PirateTasks>): Promise<Cells> {
  const seeds = Array.from({ length: Number(options.runs) }, (_, i) => 1 + 7919 * i);
  const cells = {} as Cells;
  const cell = async (player: PlayerName, fitting: Fitting) => {
    const reports = await Promise.all(seeds.map((seed) => workers.ask("run", player, fitting, seed)));
    cells[player] = { ...cells[player], [fitting]: reports };
  };
  const names = Object.keys(PLAYERS) as PlayerName[];
  const fittings = Object.keys(FITTINGS) as Fitting[];
  await Promise.all(names.flatMap((player) => fittings.map((fitting) => cell(player, fitting))));
  return cells;
}

/** The seconds that the ship needed for its first or second boss, and the share of runs in which it sank him. */
function duel(reports: readonly RunReport[], index: number): string {
  const times = reports.flatMap((report) => report.duels[index] ?? []);
  return times.length > 0 ? `${median(times).toFixed(0)} s (${times.length})` : "";
}

function printRuns(cells: Cells): void {
  const rows: Record<string, Record<string, string | number>> = {};
  for (const player of Object.keys(PLAYERS) as PlayerName[]) {
    for (const fitting of Object.keys(FITTINGS) as Fitting[]) {
      const reports = cells[player][fitting];
      const times = reports.map((report) => report.time);
      rows[`${player}, ${fitting}`] = {
        "1 in 10": formatMinSec(quantile(times, 0.1)),
        median: formatMinSec(median(times)),
        "9 in 10": formatMinSec(quantile(times, 0.9)),
        "reach 5:00": `${percent(reports, (report) => report.won)} %`,
        coins: median(reports.map((report) => report.coins)),
        kills: median(reports.map((report) => report.kills)),
        metres: Math.round(median(reports.map((report) => report.metres))),
        "bosses met": `${percent(reports, (report) => report.bossesMet > 0)} %`,
        "sunk in": duel(reports, 0),
        "second met": `${percent(reports, (report) => report.bossesMet > 1)} %`,
        "second sunk in": duel(reports, 1),
        "most foes": Math.max(...reports.map((report) => report.mostFoes)),
        "no boat in sight": `${median(reports.map((report) => report.noBoat)).toFixed(1)} s`,
        "empty sea": `${median(reports.map((report) => report.empty)).toFixed(1)} s`,
      };
    }
  }
  console.table(rows);
}

/** The share of the time in which nothing new had happened for 20 seconds. */
function dullness(runs: readonly CareerRun[]): number {
  const sum = (pick: (run: CareerRun) => number) => runs.reduce((total, run) => total + pick(run), 0);
  return sum((run) => run.dull) / sum((run) => run.time);
}

function printCareers(careers: readonly CareerRun[][]): void {
  const rows: Record<string, Record<string, string | number>> = {};
  for (let i = 0; i < MOST_CAREER_RUNS; i++) {
    const runs = careers.flatMap((career) => career[i] ?? []);
    if (runs.length < careers.length / 4) break;
    rows[`run ${i + 1}`] = {
      time: formatMinSec(median(runs.map((run) => run.time))),
      coins: median(runs.map((run) => run.coins)),
      "boss met": `${percent(runs, (run) => run.bossesMet > 0)} %`,
      sunk: `${percent(runs, (run) => run.bossesSunk > 0)} %`,
      "no news for 20 s": `${(100 * dullness(runs)).toFixed(1)} %`,
      "levels bought": median(runs.map((run) => run.bought)),
      careers: runs.length,
    };
  }
  console.table(rows);
}

type Target = readonly [text: string, found: string, holds: boolean];

function duelTarget(fitting: string, reports: readonly RunReport[], from: number, to: number): Target {
  const seconds = median(reports.flatMap((report) => report.duels[0] ?? []));
  const found = `${seconds.toFixed(0)} s`;
  return [`${fitting}, the first boss sinks in ${from} to ${to} s`, found, seconds >= from && seconds <= to];
}

function targets(cells: Cells, careers: readonly CareerRun[][]): Target[] {
  const fresh = cells.human.none;
  const nearlyAll = (pick: (report: RunReport) => number) => quantile(fresh.map(pick), 0.9);
  const early = (text: string, limit: number, pick: (report: RunReport) => number): Target => {
    const found = nearlyAll(pick);
    return [text, `${found.toFixed(1)} s in 9 of 10 runs`, found <= limit];
  };
  const idle = quantile(
    cells.idle.none.map((report) => report.time),
    0.9,
  );
  const life = median(fresh.map((report) => report.time));
  const canShop = percent(careers, ([first]) => (first?.bought ?? 0) > 0);
  const wins = careers.map((career) => (career.at(-1)?.won ? career.length : Infinity));
  // These runs count without life buoys, since not everybody uses them.
  const met = percent(cells.beginner.none, (report) => report.bossesMet > 0);
  const sunk = percent(cells.beginner.none, (report) => report.duels.length > 0);
  const dull = 100 * dullness(careers.flatMap((career) => career.slice(1, 6)));
  const strong = percent(cells.human.full, (report) => report.won);
  const escapes = (["fleeing straight", "fleeing cleverly"] as const).flatMap((player) =>
    (Object.keys(FITTINGS) as Fitting[]).map((fitting) => {
      const pay = (name: PlayerName) => median(cells[name][fitting].map((report) => report.coins));
      const lives = (name: PlayerName) => median(cells[name][fitting].map((report) => report.time));
      return Math.max(pay(player) / pay("human"), lives(player) / lives("human"));
    }),
  );
  const bestEscape = Math.max(...escapes);
  const all = Object.values(cells).flatMap((byFitting) => Object.values(byFitting).flat());
  const mostFoes = Math.max(...all.map((report) => report.mostFoes));
  return [
    early("first boat sunk before 0:06", 6, (report) => report.firstKill),
    early("first pickup before 0:10", 10, (report) => report.firstPickup),
    early("first bottle by 0:15", 15, (report) => report.firstBottle),
    ["idle dies before 0:50", `${formatMinSec(idle)} in 9 of 10 runs`, idle < 50],
    ["a human without upgrades lives 1:15 to 2:15", formatMinSec(life), life >= 75 && life <= 135],
    ["the first run pays an upgrade", `${canShop} % of careers`, canShop >= 90],
    ["first 5:00 in run 8 to 15", `run ${median(wins)}`, median(wins) >= 8 && median(wins) <= 15],
    ["fully upgraded, 40 to 80 % reach 5:00", `${strong} %`, strong >= 40 && strong <= 80],
    [
      "fleeing never pays",
      `at best ${Math.round(100 * bestEscape)} % of a fighter's coins or time`,
      bestEscape < 1,
    ],
    ["at most 14 foes at a time", String(mostFoes), mostFoes <= 14],
    duelTarget("half upgraded", cells.human.half, 25, 40),
    duelTarget("fully upgraded", cells.human.full, 10, 15),
    ["8 of 10 beginners fight a boss in their first run", `${met} %`, met >= 80],
    ["3 of 10 beginners sink him there", `${sunk} %`, sunk >= 30],
    ["runs 2 to 6 bring something new every 20 s", `but for ${dull.toFixed(1)} % of the time`, dull <= 5],
  ];
}

export async function balance(): Promise<boolean> {
  console.log(
    `${options.runs} runs for each player and fitting, ${options.careers} careers, ${options.workers} workers`,
  );
  const workers = new Workers<PirateTasks>(new URL("./worker.ts", import.meta.url), Number(options.workers));
  const careerSeeds = Array.from({ length: Number(options.careers) }, (_, i) => 1 + 99991 * i);
  const [cells, careers] = await Promise.all([
    playAll(workers),
    Promise.all(careerSeeds.map((seed) => workers.ask("career", "human", seed, MOST_CAREER_RUNS))),
  ]);
  workers.dismiss();
  printRuns(cells);
  printCareers(careers);
  let good = true;
  for (const [text, found, holds] of targets(cells, careers)) {
    console.log(`${holds ? "holds " : "MISSES"}  ${text}: ${found}`);
    good &&= holds;
  }
  return good;
}
