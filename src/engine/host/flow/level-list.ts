// What the level list and the campaign map say about each level of the campaign.
import type { LevelDef } from "../../level/level-def";
import { regionAt } from "../../level/regions";
import { translate } from "../../texts/translate";
import type { Progress } from "../../ui/progress";
import type { LevelListEntry } from "../../ui/screen-data";
import { uiConfig } from "../../ui/screens-config";
import { CAMPAIGN_LEVELS, HUB_LEVEL_ID, LEVELS_BY_ID, loadCampaignProgress } from "./campaign";

export interface LevelState extends LevelListEntry {
  readonly def: LevelDef;
  percent: number;
  /** The player's best time in seconds. */
  bestTime?: number | undefined;
}

/** The level that "continue" plays. */
export function nextLevelIndex(): number {
  return Math.min(loadCampaignProgress(), CAMPAIGN_LEVELS.length - 1);
}

export function isLocked(index: number): boolean {
  return !uiConfig.levels.allOpen && index > loadCampaignProgress();
}

export function levelStates(progress: Progress): LevelState[] {
  return CAMPAIGN_LEVELS.map((def, index) => {
    const { done, best, stars, bestTime } = progress.level(def.id);
    return {
      def,
      index,
      name: def.name ?? def.id,
      region: levelRegion(def.id),
      locked: isLocked(index),
      done,
      percent: best,
      stars: stars.length,
      starsTotal: def.entities.filter((entity) => entity.type === "star").length,
      bestTime,
    };
  });
}

/** Gives the translated name of the hub's region in which the level's door stands. */
function levelRegion(levelId: string): string | null {
  const hub = HUB_LEVEL_ID === null ? undefined : LEVELS_BY_ID.get(HUB_LEVEL_ID);
  const door = hub?.entities.find((entity) => entity.type === "door" && entity.level === levelId);
  if (!hub?.regions || !door) return null;
  const name = hub.regions[regionAt(hub.regions, ...door.pos)]?.name;
  return name ? translate(name) : null;
}
