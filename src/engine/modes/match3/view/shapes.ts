// Shapes that several pictures of match-3 share, and canvases for pictures that are drawn only once.
import { lastingPen } from "../../../assets/lasting-canvas";

export function disc(context: CanvasRenderingContext2D, x: number, y: number, radius: number): void {
  context.beginPath();
  context.arc(x, y, radius, 0, 2 * Math.PI);
  context.fill();
}

export function roundedSquare(
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  side: number,
  radius: number,
): void {
  context.beginPath();
  context.roundRect(x, y, side, side, radius);
}

/** Fills a star. Without `turn` one tip points up. */
export function star(
  context: CanvasRenderingContext2D,
  x: number,
  y: number,
  tips: number,
  outer: number,
  inner: number,
  turn = 0,
): void {
  context.beginPath();
  for (let i = 0; i < 2 * tips; i++) {
    const radius = i % 2 === 0 ? outer : inner;
    const angle = turn - Math.PI / 2 + (i * Math.PI) / tips;
    context.lineTo(x + radius * Math.cos(angle), y + radius * Math.sin(angle));
  }
  context.closePath();
  context.fill();
}

/** Makes a canvas and lets `paint` draw on it. Both the size and the drawing are in window pixels. */
export function prepare(
  width: number,
  height: number,
  ratio: number,
  paint: (context: CanvasRenderingContext2D) => void,
): HTMLCanvasElement {
  const context = lastingPen(Math.max(1, Math.ceil(width * ratio)), Math.max(1, Math.ceil(height * ratio)));
  context.scale(ratio, ratio);
  paint(context);
  return context.canvas;
}
