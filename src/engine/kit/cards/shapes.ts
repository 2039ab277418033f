// Pictures made of flat shapes. Points are written as in SVG: "x,y x,y".
import { PAINTS, type Paint } from "./paints";

export type Plane = readonly [paint: Paint, points: string];

export interface Cutout {
  /** The shapes that get the dark outline. */
  readonly outline: readonly string[];
  /** The coloured shapes, from back to front. */
  readonly planes: readonly Plane[];
}

/** The points of a regular polygon. With eight sides, one of them lies flat on top. */
export function round(x: number, y: number, radius: number, sides = 8): string {
  const points = Array.from({ length: sides }, (_, i) => {
    const angle = ((2 * i + 1) * Math.PI) / sides;
    return `${(x + radius * Math.cos(angle)).toFixed(1)},${(y + radius * Math.sin(angle)).toFixed(1)}`;
  });
  return points.join(" ");
}

export function plane([paint, points]: Plane, more = ""): string {
  return `<polygon points="${points}" fill="${PAINTS[paint]}"${more}/>`;
}

export function svg(viewBox: string, content: string, more = ""): string {
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${viewBox}"${more}>${content}</svg>`;
}

/** The picture as SVG, with the coloured shapes over their outline. */
export function cutout({ outline, planes }: Cutout, line = 3): string {
  const ink = PAINTS.night0;
  const silhouette = outline.map((points) => `<polygon points="${points}"/>`).join("");
  return `<g fill="${ink}" stroke="${ink}" stroke-width="${line}" stroke-linejoin="round">${silhouette}</g>${planes.map((each) => plane(each)).join("")}`;
}

/** Draws the picture on a canvas. Its grid of 32 fills a square of `size`, whose upper left corner is (x, y). */
export function drawCutout(
  pen: CanvasRenderingContext2D,
  icon: Cutout,
  x: number,
  y: number,
  size: number,
): void {
  pen.save();
  pen.translate(x, y);
  pen.scale(size / 32, size / 32);
  pen.lineJoin = "round";
  pen.lineWidth = 3;
  pen.fillStyle = pen.strokeStyle = PAINTS.night0;
  for (const points of icon.outline) {
    trace(pen, points);
    pen.fill();
    pen.stroke();
  }
  for (const [paint, points] of icon.planes) {
    trace(pen, points);
    pen.fillStyle = PAINTS[paint];
    pen.fill();
  }
  pen.restore();
}

function trace(pen: CanvasRenderingContext2D, points: string): void {
  pen.beginPath();
  for (const point of points.split(" ")) {
    const [x, y] = point.split(",").map(Number) as [number, number];
    pen.lineTo(x, y);
  }
  pen.closePath();
}

/** The picture as an address for style sheets. */
export function cssUrl(picture: string): string {
  return `url("data:image/svg+xml,${encodeURIComponent(picture)}")`;
}
