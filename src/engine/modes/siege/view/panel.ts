// Draws the player's panel: what he may do now, his slabs, the open crests of his roads, the pile and what each crest
// is worth. It stands below the battle, or beside it in a wide window.
import { translate } from "../../../texts/translate";
import type { DominoSiegeBattle } from "../rules/battle";
import { BOSS, PLAYER } from "../rules/field";
import type { SiegeRefusal } from "../siege-state";
import type { Brush } from "./brush";
import { PANEL_TOP, SIEGE_SIDE_PANEL_W, SIEGE_VIEW_W, type SiegeLayout } from "./layout";
import type { TextLook } from "./lettering";
import { Phrase, word } from "./phrases";
import { CRESTS } from "./pictures";
import type { Scene } from "./scene";

const GOLD = "#ffd23f";
const BRIGHT = "#fff6e0";
const PINK = "#ff9ec7";
const CREAM = "#ffe9c0";
const WOOD = "#6b4326";
const WOOD_LINE = "#5a3620";
const EDGE = "#2b1a14";
const WOOD_LIGHT = "#a8693a";
const SHELF_WOOD = "#4a2d1c";
const SHELF_EDGE = "#33201a";

const looks = (size: number, widest: number) => ({
  own: { size, colour: BRIGHT, widest } as TextLook,
  boss: { size, colour: PINK, widest } as TextLook,
});
const STATUS = looks(8, 206);
const SIDE_STATUS = looks(9, SIEGE_SIDE_PANEL_W.least - 24);
const LABEL: TextLook = { size: 7, colour: CREAM, align: "left", widest: 25 };
const SIDE_LABEL: TextLook = { size: 8, colour: CREAM, align: "left", widest: 34 };
const PILE_COUNT: TextLook = { size: 7, colour: CREAM, align: "left" };
const SIDE_PILE_COUNT: TextLook = { size: 8, colour: CREAM, align: "right", widest: 62 };
const BUTTON: TextLook = { size: 9, colour: "#fff", widest: 72 };
const WORTH: TextLook = { size: 7, colour: "#fff", align: "left" };
const SIDE_WORTH: TextLook = { size: 8, colour: "#fff" };

/** The middle of the status line on the panel beside the battle. */
const SIDE_STATUS_Y = 14.5;
/** From line to line there is room for the accents of capitals. */
const SIDE_STATUS_STEP = 11;
/** The middle of the row with the road ends and the pile, on the panel beside the battle. */
const SIDE_ROW_Y = 240;
/** The least width of the panel beside the battle that has room for the pile's name next to three open crests. */
const NAMES_PILE_FROM = 174;

const DIGITS = ["0", "1", "2", "3", "4", "5", "6"];
const pileCount = new Phrase((n) => `×${n}`);
const namedPileCount = new Phrase((n) => translate("PEDREIRA {n}", { n }));
const BUY = { face: "#2f6fd0", light: "#6fb4ff", dark: "#1e3f86" };
const PASS = { face: "#a82a34", light: "#e2483a", dark: "#661a2b" };

export function drawPanel(scene: Scene, battle: DominoSiegeBattle): void {
  drawWood(scene);
  drawStatus(scene, battle);
  drawHand(scene, battle);
  drawEnds(scene);
  drawPile(scene, battle);
  if (scene.state.myTurn && scene.state.moves.length === 0) drawButton(scene, battle);
  drawLegend(scene);
}

function drawWood({ layout, screen }: Scene): void {
  if (layout.landscape) {
    drawSidePanel(layout, screen);
    return;
  }
  const { x, w } = layout.view;
  const h = layout.panelH + layout.padB + 1;
  screen.rect(WOOD, x, PANEL_TOP, w, h);
  for (let y = 12; y < h; y += 24) screen.rect(WOOD_LINE, x, PANEL_TOP + y, w, 1);
  screen.rect(EDGE, x, PANEL_TOP, w, 1);
}

