// What a frame of play costs, whatever the mode: draws, triangles, script time, garbage.
import type { Page } from "playwright-core";
import { quantile } from "../lib/quantile";
import type { Figure } from "./figures";

const FRAMES = 1200;

declare global {
  /** A scene may set it: runs before each measured frame and keeps the scene as it was, without being counted. */
  var __keepUp: (() => void) | undefined;
  /** Plays a frame and gives the milliseconds that it took. */
  var __frame: () => number;
}

/** Frames come when they are asked for, from here on. */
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

export async function measureFrames(page: Page, scene: string): Promise<Figure[]> {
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

/** Bytes that a frame leaves to be cleared away, by samples of all that is allocated. */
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
