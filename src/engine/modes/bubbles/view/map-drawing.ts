// Draws the endless map, in map units: a winding line of levels with their numbers and stars.
import { translate } from "../../../texts/translate";
import { BUBBLE_SIZE } from "../rules/field";
import { isBossLevel, worldOf } from "../rules/levels";
import { type BubbleState, isOpen } from "../rules/state";
import type { Brush } from "./brush";
import type { LevelMap } from "./level-map";
import { BUBBLE_PICTURES, ballPicture, bossPicture, monkeyPicture } from "./pictures";

/** Levels that are farther outside the window than this aren't drawn. */
const MARGIN = 30;
const STARS = ["", "★", "★★", "★★★"];
const BOSS_PICTURE = 30;
const LINK_GAP = 12;
const LINK_STEP = 6;
/** The dots between levels leave this much room for a level's number. */
const NUMBER = { width: 20, height: 12 } as const;

export function drawMap(brush: Brush, state: BubbleState, map: LevelMap, time: number): void {
  const visible = (level: number) => {
    const y = map.nodeY(level);
    return y >= -MARGIN && y <= map.height + MARGIN;
  };
  for (let level = map.first; level < map.last; level++) {
    if (visible(level) || visible(level + 1)) drawLink(brush, state, map, level);
  }
  // Lower levels are drawn later, so they lie on top.
  for (let level = map.last; level >= map.first; level--) {
    if (visible(level)) drawNode(brush, state, map, level, time);
  }
}

function drawLink(brush: Brush, state: BubbleState, map: LevelMap, level: number): void {
  const x = map.nodeX(level);
  const y = map.nodeY(level);
  const dx = map.nodeX(level + 1) - x;
  const dy = map.nodeY(level + 1) - y;
  const length = Math.hypot(dx, dy);
  const colour = isOpen(state, level + 1) ? "#fff3b0" : "#a9855c";
  const number = map.nodeY(level + 1) + numberBelow(state, level + 1);
  const first = Math.max(LINK_GAP, radiusOf(state, level) + LINK_STEP);
  for (let along = first; along <= length - LINK_GAP; along += LINK_STEP) {
    const part = along / length;
    const dotX = Math.round(x + dx * part);
    const dotY = Math.round(y + dy * part);
    // A dot beside a digit would look like a decimal point.
    if (Math.abs(dotX - x - dx) < NUMBER.width / 2 && Math.abs(dotY - number) < NUMBER.height / 2) continue;
    brush.rect("#4a2c14", dotX - 2, dotY - 2, 4, 4);
    brush.rect(colour, dotX - 1, dotY - 1, 2, 2);
  }
}

function radiusOf(state: BubbleState, level: number): number {
  return level === state.unlocked ? BUBBLE_SIZE : BUBBLE_SIZE / 2;
}

/** How far a level's number stands below its middle. */
function numberBelow(state: BubbleState, level: number): number {
  return isBossLevel(level) ? 24 : radiusOf(state, level) + 7;
}

function drawNode(brush: Brush, state: BubbleState, map: LevelMap, level: number, time: number): void {
  const open = isOpen(state, level);
  const current = level === state.unlocked;
  const boss = isBossLevel(level);
  const x = map.nodeX(level);
  const y = map.nodeY(level);
  const bob = current ? 1.5 * Math.sin(4 * time) : 0;
  const half = radiusOf(state, level);
  const { context } = brush;

  if (map.chosen === level) drawChoice(brush, x, y, boss ? 22 : half + 3);
  if (boss) drawBoss(brush, level, open, x, y, bob);
  else if (current) {
    brush.frame(
      monkeyPicture(colourOf(level)),
      Math.round(x),
      Math.round(y + bob),
      10 * time,
      2 * BUBBLE_SIZE,
    );
  } else brush.picture(open ? ballPicture(colourOf(level)) : "stone", x, y, BUBBLE_SIZE);
  context.globalAlpha = 1;

  brush.text(String(level), x, y + numberBelow(state, level), boss ? 9 : 7, open ? "#fff" : "#c8c8d8", true);
  const stars = STARS[state.save.stars[level] ?? 0];
  if (stars) brush.text(stars, x, y - half - 2, 6, "#ffd23f", true);
  if (current) drawSign(brush, Math.round(x), Math.round(y + bob) - 16);
}

/** Draws the sign on the hood of the monkey who waits at the current level. Above him stands the next level's number. */
function drawSign(brush: Brush, x: number, y: number): void {
  brush.rect("#1d1430", x - 16, y - 6, 32, 12);
  brush.rect("#8a4f2a", x - 15, y - 5, 30, 10);
  brush.rect("#b9783f", x - 15, y - 5, 30, 1);
  brush.text(translate("JOGAR"), x, y + 0.5, 7, "#ffe27a", true);
}

function colourOf(level: number): number {
  return (level + worldOf(level)) % 6;
}

function drawBoss(brush: Brush, level: number, open: boolean, x: number, y: number, bob: number): void {
  const key = bossPicture(level);
  const image = BUBBLE_PICTURES.image(key);
  if (!image) return;
  const { context } = brush;
  brush.rect("rgba(0,0,0,0.35)", Math.round(x) - 22, Math.round(y) + 19, 44, 2);
  context.fillStyle = open ? "#d9402e" : "#555566";
  context.beginPath();
  context.arc(x, y, 19, 0, 2 * Math.PI);
  context.fill();
  const scale = Math.min(2, Math.floor(BOSS_PICTURE / Math.max(image.width, image.height)));
  brush.picture(key, x, y + bob, image.width * scale);
}

/** Marks the level that was chosen by keys. */
function drawChoice({ context }: Brush, x: number, y: number, radius: number): void {
  context.strokeStyle = "#fff";
  context.lineWidth = 2;
  context.beginPath();
  context.arc(x, y, radius, 0, 2 * Math.PI);
  context.stroke();
}
