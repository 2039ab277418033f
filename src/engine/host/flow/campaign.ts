// The levels of this build, the campaign that orders them, and how far the player has come in it.
import campaignRecord from "@game/campaign.json";
import type { RunningLevel } from "../../contracts/running-level";
import { amount } from "../../core/checks";
import type { LevelDef } from "../../level/level-def";
import { readLevel } from "../../level/level-reader";
import type { LevelId } from "../../level/names";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";

export interface Campaign {
  readonly title: string;
  /** Level ids in play order. Whoever completes the last one has beaten the game, also in a game with a hub. */
  readonly order: readonly LevelId[];
  /** The level from whose doors the others are entered. */
  readonly hub?: LevelId;
}

/** Reads all level files. A level's id is the name of its file, even if the file says otherwise. */
export function registerLevels(files: Readonly<Record<string, unknown>>): Map<string, LevelDef> {
  const levels = new Map<string, LevelDef>();
  for (const [path, file] of Object.entries(files)) {
    const id = path.slice(path.lastIndexOf("/") + 1, -".json".length);
    const level = readLevel(file, id);
    if (level) levels.set(id, level);
  }
  return levels;
}

export function orderLevels(order: readonly string[], levels: ReadonlyMap<string, LevelDef>): LevelDef[] {
  return order.flatMap((id) => {
    const level = levels.get(id);
    if (!level) console.warn("[campanha] fase não encontrada:", id);
    return level ?? [];
  });
}

const CAMPAIGN: Campaign = campaignRecord;

export const LEVELS_BY_ID: ReadonlyMap<string, LevelDef> = registerLevels(
  import.meta.glob("@game/levels/*.json", { eager: true, import: "default" }),
);

export const CAMPAIGN_LEVELS: readonly LevelDef[] = orderLevels(CAMPAIGN.order, LEVELS_BY_ID);

export const HUB_LEVEL_ID: string | null =
  CAMPAIGN.hub !== undefined && LEVELS_BY_ID.has(CAMPAIGN.hub) ? CAMPAIGN.hub : null;

/** Place of a level in the campaign, -1 outside it. */
export function campaignIndex(id: string): number {
  return CAMPAIGN_LEVELS.findIndex((level) => level.id === id);
}

/** The level that comes after a story, by its id: the one that the story names, else the hub, else the next of the
 * campaign. Null stands for the title. */
export function levelAfterStory(
  { def, levelIndex }: Pick<RunningLevel, "def" | "levelIndex">,
  hub = HUB_LEVEL_ID,
  campaign = CAMPAIGN_LEVELS,
): string | null {
  const following = levelIndex < 0 ? undefined : campaign[levelIndex + 1];
  return def.next ?? hub ?? following?.id ?? null;
}

const REACHED = new StoredRecord(storageKey("progress"), "earned", amount(0));

/** Index of the first campaign level that is not yet completed. */
export function loadCampaignProgress(): number {
  return Math.trunc(REACHED.get());
}

export function raiseCampaignProgress(reached: number): void {
  REACHED.change((before) => Math.max(before, reached));
}
