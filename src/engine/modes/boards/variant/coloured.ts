// Shapes that carry their colour, to be merged into one mesh of many colours.
import { type BufferGeometry, Color, Float32BufferAttribute } from "three";

export function coloured(shape: BufferGeometry, colour: string): BufferGeometry {
  const { b, g, r } = new Color(colour);
  const { count } = shape.getAttribute("position");
  const colours = Array.from({ length: count }, () => [r, g, b]).flat();
  return shape.setAttribute("color", new Float32BufferAttribute(colours, 3));
}
