// One worker thinks for checkers and the variant chess. It starts at the first question and lives as long as the page.
import { checkersBudget } from "../rules/checkers-search";
import { variantBudget } from "../rules/variant-search";
import { Machine } from "./machine";
import type { Answer, Question } from "./players";

const BUDGETS = { checkers: checkersBudget, variant: variantBudget };

let machine: Machine | null = null;

export function askBoardAi<P extends keyof typeof BUDGETS>(
  player: P,
  question: Question<P>,
): Promise<Answer<P>> {
  machine ??= new Machine();
  return machine.ask(player, question, BUDGETS[player](question.level));
}