/** Draws the sunken tray in which the slabs stand. */
function drawTray(screen: Brush, x: number, y: number, w: number, h: number): void {
  screen.rect(SHELF_EDGE, x - 1, y - 2, w + 2, h + 3);
  screen.rect(SHELF_WOOD, x, y, w, h);
  screen.rect(WOOD_LIGHT, x - 1, y + h + 1, w + 2, 1);
}

/** Draws a board of planks from the window's top to its foot, with a shelf for the slabs. */
function drawSidePanel({ panelW, panelX: x, shelf, view }: SiegeLayout, screen: Brush): void {
  const w = panelW + 1;
  screen.rect(WOOD, x, view.y, w, view.h);
  for (let at = 23; at < w; at += 23) screen.rect(WOOD_LINE, x + at, view.y, 1, view.h);
  screen.rect(EDGE, x - 2, view.y, 6, view.h);
  screen.rect(WOOD_LIGHT, x - 1, view.y, 3, view.h);
  drawTray(screen, shelf.x, shelf.y, shelf.w, shelf.h);
}

const REFUSALS: Readonly<Record<SiegeRefusal, string>> = {
  crest: "NÃO CASA: ESCOLHA UMA LAJE QUE BRILHA",
  room: "SEM ESPAÇO: ESCOLHA UMA LAJE QUE BRILHA",
  block: "TRANCAR: ESCOMBRO + BRASÃO IGUAL",
};

function statusOf({ state }: Scene, battle: DominoSiegeBattle): string {
  if (!state.myTurn) return battle.turn === BOSS && !battle.roundOver ? "VEZ DO CHEFE..." : "";
  if (state.moves.length === 0)
    return battle.pile.length > 0 ? "SEM JOGADA: COMPRE DA PEDREIRA" : "SEM JOGADA: PASSE A VEZ";
  if (state.sel < 0) return "SUA VEZ: ESCOLHA UMA LAJE QUE BRILHA";
  if (state.pickN1) return "PARA ONDE A LAJE APONTA?";
  return state.refusal ? REFUSALS[state.refusal] : "TOQUE OU ARRASTE ATÉ ONDE BRILHA";
}

function drawStatus(scene: Scene, battle: DominoSiegeBattle): void {
  const { layout, letters, state } = scene;
  const key = statusOf(scene, battle);
  if (!key) return;
  const whose = state.myTurn ? "own" : "boss";
  const text = word(key);
  if (!layout.landscape) {
    letters.write(text, SIEGE_VIEW_W / 2, PANEL_TOP + 7, STATUS[whose]);
    return;
  }
  const x = layout.panelX + layout.panelW / 2;
  const parts = linesOf(text);
  let y = SIDE_STATUS_Y - (SIDE_STATUS_STEP / 2) * (parts.length - 1);
  for (const line of parts) {
    letters.write(line, x, y, SIDE_STATUS[whose]);
    y += SIDE_STATUS_STEP;
  }
}

const lines = new Map<string, readonly string[]>();

/** Breaks a text after its colon, since the panel beside the battle is narrow. */
function linesOf(text: string): readonly string[] {
  let parts = lines.get(text);
  if (!parts) {
    parts = text.split(/: |：/);
    lines.set(text, parts);
  }
  return parts;
}

function drawHand({ layout, screen, state }: Scene, { hands }: DominoSiegeBattle): void {
  const { context } = screen;
  const hand = hands[PLAYER];
  const { boxes, scale } = layout.handOf(hand.length);
  if (!layout.landscape) {
    const top = layout.handTop - 1;
    drawTray(screen, 3, top, SIEGE_VIEW_W - 6, layout.rowY - 3 - top);
  }
  // In a full tray, a slab that rises higher would cover the status line or the row above it.
  const isFull = !layout.landscape && boxes.length > 0 && boxes[0].y < layout.handTop + 12;
  const raised = (isFull ? 2 : 4) * scale;
  for (let i = 0; i < hand.length; i++) {
    const { x, y } = boxes[i];
    const selected = state.sel === i && state.myTurn;
    const dragged = state.drag?.moved && state.drag.ti === i;
    context.save();
    context.translate(x, y - (selected && !dragged ? raised : 0));
    context.scale(scale, scale);
    if (dragged) screen.box("rgba(255,233,192,0.35)", 0, 0, 16, 32);
    else {
      screen.rect("rgba(0,0,0,0.35)", 1, 2, 16, 32);
      screen.slab(0, 0, hand[i]);
      if (state.myTurn && !state.playable.has(i)) screen.rect("rgba(30,16,10,0.25)", 0, 0, 16, 32);
      else if (state.myTurn && state.hints)
        screen.box(selected ? "#fff" : GOLD, -1.5, -1.5, 19, 35, selected ? 1.5 : 1);
    }
    context.restore();
  }
}

