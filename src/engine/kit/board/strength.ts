// How strong the machine plays.
import { type Check, oneOf } from "../../core/checks";
import type { ComponentOf } from "../../level/components";

/** What a level can name as the strength at first. */
type Named = ComponentOf<"chess">["defaultLevel"];

export const STRENGTHS = ["easy", "medium", "hard"] as const satisfies readonly Named[];
export type Strength = (typeof STRENGTHS)[number];

export const strengthCheck: Check<Strength> = oneOf<Strength>(["medium", ...STRENGTHS]);
