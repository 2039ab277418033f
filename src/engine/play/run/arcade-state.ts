// The numbers of a run, and how time and lights change them.
import { clamp } from "../../core/maths";
import type { ComponentOf, ComponentType } from "../../level/components";

export interface ArcadeState {
  /** Seconds left on the clock. */
  time: number;
  score: number;
  mana: number;
  /** How many lights were taken in a row, and the seconds left to take the next one. */
  combo: number;
  comboT: number;
  /** True while the player has a shield, which takes the next hit. */
  shield: boolean;
  magnetT: number;
  /** For how many seconds the most dangerous lanternfish has seen the player. */
  danger: number;
  /** For how many more seconds the figure shows that it casts a spell. */
  cast: number;
}

type Component<T extends ComponentType> = ComponentOf<T> | null;

/** The components that control a run. Rules can add and remove them during the level. */
export interface RunComponents {
  readonly timer: Component<"timer">;
  readonly score: Component<"score">;
  readonly spells: Component<"spells">;
  readonly combat: Component<"combat">;
  readonly zones: Component<"zones">;
  readonly spawner: Component<"spawner">;
}

export interface Zone {
  /** The name, not yet translated. It is empty until the player has reached a zone. */
  readonly name: string;
  readonly dark: number;
  /** Is added to the chance that a lanternfish appears. */
  readonly bonus: number;
  /** The value of lights is multiplied by this. */
  readonly mult: number;
}

/** What other parts of the play know of a run. */
export interface Run {
  /** The numbers of the run. The other parts change them, too. */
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

/** Counts down or refills everything except the clock. */
export function passTime(run: ArcadeState, dt: number, spells: Component<"spells">): void {
  run.comboT = Math.max(0, run.comboT - dt);
  if (run.comboT === 0) run.combo = 0;
  run.magnetT = Math.max(0, run.magnetT - dt);
  run.cast = Math.max(0, run.cast - dt);
  if (spells) addMana(run, spells.regen * dt, spells.mana);
}

export function addMana(run: ArcadeState, amount: number, most: number): void {
  run.mana = clamp(run.mana + amount, 0, most);
}

/** Gives the factor that the current row of lights earns. */
export function comboOf({ combo }: ArcadeState): number {
  return Math.min(BEST_COMBO, combo);
}

/** Takes a light and gives the seconds that it adds to the clock. `mult` is the factor of the zone. */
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
