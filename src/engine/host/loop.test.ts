import { expect, test, vi } from "vitest";
import { FrameLoop } from "./loop";

test.each([
  { hertz: 60, under: 30 },
  { hertz: 120, under: 40 },
  { hertz: 30, under: 30 },
])("under a pause menu a screen of $hertz Hz gets fewer frames, and no time is lost", ({ hertz, under }) => {
  let next: FrameRequestCallback = () => {};
  vi.stubGlobal("requestAnimationFrame", (tick: FrameRequestCallback) => (next = tick));
  const clock = { state: "playing", takeFrame: () => true };
  const ui = {
    current: null as string | null,
    setDevice() {},
    turnHint: { covers: () => false },
    touch: { setVisible() {} },
  };
  const input = { poll: vi.fn(), pressed: new Set() };
  const slot = { controller: () => null };
  const loop = new FrameLoop({ clock, ui, input, slot, extension: {}, cutscenes: {} } as never);
  const steps: number[] = [];
  vi.spyOn(loop, "frame").mockImplementation((dt) => void steps.push(dt));
  let now = performance.now() + 1000;
  const second = () => {
    steps.length = 0;
    for (let i = 0; i < hertz; i++) {
      now += 1000 / hertz;
      next(now);
    }
    return [steps.length, Math.round(10 * steps.reduce((sum, dt) => sum + dt, 0)) / 10];
  };
  loop.start();
  second();
  expect(second()).toEqual([hertz, 1]);
  clock.state = "paused";
  expect(second(), "a ride on the large map").toEqual([hertz, 1]);
  ui.current = "pause";
  expect(second()).toEqual([under, 1]);
  expect(input.poll, "no press of a gamepad is missed").toHaveBeenCalledTimes(4 * hertz);
});

test("a press that leads to an error doesn't lead there again in the next frame", () => {
  const input = { endFrame: vi.fn() };
  const update = () => {
    throw new Error("broken menu");
  };
  const loop = new FrameLoop({ input, menuInput: { update } } as never);
  expect(() => loop.frame(0.02)).toThrow("broken menu");
  expect(input.endFrame).toHaveBeenCalledOnce();
});
