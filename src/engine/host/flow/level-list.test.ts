import { expect, test } from "vitest";
import { stubStorage } from "../../platform/storage-for-tests";
import { StoredRecord } from "../../platform/stored-record";
import { Progress, progressCheck } from "../../ui/progress";
import { CAMPAIGN_LEVELS, raiseCampaignProgress } from "./campaign";
import { levelStates, nextLevelIndex } from "./level-list";

test("a level before the one that the player has reached is open, but only a win counts as one", () => {
  stubStorage();
  const progress = new Progress([], new StoredRecord("save", "earned", progressCheck));
  raiseCampaignProgress(1);
  const [first] = levelStates(progress);
  expect(first).toMatchObject({ locked: false, done: false });
  progress.complete(first.def.id);
  expect(levelStates(progress)[0].done).toBe(true);
  // Whoever has won them all plays the last one again.
  raiseCampaignProgress(CAMPAIGN_LEVELS.length);
  expect(nextLevelIndex()).toBe(CAMPAIGN_LEVELS.length - 1);
});
