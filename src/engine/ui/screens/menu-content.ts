// What the built-in screens show besides the config: handed over by the host, kept until the next time.
import type { Capture } from "../key-capture";
import type { AchievementView, CompleteStats, LevelListEntry, SaveInfo, WaysOut } from "../screen-data";

export class MenuContent {
  levelList: readonly LevelListEntry[] = [];
  completeInfo: { hasNext: boolean; finished: boolean; stats: CompleteStats } = {
    hasNext: false,
    finished: false,
    stats: { time: "", crystals: "", hits: "", falls: "", stars: "", percent: "" },
  };
  /** Values by label. */
  gameoverStats: Readonly<Record<string, string>> = {};
  achievementList: readonly AchievementView[] = [];
  saveInfo: SaveInfo | null = null;
  /** The erase-progress button waits for its confirming press. */
  resetArmed = false;
  hasProgress = false;
  ways: () => WaysOut = () => ({});
  /** The binding that waits for its key or button. */
  capturing: () => Capture | null = () => null;
}
