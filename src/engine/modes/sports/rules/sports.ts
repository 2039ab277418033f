// The rules of each sport.
import { BadmintonSport } from "./badminton";
import type { BallSport } from "./ball-sport";
import { BasketSport } from "./basket";
import { BowlingSport } from "./bowling";
import type { SportId } from "./catalogue";
import { DodgeballSport } from "./dodgeball";
import { HockeySport } from "./hockey";
import type { MatchHost, Pair } from "./match-host";
import type { RosterChar } from "./roster";
import { SoccerSport } from "./soccer";
import { PingPongSport } from "./table-tennis";
import { TennisSport } from "./tennis";
import { VolleySport } from "./volley";

type SportRules = new (host: MatchHost, chars: Readonly<Pair<readonly RosterChar[]>>) => BallSport;

export const SPORT_RULES: Readonly<Record<SportId, SportRules>> = {
  pingpong: PingPongSport,
  badminton: BadmintonSport,
  volley: VolleySport,
  bowling: BowlingSport,
  tennis: TennisSport,
  soccer: SoccerSport,
  hockey: HockeySport,
  basket: BasketSport,
  dodgeball: DodgeballSport,
};

/** Makes a new match. `resetServe` must be called before its first step. */
export function makeSport(
  sport: SportId,
  host: MatchHost,
  chars: Readonly<Pair<readonly RosterChar[]>>,
): BallSport {
  return new SPORT_RULES[sport](host, chars);
}
