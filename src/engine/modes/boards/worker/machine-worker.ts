// The worker in which a machine player thinks. It answers the questions in their order.
import { type BoardAiQuery, boardAiMove, type Player } from "./players";

export interface BoardAiRequest {
  readonly id: number;
  readonly player: Player;
  readonly question: BoardAiQuery<Player>;
}

export interface BoardAiReply {
  readonly id: number;
  readonly answer: unknown;
}

self.addEventListener("message", ({ data }: MessageEvent<BoardAiRequest>) => {
  const { id, player, question } = data;
  self.postMessage({ id, answer: boardAiMove(player, question) } satisfies BoardAiReply);
});
