import { beforeEach, describe, expect, test } from "vitest";
import { componentDefaults } from "../level/components";
import { PHYSICS } from "../level/constants";
import type { World } from "../world/world";
import { box, worldOf } from "../world/world-for-tests";
import { GridController } from "./grid-controller";
import { IsoFreeController } from "./iso-free-controller";
import { Keys } from "./keys-for-tests";
import { SwimController } from "./swim-controller";

const DT = 1 / 120;
const FLOOR = box([-20, 0, -20], [20, 0, 20]);

let keys: Keys;
beforeEach(() => {
  keys = new Keys();
});

function play(seconds: number, step: () => readonly { type: string }[]): string[] {
  const events: string[] = [];
  for (let i = Math.round(seconds / DT); i > 0; i--) events.push(...step().map(({ type }) => type));
  return events;
}

describe("tile steps", () => {
  const config = componentDefaults("grid");

  /** Holds directions in a world for a while and gives where the walker ends. */
  function walk(world: World, seconds: number, held: string[], more: Partial<typeof config> = {}) {
    const walker = new GridController();
    walker.spawnAt([0, 1, 0], world);
    keys.hold(...held);
    const step = () => {
      walker.checkGround(world);
      return walker.step(DT, keys, world, 0, { ...config, ...more });
    };
    const events = play(seconds, step);
    keys.hold();
    events.push(...play(1, step));
    return { x: walker.cx, z: walker.cz, feet: walker.feet, events };
  }

  test.each([
    ["a block that it climbs", [box([1, 1, 0], [1, 1, 0])], {}, [1, 1.5]],
    ["a wall that is two blocks high", [box([1, 1, 0], [1, 2, 0])], {}, [0, 0.5]],
    ["a block where steps must be level", [box([1, 1, 0], [1, 1, 0])], { maxStep: 0 }, [0, 0.5]],
    ["a roof that is too low", [box([1, 2, 0], [1, 2, 0])], {}, [0, 0.5]],
  ])("a step meets %s", (_, blocks, more, [x, feet]) => {
    expect(walk(worldOf(FLOOR, ...blocks), 0.1, ["right"], more)).toMatchObject({ x, feet });
  });

  test("a held direction chains steps, and none leads into the void", () => {
    const island = worldOf(box([0, 0, 0], [3, 0, 0]));
    expect(walk(island, 5, ["right"])).toMatchObject({ x: 3, feet: 0.5, events: [] });
  });

  test.each([
    [3, ["land", "hazard"]],
    [4, ["land"]],
    [0, ["land"]],
  ])("a drop of 3 hurts from a height of %i on", (fallDamage, events) => {
    const ledge = worldOf(box([0, 0, 0], [0, 0, 0]), box([1, -3, 0], [1, -3, 0]));
    expect(walk(ledge, 2, ["right"], { fallDamage })).toMatchObject({ x: 1, feet: -2.5, events });
  });

  test("diagonal steps take longer and cut no corners", () => {
    const diagonal = ["right", "back"];
    expect(walk(worldOf(FLOOR), 0.41, diagonal)).toMatchObject({ x: 1, z: 1 });
    expect(walk(worldOf(FLOOR), 0.45, diagonal)).toMatchObject({ x: 2, z: 2 });
    expect(walk(worldOf(FLOOR, box([1, 1, 0], [1, 2, 0])), 1, diagonal)).toMatchObject({ x: 0, z: 0 });
    expect(walk(worldOf(FLOOR), 0.1, diagonal, { diagonal: false })).toMatchObject({ x: 1, z: 0 });
  });

  test("a floor that goes away lets the walker fall", () => {
    const world = worldOf({ at: [0, 0, 0], type: "wood", group: "trap" }, box([0, -4, 0], [0, -4, 0]));
    world.setGroupHidden("trap", true);
    const walker = new GridController();
    walker.spawnAt([0, 1, 0], worldOf(FLOOR));
    walker.checkGround(world);
    expect(play(1, () => walker.step(DT, keys, world, 0, config))).toEqual(["land", "hazard"]);
    expect(walker.feet).toBe(-3.5);
  });

  test("a walker who is sent to another place in the middle of a step stands on the ground there", () => {
    const world = worldOf(FLOOR, box([5, 1, 0], [5, 3, 0]));
    const walker = new GridController();
    const step = () => walker.step(DT, keys, world, 0, config);
    walker.spawnAt([0, 1, 0], world);
    keys.hold("right");
    play(0.1, step);
    keys.hold();
    walker.spawnAt([5, 4, 0], world);
    play(1, step);
    expect([walker.x, walker.feet]).toEqual([5, 3.5]);
  });
});

