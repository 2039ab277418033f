// Measures the bubble game with a full field: the cannon turns with its aim line, fires, and bubbles burst.
import type { Page } from "playwright-core";
import type { BubbleState } from "../../src/engine/modes/bubbles/rules/state";
import { holdFrames, measureFrames } from "./frames";
import type { Result } from "./result";

const LEVEL = 25;

/** Members of the mode's controller that the scene needs. */
interface Controller {
  readonly state: BubbleState;
  readonly controls: { pointer: unknown };
  startLevel(level: number): void;
}

export async function measureBubbles(page: Page): Promise<Result[]> {
  await page.waitForFunction(() => __game!.clock.state === "playing");
  await holdFrames(page);
  await page.evaluate(startPlay, LEVEL);
  return measureFrames(page, "bubbles");
}

/** Runs in the page. Each shot meets the same field, so play never ends. */
function startPlay(level: number): void {
  const game = __game!;
  const mode = game.slot.controller() as unknown as Controller;
  const { state, controls } = mode;
  mode.startLevel(level);
  game.input.simPress("Enter");
  __frame();
  const fresh = state.board!.clone();
  controls.pointer = { x: 0, y: 0 };
  let frames = 0;
  globalThis.__keepUp = () => {
    if (state.phase !== "aim") return;
    frames++;
    state.ang = Math.sin(frames / 50);
    if (frames % 30 > 0) return;
    state.board = fresh.clone();
    game.input.simPress("Space");
  };
}
