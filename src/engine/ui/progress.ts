// The player's lasting progress in one stored record: results of levels, counters, bests, and unlocked achievements.
// Each method that reports an event gives the achievements which it unlocked.
import { achievements as gameAchievements } from "@game/achievements";
import { amount, type Check, fields, like, listOf, moment, type Report, tableOf } from "../core/checks";
import { storageKey } from "../platform/config";
import { StoredRecord } from "../platform/stored-record";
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

export const achievementConfig: { readonly achievements: readonly Achievement[] } = {
  achievements: gameAchievements,
};

export interface SaveSummary {
  savedAt?: number | undefined;
  levelsDone: number;
  stars: number;
  /** How many achievements are unlocked. */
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
  /** The desktop wrapper's interface for achievements. */
  var steam: { activateAchievement?(id: string): void } | undefined;
}

/** Tells the desktop wrapper, if there is one, about unlocked achievements. */
const achievementBridge = {
  unlock(id: string): void {
    globalThis.steam?.activateAchievement?.(id);
  },
};

const FRESH_LEVEL: LevelProgress = { done: false, best: 0, stars: [] };
const FRESH_SAVE: ProgressSave = {
  levels: {},
  stats: { crystals: 0, stars: 0, rotations: 0, deaths: 0 },
  unlocked: {},
};

/** Makes every field a number, except those named in `but`. A record may lack a field. */
function numbersIn<T extends object>(check: Check<T>, but: readonly (keyof T)[]): Check<T> {
  return (value, report, place) => {
    const record = check(value, report, place);
    for (const [name, each] of Object.entries(record ?? {})) {
      if (but.includes(name as keyof T) || amount(0)(each, report, place) !== undefined) continue;
      report(`${place}.${name}`);
      delete record![name as keyof T];
    }
    return record;
  };
}

const levelCheck = numbersIn(fields(FRESH_LEVEL, { best: amount(0, 0, 100), stars: listOf(amount(0)) }), [
  "done",
  "stars",
  "noDamage",
]);
const statsCheck = numbersIn(
  (value, report: Report, place) => {
    const stats = fields(FRESH_SAVE.stats)(value, report, place);
    if (stats?.counters !== undefined) {
      stats.counters = tableOf(amount(0))(stats.counters, report, `${place}.counters`) ?? {};
    }
    return stats;
  },
  ["counters"],
);

const saveCheck = fields(FRESH_SAVE, {
  levels: tableOf(levelCheck),
  stats: statsCheck,
  unlocked: tableOf(like(0)),
});

export const progressCheck: Check<ProgressSave> = (value, report, place) => {
  const save = saveCheck(value, report, place);
  if (save?.savedAt !== undefined) save.savedAt = moment(save.savedAt, report, place) ?? 0;
  return save;
};

const SAVE = new StoredRecord(storageKey("save"), "earned", progressCheck);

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

export class Progress {
  run = freshRun();
  private lastTickSecond = -1;

  constructor(
    private readonly table: readonly Achievement[] = achievementConfig.achievements,
    private readonly saved: StoredRecord<ProgressSave> = SAVE,
  ) {}

  get d(): Readonly<ProgressSave> {
    return this.saved.get();
  }

  level(id: string): Readonly<LevelProgress> {
    return this.d.levels[id] ?? FRESH_LEVEL;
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

  /** Gives the number for a condition's progress bar, or null if the condition has no bar. */
  progressOf(condition: AchievementCondition): number | null {
    return conditionValue(condition, { save: this.d, run: this.run, table: this.table });
  }

  startRun(): Achievement[] {
    this.run = freshRun();
    this.lastTickSecond = -1;
    return this.count("runs");
  }

  light(pickup: { gold: boolean; combo: number; timeLeft: number }): Achievement[] {
    const { run } = this;
    run.lights++;
    if (pickup.gold) run.gold++;
    run.combo = Math.max(run.combo, pickup.combo);
    if (pickup.timeLeft > 0) run.clutch = Math.min(run.clutch, pickup.timeLeft);
    return this.count("lights");
  }

  /** Called in every frame of an arcade run. It checks the achievements only when a new zone is reached, and every
   * fifth second. */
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
    return deeper || fifth ? this.event() : [];
  }

  escaped(): Achievement[] {
    this.run.alerts++;
    return this.event();
  }

