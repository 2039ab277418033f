// When an achievement unlocks, and how far the player is: one rule for each kind of condition.
import type { Icon, LevelId } from "../level/names";

export interface LevelProgress {
  done: boolean;
  /** Best percent. */
  best: number;
  /** Indexes of the stars picked up, each once. */
  stars: number[];
  finishes?: number;
  /** Seconds. */
  bestTime?: number;
  /** Finished without a hit at least once. */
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

/** The arcade run being played, or the last one. */
export interface RunRecord {
  lights: number;
  /** Seconds. */
  time: number;
  /** Alerted foes that got away. */
  alerts: number;
  /** Least time left on the clock at a pickup. */
  clutch: number;
  /** Most time ever on the clock. */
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
  /** The campaign's last level. */
  isLast: boolean;
  allStarsInGame: number;
  /** Level ids in order. */
  campaign: readonly string[];
}

export interface Achievement {
  id: string;
  name: string;
  description: string;
  icon: Icon;
  /** Name and description stay secret until it is unlocked. */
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

/** An achievement for something that a mode counts. */
export const counted = (
  id: string,
  icon: string,
  name: string,
  description: string,
  key: string,
  count: number,
): Achievement => ({ id, icon, name, description, condition: { type: "counter", key, count } });

/** All that a condition may look at. `finished` is there only while a finish is being reported. */
interface ProgressFacts {
  save: ProgressSave;
  run: RunRecord;
  finished?: LevelResult | undefined;
  table: readonly Achievement[];
}

interface ConditionRule {
  met(condition: AchievementCondition, facts: ProgressFacts): boolean;
  /** Value for a progress bar. */
  value?(facts: ProgressFacts, condition: AchievementCondition): number;
}

export function storedStars(save: ProgressSave): number {
  return Object.values(save.levels).reduce((sum, level) => sum + level.stars.length, 0);
}

export function levelsDone(save: ProgressSave): number {
  return Object.values(save.levels).filter((level) => level.done).length;
}

type NumberStat = Exclude<keyof ProgressStats, "counters">;

/** A stat that has to reach a count. */
function stat(name: NumberStat): ConditionRule {
  const value = (facts: ProgressFacts) => facts.save.stats[name] ?? 0;
  return { value, met: (condition, facts) => value(facts) >= (condition.count ?? 1) };
}

/** The same, without a progress bar. */
function quietStat(name: NumberStat): ConditionRule {
  return { met: stat(name).met };
}

/** A value of the run in play that has to reach a count; the bar shows the best of all runs. */
function runValue(name: keyof RunRecord, best: NumberStat, least = 1): ConditionRule {
  return {
    value: (facts) => facts.save.stats[best] ?? 0,
    met: (condition, facts) => facts.run[name] >= (condition.count ?? least),
  };
}

/** The same for seconds. */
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

/** Every level of the campaign just finished has to pass. */
function wholeCampaign(facts: ProgressFacts, passes: (level: LevelProgress) => boolean): boolean {
  const campaign = facts.finished?.campaign ?? [];
  return (
    campaign.length > 0 &&
    campaign.every((id) => {
      const level = facts.save.levels[id];
      return level !== undefined && passes(level);
    })
  );
}

const RULES = {
  finish_level: finish((result, condition) => result.levelId === condition.level),
  finish_game: finish((result) => result.isLast),
  level_percent: finish((result, condition) => result.percent >= (condition.percent ?? 100)),
  no_damage: finish((result) => result.hits === 0),
  time_under: finish((result, condition) => result.time <= (condition.seconds ?? 60)),
  all_stars: {
    met: (_, { finished, save }) =>
      finished !== undefined && finished.allStarsInGame > 0 && storedStars(save) >= finished.allStarsInGame,
  },
  all_perfect: { met: (_, facts) => wholeCampaign(facts, (level) => level.best >= 100) },
  all_no_damage: { met: (_, facts) => wholeCampaign(facts, (level) => level.noDamage === true) },
  game_time_under: {
    met(condition, facts) {
      let sum = 0;
      const timed = wholeCampaign(facts, (level) => {
        sum += level.bestTime ?? 0;
        return level.done && level.bestTime !== undefined;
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

/** An unknown kind of condition is never met. */
export function isMet(condition: AchievementCondition, facts: ProgressFacts): boolean {
  return ruleOf(condition)?.met(condition, facts) ?? false;
}

/** Where the player stands, or null for a condition that no bar can show. */
export function conditionValue(condition: AchievementCondition, facts: ProgressFacts): number | null {
  return ruleOf(condition)?.value?.(facts, condition) ?? null;
}
