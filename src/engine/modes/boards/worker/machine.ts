// The page's side of the machine players. Each machine has a worker; without one, or when it fails, the page itself
// thinks.
import type { BoardAiReply, BoardAiRequest } from "./machine-worker";
import MachineWorker from "./machine-worker?worker&inline";
import { type Answer, type BoardAiQuery, boardAiMove, type Player } from "./players";

/** Milliseconds before the page itself begins to think, so that it can first draw the last move. */
const IN_PAGE_DELAY = 30;
/** A worker that has been silent for this many times its budget has failed. */
const PATIENCE = 3;

interface Waiting {
  readonly asked: BoardAiRequest;
  readonly settle: (answer: never) => void;
  timer: ReturnType<typeof setTimeout> | undefined;
  readonly budget: number;
}

export class Machine {
  private worker: Worker | null;
  private questions = 0;
  /** The questions without an answer, by number. The worker answers them in this order. */
  private readonly waiting = new Map<number, Waiting>();

  constructor(start: () => Worker = () => new MachineWorker()) {
    this.worker = this.started(start);
  }

  /** `budget` is how long that player thinks at most, in milliseconds. */
  ask<P extends Player>(player: P, question: BoardAiQuery<P>, budget: number): Promise<Answer<P>> {
    return new Promise((settle) => {
      const asked: BoardAiRequest = { id: ++this.questions, player, question };
      const waiting: Waiting = { asked, settle, timer: undefined, budget };
      this.waiting.set(asked.id, waiting);
      if (this.worker) {
        this.worker.postMessage(asked);
        if (this.waiting.size === 1) this.watch();
      } else {
        this.answerHere(waiting);
      }
    });
  }

  /** Ends the worker. Questions that are still open never get an answer. */
  dispose(): void {
    for (const { timer } of this.waiting.values()) clearTimeout(timer);
    this.waiting.clear();
    this.worker?.terminate();
    this.worker = null;
  }

  private started(start: () => Worker): Worker | null {
    try {
      const worker = start();
      worker.addEventListener("message", ({ data }: MessageEvent<BoardAiReply>) => this.take(data));
      worker.addEventListener("error", () => this.fail());
      worker.addEventListener("messageerror", () => this.fail());
      return worker;
    } catch (error) {
      console.warn("[boards] sem worker: a página pensa sozinha", error);
      return null;
    }
  }

  private take({ id, answer }: BoardAiReply): void {
    const waiting = this.waiting.get(id);
    if (!waiting) return;
    clearTimeout(waiting.timer);
    this.waiting.delete(id);
    waiting.settle(answer as never);
    this.watch();
  }

  /** Starts the time limit for the oldest question, since the worker thinks about one at a time. */
  private watch(patience = PATIENCE): void {
    const [oldest] = this.waiting.values();
    if (!oldest) return;
    if (patience === 0) this.fail();
    // In steps: a phone that slept meanwhile has then used up one of them, and its worker may still answer.
    else oldest.timer = setTimeout(() => this.watch(patience - 1), oldest.budget);
  }

  /** Gives up the worker. From now on the page itself thinks. */
  private fail(): void {
    if (!this.worker) return;
    console.warn("[boards] o worker da máquina falhou: a página pensa sozinha");
    this.worker.terminate();
    this.worker = null;
    for (const waiting of this.waiting.values()) {
      clearTimeout(waiting.timer);
      this.answerHere(waiting);
    }
  }

  private answerHere(waiting: Waiting): void {
    const { id, player, question } = waiting.asked;
    waiting.timer = setTimeout(() => this.take({ id, answer: boardAiMove(player, question) }), IN_PAGE_DELAY);
  }
}
