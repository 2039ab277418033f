// Draws the board: its ground, the roads, their ends, and the units on them.
import { SLIDE_TIME } from "../playback";
import type { DominoSiegeBattle } from "../rules/battle";
import type { PlacedSlab, SiegeEnd } from "../rules/events";
import {
  BOSS,
  type Cell,
  CLOSED,
  cellKey,
  keyColumn,
  keyRow,
  OPEN,
  PLAYER,
  RIVER,
  ROCK,
  WALL,
} from "../rules/field";
import { boardY, cellX, cellY, SIEGE_TILE, type SiegeLayout } from "./layout";
import { WATERS } from "./pictures";
import { idleFrame, type Scene } from "./scene";

const INK = "#1d1430";
const PLAYER_GOAL = "rgba(255,210,63,0.35)";
const DANGER = "rgba(226,72,58,0.35)";
const GRID_LINES = "rgba(20,70,30,0.2)";
const ROAD_BED = "#5a3220";
const SLIDE_HEIGHT = 10;
const DASHES = [2, 2];
const NO_DASHES: number[] = [];

export function drawBoard(scene: Scene, battle: DominoSiegeBattle): void {
  if (battle.spec.mode === "cerco") drawMeadow(scene, battle);
  else drawBridge(scene, battle);
  drawRoads(scene, battle);
  drawObstacles(scene, battle);
  for (const { end } of scene.playback.walkers.list) drawEnd(scene, battle, end);
}

/** Reads cells by index, since destructuring them would leave garbage in every frame. */
function tint({ stage }: Scene, { spec }: DominoSiegeBattle, cells: readonly Cell[], colour: string): void {
  for (let i = 0; i < cells.length; i++) {
    const cell = cells[i];
    stage.rect(colour, cellX(cell[0]), cellY(spec.mode, cell[1]), SIEGE_TILE, SIEGE_TILE);
  }
}

function drawMeadow(scene: Scene, battle: DominoSiegeBattle): void {
  const { stage, playback, state } = scene;
  const { cols, rows, goal, towers } = battle.spec;
  const x = cellX(0);
  const y = boardY("cerco");
  const w = cols * SIEGE_TILE;
  const h = rows * SIEGE_TILE;
  for (let r = 0; r < rows; r++) {
    for (let c = 0; c < cols; c++) {
      if (battle.grid[r][c] !== RIVER) continue;
      stage.picture(WATERS[Math.floor(2 * state.time + c) % 2], cellX(c), cellY("cerco", r));
    }
  }
  for (let c = 1; c < cols; c++) stage.rect(GRID_LINES, cellX(c), y, 1, h);
  for (let r = 1; r < rows; r++) stage.rect(GRID_LINES, x, cellY("cerco", r), w, 1);
  tint(scene, battle, goal[PLAYER], PLAYER_GOAL);
  for (let i = 0; i < towers.length; i++) {
    if (playback.towersStand[i]) tint(scene, battle, towers[i], DANGER);
  }
}

function drawBridge(scene: Scene, battle: DominoSiegeBattle): void {
  const { stage } = scene;
  const { cols, rows, goal } = battle.spec;
  for (let r = 0; r < rows; r++) {
    for (let c = 0; c < cols; c++) {
      if (battle.grid[r][c] === CLOSED) continue;
      stage.picture("gorge_deck", cellX(c), cellY("ponte", r));
    }
  }
  tint(scene, battle, goal[PLAYER], PLAYER_GOAL);
  tint(scene, battle, goal[BOSS], DANGER);
}

/** Draws the chests a little larger than their cells, but none over which a road has been built. */
export function drawChests({ layout, screen, state }: Scene, { chests, occ, spec }: DominoSiegeBattle): void {
  const scale = crisp(LARGER_CHEST, layout);
  for (const key of chests) {
    if (occ.has(key)) continue;
    const column = keyColumn(key);
    const x = cellX(column) + (SIEGE_TILE - CHEST.w * scale) / 2;
    const y = cellY(spec.mode, keyRow(key)) + (SIEGE_TILE - CHEST.h * scale) / 2;
    screen.picture("chest", x, y + Math.round(0.8 * Math.sin(3 * state.time + column)), scale);
  }
}

function drawRoads(scene: Scene, battle: DominoSiegeBattle): void {
  const { stage, playback } = scene;
  const { placed, roundValue, spec } = battle;
  for (let i = 0; i < playback.shown; i++) {
    const { cells } = placed[i];
    for (let k = 0; k < cells.length; k++) {
      const cell = cells[k];
      stage.rect(ROAD_BED, cellX(cell[0]) - 1, cellY(spec.mode, cell[1]) - 1, 18, 18);
    }
  }
  for (let side = 0; side < spec.start.length; side++) {
    const cell = spec.start[side];
    // Under a figure, the stone's edges would look like a frame around his feet.
    if (playback.walkers.isOn(cell[0], cell[1])) continue;
    const x = cellX(cell[0]);
    const y = cellY(spec.mode, cell[1]);
    stage.half(x, y, roundValue, undefined, 7 + side);
    stage.box(INK, x, y, SIEGE_TILE, SIEGE_TILE);
    stage.rect(side === BOSS ? "#e2483a" : "#2f6fd0", x + 11, y + 1, 4, 4);
  }
  for (let i = 0; i < playback.shown; i++) drawSlab(scene, battle, placed[i]);
}

