// Draws the singing game: stage, lanes and listeners.
import { HEART } from "../../../../core/signs";
import { translate } from "../../../../texts/translate";
import { glyphMode } from "../../../../ui/glyphs";
import {
  HIT_LINE_Y,
  LANE_KEYS,
  LANE_X,
  LEAD_IN,
  NOTE_TRAVEL,
  type SingFan,
  type SingGame,
  SONG_BPM,
} from "../../rules/games/sing-game";
import { type Brush, INK, WING_X, WING_Y } from "../brush";

const LANE_COLORS = ["#ff8fb0", "#7fd4ff", "#ffe45c", "#9df59d"] as const;
const LANE_TOP = 90;

export function drawSing(brush: Brush, game: SingGame): void {
  const beat = (game.time * SONG_BPM) / 60;
  const swing = Math.sin(Math.PI * beat);
  brush.backdrop("mato", 0, 80);
  brush.ground(-WING_Y, "#3a2f6340");
  drawSpotlight(brush, 230, 478);
  drawSpotlight(brush, 1090, 556);
  drawStage(brush);
  brush.shadow(1110, 554, 70);
  brush.sprite("pinto_canta", 230, 478 - Math.abs(swing) * 12, 260, { flip: true });
  brush.sprite("wrigglet_feliz", 1090, 560, 210, { rot: swing * 0.05 });
  LANE_X.forEach((x, lane) => {
    drawLane(brush, x, game.flash[lane]);
  });
  drawNotes(brush, game);
  for (const fan of game.fans) drawFan(brush, fan, beat);
  // The keys stand before the listeners, below their faces. A gamepad's cross does what the arrows do.
  const column = glyphMode === "pad" ? 1 : 0;
  for (let lane = 0; lane < LANE_X.length; lane++) brush.key(LANE_KEYS[lane]![column], LANE_X[lane], 684, 22);
  drawLove(brush, game.love);
  if (game.judgeT > 0) {
    const fill = game.judge === "Desafinou!" ? "#ffb0a0" : "#ffe45c";
    brush.word(translate(game.judge), 665, 160, 44, { fill });
  }
  if (game.time < LEAD_IN) brush.word(String(Math.ceil(LEAD_IN - game.time)), 665, 360, 64);
}

/** A cone of light from above on somebody whose feet are at (x, y). */
function drawSpotlight({ context }: Brush, x: number, y: number): void {
  context.fillStyle = "#fff2a02e";
  context.beginPath();
  context.moveTo(x - 40, -WING_Y);
  context.lineTo(x + 40, -WING_Y);
  context.lineTo(x + 150, y);
  context.ellipse(x, y, 150, 26, 0, 0, Math.PI);
  context.fill();
}

function drawStage(brush: Brush): void {
  const [left, width] = [-WING_X, WING_X + 420];
  for (let x = 392; x > left; x -= 112) brush.box(x, 506, 16, 44, "#5a3220");
  brush.box(left, 470, width, 40, "#8a4f2a");
  brush.box(left, 470, width, 10, "#b9783f");
  brush.box(left, 488, width, 4, "#6e3f26");
  brush.box(left, 506, width, 4, "#351d17");
  brush.shadow(230, 480, 90);
}

function drawLane(brush: Brush, x: number, flash: number): void {
  const { context } = brush;
  context.globalAlpha = 0.1 + 0.25 * flash;
  brush.box(x - 48, LANE_TOP, 96, 540, "#ffffff");
  context.globalAlpha = 1;
  brush.disc(x, HIT_LINE_Y, 40, null, "#ffffff");
}

function drawNotes(brush: Brush, { notes, time }: SingGame): void {
  for (const { t, lane, done } of notes) {
    const way = 1 - (t - time) / NOTE_TRAVEL;
    if (done || way < 0 || way > 1.2) continue;
    const y = LANE_TOP + (HIT_LINE_Y - LANE_TOP) * way;
    brush.disc(LANE_X[lane], y, 30, LANE_COLORS[lane], INK);
    brush.word("♪", LANE_X[lane], y - 18, 34, { fill: INK, line: 0 });
  }
}

function drawFan(brush: Brush, { key, x, faint }: SingFan, beat: number): void {
  if (faint <= 0) {
    brush.sprite(key, x, 730, 130, { rot: Math.sin(Math.PI * beat + x) * 0.06 });
    return;
  }
  brush.sprite(key, x, 730, 130, { rot: 1.2, alpha: 0.75 });
  brush.word("✕ ✕", x + 30, 650, 22);
}

function drawLove(brush: Brush, love: number): void {
  brush.bar(980, 80, 240, 22, love / 100, "#ff8fa0");
  brush.word(`${HEART} ${translate("Senhor Wrigglet")}`, 1100, 112, 24);
}
