import { expect, test } from "vitest";
import { Portal } from "./portal";

test.each([
  ["a rainbow without a colour of its own", undefined, [0, 0, 0, 0]],
  ["its colour", "#ff0000", [1, 0, 0, 1]],
])("a portal shows %s, and stands open from its first picture", (_, color, tint) => {
  const portal = new Portal({ type: "portal", pos: [0, 0, 0], color });
  portal.setOpen(true);
  portal.update(0, 0);
  const { uniforms } = portal.mat;
  expect([uniforms.tint!.value.toArray(), uniforms.open!.value]).toEqual([tint, 1]);
});
