// How strong the machine plays.
import { type Check, oneOf } from "../../core/checks";

export const STRENGTHS = ["easy", "medium", "hard"] as const;
export type Strength = (typeof STRENGTHS)[number];

export const strengthCheck: Check<Strength> = oneOf<Strength>(["medium", ...STRENGTHS]);
