import { Vector3 } from "three";
import { expect, test } from "vitest";
import { CUTAWAY_UNIFORMS } from "../../../world/cutaway";
import { SightLine } from "./sight-line";

/** The wall is three blocks before the hero and one block wide. */
const world = {
  solid3: (x: number, y: number, z: number) => x === 0 && y > 0 && z === 3,
  hazard3: () => false,
  floorBelow: () => 0.5,
};
const hero = new Vector3(0, 0.95, 0);
const { on, radius, toward } = CUTAWAY_UNIFORMS;

test("a wall before the hero becomes transparent, one beside him doesn't, and the next level begins with solid walls", () => {
  const before = [on.value, radius.value, ...toward.value];
  const sight = new SightLine({ world, hero: { dead: 0 }, objects: { boxes: [] } });
  const after = (camera: Vector3) => {
    for (let i = 0; i < 60; i++) sight.update(camera, hero, 1 / 60);
    return on.value;
  };
  expect(after(new Vector3(0, 5, 10))).toBeGreaterThan(0.9);
  expect(after(new Vector3(10, 5, 0))).toBe(0);
  after(new Vector3(0, 5, 10));
  sight.dispose();
  expect([on.value, radius.value, ...toward.value]).toEqual(before);
});
