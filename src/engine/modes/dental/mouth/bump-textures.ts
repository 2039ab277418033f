// The fine relief of skin, gums and tongue, drawn on a canvas. Grey is flat.
import { CanvasTexture, RepeatWrapping } from "three";
import { lastingPen } from "../../../assets/lasting-canvas";

export type Bump = "stipple" | "papillae" | "pores" | "lines" | "rugae";

/** What a relief is drawn with: the canvas, its size, and seeded chance. */
interface Brush {
  readonly pen: CanvasRenderingContext2D;
  readonly size: number;
  readonly draw: () => number;
}

function dots({ pen, size, draw }: Brush, count: number, least: number, most: number, light: boolean): void {
  for (let i = 0; i < count; i++) {
    const [x, y] = [draw() * size, draw() * size];
    const radius = least + draw() * (most - least);
    const paint = pen.createRadialGradient(x, y, 0, x, y, radius);
    paint.addColorStop(0, light ? "rgba(255,255,255,.55)" : "rgba(0,0,0,.45)");
    paint.addColorStop(1, "rgba(128,128,128,0)");
    pen.fillStyle = paint;
    pen.beginPath();
    pen.arc(x, y, radius, 0, 7);
    pen.fill();
  }
}

const KINDS: Record<Bump, (brush: Brush) => void> = {
  stipple: (brush) => dots(brush, 900, 1, 2.6, false),
  papillae: (brush) => {
    dots(brush, 2600, 1, 2.2, true);
    dots(brush, 160, 2.5, 4, true);
  },
  pores: (brush) => dots(brush, 1200, 0.6, 1.6, false),
  lines: ({ pen, size, draw }) => {
    for (let i = 0; i < 70; i++) {
      const x = draw() * size;
      pen.strokeStyle = `rgba(0,0,0,${0.15 + draw() * 0.25})`;
      pen.lineWidth = 0.8 + draw() * 1.5;
      const [first, second, last] = [(draw() - 0.5) * 14, (draw() - 0.5) * 14, (draw() - 0.5) * 10];
      pen.beginPath();
      pen.moveTo(x, 0);
      pen.bezierCurveTo(x + first, size * 0.33, x + second, size * 0.66, x + last, size);
      pen.stroke();
    }
  },
  rugae: (brush) => {
    const { pen, size, draw } = brush;
    for (let ridge = 0; ridge < 9; ridge++) {
      const y = size * (0.05 + 0.05 * ridge);
      pen.strokeStyle = "rgba(255,255,255,.5)";
      pen.lineWidth = 3 + draw() * 2;
      pen.beginPath();
      for (const side of [1, -1]) {
        const x = (share: number) => size * (0.5 + side * share);
        pen.moveTo(size / 2, y);
        pen.bezierCurveTo(x(0.12), y - 8, x(0.25), y + 10, x(0.4), y + draw() * 8);
      }
      pen.stroke();
    }
    dots(brush, 300, 1, 2, false);
  },
};

export function bumpTexture(kind: Bump, size: number, seed: number): CanvasTexture {
  const pen = lastingPen(size);
  pen.fillStyle = "#808080";
  pen.fillRect(0, 0, size, size);
  let state = seed * 9301 + 49297;
  const draw = () => {
    state = (state * 9301 + 49297) % 233280;
    return state / 233280;
  };
  KINDS[kind]({ pen, size, draw });
  const texture = new CanvasTexture(pen.canvas);
  texture.wrapS = texture.wrapT = RepeatWrapping;
  return texture;
}
