// The effects over the low-resolution picture, and its enlargement to the screen.
import { Color, type Texture, Vector2 } from "three";
import { VISUAL_CONFIG } from "../../level/constants";

export type PictureUniforms = ReturnType<typeof pictureUniforms>;

/** Colours in this table are display colours. The shader tells why. */
export function pictureUniforms(picture: Texture, mask: Texture) {
  return {
    tDiffuse: { value: picture },
    tMask: { value: mask },
    /** The size of one game pixel in texture coordinates. */
    texel: { value: new Vector2(1 / 512, 1 / 288) },
    sat: { value: VISUAL_CONFIG.pixel.saturation },
    vig: { value: VISUAL_CONFIG.pixel.vignette },
    vigCol: { value: new Color(0, 0, 0) },
    tint: { value: new Color(1, 1, 1) },
    tintAmt: { value: 0 },
    flash: { value: 0 },
    grain: { value: 0 },
    /** The time in seconds, from which the film grain is made. */
    time: { value: 0 },
    tilt: { value: 0 },
    bloom: { value: 0 },
    chroma: { value: 0 },
    contrast: { value: 1 },
    satX: { value: 1 },
    bright: { value: 1 },
    warmth: { value: 0 },
    /** The height of each cinema bar as a share of the screen. */
    letterbox: { value: 0 },
    outline: { value: 0 },
    outlineCol: { value: new Color(1, 1, 1) },
  };
}

// Fringes, blur and glow come from the lens, so they are computed on light and come first. Contrast and warmth then
// work on display colours, as the eye sees them: on light the same numbers would drown shadows and make sand glare.
export const PIXEL_POST_SHADER = /* glsl */ `
  uniform sampler2D tDiffuse;
  uniform sampler2D tMask;
  uniform vec2 texel;
  uniform float sat, vig, tintAmt, flash, grain, time, tilt, bloom, chroma;
  uniform float contrast, satX, bright, warmth, letterbox, outline;
  uniform vec3 vigCol, tint, outlineCol;
  varying vec2 vUv;

  vec3 seen(vec2 uv) {
    return texture2D(tDiffuse, uv).rgb;
  }

  float luma(vec3 color) {
    return dot(color, vec3(0.299, 0.587, 0.114));
  }

  vec2 direction(int eighth, float turn) {
    float angle = float(eighth) * 0.78539816 + turn;
    return vec2(cos(angle), sin(angle));
  }

  void main() {
    vec2 fromMiddle = vUv - 0.5;
    vec3 color = seen(vUv);

    if (chroma > 0.001) {
      vec2 offset = fromMiddle * dot(fromMiddle, fromMiddle) * chroma * 0.035;
      color.r = seen(vUv + offset).r;
      color.b = seen(vUv - offset).b;
    }

    float band = smoothstep(0.12, 0.5, abs(fromMiddle.y)) * tilt;
    if (band > 0.01) {
      vec3 sum = color;
      for (int i = 0; i < 8; i++) {
        vec2 reach = direction(i, 0.0) * texel * (1.0 + 3.0 * band);
        sum += seen(vUv + reach) + 0.6 * seen(vUv + 2.0 * reach);
      }
      color = mix(color, sum / (1.0 + 8.0 * 1.6), band);
    }

    if (bloom > 0.001) {
      vec3 glow = vec3(0.0);
      for (int i = 0; i < 8; i++) {
        glow += max(seen(vUv + direction(i, 0.39) * texel * 2.5) - 0.62, 0.0);
      }
      // The glow closes a part of the gap to white. If it were simply added, bright sand and sky would become one
      // white patch.
      color += (1.0 - color) * min(glow * bloom * 0.55, 1.0);
    }

    color = sRGBTransferOETF(vec4(color, 1.0)).rgb;
    color = mix(vec3(luma(color)), color, sat);
    color = mix(color, vigCol, clamp(dot(fromMiddle, fromMiddle) * vig * 1.6, 0.0, 0.85));

    vec2 speck = floor(gl_FragCoord.xy) + time * 61.7;
    color += (fract(sin(dot(speck, vec2(12.9898, 78.233))) * 43758.5453) - 0.5) * grain;

    color = (color - 0.5) * contrast + 0.5;
    color = mix(vec3(luma(color)), color, satX);
    color += vec3(0.08, 0.015, -0.09) * warmth;
    color *= bright;

    if (outline > 0.001) {
      float here = texture2D(tMask, vUv).a;
      float near = max(
        max(texture2D(tMask, vUv + vec2(texel.x, 0.0)).a, texture2D(tMask, vUv - vec2(texel.x, 0.0)).a),
        max(texture2D(tMask, vUv + vec2(0.0, texel.y)).a, texture2D(tMask, vUv - vec2(0.0, texel.y)).a)
      );
      color = mix(color, outlineCol, clamp(near - here, 0.0, 1.0) * outline);
      color += here * outline * 0.06;
    }

    color = mix(color, luma(color) * tint * 1.25, max(0.0, tintAmt));
    color += flash * vec3(0.85, 0.9, 1.0);
    if (vUv.y < letterbox || vUv.y > 1.0 - letterbox) color = vec3(0.0);
    gl_FragColor = vec4(color, 1.0);
  }
`;

export function blitUniforms(picture: Texture) {
  return {
    tDiffuse: { value: picture },
    /** How many screen pixels one game pixel takes. */
    pixelScale: { value: 2 },
    scan: { value: 0 },
  };
}

// Every game pixel becomes a square of whole screen pixels, even if the window's size is no multiple of it.
export const SCANLINE_BLIT_SHADER = /* glsl */ `
  uniform sampler2D tDiffuse;
  uniform int pixelScale;
  uniform float scan;
  void main() {
    ivec2 pixel = ivec2(gl_FragCoord.xy);
    vec3 color = texelFetch(tDiffuse, pixel / pixelScale, 0).rgb;
    if (scan > 0.001 && (pixel.y & 1) == 1) color *= 1.0 - 0.35 * scan;
    gl_FragColor = vec4(color, 1.0);
  }
`;
