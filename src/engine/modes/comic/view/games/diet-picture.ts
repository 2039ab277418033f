// Raining lunch, drawn.
import { translate } from "../../../../texts/translate";
import type { DietGame, FallingFood } from "../../rules/games/diet-game";
import type { Brush } from "../brush";

export function drawDiet(brush: Brush, game: DietGame): void {
  brush.backdrop("floresta", 0, -60, 1.05);
  brush.box(0, 640, 1280, 80, "#58b34a");
  for (const food of game.foods) drawFood(brush, food);
  const { x, vx, juicy, face } = game;
  brush.sprite(face, x, 668, 190, { flip: vx > 30, sx: 1 + juicy / 280, sy: 1 + juicy / 600 });
  const color = juicy > 75 ? "#ff6a3d" : juicy > 45 ? "#ffb13d" : "#fff2a0";
  brush.bar(420, 72, 440, 24, juicy / 100, color);
  brush.word(`🍗 ${translate("Suculência")}`, 640, 106, 24);
}

function drawFood(brush: Brush, { kind, icon, x, y, rot }: FallingFood): void {
  if (kind === "worm") {
    brush.sprite(icon, x, y + 40, 80, { rot });
    return;
  }
  const { context } = brush;
  context.save();
  context.translate(x, y);
  context.rotate(rot * 0.3);
  context.font = "64px sans-serif";
  context.textAlign = "center";
  context.textBaseline = "middle";
  context.fillStyle = "#000";
  context.fillText(icon, 0, 0);
  context.restore();
}
