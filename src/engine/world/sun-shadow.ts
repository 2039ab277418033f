// Shadows that end at the ground. Cartoon shading gives faces turned away from the sun some light, too, so what stands on
// the ground would cast its shadow through it, onto the walls below.
import { ShaderChunk } from "three";

/** Where the renderer asks whether a face can be in the shadow of the sun. */
const IN_SHADOW = /receiveShadow(?= \) \? getShadow\( directionalShadowMap)/;

/** Takes the place of the renderer's part `lights_fragment_begin`. */
export const LIGHTS_WITHOUT_SHADOW_BEHIND = ShaderChunk.lights_fragment_begin.replace(
  IN_SHADOW,
  "$& && dot( geometryNormal, directLight.direction ) > 0.0",
);
