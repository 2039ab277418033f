// Measures a wide level: how long it takes to open, what it stores on the graphics card, and how evenly the missing
// ground is built while the player runs across.
import type { Page } from "playwright-core";
import { quantile } from "../lib/quantile";
import type { Result } from "./result";

const CROSSINGS = 5;
const RELOADS = 10;

export async function measureMeadow(page: Page): Promise<Result[]> {
  const opened = await page.evaluate(async () => {
    await new Promise(requestAnimationFrame);
    return performance.now();
  });
  const start = await page.evaluate(() => {
    const game = __game!;
    // From here on, frames are drawn only on request.
    game.clock.frozen = true;
    Object.assign(__card, { drawCalls: 0, triangles: 0 });
    game.loop.frame(1 / 60);
    return { ...__card };
  });

  const crossings: number[][] = [];
  for (let i = 0; i < CROSSINGS; i++) crossings.push(await page.evaluate(cross));
  // Other programs can only make frames slower, so the fastest crossing tells most.
  const times = crossings.reduce((a, b) => (quantile(b, 1) < quantile(a, 1) ? b : a));

  const first = await page.evaluate(reload);
  for (let i = 1; i < RELOADS; i++) await page.evaluate(reload);
  const last = await page.evaluate(reload);

  return [
    ["meadow: open the page and the level", opened, "ms"],
    ["meadow: draw calls at the start", start.drawCalls, ""],
    ["meadow: triangles at the start", start.triangles, ""],
    ["meadow: script of a frame while crossing, median", quantile(times, 0.5), "ms"],
    ["meadow: script of a frame while crossing, worst", quantile(times, 1), "ms"],
    ["meadow: memory of the graphics card", first / 1e6, "MB"],
    [`meadow: the same after ${RELOADS} reloads`, last / 1e6, "MB"],
  ];
}

/** Runs in the page. The player crosses the meadow in 17 seconds. */
function cross(): number[] {
  const game = __game!;
  const step = (x: number) => {
    game.play.rig.spawnController([x, 1, 0.3 * x]);
    const begun = performance.now();
    game.loop.frame(1 / 60);
    return performance.now() - begun;
  };
  game.restartForTest();
  // The player was put there at once. What is round him is built before the measurement begins.
  for (let i = 0; i < 240; i++) step(-100);
  return Array.from({ length: 1000 }, (_, i) => step(-100 + 0.2 * i));
}

/** Runs in the page. Returns the bytes that the graphics card holds once everything in reach has been built. */
function reload(): number {
  const game = __game!;
  game.restartForTest();
  for (let i = 0; i < 240; i++) game.loop.frame(1 / 60);
  return __card.bytes;
}
