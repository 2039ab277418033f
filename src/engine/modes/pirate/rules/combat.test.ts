import { expect, test } from "vitest";
import type { PirateSave } from "./config";
import { addEscort } from "./escorts";
import { addFoe } from "./foes";
import { enemyShot, fire } from "./gunnery";
import { dragTarget, setStick } from "./motion";
import { startRun, stepRun } from "./run";
import { ofKind, pass, quietRun, testRun } from "./run-for-tests";
import type { PirateRun } from "./state";
import { addChest, addIsland, addRock } from "./things";

const count = (events: ReturnType<typeof pass>, type: string) =>
  events.filter((event) => event.type === type).length;

/** Keeps the ship's own cannons silent. */
function silent(run: PirateRun): PirateRun {
  run.fireT = Infinity;
  return run;
}

test("three balls that hit together sink a foe once, and the rest fly on", () => {
  const run = silent(quietRun("run"));
  addFoe(run, 0, 0, -20, 0.5);
  for (let i = 0; i < 3; i++) fire(run, 0, -15, 5, false);
  const events = pass(run, 0.2);
  expect(count(events, "explosion")).toBe(1);
  expect(count(events, "achieve")).toBe(1);
  expect(ofKind(run, "coin")).toHaveLength(2);
  expect(ofKind(run, "shot")).toHaveLength(2);
});

test("a big ship doesn't sink at once, but sooner if the player has bought stronger or faster cannons", () => {
  const secondsToSink = (bought: Partial<PirateSave["up"]>) => {
    const run = quietRun("survivor", { godMode: true });
    Object.assign(run.save.up, bought);
    const foe = addFoe(run, 2, 0, -14, 1);
    while (!foe.dead && run.time < 60) pass(run, 0.1);
    return run.time;
  };
  const plain = secondsToSink({});
  expect(plain).toBeGreaterThan(4);
  expect(secondsToSink({ dmg: 4 })).toBeLessThan(plain - 2);
  expect(secondsToSink({ rate: 4 })).toBeLessThan(plain - 2);
});

test("a shield takes one hit, a hull loses hearts, and after both the ship is safe for a moment", () => {
  const run = silent(quietRun("survivor"));
  run.powers.shield = 6;
  enemyShot(run, 0, 6, 0);
  pass(run, 0.05);
  expect([run.hearts, run.powers.shield]).toEqual([3, 0]);
  enemyShot(run, 0, 6, 0);
  pass(run, 0.1);
  expect(run.hearts).toBe(3);
  pass(run, 0.8);
  enemyShot(run, 0, 6, 0);
  pass(run, 0.05);
  expect(run.hearts).toBe(2);
});

test("a ship that sails sideways is hit at bow and stern, and takes only gifts from the water beside it", () => {
  const run = silent(quietRun("survivor"));
  run.input.right = true;
  pass(run, 1);
  enemyShot(run, 0, 9, 0, 0);
  enemyShot(run, 0, 3, 0, 0);
  addChest(run, 0, 9);
  pass(run, 0.05);
  expect(run.hearts).toBe(3);
  expect(ofKind(run, "chest")).toEqual([]);
  enemyShot(run, 3, 6, 0, 0);
  pass(run, 0.05);
  expect(run.hearts).toBe(2);
});

test("the crew speaks of a near miss after a moment, and not if the ship is hit meanwhile", () => {
  const run = silent(quietRun("survivor"));
  enemyShot(run, 8, 6, -Math.PI / 2);
  const said = (seconds: number) =>
    pass(run, seconds).flatMap((event) => (event.type === "say" ? event.line : []));
  expect(said(2)).toEqual(["hurt"]);
  enemyShot(run, 3, -4, 0);
  expect(said(0.8)).toEqual([]);
  expect(said(0.2)).toEqual(["graze"]);
  // The ship turns towards a rock beside it.
  addRock(run, 4, 6);
  run.input.right = true;
  expect(said(1)).toEqual(["hurt"]);
  expect(run.hearts).toBe(1);
});

test("a rock pushes the ship aside, and again once the ship is no longer safe", () => {
  const run = silent(quietRun("run", { speed: 0 }));
  addRock(run, 0.5, 6);
  pass(run, 0.1);
  expect([run.hearts, run.tx]).toEqual([2, -3]);
  run.tx = 0;
  pass(run, 1);
  expect(run.hearts).toBe(2);
  pass(run, 1);
  expect(run.hearts).toBe(1);
});

test.each([
  ["lies still on", {}],
  ["steers straight into", { up: true }],
])("a ship that %s a rock loses one heart and gets free", (_, keys) => {
  const run = silent(quietRun("survivor"));
  Object.assign(run.input, keys);
  addRock(run, 0, run.input.up ? -10 : 6);
  pass(run, 6);
  expect(run.hearts).toBe(2);
  if (run.input.up) expect(run.seaZ).toBeGreaterThan(30);
});

test.each([20, 30, 48, 60, 144])("at %i frames a second the same number of balls is fired", (frames) => {
  const run = quietRun("run");
  addEscort(run, "gunner");
  let balls = 0;
  for (let step = 0; step < 15 * frames; step++) {
    const before = run.nextId;
    stepRun(run, 1 / frames);
    balls += run.nextId - before;
  }
  // The ship fires three balls a second. The gunner adds a ninth of that rate, in volleys of three.
  expect(Math.abs(balls - 45 - 3 * 49)).toBeLessThan(6);
});

