// When an achievement unlocks, and how far the player is: one rule for each kind of condition. The shape of the stored
// progress, which the rules read, stands here, too.
import type { Icon, LevelId } from "../level/names";

export interface LevelProgress {
  done: boolean;
  /** The best result in percent. */
  best: number;
  /** The indexes of the stars picked up in this level. */
  stars: number[];
  finishes?: number;
  /** The best time in seconds. */
  bestTime?: number;
  /** True once the player has completed the level without being hit. */
  noDamage?: boolean;
}

interface ProgressStats {
  crystals: number;
  stars: number;
  rotations: number;
  deaths: number;
  runs?: number;
  lights?: number;
  bestLights?: number;
  bestTime?: number;
  bestAlerts?: number;
  bestTimer?: number;
  bestCombo?: number;
  deepestZone?: number;
  bestGold?: number;
  bestScore?: number;
  shieldSaves?: number;
  switches?: number;
  starPickups?: number;
  finishes?: number;
  perfectRuns?: number;
  games?: number;
  counters?: Record<string, number>;
}

export interface ProgressSave {
  levels: Record<string, LevelProgress>;
  stats: ProgressStats;
  /** When each achievement was unlocked, in milliseconds since the epoch. */
  unlocked: Record<string, number>;
  savedAt?: number;
}

/** One run of an arcade level: the one being played, or the last one. */
export interface RunRecord {
  lights: number;
  /** How long the run has lasted, in seconds. */
  time: number;
  /** How many foes had noticed the player and then lost sight of them. */
  alerts: number;
  /** The least time that was left on the clock when something was picked up. */
  clutch: number;
  /** The most time that was ever on the clock. */
  timeBank: number;
  combo: number;
  zone: number;
  gold: number;
  score: number;
}

export interface LevelResult {
  levelId: string;
  percent: number;
  time: number;
  hits: number;
  /** True for the campaign's last level. */
  isLast: boolean;
  allStarsInGame: number;
  /** The ids of the campaign's levels, in order. */
  campaign: readonly string[];
  /** True for a level such as a match of chess, where nobody counts time, hits and finds. No achievement for them
   * unlocks then. */
  unmeasured?: boolean;
}

export interface Achievement {
  id: string;
  name: string;
  description: string;
  icon: Icon;
  /** A hidden achievement shows neither its name nor its description until it is unlocked. */
  hidden?: boolean;
  condition: AchievementCondition;
}

export interface AchievementCondition {
  type: ConditionType;
  key?: string;
  count?: number;
  seconds?: number;
  level?: LevelId;
  percent?: number;
}

/** Makes an achievement for something that a game mode counts. */
export const counted = (
  id: string,
  icon: string,
  name: string,
  description: string,
  key: string,
  count: number,
): Achievement => ({ id, icon, name, description, condition: { type: "counter", key, count } });

/** Everything that a condition may look at. `finished` is set only while a completed level is being reported. */
interface ProgressFacts {
  save: ProgressSave;
  run: RunRecord;
  finished?: LevelResult | undefined;
  table: readonly Achievement[];
}

interface ConditionRule {
  met(condition: AchievementCondition, facts: ProgressFacts): boolean;
  /** Gives the number that a progress bar shows. */
  value?(facts: ProgressFacts, condition: AchievementCondition): number;
}

/** The daily challenge is a copy of another level. Its results are stored, but add nothing to sums over all levels. */
export const DAILY_LEVEL_ID = "__daily";

function ownLevels({ levels }: ProgressSave): LevelProgress[] {
  return Object.entries(levels).flatMap(([id, level]) => (id === DAILY_LEVEL_ID ? [] : level));
}

export function storedStars(save: ProgressSave): number {
  return ownLevels(save).reduce((sum, level) => sum + level.stars.length, 0);
}

export function levelsDone(save: ProgressSave): number {
  return ownLevels(save).filter((level) => level.done).length;
}

type NumberStat = Exclude<keyof ProgressStats, "counters">;

/** The condition holds when a statistic reaches a count. */
function stat(name: NumberStat): ConditionRule {
  const value = (facts: ProgressFacts) => facts.save.stats[name] ?? 0;
  return { value, met: (condition, facts) => value(facts) >= (condition.count ?? 1) };
}

/** The same condition, without a progress bar. */
function quietStat(name: NumberStat): ConditionRule {
  return { met: stat(name).met };
}

/** The condition holds when a value of the current run reaches a count. The bar shows the best of all runs. */
function runValue(name: keyof RunRecord, best: NumberStat, least = 1): ConditionRule {
  return {
    value: (facts) => facts.save.stats[best] ?? 0,
    met: (condition, facts) => facts.run[name] >= (condition.count ?? least),
  };
}

/** The same condition for a value in seconds. */
function runSeconds(name: keyof RunRecord, best: NumberStat, least: number): ConditionRule {
  return {
    value: (facts) => facts.save.stats[best] ?? 0,
    met: (condition, facts) => facts.run[name] >= (condition.seconds ?? condition.count ?? least),
  };
}