describe("free running", () => {
  let runner: IsoFreeController;
  let world: World;

  function start(on: World): void {
    world = on;
    runner = new IsoFreeController();
    runner.airJumps = 1;
    runner.spawnAt([0, 1, 0], world);
  }

  const run = (seconds: number) =>
    play(seconds, () => {
      runner.checkGround(world);
      return runner.step(DT, keys, world, 0, { speed: 1, jump: 1 });
    });

  test("a runner climbs one block on foot, but not two, and none from the air", () => {
    for (const [height, feet] of [
      [1, 1.5],
      [2, 0.5],
    ] as const) {
      start(worldOf(FLOOR, box([2, 1, -1], [9, height, 1])));
      keys.hold("right");
      run(0.8);
      expect(runner.feet).toBe(feet);
    }
    start(worldOf(box([2, 1, -1], [9, 1, 1])));
    run(0.15);
    runner.x = 1.1;
    runner.feet = 1;
    run(0.1);
    expect(runner.x).toBeLessThan(1.3);
  });

  test("a runner who stands right in front of a block climbs it at once", () => {
    start(worldOf(FLOOR, box([2, 1, -9], [9, 1, 9])));
    runner.x = 1.2;
    keys.hold("right");
    run(0.3);
    expect(runner.feet).toBe(1.5);
  });

  test("who slips off the edge of a high wall can walk on below", () => {
    start(worldOf(FLOOR, box([2, 1, -9], [9, 3, 9])));
    Object.assign(runner, { x: 1.24, feet: 3.5, grounded: false });
    run(1);
    keys.hold("left");
    run(0.5);
    expect(runner.x).toBeLessThan(0);
  });

  test("a jump that ends just below the top of a wall lands on it or glides off, and never sinks in", () => {
    for (const [feet, end] of [
      [2.46, 2.5],
      [2.3, 0.5],
    ] as const) {
      start(worldOf(FLOOR, box([2, 1, -9], [9, 2, 9])));
      keys.hold("right");
      Object.assign(runner, { x: 1.26, feet, grounded: false, vx: 5 });
      const ways: number[] = [];
      for (let i = 0; i < 60; i++) {
        const { x } = runner;
        run(DT);
        ways.push(runner.x - x);
        expect(runner.feet > 2.4 || runner.x < 1.5).toBe(true);
      }
      expect(runner.feet).toBe(end);
      expect(Math.min(...ways)).toBeGreaterThan(-0.05);
    }
  });

  test("a wall's corner beside the runner is neither a ceiling nor a floor", () => {
    start(worldOf(FLOOR, box([2, 1, -9], [9, 9, -1])));
    Object.assign(runner, { x: 1.28, z: -0.28 });
    keys.hold("jump");
    runner.pressJump();
    run(0.3);
    expect(runner.feet).toBeGreaterThan(2);
    run(1);
    expect(runner.feet).toBe(0.5);
  });

  test("sprinting uses up the stamina, and a tired runner is slow until some has come back", () => {
    start(worldOf(FLOOR, box([3, 1, -20], [3, 3, 20])));
    keys.hold("forward");
    runner.hurry = true;
    run(2.7);
    expect(runner.tired).toBe(false);
    expect(-runner.vz).toBeCloseTo(PHYSICS.isoRunSpeed * PHYSICS.sprintMul);
    run(0.15);
    expect(runner.tired).toBe(true);
    run(0.2);
    expect(-runner.vz).toBeCloseTo(PHYSICS.isoRunSpeed * 0.85);
    run(0.7);
    expect(runner.tired).toBe(false);
  });

  test("blue ground bounces higher when jump is held", () => {
    for (const [held, speed] of [
      [["jump"], 22],
      [[], 17.6],
    ] as const) {
      const blue = worldOf(box([-2, 0, -2], [2, 0, 2], "color", "blue"));
      blue.state.activeColor = "blue";
      start(blue);
      keys.hold(...held);
      runner.feet = 3;
      runner.grounded = false;
      const events: string[] = [];
      while (runner.vy <= 0) events.push(...run(DT));
      expect(events).toEqual(["bounce"]);
      expect(runner.vy).toBeCloseTo(speed);
    }
  });

  test("yellow ground keeps a runner moving, and a jump off it is a dash", () => {
    const yellow = worldOf(box([-20, 0, -1], [20, 0, 1], "color", "yellow"));
    yellow.state.activeColor = "yellow";
    start(yellow);
    keys.hold("right");
    run(0.5);
    keys.hold();
    run(0.5);
    const pace = (PHYSICS.isoRunSpeed * PHYSICS.yellowWalkSpeed) / PHYSICS.runSpeed;
    expect(runner.vx).toBeCloseTo(0.75 * pace);
    runner.pressJump();
    expect(run(0.1)).toEqual(["dash"]);
    expect(runner.vx).toBe(PHYSICS.yellowDashSpeed);
  });
});

describe("swimming", () => {
  const config = componentDefaults("swim");

  test("a swimmer glides along a wall", () => {
    const swimmer = new SwimController();
    const world = worldOf(box([2, -5, -9], [2, 5, 9]));
    keys.hold("right", "forward");
    play(2, () => swimmer.step(DT, keys, world, 0, config));
    expect(swimmer.x).toBeLessThan(1.5 - swimmer.r + 0.01);
    expect(swimmer.z).toBeLessThan(-4);
  });

  test("a swimmer whose start lies within a block gets out", () => {
    const swimmer = new SwimController();
    const world = worldOf(box([-1, -1, -1], [1, 1, 1]));
    keys.hold("right");
    play(2, () => swimmer.step(DT, keys, world, 0, config));
    expect(swimmer.x).toBeGreaterThan(2);
  });

  test("the jump key lets a swimmer rise, since touch screens have no other button for it", () => {
    const swimmer = new SwimController();
    const world = worldOf(FLOOR);
    swimmer.spawnAt(0, 5, 0);
    keys.hold("jump");
    play(1, () => swimmer.step(DT, keys, world, 0, config));
    expect(swimmer.y).toBeCloseTo(5 + config.speed);
  });

  test("a swimmer can dash only while moving, and only after a pause", () => {
    const swimmer = new SwimController();
    const world = worldOf(FLOOR);
    swimmer.spawnAt(0, 5, 0);
    keys.pressed.add("dash");
    const step = () => swimmer.step(DT, keys, world, 0, config);
    expect(play(0.1, step)).toEqual([]);
    expect(swimmer.dashCooldown).toBe(0);
    keys.hold("ascend");
    expect(play(1.5, step)).toEqual(["dash"]);
    expect(play(0.2, step)).toEqual(["dash"]);
  });
});
