// Measures match-3 without a pause: the next move is made as soon as the board rests.
import type { Page } from "playwright-core";
import type { Match3Round } from "../../src/engine/modes/match3/rules/round";
import { holdFrames, measureFrames } from "./frames";
import type { Result } from "./result";

export async function measureMatch3(page: Page): Promise<Result[]> {
  // This button starts the level.
  await page.click('[data-act="go"]');
  await holdFrames(page);
  await page.evaluate(keepPlaying);
  return measureFrames(page, "match-3");
}

/** Runs in the page. */
function keepPlaying(): void {
  const { round } = __game!.slot.controller() as unknown as { round: Match3Round };
  const { board } = round;
  board.goals.splice(0, Infinity, { type: "score", n: Number.POSITIVE_INFINITY, got: 0 });
  globalThis.__keepUp = () => {
    board.moves = 50;
    const move = round.phase === "idle" && board.findHint();
    if (move) round.trySwap(...move);
  };
}
