// Spreads runs over child processes. They start as this process did, so they read TypeScript as well.
import { type ChildProcess, fork } from "node:child_process";
import { fileURLToPath } from "node:url";
import type { CareerRun, playCareer, playOnce, RunReport } from "./play";
import type { Order } from "./worker";

export class Crew {
  private readonly all: ChildProcess[];
  private readonly free: ChildProcess[];
  private readonly waiting: (() => void)[] = [];

  constructor(size: number) {
    const file = fileURLToPath(new URL("./worker.ts", import.meta.url));
    this.all = Array.from({ length: size }, () => fork(file, { serialization: "advanced" }));
    this.free = [...this.all];
  }

  async run(...args: Parameters<typeof playOnce>): Promise<RunReport> {
    return (await this.send({ task: "run", args })) as RunReport;
  }

  async career(...args: Parameters<typeof playCareer>): Promise<CareerRun[]> {
    return (await this.send({ task: "career", args })) as CareerRun[];
  }

  dismiss(): void {
    for (const worker of this.all) worker.kill();
  }

  private async send(order: Order): Promise<unknown> {
    if (this.free.length === 0) await new Promise<void>((resolve) => this.waiting.push(resolve));
    const worker = this.free.pop()!;
    const answer = await new Promise<unknown>((resolve, reject) => {
      const fail = () => reject(new Error("A worker ended early."));
      worker.once("exit", fail);
      worker.once("message", (message) => {
        worker.off("exit", fail);
        resolve(message);
      });
      worker.send(order);
    });
    this.free.push(worker);
    this.waiting.shift()?.();
    return answer;
  }
}
