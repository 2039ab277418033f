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
/** The skill of a machine that plays one against one in a team sport, where no mate can save the person's ball. */
const LONE_SKILLS: Readonly<Record<Strength, number>> = { easy: 0.1, medium: 0.25, hard: 0.79 };

/** Who plays against the first player: a team of machines or a single one in a quick match, another person, or a rival
 * of the cup, whose skill is a number from 0 to 1. */
export type Opponent = "machine" | "lone machine" | "person" | number;

/** Gives the skills of both teams. If two people play against each other, their team mates are equally good. */
export function teamSkills(level: Strength, opponent: Opponent): Pair {
  if (opponent === "person") return [OWN_SKILL, OWN_SKILL];
  if (opponent === "lone machine") return [OWN_SKILL, LONE_SKILLS[level]];
  return [OWN_SKILL, skill(level, opponent === "machine" ? QUICK_BONUS : opponent * 0.45)];
}

function skill(level: Strength, bonus: number): number {
  return clamp(SPORTS_AI_LEVELS[level] * 0.75 + bonus, 0.15, 0.98);
}
