// A child process that plays what it is sent.
import { playCareer, playOnce } from "./play";

export type Order =
  | { task: "run"; args: Parameters<typeof playOnce> }
  | { task: "career"; args: Parameters<typeof playCareer> };

process.on("message", (order: Order) => {
  process.send?.(order.task === "run" ? playOnce(...order.args) : playCareer(...order.args));
});
