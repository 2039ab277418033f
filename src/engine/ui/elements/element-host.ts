// What the screens built from element lists ask of the host.
import type { BestRecords } from "../progress";
import type { AchievementView } from "../screen-data";

export interface AchievementProgress extends AchievementView {
  /** How much is reached, or null when no bar can show it. */
  have: number | null;
  need: number;
}

interface GridLevel {
  /** The translated name. */
  name: string;
  state: "done" | "open" | "locked";
}

interface ScoreLine {
  name: string;
  lights: number;
  /** The time in seconds. */
  time: number;
}

export interface ElementUiHost {
  onAction(action: string, screen: string): void;
  sound(kind: "hover" | "click"): void;
  muted(): boolean;
  setMuted(on: boolean): void;
  achievements(): readonly AchievementProgress[];
  records(): BestRecords;
  /** Gives the name of the level chosen in the menu. */
  levelName(): string;
  multiLevel(): boolean;
  readonly leaderboard: {
    readonly enabled: boolean;
    top(day?: string): Promise<readonly ScoreLine[]>;
    submit(name: string): Promise<boolean>;
    /** Answers whether the last run was sent already. */
    sent(): boolean;
    /** Gives today's date as "yyyymmdd". */
    todayKey(): string;
    playerName(): string;
  };
  /** True when the page runs in the desktop wrapper. */
  readonly desktopApp: boolean;
  levels?(): readonly GridLevel[];
}
