// The player's long-lived progress: results per level, lifetime counters, bests, and unlocked achievements, in
// one stored record. Each event answers with the achievements that it unlocked.
import { achievements as gameAchievements } from "@game/achievements";
import { isRecord } from "../core/plain-record";
import { storageKey } from "../platform/config";
import { platform } from "../platform/platform";
import type { KeyValueStorage } from "../platform/storage";
import {
  type Achievement,
  type AchievementCondition,
  conditionValue,
  isMet,
  type LevelProgress,
  type LevelResult,
  levelsDone,
  type ProgressSave,
  type RunRecord,
  storedStars,
} from "./achievements";

export const SAVE_KEY = storageKey("save");
const CAMPAIGN_KEY = storageKey("progress");

export const achievementConfig: { readonly achievements: readonly Achievement[] } = {
  achievements: gameAchievements,
};

export interface SaveSummary {
  savedAt?: number | undefined;
  levelsDone: number;
  stars: number;
  /** Unlocked ones. */
  achievements: number;
  empty: boolean;
}

export interface BestRecords {
  bestLights: number;
  bestTime: number;
  totalLights: number;
  deaths: number;
  bestScore: number;
}

declare global {
  /** Achievement interface of the desktop wrapper. */
  var steam: { activateAchievement?(id: string): void } | undefined;
}

/** Reports unlocks to the desktop wrapper, when there is one. */
const achievementBridge = {
  unlock(id: string): void {
    globalThis.steam?.activateAchievement?.(id);
  },
};

function freshSave(): ProgressSave {
  return { levels: {}, stats: { crystals: 0, stars: 0, rotations: 0, deaths: 0 }, unlocked: {} };
}

function freshRun(): RunRecord {
  return {
    lights: 0,
    time: 0,
    alerts: 0,
    clutch: Number.POSITIVE_INFINITY,
    timeBank: 0,
    combo: 0,
    zone: 0,
    gold: 0,
    score: 0,
  };
}

export function loadSaveData(storage: KeyValueStorage = platform.storage): ProgressSave {
  try {
    const stored: unknown = JSON.parse(storage.getItem(SAVE_KEY) ?? "null");
    if (isRecord(stored) && isRecord(stored.levels) && isRecord(stored.stats) && isRecord(stored.unlocked)) {
      return stored as unknown as ProgressSave;
    }
  } catch {
    // An unreadable record counts as none.
  }
  return freshSave();
}

export class Progress {
  d: ProgressSave;
  run = freshRun();
  private lastTickSecond = -1;

  constructor(
    private readonly table: readonly Achievement[] = achievementConfig.achievements,
    private readonly storage: KeyValueStorage = platform.storage,
  ) {
    this.d = loadSaveData(storage);
  }

  level(id: string): LevelProgress {
    return this.d.levels[id] ?? { done: false, best: 0, stars: [] };
  }

  isUnlocked(id: string): boolean {
    return this.d.unlocked[id] !== undefined;
  }

  get unlockedCount(): number {
    return Object.keys(this.d.unlocked).length;
  }

  get records(): BestRecords {
    const { bestLights = 0, bestTime = 0, lights = 0, deaths = 0, bestScore = 0 } = this.d.stats;
    return { bestLights, bestTime, totalLights: lights, deaths, bestScore };
  }

  summary(): SaveSummary {
    return {
      savedAt: this.d.savedAt,
      levelsDone: levelsDone(this.d),
      stars: storedStars(this.d),
      achievements: this.unlockedCount,
      empty: !this.d.savedAt && Object.keys(this.d.levels).length === 0,
    };
  }

  /** Current value for a progress bar, or null when the condition has none. */
  progressOf(condition: AchievementCondition): number | null {
    return conditionValue(condition, this.facts());
  }

  startRun(): Achievement[] {
    this.run = freshRun();
    this.lastTickSecond = -1;
    this.count("runs");
    return this.check();
  }

  light(pickup: { gold: boolean; combo: number; timeLeft: number }): Achievement[] {
    const { run } = this;
    run.lights++;
    if (pickup.gold) run.gold++;
    run.combo = Math.max(run.combo, pickup.combo);
    if (pickup.timeLeft > 0) run.clutch = Math.min(run.clutch, pickup.timeLeft);
    this.count("lights");
    return this.check();
  }

