// The worker in which a machine player thinks. It answers the questions in their order.
import { answer, type Player, type Question } from "./players";

export interface Asked {
  readonly id: number;
  readonly player: Player;
  readonly question: Question<Player>;
}

export interface Answered {
  readonly id: number;
  readonly answer: unknown;
}

self.addEventListener("message", ({ data }: MessageEvent<Asked>) => {
  const { id, player, question } = data;
  self.postMessage({ id, answer: answer(player, question) } satisfies Answered);
});
