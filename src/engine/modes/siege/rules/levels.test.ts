import { afterEach, expect, test, vi } from "vitest";
import { BOSS, CLOSED, OPEN, PLAYER, RIVER, ROCK } from "./field";
import { genLevel, pathLength } from "./levels";

test("a siege has the same field for everybody", () => {
  expect(genLevel(7)).toEqual(genLevel(7));
  expect(genLevel(7).grid).not.toEqual(genLevel(8).grid);
});

test.each([
  { n: 1, boss: "capataz", bossHp: 50, bossHit: 0.5, gateDmg: 10, towers: 0, noise: 0.9 },
  { n: 7, boss: "arqueiro", bossHp: 78, bossHit: 0.65, gateDmg: 10, towers: 2, noise: 0.42 },
  { n: 8, boss: "esqueleto", bossHp: 69, bossHit: 0.675, gateDmg: 10, towers: 1, noise: 0.38 },
  { n: 9, boss: "capataz", bossHp: 119, bossHit: 0.705, gateDmg: 12, towers: 0, noise: 0.765 },
  { n: 10, boss: "preto", bossHp: 119, bossHit: 0.705, gateDmg: 12, towers: 1, noise: 0.595 },
  { n: 17, boss: "capataz", bossHp: 139, bossHit: 0.735, gateDmg: 14, towers: 0, noise: 0.65 },
  { n: 201, boss: "capataz", bossHp: 594, bossHit: 1.425, gateDmg: 60, towers: 0, noise: 0.12 },
])("siege $n is held by $boss with $bossHp health", ({ n, boss, towers, bossHit, noise, ...plain }) => {
  const level = genLevel(n);
  expect(level).toMatchObject(plain);
  expect(level.boss.id).toBe(boss);
  expect(level.towers).toHaveLength(towers);
  expect(level.bossHit).toBeCloseTo(bossHit);
  expect(level.boss.noise).toBeCloseTo(noise, 3);
});

test("both roads of a thousand sieges can be built, and the player's is never the longer one", () => {
  for (let n = 1; n <= 1000; n++) {
    const level = genLevel(n);
    const own = pathLength(level, PLAYER);
    expect([n, own > 0 && own <= pathLength(level, BOSS)]).toEqual([n, true]);
    for (const [c, r] of level.chests) expect(level.grid[r][c]).toBe(OPEN);
    if (n < 3) expect(level.grid.flat()).not.toContain(RIVER);
    expect(level.grid.flat().filter((code) => code === ROCK).length).toBeLessThanOrEqual(14);
  }
});

test("a duel is a race on two lanes", () => {
  const level = genLevel(1, "ponte");
  expect(level).toMatchObject({ bossHp: 36, playerHp: 30, towers: [], chests: [] });
  expect(level.grid.map((row) => row[0])).toEqual([CLOSED, OPEN, CLOSED, OPEN, CLOSED]);
  expect([pathLength(level, PLAYER), pathLength(level, BOSS)]).toEqual([11, 11]);
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.resetModules();
});

test.each([
  ["40", 40],
  [0, 80],
  ["many", 80],
])("a page that asks for rats with %s health gets %i", async (asked, playerHp) => {
  vi.stubGlobal("KP_PHP", asked);
  vi.resetModules();
  const fresh = await import("./levels");
  expect(fresh.genLevel(1).playerHp).toBe(playerHp);
  expect(fresh.genLevel(1, "ponte").playerHp).toBe(30);
});
