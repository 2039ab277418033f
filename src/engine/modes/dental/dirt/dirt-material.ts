// Lets a material show the dirt of its mesh: patches that shrink as the stored amounts fall.
import type { Material } from "three";
import { extendShader } from "../extend-shader";

const DIRT_NOISE = /* glsl */ `
  float dirtHash(vec3 p) { return fract(sin(dot(p, vec3(127.1, 311.7, 74.7))) * 43758.5453); }
  float dirtNoise(vec3 p) {
    vec3 i = floor(p), f = fract(p);
    f = f * f * (3.0 - 2.0 * f);
    return mix(
      mix(mix(dirtHash(i), dirtHash(i + vec3(1, 0, 0)), f.x),
        mix(dirtHash(i + vec3(0, 1, 0)), dirtHash(i + vec3(1, 1, 0)), f.x), f.y),
      mix(mix(dirtHash(i + vec3(0, 0, 1)), dirtHash(i + vec3(1, 0, 1)), f.x),
        mix(dirtHash(i + vec3(0, 1, 1)), dirtHash(i + vec3(1, 1, 1)), f.x), f.y), f.z);
  }
  // How far the nearest of many scattered points is.
  float dirtSpot(vec2 p) {
    float far = 1.0;
    for (int i = 0; i < 9; i++) {
      vec2 cell = floor(p) + vec2(i % 3 - 1, i / 3 - 1);
      vec2 at = cell + 0.2 + 0.6 * vec2(dirtHash(vec3(cell, 1.0)), dirtHash(vec3(cell, 2.0)));
      far = min(far, distance(p, at));
    }
    return far;
  }
`;

/** Draws a film with a ragged edge. Its last factor keeps clean places clean where the noise is low. */
const film = (value: string, edge: number, color: string, strength: number, mask: number) => /* glsl */ `
  m = smoothstep(n - ${edge}, n + ${edge}, 1.1 * ${value}) * smoothstep(0.0, 0.06, ${value});
  c = mix(c, ${color}, m * ${strength.toFixed(2)});
  dirtMask = max(dirtMask, m * ${mask.toFixed(2)});
`;

/** The kinds of dirt, from the lowest film to what lies on top. */
const ROWS = [
  film("vDirtA.x", 0.1, "vec3(0.84, 0.72, 0.36) * (0.9 + 0.2 * g)", 0.86, 0.7),
  film("vDirtA.z", 0.15, "vec3(0.5, 0.32, 0.15)", 0.65, 0.3),
  // Toon teeth are lit beyond white, which would bleach their stains.
  /* glsl */ `
  #ifdef TOON
  c *= mix(vec3(1.0), vec3(0.62, 0.5, 0.36), m);
  #endif
`,
  film("vDirtA.w", 0.1, "vec3(0.93, 0.91, 0.84) * (0.92 + 0.12 * g)", 0.9, 0.8),
  film("vDirtA.y", 0.08, "mix(vec3(0.78, 0.67, 0.47), vec3(0.55, 0.43, 0.27), g)", 0.95, 1),
  film("vDirtB.z", 0.1, "(g < 0.7 ? vec3(0.8, 0.6, 0.33) : vec3(0.45, 0.62, 0.25))", 1, 1),
  /* glsl */ `
  m = smoothstep(0.35, 0.55, vDirtB.y);
  c = mix(c, vec3(0.36, 0.26, 0.21) * (0.8 + 0.3 * g), m * 0.95);
  dirtMask = max(dirtMask, m * 0.6);
  c = mix(c, vec3(0.62, 0.45, 0.25), smoothstep(0.08, 0.4, vDirtB.x) * 0.6);
  m = smoothstep(0.45, 0.7, vDirtB.x + 0.3 * (n - 0.5));
  c = mix(c, vec3(0.16, 0.1, 0.06), m);
  dirtMask = max(dirtMask, m);
`,
  film("vDirtB.w", 0.12, "vec3(0.95, 0.93, 0.82) * (0.9 + 0.15 * g)", 0.8, 0.9),
  /* glsl */ `
  m = smoothstep(0.2, 0.5, vDirtC.z);
  c = mix(c, mix(vec3(0.3, 0.2, 0.09), vec3(0.05, 0.04, 0.02), smoothstep(0.45, 0.7, n))
    + vec3(0.0, g < 0.8 ? 0.0 : 0.05, 0.0), m * 0.95);
  dirtMask = max(dirtMask, m);
`,
  film("vDirtC.w", 0.15, "vec3(0.45, 0.02, 0.06) * (0.8 + 0.3 * g)", 1, 0.2),
];