  /** Stores the run's best values. Answers whether the run is a new record. */
  endRun(): boolean {
    const { run } = this;
    const seconds = Math.floor(run.time);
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
    let record = false;
    this.change(({ stats }) => {
      const { bestLights = 0, bestTime = 0 } = stats;
      record = run.lights > bestLights || (run.lights === bestLights && seconds > bestTime && run.lights > 0);
      for (const [name, value] of Object.entries(bests) as [keyof typeof bests, number][]) {
        stats[name] = Math.max(stats[name] ?? 0, value);
      }
    });
    return record;
  }

  shieldSave(): Achievement[] {
    return this.count("shieldSaves");
  }

  /** Raises a game mode's counter: "max" keeps the larger value, "add" adds. */
  bump(key: string, n = 1, mode: "add" | "max" = "add"): Achievement[] {
    return this.event(({ stats }) => {
      stats.counters ??= {};
      const old = stats.counters[key] ?? 0;
      stats.counters[key] = mode === "max" ? Math.max(old, n) : old + n;
    });
  }

  crystal(): Achievement[] {
    return this.count("crystals");
  }

  star(levelId: string, index: number): Achievement[] {
    return this.event((save) => {
      const { stars } = entry(save, levelId);
      add(save, "starPickups");
      if (stars.includes(index)) return;
      stars.push(index);
      add(save, "stars");
    });
  }

  rotate(): Achievement[] {
    return this.countTens("rotations");
  }

  colorSwitch(): Achievement[] {
    return this.countTens("switches");
  }

  death(): Achievement[] {
    return this.count("deaths");
  }

  finish(result: LevelResult): Achievement[] {
    return this.event((save) => {
      const level = entry(save, result.levelId);
      level.done = true;
      level.finishes = (level.finishes ?? 0) + 1;
      level.best = Math.max(level.best, result.percent);
      if (result.hits === 0) level.noDamage = true;
      add(save, "finishes");
      if (!result.unmeasured) {
        level.bestTime = Math.min(level.bestTime ?? Number.POSITIVE_INFINITY, result.time);
        if (result.percent >= 100) add(save, "perfectRuns");
      }
      if (result.isLast) add(save, "games");
    }, result);
  }

  /** Reports more percent for a win that is stored already. */
  improve(result: LevelResult): Achievement[] {
    return this.event((save) => {
      const level = entry(save, result.levelId);
      level.best = Math.max(level.best, result.percent);
      if (result.percent >= 100) add(save, "perfectRuns");
    }, result);
  }

  /** Marks a level as completed by something that the player did in another one. */
  complete(levelId: string): Achievement[] {
    return this.event((save) => {
      entry(save, levelId).done = true;
    });
  }

  persist(): void {
    this.change(() => {});
  }

  private count(name: CountedStat): Achievement[] {
    return this.event((save) => add(save, name));
  }

  /** Counts something that happens all the time. Achievements are checked at every tenth count only. */
  private countTens(name: CountedStat): Achievement[] {
    this.change((save) => add(save, name));
    return (this.d.stats[name] ?? 0) % 10 === 0 ? this.event() : [];
  }

  private change(edit: (save: ProgressSave) => void): void {
    this.saved.change((save) => {
      edit(save);
      save.savedAt = Date.now();
      return save;
    });
  }

  /** Stores a change and gives the achievements that it unlocked. */
  private event(edit: (save: ProgressSave) => void = () => {}, finished?: LevelResult): Achievement[] {
    const unlocked: Achievement[] = [];
    this.change((save) => {
      edit(save);
      const facts = { save, run: this.run, finished, table: this.table };
      const look = (achievement: Achievement) => {
        if (save.unlocked[achievement.id] !== undefined || !isMet(achievement.condition, facts)) return;
        save.unlocked[achievement.id] = Date.now();
        unlocked.push(achievement);
      };
      this.table.forEach(look);
      // An achievement for having all others is checked last, wherever it stands in the table.
      this.table.filter((achievement) => achievement.condition.type === "all_achievements").forEach(look);
    });
    for (const { id } of unlocked) achievementBridge.unlock(id);
    return unlocked;
  }
}

type CountedStat = Exclude<keyof ProgressSave["stats"], "counters">;

function add({ stats }: ProgressSave, name: CountedStat): void {
  stats[name] = (stats[name] ?? 0) + 1;
}

function entry(save: ProgressSave, levelId: string): LevelProgress {
  save.levels[levelId] ??= structuredClone(FRESH_LEVEL);
  return save.levels[levelId];
}
