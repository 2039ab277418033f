// Asks the machine player of checkers and of the variant chess. They share a worker that starts at the first question
// and is never ended.
import { CHECKERS_SKILLS } from "../rules/checkers-search";
import type { VariantBoard, VariantMove } from "../rules/variant";
import { VARIANT_SKILLS } from "../rules/variant-search";
import { Machine } from "./machine";
import type { Answer, BoardAiQuery } from "./players";

const SKILLS = { checkers: CHECKERS_SKILLS, variant: VARIANT_SKILLS };

let machine: Machine | null = null;

export function askBoardAi<P extends keyof typeof SKILLS>(
  player: P,
  question: BoardAiQuery<P>,
): Promise<Answer<P>> {
  machine ??= new Machine();
  return machine.ask(player, question, SKILLS[player][question.level].budget);
}

/** The legal move that the machine has named. If it has named none, any legal move; null if there is none. */
export function answeredMove(board: VariantBoard, answer: Answer<"variant"> | null): VariantMove | null {
  const moves = board.legal();
  const isAnswer = ({ from, shoot, swap, to }: VariantMove) =>
    from === answer?.from && to === answer.to && shoot === answer.shoot && swap === answer.swap;
  return moves.find(isAnswer) ?? moves[0] ?? null;
}

/** How the dark side answers the first move of a mate in 2. */
export async function askDefence(board: VariantBoard): Promise<VariantMove | null> {
  return answeredMove(board, await askBoardAi("variant", { board: board.serialize(), level: "hard" }));
}
