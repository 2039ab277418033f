// The scene as a picture for a further step of drawing, which needs to know how bright light is.
import { HalfFloatType, SRGBColorSpace, type WebGLRenderer, WebGLRenderTarget } from "three";

/** Tells whether the graphics card can draw light that is brighter than white into a picture. Some old phones can't, and
 * such a picture stays black there. */
export function drawsBrightLight({ extensions }: Pick<WebGLRenderer, "extensions">): boolean {
  return extensions.has("EXT_color_buffer_float") || extensions.has("EXT_color_buffer_half_float");
}

/** Makes a target for the scene. Where it can't hold brighter light, it ends at white. */
export function lightTarget(renderer: Pick<WebGLRenderer, "extensions">, samples = 0): WebGLRenderTarget {
  const light = drawsBrightLight(renderer) ? { type: HalfFloatType } : { colorSpace: SRGBColorSpace };
  return new WebGLRenderTarget(1, 1, { ...light, samples });
}
