// Measures a match in which the machine steers all athletes, and whose score never ends it.
import type { Page } from "playwright-core";
import type { SportsHost } from "../../src/engine/modes/sports/sports-host";
import { holdFrames, measureFrames } from "./frames";
import type { Result } from "./result";

export const measureSoccer = (page: Page) => measureMatch(page, "soccer");
export const measureVolley = (page: Page) => measureMatch(page, "volleyball");

async function measureMatch(page: Page, name: string): Promise<Result[]> {
  await page.waitForFunction(() => document.querySelector(".sp-card") !== null);
  await holdFrames(page);
  await page.evaluate(playOn);
  return measureFrames(page, name);
}

/** Runs in the page. */
function playOn(): void {
  const game = __game!.slot.controller() as unknown as SportsHost;
  game.startMatch(null);
  const { match, referee } = game.live!;
  for (const athlete of match.athletes) athlete.human = -1;
  globalThis.__keepUp = () => {
    referee.score[0] = 0;
    referee.score[1] = 0;
  };
  for (let i = 0; i < 300; i++) __frame();
}
