// How people play each sport.
import type { SportId } from "../../../src/engine/modes/sports/rules/catalogue";
import type { Tactics } from "./person";
import { basketTactics } from "./tactics/basket";
import { bowlingTactics } from "./tactics/bowling";
import { dodgeballTactics } from "./tactics/dodgeball";
import { goalTactics } from "./tactics/goal";
import { racketTactics } from "./tactics/racket";
import { volleyTactics } from "./tactics/volley";

export const TACTICS: Readonly<Record<SportId, Tactics>> = {
  pingpong: racketTactics(4, 1),
  badminton: racketTactics(2.6, 1.15),
  volley: volleyTactics,
  bowling: bowlingTactics,
  tennis: racketTactics(7, 1.15),
  soccer: goalTactics({ goal: 9, stop: 0, range: 4.5, tackle: 1.1 }),
  hockey: goalTactics({ goal: 7, stop: 1.5, range: 3.6, tackle: 1 }),
  basket: basketTactics,
  dodgeball: dodgeballTactics,
};
