// How each sport plays, in numbers: matches won by three kinds of people, the nine cups, and what must hold for a fair and
// lively match.
import { STRENGTHS } from "../../../src/engine/kit/board/strength";
import { SPORT_IDS, type SportId } from "../../../src/engine/modes/sports/rules/catalogue";
import { quantile } from "../../lib/quantile";
import { Crew } from "../crew";
import type { PersonKind } from "./person";
import { type Game, type Result, ROSTER } from "./play";
import type { SportsTasks } from "./worker";

const KINDS = ["beginner", "player", "expert"] as const satisfies readonly PersonKind[];
type Kind = (typeof KINDS)[number];
const MATCHES = 40;

const LONGEST_MINUTES = 20;
/** Of a newcomer's first matches. */
const NEWCOMER_WINS = 50;
/** A cup of somebody who can play, lost matches included. */
const EVENING_MINUTES = 60;
/** Of an expert's matches with the last rival. */
const LAST_RIVAL_WINS = 95;
/** Goals straight from one's own kickoff: beyond that nobody needs to pass. */
const KICKOFF = { seconds: 4, percent: 20, sports: ["soccer", "hockey"] as readonly SportId[] };
/** Of people who only keep the button down. So near the bound a few matches would be chance. */
const HOLDER = { wins: 75, matches: 200, sports: ["badminton", "pingpong"] as readonly SportId[] };
const TENNIS_MINUTES = 7;

/** Matches by sport and kind, then by strength of the machine or by rival. */
type Played = Record<SportId, Record<Kind, readonly (readonly Result[])[]>>;

const wins = (results: readonly Result[]) =>
  Math.round((100 * results.filter(({ won }) => won).length) / results.length);
const median = (results: readonly Result[]) =>
  quantile(
    results.map(({ minutes }) => minutes),
    0.5,
  );

export async function balance(): Promise<boolean> {
  const crew = new Crew<SportsTasks>(new URL("./worker.ts", import.meta.url));
  const play = (game: Omit<Game, "seed">, matches = MATCHES) =>
    Promise.all(Array.from({ length: matches }, (_, i) => crew.ask("play", { ...game, seed: i + 1 })));
  const playAll = async (games: (sport: SportId, person: Kind) => readonly Omit<Game, "seed">[]) => {
    const bySport = SPORT_IDS.map(async (sport) => {
      const byKind = KINDS.map(async (person) => [
        person,
        await Promise.all(games(sport, person).map((game) => play(game))),
      ]);
      return [sport, Object.fromEntries(await Promise.all(byKind))];
    });
    return Object.fromEntries(await Promise.all(bySport)) as Played;
  };
  const [quick, cups, held] = await Promise.all([
    playAll((sport, person) => STRENGTHS.map((level) => ({ sport, person, level }))),
    playAll((sport, person) =>
      ROSTER.cups[sport].rivals.map((_, rival) => ({ sport, person, level: "medium", rival })),
    ),
    Promise.all(
      HOLDER.sports.map((sport) => play({ sport, person: "holder", level: "medium" }, HOLDER.matches)),
    ),
  ]);
  crew.dismiss();

  console.table(rows(quick, quickRow));
  console.log("Cups on medium, first tries won:");
  console.table(rows(cups, cupRow));
  const targets = [
    ...SPORT_IDS.flatMap((sport) => sportTargets(sport, quick[sport], cups[sport])),
    ...HOLDER.sports.map((sport, i) =>
      atMost(`${sport}: won by holding the button`, wins(held[i]!), HOLDER.wins, "%"),
    ),
    ...cups.tennis.player
      .slice(-2)
      .map((results, i) =>
        atMost(`tennis: a match with rival ${i + 4}`, median(results), TENNIS_MINUTES, "minutes"),
      ),
  ];
  for (const { holds, text } of targets) console.log(`${holds ? "holds " : "MISSES"}  ${text}`);
  return targets.every(({ holds }) => holds);
}

interface Target {
  readonly holds: boolean;
  readonly text: string;
}

function atMost(what: string, value: number, most: number, unit: string): Target {
  return { holds: value <= most, text: `${what}: ${Math.round(10 * value) / 10} ${unit}, at most ${most}` };
}

function atLeast(what: string, value: number, least: number, unit: string): Target {
  return { holds: value >= least, text: `${what}: ${value} ${unit}, at least ${least}` };
}

function sportTargets(sport: SportId, quick: Played[SportId], cup: Played[SportId]): Target[] {
  const all = [quick, cup].flatMap((by) => KINDS.flatMap((kind) => by[kind].flat()));
  const longest = Math.max(...all.map(({ ended, minutes }) => (ended ? minutes : Number.POSITIVE_INFINITY)));
  const targets = [
    atLeast(`${sport}: a newcomer's first match won`, wins(quick.beginner[1]!), NEWCOMER_WINS, "%"),
    atMost(`${sport}: the cup of somebody who can play`, cupMinutes(cup.player), EVENING_MINUTES, "minutes"),
    atMost(`${sport}: an expert beats the last rival`, wins(cup.expert.at(-1)!), LAST_RIVAL_WINS, "%"),
    atMost(`${sport}: the longest match`, longest, LONGEST_MINUTES, "minutes"),
  ];
  if (KICKOFF.sports.includes(sport)) {
    const kickoffs = KINDS.flatMap((kind) => quick[kind][1])
      .flatMap(({ points }) => points)
      .filter(({ served }) => served === 0);
    const goals = kickoffs.filter(({ winner, seconds }) => winner === 0 && seconds < KICKOFF.seconds);
    const share = (100 * goals.length) / kickoffs.length;
    targets.push(atMost(`${sport}: own kickoffs that are goals at once`, share, KICKOFF.percent, "%"));
  }
  return targets;
}

/** With as many tries as each rival takes. */
function cupMinutes(rivals: readonly (readonly Result[])[]): number {
  return rivals.reduce((sum, results) => {
    const minutes = results.reduce((total, result) => total + result.minutes, 0);
    return sum + minutes / results.filter(({ won }) => won).length;
  }, 0);
}

type Row = Record<string, string | number>;

function rows(played: Played, row: (results: readonly (readonly Result[])[]) => Row): Record<string, Row> {
  return Object.fromEntries(
    SPORT_IDS.flatMap((sport) => KINDS.map((kind) => [`${sport}, ${kind}`, row(played[sport][kind])])),
  );
}

function quickRow(byLevel: readonly (readonly Result[])[]): Row {
  const all = byLevel.flat();
  const minutes = all.map((result) => result.minutes);
  const touches = all.flatMap(({ points }) => points.map((point) => point.touches));
  return {
    ...Object.fromEntries(STRENGTHS.map((level, i) => [level, `${wins(byLevel[i])} %`])),
    minutes: quantile(minutes, 0.5).toFixed(1),
    longest: quantile(minutes, 1).toFixed(1),
    touches: quantile(touches, 0.5),
  };
}

function cupRow(rivals: readonly (readonly Result[])[]): Row {
  return Object.fromEntries(rivals.map((results, i) => [`rival ${i + 1}`, `${wins(results)} %`]));
}
