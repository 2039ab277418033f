// Plays each sport: matches of three kinds of people by stick and by keys, the nine cups, and matches between two
// people who play alike. It checks what makes a match fair and lively.
import { STRENGTHS } from "../../../src/engine/kit/board/strength";
import { SPORT_IDS, type SportId } from "../../../src/engine/modes/sports/rules/catalogue";
import { quantile } from "../../lib/quantile";
import { Workers } from "../workers";
import { HANDS, type Hands, type PersonKind } from "./person";
import { type Game, type MatchReport, ROSTER } from "./play";
import type { SportsTasks } from "./worker";

const KINDS = ["beginner", "player", "expert"] as const satisfies readonly PersonKind[];
type Kind = (typeof KINDS)[number];
const MATCHES = 40;
/** Number of matches wherever a target goes by one kind of match alone. With fewer, chance would decide. */
const MANY_MATCHES = 120;

const LONGEST_MINUTES = 20;
/** Percent of first matches that a newcomer should win. */
const NEWCOMER_WINS = 50;
/** The longest time that a cup may take a practised player, with all lost matches. */
const EVENING_MINUTES = 60;
/** Percent of matches won against a cup's last rival. An expert with a stick and a practised player with keys win at most
 * this many; a practised player wins at least this many, with either, or he would need more than four tries. */
const LAST_RIVAL_WINS = { least: 25, most: 95 };
/** Number of matches between two people who play alike, and below, how many percent more or less than half of them the
 * first player may win. In 200 matches, luck alone would often lead to more. */
const TWO_MATCHES = 600;
const UNFAIR = 10;
/** The longest match is looked for among this many, since the longest of more matches is longer. */
const LONGEST_OF = 200;
/** Goals that are shot straight after one's own kickoff. With more of them, nobody would need to pass. */
const KICKOFF = { seconds: 4, percent: 20, sports: ["soccer", "hockey"] as readonly SportId[] };
/** Players who only hold the button down may win at most this many percent more than other beginners, against machines
 * that beat both. */
const HOLDER = { more: 10, sports: ["badminton", "pingpong"] as readonly SportId[] };
const TENNIS_MINUTES = 7;
/** Team sports that can also be played one against one. */
const ALONE = ["volley", "basket"] as const satisfies readonly SportId[];

/** Results by the machine's strength, or by rival. */
type Matches = readonly (readonly MatchReport[])[];
type Played<T> = Record<SportId, Record<Kind, T>>;
type ByHands = Record<Hands, Matches>;
type Duels = Record<SportId, Record<Hands, readonly MatchReport[]>>;

const wins = (results: readonly MatchReport[]) =>
  Math.round((100 * results.filter(({ won }) => won).length) / results.length);
const median = (results: readonly MatchReport[]) =>
  quantile(
    results.map(({ minutes }) => minutes),
    0.5,
  );

