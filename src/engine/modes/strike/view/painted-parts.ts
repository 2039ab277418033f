// Builds small things from boxes and balls in several colours. Each thing is one geometry.
import { type BufferGeometry, Color, Float32BufferAttribute } from "three";
import { mergeGeometries } from "three/addons/utils/BufferGeometryUtils.js";
import { toonMaterial } from "../../../assets/art";

export type PaintedPart = readonly [shape: BufferGeometry, colour: string];

export const PAINTED_LOOK = toonMaterial({ vertexColors: true });

const paint = new Color();

export function mergePainted(parts: readonly PaintedPart[]): BufferGeometry {
  return mergeGeometries(
    parts.map(([shape, colour]) => {
      paint.set(colour);
      const { count } = shape.getAttribute("position");
      const colours = Array.from({ length: count }, () => paint.toArray()).flat();
      return shape.setAttribute("color", new Float32BufferAttribute(colours, 3));
    }),
  );
}
