import { expect, test } from "vitest";
import { Fog } from "./fog";

test("the fog of an island covers its sea, lifts around the player, and is stored in five bytes", () => {
  const fog = new Fog({ min: [0, 0, 0], max: [19, 3, 9] });
  expect([fog.width, fog.depth, fog.columns, fog.rows]).toEqual([28, 18, 7, 5]);
  fog.reveal(2, 2, 4);
  const text = fog.save();
  expect(atob(text)).toHaveLength(5);
  const again = new Fog({ min: [0, 0, 0], max: [19, 3, 9] });
  again.load(text);
  for (const [x, z] of [
    [2, 2],
    [18, 8],
    [-99, 2],
  ] as const) {
    expect(again.isSeen({ x, z })).toBe(fog.isSeen({ x, z }));
  }
  expect([fog.isSeen({ x: 2, z: 2 }), fog.isSeen({ x: 18, z: 8 })]).toEqual([true, false]);
  again.load("no base64!");
  expect(again.isSeen({ x: 2, z: 2 })).toBe(false);
});
