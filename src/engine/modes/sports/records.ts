// What the player has chosen and earned in the sports.
import { amount, fields, like, listOf, oneOf, tableOf, whole } from "../../core/checks";
import { type Strength, strengthCheck } from "../../kit/board/strength";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";
import { SPORT_IDS, type SportId } from "./rules/catalogue";

export interface SportsPrefs {
  name: string;
  name2: string;
  /** Strength of the machine. */
  level: Strength;
  /** Rackets strike by themselves. */
  autoHit: boolean;
  /** Show where the ball will land. */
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

export function ballSpeedFactor(): number {
  return BALL_SPEEDS[sportsPrefs().ball];
}

export interface SportStats {
  played: number;
  wins: number;
  losses: number;
  /** The longest rally. */
  best: number;
}

/** A match between two people is "played": it counts for nobody. */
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
  /** Rivals beaten in this run; the next one's place. */
  beaten: number;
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

/** The rival at this place was beaten, of so many. Whoever comes in another order changes nothing. Answers whether that
 * won the cup, or null when nothing changed. */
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
