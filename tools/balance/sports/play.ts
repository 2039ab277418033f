// One match of a person against the machine, as the game would set it up.
import type { Strength } from "../../../src/engine/kit/board/strength";
import { yawOf } from "../../../src/engine/modes/sports/match/court-fit";
import { SPORTS_CATALOGUE, type SportId } from "../../../src/engine/modes/sports/rules/catalogue";
import {
  type PilotMaker,
  type PlayedPoint,
  playMatch,
} from "../../../src/engine/modes/sports/rules/play-match";
import { FIRST_RIVALS, FIRST_TEAM, readRoster } from "../../../src/engine/modes/sports/rules/roster";
import { teamSkills } from "../../../src/engine/modes/sports/rules/skill";
import { readJsonFile } from "../../lib/read-json.mjs";
import { type Hands, Person, type PersonKind } from "./person";
import { TACTICS } from "./tactics";

const file = new URL("../../../games/playground/design/sports.json", import.meta.url);
export const ROSTER = readRoster(
  readJsonFile(file),
  () => true,
  (place) => console.warn(`sports.json: ${place}`),
);
const charOf = (id: string) => ROSTER.chars.find((char) => char.id === id) ?? ROSTER.chars[0];
const OWN_TEAM = FIRST_TEAM.map(charOf);
const QUICK_TEAM = FIRST_RIVALS.map(charOf);

export interface Game {
  readonly sport: SportId;
  readonly person: PersonKind;
  readonly hands: Hands;
  readonly level: Strength;
  readonly seed: number;
  /** The rival's place on the cup's ladder; absent for a quick match. */
  readonly rival?: number;
  /** The number of athletes on each side; the sport's usual one if absent. */
  readonly size?: number;
}

export interface MatchReport {
  readonly won: boolean;
  /** False for a match that never ended and was given up. */
  readonly ended: boolean;
  readonly minutes: number;
  readonly points: readonly PlayedPoint[];
}

export function play({ sport, person, hands, level, seed, rival, size }: Game): MatchReport {
  const foe = rival === undefined ? undefined : ROSTER.cups[sport].rivals[rival];
  const { winner, seconds, points } = playMatch({
    sport,
    seed,
    pilots: [pilotOf(sport, person, hands, yawOf(SPORTS_CATALOGUE[sport].views[0]))],
    skills: teamSkills(level, foe?.level ?? (size === 1 ? "lone machine" : "machine")),
    size,
    chars: [OWN_TEAM, foe ? foe.chars.map(charOf) : QUICK_TEAM],
    ...(foe?.points && { points: foe.points }),
  });
  return { won: winner === 0, ended: winner !== null, minutes: seconds / 60, points };
}

/** Plays a match between two people who play alike, with the same athletes, as the game sets it up for two players.
 * They take turns at beginning. `size` is as in `Game`. */
export function playTwo(
  sport: SportId,
  person: PersonKind,
  hands: Hands,
  seed: number,
  size?: number,
): MatchReport {
  const { views } = SPORTS_CATALOGUE[sport];
  const pilot = pilotOf(sport, person, hands, yawOf(views.includes("side") ? "side" : "back"));
  const { winner, seconds, points } = playMatch({
    sport,
    seed,
    first: seed % 2 === 0 ? 0 : 1,
    pilots: [pilot, pilot],
    skills: teamSkills("medium", "person"),
    size,
    chars: [OWN_TEAM, OWN_TEAM],
  });
  return { won: winner === 0, ended: winner !== null, minutes: seconds / 60, points };
}

function pilotOf(sport: SportId, person: PersonKind, hands: Hands, yaw: number): PilotMaker {
  return (random, player) => new Person(person, TACTICS[sport], random, hands, yaw, player);
}
