// Plays the little games step by step, without a page.
import { expect, test, vi } from "vitest";
import { makeRng } from "../../../../core/random";
import type { MiniGameDef } from "../book";
import type { MiniGame, MiniHost } from "../mini-game";
import { BurrowGame, figureHeight } from "./burrow-game";
import { DietGame } from "./diet-game";
import { EscapeGame } from "./escape-game";
import { HookGame } from "./hook-game";
import { LANE_KEYS, LANE_X, SingGame } from "./sing-game";

const STEP = 1 / 60;

const def = (time: number): MiniGameDef => ({
  ...{ id: "x", name: "", intro: "", help: "", helpTouch: "", helpPad: "" },
  time,
  stars: [0, 10, 100],
});

function open<G extends MiniGame>(Game: new (def: MiniGameDef, host: MiniHost) => G, time = 30): G {
  const game = new Game(def(time), {
    sfx: () => {},
    beep: () => {},
    random: makeRng(7),
    spriteVariants: (prefix) => [1, 2, 3, 4, 5, 6, 7, 8].map((i) => `${prefix}_${i}`),
    spriteWidth: (_, height) => height * 0.6,
  });
  game.start();
  return game;
}

function run(game: MiniGame, seconds: number): void {
  for (let t = 0; t < seconds - STEP / 2; t += STEP) game.update(STEP);
}

test("every game brings points to who plays it, and no balloon stays", () => {
  for (const game of [open(HookGame), open(DietGame), open(BurrowGame)]) {
    for (let t = 0; t < 29; t += STEP) {
      const holes = game instanceof BurrowGame ? game.holes : [];
      for (const { key, kind, up } of holes) if (kind === "worm" && up > 0.5) game.keyDown(key);
      game.hearts = 3;
      game.update(STEP);
      game.letGo();
    }
    expect(game.over).toBe(false);
    expect(game.score).toBeGreaterThan(0);
    expect(game.says.length).toBeLessThan(5);
  }
});

test("a player who lasts until the time is over gets the stars for his points", () => {
  const game = open(HookGame, 1);
  game.hurt("Ai!");
  game.hurt("Ai!");
  expect(game.hearts).toBe(2);
  game.gain(12, 0, 0);
  run(game, 1.1);
  expect(game).toMatchObject({ over: true, failed: false, stars: 2, left: 0 });
});

test("losing the last heart ends the game, without stars", () => {
  const game = open(HookGame);
  for (let i = 0; i < 3; i++) {
    game.hurtT = 0;
    game.hurt("Ai!");
  }
  expect(game).toMatchObject({ over: true, failed: true, failText: "Ai!", stars: 0 });
});

test("what is caught high up speaks below the line with hearts, points and clock", () => {
  const game = open(HookGame);
  game.y = 170;
  game.things.push({ kind: "trash", key: "", x: game.x, y: 160, vx: 0, vy: 0, r: 50, h: 95, ph: 0 });
  game.update(STEP);
  expect(game.says.at(-1)).toMatchObject({ text: "Mar limpo!", y: 150 });
});

test.each([80, 1200])("a fish is in the picture for a while before it reaches a hook at %i", (x) => {
  const game = open(HookGame);
  const seen = new Map<object, number>();
  game.x = x;
  for (let t = 0; t < 29; t += STEP) {
    for (const fish of game.things) {
      if (fish.kind !== "fish" || fish.x < -30 || fish.x > 1310) continue;
      seen.set(fish, (seen.get(fish) ?? 0) + STEP);
      if (Math.abs(fish.x - x) < 100) expect(seen.get(fish)).toBeGreaterThan(0.5);
    }
    game.hearts = 3;
    game.update(STEP);
  }
  expect(seen.size).toBeGreaterThan(10);
});

