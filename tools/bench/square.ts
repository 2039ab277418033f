// Measures the square of doors at its busiest place, and an adventure level with as many shots in the air as
// possible.
import type { Page } from "playwright-core";
import { holdFrames, measureFrames } from "./frames";
import type { Result } from "./result";

export async function measureSquare(page: Page): Promise<Result[]> {
  await page.waitForFunction(() => __game!.clock.state === "playing");
  await holdFrames(page);
  await page.evaluate(() => {
    __game!.play.rig.spawn([5, 1, -3]);
    __game!.view.rig.enterPlay(true);
    for (let i = 0; i < 300; i++) __frame();
  });
  return measureFrames(page, "square");
}

export async function measureShots(page: Page): Promise<Result[]> {
  await page.waitForFunction(() => __game!.clock.state === "playing");
  await holdFrames(page);
  const perFrame = await page.evaluate(fillTheAir);
  return [
    ["261 shots: script of play alone, a frame", perFrame, "ms"],
    ...(await measureFrames(page, "shots")),
  ];
}

/** Runs in the page. Shots circle over the player's head, and the queen never stops. */
function fillTheAir(): number {
  const { play } = __game!;
  const { bullets } = play.foes;
  const { player } = play.rig;
  play.talk.clear();
  globalThis.__keepUp = () => {
    play.attempt.hp = play.attempt.maxHp;
    player.invuln = 1;
    while (bullets.list.length < 261) bullets.spawn(player.x, player.y + 9, player.z, 1, 1, "#ff4d8d");
    for (const bullet of bullets.list) {
      bullet.life = 4;
      bullet.x = player.x;
      bullet.z = player.z;
    }
  };
  for (let i = 0; i < 300; i++) __frame();
  const frames = 2000;
  const begun = performance.now();
  for (let i = 0; i < frames; i++) {
    globalThis.__keepUp();
    play.update(1 / 60);
    play.updateVisual(1 / 60);
  }
  return (performance.now() - begun) / frames;
}
