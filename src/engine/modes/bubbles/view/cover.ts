// Draws the monkeys that float behind the title.
import { BUBBLE_SIZE } from "../rules/field";
import type { Brush } from "./brush";
import { monkeyPicture } from "./pictures";

const KINDS = 6;
const COUNT = 7;
const EDGES = [0.05, 0.95] as const;

interface Drifter {
  /** The place as a share of the window's width and height. */
  x: number;
  y: number;
  vx: number;
  vy: number;
  frame: number;
  readonly size: number;
  readonly colour: number;
}

const pace = () => 0.12 * (Math.random() - 0.5);

export class Cover {
  private readonly drifters: Drifter[] = Array.from({ length: COUNT }, (_, i) => ({
    // The monkeys begin at both sides, since the title's buttons are in the middle.
    x: (i % 2 ? 0.72 : 0.08) + 0.2 * Math.random(),
    y: (i + 0.5) / COUNT,
    vx: pace(),
    vy: pace(),
    frame: KINDS * Math.random(),
    size: 1 + (i % 2),
    colour: i % KINDS,
  }));

  update(dt: number): void {
    for (const drifter of this.drifters) {
      drifter.frame += 10 * dt;
      drifter.x += drifter.vx * dt;
      drifter.y += drifter.vy * dt;
      if (drifter.x < EDGES[0] || drifter.x > EDGES[1]) drifter.vx = towardsMiddle(drifter.x, drifter.vx);
      if (drifter.y < EDGES[0] || drifter.y > EDGES[1]) drifter.vy = towardsMiddle(drifter.y, drifter.vy);
    }
  }

  /** Draws the monkeys. One pixel of their picture takes `zoom` pixels of the canvas. */
  draw(brush: Brush, zoom: number): void {
    const { width, height } = brush.context.canvas;
    for (const { x, y, frame, size, colour } of this.drifters) {
      const side = BUBBLE_SIZE * zoom * size;
      brush.frame(monkeyPicture(colour), Math.round(x * width), Math.round(y * height), frame, side);
    }
  }
}

function towardsMiddle(place: number, speed: number): number {
  return place < 0.5 ? Math.abs(speed) : -Math.abs(speed);
}
