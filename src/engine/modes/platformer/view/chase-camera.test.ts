import { Vector3 } from "three";
import { expect, test } from "vitest";
import { makeRun } from "../rules/run";
import { ChaseCamera } from "./chase-camera";

const LENS = { camDistance: 9, camElevation: 30, camFov: 40, camYaw: 0 };

/** How far the camera goes down with a hero who falls twelve blocks. */
function sinks(floor: number | null): number {
  const world = { solid3: () => false, hazard3: () => false, floorBelow: () => floor };
  const settings = { hearts: 3, lives: 3, timeLimit: 0 };
  const run = makeRun(world, { start: { pos: [0, 1, 0] }, entities: [] }, settings, { lives: 3, coins: 0 });
  const camera = new ChaseCamera(run, LENS);
  const before = camera.cam3d.position.y;
  for (let i = 0; i < 60; i++) {
    run.hero.pos[1] -= 0.2;
    camera.placeCamera(new Vector3().fromArray(run.hero.pos), 1 / 60, true);
  }
  return before - camera.cam3d.position.y;
}

test("the camera goes down with a fall that ends on something, not with one out of the level", () => {
  expect(sinks(-20)).toBeGreaterThan(4);
  expect(sinks(null)).toBeLessThan(0.5);
});
