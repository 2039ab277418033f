import { expect, test } from "vitest";
import { PIRATE_DEFAULTS, showsWin } from "./config";
import type { PirateEvent } from "./events";
import { addFoe } from "./foes";
import {
  continueWithBuoy,
  createRun,
  driftRun,
  finishRun,
  keepRecord,
  resetRun,
  startRun,
  stepRun,
} from "./run";
import { ofKind, pass, quietRun, testRun } from "./run-for-tests";
import { buy } from "./shop";
import { type PirateRun, SHIP_Z } from "./state";
import { addChest, addCoin, addRock } from "./things";

/** Sails in circles until the ship is down or the goal is reached. */
function playToTheEnd(run: PirateRun): { kills: number; mostFoes: number } {
  let kills = 0;
  let mostFoes = 0;
  startRun(run);
  for (;;) {
    run.input.mv.x = Math.sin(run.time);
    run.input.mv.z = Math.cos(run.time);
    stepRun(run, 1 / 60);
    mostFoes = Math.max(mostFoes, ofKind(run, "foe").length);
    for (const event of run.events.list) {
      if (event.type === "achieve") kills += event.amount;
      if (event.type === "sunk" || event.type === "won") return { kills, mostFoes };
    }
    run.events.clear();
  }
}

test("a run goes from the start to the sinking, and the same seed gives the same run", () => {
  const run = testRun("survivor");
  const { kills, mostFoes } = playToTheEnd(run);
  expect(run.phase).toBe("sinking");
  expect(run.time).toBeGreaterThan(20);
  expect(kills).toBeGreaterThan(5);
  expect(mostFoes).toBeLessThanOrEqual(14);

  const again = testRun("survivor");
  playToTheEnd(again);
  expect([again.time, again.dist, again.runCoins]).toEqual([run.time, run.dist, run.runCoins]);
});

test("a player who survives until the goal wins once, and keeps the record", () => {
  const run = testRun("survivor", { godMode: true, survivalGoal: 40 });
  playToTheEnd(run);
  expect(run.survWon).toBe(true);
  run.events.clear();
  expect(pass(run, 1).some((event) => event.type === "won")).toBe(false);
  run.time = 40.9;
  expect(finishRun(run)).toEqual({ value: 40, record: true });
  expect(run.save.bestTime).toBe(40);
  expect(finishRun(run).record).toBe(false);
  // Older saves tell of a win only by the record.
  expect(showsWin({ ...run.save, wins: 0 }, run.config, true)).toBe(true);
});

test("a ship that sinks in the last second doesn't reach the goal, although the clock runs on", () => {
  const run = quietRun("survivor", { survivalGoal: 60 });
  Object.assign(run, { time: 59.5, hearts: 1 });
  addFoe(run, 0, 0, 6, 1);
  expect(pass(run, 1.5).map(({ type }) => type)).toContain("sunk");
  expect(run.time).toBeGreaterThan(60.5);
  expect(finishRun(run)).toEqual({ value: 59, record: true });
});

test("another win earns more coins, but no time is better than the goal", () => {
  const run = testRun("survivor", { godMode: true, survivalGoal: 1 });
  const paid = [1, 2].map(() => {
    resetRun(run);
    startRun(run);
    pass(run, 1.1);
    return run.runCoins;
  });
  expect(paid).toEqual([500, 1000]);
  expect(run.save).toMatchObject({ wins: 2, coins: 1500 });
});

test("a record counts from the moment it is reached, and is told once at the end", () => {
  const run = quietRun("survivor");
  run.save.bestTime = 40;
  run.time = 50;
  keepRecord(run);
  expect(run.save.bestTime).toBe(50);
  run.time = 60;
  expect(finishRun(run)).toEqual({ value: 60, record: true });
  expect(finishRun(run).record).toBe(false);
});

test("a hull heart bought before setting sail is full", () => {
  const run = testRun("survivor");
  run.save.coins = 250;
  expect(buy(run.save, "hull")).toBe(true);
  startRun(run);
  expect(run.hearts).toBe(4);
});

test("the end of a run pays all coins that are still flying to the ship, and nothing of it reaches the next run", () => {
  const run = quietRun("survivor");
  addChest(run, 0, 6);
  pass(run, 0.1);
  const due = run.runCoins;
  expect(due).toBeGreaterThan(0);
  finishRun(run);
  expect(run.runCoins).toBeGreaterThanOrEqual(12);
  const paid = run.runCoins;
  addCoin(run, 20, 6);
  addCoin(run, 20, 6).pulled = true;
  finishRun(run);
  expect([run.runCoins - paid, ofKind(run, "coin").length]).toEqual([1, 1]);
  expect(run.save.coins).toBe(run.runCoins);

  run.delayed.push({ at: run.time + 1, act: "strongerBanner" });
  const thing = run.things[0] ?? addFoe(run, 0, 10, -20, 1);
  resetRun(run);
  startRun(run);
  expect(thing.dead).toBe(true);
  expect(pass(run, 2).some((event) => event.type === "banner")).toBe(false);
  expect(run.runCoins).toBe(0);
});

