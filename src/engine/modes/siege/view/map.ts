// The map, which goes on for ever: a winding path with a castle for each siege and the boss on top of it.
import { bossOf } from "../rules/bosses";
import { drawCampFence, isCampGround } from "./camp";
import { drawCountryside, isBuiltOn, riverY } from "./countryside";
import {
  MAP_TITLE_H,
  mapMax,
  nodeX,
  nodeY,
  roadX,
  SIEGE_VIEW_W,
  SIEGES_TO_A_RIVER,
  type SiegeLayout,
  wayAt,
} from "./layout";
import type { TextLook } from "./lettering";
import { Phrase, word } from "./phrases";
import { bossSpriteName } from "./pictures";
import { idleFrame, type Scene } from "./scene";
import { drawWoods } from "./woods";

const INK = "#1d1430";
const GRASS = 64;
const BOSS_SIZE = 40;
const OUT_OF_SIGHT = 60;
/** The colour of bosses whose sieges are still locked. The player sees only their shape. */
const SHADOW = "rgba(38,30,74,0.74)";
const SHADOW_RIM = "#c3c0ea";
const GOLD_LINE = "#ffd23f";
/** The frame around the chosen castle, of which only the corners are drawn. */
const FRAME = { w: 37, h: 60, corner: 9, line: 2 } as const;
const FREE_BESIDE_PATH = 40;
/** How far the rats' camp lies below the first castle. */
const CAMP_BELOW = 44;

/** Half the width of a castle with its boss. */
const NODE_SIDE = 20;
/** The width of a digit as a share of the letters' size. */
const DIGIT_WIDTH = 0.84;

/** On a phone held sideways the map is small, but its texts stay readable. */
const LETTERS = { size: 8, least: 12 };
const TITLE: TextLook = { ...LETTERS, colour: "#ffd23f", align: "left", widest: 150 };
const GOLD: TextLook = { ...LETTERS, colour: "#fff", align: "right" };
const OPEN_NUMBER: TextLook = { ...LETTERS, colour: "#fff" };
const LOCKED_NUMBER: TextLook = { ...LETTERS, colour: "#a0a0a8" };
const STAR: TextLook = { ...LETTERS, colour: "#ffd23f" };
const NO_STAR: TextLook = { ...LETTERS, colour: "#6f6a86" };
const gold = new Phrase((amount) => String(amount));

export function drawMap(scene: Scene): void {
  drawMeadow(scene);
  drawLand(scene);
  const { mapY, unlocked } = scene.state;
  const last = mapMax(unlocked);
  for (let siege = SIEGES_TO_A_RIVER; siege < last; siege += SIEGES_TO_A_RIVER)
    drawRiver(scene, riverY(siege) + mapY);
  for (let siege = 1; siege < last; siege++) drawPath(scene, siege);
  drawGlow(scene, chosenSiege(scene));
  for (let siege = last; siege > 0; siege--) drawNode(scene, siege);
  drawHeader(scene);
}

function drawMeadow({ layout, stage, state }: Scene): void {
  const { x, y, w, h } = layout.view;
  const shift = Math.floor(state.mapY) % GRASS;
  for (let top = Math.floor(y / GRASS - 1) * GRASS + shift; top < y + h; top += GRASS) {
    for (let left = Math.floor(x / GRASS) * GRASS; left < x + w; left += GRASS)
      stage.picture("grass", left, top);
  }
}

/** Draws what lies beside the path, and the rats' camp where the path begins. */
function drawLand({ layout, stage, state }: Scene): void {
  const { x, y, w, h } = layout.view;
  const shift = Math.floor(state.mapY);
  drawCountryside(stage, x, x + w, y, y + h, shift, state.time);
  drawWoods(stage, Math.floor(x), x + w, y, y + h, shift, isKeptFree);
  const camp = nodeY(1, state.mapY) + CAMP_BELOW;
  if (camp >= y + h) return;
  drawCampFence(stage, x, x + w, Math.round(camp));
  stage.picture("camp", 0, Math.round(camp));
}

/** Whether no tree may stand at this place, because of the path, a river, a farm or the camp. The place is one on a
 * map that isn't scrolled. */
