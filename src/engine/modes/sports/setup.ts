// What the player chose last for a sport: mode, teams, length of the match, camera.
import { type Check, fields, like, listOf, oneOf } from "../../core/checks";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";
import { freeChars, SPORTS_ROSTER } from "./athletes";
import { type CourtView, SPORT_IDS, SPORTS_CATALOGUE, type SportId } from "./rules/catalogue";
import { FIRST_RIVALS, FIRST_TEAM } from "./rules/roster";

export type PlayMode = "quick" | "cup" | "2p" | "coop";

export interface SportsSetup {
  mode: PlayMode;
  /** Athletes a side. */
  size: number;
  points: number;
  sets: number;
  view: CourtView;
  /** Three ids by slot: the player's side, and the other. */
  team1: string[];
  team2: string[];
}

const TEAM = FIRST_TEAM.length;

/** Only what was stored: defaults depend on who is free by then. */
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

/** A choice that is no longer offered is the default again, without a warning. */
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
