// Draws the game with nine holes, from the back row to the front.
import { TAU } from "../../../../core/maths";
import { translate } from "../../../../texts/translate";
import { glyphMode } from "../../../../ui/glyphs";
import { type BurrowGame, type BurrowHole, figureHeight } from "../../rules/games/burrow-game";
import { type Brush, WING_Y } from "../brush";

const LETTERS = 20;

export function drawBurrow(brush: Brush, game: BurrowGame): void {
  const hintTop = 716 - brush.letters(LETTERS);
  const lowestKey = hintTop - brush.letters(LETTERS);
  brush.backdrop("campo", 0, 120);
  brush.ground(-WING_Y, "#fff6e01f");
  const aimed = glyphMode === "pad" ? game.aimed : null;
  for (const hole of game.holes) {
    brush.ellipse(hole.x, hole.y + 8 * hole.s, 104 * hole.s, 32 * hole.s, "#1d5a3859");
    brush.ellipse(hole.x, hole.y + 2 * hole.s, 94 * hole.s, 29 * hole.s, "#a0622f");
    brush.ellipse(hole.x, hole.y - 2 * hole.s, 88 * hole.s, 26 * hole.s, "#b9783f");
    brush.ellipse(hole.x, hole.y, 78 * hole.s, 22 * hole.s, "#351d17");
    if (hole.kind) drawFigure(brush, hole);
    drawLip(brush.context, hole);
    const keyTop = Math.min(hole.y + 32 * hole.s, lowestKey);
    if (!aimed) brush.key(hole.key, hole.x, keyTop, LETTERS);
    else if (hole === aimed) drawAim(brush.context, hole);
  }
  brush.word(translate("Toque nas minhocas · não no João!"), 640, hintTop, LETTERS);
}

/** Draws the part of a figure that has come out of its hole. */
function drawFigure(brush: Brush, hole: BurrowHole): void {
  const { context } = brush;
  const height = figureHeight(hole);
  context.save();
  context.beginPath();
  context.rect(0, 0, 1280, hole.y + 4);
  context.clip();
  brush.sprite(hole.sprite, hole.x, hole.y + 6 + height * (1 - hole.up), height, {
    flip: hole.kind === "joao" && hole.x < 640,
    sy: hole.hit > 0 ? 0.8 : 1,
  });
  context.restore();
}

/** Shows which hole the gamepad hits. */
function drawAim(context: CanvasRenderingContext2D, { x, y, s }: BurrowHole): void {
  context.strokeStyle = "#ffe45c";
  context.lineWidth = 8;
  context.beginPath();
  context.ellipse(x, y + 2 * s, 108 * s, 40 * s, 0, 0, TAU);
  context.stroke();
}

function drawLip(context: CanvasRenderingContext2D, { x, y, s }: BurrowHole): void {
  context.strokeStyle = "#8a4f2a";
  context.lineWidth = 9 * s;
  context.beginPath();
  context.ellipse(x, y + 6 * s, 82 * s, 18 * s, 0, 0, Math.PI);
  context.stroke();
}