export async function balance(): Promise<boolean> {
  const workers = new Workers<SportsTasks>(new URL("./worker.ts", import.meta.url));
  const play = (game: Omit<Game, "seed">, matches = MATCHES) =>
    Promise.all(Array.from({ length: matches }, (_, i) => workers.ask("play", { ...game, seed: i + 1 })));
  const playAll = <T>(matches: (sport: SportId, person: Kind) => Promise<T>): Promise<Played<T>> =>
    allOf(SPORT_IDS, (sport) => allOf(KINDS, (person) => matches(sport, person)));
  const playTwo = (matches: number, sport: SportId, person: Kind, hands: Hands, size?: number) =>
    Promise.all(
      Array.from({ length: matches }, (_, i) => workers.ask("playTwo", sport, person, hands, i + 1, size)),
    );
  const [quick, cups, first, alone, held, duels, lone] = await Promise.all([
    playAll((sport, person) =>
      allOf(HANDS, (hands) => Promise.all(STRENGTHS.map((level) => play({ sport, person, hands, level })))),
    ),
    playAll((sport, person) =>
      allOf(HANDS, (hands) =>
        Promise.all(
          ROSTER.cups[sport].rivals.map((_, rival, { length }) =>
            play(
              { sport, person, hands, level: "medium", rival },
              rival < length - 2 ? MATCHES : MANY_MATCHES,
            ),
          ),
        ),
      ),
    ),
    allOf(SPORT_IDS, (sport) =>
      allOf(HANDS, (hands) => play({ sport, person: "beginner", hands, level: "medium" }, MANY_MATCHES)),
    ),
    allOf(ALONE, (sport) =>
      allOf(HANDS, (hands) =>
        play({ sport, person: "beginner", hands, level: "easy", size: 1 }, MANY_MATCHES),
      ),
    ),
    allOf(HOLDER.sports, (sport) =>
      allOf(["holder", "beginner"], (person) =>
        play({ sport, person, hands: "stick", level: "hard" }, MANY_MATCHES),
      ),
    ),
    allOf(SPORT_IDS, (sport) => allOf(HANDS, (hands) => playTwo(TWO_MATCHES, sport, "player", hands))),
    allOf(ALONE, (sport) => allOf(HANDS, (hands) => playTwo(LONGEST_OF, sport, "beginner", hands, 1))),
  ]);
  workers.dismiss();

  console.log("Quick matches won, by stick / by keys:");
  console.table(rows(quick, quickRow));
  console.log("Cups on medium, first tries won by stick / by keys:");
  console.table(rows(cups, cupRow));
  console.log("Two people who play alike, matches won by the first, by stick / by keys:");
  console.table(Object.fromEntries(SPORT_IDS.map((sport) => [sport, duelRow(duels[sport])])));
  const targets = [
    ...SPORT_IDS.flatMap((sport) => [
      ...HANDS.map((hands) =>
        atLeast(
          `${sport}: a newcomer's first match won by ${hands}`,
          wins(first[sport][hands]),
          NEWCOMER_WINS,
          "%",
        ),
      ),
      ...sportTargets(sport, quick[sport], cups[sport]),
      ...duelTargets(sport, duels[sport]),
    ]),
    ...ALONE.flatMap((sport) =>
      HANDS.map((hands) =>
        atLeast(
          `${sport}: a newcomer's easy match one against one, won by ${hands}`,
          wins(alone[sport][hands]),
          NEWCOMER_WINS,
          "%",
        ),
      ),
    ),
    ...ALONE.map((sport) =>
      atMost(
        `${sport}: the longest match of two newcomers alone`,
        longestOf(lone[sport]),
        LONGEST_MINUTES,
        "minutes",
      ),
    ),
    ...HOLDER.sports.map((sport) => {
      const { holder, beginner } = held[sport];
      return atMost(`${sport}: won by holding the button`, wins(holder), wins(beginner) + HOLDER.more, "%");
    }),
    ...cups.tennis.player.stick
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

function sportTargets(sport: SportId, quick: Record<Kind, ByHands>, cup: Record<Kind, ByHands>): Target[] {
  const all = KINDS.flatMap((kind) =>
    HANDS.flatMap((hands) => [...quick[kind][hands], ...cup[kind][hands]]),
  ).flat();
  const longest = Math.max(...all.map(({ ended, minutes }) => (ended ? minutes : Number.POSITIVE_INFINITY)));
  const { least, most } = LAST_RIVAL_WINS;
  const targets = [
    ...HANDS.map((hands) => {
      const minutes = cupMinutes(cup.player[hands]);
      return atMost(
        `${sport}: the cup of somebody who can play, by ${hands}`,
        minutes,
        EVENING_MINUTES,
        "minutes",
      );
    }),
    atMost(`${sport}: an expert beats the last rival`, wins(cup.expert.stick.at(-1)!), most, "%"),
    atMost(`${sport}: a player beats him by keys`, wins(cup.player.keys.at(-1)!), most, "%"),
    ...HANDS.map((hands) =>
      atLeast(`${sport}: a player beats him by ${hands}`, wins(cup.player[hands].at(-1)!), least, "%"),
    ),
    atMost(`${sport}: the longest match`, longest, LONGEST_MINUTES, "minutes"),
  ];
  if (KICKOFF.sports.includes(sport)) {
    const kickoffs = KINDS.flatMap((kind) => HANDS.flatMap((hands) => quick[kind][hands][1]!))
      .flatMap(({ points }) => points)
      .filter(({ served }) => served === 0);
    const goals = kickoffs.filter(({ winner, seconds }) => winner === 0 && seconds < KICKOFF.seconds);
    const share = (100 * goals.length) / kickoffs.length;
    targets.push(atMost(`${sport}: own kickoffs that are goals at once`, share, KICKOFF.percent, "%"));
  }
  return targets;
}

function duelTargets(sport: SportId, duels: Duels[SportId]): Target[] {
  return [
    ...HANDS.map((hands) => {
      const lead = Math.abs(wins(duels[hands]) - 50);
      return atMost(`${sport}: one of two equal people is ahead, by ${hands}`, lead, UNFAIR, "%");
    }),
    atMost(`${sport}: the longest match of two people`, longestOf(duels), LONGEST_MINUTES, "minutes"),
  ];
}

function longestOf(duels: Duels[SportId]): number {
  const all = HANDS.flatMap((hands) => duels[hands].slice(0, LONGEST_OF));
  return Math.max(...all.map(({ ended, minutes }) => (ended ? minutes : Number.POSITIVE_INFINITY)));
}

/** The minutes that a cup takes, with as many tries as each rival needs. */
function cupMinutes(rivals: Matches): number {
  return rivals.reduce((sum, results) => {
    const minutes = results.reduce((total, result) => total + result.minutes, 0);
    return sum + minutes / results.filter(({ won }) => won).length;
  }, 0);
}

type Row = Record<string, string | number>;

function rows<T>(played: Played<T>, row: (matches: T) => Row): Record<string, Row> {
  return Object.fromEntries(
    SPORT_IDS.flatMap((sport) => KINDS.map((kind) => [`${sport}, ${kind}`, row(played[sport][kind])])),
  );
}

function quickRow(by: ByHands): Row {
  const all = HANDS.flatMap((hands) => by[hands].flat());
  const minutes = all.map((result) => result.minutes);
  const touches = all.flatMap(({ points }) => points.map((point) => point.touches));
  const won = (level: number) => HANDS.map((hands) => wins(by[hands][level]!)).join(" / ");
  return {
    ...Object.fromEntries(STRENGTHS.map((level, i) => [level, `${won(i)} %`])),
    minutes: quantile(minutes, 0.5).toFixed(1),
    longest: quantile(minutes, 1).toFixed(1),
    touches: quantile(touches, 0.5),
  };
}

function cupRow({ stick, keys }: ByHands): Row {
  return Object.fromEntries(
    stick.map((results, i) => [`rival ${i + 1}`, `${wins(results)} / ${wins(keys[i]!)} %`]),
  );
}

function duelRow({ stick, keys }: Duels[SportId]): Row {
  const minutes = [...stick, ...keys].map((result) => result.minutes);
  return {
    won: `${wins(stick)} / ${wins(keys)} %`,
    minutes: quantile(minutes, 0.5).toFixed(1),
    longest: quantile(minutes, 1).toFixed(1),
  };
}

async function allOf<K extends string, T>(
  keys: readonly K[],
  make: (key: K) => Promise<T>,
): Promise<Record<K, T>> {
  const entries = await Promise.all(keys.map(async (key) => [key, await make(key)] as const));
  return Object.fromEntries(entries) as Record<K, T>;
}
