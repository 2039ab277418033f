import { Vector3 } from "three";
import { expect, test } from "vitest";
import { PLAT3D_PHYSICS } from "../rules/physics";
import { makeRun } from "../rules/run";
import { ChaseCamera } from "./chase-camera";

const LENS = { camDistance: 9, camElevation: 30, camFov: 40, camYaw: 0 };

function cameraOver(floor: number | null) {
  const world = { solid3: () => false, hazard3: () => false, floorBelow: () => floor };
  const settings = { hearts: 3, lives: 3, timeLimit: 0 };
  const run = makeRun(world, { start: { pos: [0, 1, 0] }, entities: [] }, settings, { lives: 3, coins: 0 });
  return { camera: new ChaseCamera(run, LENS), hero: run.hero };
}

/** How far the camera moves down with a hero who falls twelve blocks. */
function sinks(floor: number | null): number {
  const { camera, hero } = cameraOver(floor);
  const before = camera.cam3d.position.y;
  for (let i = 0; i < 60; i++) {
    hero.pos[1] -= 0.2;
    camera.placeCamera(new Vector3().fromArray(hero.pos), 1 / 60, true);
  }
  return before - camera.cam3d.position.y;
}

test("the camera follows a fall that ends on something, and not one out of the level", () => {
  expect(sinks(-20)).toBeGreaterThan(4);
  expect(sinks(null)).toBeLessThan(0.5);
});

test("a hero whom a spring throws up stays in the picture", () => {
  const { camera, hero } = cameraOver(0);
  const head = new Vector3();
  let highest = 0;
  hero.boost = true;
  for (let speed = PLAT3D_PHYSICS.spring; speed > 0; speed -= PLAT3D_PHYSICS.gUp / 60) {
    hero.pos[1] += speed / 60;
    camera.placeCamera(head.fromArray(hero.pos), 1 / 60, true);
    camera.cam3d.updateMatrixWorld();
    head.y += 0.6;
    highest = Math.max(highest, head.project(camera.cam3d).y);
  }
  expect(highest).toBeLessThan(1);
});
