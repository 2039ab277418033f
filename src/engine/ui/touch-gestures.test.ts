import { expect, test } from "vitest";
import { StickReader, swipeTurn, withinReach } from "./touch-gestures";

function reader() {
  const sent: string[] = [];
  const stick = new StickReader((action, down) => sent.push(`${down ? "+" : "-"}${action}`));
  return { stick, take: () => sent.splice(0) };
}

test("the side view's stick walks left and right beyond its dead zone", () => {
  const { stick, take } = reader();
  stick.read(13, 40, false);
  expect(take()).toEqual([]);
  stick.read(14, 0, false);
  expect(take()).toEqual(["+right"]);
  stick.read(-20, 0, false);
  expect(take()).toEqual(["-right", "+left"]);
  stick.release();
  expect(take()).toEqual(["-left"]);
});

test("the four-way stick walks diagonally, and dashes at its rim", () => {
  const { stick, take } = reader();
  stick.read(30, 20, true);
  expect(take()).toEqual(["+right", "+back"]);
  stick.read(40, 10, true);
  expect(take()).toEqual(["-back"]);
  stick.read(0, -60, true);
  expect(take()).toEqual(["-right", "+forward", "+dash"]);
  stick.read(0, -50, true);
  expect(take()).toEqual(["-dash"]);
});

test("the knob never leaves its rim", () => {
  expect([20, 56, 500].map((length) => length * withinReach(length, 56))).toEqual([20, 56, 56]);
});

test("only a quick flat swipe turns the world", () => {
  expect(swipeTurn(-70, 30, 300)).toBe("rotateLeft");
  expect(swipeTurn(70, -30, 300)).toBe("rotateRight");
  expect(swipeTurn(70, 60, 300)).toBeNull();
  expect(swipeTurn(60, 0, 700)).toBeNull();
  expect(swipeTurn(59, 0, 100)).toBeNull();
});
