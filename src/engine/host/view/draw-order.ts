// The order in which the renderer draws things, as it is by default but computed with whole numbers. Comparing depths
// by their difference would make the browser store one new number for each pair of things.
import type { RenderItem } from "three/src/renderers/webgl/WebGLRenderLists.js";

/** Solid things are sorted by material, and within a material the nearest comes first. */
export function solidOrder(a: RenderItem, b: RenderItem): number {
  const rank =
    layer(a, b) || sign(a.material.id, b.material.id) || sign(a.materialVariant, b.materialVariant);
  return rank || sign(a.z, b.z) || sign(a.id, b.id);
}

/** Transparent things are sorted by distance, the farthest first. */
export function clearOrder(a: RenderItem, b: RenderItem): number {
  return layer(a, b) || sign(b.z, a.z) || sign(a.id, b.id);
}

function layer(a: RenderItem, b: RenderItem): number {
  return sign(a.groupOrder, b.groupOrder) || sign(a.renderOrder, b.renderOrder);
}

function sign(a: number, b: number): number {
  return a < b ? -1 : a > b ? 1 : 0;
}
