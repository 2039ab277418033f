import { beforeEach, describe, expect, test } from "vitest";
import { PHYSICS } from "../level/constants";
import type { World } from "../world/world";
import { box, worldOf } from "../world/world-for-tests";
import { Keys } from "./keys-for-tests";
import { PlayerBody } from "./player-body";

const DT = 1 / 120;
const FLOOR = box([-20, 0, -1], [20, 0, 1]);

let body: PlayerBody;
let keys: Keys;
let world: World;

beforeEach(() => {
  body = new PlayerBody();
  keys = new Keys();
});

/** Plays steps until `done` gives true, and gives the events on the way. */
function stepUntil(done: () => boolean, view = 0): string[] {
  const events: string[] = [];
  for (let i = 0; i < 1200; i++) {
    if (done()) return events;
    events.push(...body.step(DT, keys, world, view).map(({ type }) => type));
  }
  throw new Error(`never came to it: ${events}`);
}

const steps = (seconds: number, view = 0) => {
  let left = Math.round(seconds / DT);
  return stepUntil(() => left-- <= 0, view);
};

function stand(on: World, x = 0): void {
  world = on;
  body.spawnAt([x, 1, 0]);
  steps(0.1);
  expect(body.grounded).toBe(true);
}

describe("jumps", () => {
  test("a jump pressed shortly before landing happens on landing, one pressed too early does not", () => {
    stand(worldOf(FLOOR));
    for (const [early, events] of [
      [0.1, ["land", "jump"]],
      [0.2, ["land"]],
    ] as const) {
      body.spawnAt([0, 5, 0]);
      // A fall of 4 blocks takes sqrt(2 · 4 / gravity).
      steps(Math.sqrt(8 / PHYSICS.gravity) - early);
      body.pressJump();
      expect(steps(0.3)).toEqual(events);
    }
  });

  test("a moment after running off a ledge, one can still jump as if from the ground", () => {
    body.airJumps = 1;
    for (const [late, event] of [
      [0.08, "jump"],
      [0.15, "doublejump"],
    ] as const) {
      stand(worldOf(box([-3, 0, 0], [0, 0, 0])));
      keys.hold("right");
      stepUntil(() => !body.grounded);
      steps(late);
      body.pressJump();
      expect(steps(DT)).toEqual([event]);
      keys.hold();
    }
  });

  test("air jumps need a fresh press each, and come back on the ground", () => {
    stand(worldOf(FLOOR));
    body.airJumps = 2;
    keys.hold("jump");
    const press = () => {
      body.pressJump();
      return steps(0.15);
    };
    steps(DT);
    expect([press(), press(), press(), press()]).toEqual([["jump"], ["doublejump"], ["doublejump"], []]);
    stepUntil(() => body.grounded);
    steps(0.1);
    expect([press(), press()]).toEqual([["jump"], ["doublejump"]]);
  });

  test("letting go of the key makes a jump lower, but only once", () => {
    stand(worldOf(FLOOR));
    keys.hold("jump");
    body.pressJump();
    steps(0.1);
    const rising = body.vy;
    keys.hold();
    steps(DT);
    expect(body.vy).toBeCloseTo((rising - PHYSICS.gravity * DT) * PHYSICS.jumpCut);
    const cut = body.vy;
    steps(DT);
    expect(body.vy).toBeCloseTo(cut - PHYSICS.gravity * DT);
  });
});

