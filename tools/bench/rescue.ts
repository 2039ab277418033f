// Measures the rescue game on the roofs, with all babies in the line behind the hero and all cats near.
import type { Page } from "playwright-core";
import type { RescueGame } from "../../src/engine/modes/rescue/rescue-game";
import { holdFrames, measureFrames } from "./frames";
import type { Result } from "./result";

export async function measureRescue(page: Page): Promise<Result[]> {
  await page.waitForFunction(() => __game!.clock.state === "playing");
  await holdFrames(page);
  await page.evaluate(leadOn);
  return measureFrames(page, "rescue");
}

/** Runs in the page. The hero walks to and fro over the meadow, the cats run without moving, and the level never
 * ends. */
function leadOn(): void {
  const { state } = __game!.slot.controller() as unknown as RescueGame;
  const { babies, foes, hero } = state;
  let frame = 0;
  globalThis.__keepUp = () => {
    for (const { body, home } of foes) body.x = home.x;
    for (const { body, state: does } of babies) {
      if (does === "follow") continue;
      body.x = hero.x;
      body.y = hero.y;
    }
    __game!.input.simHold([Math.floor(frame++ / 40) % 2 === 0 ? "ArrowRight" : "ArrowLeft"]);
  };
  hero.x = 9;
  hero.y = 4;
  for (let i = 0; i < 300; i++) __frame();
}
