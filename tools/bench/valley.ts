// Measures forty monsters that chase a hero through a field, and what the graphics card still holds after ten visits
// to a dungeon.
import type { Page } from "playwright-core";
import type { RpgGame } from "../../src/engine/modes/rpg/rpg-game";
import { holdFrames, measureFrames } from "./frames";
import type { Result } from "./result";

const VISITS = 10;

export async function measureValley(page: Page): Promise<Result[]> {
  for (const act of ["create", "skip"]) {
    await page.waitForSelector(`[data-act="${act}"]`);
    await page.locator(`[data-act="${act}"]`).first().dispatchEvent("click");
  }
  const [field, dungeon] = await page.evaluate(() => {
    const { data } = (__game!.slot.controller() as RpgGame).valley;
    return [data.dungeons[0]!.from, data.dungeons[0]!.level];
  });
  const visit = async () => {
    await travel(page, dungeon!);
    await travel(page, field!);
    return page.evaluate(() => __card.bytes);
  };
  const first = await visit();
  for (let i = 1; i < VISITS; i++) await visit();
  const last = await visit();

  await holdFrames(page);
  await page.evaluate(chase);
  return [
    ...(await measureFrames(page, "forty chase a hero")),
    ["valley: memory of the graphics card", first / 1e6, "MB"],
    [`valley: the same after ${VISITS} more dungeons`, last / 1e6, "MB"],
  ];
}

async function travel(page: Page, level: string): Promise<void> {
  await page.evaluate((to) => {
    (__game!.slot.controller() as RpgGame).valley.stage.goToLevel(to);
  }, level);
  await page.waitForFunction((to) => {
    const { phase, places } = (__game!.slot.controller() as RpgGame).valley;
    return phase === "play" && places.level === to;
  }, level);
}

/** Runs in the page. Nobody falls or gives up, and the hero runs in circles. */
function chase(): void {
  const { valley } = __game!.slot.controller() as RpgGame;
  const { data, grid, heroUnit, units } = valley;
  const hero = heroUnit!;
  const [x0, z0, x1, z1] = data.zones.find(({ count }) => count > 0)!.rect;
  const [x, z] = grid.nearestWalkable((x0 + x1) / 2, (z0 + z1) / 2);
  const pack = units.filter(({ boss, faction }) => faction === 1 && !boss).slice(0, 40);
  for (const [i, unit] of pack.entries()) {
    const [toX, toZ] = grid.nearestWalkable(x + 5 * Math.cos(i), z + 5 * Math.sin(i));
    Object.assign(unit, { x: toX, z: toZ });
  }
  Object.assign(hero, { x, z });
  let frame = 0;
  globalThis.__keepUp = () => {
    valley.hp = valley.st.maxHp;
    for (const unit of pack) {
      unit.hp = unit.maxHp;
      unit.target = hero;
      unit.spawnX = unit.x;
      unit.spawnZ = unit.z;
    }
    if (frame++ % 60 !== 0) return;
    const [toX, toZ] = grid.nearestWalkable(x + 5 * Math.cos(frame / 60), z + 5 * Math.sin(frame / 60));
    valley.order = { type: "move", x: toX, z: toZ };
  };
  for (let i = 0; i < 300; i++) __frame();
}
