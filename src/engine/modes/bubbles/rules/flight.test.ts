import { expect, test } from "vitest";
import { BubbleBoard } from "./board";
import { angleTo, BUBBLE_MAX_AIM, BubbleFlight, muzzle } from "./flight";
import { genLevel } from "./levels";

test("a shot flies exactly as predicted at any frame rate, and reports each bounce once", () => {
  const board = new BubbleBoard(genLevel(1));
  const { x, y } = muzzle(BUBBLE_MAX_AIM);
  const way = board.trace(x, y, BUBBLE_MAX_AIM);
  expect(way.length).toBeGreaterThan(3);
  for (const pace of [0.7, 5, 1000]) {
    const flight = new BubbleFlight(way, { t: "bomb" });
    const bounces: unknown[] = [];
    while (!flight.fly(pace, (wall) => bounces.push(wall)));
    expect(bounces).toEqual(way.slice(1, -1));
    expect([flight.x, flight.y]).toEqual([way.at(-1)!.x, way.at(-1)!.y]);
  }
});

test.each([
  { x: 81, y: 100, angle: 0 },
  { x: 0, y: 210, angle: -BUBBLE_MAX_AIM },
  { x: 150, y: 213, angle: null },
])("a pointer at $x, $y turns the cannon to $angle", ({ angle, ...point }) => {
  expect(angleTo(point)).toBe(angle);
});
