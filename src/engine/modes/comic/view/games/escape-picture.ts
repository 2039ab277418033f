// Draws the game of the chase, with the forest above and the earth below.
import { DOWN } from "../../../../core/signs";
import { translate } from "../../../../texts/translate";
import { DIG_BUTTON, ESCAPE_GROUND_Y, type EscapeGame, SHORT_BREATH } from "../../rules/games/escape-game";
import { type Brush, WING_X } from "../brush";

const EARTH = "#6e3f26";
const HOLE = "#351d17";
const EARTH_Y = 628;
/** Clods in the earth, and the tips of the grass that hang down before it. */
const CLODS = Array.from({ length: 60 }, (_, i) => ({
  x: -WING_X + i * 32,
  y: 656 + ((i * 61) % 200),
  light: i % 3 > 0,
  root: 4 + 4 * ((i * 5) % 3),
}));
const HERO_HEIGHT = 175;
const HERO_FOOT = 620;

/** The chick's sprite in each state, and how far he leans towards the hero. */
const CHICK = {
  chase: { sprite: "pinto_paixao_anda", lean: 0 },
  wind: { sprite: "pinto_bravo", lean: -0.15 },
  peck: { sprite: "pinto_come", lean: 0.5 },
  confused: { sprite: "pinto_suado", lean: 0 },
} as const;

export function drawEscape(brush: Brush, game: EscapeGame): void {
  brush.backdrop("floresta", 0, -40, 1.05);
  brush.meadow(ESCAPE_GROUND_Y, EARTH_Y);
  brush.ground(EARTH_Y, EARTH);
  for (const { x, y, light, root } of CLODS) {
    brush.box(x, EARTH_Y, 12, root, "#58b34a");
    brush.box(x + 12, EARTH_Y, 16, 4, "#4a2d2c");
    brush.box(x, y, 20, 8, light ? "#a0622f" : "#5a3220");
    brush.box(x + 4, y - 4, 12, 4, light ? "#b9783f" : "#6e3f26");
  }
  brush.ellipse(game.mx, 618, 60, 14, HOLE);
  drawHero(brush, game);
  drawChick(brush, game);
  brush.bar(24, 74, 220, 18, game.breath, game.breath > SHORT_BREATH ? "#7fd3e8" : "#e2483a");
  brush.word(translate("Fôlego"), 30, 104, 22, { align: "left" });
  const { x, y, radius } = DIG_BUTTON;
  brush.disc(x, y, radius, game.digging() ? "#b9783fd9" : "#8a4f2ad9", HOLE, 5);
  brush.word(DOWN, x, y - 30, 60, { line: 0 });
}

/** Draws the part of the hero that is above the ground. */
function drawHero(brush: Brush, { mx, dir, dig, time }: EscapeGame): void {
  const { context } = brush;
  const wobble = Math.sin(10 * time) * 3 * (1 - dig);
  context.save();
  context.beginPath();
  context.rect(0, 0, 1280, HERO_FOOT);
  context.clip();
  brush.sprite("wrigglet_anda", mx, HERO_FOOT + HERO_HEIGHT * dig + wobble, HERO_HEIGHT, { flip: dir > 0 });
  context.restore();
}

function drawChick(brush: Brush, { mx, jx, jState, hop }: EscapeGame): void {
  const { sprite, lean } = CHICK[jState];
  const toHero = Math.sign(mx - jx);
  const jump = jState === "chase" ? Math.abs(Math.sin(hop)) * 16 : 0;
  brush.shadow(jx, 620, 90 - jump);
  brush.sprite(sprite, jx, 622 - jump, 230, { flip: toHero > 0, rot: lean * toHero });
}
