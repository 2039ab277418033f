// The player's last choices for each sport: mode, teams, length of the match, and view.
import { type Check, fields, like, listOf, oneOf } from "../../core/checks";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";
import { freeChars, SPORTS_ROSTER } from "./athletes";
import { type CourtView, SPORT_IDS, SPORTS_CATALOGUE, type SportId } from "./rules/catalogue";
import { FIRST_RIVALS, FIRST_TEAM } from "./rules/roster";

export type PlayMode = "quick" | "cup" | "2p" | "coop";

export interface SportsSetup {
  mode: PlayMode;
  /** The number of athletes on each side. */
  size: number;
  points: number;
  sets: number;
  view: CourtView;
  /** The ids of three athletes on the player's side, by slot, and below, those of the other side. */
  team1: string[];
  team2: string[];
  /** Whether a second player has chosen athletes of the other side. */
  player2Chose: boolean;
}

const TEAM = FIRST_TEAM.length;

/** The records hold only what was stored. The default athletes are added when a setup is read, since more of them
 * become available over time. */
const RECORDS = Object.fromEntries(
  SPORT_IDS.map((sport) => {
    const { sizes, points, pointsDef, sets, views } = SPORTS_CATALOGUE[sport];
    const team: Check<string[]> = (value, report, place) => {
      const ids = listOf(like(""))(value, report, place);
      return value === undefined || ids?.length === TEAM ? ids : undefined;
    };
    const check = fields<SportsSetup>(
      {
        mode: "quick",
        size: sizes[0],
        points: pointsDef,
        sets: sets[0] ?? 1,
        view: views[0],
        team1: [],
        team2: [],
        player2Chose: false,
      },
      {
        mode: oneOf(["quick", "cup", "2p", "coop"]),
        size: choice(sizes, sizes[0]),
        points: choice(points, pointsDef),
        sets: choice(sets, sets[0] ?? 1),
        view: choice(views, views[0]),
        team1: team,
        team2: team,
      },
    );
    return [sport, new StoredRecord(storageKey(`sports.setup2.${sport}`), "own", check)];
  }),
) as Record<SportId, StoredRecord<SportsSetup>>;

/** Accepts only a choice that is still offered. Any other becomes the default, without a warning. */
function choice<T>(offered: readonly T[], fallback: T): Check<T> {
  return (value) => (offered.includes(value as T) ? (value as T) : fallback);
}

export function loadSetup(sport: SportId): SportsSetup {
  const stored = structuredClone(RECORDS[sport].get()) as SportsSetup;
  if (stored.team1.length === 0) stored.team1 = firstTeam();
  if (stored.team2.length === 0) stored.team2 = firstRivals();
  return stored;
}

export function saveSetup(sport: SportId, setup: SportsSetup): void {
  RECORDS[sport].change(() => setup);
}

function firstTeam(): string[] {
  const free = freeChars();
  return FIRST_TEAM.map((id, slot) => free[slot] ?? id);
}

function firstRivals(): string[] {
  const { chars } = SPORTS_ROSTER;
  const [first, second, third] = FIRST_RIVALS;
  return [first, second, chars.some(({ id }) => id === third) ? third : chars[0].id];
}
