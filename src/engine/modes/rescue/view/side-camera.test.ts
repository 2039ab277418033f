import { Vector3 } from "three";
import { afterEach, expect, test, vi } from "vitest";
import { testLevel } from "../rules/level-for-tests";
import { SideCamera } from "./side-camera";

/** The upper edge of the thumb buttons, in pixels above the window's lower edge. */
const BUTTONS = 80;

afterEach(() => vi.unstubAllGlobals());

test.each([
  [932, 430],
  [844, 390],
  [740, 360],
  [667, 375],
])(
  "in a window of %i by %i, the hero sees the shelf above him, and thumbs hide nobody on his floor or the next one below",
  (width, height) => {
    vi.stubGlobal("innerWidth", width);
    vi.stubGlobal("innerHeight", height);
    const level = ["H", ...Array(3).fill("===\n.\n."), "###"].join("\n");
    const state = testLevel(level);
    const { grid, hero } = state;
    const camera = new SideCamera(state, 14, grid.lo, grid.lo + 1, { fov: 10, elevation: 0 });
    camera.covered = { left: 0, right: 0, bottom: BUTTONS / height };
    const heightOf = (y: number) => ((new Vector3(0, y, 0).project(camera.cam3d).y + 1) / 2) * height;
    for (const floor of [9.5, 6.5, 3.5, 0.5]) {
      Object.assign(hero, { grounded: true, seenY: floor, y: floor });
      for (let i = 0; i < 100; i++) camera.update(0.1);
      camera.cam3d.updateMatrixWorld();
      expect(heightOf(Math.max(0.5, floor - 3))).toBeGreaterThan(BUTTONS);
      // The underside of the next shelf above the hero is in sight, so that he doesn't jump blindly.
      expect(heightOf(floor + 2.6)).toBeLessThan(height);
    }
    // From the ground, the second shelf is out of sight. There is no room for what stands on it.
    expect(heightOf(6)).toBeGreaterThan(height);
  },
);
