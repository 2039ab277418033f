import { expect, test } from "vitest";
import { pixelScaleFor } from "./pixel-grid";
import { lensValues } from "./post-processor";
import { whiteBalance } from "./white-balance";

test.each([
  [1080, 0, 3],
  [720, 0, 2],
  [600, 0, 2],
  [844, 0, 2],
  [150, 0, 1],
  [720, 4, 4],
])("a window %d pixels high whose camera asks for %d has game pixels of %d", (height, asked, scale) => {
  expect(pixelScaleFor(height, asked)).toBe(scale);
});

test("daylight without a tint stays as it is", () => {
  for (const factor of whiteBalance(0, 0)) expect(factor).toBeCloseTo(1, 2);
  const [long, , short] = whiteBalance(60, 0);
  expect(long).toBeGreaterThan(short);
});

test("the lens bends outward, inward or not at all", () => {
  expect(lensValues(0)[3]).toBe(0);
  const [outward] = lensValues(0.5);
  const [inward] = lensValues(-0.5);
  expect(inward).toBeCloseTo(1 / outward);
});
