// Measures a level of the 3D platformer: the hero runs to and fro on the battlements among all cats. It also checks
// whether reloading frees all memory.
import type { Page } from "playwright-core";
import type { Plat3dGame } from "../../src/engine/modes/plat3d/plat3d-game";
import { holdFrames, measureFrames } from "./frames";
import type { Result } from "./result";

const RELOADS = 10;

export async function measurePlat3d(page: Page): Promise<Result[]> {
  await page.waitForFunction(() => __game!.clock.state === "playing");
  await holdFrames(page);
  await page.evaluate(keepRunning);
  const frames = await measureFrames(page, "plat3d");
  const first = await page.evaluate(reload);
  for (let i = 1; i < RELOADS; i++) await page.evaluate(reload);
  const last = await page.evaluate(reload);
  return [
    ...frames,
    ["plat3d: memory of the graphics card", first / 1e6, "MB"],
    [`plat3d: the same after ${RELOADS} reloads`, last / 1e6, "MB"],
  ];
}

/** Runs in the page. */
function keepRunning(): void {
  const { run } = __game!.slot.controller() as Plat3dGame;
  let frame = 0;
  globalThis.__keepUp = () => {
    const { hero, objects } = run;
    hero.hearts = run.settings.hearts;
    hero.invuln = 1;
    if (frame % 240 === 0) {
      hero.pos[0] = 0;
      hero.pos[1] = 9;
      hero.pos[2] = -25;
      // All cats are brought to the hero.
      for (const [i, foe] of objects.foes.entries()) foe.pos.splice(0, 3, 3 * i - 5, 7.5, -28);
    }
    __game!.input.simHold(frame++ % 120 < 60 ? ["KeyA"] : ["KeyD"]);
    if (frame % 40 === 0) __game!.input.simPress("Space");
  };
  for (let i = 0; i < 300; i++) __frame();
}

/** Runs in the page. Returns the bytes that the graphics card holds. */
function reload(): number {
  const game = __game!;
  globalThis.__keepUp = undefined;
  game.restartForTest();
  for (let i = 0; i < 30; i++) game.loop.frame(1 / 60);
  return __card.bytes;
}
