// The numbers of an arcade run, and how time and lights change them.
import type { ComponentOf, ComponentType } from "../../level/components";

export interface ArcadeState {
  /** Seconds left on the countdown. */
  time: number;
  score: number;
  mana: number;
  /** Lights taken in a chain, and the seconds left to take the next. */
  combo: number;
  comboT: number;
  /** It takes the next hit. */
  shield: boolean;
  magnetT: number;
  /** Seconds that the most dangerous lantern fish has had the player in sight. */
  danger: number;
  /** Seconds left of the casting pose. */
  cast: number;
}

type Component<T extends ComponentType> = ComponentOf<T> | null;

/** The components that a run is made of. Rules can give and take them in the middle of a level. */
export interface RunComponents {
  readonly timer: Component<"timer">;
  readonly score: Component<"score">;
  readonly spells: Component<"spells">;
  readonly combat: Component<"combat">;
  readonly zones: Component<"zones">;
  readonly spawner: Component<"spawner">;
}

export interface Zone {
  /** Source text; empty until the player was in one. */
  readonly name: string;
  readonly dark: number;
  /** Added to the chance of monsters. */
  readonly bonus: number;
  /** What lights are worth. */
  readonly mult: number;
}

/** The run as its rooms see it. */
export interface Run {
  readonly eng: ArcadeState;
  readonly comps: RunComponents;
  readonly zone: Zone;
}

const COMBO_WINDOW = 2.5;
const BEST_COMBO = 4;
const MAGNET_SECONDS = 8;

export function freshRun({ spells, timer }: Pick<RunComponents, "spells" | "timer">): ArcadeState {
  return {
    time: timer?.start ?? 0,
    score: 0,
    mana: spells?.mana ?? 0,
    combo: 0,
    comboT: 0,
    shield: false,
    magnetT: 0,
    danger: 0,
    cast: 0,
  };
}

/** What runs out and what refills, besides the countdown. */
export function passTime(run: ArcadeState, dt: number, spells: Component<"spells">): void {
  run.comboT = Math.max(0, run.comboT - dt);
  if (run.comboT === 0) run.combo = 0;
  run.magnetT = Math.max(0, run.magnetT - dt);
  run.cast = Math.max(0, run.cast - dt);
  if (spells) addMana(run, spells.regen * dt, spells.mana);
}

export function addMana(run: ArcadeState, amount: number, most: number): void {
  run.mana = Math.min(most, run.mana + amount);
}

/** How much the chain multiplies by. */
export function comboOf({ combo }: ArcadeState): number {
  return Math.min(BEST_COMBO, combo);
}

/** Answers with the seconds won. `mult` is what the depth is worth. */
export function takeLight(run: ArcadeState, kind: string, timer: Component<"timer">, mult: number): number {
  const gold = kind === "gold";
  run.combo = run.comboT > 0 ? run.combo + 1 : 1;
  run.comboT = timer?.combo ?? COMBO_WINDOW;
  run.score += Math.round((gold ? 5 : 1) * mult);
  if (kind === "magnet") run.magnetT = MAGNET_SECONDS;
  if (kind === "shield") run.shield = true;
  if (!timer) return 0;
  const seconds = (gold ? 10 : 2) * (timer.combo > 0 ? comboOf(run) : 1) * mult;
  run.time += seconds;
  return seconds;
}
