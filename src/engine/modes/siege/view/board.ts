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
import { boardY, cellX, cellY, SIEGE_TILE } from "./layout";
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
  drawChests(scene, battle);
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

function drawChests({ stage, state }: Scene, { chests, spec }: DominoSiegeBattle): void {
  for (const key of chests) {
    const column = keyColumn(key);
    const bob = Math.round(0.8 * Math.sin(3 * state.time + column));
    stage.picture("chest", cellX(column) + 1, cellY(spec.mode, keyRow(key)) + 1 + bob);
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
const LARGER = 1.5;
const SHADOW = "rgba(0,0,0,0.3)";

/** Draws the figures larger than the board. Each of their pixels takes a whole or half number of screen pixels, so that
 * they stay crisp. */
export function drawWalkers({ layout, playback, screen, state }: Scene): void {
  const scale = Math.round(2 * LARGER * layout.s) / 2 / layout.s;
  for (const { end, moving, row, sheet, x, y } of playback.walkers.list) {
    const size = end.owner === BOSS ? CAT_SIZE : RAT_SIZE;
    const frame = moving ? FIRST_STEP + (Math.floor(10 * state.time) % STEPS) : idleFrame(state.time);
    const left = Math.round(x - (size / 2) * scale);
    const top = Math.round(y + (2 - size) * scale);
    screen.rect(SHADOW, left + (size / 2 - 5) * scale, top + (size - 3) * scale, 10 * scale, 2 * scale);
    screen.frame(sheet, frame, row, size, left, top, scale);
  }
}
