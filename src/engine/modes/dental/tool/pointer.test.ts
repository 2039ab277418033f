import { expect, test, vi } from "vitest";
import { Pointer } from "./pointer";

test("a finger takes the tool from the hand that holds the phone, but not from a finger on the teeth", () => {
  vi.stubGlobal("window", new EventTarget());
  const box = { left: 0, top: 0, width: 400, height: 800 };
  const canvas = Object.assign(new EventTarget(), { clientWidth: 400, getBoundingClientRect: () => box });
  const pointer = new Pointer(canvas as unknown as HTMLCanvasElement, () => {});
  const placeAfter = (pointerId: number, clientX: number) => {
    const about = { pointerId, clientX, clientY: 400, button: 0, isPrimary: pointerId === 1 };
    canvas.dispatchEvent(Object.assign(new Event("pointerdown"), about));
    return Math.round(200 * (1 + pointer.at.x));
  };
  expect([placeAfter(1, 4), placeAfter(2, 200), placeAfter(3, 300)]).toEqual([4, 200, 200]);
  expect(pointer.down).toBe(true);
  // The system takes the touch away, for a call or a gesture of its own.
  window.dispatchEvent(Object.assign(new Event("pointercancel"), { pointerId: 2 }));
  expect(pointer.down).toBe(false);
});
