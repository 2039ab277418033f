// Spreads work over several processes. They are started with the same options as this one, so they can read
// TypeScript, too.
import { type ChildProcess, fork } from "node:child_process";
import { availableParallelism } from "node:os";
import { fileURLToPath } from "node:url";

// biome-ignore lint/suspicious/noExplicitAny: whatever the tasks take
type Tasks = Readonly<Record<string, (...args: any[]) => unknown>>;

interface Order {
  readonly task: string;
  readonly args: readonly unknown[];
}

export class Workers<T extends Tasks> {
  private readonly all: ChildProcess[];
  private readonly free: ChildProcess[];
  private readonly waiting: (() => void)[] = [];

  /** `file` is the worker's file, which calls `serve` with its tasks. */
  constructor(file: URL, size = availableParallelism()) {
    this.all = Array.from({ length: size }, () => fork(fileURLToPath(file), { serialization: "advanced" }));
    this.free = [...this.all];
  }

  async ask<K extends keyof T & string>(task: K, ...args: Parameters<T[K]>): Promise<ReturnType<T[K]>> {
    if (this.free.length === 0) await new Promise<void>((resolve) => this.waiting.push(resolve));
    const worker = this.free.pop()!;
    const answer = await new Promise<unknown>((resolve, reject) => {
      const fail = () => reject(new Error("A worker ended early."));
      worker.once("exit", fail);
      worker.once("message", (message) => {
        worker.off("exit", fail);
        resolve(message);
      });
      worker.send({ task, args } satisfies Order);
    });
    this.free.push(worker);
    this.waiting.shift()?.();
    return answer as ReturnType<T[K]>;
  }

  dismiss(): void {
    for (const worker of this.all) worker.kill();
  }
}

/** Call this in the worker. It runs the tasks that it is sent, and sends their results back. */
export function serve(tasks: Tasks): void {
  process.on("message", ({ task, args }: Order) => process.send?.(tasks[task](...args)));
}