test("a key counts as pressed in only one step, and all keys are released when the window loses the focus", () => {
  const game = open(SingGame);
  game.keyDown("KeyD");
  game.keyDown("KeyD");
  expect(game.hit.size).toBe(1);
  game.update(STEP);
  game.pointerDown(0, 0);
  expect([game.hit.size, game.held.size]).toEqual([0, 1]);
  game.letGo();
  expect([game.held.size, game.pointer.down]).toEqual([0, false]);
});

test("a second finger changes nothing about what the first one does", () => {
  const chase = open(EscapeGame);
  chase.pointerDown(900, 300, 1);
  chase.pointerDown(1170, 620, 2);
  run(chase, 0.3);
  expect(chase.digging()).toBe(true);
  // The steering thumb moves a little, and the other one still digs.
  chase.pointerMove(905, 300, 1);
  run(chase, 0.2);
  expect(chase.dig).toBeGreaterThan(0.9);
  expect(chase.mx).toBeGreaterThan(300);
  // A finger keeps its task when it slides to another place.
  chase.pointerMove(1030, 500, 2);
  expect(chase.digging()).toBe(true);
  chase.pointerUp(2);
  chase.pointerMove(1100, 600, 1);
  run(chase, 0.3);
  expect(chase.digging()).toBe(false);
  const before = chase.mx;
  run(chase, 0.3);
  expect(chase.mx).toBeGreaterThan(before + 50);

  for (const game of [open(HookGame), open(DietGame)]) {
    game.pointerDown(1100, 400, 1);
    game.pointerDown(100, 400, 2);
    run(game, 0.3);
    expect(game.x).toBeGreaterThan(650);
    game.pointerUp(1);
    run(game, 1);
    expect(game.x).toBeLessThan(650);
  }

  const song = open(SingGame);
  const [first, second] = [song.notes[0], song.notes[1]];
  song.time = first.t;
  Object.assign(second, { t: first.t, lane: first.lane + 1 });
  song.pointerDown(LANE_X[first.lane], 600, 1);
  song.pointerDown(LANE_X[second.lane], 600, 2);
  song.update(0);
  expect([first.ok, second.ok]).toEqual([true, true]);

  const burrow = open(BurrowGame);
  for (const hole of burrow.holes.slice(6, 8)) {
    Object.assign(hole, { kind: "worm", sprite: "minhoca_1", up: 1, t: 1 });
    burrow.pointerDown(hole.x, hole.y - 50, hole.x);
    burrow.pointerUp(hole.x);
  }
  burrow.update(0);
  expect(burrow.score).toBe(4);
});

/** Plays the song, and strikes every note this many seconds late. */
function sing(late: number): SingGame {
  const game = open(SingGame);
  const due = game.notes.map(({ t, lane }) => ({ at: t + late, code: LANE_KEYS[lane][0] }));
  while (!game.over) {
    while (due[0] && game.time + STEP >= due[0].at) {
      const { code } = due.shift()!;
      game.keyUp(code);
      game.keyDown(code);
    }
    game.update(STEP);
  }
  return game;
}

test("a perfect song earns 141 points, a late one 47, and even without singing the game can't be lost", () => {
  expect(sing(0)).toMatchObject({ score: 141, love: 100, failed: false });
  expect(sing(0.15)).toMatchObject({ score: 47, failed: false });
  const silent = open(SingGame);
  const said = vi.spyOn(silent, "say");
  run(silent, 40);
  // The balloons of listeners who complain hide no note.
  const overLanes = said.mock.calls.filter(([, x]) => x > LANE_X[0] - 150 && x < LANE_X[3] + 150);
  expect([said.mock.calls.length > 7, overLanes]).toEqual([true, []]);
  expect(silent).toMatchObject({ score: 0, failed: false, over: true });
  expect(silent.time).toBeCloseTo(32.36, 1);
});

/** Puts food where it falls on the chick in the next step. */
const serve = (game: DietGame, kind: "good" | "junk" | "worm") =>
  game.foods.push({ kind, icon: "", x: game.x, y: 530, vy: 0, rot: 0 });

