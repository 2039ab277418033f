// Measures a frame of play in any mode: drawing calls, triangles, script time and garbage.
import type { Page } from "playwright-core";
import { quantile } from "../lib/quantile";
import type { Result } from "./result";

const FRAMES = 1200;

declare global {
  /** A scene may set this function. It runs before each measured frame and restores the scene, without being
   * counted. */
  var __keepUp: (() => void) | undefined;
  /** Plays a frame. Returns the milliseconds that it took. */
  var __frame: () => number;
}

/** From here on, frames are drawn only on request. */
export function holdFrames(page: Page): Promise<void> {
  return page.evaluate(() => {
    const game = __game!;
    game.clock.frozen = true;
    globalThis.__frame = () => {
      globalThis.__keepUp?.();
      const begun = performance.now();
      game.loop.frame(1 / 60);
      return performance.now() - begun;
    };
  });
}

export async function measureFrames(page: Page, scene: string): Promise<Result[]> {
  const measured = await page.evaluate((frames) => {
    Object.assign(__card, { drawCalls: 0, triangles: 0 });
    const times = Array.from({ length: frames }, () => __frame());
    return { ...__card, times };
  }, FRAMES);
  return [
    [`${scene}: draw calls`, measured.drawCalls / FRAMES, ""],
    [`${scene}: triangles`, measured.triangles / FRAMES, ""],
    [`${scene}: script of a frame, median`, quantile(measured.times, 0.5), "ms"],
    [`${scene}: script of a frame, 95 of 100 below`, quantile(measured.times, 0.95), "ms"],
    [`${scene}: garbage of a frame`, await garbage(page), "bytes"],
  ];
}

/** The bytes of garbage that a frame makes, estimated from samples of all allocations. */
async function garbage(page: Page): Promise<number> {
  const session = await page.context().newCDPSession(page);
  await session.send("HeapProfiler.startSampling", {
    samplingInterval: 512,
    includeObjectsCollectedByMajorGC: true,
    includeObjectsCollectedByMinorGC: true,
  });
  await page.evaluate((frames) => {
    for (let i = 0; i < frames; i++) __frame();
  }, FRAMES);
  const { profile } = await session.send("HeapProfiler.stopSampling");
  return profile.samples.reduce((sum, { size }) => sum + size, 0) / FRAMES;
}
