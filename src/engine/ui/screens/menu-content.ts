// The data that the built-in screens show besides the config. The host sets it.
import type { Capture } from "../key-capture";
import type { AchievementView, CompleteStats, LevelListEntry, SaveInfo, WaysOut } from "../screen-data";

export class MenuContent {
  levelList: readonly LevelListEntry[] = [];
  completeInfo: { hasNext: boolean; finished: boolean; stats: CompleteStats } = {
    hasNext: false,
    finished: false,
    stats: { time: "", crystals: "", hits: "", falls: "", stars: "", percent: "" },
  };
  /** The numbers on the game-over card, by label. */
  gameoverStats: Readonly<Record<string, string>> = {};
  achievementList: readonly AchievementView[] = [];
  saveInfo: SaveInfo | null = null;
  /** True after the first press on "erase progress", which needs a second one. */
  resetArmed = false;
  hasProgress = false;
  ways: () => WaysOut = () => ({});
  /** Gives the binding that waits for its key or button, or null. */
  capturing: () => Capture | null = () => null;
}
