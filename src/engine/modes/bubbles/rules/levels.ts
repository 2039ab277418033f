// Makes the levels of the endless map. A level depends only on its number, so it is the same on every device.
import { makeMulberryRng } from "../../../core/random";

export type BubbleGoalType = "score" | "collect" | "rats" | "stone" | "ice" | "clear";

export interface BubbleGoalSpec {
  readonly type: BubbleGoalType;
  /** The colour of the animals to collect. */
  readonly piece?: number;
}

export interface BubbleLevel {
  readonly n: number;
  /** The number of different colours. */
  readonly colors: number;
  /** The number of rows that hang at the start. */
  readonly rows: number;
  /** How many shots the player gets for each bubble that hangs at the start. */
  readonly shotK: number;
  /** The ceiling comes down after this many misses. */
  readonly dropEvery: number;
  /** The share of cells below the first row that hold a stone, and below, the share with ice. */
  readonly stoneP: number;
  readonly iceP: number;
  /** The number of trapped mice. */
  readonly pets: number;
  readonly bombs: number;
  readonly goals: readonly BubbleGoalSpec[];
  /** The looks of the level, from 0 to 3. */
  readonly world: number;
  readonly boss: boolean;
  readonly seed: number;
  /** A hint for the player, or an empty text. */
  readonly tip: string;
}

/** The number of levels in a world. The last one has a boss. */
export const BOSS_EVERY = 10;
const WORLDS = 4;
const BOMB_TIP = "A bomba de queijo explode quando uma bolha vizinha estoura.";
const BOSS_TIP = "CHEFE! Liberte todos os ratinhos antes que acabem os tiros.";

const TIPS: Readonly<Record<number, string>> = {
  1: "Arraste para mirar e solte: o macaco vai no canhão! Junte 3 bichos da mesma cor.",
  2: "Bichos soltos no ar caem sozinhos: derrube cachos inteiros!",
  3: "Estoure ou derrube a bolha para libertar o ratinho preso.",
  4: "Pedras quebram quando uma bolha estoura ao lado delas.",
  6: BOMB_TIP,
  7: "Gelo protege a bolha: acerte o grupo dela para quebrar o gelo.",
};

type GoalName = Exclude<BubbleGoalType, "collect"> | "collectA" | "collectB";

/** Each of the first levels teaches one thing. Level 6 comes before there is any ice. */
const FIRST_GOALS: Readonly<Record<number, readonly GoalName[]>> = {
  1: ["score"],
  3: ["rats"],
  6: ["rats", "collectA"],
};

/** The goals of the ten levels of a world, in their order. */
const GOALS: readonly (readonly GoalName[])[] = [
  ["collectA"],
  ["collectA", "rats"],
  ["rats"],
  ["stone"],
  ["collectA", "collectB"],
  ["ice"],
  ["rats", "stone"],
  ["clear"],
  ["ice", "rats", "collectA"],
  ["rats", "score"],
];

export function isBossLevel(n: number): boolean {
  return n % BOSS_EVERY === 0;
}

/** The world of a level, counted from 1. A world has ten levels, and the last one is its boss. */
export function worldNumber(n: number): number {
  return Math.floor((n - 1) / BOSS_EVERY) + 1;
}

/** Gives the looks of a level's world. There are four, so the fifth world looks like the first. */
export function worldOf(n: number): number {
  return (worldNumber(n) - 1) % WORLDS;
}

export function genLevel(n: number): BubbleLevel {
  const boss = isBossLevel(n);
  const colors = n <= 3 ? 3 : n <= 9 ? 4 : n <= 24 ? 5 : 6;
  const goals = goalsOf(n, colors);
  const mice = n < 3 ? 0 : Math.min(10, 2 + Math.floor(n / 6)) + (boss ? 3 : 0);
  return {
    n,
    colors,
    rows: Math.min(9, 5 + Math.floor((n - 1) / 6)) + (boss ? 1 : 0),
    shotK: Math.max(0.2, 0.3 - 0.001 * n),
    dropEvery: Math.max(3, 7 - Math.floor(n / 15)),
    stoneP: n < 4 ? 0 : Math.min(0.12, 0.02 + 0.003 * (n - 4)),
    iceP: n < 7 ? 0 : Math.min(0.14, 0.02 + 0.003 * (n - 7)),
    pets: goals.some(({ type }) => type === "rats") ? mice : Math.min(mice, 2),
    bombs: n < 6 ? 0 : n < 20 ? 1 : 2,
    goals,
    world: worldOf(n),
    boss,
    seed: n * 1009 + 7,
    tip: TIPS[n] ?? (boss ? BOSS_TIP : ""),
  };
}

function goalsOf(n: number, colors: number): BubbleGoalSpec[] {
  const rand = makeMulberryRng(n * 7919 + 13);
  const collectA = Math.floor(rand() * colors);
  const drawn = Math.floor(rand() * colors);
  const collectB = drawn === collectA ? (drawn + 1) % colors : drawn;
  if (n === 2) return [{ type: "collect", piece: 0 }];
  const names = FIRST_GOALS[n] ?? GOALS[(n - 1) % GOALS.length];
  return names.map((name) => {
    if (name === "collectA") return { type: "collect", piece: collectA };
    if (name === "collectB") return { type: "collect", piece: collectB };
    return { type: name };
  });
}
