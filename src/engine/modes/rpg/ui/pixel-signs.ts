// Small signs made of pixels. Letters for them would look different on each device.
import { html, type Markup } from "../../../core/markup";

const SIGNS = {
  close: ["##...##", ".##.##.", "..###..", "..###..", ".##.##.", "##...##"],
  done: ["......#", ".....##", "#...##.", "##.##..", ".###...", "..#...."],
  skull: [
    ".#######.",
    "#########",
    "#..###..#",
    "#..###..#",
    "####.####",
    ".#######.",
    "..#.#.#..",
    "..#.#.#..",
  ],
  next: ["#...", "##..", "###.", "####", "###.", "##..", "#..."],
  again: [".####.#", "##..###", "#...###", "#......", "##..##.", ".####.."],
} as const;

type Sign = keyof typeof SIGNS;

/** A sign for the page. It has the colour of the text around it. */
export function pixelSign(name: Sign): Markup {
  const rows = SIGNS[name];
  const path = rows.flatMap((row, y) => [...row].map((dot, x) => (dot === "#" ? `M${x} ${y}h1v1h-1z` : "")));
  return html`
    <svg class="rpg-sign-px" viewBox="0 0 ${rows[0].length} ${rows.length}" shape-rendering="crispEdges" aria-hidden="true"><path d="${path.join("")}"/></svg>`;
}

/** Draws a sign on a canvas, with its left edge at `x` and its middle at `y`. `dot` is the size of one pixel. */
export function drawSign(
  context: CanvasRenderingContext2D,
  name: Sign,
  x: number,
  y: number,
  dot: number,
): void {
  const rows = SIGNS[name];
  const top = y - (rows.length * dot) / 2;
  for (let row = 0; row < rows.length; row++) {
    for (let i = 0; i < rows[row].length; i++) {
      if (rows[row][i] === "#") context.fillRect(x + i * dot, top + row * dot, dot, dot);
    }
  }
}