test("junk food makes the chick fat, a worm less so, salad makes him slimmer, and a full chick has lost", () => {
  const game = open(DietGame);
  const served: [kind: "good" | "junk" | "worm", juicy: number][] = [
    ["good", 0],
    ["junk", 17],
    ["worm", 29],
    ["good", 23],
  ];
  for (const [kind, juicy] of served) {
    serve(game, kind);
    game.update(0);
    expect(game.juicy).toBe(juicy);
  }
  expect(game.score).toBe(4);
  for (let i = 0; i < 5; i++) serve(game, "junk");
  game.update(0);
  expect(game).toMatchObject({ over: true, failed: true, failText: "Virou frango frito!" });
});

test("breath lasts 1.8 seconds below the ground and comes back in 4.5", () => {
  const game = open(EscapeGame);
  game.keyDown("Space");
  run(game, 1.7);
  expect(game.dig).toBeGreaterThan(0.9);
  run(game, 0.1);
  expect(game.breath).toBeLessThan(0.1);
  game.letGo();
  run(game, 4.6);
  expect(game.breath).toBe(1);
});

test("who holds on without breath rises, and digs again once the breath is back or the key was let go", () => {
  const game = open(EscapeGame);
  game.keyDown("Space");
  run(game, 2.1);
  for (let i = 0; i < 5; i++) {
    run(game, 0.1);
    expect(game.dig).toBeLessThan(0.05);
  }
  run(game, 0.4);
  expect(game.dig).toBeGreaterThan(0.9);
  run(game, 0.5);
  expect(game.dig).toBeLessThan(0.05);
  game.letGo();
  run(game, 0.1);
  game.keyDown("Space");
  run(game, 0.1);
  expect(game.dig).toBeGreaterThan(0.6);
});

test.each([
  ["finds the hero above the ground", 0, { hearts: 2, score: 0, jState: "peck" }],
  ["misses him below", 1, { hearts: 3, score: 5, jState: "peck" }],
] as const)("a peck %s", (_, dig, result) => {
  const game = open(EscapeGame);
  Object.assign(game, { jx: 600, mx: 600, jState: "wind", jT: 0.01, dig });
  if (dig) game.keyDown("Space");
  game.update(STEP);
  expect(game).toMatchObject(result);
  run(game, 0.3);
  expect(game.jState).toBe(dig ? "confused" : "chase");
});

test("a quick hit of a worm counts double, a hit of the hero costs three points, and one of João a heart", () => {
  const game = open(BurrowGame);
  const [far, near] = [game.holes[0], game.holes[8]];
  const show = (kind: "worm" | "joao" | "wrigglet", t: number) =>
    Object.assign(near, { kind, sprite: "minhoca_1", up: 1, t, hit: 0 });
  const tap = () => {
    game.pointerDown(near.x, near.y - figureHeight(near) / 2);
    game.update(0);
  };
  show("worm", 0.7);
  tap();
  tap();
  expect(game.score).toBe(2);
  show("worm", 0.5);
  tap();
  expect(game.score).toBe(3);
  show("wrigglet", 1);
  tap();
  show("joao", 1);
  tap();
  expect(game).toMatchObject({ score: 0, hearts: 2 });
  // A figure must be farther out for a finger than for a key, and one press hits only one figure.
  Object.assign(near, { kind: "worm", up: 0.35, t: 1, hit: 0 });
  Object.assign(far, { kind: "worm", up: 1, t: 1, hit: 0 });
  tap();
  expect(game.score).toBe(0);
  game.keyDown(near.key);
  game.update(0);
  expect(game.score).toBe(2);
  // The gamepad hits the hole at which it points, and without a direction the middle one.
  for (const code of ["PadUp", "Pad14", "Pad0"]) game.keyDown(code);
  game.update(0);
  expect(game.score).toBe(4);
  game.letGo();
  expect(game.aimed).toBe(game.holes[4]);
});
