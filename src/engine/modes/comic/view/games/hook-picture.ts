// Draws the game in the sea.
import { clamp } from "../../../../core/maths";
import type { HookGame, HookThing } from "../../rules/games/hook-game";
import { type Brush, WING_Y } from "../brush";

const RAYS = [0, 1, 2, 3];
const STEEL = "#a9b6c4";

export function drawHook(brush: Brush, game: HookGame): void {
  brush.backdrop("mar", Math.sin(0.3 * game.time) * 12, 0, 1.1);
  drawLight(brush.context, game.time);
  for (const thing of game.things) drawThing(brush, thing);
  drawLine(brush.context, game);
  // The hero blinks after a bite.
  if (game.hurtT > 0 && Math.floor(12 * game.hurtT) % 2 === 0) return;
  brush.sprite("wrigglet_anzol", game.x + 10, game.y - 30, 200, { rot: -game.vx / 2000, anchorY: 0 });
}

function drawLight(context: CanvasRenderingContext2D, time: number): void {
  context.fillStyle = "#ffffff12";
  for (const ray of RAYS) {
    const x = ((380 * ray + 25 * time) % 1580) - 150;
    context.beginPath();
    context.moveTo(x + 50, -WING_Y);
    context.lineTo(x + 140, -WING_Y);
    context.lineTo(x - 170, 720 + WING_Y);
    context.lineTo(x - 310, 720 + WING_Y);
    context.fill();
  }
}

function drawThing(brush: Brush, { kind, key, x, y, vx, r, h, ph }: HookThing): void {
  if (kind === "bubble") {
    brush.disc(x, y, r, "#ffffff1f", "#ffffffd9", 3);
    brush.box(x - r * 0.5, y - r * 0.55, r * 0.4, r * 0.3, "#ffffff");
    return;
  }
  // Where the window shows more than the stage, things come out of the dark.
  const alpha = clamp(Math.min(vx > 0 ? x + 90 : 1370 - x, y + 60) / 70, 0, 1);
  if (kind === "fish") brush.sprite(key, x, y + h / 2, h, { flip: vx < 0, alpha });
  else brush.sprite(key, x, y + h / 2, h, { rot: Math.sin(ph) * 0.3, alpha });
}

function drawLine(context: CanvasRenderingContext2D, { x, y, vx }: HookGame): void {
  context.strokeStyle = "#2b3247";
  context.lineWidth = 3;
  context.beginPath();
  context.moveTo(x - 0.05 * vx, -WING_Y);
  context.lineTo(x, y);
  context.stroke();
  context.strokeStyle = STEEL;
  context.lineWidth = 9;
  context.beginPath();
  context.moveTo(x, y);
  context.lineTo(x, y + 120);
  context.arc(x + 34, y + 120, 34, Math.PI, 0, true);
  context.lineTo(x + 68, y + 92);
  context.stroke();
}
