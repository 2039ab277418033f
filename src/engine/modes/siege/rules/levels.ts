// Makes the levels: the field, the boss and the health of both sides. A siege or a duel on the bridge depends only on
// its number, so it is the same for every player and every try.
import { makeMulberryRng, type Rng } from "../../../core/random";
import { type BossId, bossOf, SIEGE_BOSS_COUNT, SIEGE_BOSS_HP_FACTORS, type SiegeBoss } from "./bosses";
import {
  BOSS,
  type Cell,
  CLOSED,
  cellKey,
  DIR_DX,
  DIR_DY,
  DIRECTIONS,
  isAmong,
  OPEN,
  PLAYER,
  RIVER,
  ROCK,
  type Side,
  WALL,
} from "./field";
import {
  SIEGE_BOSS_HIT,
  SIEGE_BOSS_HIT_STEP,
  SIEGE_BOSS_HP,
  SIEGE_BOSS_HP_STEP,
  SIEGE_PLAYER_HP,
} from "./strength";

/** A siege of the castle, or a duel on the bridge. */
export type SiegeMode = "cerco" | "ponte";

export interface SiegeLevel {
  readonly n: number;
  readonly mode: SiegeMode;
  readonly boss: SiegeBoss;
  readonly cols: number;
  readonly rows: number;
  readonly grid: readonly (readonly number[])[];
  readonly chests: readonly Cell[];
  /** The two cells of each tower. */
  readonly towers: readonly (readonly Cell[])[];
  /** Where the roads of the player and of the boss begin. */
  readonly start: readonly [Cell, Cell];
  /** The cells that end a round when a road reaches them: those of the player, and those of the boss. */
  readonly goal: readonly [readonly Cell[], readonly Cell[]];
  readonly bossHp: number;
  readonly playerHp: number;
  /** The damage that a side takes when the other one reaches its goal. */
  readonly gateDmg: number;
  /** The damage of a boss's slab, as a share of its open crest. */
  readonly bossHit: number;
  readonly seed: number;
  /** A hint for the player, or an empty text. */
  readonly tip: string;
}

const SIEGE_TIPS = [
  "Toque numa laje da bolsa e depois num lugar brilhando. O brasão tem que casar com a ponta da sua estrada!",
  "Laje dupla é cruzamento: abre uma segunda ponta. Use para contornar pedras.",
  "Laje com escombro tranca a ponta do chefe: toque nela e depois na ponta dele.",
];

const SIZE = 12;
const SEED_STEP = 7919;
const LAST_TRY = 61;
const MOST_ROCKS = 14;
const FIRST_RIVER = 3;
/** Bosses become stronger from siege to siege, but only this many times. */
const GROWTH = SIEGE_BOSS_COUNT - 1;
/** From the third time on, the bosses are so strong that the player's road must be this much shorter than theirs. */
const LATE_LEAD = 2;

const TREES: readonly Cell[] = [
  [0, 3],
  [11, 4],
  [0, 8],
  [11, 7],
  [0, 5],
  [11, 9],
];
const START: SiegeLevel["start"] = [
  [5, 11],
  [6, 0],
];
const KEPT_CLEAR: readonly Cell[] = [...START, [5, 10], [5, 9], [6, 1], [6, 2]];
const CASTLE_GATE = [3, 4, 5, 7, 8].map((column): Cell => [column, 0]);
const CAMP = [0, 1, 2, 3, 4, 6, 7, 8, 9, 10, 11].map((column): Cell => [column, SIZE - 1]);
const TOWERS: SiegeLevel["towers"] = [
  [
    [0, 0],
    [1, 0],
  ],
  [
    [10, 0],
    [11, 0],
  ],
];

/** How often the player has beaten all bosses before this siege. */
function loopOf(n: number): number {
  return Math.floor((n - 1) / SIEGE_BOSS_COUNT);
}

function bossIn(n: number): SiegeBoss {
  const boss = bossOf(n);
  return { ...boss, noise: Math.max(0.12, boss.noise * 0.85 ** loopOf(n)) };
}

export function genLevel(n: number, mode: SiegeMode = "cerco"): SiegeLevel {
  return mode === "ponte" ? bridge(n) : siege(n);
}