/** Must be drawn last, since the slab lies over everything else. */
export function drawDraggedSlab({ screen, state }: Scene, { hands }: DominoSiegeBattle): void {
  const { drag } = state;
  const slab = drag?.moved && hands[PLAYER][drag.ti];
  if (!slab) return;
  screen.context.globalAlpha = 0.9;
  screen.slab(drag.x - 8, drag.y - 34, slab);
  screen.context.globalAlpha = 1;
}

function drawEnds({ layout, letters, playback, screen }: Scene): void {
  const { landscape, panelX } = layout;
  const x = landscape ? panelX + 10 : 6;
  const y = landscape ? SIDE_ROW_Y : layout.rowY + 10;
  letters.write(word("PONTA"), x, y, landscape ? SIDE_LABEL : LABEL);
  let place = x + (landscape ? 37 : 28);
  for (const { end } of playback.walkers.list) {
    if (end.owner === BOSS || end.dead) continue;
    screen.picture(CRESTS[end.v], place, y - 6);
    place += 14;
  }
}

function drawPile({ layout, letters, screen }: Scene, { pile }: DominoSiegeBattle): void {
  const { landscape, panelW, panelX, rowY } = layout;
  const x = landscape ? panelX + panelW - 26 : 88;
  const y = landscape ? SIDE_ROW_Y - 8 : rowY + 2;
  for (let i = 0; i < Math.min(3, pile.length); i++) screen.picture("back", x + i, y - 2 * i);
  const count = landscape && panelW >= NAMES_PILE_FROM ? namedPileCount : pileCount;
  if (landscape) letters.write(count.of(pile.length), x - 4, SIDE_ROW_Y, SIDE_PILE_COUNT);
  else letters.write(count.of(pile.length), 109, rowY + 10, PILE_COUNT);
}

function drawButton({ layout, letters, screen, state }: Scene, { pile }: DominoSiegeBattle): void {
  const { x, y, w, h } = layout.button;
  const { dark, face, light } = pile.length > 0 ? BUY : PASS;
  screen.rect(dark, x, y, w, h);
  screen.rect(face, x, y, w, h - 3);
  screen.rect(light, x, y, w, 1);
  const swell = 0.9 + 0.1 * Math.sin(6 * state.time);
  const text = word(pile.length > 0 ? "COMPRAR" : "PASSAR");
  letters.write(text, x + w / 2, y + h / 2 - 1, BUTTON, 1, swell);
}

/** Draws each crest with its worth, which stands below it on the panel beside the battle. */
function drawLegend({ layout, letters, screen }: Scene): void {
  const { landscape, panelH, panelW, panelX } = layout;
  for (let value = 0; value < CRESTS.length; value++) {
    const isRubble = value === 0;
    if (landscape) {
      const middle = panelX + panelW / 2 + Math.floor((panelW - 12) / CRESTS.length) * (value - 3);
      screen.picture(CRESTS[value], middle - (isRubble ? 7 : 5), 285);
      letters.write(DIGITS[value], middle, 304, SIDE_WORTH);
      continue;
    }
    const x = 8 + 29 * value;
    const y = PANEL_TOP + panelH - 14;
    screen.picture(CRESTS[value], x, y - 1);
    letters.write(DIGITS[value], x + (isRubble ? 16 : 14), y + 5, WORTH);
  }
}
