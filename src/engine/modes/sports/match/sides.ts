// The two sides of a match: their names, their athletes, and which of these are steered by people.
import { translate } from "../../../texts/translate";
import { athleteNames, SPORTS_ROSTER } from "../athletes";
import { sportsPrefs } from "../records";
import { SPORTS_CATALOGUE, type SportId } from "../rules/catalogue";
import type { Pair } from "../rules/match-host";
import type { RivalDef } from "../rules/roster";
import type { SportsSetup } from "../setup";

export interface MatchSide {
  readonly name: string;
  /** The ids of the athletes, by slot. */
  readonly chars: readonly string[];
  /** The number of the player who steers each slot. Machines steer the slots beyond this list. */
  readonly humans: readonly number[];
}

/** A rival of the cup, and his place on the ladder. */
export interface CupRival {
  readonly def: RivalDef;
  readonly place: number;
}

export function makeSides(sport: SportId, setup: SportsSetup, rival: CupRival | null): Pair<MatchSide> {
  const { mode, team1, team2 } = setup;
  const two = mode === "2p" || mode === "coop";
  const prefs = sportsPrefs();
  const player1 = prefs.name || translate(two ? "Jogador 1" : "Você");
  const player2 = prefs.name2 || translate("Jogador 2");
  const size = rival ? SPORTS_CATALOGUE[sport].cupSize : setup.size;
  const own = team1.slice(0, size);
  const others = team2.slice(0, size);
  const machines = { name: athleteNames(others), chars: others, humans: [] };

  if (rival) {
    const chars = fillUp(rival.def.chars.slice(0, size), size, rival.place);
    return [
      { name: player1, chars: own, humans: [0] },
      { name: translate(rival.def.name), chars, humans: [] },
    ];
  }
  if (mode === "2p") {
    return [
      { name: player1, chars: own, humans: [0] },
      { name: player2, chars: others, humans: [1] },
    ];
  }
  if (mode === "coop") return [{ name: `${player1} & ${player2}`, chars: own, humans: [0, 1] }, machines];
  return [{ name: player1, chars: own, humans: [0] }, machines];
}

/** Gives a rival with too few athletes some others from the roster. They are always the same ones. */
function fillUp(chars: readonly string[], size: number, place: number): string[] {
  const full = [...chars];
  const { chars: roster } = SPORTS_ROSTER;
  while (full.length < size) full.push(roster[(full.length * 7 + place) % roster.length].id);
  return full;
}
