import { expect, test } from "vitest";
import type { RegionDef } from "./level-def";
import { regionAt } from "./regions";

const regions: RegionDef[] = [
  { from: [0, 0, 0], to: [10, 2, 10] },
  { from: [8, 0, 8], to: [4, 2, 4] },
];

test.each([
  [1, 0, 1, 0],
  [5, 0, 5, 1],
  [-0.5, 0, 0, 0],
  [-0.6, 0, 0, -1],
  [0, 3, 0, 0],
  [0, 3.1, 0, -1],
])("the point %d, %d, %d lies in region %d", (x, y, z, region) => {
  expect(regionAt(regions, x, y, z)).toBe(region);
});

test("a level without regions has none", () => {
  expect(regionAt(undefined, 0, 0, 0)).toBe(-1);
});
