import { expect, test } from "vitest";
import { makeRng } from "../../../core/random";
import { hitBoss } from "./bosses";
import { NO_SWITCHES, readPirateSave } from "./config";
import { addFoe } from "./foes";
import { ballDamage, shotsPerSecond } from "./formulas";
import { createRun, finishRun, resetRun, startRun } from "./run";
import { ofKind, pass, testRun } from "./run-for-tests";
import { addBottle, addIsland } from "./things";

test("a boss sails in, fights, sinks once and leaves the ship stronger", () => {
  const run = testRun("run", { startBoss: true, godMode: true });
  startRun(run);
  const guns = [ballDamage(run), shotsPerSecond(run)];
  const small = addFoe(run, 0, 7, -60, 1);
  pass(run, 1.6);
  expect([run.bossState, run.bossName]).toEqual(["intro", "Capitão Bigode"]);
  pass(run, 1);
  expect(small.dead).toBe(true);
  expect(ofKind(run, "coin")).toHaveLength(0);
  pass(run, 2);
  expect(run.bossState).toBe("fight");
  const boss = run.boss!;
  expect(boss.maxHp).toBe(70);
  pass(run, 1.5);
  expect(ofKind(run, "eshot").length).toBeGreaterThanOrEqual(3);

  boss.hp = 8;
  addBottle(run, run.x, 6, "bomb");
  const events = pass(run, 2);
  expect(events.filter((event) => event.type === "achieve" && event.counter === "bw_boss")).toHaveLength(1);
  expect([run.loop, run.bossesRun, run.save.bosses, run.bossState]).toEqual([1, 1, 1, "dying"]);
  expect(ballDamage(run)).toBeGreaterThan(guns[0]);
  expect(shotsPerSecond(run)).toBeGreaterThan(guns[1]);
  expect(run.runCoins).toBeGreaterThan(30);
  const next = run.nextBoss;
  pass(run, 1);
  expect([run.boss, boss.dead, run.bossState]).toEqual([null, true, "outro"]);
  pass(run, 2.5);
  expect(run.bossState).toBe("none");

  run.dist = next;
  pass(run, 0.1);
  expect([run.bossName, run.boss!.maxHp]).toEqual(["Barba-Ruiva", 126]);
});

test("a boss who goes down at the lane's side leaves a heart that the ship can reach", () => {
  const run = testRun("run", { startBoss: true });
  startRun(run);
  pass(run, 5);
  run.hearts = 1;
  run.boss!.x = -5.5;
  hitBoss(run, run.boss!, 70);
  expect(ofKind(run, "heart")[0].x).toBeGreaterThan(-9);
});

test("a voyage begins with another boss than those that the last one sank", () => {
  const run = testRun("run", { startBoss: true });
  run.save.bosses = 2;
  startRun(run);
  pass(run, 1.6);
  expect(run.bossName).toBe("Kraken de Ferro");
});

test("the bosses come one after another for a ship that stays in line with them", () => {
  const run = testRun("run", { godMode: true });
  startRun(run);
  while (run.time < 400) {
    run.tx = run.boss?.x ?? 0;
    pass(run, 0.1);
  }
  expect(run.bossesRun).toBeGreaterThanOrEqual(2);
  expect(run.things.length).toBeLessThan(200);
});

test("on the open sea a boss stays in front of the ship, and the next one comes only with time", () => {
  const run = testRun("survivor", { startBoss: true, godMode: true });
  startRun(run);
  run.input.right = true;
  pass(run, 12);
  const boss = run.boss!;
  expect([run.bossState, boss.hp < boss.maxHp]).toEqual(["fight", true]);
  expect(Math.abs(boss.x)).toBeLessThan(20);
  expect(Math.abs(boss.z + 28)).toBeLessThan(6);

  run.input.right = false;
  boss.hp = 1;
  pass(run, 8);
  expect([run.bossesRun, run.bossState]).toEqual([1, "none"]);
  run.dist += 10_000;
  pass(run, 1);
  expect(run.boss).toBeNull();
});

test.each([
  ["an island", [1]],
  ["two islands with a gap", [-5, 6]],
])("on the open sea a boss glides round %s while the ship sails sideways", (_, places) => {
  const run = testRun("survivor", { startBoss: true, godMode: true });
  startRun(run);
  pass(run, 2.9);
  run.things.length = 0;
  for (const x of places) addIsland(run, x, -40);
  const islands = [...run.things];
  run.input.right = true;
  while (run.bossFightT < 3) {
    pass(run, 0.05);
    const { boss } = run;
    if (!boss) continue;
    for (const { size, x, z } of islands) {
      // The hull is a rectangle with round ends.
      const along = Math.max(0, Math.abs(boss.z - z) - 3.6);
      expect(Math.hypot(boss.x - x, along)).toBeGreaterThan(size + 3);
    }
  }
});

test("on the open sea a boss caught between two islands doesn't jump out of the gap", () => {
  const run = testRun("survivor", { startBoss: true, godMode: true });
  startRun(run);
  pass(run, 2.9);
  run.things.length = 0;
  addIsland(run, 7, -45);
  addIsland(run, 2, -26);
  run.input.right = true;
  while (run.bossState !== "fight") pass(run, 0.05);
  const boss = run.boss!;
  while (run.bossFightT < 3) {
    const { x, z } = boss;
    pass(run, 1 / 60);
    expect(Math.hypot(boss.x - x, boss.z - z)).toBeLessThan(2);
  }
});

test("on the open sea a boss whom islands have driven aside doesn't dart back", () => {
  const run = testRun("survivor", { startBoss: true, godMode: true });
  startRun(run);
  pass(run, 6);
  run.things.length = 0;
  run.input.right = true;
  const boss = run.boss!;
  for (const [aside, behind] of [
    [8, 5],
    [6, 20],
  ]) {
    boss.x = aside;
    boss.z = -28 - behind;
    for (let i = 0; i < 120; i++) {
      const { x, z } = boss;
      pass(run, 1 / 60);
      expect(60 * Math.hypot(boss.x - x, boss.z - z)).toBeLessThan(15);
    }
    expect(Math.hypot(boss.x, boss.z + 28)).toBeLessThan(8);
  }
  // The next one waits until he is sunk.
  run.time = 300;
  pass(run, 0.1);
  expect(run.boss).toBe(boss);
});

test("a weak ship meets an easier boss early, a strong one the usual boss, and new guns count from the second run on", () => {
  let run = testRun("survivor", { godMode: true });
  const reload = () => {
    run = createRun(run.config, readPirateSave(run.save), NO_SWITCHES, makeRng(8));
  };
  const meet = () => {
    resetRun(run);
    startRun(run);
    while (!run.boss && run.time < 200) pass(run, 0.5);
    finishRun(run);
    return { time: run.time, hp: run.boss!.maxHp };
  };
  const arm = (level: number) => {
    run.save.up.dmg = run.save.up.rate = level;
  };
  const fresh = meet();
  expect(fresh.time).toBeLessThan(90);
  arm(2);
  reload();
  expect(meet()).toEqual(fresh);
  const begun = meet();
  expect(begun.time).toBeGreaterThan(fresh.time + 10);
  expect(begun.hp).toBeGreaterThan(1.5 * fresh.hp);
  arm(4);
  expect(meet()).toEqual(begun);
  const usual = { time: expect.closeTo(150.5, 0), hp: 280 };
  expect(meet()).toEqual(usual);
  arm(8);
  expect(meet()).toEqual(usual);
  // After the player has erased his progress, the first boss is weak again at once.
  arm(0);
  expect(meet()).toEqual(fresh);
});
