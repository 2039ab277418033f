// Measures ten agents against ten in the middle of a fight. All stand round the player in the market's widest place
// and shoot.
import type { Page } from "playwright-core";
import type { StrikeGame } from "../../src/engine/modes/strike/strike-game";
import { holdFrames, measureFrames } from "./frames";
import type { Result } from "./result";

export async function measureStrike(page: Page): Promise<Result[]> {
  await page.waitForFunction(() => __game!.clock.state === "playing");
  // Attackers start with all others before them.
  for (const act of ["side:atk", "mode:mayhem", "start"]) {
    await page.locator(`[data-act="${act}"]`).dispatchEvent("click");
  }
  await holdFrames(page);
  await page.evaluate(fightOn);
  return measureFrames(page, "ten against ten");
}

/** Runs in the page. Nobody falls, all are visible, and every two seconds they come together again. */
function fightOn(): void {
  const { human, match } = (__game!.slot.controller() as unknown as StrikeGame).played!;
  let frame = 0;
  globalThis.__keepUp = () => {
    match.phaseT = 300;
    match.score[0] = match.score[1] = 0;
    for (const [i, agent] of match.agents.entries()) {
      agent.hp = 1000;
      agent.seenT = 1;
      if (frame % 120 !== 0) continue;
      const angle = (2 * Math.PI * i) / match.agents.length;
      agent.pos[0] = agent === human ? 0 : 4 * Math.sin(angle);
      agent.pos[2] = agent === human ? 10 : 1 + 5 * Math.cos(angle);
    }
    frame++;
  };
  for (let i = 0; i < 300; i++) __frame();
}
