import { expect, test, vi } from "vitest";
import { toucher } from "../touch-for-tests";
import { BoardGestures } from "./board-gestures";

vi.stubGlobal("window", {});

/** A board under fingers. `touch` tells of one of them, and `done` lists what the board was asked to do. */
function touchBoard() {
  const done: string[] = [];
  const listeners = new Map<string, (event: Event) => void>();
  const dom = { getBoundingClientRect: () => ({ left: 0, top: 0, width: 400, height: 800 }) };
  const on = (_: unknown, type: string, fn: (event: never) => void) =>
    void listeners.set(type, fn as (event: Event) => void);
  const pointer = new BoardGestures(dom as HTMLElement, on, {
    presses: () => true,
    zooms: () => true,
    turn: () => done.push("turn"),
    zoom: () => done.push("zoom"),
    click: () => done.push(`click ${200 * (1 + pointer.mouse.x)}`),
    used() {},
  });
  return { done, touch: toucher(listeners) };
}

test("a finger presses squares while the hand that holds the phone touches the board", () => {
  const { done, touch } = touchBoard();
  touch("down", 1, 4, 0);
  touch("down", 2, 200, 2000);
  touch("move", 2, 210, 2050);
  touch("up", 2, 210, 2100);
  touch("down", 2, 300, 2300);
  touch("up", 1, 4, 2350);
  touch("up", 2, 300, 2400);
  expect(done).toEqual(["click 210", "click 300"]);
});

test("a hand that comes right before the first press or slides keeps no later press from the board", () => {
  const { done, touch } = touchBoard();
  touch("down", 1, 4, 0);
  touch("down", 2, 200, 300);
  touch("up", 2, 200, 400);
  touch("down", 2, 200, 1300);
  touch("up", 2, 200, 1400);
  expect(done).toEqual(["click 200"]);
  touch("up", 1, 4, 1500);

  touch("down", 1, 4, 2000);
  touch("move", 1, 30, 2100);
  touch("move", 1, 32, 3050);
  touch("down", 2, 300, 3200);
  touch("up", 2, 300, 3300);
  expect(done).toEqual(["click 200", "turn", "turn", "click 300"]);
});

test("two fingers that come together zoom at once, and click nothing, not even when they lie still", () => {
  const { done, touch } = touchBoard();
  touch("down", 1, 100, 0);
  touch("down", 2, 200, 20);
  touch("up", 1, 100, 150);
  touch("up", 2, 200, 160);
  expect(done).toEqual([]);

  touch("down", 1, 100, 300);
  touch("down", 2, 200, 320);
  touch("move", 2, 205, 400);
  touch("up", 2, 205, 450);
  touch("up", 1, 100, 460);
  expect(done).toEqual(["zoom"]);
});

test("a thumb may lie still while the other finger zooms again and again", () => {
  const { done, touch } = touchBoard();
  touch("down", 1, 100, 0);
  for (const time of [20, 800, 1600]) {
    touch("down", 2, 200, time);
    touch("move", 2, 260, time + 400);
    touch("up", 2, 260, time + 420);
  }
  expect(done).toEqual(["zoom", "zoom", "zoom"]);
});
