import { expect, test } from "vitest";
import { buoyPrice, PIRATE_UPGRADES, UPGRADE_KEYS, upgradePrice } from "./catalogue";
import { readPirateSave } from "./config";
import { addEscort } from "./escorts";
import type { PirateEvent } from "./events";
import { addFoe } from "./foes";
import { enemyShot } from "./gunnery";
import { ofKind, pass, quietRun } from "./run-for-tests";
import { isFree } from "./sea-room";
import { buy } from "./shop";
import { addBottle, addBuoy, addChest, addCoin, addHeart, addIsland, tryBottle } from "./things";

test("a chest gives its coins in at most 18 parts, rounded up", () => {
  const run = quietRun("run");
  // Random draws of 0.999 and 0 make chests of 21 and 12 coins.
  for (const [draw, parts, coins] of [
    [0.999, 18, 36],
    [0, 12, 12],
  ] as const) {
    const rich = { ...run, random: () => draw, runCoins: 0, things: [], delayed: [] };
    addChest(rich, 0, 6);
    const gains = pass(rich, 1.2).filter((event) => event.type === "gain");
    expect([gains.length, rich.runCoins]).toEqual([parts, coins]);
  }
});

const announces = (events: readonly PirateEvent[]) => events.some(({ type }) => type === "banner");

test("a golden heart raises the number of hearts, and a red one only fills it", () => {
  const run = quietRun("run");
  run.hearts = 2;
  addHeart(run, 0, 6, true);
  expect([announces(pass(run, 0.05)), run.hearts]).toEqual([true, 4]);
  addHeart(run, 0, 6, false);
  expect([announces(pass(run, 0.05)), run.hearts]).toEqual([false, 4]);
});

test("a better magnet draws coins from farther, and a bottled one from all around", () => {
  const drawn = (x: number, level: number, bottled = false) => {
    const run = quietRun("survivor");
    run.save.up.magnet = level;
    addCoin(run, x, 6);
    if (bottled) addBottle(run, 0, 6, "magnet");
    pass(run, 2);
    return run.save.coins;
  };
  expect([drawn(5, 0), drawn(5, 6), drawn(30, 0, true)]).toEqual([0, 1, 1]);
});

test("coins that would land on an island slip into the water, and no island appears under them", () => {
  const run = quietRun("survivor");
  addIsland(run, 0, -30);
  const { size } = run.things[0];
  for (let i = 0; i < 20; i++) addCoin(run, 0, -30, true);
  pass(run, 2.5);
  const coins = ofKind(run, "coin");
  expect(Math.min(...coins.map(({ x, z }) => Math.hypot(x, z + 30)))).toBeGreaterThan(1.2 * size);

  run.things.shift();
  expect(coins.some(({ x, z }) => isFree(run, x, z, 4))).toBe(false);
});

test("bottles keep their distance, and a power that is taken again starts again instead of lasting longer", () => {
  const run = quietRun("run");
  expect([tryBottle(run, 0, -50), tryBottle(run, 0, -50)]).toEqual([true, false]);
  run.time = 12;
  expect(tryBottle(run, 0, -50)).toBe(true);
  for (let i = 0; i < 2; i++) {
    addBottle(run, 0, 6, "triple");
    pass(run, 1);
    expect(run.powers.triple).toBeCloseTo(7, 1);
  }
});

test("no bottle contains a fleet for which there is no room", () => {
  const run = quietRun("run");
  for (const kind of ["gunner", "guard", "collector"] as const) addEscort(run, kind);
  for (let i = 0; i < 200; i++) addBottle(run, 0, -50);
  expect(ofKind(run, "bottle").some((bottle) => bottle.power === "fleet")).toBe(false);
});

test("the bomb clears balls and foes, and its own boom comes first", () => {
  const run = quietRun("survivor");
  const foes = [addFoe(run, 2, 20, -20, 5), addFoe(run, 0, -20, -20, 5)];
  enemyShot(run, 20, 0, 0);
  addBottle(run, 0, 6, "bomb");
  const booms = pass(run, 1 / 60).flatMap((event) =>
    event.type === "sound" && event.name === "bw_boom" ? [event.volume] : [],
  );
  expect(booms).toEqual([1, 0.5, 0.5]);
  expect(foes.every((foe) => foe.dead)).toBe(true);
  expect(ofKind(run, "eshot")).toHaveLength(0);
});

test("on the open sea no life buoy comes to a ship that has five", () => {
  for (const buoys of [4, 5]) {
    const run = quietRun("survivor");
    run.save.buoys = buoys;
    run.time = 201;
    Object.assign(run.plan, { goldGiven: true, pickT: 0 });
    pass(run, 0.05);
    expect([buoys, ofKind(run, "buoy").length]).toEqual([buoys, 5 - buoys]);
  }
});

test("a voyage brings one golden heart and one life buoy", () => {
  const run = quietRun("survivor", { godMode: true });
  run.time = 201;
  run.plan.pickT = 0;
  const gifts = new Map<number, string>();
  while (run.time < 240) {
    pass(run, 1);
    for (const { id, kind } of run.things) if (kind === "gheart" || kind === "buoy") gifts.set(id, kind);
  }
  expect([...gifts.values()]).toEqual(["gheart", "buoy"]);
});

test("a sixth buoy is neither kept nor announced", () => {
  const run = quietRun("run");
  run.save.buoys = 4;
  for (const isNew of [true, false]) {
    addBuoy(run, 0, 6);
    expect([announces(pass(run, 0.05)), run.save.buoys]).toEqual([isNew, 5]);
  }
});

test("the vault pays for what it can, at the right prices", () => {
  const prices = (key: (typeof UPGRADE_KEYS)[number]) =>
    Array.from({ length: PIRATE_UPGRADES[key].max }, (_, level) => upgradePrice(key, level));
  expect(UPGRADE_KEYS.map(prices)).toEqual([
    [60, 99, 163, 270, 445, 734, 1211, 1998],
    [70, 116, 191, 314, 519, 856, 1413, 2331],
    [250, 413, 681],
    [80, 132, 218, 359, 593, 978],
    [90, 149, 245, 404, 667, 1101],
    [150, 248, 408, 674, 1112],
  ]);
  expect([0, 1, 2, 3, 4].map(buoyPrice)).toEqual([400, 550, 700, 850, 1000]);

  const save = readPirateSave({ coins: 600, buoys: 1 });
  expect([buy(save, "hull"), buy(save, "hull"), buy(save, "buoy")]).toEqual([true, false, false]);
  expect([save.coins, save.up.hull, save.buoys]).toEqual([350, 1, 1]);
  const rich = readPirateSave({ coins: 1e6, buoys: 5, up: { ...save.up, hull: 3 } });
  expect([buy(rich, "hull"), buy(rich, "buoy"), rich.coins]).toEqual([false, false, 1e6]);
});

test("an old or damaged record keeps its readable parts", () => {
  const stored = JSON.parse('{"coins":120.5,"best":null,"buoys":9,"up":{"dmg":2.5,"rate":"x","hull":40}}');
  expect(readPirateSave(stored)).toEqual({
    coins: 120,
    best: 0,
    bestTime: 0,
    bosses: 0,
    buoys: 5,
    wins: 0,
    captainGrowth: 1,
    up: { dmg: 2, rate: 0, hull: 3, magnet: 0, power: 0, coin: 0 },
  });
});