function isKeptFree(x: number, y: number): boolean {
  const way = wayAt(y);
  if (Math.abs(x - roadX(way)) < FREE_BESIDE_PATH || isBuiltOn(x, y)) return true;
  const river = Math.max(1, Math.round((way + 0.5) / SIEGES_TO_A_RIVER)) * SIEGES_TO_A_RIVER;
  if (Math.abs(y - 4 - riverY(river)) < 18) return true;
  const below = y - nodeY(1, 0) - CAMP_BELOW;
  return isCampGround(below) || (below > 0 && x > -12 && x < SIEGE_VIEW_W + 12);
}

function isVisible({ layout }: Scene, y: number): boolean {
  return y > layout.view.y - OUT_OF_SIGHT && y < layout.view.y + layout.view.h + OUT_OF_SIGHT;
}

function drawRiver(scene: Scene, middle: number): void {
  if (!isVisible(scene, middle)) return;
  const { layout, stage, state } = scene;
  const y = Math.round(middle);
  const left = Math.floor(layout.view.x);
  const right = layout.view.x + layout.view.w + 1;
  stage.rect("#e0b96a", left, y - 8, right - left, 16);
  stage.rect("#b98a4a", left, y - 8, right - left, 1);
  stage.rect("#0f5f80", left, y - 6, right - left, 12);
  stage.rect("#1b8fb0", left, y - 5, right - left, 11);
  for (let x = left - 18 + Math.floor((8 * state.time) % 18); x < right; x += 18) {
    stage.rect("#4fd0d8", x, y - 3, 5, 1);
    stage.rect("#4fd0d8", x + 8, y + 2, 5, 1);
  }
}

/** Draws the road to the next siege, with planks where it crosses a river. */
function drawPath(scene: Scene, siege: number): void {
  const { stage } = scene;
  const { mapY, unlocked } = scene.state;
  const from = nodeY(siege, mapY);
  if (!isVisible(scene, from)) return;
  const to = nodeY(siege + 1, mapY);
  const open = siege < unlocked;
  const river = (siege + 1) % SIEGES_TO_A_RIVER === 0 ? riverY(siege + 1) + mapY : Number.NaN;
  for (let y = Math.round(to); y < from; y += 2) {
    const x = Math.round(roadX(wayAt(y - mapY)));
    const planks = Math.abs(y - river) < 9;
    stage.rect(planks ? "#5a3420" : "#3f8f38", x - 9, y, 18, 2);
    if (planks) stage.rect((y >> 1) % 2 ? "#a0622f" : "#c98a4a", x - 8, y, 16, 2);
    else stage.rect(open ? "#e8cf96" : "#b99a68", x - 7, y, 14, 2);
  }
  for (let i = 1; i < 6; i++) {
    const y = Math.round(from + ((to - from) * i) / 6);
    if (Math.abs(y - river) < 12) continue;
    const x = Math.round(roadX(wayAt(y - mapY)));
    stage.rect(open ? "#c9a668" : "#957848", x - 3 + 3 * (i % 2), y, 4, 2);
  }
}

function drawNode(scene: Scene, siege: number): void {
  const { layout, letters, stage, state } = scene;
  const x = Math.round(nodeX(siege));
  const y = Math.round(nodeY(siege, state.mapY));
  if (!isVisible(scene, y)) return;
  if (layout.isUnderTitle(y)) return;
  const open = siege <= state.unlocked;
  drawKeep(scene, x, y, open);
  const sheet = bossSpriteName(bossOf(siege).sprite);
  const left = x - BOSS_SIZE / 2;
  const top = y - 47;
  if (open) stage.frame(sheet, (idleFrame(state.time) + siege) % 6, 0, BOSS_SIZE, left, top);
  else stage.silhouette(sheet, BOSS_SIZE, left, top, SHADOW, SHADOW_RIM);
  if (siege === chosenSiege(scene)) drawCorners(scene, x - 19, y - 47);
  const size = letterSize(layout);
  const middle = x + labelShift(siege, 1.7 * size);
  letters.write(number(siege), middle, y + 13 + 0.75 * size, open ? OPEN_NUMBER : LOCKED_NUMBER);
  const won = state.save.stars[siege] ?? 0;
  for (let i = 0; i < 3; i++) {
    const look = i < won ? STAR : NO_STAR;
    letters.write("★", middle + 1.125 * size * (i - 1), y + 13 + 1.75 * size, look);
  }
}