describe("colour blocks", () => {
  test("a blue block throws up a body that lands on it, and is air while its colour is off", () => {
    world = worldOf(box([0, 0, 0], [0, 0, 0], "color", "blue"), box([0, -5, 0], [0, -5, 0]));
    world.state.activeColor = "blue";
    body.spawnAt([0, 3, 0]);
    expect(stepUntil(() => body.vy > 0)).toEqual(["bounce"]);
    steps(DT);
    expect(body.vy).toBeCloseTo(PHYSICS.blueBounceVel - PHYSICS.gravity * DT);
    world.state.activeColor = null;
    stepUntil(() => body.grounded);
    expect(body.y).toBeCloseTo(-4.5 + body.hh, 1);
  });

  test("a jump off yellow is a dash, which ends at a wall", () => {
    const yellow = worldOf(box([-2, 0, 0], [2, 0, 0], "color", "yellow"), box([6, 0, 0], [6, 9, 0]));
    yellow.state.activeColor = "yellow";
    stand(yellow);
    keys.hold("jump");
    body.pressJump();
    expect(steps(0.2)).toEqual(["dash"]);
    expect(body.vx).toBe(PHYSICS.yellowDashSpeed);
    steps(0.3);
    expect(body.x).toBeCloseTo(5.5 - body.hw);
    expect([body.vx, body.dashT]).toEqual([0, 0]);
  });

  test("a red wall slows the fall, and a jump pushes off it", () => {
    world = worldOf(box([1, 0, 0], [1, 30, 0], "color", "red"));
    world.state.activeColor = "red";
    body.spawnAt([0, 25, 0]);
    keys.hold("right");
    steps(0.5);
    expect(body.vy).toBeCloseTo(-PHYSICS.wallSlideSpeed);
    expect(body.pose).toBe("wall");
    body.pressJump();
    expect(body.step(DT, keys, world, 0)).toEqual([{ type: "walljump", dir: 1 }]);
    // The held key has no effect for a moment after the jump.
    steps(0.1);
    expect(body.vx).toBeLessThan(0);
    steps(0.2);
    expect(body.vx).toBeGreaterThan(0);
  });

  test("a colour cannot be switched when its blocks would close on the body", () => {
    stand(
      worldOf(FLOOR, box([1, 1, 0], [1, 1, 0], "color", "green"), box([-1, 1, 0], [-1, 1, 0], "gate", "red")),
    );
    const green = { activeColor: "green" };
    expect(body.fitsIn(world, 0, green)).toBe(true);
    body.x = 0.5;
    expect(body.fitsIn(world, 0, green)).toBe(false);
    expect(body.fitsIn(world, 0)).toBe(true);
  });
});

test("after a hit the body cannot be steered for a moment, nor hurt for longer", () => {
  stand(worldOf(FLOOR, box([-9, 1, 0], [9, 1, 0], "spikes")));
  keys.hold("right");
  expect(steps(DT)).toContain("hazard");
  body.knock(-1);
  const thrown = body.x;
  steps(0.3);
  expect(body.x).toBeLessThan(thrown);
  expect(steps(0.9)).not.toContain("hazard");
  expect(steps(0.3)).toContain("hazard");
});

test("a body that stands on a block at another depth stays on it when the world turns", () => {
  // On the screen this is one path, but its second half lies far behind the first.
  stand(worldOf(box([0, 0, 0], [2, 0, 0]), box([3, 0, -9], [6, 0, -9])));
  keys.hold("right");
  stepUntil(() => body.x > 5);
  expect(body.z).toBe(-9);
  keys.hold();
  steps(0.3);
  steps(0.5, 1);
  expect(body.grounded).toBe(true);
  expect(body.u(1)).toBeCloseTo(9);
});

test("a turn that leaves the body a hair inside a wall does not throw it through", () => {
  // In view 1 the pillar stands at u = 1, and the body's edge reaches 0.01 into it.
  world = worldOf(FLOOR, box([5, 1, -1], [5, 3, -1]));
  body.spawnAt([0, 1, -0.21]);
  expect(body.fitsIn(world, 1)).toBe(true);
  keys.hold("left");
  steps(0.05, 1);
  expect(body.u(1)).toBeLessThan(0.21);
  expect(body.u(1)).toBeGreaterThan(-0.5);
  expect(body.y).toBeCloseTo(0.5 + body.hh);
});

test("a body below the level reports its fall in every step", () => {
  world = worldOf(FLOOR);
  body.spawnAt([0, -40, 0]);
  expect(steps(2 * DT)).toEqual(["fell", "fell"]);
});
