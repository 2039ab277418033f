// The last pass of the post-processing chain: lens, white balance, vignette, tone curve and posterising.
import { Vector2, Vector3, Vector4 } from "three";

export function finalPassUniforms() {
  return {
    tDiffuse: { value: null },
    /** The white balance as factors on the three kinds of cone of the eye (LMS). */
    uBalance: { value: new Vector3(1, 1, 1) },
    /** The vignette's intensity and smoothness. */
    uVignette: { value: new Vector2(0.58, 0.68) },
    /** The lens: its angle (or the inverse), twice the tangent of half the angle, its scale and its strength. */
    uDist: { value: new Vector4(1, 1, 1, 0) },
    uExposure: { value: 1 },
    uPixel: { value: 0 },
    uLevels: { value: 12 },
    uDither: { value: 0.6 },
  };
}

export const FINAL_PASS_VERTEX = /* glsl */ `
  varying vec2 vUv;
  void main() {
    vUv = uv;
    gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0);
  }
`;

/** In this order, a square of 4 x 4 pixels fills with dots, from none to all. */
export const DOT_ORDER = /* glsl */ `
  const int DOT_ORDER[16] = int[16](0, 8, 2, 10, 12, 4, 14, 6, 3, 11, 1, 9, 15, 7, 13, 5);
`;

// Matrices in shaders are written column by column.
export const FINAL_PASS_SHADER = /* glsl */ `
  uniform sampler2D tDiffuse;
  uniform vec3 uBalance;
  uniform vec2 uVignette;
  uniform vec4 uDist;
  uniform float uExposure, uPixel, uLevels, uDither;
  varying vec2 vUv;

  const mat3 RGB_TO_LMS = mat3(
    0.390405, 0.0708416, 0.0231082,
    0.549941, 0.963172, 0.128021,
    0.00892632, 0.00135775, 0.936245
  );
  const mat3 LMS_TO_RGB = mat3(
    2.85847, -0.210182, -0.041812,
    -1.62879, 1.1582, -0.118169,
    -0.024891, 0.000324281, 1.06867
  );
  ${DOT_ORDER}

  vec2 throughLens(vec2 uv) {
    vec2 place = (uv - 0.5) * uDist.z;
    float r = length(place);
    if (r < 1e-5 || abs(uDist.w) < 1e-3) return place + 0.5;
    float bent = uDist.w > 0.0 ? tan(r * uDist.x) / (r * uDist.y) : uDist.x * atan(r * uDist.y) / r;
    return place * bent + 0.5;
  }

  vec3 toneCurve(vec3 color) {
    vec3 x = 0.6 * color;
    return clamp(x * (2.51 * x + 0.03) / (x * (2.43 * x + 0.59) + 0.14), 0.0, 1.0);
  }

  void main() {
    vec2 uv = throughLens(vUv);
    vec3 color = texture2D(tDiffuse, clamp(uv, 0.0, 1.0)).rgb * uExposure;
    color = max(LMS_TO_RGB * (RGB_TO_LMS * color * uBalance), 0.0);

    vec2 edge = abs(uv - 0.5) * uVignette.x * 3.0;
    color *= pow(clamp(1.0 - dot(edge, edge), 0.0, 1.0), max(uVignette.y * 5.0, 0.01));

    color = sRGBTransferOETF(vec4(toneCurve(color), 1.0)).rgb;
    if (uPixel > 0.5) {
      ivec2 cell = ivec2(gl_FragCoord.xy) & 3;
      float nudge = (float(DOT_ORDER[cell.x + 4 * cell.y]) / 16.0 - 0.5) * uDither;
      color = floor(color * uLevels + 0.5 + nudge) / uLevels;
    }
    gl_FragColor = vec4(color, 1.0);
  }
`;