function finishOf(condition: AchievementCondition, facts: ProgressFacts): LevelResult | undefined {
  const { finished } = facts;
  return !condition.level || finished?.levelId === condition.level ? finished : undefined;
}

function finish(passes: (result: LevelResult, condition: AchievementCondition) => boolean): ConditionRule {
  return {
    met(condition, facts) {
      const result = finishOf(condition, facts);
      return result !== undefined && passes(result, condition);
    },
  };
}

/** The condition holds when what was counted in a completed level passes a test. */
function measured(passes: (result: LevelResult, condition: AchievementCondition) => boolean): ConditionRule {
  return finish((result, condition) => !result.unmeasured && passes(result, condition));
}

/** The condition holds when every level of the campaign that was just completed passes a test, and something was
 * measured in at least one of them. */
function wholeCampaign(
  { finished, save }: ProgressFacts,
  passes: (level: LevelProgress) => boolean,
): boolean {
  const levels = (finished?.campaign ?? []).map((id) => save.levels[id]);
  return (
    levels.some((level) => level?.bestTime) && levels.every((level) => level !== undefined && passes(level))
  );
}

const RULES = {
  finish_level: finish((result, condition) => result.levelId === condition.level),
  finish_game: finish((result) => result.isLast),
  level_percent: measured((result, condition) => result.percent >= (condition.percent ?? 100)),
  no_damage: measured((result) => result.hits === 0),
  time_under: measured((result, condition) => result.time <= (condition.seconds ?? 60)),
  all_stars: {
    met: (_, { finished, save }) =>
      finished !== undefined && finished.allStarsInGame > 0 && storedStars(save) >= finished.allStarsInGame,
  },
  all_perfect: { met: (_, facts) => wholeCampaign(facts, (level) => level.best >= 100) },
  all_no_damage: { met: (_, facts) => wholeCampaign(facts, (level) => level.noDamage === true) },
  game_time_under: {
    met(condition, facts) {
      let sum = 0;
      const timed = wholeCampaign(facts, ({ done, bestTime, finishes }) => {
        sum += bestTime ?? 0;
        // A level where nobody counts the time was finished without one.
        return done && (bestTime ?? finishes) !== undefined;
      });
      return timed && sum <= (condition.seconds ?? 600);
    },
  },
  level_finishes: {
    met(condition, { save }) {
      const levels = condition.level ? [save.levels[condition.level]] : Object.values(save.levels);
      return levels.some((level) => (level?.finishes ?? 0) >= (condition.count ?? 1));
    },
  },
  stars_total: {
    value: ({ save }) => storedStars(save),
    met: (condition, { save }) => storedStars(save) >= (condition.count ?? 1),
  },
  levels_done: {
    value: ({ save }) => levelsDone(save),
    met: (condition, { save }) => levelsDone(save) >= (condition.count ?? 1),
  },
  rotations: stat("rotations"),
  deaths: stat("deaths"),
  crystals_total: stat("crystals"),
  finishes_total: stat("finishes"),
  star_pickups: stat("starPickups"),
  color_switches: stat("switches"),
  runs: stat("runs"),
  lights_total: stat("lights"),
  shield_saves: stat("shieldSaves"),
  games_finished: quietStat("games"),
  perfect_runs: quietStat("perfectRuns"),
  run_lights: runValue("lights", "bestLights"),
  run_alerts: runValue("alerts", "bestAlerts"),
  run_combo: runValue("combo", "bestCombo", 4),
  run_zone: runValue("zone", "deepestZone"),
  run_gold: runValue("gold", "bestGold"),
  run_score: runValue("score", "bestScore"),
  run_time: runSeconds("time", "bestTime", 60),
  time_bank: runSeconds("timeBank", "bestTimer", 150),
  clutch: { met: (condition, { run }) => run.clutch < (condition.seconds ?? condition.count ?? 3) },
  counter: {
    value: ({ save }, condition) => save.stats.counters?.[condition.key ?? ""] ?? 0,
    met: (condition, { save }) => (save.stats.counters?.[condition.key ?? ""] ?? 0) >= (condition.count ?? 1),
  },
  all_achievements: {
    met: (condition, { save, table }) =>
      table.every((other) => other.condition === condition || save.unlocked[other.id] !== undefined),
  },
} satisfies Record<string, ConditionRule>;

export type ConditionType = keyof typeof RULES;

function ruleOf(condition: AchievementCondition): ConditionRule | undefined {
  return Object.hasOwn(RULES, condition.type) ? RULES[condition.type] : undefined;
}

/** Answers whether a condition holds. One of an unknown kind never does. */
export function isMet(condition: AchievementCondition, facts: ProgressFacts): boolean {
  return ruleOf(condition)?.met(condition, facts) ?? false;
}

/** Gives the number for a condition's progress bar, or null if the condition has no bar. */
export function conditionValue(condition: AchievementCondition, facts: ProgressFacts): number | null {
  return ruleOf(condition)?.value?.(facts, condition) ?? null;
}
