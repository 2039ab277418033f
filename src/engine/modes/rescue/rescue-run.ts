// Lives and score go on from one rescue level to the next, for as long as the page lives.
import type { RescueRun } from "./rules/state";

export const rescueRun: RescueRun = { lives: -1, score: 0 };
