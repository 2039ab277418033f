// The ship must be visible on the title screen, whose buttons cover the middle of an upright window.
import { Vector3 } from "three";
import { expect, test } from "vitest";
import { TAU } from "../../../core/maths";
import { pass, quietRun, testRun } from "../rules/run-for-tests";
import { SHIP_Z } from "../rules/state";
import { addIsland, ringPoint } from "../rules/things";
import { SeaCamera } from "./camera";

test.each([360 / 640, 390 / 844])(
  "in a window of %f the ship lies beside the title, and in the middle during a run",
  (aspect) => {
    const camera = new SeaCamera(testRun("survivor"));
    camera.cam3d.aspect = aspect;
    /** Where the ship is once the camera has come to rest, in parts of the window's width. */
    const shipAt = (onTitle: boolean) => {
      for (let i = 0; i < 200; i++) camera.update(0.05, 0, onTitle);
      return (new Vector3(0, 0, SHIP_Z).project(camera.cam3d).x + 1) / 2;
    };
    expect(shipAt(true)).toBeCloseTo(0.89, 2);
    expect(shipAt(false)).toBeCloseTo(0.5, 2);
  },
);

test("when the phone is turned, the camera is in its new place at once", () => {
  const turned = new SeaCamera(testRun("survivor"));
  turned.cam3d.aspect = 390 / 844;
  turned.update(0.05, 0, true);
  const fresh = new SeaCamera(testRun("survivor"));
  for (const camera of [turned, fresh]) {
    camera.cam3d.aspect = 844 / 390;
    camera.update(0.05, 0, true);
  }
  expect(turned.cam3d.matrixWorld).toEqual(fresh.cam3d.matrixWorld);
  expect(turned.cam3d.projectionMatrix).toEqual(fresh.cam3d.projectionMatrix);
});

test.each([360 / 740, 16 / 9, 844 / 390])(
  "in a window of %f balls from behind the ship are seen in time, and boats don't appear out of nothing",
  (aspect) => {
    const run = testRun("survivor");
    const camera = new SeaCamera(run);
    camera.cam3d.aspect = aspect;
    camera.update(0.05, 0, false);
    const inPicture = (x: number, z: number) => {
      const place = new Vector3(x, 0, z).project(camera.cam3d);
      return Math.abs(place.x) < 1 && Math.abs(place.y) < 1;
    };
    expect(inPicture(0, SHIP_Z + 9)).toBe(true);
    // Beside the bow, the nearest place where boats appear.
    const { x, z } = ringPoint(run, 2, 1.45 - TAU / 4);
    expect(inPicture(x, z)).toBe(false);
  },
);

test("an island that the ship leaves behind stays until it is out of the picture, also in a phone's wide window", () => {
  const run = quietRun("survivor");
  for (let z = 0; z >= -30; z -= 5) addIsland(run, -20, z);
  const islands = [...run.things];
  const camera = new SeaCamera(run);
  camera.cam3d.aspect = 844 / 390;
  camera.update(0.05, 0, false);
  run.input.mv.x = 1;
  pass(run, 10);
  for (const { dead, size, x, z } of islands) {
    expect(dead).toBe(true);
    expect(new Vector3(x + size, 0, z).project(camera.cam3d).x).toBeLessThan(-1);
  }
});
