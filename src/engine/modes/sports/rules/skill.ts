// How well machines play.
import { clamp } from "../../../core/maths";
import type { Strength } from "../../../kit/board/strength";
import type { Pair } from "./match-host";

const SPORTS_AI_LEVELS: Readonly<Record<Strength, number>> = {
  easy: 0.3,
  medium: 0.58,
  hard: 0.85,
};
/** Of everybody on a person's side. Some rules read it even for the athlete whom the person steers. */
const OWN_SKILL = 0.78;

const QUICK_BONUS = 0.15;

/** Who stands against the first player: a machine in a quick match, another person, or a cup's rival, by his strength
 * from 0 to 1. */
export type Opponent = "machine" | "person" | number;

/** Of both teams' athletes. Two people who play against each other have team mates of the same skill. */
export function teamSkills(level: Strength, opponent: Opponent): Pair {
  if (opponent === "person") return [OWN_SKILL, OWN_SKILL];
  return [OWN_SKILL, skill(level, opponent === "machine" ? QUICK_BONUS : opponent * 0.45)];
}

function skill(level: Strength, bonus: number): number {
  return clamp(SPORTS_AI_LEVELS[level] * 0.75 + bonus, 0.15, 0.98);
}
