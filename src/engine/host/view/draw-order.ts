// The renderer's own order of drawing, told by whole numbers: comparing by differences of depth would leave one number
// behind for each pair of things.
import type { RenderItem } from "three/src/renderers/webgl/WebGLRenderLists.js";

/** What shares a material together, and then the nearest first. */
export function solidOrder(a: RenderItem, b: RenderItem): number {
  const rank =
    layer(a, b) || sign(a.material.id, b.material.id) || sign(a.materialVariant, b.materialVariant);
  return rank || sign(a.z, b.z) || sign(a.id, b.id);
}

/** The farthest first. */
export function clearOrder(a: RenderItem, b: RenderItem): number {
  return layer(a, b) || sign(b.z, a.z) || sign(a.id, b.id);
}

function layer(a: RenderItem, b: RenderItem): number {
  return sign(a.groupOrder, b.groupOrder) || sign(a.renderOrder, b.renderOrder);
}

function sign(a: number, b: number): number {
  return a < b ? -1 : a > b ? 1 : 0;
}
