import { expect, test } from "vitest";
import { overlayZoom } from "./overlay-zoom";

test("the overlay fits phones, phones on their side, tablets and desktops", () => {
  const cases: [width: number, height: number, touch: boolean, z: number, compact: boolean][] = [
    [360, 640, true, 0.5625, false],
    [640, 900, true, 1, false],
    [844, 390, true, 0.65, true],
    [500, 200, false, 0.5, true],
    [1280, 860, false, 1, false],
    [3840, 2160, false, 2.4, false],
    [900, 700, true, 1, false],
    [900, 700, false, 0.703125, false],
  ];
  for (const [width, height, touch, z, compact] of cases) {
    expect(overlayZoom(width, height, touch), `${width} x ${height}`).toEqual({ z, compact });
  }
});
