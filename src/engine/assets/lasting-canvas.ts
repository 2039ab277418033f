/** Makes a canvas for a picture that is painted once and used for long, and gives its pen. The picture stays in plain
 * memory: a phone may drop all that its graphics card holds, and nobody would paint it again. */
export function lastingPen(width = 1, height = width): CanvasRenderingContext2D {
  const canvas = document.createElement("canvas");
  canvas.width = width;
  canvas.height = height;
  return canvas.getContext("2d", { willReadFrequently: true })!;
}
