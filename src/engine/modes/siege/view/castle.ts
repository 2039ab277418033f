// Draws what stands behind the board: the boss on his castle between the towers, or the cliffs of the bridge.
import type { DominoSiegeBattle } from "../rules/battle";
import type { Brush } from "./brush";
import { HIT_LIFE } from "./effects";
import { bossPos, SIEGE_VIEW_W } from "./layout";
import { bossSpriteName } from "./pictures";
import { idleFrame, type Scene } from "./scene";

const BOSS_SIZE = 40;
const HIT_FRAME = 14;
const FALL_FRAME = 20;
const LAST_FALL_FRAME = 8;
const FLASH = "rgba(226,40,40,0.55)";
const FLASH_FROM = 0.2;
const TO_THE_PLAYER = 0;
const TO_THE_LEFT = 2;

const ARCHER = 18;
const TOWERS_X = [2, 182] as const;

function bossFrame({ playback, state }: Scene, row: number): number {
  const { bossDead, bossHit } = playback.effects;
  if (bossDead > 0) return FALL_FRAME + Math.min(LAST_FALL_FRAME, Math.floor(8 * bossDead));
  if (bossHit > 0 && row === TO_THE_LEFT) return HIT_FRAME;
  if (bossHit > 0) return HIT_FRAME + (Math.floor((HIT_LIFE - bossHit) * HIT_FRAME) % 6);
  return idleFrame(state.time);
}

function drawBoss(scene: Scene, battle: DominoSiegeBattle, x: number, y: number, row: number, scale: number) {
  const { stage, playback } = scene;
  const sheet = bossSpriteName(battle.spec.boss.sprite);
  const frame = bossFrame(scene, row);
  if (playback.effects.bossHit > FLASH_FROM) stage.tinted(sheet, frame, row, BOSS_SIZE, x, y, scale, FLASH);
  else stage.frame(sheet, frame, row, BOSS_SIZE, x, y, scale);
}

export function drawCastle(scene: Scene, battle: DominoSiegeBattle): void {
  const { stage, playback, state } = scene;
  const { x, y } = bossPos("cerco");
  const tremble = playback.effects.bossHit > 0 ? (Math.random() - 0.5) * 3 : 0;
  stage.picture("castle_back", 0, 14);
  drawBoss(scene, battle, x - BOSS_SIZE + tremble, y - 78, TO_THE_PLAYER, 2);
  stage.picture("castle_front", 0, 58);
  if (!playback.effects.gateBroken) stage.picture("gate_bars", 68, 70);
  for (let i = 0; i < playback.towersStand.length; i++) {
    const left = TOWERS_X[i];
    if (playback.towersStand[i])
      stage.frame("tower_archer", idleFrame(state.time, 5), 0, ARCHER, left + 7, 20);
    else stage.picture("tower_broken", left, 60);
  }
}

const CLIFF_TOP = 166;
const CLIFF_W = 28;
/** The chasm's colours, from its edge down into the dark. */
const CHASM = [
  ["#2b2252", 168],
  ["#231b45", 214],
  ["#1b1438", 262],
] as const;

let sky: CanvasGradient | null = null;

function skyOf({ context }: Brush): CanvasGradient {
  if (!sky) {
    sky = context.createLinearGradient(0, 14, 0, 292);
    sky.addColorStop(0, "#2b3a86");
    sky.addColorStop(0.45, "#a35fa8");
    sky.addColorStop(1, "#e8906f");
  }
  return sky;
}

/** The land of a bridge duel, between these edges: sky, mountains, the chasm, and its cliffs to both sides. */
export function drawChasm(brush: Brush, left: number, right: number, top: number, foot: number): void {
  const { context } = brush;
  context.fillStyle = skyOf(brush);
  context.fillRect(left, top, right - left, foot - top);
  drawRidge(context, left, right);
  for (const [colour, from] of CHASM) brush.rect(colour, left, from, right - left, foot - from);
  drawCliff(brush, left, CLIFF_W, foot);
  drawCliff(brush, SIEGE_VIEW_W - CLIFF_W, right, foot);
}

function drawCliff(brush: Brush, left: number, right: number, foot: number): void {
  const w = right - left;
  brush.rect("#6e3f26", left, CLIFF_TOP, w, foot - CLIFF_TOP);
  for (let y = CLIFF_TOP + 6; y < foot; y += 7) brush.rect("#5a3220", left, y, w, 1);
  brush.rect("#58b34a", left, CLIFF_TOP - 2, w, 4);
  brush.rect("#8fdc5a", left, CLIFF_TOP - 2, w, 1);
}

function drawRidge(context: CanvasRenderingContext2D, left: number, right: number): void {
  context.fillStyle = "#4a3a7c";
  context.beginPath();
  context.moveTo(left, 130);
  const first = 24 * Math.floor(left / 24);
  for (let x = first; x <= right + 24; x += 24) context.lineTo(x, 96 + ((((37 * x) % 40) + 40) % 40));
  context.lineTo(right, 170);
  context.lineTo(left, 170);
  context.fill();
}

export function drawCliffs(scene: Scene, battle: DominoSiegeBattle): void {
  const { x, y } = bossPos("ponte");
  drawBoss(scene, battle, x - BOSS_SIZE / 2, y - 38, TO_THE_LEFT, 1);
}
