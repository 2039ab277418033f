// Draws the dotted line along which the loaded shot would fly. It is calculated only when the cannon or the field has
// changed.
import type { BubbleBoard } from "../rules/board";
import type { Point } from "../rules/field";
import { muzzle } from "../rules/flight";
import type { Brush } from "./brush";

const FIRST_DOT = 6;
const DOT_STEP = 7;

interface Dot extends Point {
  readonly bounced: boolean;
}

export class AimLine {
  private board: BubbleBoard | null = null;
  private angle = 0;
  private shots = 0;
  private dots: Dot[] = [];
  private target: Point = { x: 0, y: 0 };

  draw(brush: Brush, board: BubbleBoard, angle: number): void {
    if (board !== this.board || angle !== this.angle || board.shots !== this.shots) this.find(board, angle);
    for (const { x, y, bounced } of this.dots) {
      brush.rect(bounced ? "rgba(255,240,150,0.8)" : "rgba(255,255,255,0.95)", x - 1, y - 1, 2, 2);
    }
    const { context } = brush;
    context.strokeStyle = "rgba(255,255,255,0.55)";
    context.lineWidth = 1;
    context.beginPath();
    context.arc(this.target.x, this.target.y, 8, 0, 2 * Math.PI);
    context.stroke();
  }

  private find(board: BubbleBoard, angle: number): void {
    this.board = board;
    this.angle = angle;
    this.shots = board.shots;
    const { x, y } = muzzle(angle);
    const way = board.trace(x, y, angle);
    const end = way.at(-1)!;
    this.target = board.pos(...board.snap(end.x, end.y));
    this.dots = [];
    let along = FIRST_DOT;
    for (let i = 0; i + 1 < way.length; i++) {
      const from = way[i];
      const to = way[i + 1];
      const length = Math.hypot(to.x - from.x, to.y - from.y);
      for (; along < length; along += DOT_STEP) {
        const part = along / length;
        this.dots.push({
          x: Math.round(from.x + (to.x - from.x) * part),
          y: Math.round(from.y + (to.y - from.y) * part),
          bounced: i > 0,
        });
      }
      along -= length;
    }
  }
}
