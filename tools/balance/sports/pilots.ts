// How people play each sport.
import type { SportId } from "../../../src/engine/modes/sports/rules/catalogue";
import type { SportPilot } from "./person";
import { basketPilot } from "./pilots/basket";
import { bowlingPilot } from "./pilots/bowling";
import { dodgeballPilot } from "./pilots/dodgeball";
import { goalPilot } from "./pilots/goal";
import { racketPilot } from "./pilots/racket";
import { volleyPilot } from "./pilots/volley";

export const PILOTS: Readonly<Record<SportId, SportPilot>> = {
  pingpong: racketPilot(4, 1),
  badminton: racketPilot(2.6, 1.15),
  volley: volleyPilot,
  bowling: bowlingPilot,
  tennis: racketPilot(7, 1.15),
  soccer: goalPilot({ goal: 9, stop: 0, range: 4.5, tackle: 1.1 }),
  hockey: goalPilot({ goal: 7, stop: 1.5, range: 3.6, tackle: 1 }),
  basket: basketPilot,
  dodgeball: dodgeballPilot,
};
