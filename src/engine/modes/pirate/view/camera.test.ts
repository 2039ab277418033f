// The ship must be visible on the title screen, whose buttons cover the middle of an upright window.
import { Vector3 } from "three";
import { expect, test } from "vitest";
import { testRun } from "../rules/run-for-tests";
import { SHIP_Z } from "../rules/state";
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
