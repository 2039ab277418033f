import { beforeEach, expect, test, vi } from "vitest";
import { LevelChange } from "./level-change";

let curtain: boolean[];
let change: LevelChange;

beforeEach(() => {
  vi.useFakeTimers();
  curtain = [];
  change = new LevelChange({ adPause: false }, (closed) => curtain.push(closed));
});

test("a second request while one runs is dropped", async () => {
  const loads: string[] = [];
  const first = change.run(() => loads.push("first"));
  expect(await change.run(() => loads.push("second"))).toBe(false);
  expect(loads).toEqual([]);
  await vi.runAllTimersAsync();
  expect(await first).toBe(true);
  expect(loads).toEqual(["first"]);
  expect(curtain).toEqual([true, false]);
});

test("the change waits for the ad and for the fade", async () => {
  let endAd = () => {};
  const ad = new Promise<void>((done) => {
    endAd = done;
  });
  const load = vi.fn(() => expect(change.busy).toBe(true));
  void change.run(load, { during: () => ad });
  await vi.runAllTimersAsync();
  expect(load).not.toHaveBeenCalled();
  endAd();
  await vi.runAllTimersAsync();
  expect(load).toHaveBeenCalledOnce();
  expect(change.busy).toBe(false);
});

test("after a level that fails to load, the picture is visible and another change is possible", async () => {
  const failed = change.run(() => {
    throw new Error("broken level");
  });
  const report = expect(failed).rejects.toThrow("broken level");
  await vi.runAllTimersAsync();
  await report;
  expect(change.busy).toBe(false);
  expect(curtain).toEqual([true, false]);
});

test("a mode that fails while the player leaves it doesn't keep him from leaving", async () => {
  const leave = vi.fn().mockImplementationOnce(() => {
    throw new Error("broken mode");
  });
  change = new LevelChange({ adPause: false }, (closed) => curtain.push(closed), leave);
  await expect(change.run(() => {})).rejects.toThrow("broken mode");
  expect(curtain.at(-1)).toBe(false);
  const again = change.run(() => {});
  await vi.runAllTimersAsync();
  expect(await again).toBe(true);
});