/** Draws a closed patch in two tones with a dark rim. Its outline is round, and moves inwards as the amount falls. Less
 * than `least` isn't seen. */
const patch = (value: string, color: string, least = 0.4) => /* glsl */ `
  inside = 1.1 * ${value} - ${least.toFixed(2)} - 0.1 * b;
  pixel = max(fwidth(inside), 0.01);
  m = smoothstep(-pixel, pixel, inside);
  c = mix(c, ${color} * mix(0.64, 1.0, smoothstep(0.16 - pixel, 0.16 + pixel, inside))
    * mix(1.0, 0.84, smoothstep(0.5 - pixel, 0.5 + pixel, inside)), m);
`;

/** The same for a cartoon. A stain is ragged, dark at its rim and lighter in places. The tongue's coating lies in small
 * dots, which run together where it is thick. */
const DRAWN_ROWS = [
  patch("vDirtA.x", "vec3(0.95, 0.74, 0.25)", 0.3),
  /* glsl */ `
  if (vDirtA.z > 0.0) {
    inside = 1.2 * vDirtA.z - max(0.2, 2.4 * mix(n, b, 0.6) - 0.73);
    pixel = max(fwidth(inside), 0.01);
    m = smoothstep(-pixel, pixel, inside);
    float pale = dirtNoise(0.9 * p + 3.0) - 0.5;
    c = mix(c, mix(vec3(0.13, 0.05, 0.02),
      mix(vec3(0.4, 0.19, 0.07), vec3(0.6, 0.35, 0.15), smoothstep(-0.05, 0.05, pale)),
      smoothstep(0.28 - pixel, 0.28 + pixel, inside)), m);
  }
`,
  /* glsl */ `
  if (vDirtA.w > 0.0) {
    inside = 1.2 * vDirtA.w - 0.12 - 1.3 * dirtSpot(6.0 * vDirtAt.xz);
    pixel = max(fwidth(inside), 0.01);
    c = mix(c, vec3(0.9, 0.62, 0.5), 0.75 * smoothstep(-pixel, pixel, inside));
  }
`,
  patch("vDirtA.y", "vec3(0.62, 0.44, 0.2)"),
  patch("vDirtB.z", "(b < 0.6 ? vec3(0.95, 0.68, 0.25) : vec3(0.25, 0.5, 0.12))"),
  patch("vDirtB.y", "vec3(0.3, 0.17, 0.12)", 0.1),
  patch("vDirtB.x", "vec3(0.13, 0.06, 0.035)", 0.1),
  patch("vDirtB.w", "vec3(0.82, 0.8, 0.52)"),
  patch("vDirtC.z", "vec3(0.2, 0.12, 0.05)"),
  patch("vDirtC.w", "vec3(0.4, 0.01, 0.04)"),
];

const VARYINGS = "varying vec4 vDirtA; varying vec4 vDirtB; varying vec4 vDirtC; varying vec3 vDirtAt;";

/** `drawn` materials belong to a cartoon. */
export function patchDirtMaterial<M extends Material>(material: M, drawn: boolean): M {
  return extendShader(material, drawn ? "dirt-drawn" : "dirt", (shader) => {
    shader.vertexShader = shader.vertexShader.replace(
      "void main() {",
      `attribute vec4 dirtA; attribute vec4 dirtB; attribute vec4 dirtC; ${VARYINGS}
      void main() { vDirtA = dirtA; vDirtB = dirtB; vDirtC = dirtC; vDirtAt = position;`,
    );
    shader.fragmentShader = shader.fragmentShader
      .replace("void main() {", `${VARYINGS} ${DIRT_NOISE} void main() { float dirtMask = 0.0;`)
      .replace(
        "#include <color_fragment>",
        `#include <color_fragment>
        {
          vec3 p = 9.0 * vDirtAt;
          float n = 0.6 * dirtNoise(p) + 0.4 * dirtNoise(2.7 * p + 5.1), g = dirtNoise(5.3 * p + 1.7), m;
          float b = dirtNoise(0.45 * p), inside, pixel;
          vec3 c = diffuseColor.rgb;
          ${(drawn ? DRAWN_ROWS : ROWS).join("")}
          diffuseColor.rgb = c;
        }`,
      )
      .replace(
        "#include <roughnessmap_fragment>",
        "#include <roughnessmap_fragment>\n roughnessFactor = mix(roughnessFactor, 0.9, dirtMask);",
      );
  });
}
