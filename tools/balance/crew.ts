// Spreads work over child processes. They start as this process did, so they read TypeScript as well.
import { type ChildProcess, fork } from "node:child_process";
import { availableParallelism } from "node:os";
import { fileURLToPath } from "node:url";

// biome-ignore lint/suspicious/noExplicitAny: whatever the tasks take
type Tasks = Readonly<Record<string, (...args: any[]) => unknown>>;

interface Order {
  readonly task: string;
  readonly args: readonly unknown[];
}

export class Crew<T extends Tasks> {
  private readonly all: ChildProcess[];
  private readonly free: ChildProcess[];
  private readonly waiting: (() => void)[] = [];

  /** `file` calls `serve` with the tasks. */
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

/** In the child process: answers each order with what its task gives. */
export function serve(tasks: Tasks): void {
  process.on("message", ({ task, args }: Order) => process.send?.(tasks[task](...args)));
}
