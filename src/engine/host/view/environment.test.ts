import { Fog, Scene, Vector3 } from "three";
import { expect, test } from "vitest";
import { CameraState } from "../../contracts/camera-state";
import { type ComponentOf, componentDefaults } from "../../level/components";
import { VISUAL_CONFIG } from "../../level/constants";
import type { CameraRig } from "./camera-rig";
import { Environment } from "./environment";
import type { PictureUniforms } from "./picture-shader";
import type { ViewHost } from "./view-host";

function lit(settings: Partial<ComponentOf<"environment">>) {
  const scene = new Scene();
  const host = { clock: { state: "playing" }, cam: new CameraState() };
  const rig = { fogBase: 60, modeShown: null, focus: new Vector3() };
  const picture = { tintAmt: { value: 0 }, flash: { value: 0 } };
  const environment = new Environment(
    host as unknown as ViewHost,
    scene,
    rig as unknown as CameraRig,
    picture as unknown as PictureUniforms,
  );
  environment.applyEnvironment({ ...componentDefaults("environment"), ...settings });
  environment.update(0);
  return { environment, fog: scene.fog! };
}

test("distant things fade into the open sky, or into the level's own fog", () => {
  const colour = (settings: Partial<ComponentOf<"environment">>) =>
    `#${lit(settings).fog.color.getHexString()}`;
  expect(colour({ particles: "snow" })).toBe(VISUAL_CONFIG.sky.fog);
  expect(colour({ sky: "color", fogColor: "#1b8fb0" })).toBe("#1b8fb0");
  expect(colour({ fogType: "exp", fogColor: "#1b8fb0" })).toBe("#1b8fb0");
  expect(lit({ fogType: "exp" }).fog).not.toBeInstanceOf(Fog);
});

test("a sun without strength is left out, and casts no shadows", () => {
  const { sun } = lit({ light: 0 }).environment;
  expect([sun.visible, sun.castShadow]).toEqual([false, false]);
  expect(lit({ shadows: false }).environment.sun.castShadow).toBe(false);
  expect(lit({}).environment.sun.castShadow).toBe(true);
});
