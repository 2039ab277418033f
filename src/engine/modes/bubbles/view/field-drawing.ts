// Draws a level while it is played, in field units.
import { type Bubble, FIELD_WIDTH } from "../rules/field";
import type { BubbleState } from "../rules/state";
import { AimLine } from "./aim-line";
import type { Brush } from "./brush";
import { drawCannon } from "./cannon";
import type { BubbleEffects } from "./effects";
import { DANGER_Y, type Scenery } from "./scenery";

/** A bubble here is two rows from losing the level. */
const DANGER_ROW = 9;
const DASH_STEP = 6;

export class FieldDrawing {
  private readonly aimLine = new AimLine();

  constructor(
    private readonly brush: Brush,
    private readonly state: BubbleState,
    private readonly scenery: Scenery,
    private readonly effects: BubbleEffects,
  ) {}

  draw(time: number, aims: boolean): void {
    const { brush, state, effects } = this;
    const { board, fly, ang, phase } = state;
    const { context } = brush;
    if (!board) return;
    this.scenery.drawRoom(context);
    this.drawDangerLine(board.lowestRow() >= DANGER_ROW && Math.floor(6 * time) % 2 === 1);
    context.save();
    context.beginPath();
    context.rect(-1, -2, FIELD_WIDTH + 2, 240);
    context.clip();
    board.each(this.drawBubble);
    effects.drawBubbles(brush);
    context.restore();
    effects.drawRings(brush);
    if (phase === "aim" && aims) this.aimLine.draw(brush, board, ang);
    drawCannon(brush, board, ang, effects.recoil, phase !== "fly" && board.state === "play", time);
    if (fly) brush.ammoSprite(fly.ammo, fly.x, fly.y, 16 * fly.t);
    effects.drawFlying(brush);
  }

  private readonly drawBubble = (bubble: Bubble, row: number, column: number): void => {
    const board = this.state.board!;
    this.brush.sprite(bubble, board.cellX(row, column), board.cellY(row) - this.effects.rowAnim);
  };

  private drawDangerLine(flash: boolean): void {
    for (let x = 0; x < FIELD_WIDTH; x += DASH_STEP) {
      this.brush.rect(flash ? "#fff" : "#ff5a4a", x, DANGER_Y, 3, 1);
    }
  }
}