test("god mode keeps every heart while rams still sink foes", () => {
  const run = silent(quietRun("survivor", { godMode: true }));
  const foe = addFoe(run, 2, 0, 6, 1);
  pass(run, 0.1);
  expect([foe.dead, run.hearts]).toEqual([true, 3]);
});

test("foes on the open sea come near, keep their distance, fire only within their range, and hit a ship that lies still", () => {
  const run = silent(quietRun("survivor", { hearts: 20 }));
  const foe = addFoe(run, 1, 0, -40, 1);
  expect(count(pass(run, 4), "sound")).toBe(0);
  expect(count(pass(run, 16), "sound")).toBeGreaterThan(2);
  expect(run.hearts).toBeLessThan(19);
  const distance = Math.hypot(foe.x, foe.z - 6);
  expect(distance).toBeGreaterThan(11);
  expect(distance).toBeLessThan(19);
});

test("the cannons are silent when there is no foe and no obstacle", () => {
  const run = quietRun("survivor");
  pass(run, 1);
  expect(ofKind(run, "shot")).toHaveLength(0);
  run.input.up = true;
  pass(run, 1);
  expect(ofKind(run, "shot").length).toBeGreaterThan(0);
});

test("ships, escorts and boats sail around islands", () => {
  const run = silent(quietRun("survivor", { godMode: true }));
  addIsland(run, 0, -14);
  addEscort(run, "guard");
  const guard = run.escorts[0];
  const island = run.things[0];
  const boat = addFoe(run, 0, 0, -26, 1);
  let nearest = Infinity;
  for (run.input.up = true; run.time < 5; pass(run, 0.1)) {
    nearest = Math.min(nearest, Math.hypot(island.x, island.z - 6));
    nearest = Math.min(nearest, Math.hypot(island.x - boat.x, island.z - boat.z));
    nearest = Math.min(nearest, Math.hypot(island.x - guard.x, island.z + 1));
  }
  expect(nearest).toBeGreaterThan(island.size);
  expect(island.z).toBeGreaterThan(12);
  expect(boat.z).toBeGreaterThan(-10);
});

test("the guard blocks balls ahead of the ship until its hearts are gone", () => {
  const run = silent(quietRun("run"));
  addEscort(run, "guard");
  run.events.clear();
  for (let i = 0; i < 3; i++) {
    enemyShot(run, 0, -6, 0);
    const events = pass(run, 1.3);
    const said = events.flatMap((event) => (event.type === "say" ? event.line : []));
    // The boat says first that it is hit, and then boasts.
    expect(said).toEqual([i < 2 ? "escortHurt" : "escortSink", "guard"]);
    // It bursts where it sails, not on the player's ship.
    const blasts = events.flatMap((event) => (event.type === "explosion" ? event.z : []));
    expect(blasts).toEqual(i < 2 ? [] : [-1]);
  }
  expect(run.hearts).toBe(3);
  expect(run.escorts[0].sink).toBeGreaterThan(0);
  pass(run, 2);
  expect(run.escorts).toHaveLength(0);
});

test("a full fleet makes room for a new kind of ship, and one of a kind that is there is repaired", () => {
  const run = silent(quietRun("run"));
  for (const kind of ["gunner", "guard", "collector"] as const) {
    addEscort(run, kind);
    pass(run, 1);
  }
  const [gunner, guard] = run.escorts;
  guard.hp = 1;
  addEscort(run, "guard");
  expect([run.escorts.length, guard.hp, guard.time]).toEqual([3, 2, 22]);
  addEscort(run, "medic");
  expect(gunner.leave).toBeGreaterThan(0);
  run.hearts = 2;
  pass(run, 4.1);
  expect(run.hearts).toBe(3);
});

test("two escorts that arrive together are announced one after another", () => {
  const run = testRun("run", {}, { fleet: "guard,medic,parrot" });
  startRun(run);
  const banners = (seconds: number) => count(pass(run, seconds), "banner");
  expect([banners(0.5), banners(0.5), banners(0.5)]).toEqual([1, 0, 1]);
});

test("the ship follows stick and finger", () => {
  const { input } = testRun("survivor");
  const cases = [
    [0, 0, 0, 0],
    [5, 0, 0, 0],
    [0, 35, 0, 0.5],
    [-300, 0, -1, 0],
  ] as const;
  for (const [dx, dy, x, z] of cases) {
    setStick(input, dx, dy);
    expect(input.mv.x).toBeCloseTo(x);
    expect(input.mv.z).toBeCloseTo(z);
  }
  expect(dragTarget(0, 100, 1000, 1)).toBeCloseTo(2.132);
  expect(dragTarget(0, 5000, 100, 1)).toBe(8.2);

  const run = silent(quietRun("run"));
  run.input.left = true;
  run.input.right = true;
  pass(run, 1);
  expect(run.x).toBe(0);
  run.input.left = false;
  pass(run, 2);
  expect(run.x).toBeCloseTo(8.2, 3);
});