function bridge(n: number): SiegeLevel {
  const lane = (row: number) => new Array<number>(SIZE).fill(row % 2 ? OPEN : CLOSED);
  return {
    n,
    mode: "ponte",
    boss: bossIn(n),
    cols: SIZE,
    rows: 5,
    grid: [0, 1, 2, 3, 4].map(lane),
    chests: [],
    towers: [],
    start: [
      [0, 1],
      [11, 3],
    ],
    goal: [[[11, 1]], [[0, 3]]],
    bossHp: 30 + 6 * Math.min(n, 12),
    playerHp: 30,
    gateDmg: 8,
    bossHit: 0.5,
    seed: n,
    tip: n === 1 ? SIEGE_TIPS[0] : "",
  };
}

function siege(n: number): SiegeLevel {
  const rng = makeMulberryRng(n * SEED_STEP);
  const loop = loopOf(n);
  const growth = Math.min(n - 1, GROWTH);
  const boss = bossIn(n);
  const towers = Math.min(TOWERS.length, boss.towers + (loop > 0 && n % 2 === 0 ? 1 : 0));
  const values = {
    n,
    mode: "cerco",
    boss,
    cols: SIZE,
    rows: SIZE,
    towers: TOWERS.slice(0, towers),
    start: START,
    goal: [CASTLE_GATE, CAMP],
    bossHp: bossHealth(boss.id, growth, loop),
    playerHp: Math.round(SIEGE_PLAYER_HP * (1 + 0.1 * loop)),
    gateDmg: 10 + 2 * loop,
    bossHit: SIEGE_BOSS_HIT + SIEGE_BOSS_HIT_STEP * growth + 0.03 * loop,
    seed: n,
    tip: SIEGE_TIPS[n - 1] ?? "",
  } as const;
  for (let attempt = 0; ; attempt++) {
    const grid = ground(n, loop, rng);
    const level = { ...values, grid, chests: hideChests(grid, rng) };
    if (attempt === LAST_TRY || isFair(level)) return level;
  }
}

function bossHealth(boss: BossId, growth: number, loop: number): number {
  const first = SIEGE_BOSS_HP + SIEGE_BOSS_HP_STEP * growth;
  return Math.round(first * (1 + 0.2 * loop) * (SIEGE_BOSS_HP_FACTORS[boss] ?? 1));
}

/** Gives a random cell that lies neither at an edge nor in the first rows of a side. */
function innerCell(rng: Rng): Cell {
  const column = 1 + Math.floor(rng() * 10);
  return [column, 2 + Math.floor(rng() * 8)];
}

function ground(n: number, loop: number, rng: Rng): number[][] {
  const grid = Array.from({ length: SIZE }, () => new Array<number>(SIZE).fill(OPEN));
  for (const [column, row] of TREES) if (rng() < 0.6) grid[row][column] = WALL;
  const rocks = Math.min(MOST_ROCKS, 3 + Math.floor(n * 0.9) + 2 * loop);
  for (let i = 0; i < rocks; i++) {
    const [column, row] = innerCell(rng);
    grid[row][column] = ROCK;
  }
  if (n >= FIRST_RIVER && rng() < 0.75) {
    const row = 4 + Math.floor(rng() * 4);
    const left = rng() < 0.5 ? 0 : SIZE / 2;
    grid[row].fill(RIVER, left, left + SIZE / 2);
  }
  for (const [column, row] of KEPT_CLEAR) grid[row][column] = OPEN;
  return grid;
}

function hideChests(grid: readonly (readonly number[])[], rng: Rng): Cell[] {
  return [innerCell(rng), innerCell(rng)].filter(([column, row]) => grid[row][column] === OPEN);
}

/** Whether both roads can be built, and the player's is short enough beside the boss's. */
function isFair(level: SiegeLevel): boolean {
  const own = pathLength(level, PLAYER);
  return own > 0 && own + (loopOf(level.n) > 1 ? LATE_LEAD : 0) <= pathLength(level, BOSS);
}

/** Counts the steps of the shortest way over open ground to one of the side's goals. Gives 0 if there is no way. */
export function pathLength({ grid, start, goal }: SiegeLevel, side: Side): number {
  const queue: Cell[] = [start[side]];
  const reached = new Map([[cellKey(...start[side]), 0]]);
  for (const [column, row] of queue) {
    const next = reached.get(cellKey(column, row))! + 1;
    for (const direction of DIRECTIONS) {
      const c = column + DIR_DX[direction];
      const r = row + DIR_DY[direction];
      if (isAmong(goal[side], c, r)) return next;
      if (grid[r]?.[c] !== OPEN || reached.has(cellKey(c, r))) continue;
      reached.set(cellKey(c, r), next);
      queue.push([c, r]);
    }
  }
  return 0;
}
