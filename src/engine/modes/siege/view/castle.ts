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

export const CASTLE_Y = 14;
/** The colour at the top of the sky. */
export const DUSK = "#4b4f96";
const ARCHER = 18;
const TOWERS_X = [2, 182] as const;
/** The cats that look over the wall to both sides of the gate. */
const GUARD = 22;
const GUARDS = { x: [40, 159], y: 43 } as const;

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

/** Draws the castle behind its front wall, without the sky's highest stars. They would look like dots between the boss's
 * name and his health. */
export function drawCastleBack(brush: Brush, x: number): void {
  brush.picture("castle_back", x, CASTLE_Y);
  brush.rect(DUSK, x, CASTLE_Y, SIEGE_VIEW_W, 12);
}

export function drawCastle(scene: Scene, battle: DominoSiegeBattle): void {
  const { stage, playback, state } = scene;
  const { x, y } = bossPos("cerco");
  const tremble = playback.effects.bossHit > 0 ? (Math.random() - 0.5) * 3 : 0;
  drawCastleBack(stage, 0);
  for (const left of GUARDS.x)
    stage.frame("min_gato_vira_lata", idleFrame(state.time, 4), TO_THE_PLAYER, GUARD, left, GUARDS.y);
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

const CLIFF_TOP = 164;
const CLIFF_W = 28;
/** Where trees stand on the cliffs. Most are seen only in wide windows. */
const TREES = [-102, -88, -52, -38, -27, 2, 222, 236, 262, 290, 303] as const;
/** The width of the cliff's picture, which is repeated away from the gorge. */
const ROCK_W = 64;

/** The land of a bridge duel, between these edges: sky, mountains, the gorge, and its cliffs to both sides. */
export function drawGorge(brush: Brush, left: number, right: number, top: number, foot: number): void {
  const { context } = brush;
  brush.rect(DUSK, left, top, right - left, foot - top);
  for (let x = Math.floor(left / SIEGE_VIEW_W) * SIEGE_VIEW_W; x < right; x += SIEGE_VIEW_W)
    brush.picture("gorge_sky", x, 0);
  brush.picture("gorge_deep", CLIFF_W, CLIFF_TOP);
  for (const x of TREES) brush.picture("tree", x, CLIFF_TOP - 18);
  drawCliff(brush, -left);
  context.save();
  context.translate(SIEGE_VIEW_W, 0);
  context.scale(-1, 1);
  drawCliff(brush, right - SIEGE_VIEW_W);
  context.restore();
}

/** Draws the left cliff, which goes on this far beyond the scene. */
function drawCliff(brush: Brush, beyond: number): void {
  for (let x = CLIFF_W - ROCK_W; x > -beyond - ROCK_W; x -= ROCK_W)
    brush.picture("gorge_cliff", x, CLIFF_TOP);
  brush.picture("gorge_edge", CLIFF_W, CLIFF_TOP);
}

export function drawCliffs(scene: Scene, battle: DominoSiegeBattle): void {
  const { x, y } = bossPos("ponte");
  drawBoss(scene, battle, x - BOSS_SIZE / 2, y - 38, TO_THE_LEFT, 1);
}
