// Measures a siege in the middle of play: both sides move, slabs fall, numbers fly, and nobody ever loses.
import type { Page } from "playwright-core";
import type { DominoSiegeGame } from "../../src/engine/modes/siege/siege-game";
import { nodeX, nodeY, SiegeLayout } from "../../src/engine/modes/siege/view/layout";
import { holdFrames, measureFrames } from "./frames";
import type { Result } from "./result";

/** With the switch `kpauto` in the address, the machine also plays the player's side. */
export async function measureSiege(page: Page): Promise<Result[]> {
  const layout = new SiegeLayout();
  const { height, width } = page.viewportSize()!;
  layout.fit({ width, height, ratio: 1, top: 0, bottom: 0 }, false);
  await page.waitForFunction(() => __game!.clock.state === "playing");
  await page.mouse.click(layout.ox + nodeX(1) * layout.s, layout.oy + nodeY(1, 0) * layout.s);
  await page.locator('[data-act="go"]').dispatchEvent("click");
  await holdFrames(page);
  await page.evaluate(keepFighting);
  return measureFrames(page, "siege");
}

/** Runs in the page. */
function keepFighting(): void {
  const { state } = __game!.slot.controller() as unknown as DominoSiegeGame;
  globalThis.__keepUp = () => {
    const { board } = state;
    if (board) [board.hp[0], board.hp[1]] = board.maxHp;
    if (state.phase === "round") document.querySelector<HTMLElement>('[data-act="next"]')?.click();
  };
  for (let i = 0; i < 600; i++) __frame();
}