test("a buoy brings the ship back with full hearts into clear water", () => {
  const run = quietRun("survivor");
  run.hearts = 1;
  run.time = 50;
  const rammed = addFoe(run, 0, 0, 6, 1);
  const near = addFoe(run, 1, 12, 6, 1);
  const far = addFoe(run, 1, 30, 6, 1);
  addRock(run, 5, 6);
  const events = pass(run, 1.5);
  expect(rammed.dead).toBe(true);
  expect(run.phase).toBe("sinking");
  expect(events.filter((event) => event.type === "sunk")).toHaveLength(1);

  expect(continueWithBuoy(run)).toBe(true);
  expect([run.phase, run.hearts, run.invuln, run.save.buoys]).toEqual(["play", 3, 3, 0]);
  expect([near.dead, far.dead, ofKind(run, "rock").every((rock) => rock.dead)]).toEqual([true, false, true]);
  expect(run.time).toBeGreaterThan(51);
  expect(continueWithBuoy(run)).toBe(false);
});

test("the ship's drift before the start counts in the run variant, but not on the open sea", () => {
  const lane = testRun("run");
  for (let i = 0; i < 600; i++) driftRun(lane, 1 / 60);
  expect(lane.dist).toBeCloseTo(40);
  expect(lane.seaZ).toBeCloseTo(40);

  const open = quietRun("survivor");
  const foe = addFoe(open, 0, 10, -20, 1);
  for (let i = 0; i < 60; i++) driftRun(open, 1 / 60);
  expect([foe.x, foe.z, open.seaZ, open.dist]).toEqual([10, -20, 0, 0]);
});

test("the open sea also counts the longest way, in whole metres", () => {
  const run = quietRun("survivor");
  run.input.up = true;
  pass(run, 3);
  finishRun(run);
  const sailed = run.events.list.find((event) => event.type === "achieve" && event.counter === "bw_dist");
  expect(sailed).toMatchObject({ amount: Math.floor(run.dist / 2), how: "max" });
  expect(run.dist).toBeGreaterThan(20);
});

test("when a siege is announced, boats come from all sides", () => {
  const run = quietRun("survivor");
  // No other wave comes before it.
  run.plan.opening = Infinity;
  run.input.up = true;
  const announced = () =>
    pass(run, 1 / 60).some((event) => event.type === "banner" && event.text === "siege");
  while (run.time < 120 && !announced()) run.things.length = 0;
  const sides = ofKind(run, "foe").map(({ x, z }) => `${x > run.x} ${z > SHIP_Z}`);
  expect(new Set(sides).size).toBe(4);
});

test("a frame without time changes nothing", () => {
  const run = quietRun("run");
  stepRun(run, 0);
  pass(run, 0.1);
  expect([run.x, run.bank]).toEqual([0, 0]);
});

test("start coins go into the vault, and the address picks variant and level", () => {
  const run = testRun("run", { startCoins: 500 }, { boss: "3" });
  expect([run.save.coins, run.loop, run.nextBoss]).toEqual([500, 2, 20]);
  const forced = createRun(PIRATE_DEFAULTS, run.save, { survivor: true, boss: "", fleet: "all" }, run.random);
  startRun(forced);
  expect([forced.survivor, forced.loop, forced.escorts.length]).toEqual([true, 0, 4]);
  expect(forced.nextBoss).toBeGreaterThan(1e6);
});

test("no address makes the chests' coins endless", () => {
  expect(testRun("survivor", {}, { boss: "1e999" }).loop).toBe(19);
});

test("an event that fails to show comes only once, and the sinking behind it is still told", () => {
  const { events } = quietRun("survivor");
  const told: string[] = [];
  const show = ({ type }: PirateEvent) => {
    told.push(type);
    if (type === "sound") throw new Error("broken sound");
  };
  events.shake(1);
  events.sound("bw_die");
  events.sunk();
  expect(() => events.handOut(show)).toThrow("broken sound");
  events.handOut(show);
  events.handOut(show);
  expect(told).toEqual(["shake", "sound", "sunk"]);
});
