// Draws the effects over the board. Places are counted from the board's corner.
import { type Beam, type Effects, floatTime } from "./effects";
import { disc, star } from "./shapes";

type Context = CanvasRenderingContext2D;

const TYPEFACE = 'Nunito, "Arial Rounded MT Bold", sans-serif';

export class EffectsDrawing {
  private cell = 0;
  private bigFont = "";
  private smallFont = "";

  constructor(private readonly effects: Effects) {}

  fit(cell: number): void {
    if (cell === this.cell) return;
    this.cell = cell;
    this.bigFont = `900 ${Math.round(0.85 * cell)}px ${TYPEFACE}`;
    this.smallFont = `900 ${Math.round(0.38 * cell)}px ${TYPEFACE}`;
  }

  draw(context: Context, cols: number, rows: number): void {
    const { cell, effects } = this;
    context.save();
    for (const beam of effects.beams) this.drawBeam(context, beam, cols, rows);
    for (const { x, y, life, max, color, size, star: isStar } of effects.parts) {
      context.globalAlpha = life / max;
      context.fillStyle = color;
      const radius = size * cell;
      if (isStar) star(context, (x + 0.5) * cell, (y + 0.5) * cell, 4, radius, 0.4 * radius, 4 * life);
      else disc(context, (x + 0.5) * cell, (y + 0.5) * cell, radius);
    }
    if (effects.floats.length > 0) this.drawFloats(context, cols);
    context.restore();
  }

  private drawBeam(context: Context, beam: Beam, cols: number, rows: number): void {
    const { cell } = this;
    const { kind, r, c, t, max, color, size } = beam;
    const gone = t / max;
    const x = (c + 0.5) * cell;
    const y = (r + 0.5) * cell;
    const thick = size * cell * (1 - gone);
    context.globalAlpha = 1 - gone;
    context.fillStyle = color;
    context.strokeStyle = color;
    if (kind === "row") context.fillRect(0, y - thick / 2, cols * cell, thick);
    if (kind === "col") context.fillRect(x - thick / 2, 0, thick, rows * cell);
    if (kind === "ring") {
      context.lineWidth = 0.3 * cell * (1 - gone);
      context.beginPath();
      context.arc(x, y, cell * (size + 0.5) * Math.min(1, 2.2 * gone), 0, 2 * Math.PI);
      context.stroke();
    }
    if (kind === "bolt") this.drawBolts(context, beam, x, y);
  }

  /** Draws lightning to each target. Its shape is different in every frame. */
  private drawBolts(context: Context, { to = [] }: Beam, x: number, y: number): void {
    const { cell } = this;
    const jitter = () => (Math.random() - 0.5) * 0.3 * cell;
    context.lineWidth = 3;
    context.beginPath();
    for (const target of to) {
      const tx = (target.c + 0.5) * cell;
      const ty = (target.r + 0.5) * cell;
      context.moveTo(x, y);
      for (let i = 1; i < 4; i++) {
        context.lineTo(x + ((tx - x) * i) / 4 + jitter(), y + ((ty - y) * i) / 4 + jitter());
      }
      context.lineTo(tx, ty);
    }
    context.stroke();
  }

  private drawFloats(context: Context, cols: number): void {
    const { cell } = this;
    context.textAlign = "center";
    context.textBaseline = "middle";
    context.lineJoin = "round";
    context.strokeStyle = "rgba(60,30,80,0.85)";
    for (const float of this.effects.floats) {
      const { x, y, text, t, color, big } = float;
      context.save();
      context.globalAlpha = Math.min(1, 2.5 * (1 - t / floatTime(float)));
      context.font = big ? this.bigFont : this.smallFont;
      context.lineWidth = big ? 7 : 4;
      context.translate((x + 0.5) * cell, (y + 0.5) * cell);
      if (big) {
        const popped = Math.min(1, 6 * t) * (1 + 0.2 * Math.sin(Math.min(1, 4 * t) * Math.PI));
        // A text that is wider than the board is made smaller.
        const room = Math.min(1, (cols * cell) / (context.measureText(text).width + 14));
        context.scale(popped * room, popped * room);
      }
      context.strokeText(text, 0, 0);
      context.fillStyle = color;
      context.fillText(text, 0, 0);
      context.restore();
    }
  }
}