function drawSlab({ playback, stage, state }: Scene, { spec }: DominoSiegeBattle, slab: PlacedSlab): void {
  const { cells, owner, tile, vals } = slab;
  const born = playback.bornAt.get(slab);
  const fallen = born === undefined ? 1 : Math.min(1, (state.time - born) / SLIDE_TIME);
  const lift = fallen < 1 ? Math.round((1 - fallen * fallen) * SLIDE_HEIGHT) : 0;
  stage.context.globalAlpha = 0.3 + 0.7 * fallen;
  let left = cells[0][0];
  let top = cells[0][1];
  for (let i = 0; i < cells.length; i++) {
    const cell = cells[i];
    left = Math.min(left, cell[0]);
    top = Math.min(top, cell[1]);
    stage.half(cellX(cell[0]), cellY(spec.mode, cell[1]) - lift, vals[i], tile.sp, tile.id + i);
  }
  const x = cellX(left);
  const y = cellY(spec.mode, top) - lift;
  const lying = cells.length > 1 && cells[0][1] === cells[1][1];
  const w = lying ? 2 * SIEGE_TILE : SIEGE_TILE;
  const h = cells.length > 1 && !lying ? 2 * SIEGE_TILE : SIEGE_TILE;
  const edge = owner === BOSS ? "#7a1f2b" : ROAD_BED;
  if (owner === BOSS) stage.rect("rgba(125,79,184,0.28)", x, y, w, h);
  stage.box(edge, x, y, w, h);
  if (lying) stage.rect(edge, x + 15, y + 2, 1, 12);
  else if (cells.length > 1) stage.rect(edge, x + 2, y + 15, 12, 1);
  stage.context.globalAlpha = 1;
}

function drawObstacles({ stage }: Scene, battle: DominoSiegeBattle): void {
  const { grid, occ, spec } = battle;
  for (let r = 0; r < spec.rows; r++) {
    for (let c = 0; c < spec.cols; c++) {
      const ground = grid[r][c];
      if (ground === OPEN) continue;
      if (ground === ROCK && !occ.has(cellKey(c, r))) stage.picture("rock", cellX(c), cellY(spec.mode, r));
      else if (ground === WALL) stage.picture("tree", cellX(c), cellY(spec.mode, r) - 4);
    }
  }
}

function drawEnd({ stage, state }: Scene, { spec }: DominoSiegeBattle, end: Readonly<SiegeEnd>): void {
  if (end.dead) return;
  const { context } = stage;
  const x = cellX(end.c);
  const y = cellY(spec.mode, end.r);
  if (end.v === 0) {
    stage.rect("rgba(0,0,0,0.4)", x, y, SIEGE_TILE, SIEGE_TILE);
    stage.picture("rubble", x + 1, y + 1);
  }
  const pulse = 0.5 + 0.5 * Math.sin(5 * state.time);
  context.globalAlpha = end.owner === BOSS ? 0.4 + 0.4 * pulse : 0.5 + 0.5 * pulse;
  context.setLineDash(DASHES);
  stage.box(end.owner === BOSS ? "#ff5046" : "#ffd23f", x - 1, y - 1, SIEGE_TILE + 2, SIEGE_TILE + 2);
  context.setLineDash(NO_DASHES);
  context.globalAlpha = 1;
}

const RAT_SIZE = 24;
const CAT_SIZE = 22;
const FIRST_STEP = 6;
const STEPS = 8;
const LARGER = 1.95;
const CHEST = { w: 14, h: 11 } as const;
const LARGER_CHEST = 1.3;
const SHADOW = "rgba(20,40,30,0.3)";
/** The width of each row of a figure's shadow. A smaller oval lies on a larger one, so that the edge is soft. */
const SHADOW_ROWS = [
  [10, 14, 16, 16, 14, 10],
  [0, 8, 12, 12, 8, 0],
] as const;

/** Adjusts a scale so that each pixel of a picture takes a whole or half number of screen pixels. */
const crisp = (scale: number, { s }: SiegeLayout) => Math.round(2 * scale * s) / 2 / s;

function drawShadow({ screen }: Scene, middle: number, top: number, scale: number): void {
  for (const rows of SHADOW_ROWS) {
    for (let i = 0; i < rows.length; i++)
      screen.rect(SHADOW, middle - (rows[i] / 2) * scale, top + i * scale, rows[i] * scale, scale);
  }
}

/** Draws the figures larger than the board. */
export function drawWalkers(scene: Scene): void {
  const { layout, playback, screen, state } = scene;
  const scale = crisp(LARGER, layout);
  for (const { end, moving, row, sheet, x, y } of playback.walkers.list) {
    const size = end.owner === BOSS ? CAT_SIZE : RAT_SIZE;
    const frame = moving ? FIRST_STEP + (Math.floor(10 * state.time) % STEPS) : idleFrame(state.time);
    const left = Math.round(x - (size / 2) * scale);
    const top = Math.round(y + (2 - size) * scale);
    drawShadow(scene, left + (size / 2) * scale, top + (size - 5) * scale, scale);
    screen.frame(sheet, frame, row, size, left, top, scale);
  }
}
