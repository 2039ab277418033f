// Gives the words for a set. In some languages, tennis has one of its own.
import { translate } from "../../texts/translate";
import type { SportId } from "./rules/catalogue";

const WORDS = {
  sets: ["Sets", "Sets (tênis)"],
  number: ["Set {n}", "Set {n} (tênis)"],
  over: ["Fim do set {n}", "Fim do set {n} (tênis)"],
  point: ["Set point!", "Set point! (tênis)"],
} as const;

export function setWord(sport: SportId, word: keyof typeof WORDS, n = 0): string {
  return translate(WORDS[word][sport === "tennis" ? 1 : 0], { n });
}
