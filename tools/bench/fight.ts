// The pirate game at its fullest: as many boats as the sea ever holds, 50 balls in the air, every upgrade, and
// all four escorts.
import type { Page } from "playwright-core";
import { PIRATE_UPGRADES } from "../../src/engine/modes/pirate/rules/catalogue";
import type { PirateRun, SeaThing } from "../../src/engine/modes/pirate/rules/state";
import { quantile } from "../lib/quantile";
import type { Figure } from "./figures";

const FRAMES = 1200;
const SCENE = {
  upgrades: Object.fromEntries(Object.entries(PIRATE_UPGRADES).map(([key, { max }]) => [key, max])),
  foes: 14,
  balls: 50,
};

declare global {
  /** Plays a frame of the fight and gives the milliseconds that it took. */
  var __fight: () => number;
}

export async function measureFight(page: Page): Promise<Figure[]> {
  // The ready card's own key.
  await page.keyboard.press("Enter");
  await page.evaluate(startFight, SCENE);
  const measured = await page.evaluate((frames) => {
    Object.assign(__card, { drawCalls: 0, triangles: 0 });
    const times = Array.from({ length: frames }, () => __fight());
    return { ...__card, times };
  }, FRAMES);
  return [
    ["fight: draw calls", measured.drawCalls / FRAMES, ""],
    ["fight: triangles", measured.triangles / FRAMES, ""],
    ["fight: script of a frame, median", quantile(measured.times, 0.5), "ms"],
    ["fight: script of a frame, 95 of 100 below", quantile(measured.times, 0.95), "ms"],
    ["fight: garbage of a frame", await garbage(page), "bytes"],
  ];
}

/** Runs in the page. The fight lasts as long as it is watched: nobody sinks, and no escort leaves. */
function startFight(scene: typeof SCENE): void {
  const game = __game!;
  // From here on frames come when they are asked for.
  game.clock.frozen = true;
  const { run } = game.slot.controller() as unknown as { run: PirateRun };
  Object.assign(run.save.up, scene.upgrades);
  Object.assign(run.config, { godMode: true, survivalGoal: Number.POSITIVE_INFINITY });

  const balls: SeaThing[] = [];
  const keepUp = () => {
    for (const thing of run.things) if (thing.kind === "foe") thing.hp = Number.POSITIVE_INFINITY;
    for (const escort of run.escorts) {
      escort.time = escort.maxTime;
      escort.hp = escort.maxHp;
    }
    // Round the ship, and never at anybody.
    for (let i = 0; i < balls.length; i++) {
      const ball = balls[i]!;
      const angle = run.time + (i * 2 * Math.PI) / balls.length;
      ball.x = 16 * Math.cos(angle);
      ball.z = 6 + 16 * Math.sin(angle);
      ball.dead = false;
    }
  };
  globalThis.__fight = () => {
    keepUp();
    const begun = performance.now();
    game.loop.frame(1 / 60);
    return performance.now() - begun;
  };

  const foes = () => run.things.filter(({ kind }) => kind === "foe").length;
  const ball = () => run.things.find(({ kind }) => kind === "eshot");
  while (foes() < scene.foes || !ball()) __fight();
  for (let i = 0; i < scene.balls; i++) balls.push({ ...ball()!, id: run.nextId++, vx: 0, vz: 0 });
  run.things.push(...balls);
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
    for (let i = 0; i < frames; i++) __fight();
  }, FRAMES);
  const { profile } = await session.send("HeapProfiler.stopSampling");
  return profile.samples.reduce((sum, { size }) => sum + size, 0) / FRAMES;
}
