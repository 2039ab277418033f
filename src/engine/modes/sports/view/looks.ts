// The looks of each sport.
import type { SportId } from "../rules/catalogue";
import { BADMINTON_LOOK } from "./looks/badminton";
import { BASKET_LOOK } from "./looks/basket";
import { BOWLING_LOOK } from "./looks/bowling";
import { DODGEBALL_LOOK } from "./looks/dodgeball";
import { HOCKEY_LOOK } from "./looks/hockey";
import { SOCCER_LOOK } from "./looks/soccer";
import { TABLE_TENNIS_LOOK } from "./looks/table-tennis";
import { TENNIS_LOOK } from "./looks/tennis";
import { VOLLEY_LOOK } from "./looks/volley";
import type { SportLook } from "./sport-look";

const SPORT_LOOKS: Readonly<Record<SportId, SportLook>> = {
  pingpong: TABLE_TENNIS_LOOK,
  badminton: BADMINTON_LOOK,
  volley: VOLLEY_LOOK,
  bowling: BOWLING_LOOK,
  tennis: TENNIS_LOOK,
  soccer: SOCCER_LOOK,
  hockey: HOCKEY_LOOK,
  basket: BASKET_LOOK,
  dodgeball: DODGEBALL_LOOK,
};

export function lookOf(sport: SportId): SportLook {
  return SPORT_LOOKS[sport];
}
