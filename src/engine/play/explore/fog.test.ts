import { afterEach, expect, test, vi } from "vitest";
import { World } from "../../world/world";
import { levelOf } from "../../world/world-for-tests";
import { Fog } from "./fog";
import { drawLand } from "./land-picture";

afterEach(() => vi.unstubAllGlobals());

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

test("a bridge is on the map only while it can be seen", () => {
  const fillRect = vi.fn();
  vi.stubGlobal("document", { createElement: () => ({ getContext: () => ({ fillRect }) }) });
  const world = new World(levelOf([{ at: [0, 0, 0], type: "wood", group: "bridge", hidden: true }]));
  drawLand(world, new Fog(world.bounds));
  expect(fillRect).not.toHaveBeenCalled();
  world.setGroupHidden("bridge", false);
  drawLand(world, new Fog(world.bounds));
  expect(fillRect).toHaveBeenCalled();
});
