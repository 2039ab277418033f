import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { ChessBoard } from "../rules/chess";
import { Machine } from "./machine";
import type { BoardAiRequest } from "./machine-worker";

vi.mock("./machine-worker?worker&inline", () => ({ default: class {} }));

/** A worker that answers when the test wants it to. */
class FakeWorker extends EventTarget {
  readonly asked: BoardAiRequest[] = [];
  ended = false;
  postMessage(question: BoardAiRequest): void {
    this.asked.push(question);
  }
  terminate(): void {
    this.ended = true;
  }
}

const question = { board: ChessBoard.initial().serialize(), level: "easy" } as const;

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(console, "warn").mockImplementation(() => {});
});
afterEach(() => vi.useRealTimers());

function machineWith(worker: FakeWorker) {
  const machine = new Machine(() => worker as unknown as Worker);
  const answers: unknown[] = [];
  const ask = () => void machine.ask("chess", question, 400).then((answer) => answers.push(answer));
  return { machine, answers, ask };
}

test.each(["an error", "silence"])("after %s the page answers, then and later", async (fault) => {
  const worker = new FakeWorker();
  const { answers, ask } = machineWith(worker);
  ask();
  ask();
  if (fault === "an error") worker.dispatchEvent(new Event("error"));
  else await vi.advanceTimersByTimeAsync(1200);
  await vi.advanceTimersByTimeAsync(30);
  expect([answers.length, worker.ended]).toEqual([2, true]);
  ask();
  await vi.advanceTimersByTimeAsync(30);
  expect([answers.length, worker.asked.length]).toEqual([3, 2]);
});

test("a second question has its whole time, counted from the first one's answer", async () => {
  const worker = new FakeWorker();
  const { answers, ask } = machineWith(worker);
  ask();
  ask();
  await vi.advanceTimersByTimeAsync(1000);
  worker.dispatchEvent(new MessageEvent("message", { data: { id: 1, answer: null } }));
  await vi.advanceTimersByTimeAsync(1000);
  expect([answers, worker.ended]).toEqual([[null], false]);
});

test("the page answers if no worker can start, and nobody answers after the end", async () => {
  const machine = new Machine(() => {
    throw new Error("forbidden");
  });
  const answered = vi.fn();
  void machine.ask("chess", question, 400).then(answered);
  await vi.advanceTimersByTimeAsync(30);
  expect(answered).toHaveBeenCalledWith(expect.objectContaining({ from: expect.any(Number) }));
  void machine.ask("chess", question, 400).then(answered);
  machine.dispose();
  await vi.advanceTimersByTimeAsync(5000);
  expect(answered).toHaveBeenCalledTimes(1);
});
