import { expect, test } from "vitest";
import { gridOf, valleyWith } from "../rules/valley-for-tests";
import { LookAhead } from "./look-ahead";

test.each([
  ["in the middle of a level it looks at the hero", 0, 0, [0, 0]],
  ["at the upper edge it looks below him", 0, -19, [0, 1]],
  ["at the lower edge it looks above him", 0, 19, [0, -1]],
  ["at the left edge it looks to his right", -19, 0, [1, 0]],
  ["in the right lower corner it looks to his left and above him", 19, 19, [-1, -1]],
] as const)("the camera and emptiness: %s", (_, x, z, towards) => {
  const v = valleyWith({ grid: gridOf(20) });
  Object.assign(v.heroUnit!, { x, z });
  // With this yaw, down in the picture is +z, and right is +x.
  const ahead = new LookAhead(v, 0);
  for (let i = 0; i < 300; i++) ahead.update(1 / 60, false, 16, 20);
  expect([ahead.x, ahead.z].map((way) => Math.sign(Math.round(way)))).toEqual(towards);
});
