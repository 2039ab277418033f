import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { loadBibleText } from "./scripture";

/** The script elements that the reader has added to the page. */
let scripts: { onload?: () => void; onerror?: () => void; remove(): void }[];

beforeEach(() => {
  vi.useFakeTimers();
  scripts = [];
  vi.stubGlobal("document", {
    createElement: () => ({ remove: () => {} }),
    head: { append: (script: (typeof scripts)[number]) => scripts.push(script) },
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test("a text that doesn't arrive is given up after a while, and can be requested again", async () => {
  const first = expect(loadBibleText("pt")).rejects.toThrow("no data");
  await vi.advanceTimersByTimeAsync(60_000);
  await first;
  const second = expect(loadBibleText("pt")).rejects.toThrow("no data");
  expect(scripts).toHaveLength(2);
  scripts[1].onerror?.();
  await second;
});