const chosenSiege = ({ state }: Scene) => state.chosen || state.unlocked;

/** Draws a pool of light on the ground around a castle. */
function drawGlow({ stage: { context }, state }: Scene, siege: number): void {
  const y = nodeY(siege, state.mapY) - 14;
  context.fillStyle = "rgba(255,236,130,0.3)";
  for (let radius = 26; radius < 43; radius += 8) {
    context.beginPath();
    context.arc(nodeX(siege), y, radius + Math.sin(5 * state.time), 0, 2 * Math.PI);
    context.fill();
  }
}

function drawCorners({ stage, state }: Scene, x: number, y: number): void {
  const { corner, h, line, w } = FRAME;
  stage.context.globalAlpha = 0.6 + 0.4 * Math.sin(5 * state.time);
  for (let i = 0; i < 4; i++) {
    const atRight = i % 2 === 1;
    const atFoot = i > 1;
    stage.rect(GOLD_LINE, atRight ? x + w - corner : x, atFoot ? y + h - line : y, corner, line);
    stage.rect(GOLD_LINE, atRight ? x + w - line : x, atFoot ? y + h - corner : y, line, corner);
  }
  stage.context.globalAlpha = 1;
}

function letterSize(layout: SiegeLayout): number {
  return Math.max(LETTERS.size, layout.length(LETTERS.least));
}

/** How far a castle's number and stars are moved sideways, so that they don't cover the castle below. `half` is half
 * their width. */
function labelShift(siege: number, half: number): number {
  if (siege === 1) return 0;
  const below = nodeX(siege - 1) - nodeX(siege);
  const short = Math.max(0, half + NODE_SIDE - Math.abs(below));
  return Math.round(below > 0 ? -short : short);
}

const numbers: string[] = [];

function number(siege: number): string {
  numbers[siege] ??= String(siege);
  return numbers[siege];
}

/** The places of single stones in the wall, counted from the middle of the castle. */
const WALL_STONES = [
  [-12, -6],
  [5, -3],
  [-9, 1],
  [8, 3],
] as const;

function drawKeep({ stage }: Scene, x: number, y: number, open: boolean): void {
  const face = open ? "#a9b6c4" : "#7d86b4";
  const light = open ? "#dfe7ee" : "#9aa2cc";
  const shade = open ? "#76859a" : "#565c8a";
  stage.rect("rgba(20,50,40,0.35)", x - 17, y + 10, 36, 5);
  stage.rect(INK, x - 15, y - 9, 30, 22);
  for (let i = 0; i < 4; i++) {
    stage.rect(INK, x - 15 + i * 8, y - 14, 6, 6);
    stage.rect(face, x - 14 + i * 8, y - 13, 4, 6);
    stage.rect(light, x - 14 + i * 8, y - 13, 4, 1);
  }
  stage.rect(face, x - 14, y - 8, 28, 20);
  stage.rect(shade, x + 11, y - 8, 3, 20);
  stage.rect(shade, x - 14, y + 9, 28, 3);
  for (const [dx, dy] of WALL_STONES) {
    stage.rect(shade, x + dx, y + dy, 5, 3);
    stage.rect(light, x + dx, y + dy, 4, 2);
  }
  stage.rect(INK, x - 4, y, 8, 12);
  stage.rect(INK, x - 3, y - 1, 6, 1);
  stage.rect(open ? "#8a4f2a" : "#3a2f63", x - 3, y + 1, 6, 11);
  stage.rect(INK, x, y + 1, 1, 11);
}

function drawHeader({ layout, letters, stage, state }: Scene): void {
  const { view } = layout;
  const top = Math.floor(view.y);
  const middle = view.y + layout.padT + MAP_TITLE_H / 2;
  stage.rect("#1b1320", Math.floor(view.x), top, Math.ceil(view.w) + 1, MAP_TITLE_H + layout.padT);
  letters.write(word("REINO DO QUEIJO"), 6, middle, TITLE);
  const amount = gold.of(state.save.gold);
  const right = SIEGE_VIEW_W - 6;
  // A long number moves the coin to the left.
  const coin = Math.min(172, right - 12 - DIGIT_WIDTH * letterSize(layout) * amount.length);
  stage.picture("coin", Math.round(coin), Math.round(middle - 5));
  letters.write(amount, right, middle + 0.5, GOLD);
}
