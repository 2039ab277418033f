// What the sports store on the device, except for the setups: the player's settings, results, cups and athletes.
import { amount, fields, like, listOf, oneOf, tableOf, whole } from "../../core/checks";
import { type Strength, strengthCheck } from "../../kit/board/strength";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";
import { SPORT_IDS, type SportId } from "./rules/catalogue";

export interface SportsPrefs {
  name: string;
  name2: string;
  /** How well the machines play. */
  level: Strength;
  /** True when rackets strike by themselves. */
  autoHit: boolean;
  /** True when a mark shows where the ball will land. */
  marker: boolean;
  ball: "slow" | "normal" | "fast";
  shake: boolean;
}

const SPORTS_PREFS_DEFAULTS: SportsPrefs = {
  name: "",
  name2: "",
  level: "medium",
  autoHit: true,
  marker: true,
  ball: "normal",
  shake: true,
};
const PREFS = new StoredRecord(
  storageKey("sports.prefs"),
  "own",
  fields(SPORTS_PREFS_DEFAULTS, {
    level: strengthCheck,
    ball: oneOf(["normal", "slow", "fast"]),
  }),
);
const BALL_SPEEDS = { slow: 0.8, normal: 1, fast: 1.2 };

export function sportsPrefs(): Readonly<SportsPrefs> {
  return PREFS.get();
}

export function setSportsPref<K extends keyof SportsPrefs>(key: K, value: SportsPrefs[K]): void {
  PREFS.change((prefs) => ({ ...prefs, [key]: value }));
}

/** Gives the speed of the ball that the player has chosen, as a factor. */
export function ballSpeedFactor(): number {
  return BALL_SPEEDS[sportsPrefs().ball];
}

export interface SportStats {
  played: number;
  wins: number;
  losses: number;
  /** The most touches in a rally. */
  best: number;
}

/** The result for the player. A match between two people only counts as played. */
export type SportResult = "win" | "loss" | "played";

const NOTHING: SportStats = { played: 0, wins: 0, losses: 0, best: 0 };
const count = amount(0);
const STATS = new StoredRecord(
  storageKey("sports.stats"),
  "earned",
  tableOf(fields(NOTHING, { played: count, wins: count, losses: count, best: count })),
);

export function sportStats(sport: SportId): Readonly<SportStats> {
  return STATS.get()[sport] ?? NOTHING;
}

export function recordSportsResult(sport: SportId, result: SportResult, best = 0): void {
  STATS.change((all) => {
    const stats = { ...NOTHING, ...all[sport] };
    stats.played++;
    if (result === "win") stats.wins++;
    if (result === "loss") stats.losses++;
    stats.best = Math.max(stats.best, best);
    return { ...all, [sport]: stats };
  });
}

export interface CupProgress {
  /** The number of rivals beaten in this run. It is also the next rival's place. */
  beaten: number;
  /** How often the player has won the cup. */
  titles: number;
  char: string;
  partner: string;
}

const CUPS = Object.fromEntries(
  SPORT_IDS.map((sport) => [
    sport,
    new StoredRecord<CupProgress>(
      storageKey(`sports.cup.${sport}`),
      "earned",
      fields({ beaten: 0, titles: 0, char: "", partner: "" }, { beaten: whole(0), titles: whole(0) }),
    ),
  ]),
) as Record<SportId, StoredRecord<CupProgress>>;

export function loadCup(sport: SportId): Readonly<CupProgress> {
  return CUPS[sport].get();
}

/** Answers whether the player has won this sport's cup. For the page that leads to all sports, any cup counts. */
export function hasCup(sport: SportId | "hub"): boolean {
  return SPORT_IDS.some((id) => (sport === "hub" || sport === id) && loadCup(id).titles > 0);
}

/** Counts the victory over the rival at this place; `rivals` is how many the cup has. Only the next rival counts.
 * Gives "cup" if the cup is won with it, and null if nothing has changed. */
export function beatRival(sport: SportId, place: number, rivals: number): "cup" | "rival" | null {
  let won: "cup" | "rival" | null = null;
  CUPS[sport].change((cup) => {
    if (cup.beaten !== place) return cup;
    won = place + 1 >= rivals ? "cup" : "rival";
    return won === "cup" ? { ...cup, beaten: 0, titles: cup.titles + 1 } : { ...cup, beaten: place + 1 };
  });
  return won;
}

const UNLOCKED = new StoredRecord(storageKey("sports.unlocked"), "earned", listOf(like("")));

export function unlockedAthletes(): readonly string[] {
  return UNLOCKED.get();
}

export function unlockAthletes(ids: readonly string[]): void {
  UNLOCKED.change((before) => [...new Set([...before, ...ids])]);
}
