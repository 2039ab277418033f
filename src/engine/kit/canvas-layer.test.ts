import { expect, test, vi } from "vitest";
import { CanvasLayer } from "./canvas-layer";
import { toucher } from "./touch-for-tests";

vi.mock("./cards/card-layer", () => ({ CardLayer: class {} }));

/** A phone that is 400 pixels wide. `touch` tells of one finger, and `done` lists what the game heard of it. */
function touchLayer() {
  const done: string[] = [];
  const listeners = new Map<string, (event: Event) => void>();
  const element = {
    append() {},
    addEventListener: (type: string, act: (event: Event) => void) => listeners.set(type, act),
    getContext: () => null,
    parentElement: { clientWidth: 400, clientHeight: 800 },
  };
  vi.stubGlobal("document", { createElement: () => element });
  vi.stubGlobal("window", { addEventListener() {} });
  vi.stubGlobal("getComputedStyle", () => ({}));
  const pointer = {
    down: (x: number) => done.push(`down ${x}`),
    move: (x: number) => done.push(`move ${x}`),
    up: (x: number) => done.push(`up ${x}`),
    cancel: () => done.push("cancel"),
  };
  new CanvasLayer(element as unknown as HTMLElement, "", 1, pointer, () => {}).fit();
  return { done, touch: toucher(listeners) };
}

test("a finger plays while the hand that holds the phone touches a side, and a drag from there goes on", () => {
  const { done, touch } = touchLayer();
  touch("down", 1, 4, 0);
  touch("down", 2, 200, 100);
  touch("up", 2, 200, 200);
  touch("move", 1, 6, 300);
  touch("up", 1, 6, 400);
  expect(done.splice(0)).toEqual(["down 4", "cancel", "down 200", "up 200"]);

  touch("down", 1, 30, 1000);
  touch("move", 1, 60, 1100);
  touch("down", 2, 200, 3000);
  touch("up", 1, 90, 3100);
  touch("up", 2, 200, 3200);
  expect(done.splice(0)).toEqual(["down 30", "move 60", "up 90"]);
});

test("of two fingers at the sides the first one plays, unless it has stayed there for long", () => {
  const { done, touch } = touchLayer();
  touch("down", 1, 30, 0);
  touch("down", 2, 396, 100);
  touch("up", 1, 30, 200);
  touch("up", 2, 396, 300);
  expect(done.splice(0)).toEqual(["down 30", "up 30"]);

  touch("down", 1, 4, 1000);
  touch("down", 2, 380, 2500);
  touch("up", 2, 380, 2600);
  expect(done).toEqual(["down 4", "cancel", "down 380", "up 380"]);
});
