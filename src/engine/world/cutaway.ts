// Removes the blocks that hide the player from the camera, such as roofs and walls, in a dotted pattern.
import { type Material, Vector3 } from "three";
import { LIGHTS_WITHOUT_SHADOW_BEHIND } from "./sun-shadow";

/** The settings of the cutaway. All materials share them, so one change steers all. */
export const CUTAWAY_UNIFORMS = {
  center: { value: new Vector3() },
  /** The direction of the cut from its centre, with length 1. Blocks below the centre always stay. */
  toward: { value: new Vector3(0, 1, 0) },
  /** How wide the cut is, in world units. */
  radius: { value: 6 },
  /** How much is removed, from 0 (nothing) to 1. */
  on: { value: 0 },
};

const PLACE_VARYING = "varying vec3 vCutPlace;";

const KEEP_PLACE = /* glsl */ `
  #include <project_vertex>
  vec4 cutPlace = vec4(transformed, 1.0);
  #ifdef USE_INSTANCING
    cutPlace = instanceMatrix * cutPlace;
  #endif
  vCutPlace = (modelMatrix * cutPlace).xyz;
`;

const CUT = /* glsl */ `
  #include <clipping_planes_fragment>
  vec3 cutOff = vCutPlace - cutCenter;
  float cutAlong = dot(cutOff, cutToward);
  if (cutOn > 0.0 && cutOff.y > 0.0 && cutAlong > 0.0) {
    float r = length(cutOff - cutAlong * cutToward) / cutRadius;
    ivec2 cell = ivec2(gl_FragCoord.xy) & 3;
    float threshold = float((cell.x & 1) * 8 + (cell.y & 1) * 4 + (cell.x >> 1) * 2 + (cell.y >> 1)) / 16.0;
    float gone = cutOn * (r < 0.55 ? 1.0 : 0.6 * (1.0 - (r - 0.55) / 0.45) + 0.1);
    if (r < 1.0 && threshold < gone) discard;
  }
`;

/** Every material of blocks needs this. It also keeps shadows from falling through the ground onto walls below. */
export function applyCutaway<M extends Material>(material: M): M {
  material.onBeforeCompile = (shader) => {
    shader.uniforms.cutCenter = CUTAWAY_UNIFORMS.center;
    shader.uniforms.cutToward = CUTAWAY_UNIFORMS.toward;
    shader.uniforms.cutRadius = CUTAWAY_UNIFORMS.radius;
    shader.uniforms.cutOn = CUTAWAY_UNIFORMS.on;
    shader.vertexShader = shader.vertexShader
      .replace("#include <common>", `#include <common>\n${PLACE_VARYING}`)
      .replace("#include <project_vertex>", KEEP_PLACE);
    shader.fragmentShader = shader.fragmentShader
      .replace(
        "#include <common>",
        `#include <common>\n${PLACE_VARYING}\nuniform vec3 cutCenter;\nuniform vec3 cutToward;\nuniform float cutRadius;\nuniform float cutOn;`,
      )
      .replace("#include <clipping_planes_fragment>", CUT)
      .replace("#include <lights_fragment_begin>", LIGHTS_WITHOUT_SHADOW_BEHIND);
  };
  material.customProgramCacheKey = () => "cutaway";
  return material;
}
