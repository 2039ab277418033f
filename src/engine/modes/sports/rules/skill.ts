// How well machines play.
import { clamp } from "../../../core/maths";
import type { Strength } from "../../../kit/board/strength";

const SPORTS_AI_LEVELS: Readonly<Record<Strength, number>> = {
  easy: 0.3,
  medium: 0.58,
  hard: 0.85,
};
/** Of partners, and of people's athletes where the rules ask for it. */
export const OWN_SKILL = 0.78;

const QUICK_BONUS = 0.15;

export function quickSkill(level: Strength): number {
  return skill(level, QUICK_BONUS);
}

/** `strength` is the rival's, 0 to 1. */
export function cupSkill(level: Strength, strength: number): number {
  return skill(level, strength * 0.45);
}

function skill(level: Strength, bonus: number): number {
  return clamp(SPORTS_AI_LEVELS[level] * 0.75 + bonus, 0.15, 0.98);
}
