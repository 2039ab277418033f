import { expect, test } from "vitest";
import { SPORTS_BACK_YAW, SPORTS_SIDE_YAW, wayFromThumbs } from "./court-fit";

const PHONE = { clientWidth: 667, clientHeight: 375 };
const ROOM = { stick: { aside: 140, up: 140 }, buttons: { aside: 116, up: 196 } };

/** Gives the spot on the ground that is this far to the right of the window's middle, and this far above it. */
function spotAt(right: number, above: number, yaw: number, pitch: number) {
  const ahead = above / Math.sin(pitch);
  return {
    x: right * Math.cos(yaw) - ahead * Math.sin(yaw),
    z: -right * Math.sin(yaw) - ahead * Math.cos(yaw),
  };
}

test.each([SPORTS_SIDE_YAW, SPORTS_BACK_YAW])(
  "the camera makes way only for an athlete under a thumb (%f)",
  (yawWant) => {
    const camera = { yawWant, pitchWant: 0.6, viewH: 10 };
    const way = (right: number, above: number) =>
      wayFromThumbs(spotAt(right, above, yawWant, camera.pitchWant), 0, camera, PHONE, ROOM);
    expect(way(0, -4)).toBe(0);
    expect(way(-7, 3)).toBe(0);
    expect(way(7, 3)).toBe(0);
    expect(way(-7, -3)).toBeLessThan(-1);
    expect(way(7, -3)).toBeGreaterThan(1);
    // Once the camera has moved, the athlete is free.
    expect(way(-7 - way(-7, -3), -3)).toBeCloseTo(0);
    expect(way(7 - way(7, -3), -3)).toBeCloseTo(0);
  },
);
