// How well the machines play.
import { clamp } from "../../../core/maths";
import type { Strength } from "../../../kit/board/strength";
import type { Pair } from "./match-host";

const SPORTS_AI_LEVELS: Readonly<Record<Strength, number>> = {
  easy: 0.3,
  medium: 0.58,
  hard: 0.85,
};
/** The skill of all athletes on the player's side. Some rules also read it for the athlete whom the player steers. */
const OWN_SKILL = 0.78;

const QUICK_BONUS = 0.15;

/** Who plays against the first player: a machine in a quick match, another person, or a rival of the cup, whose skill
 * is a number from 0 to 1. */
export type Opponent = "machine" | "person" | number;

/** Gives the skills of both teams. If two people play against each other, their team mates are equally good. */
export function teamSkills(level: Strength, opponent: Opponent): Pair {
  if (opponent === "person") return [OWN_SKILL, OWN_SKILL];
  return [OWN_SKILL, skill(level, opponent === "machine" ? QUICK_BONUS : opponent * 0.45)];
}

function skill(level: Strength, bonus: number): number {
  return clamp(SPORTS_AI_LEVELS[level] * 0.75 + bonus, 0.15, 0.98);
}
