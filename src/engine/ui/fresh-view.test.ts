import { expect, test, vi } from "vitest";
import { noteView } from "../input/quick-presses";
import { holdSecondPresses } from "./fresh-view";

test("a second press at the place of a closed card counts for nothing, even if the other thumb has pressed between", () => {
  const listeners = new Map<string, (event: object) => void>();
  vi.stubGlobal("document", {});
  vi.stubGlobal("window", {
    addEventListener: (type: string, listener: (event: object) => void) => listeners.set(type, listener),
  });
  holdSecondPresses();
  const now = performance.now();
  const counts = (type: string, clientX: number, timeStamp: number) => {
    const stopImmediatePropagation = vi.fn();
    listeners.get(type)!({ clientX, clientY: 0, timeStamp, detail: 1, stopImmediatePropagation });
    return stopImmediatePropagation.mock.calls.length === 0;
  };
  expect(counts("pointerdown", 0, now - 10)).toBe(true);
  noteView();
  expect(counts("pointerdown", 300, now + 100)).toBe(true);
  expect(counts("click", 300, now + 150)).toBe(true);
  expect(counts("pointerdown", 0, now + 200)).toBe(false);
  expect(counts("touchstart", 0, now + 200)).toBe(false);
  expect(counts("pointerdown", 0, now + 900)).toBe(true);
});
