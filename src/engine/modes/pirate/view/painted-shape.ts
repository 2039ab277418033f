// Colours shapes that are built in code at their corners, as the models are.
import { type BufferGeometry, Color, Float32BufferAttribute } from "three";

/** Gives every corner of a shape one colour, and an opacity if there is one. */
export function painted(shape: BufferGeometry, colour: string, alpha?: number): BufferGeometry {
  const { r, g, b } = new Color(colour);
  const one = alpha === undefined ? [r, g, b] : [r, g, b, alpha];
  const colours = Array.from({ length: shape.getAttribute("position").count }, () => one).flat();
  return shape.setAttribute("color", new Float32BufferAttribute(colours, one.length));
}
