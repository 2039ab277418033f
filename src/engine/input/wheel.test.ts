import { expect, test } from "vitest";
import { Wheel } from "./wheel";

/** Turns a wheel by these distances, one every `gap` milliseconds, and gives the sum of what each event is worth. */
function turn(read: "notches" | "step", distances: readonly number[], gap: number, more = {}): number {
  const wheel = new Wheel();
  const worth = distances.map((deltaY, i) =>
    wheel[read]({ deltaMode: 0, deltaX: 0, deltaY, timeStamp: gap * i, ...more } as WheelEvent),
  );
  return worth.reduce((sum, each) => sum + each, 0);
}

test("each notch of a mouse counts, but a touchpad's stroke zooms gently and changes a tool once", () => {
  const stroke = Array.from({ length: 60 }, (_, i) => 1 + 12 * Math.sin((Math.PI * i) / 60));
  expect(turn("notches", [100, 100, -100, 100], 20)).toBe(2);
  expect(turn("step", [3, 3, 3], 20, { deltaMode: 1 })).toBe(3);
  // Some mice send a few pixels for a notch.
  for (const read of ["notches", "step"] as const) expect(turn(read, [-4, -4, -4], 100)).toBe(-3);
  expect(turn("step", stroke, 16)).toBe(1);
  expect(turn("step", [0, ...stroke, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1], 16)).toBe(1);
  // Firefox may tell a stroke in parts of lines.
  expect(turn("step", Array(30).fill(0.2), 16, { deltaMode: 1 })).toBe(1);
  const zoomed = turn("notches", stroke, 16);
  expect(zoomed).toBeGreaterThan(3);
  expect(zoomed).toBeLessThan(8);
  // Fingers that hardly move don't zoom by leaps.
  expect(turn("notches", [1, 1, 1, 1], 200)).toBeLessThan(0.1);
  // Two fingers that spread to twice their distance send some 70 pixels, which zoom to about half the view.
  expect(1.1 ** turn("notches", Array(17).fill(-4.1), 9, { ctrlKey: true })).toBeCloseTo(0.5, 1);
});
