import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Trail } from "./trail";

const MOST_ENTRIES = 50;

/** A browser's history. It forgets the oldest entries, and ignores a step past the first one it knows. */
class ShortHistory {
  private entries: unknown[] = [null];
  private at = 0;

  get state(): unknown {
    return this.entries[this.at];
  }

  pushState(state: unknown): void {
    this.entries = [...this.entries.slice(0, this.at + 1), state].slice(-MOST_ENTRIES);
    this.at = this.entries.length - 1;
  }

  replaceState(state: unknown): void {
    this.entries[this.at] = state;
  }

  go(steps: number): void {
    if (this.at + steps < 0) return;
    this.at += steps;
    window.dispatchEvent(Object.assign(new Event("popstate"), { state: this.state }));
  }
}

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal("window", new EventTarget());
  vi.stubGlobal("history", new ShortHistory());
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test("the tabs work after any number of chapters", () => {
  const show = vi.fn();
  const trail = new Trail(show, () => 0, new AbortController().signal);
  trail.goTab("read");
  for (let c = 1; c <= 100; c++) trail.open({ kind: "chapter", b: 0, c });
  expect(trail.view).toEqual({ kind: "chapter", b: 0, c: 100 });
  trail.goTab("saved");
  expect(show).toHaveBeenLastCalledWith({ tab: "saved", sub: [], sheet: null }, 0);
});
