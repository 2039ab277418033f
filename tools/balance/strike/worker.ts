// The process that plays the matches which `Workers` sends it. Of the steps' times, it returns only the middle one.
import type { Difficulty } from "../../../src/engine/modes/strike/rules/bot-brain";
import { quantile } from "../../lib/quantile";
import { serve } from "../workers";
import { play } from "./play";

const TASKS = {
  play(difficulty: Difficulty, seed: number) {
    const { ended, rounds, steps } = play("bomb5", difficulty, seed);
    return { ended, rounds, step: quantile(steps, 0.5) };
  },
  playWithPerson(difficulty: Difficulty, seed: number) {
    const { deaths, kills, rounds, won } = play("bomb5", difficulty, seed, true);
    return { deaths, kills, rounds: rounds.length, won };
  },
};
export type StrikeTasks = typeof TASKS;

serve(TASKS);
