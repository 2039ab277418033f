import { ShaderChunk } from "three";
import { expect, test } from "vitest";
import { LIGHTS_WITHOUT_SHADOW_BEHIND } from "./sun-shadow";

test("this version of the renderer has the place at which shadows are kept from walls below the ground", () => {
  expect(LIGHTS_WITHOUT_SHADOW_BEHIND).not.toBe(ShaderChunk.lights_fragment_begin);
});
