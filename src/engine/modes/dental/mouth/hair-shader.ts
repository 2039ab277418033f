// Draws a cartoon's hair as locks, which fall from the top of the head to all sides.
import { type Material, Vector3 } from "three";
import { extendShader } from "../extend-shader";

/** From here a drawn head's hair falls. It lies aside, so that the hair parts there. */
export const HAIR_TOP = new Vector3(-1.1, 11.4, -4.5);

/** How many locks lie in a radian round that place, at the height of the fringe. There are fewer farther up. */
const DENSITY = "5.25";

/** `lockAt` takes a place as seen from where the hair falls. It counts the locks round there, where 0 is the parting, and
 * tells how far away the place is. `lockTip` says how low the fringe hangs there: each lock ends in a point that leans
 * away from the parting. `lockTone` gives each lock a shaded side, a crease beside it and a light along it. Where those
 * are thinner than a pixel, they grow pale instead of breaking into dots. */
export const LOCKS = /* glsl */ `
  vec2 lockAt(vec3 from) {
    vec2 fall = vec2(from.x, 0.6 * from.z - 0.8 * from.y);
    float turn = atan(fall.x, fall.y);
    float far = length(fall);
    return vec2(${DENSITY} * (turn * (0.62 + 0.045 * far) + 0.05 * sin(9.0 * turn)), far);
  }
  float lockChance(float lock) { return fract(43758.5 * sin(12.99 * floor(lock) + 4.1)); }
  float lockTip(float lock) {
    float aside = lock < 0.0 ? 1.0 - fract(lock) : fract(lock);
    float low = aside < 0.8 ? pow(aside / 0.8, 1.25) : (1.0 - aside) / 0.2;
    return (0.75 + 0.35 * lockChance(lock)) * low - 0.45 * exp(-lock * lock);
  }
  float thinLine(float wide, float far, float pixel) {
    return clamp((wide - far) / pixel + 0.5, 0.0, 1.0) * clamp(2.0 * wide / pixel, 0.0, 1.0);
  }
  vec3 lockTone(vec2 lock, vec3 hair, float pixel) {
    float aside = fract(lock.x);
    float chance = lockChance(lock.x);
    float width = lock.y / ${DENSITY};
    float shade = aside - 1.0 + 0.42 * smoothstep(2.0, 8.0, lock.y);
    vec3 tone = hair * mix(1.0, 0.82, smoothstep(-0.015, 0.015, shade));
    float crease = 0.055 * smoothstep(1.5 + 3.0 * chance, 7.0, lock.y);
    tone = mix(tone, hair * 0.55, thinLine(crease, min(aside, 1.0 - aside) * width, pixel));
    float along = (lock.y - 5.0 + 0.9 * chance) / 1.1;
    float light = thinLine(0.075 * (1.0 - along * along), abs(aside - 0.3) * width, pixel);
    return mix(tone, mix(hair, vec3(1.0, 0.9, 0.7), 0.02 + 0.32 * hair.r), light);
  }
`;

/** Draws locks on a piece of hair. They fall from `top`, which the piece sees from its own middle. */
export function drawHair<M extends Material>(material: M, top: Vector3): M {
  return extendShader(material, "mouth-hair", (shader) => {
    shader.uniforms.hairTop = { value: top };
    shader.vertexShader = shader.vertexShader.replace(
      "void main() {",
      "uniform vec3 hairTop; varying vec3 vHairAt; void main() { vHairAt = position - hairTop;",
    );
    shader.fragmentShader = shader.fragmentShader
      .replace("void main() {", `varying vec3 vHairAt; ${LOCKS} void main() {`)
      .replace(
        "#include <color_fragment>",
        "#include <color_fragment>\ndiffuseColor.rgb = lockTone(lockAt(vHairAt), diffuseColor.rgb, length(dFdx(vViewPosition.xy)));",
      );
  });
}
