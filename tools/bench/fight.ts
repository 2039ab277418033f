// Measures the pirate game at its fullest: as many boats as the sea ever holds, 50 balls in the air, every upgrade,
// and all four escorts.
import type { Page } from "playwright-core";
import { PIRATE_UPGRADES } from "../../src/engine/modes/pirate/rules/catalogue";
import type { PirateRun, SeaThing } from "../../src/engine/modes/pirate/rules/state";
import { holdFrames, measureFrames } from "./frames";
import type { Result } from "./result";

const SCENE = {
  upgrades: Object.fromEntries(Object.entries(PIRATE_UPGRADES).map(([key, { max }]) => [key, max])),
  foes: 14,
  balls: 50,
};

export async function measureFight(page: Page): Promise<Result[]> {
  // This key starts the run from the ready card.
  await page.keyboard.press("Enter");
  await holdFrames(page);
  await page.evaluate(startFight, SCENE);
  return measureFrames(page, "fight");
}

/** Runs in the page. The fight never ends: nobody sinks, and no escort leaves. */
function startFight(scene: typeof SCENE): void {
  const { run } = __game!.slot.controller() as unknown as { run: PirateRun };
  Object.assign(run.save.up, scene.upgrades);
  Object.assign(run.config, { godMode: true, survivalGoal: Number.POSITIVE_INFINITY });

  const balls: SeaThing[] = [];
  globalThis.__keepUp = () => {
    for (const thing of run.things) if (thing.kind === "foe") thing.hp = Number.POSITIVE_INFINITY;
    for (const escort of run.escorts) {
      escort.time = escort.maxTime;
      escort.hp = escort.maxHp;
    }
    // The balls fly round the ship and never hit anybody.
    for (let i = 0; i < balls.length; i++) {
      const ball = balls[i];
      const angle = run.time + (i * 2 * Math.PI) / balls.length;
      ball.x = 16 * Math.cos(angle);
      ball.z = 6 + 16 * Math.sin(angle);
      ball.dead = false;
    }
  };

  const foes = () => run.things.filter(({ kind }) => kind === "foe").length;
  const ball = () => run.things.find(({ kind }) => kind === "eshot");
  while (foes() < scene.foes || !ball()) __frame();
  for (let i = 0; i < scene.balls; i++) balls.push({ ...ball()!, id: run.nextId++, vx: 0, vz: 0 });
  run.things.push(...balls);
}
