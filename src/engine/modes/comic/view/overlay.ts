// Draws what lies over every little game: rising points, balloons, and the line with hearts, points and clock.
import { HEART } from "../../../core/signs";
import { colon, translate } from "../../../texts/translate";
import { MINIGAME_WIDTH, type MiniGame } from "../rules/mini-game";
import { type Brush, WING_Y } from "./brush";

const LETTERS = 34;
const TOP = 18;

/** A text with a number. It is only put together again when the number changes. */
class Counter {
  private value: number | null = null;
  private text = "";

  constructor(private readonly write: (value: number) => string) {}

  show(value: number): string {
    if (value !== this.value) {
      this.value = value;
      this.text = this.write(value);
    }
    return this.text;
  }
}

export class Overlay {
  private readonly points = new Counter((score) => `${translate("Pontos")}${colon()}${score}`);
  private readonly clock = new Counter(String);
  private readonly hearts: Counter;

  constructor(
    private readonly brush: Brush,
    private readonly game: MiniGame,
  ) {
    const all = game.maxHearts;
    this.hearts = new Counter(
      (left) => HEART.repeat(Math.max(0, left)) + "♡".repeat(all - Math.max(0, left)),
    );
  }

  draw(): void {
    this.drawParts();
    this.drawSpeech();
    this.drawLine();
    this.drawPain();
  }

  /** Draws what can also be seen beside the stage. */
  drawEffects(): void {
    this.drawParts();
    this.drawPain();
  }

  /** Turns the picture red for a moment after a hit. */
  private drawPain(): void {
    const { hurtT } = this.game;
    if (hurtT <= 0.6) return;
    const { context } = this.brush;
    context.globalAlpha = (hurtT - 0.6) * 0.8;
    this.brush.ground(-WING_Y, "#ff2a2a");
    context.globalAlpha = 1;
  }

  private drawParts(): void {
    const { brush, game } = this;
    for (const { x, y, life, max, color, size, text } of game.parts) {
      const alpha = Math.min(1, life / max + 0.2);
      if (text !== undefined) {
        brush.word(text, x, y, size, { fill: color, line: 5, alpha });
        continue;
      }
      brush.context.globalAlpha = alpha;
      brush.disc(x, y, size, color);
      brush.context.globalAlpha = 1;
    }
  }

  private drawSpeech(): void {
    for (const { text, x, y, t, follow } of this.game.says) {
      const at = follow?.();
      this.brush.balloon(text, at?.x ?? x, at?.y ?? y, Math.min(1, 3 * t));
    }
  }

  private drawLine(): void {
    const { brush, game } = this;
    if (game.maxHearts > 0) {
      brush.word(this.hearts.show(game.hearts), 24, TOP, LETTERS, { fill: "#ff8fa0", align: "left" });
    }
    brush.word(this.points.show(game.score), MINIGAME_WIDTH / 2, TOP, LETTERS);
    brush.sign("sign_clock", MINIGAME_WIDTH - 88, TOP + 34, 36);
    brush.word(this.clock.show(Math.ceil(game.left)), MINIGAME_WIDTH - 24, TOP, LETTERS, { align: "right" });
  }
}