  /** Called every frame of an arcade run; looks at the table only when the zone grew, and every fifth second. */
  runTick(now: { time: number; timeBank: number; zone: number; score: number }): Achievement[] {
    const { run } = this;
    const deeper = now.zone > run.zone;
    run.time = now.time;
    run.timeBank = Math.max(run.timeBank, now.timeBank);
    run.zone = Math.max(run.zone, now.zone);
    run.score = Math.max(run.score, now.score);
    const second = Math.floor(now.time);
    const fifth = second % 5 === 0 && second !== this.lastTickSecond;
    if (fifth) this.lastTickSecond = second;
    return deeper || fifth ? this.check() : [];
  }

  escaped(): Achievement[] {
    this.run.alerts++;
    return this.check();
  }

  /** Keeps the bests. Answers whether the run is a new record. */
  endRun(): boolean {
    const { run } = this;
    const { stats } = this.d;
    const seconds = Math.floor(run.time);
    const { bestLights = 0, bestTime = 0 } = stats;
    const record =
      run.lights > bestLights || (run.lights === bestLights && seconds > bestTime && run.lights > 0);
    const bests = {
      bestLights: run.lights,
      bestTime: seconds,
      bestAlerts: run.alerts,
      bestTimer: Math.floor(run.timeBank),
      bestCombo: run.combo,
      deepestZone: run.zone,
      bestGold: run.gold,
      bestScore: run.score,
    };
    for (const [name, value] of Object.entries(bests) as [keyof typeof bests, number][]) {
      stats[name] = Math.max(stats[name] ?? 0, value);
    }
    this.persist();
    return record;
  }

  shieldSave(): Achievement[] {
    this.count("shieldSaves");
    return this.check();
  }

  /** Counters of the game modes: "max" keeps the larger value, "add" sums up. */
  bump(key: string, n = 1, mode: "add" | "max" = "add"): Achievement[] {
    this.d.stats.counters ??= {};
    const { counters } = this.d.stats;
    const old = counters[key] ?? 0;
    counters[key] = mode === "max" ? Math.max(old, n) : old + n;
    return this.check();
  }

  crystal(): Achievement[] {
    this.count("crystals");
    return this.check();
  }

  star(levelId: string, index: number): Achievement[] {
    const { stars } = this.entry(levelId);
    this.count("starPickups");
    if (!stars.includes(index)) {
      stars.push(index);
      this.count("stars");
    }
    return this.check();
  }

  rotate(): Achievement[] {
    return this.count("rotations") % 10 === 0 ? this.check() : [];
  }

  colorSwitch(): Achievement[] {
    return this.count("switches") % 10 === 0 ? this.check() : [];
  }

  death(): Achievement[] {
    this.count("deaths");
    return this.check();
  }

  finish(result: LevelResult): Achievement[] {
    const level = this.entry(result.levelId);
    level.done = true;
    level.finishes = (level.finishes ?? 0) + 1;
    level.best = Math.max(level.best, result.percent);
    level.bestTime = Math.min(level.bestTime ?? Number.POSITIVE_INFINITY, result.time);
    if (result.hits === 0) level.noDamage = true;
    this.count("finishes");
    if (result.percent >= 100) this.count("perfectRuns");
    if (result.isLast) this.count("games");
    return this.check(result);
  }

  /** Erases everything. Nothing is written until the next event. */
  reset(): void {
    this.d = freshSave();
    this.storage.removeItem(SAVE_KEY);
    this.storage.removeItem(CAMPAIGN_KEY);
  }

  persist(): void {
    this.d.savedAt = Date.now();
    this.storage.setItem(SAVE_KEY, JSON.stringify(this.d));
  }

  private entry(levelId: string): LevelProgress {
    const level = this.level(levelId);
    this.d.levels[levelId] = level;
    return level;
  }

  private count(name: Exclude<keyof ProgressSave["stats"], "counters">): number {
    const value = (this.d.stats[name] ?? 0) + 1;
    this.d.stats[name] = value;
    return value;
  }

  private facts(finished?: LevelResult) {
    return { save: this.d, run: this.run, finished, table: this.table };
  }

  private check(finished?: LevelResult): Achievement[] {
    const facts = this.facts(finished);
    const unlocked: Achievement[] = [];
    const look = (achievement: Achievement) => {
      if (this.isUnlocked(achievement.id) || !isMet(achievement.condition, facts)) return;
      this.d.unlocked[achievement.id] = Date.now();
      achievementBridge.unlock(achievement.id);
      unlocked.push(achievement);
    };
    this.table.forEach(look);
    // One that wants all others may stand before them in the table.
    this.table.filter((achievement) => achievement.condition.type === "all_achievements").forEach(look);
    this.persist();
    return unlocked;
  }
}
