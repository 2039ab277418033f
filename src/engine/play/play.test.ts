import { Vector3 } from "three";
import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from "vitest";
import type { Vec3 } from "../level/level-def";
import type { LevelRule } from "../level/rule-def";
import type { Enemy } from "../world/entities/enemy";
import type { Lever } from "../world/entities/fixtures";
import type { Portal } from "../world/entities/portal";
import { box } from "../world/world-for-tests";
import { FLOOR, Stage } from "./play-for-tests";

let stage: Stage;
let { keys, clock, level, toasts, progress, play } = {} as Stage;
const load = (...args: Parameters<Stage["load"]>) => stage.load(...args);
const run = (...args: Parameters<Stage["run"]>) => stage.run(...args);

// No pictures are loaded here, so each figure is a plain block and warns about it.
beforeAll(() => void vi.spyOn(console, "warn").mockImplementation(() => {}));
afterAll(() => vi.restoreAllMocks());

beforeEach(() => {
  stage = new Stage();
  ({ keys, clock, level, toasts, progress, play } = stage);
});

describe("time", () => {
  test("the same keys lead to the same place at any frame rate", () => {
    const paths = [30, 60, 120, 144, 240].map((frameRate) => {
      load({}, { type: "enemy", kind: "blob", pos: [9, 1, 0], range: 1 });
      keys.hold("right");
      run(0.5, frameRate);
      keys.pressed.add("jump");
      keys.hold("right", "jump");
      run(0.5, frameRate);
      keys.hold("left");
      run(1, frameRate);
      return [play.rig.player.x, play.rig.player.y, play.attempt.hp];
    });
    for (const path of paths) expect(path).toEqual(paths[0]);
  });

  test("a press in a frame without a step still counts, and counts once", () => {
    load({ components: [{ type: "grid", stepTime: 0.05 }] });
    keys.pressed.add("right");
    run(1 / 1000, 1000);
    run(1);
    expect(play.rig.player.x).toBe(1);
  });
});

describe("what the player touches", () => {
  test("a heart stays until it is needed", () => {
    load({}, { type: "heart", pos: [0, 1, 0] });
    run(0.1);
    expect(level.entities[0]?.alive).toBe(true);
    play.damage(1, 1);
    run(0.1);
    expect(level.entities[0]?.alive).toBe(false);
    expect(play.attempt.hp).toBe(3);
  });

  test("the portal opens with the last thing asked for, and ends the level once", () => {
    const finish = vi.spyOn(progress, "finish");
    load(
      { requiredCrystals: ["green"], requiredStars: 1 },
      { type: "portal", pos: [0, 1, 0] },
      { type: "crystal", color: "green", pos: [3, 1, 0] },
      { type: "star", pos: [6, 1, 0] },
      { type: "star", pos: [20, 1, 0] },
    );
    const portal = level.entities[0] as Portal;
    run(1);
    expect(toasts).toEqual(["Portal closed — missing: green + 1 star"]);
    keys.hold("right");
    run(0.8);
    expect(play.attempt.unlocked).toEqual(new Set(["green"]));
    expect([portal.open, play.percent()]).toEqual([false, 33]);
    run(0.6);
    expect([portal.open, play.percent()]).toEqual([true, 67]);
    keys.hold("left");
    run(3);
    expect(clock.state).toBe("complete");
    play.completeLevel(new Vector3());
    expect(finish).toHaveBeenCalledOnce();
  });

  test.each([3, 3.02, 3.04, 3.06, 3.08])("a rule hears that the player reaches an exit at %f", (x) => {
    const rules: LevelRule[] = [
      { when: { type: "touch", target: "exit" }, do: [{ type: "give", item: "coin", n: 1 }] },
    ];
    stage.load({ rules }, { type: "portal", tag: "exit", pos: [x, 1, 0] });
    stage.keys.hold("right");
    stage.run(2);
    expect([stage.clock.state, stage.play.rules.count("coin")]).toEqual(["complete", 1]);
  });

  test.each([3, 3.02, 3.04])("a rule can let the player lose at an exit at %f, after some words", (x) => {
    const rules: LevelRule[] = [
      { when: { type: "touch", target: "exit" }, do: [{ type: "say", text: "…" }, { type: "lose" }] },
    ];
    load({ rules }, { type: "portal", tag: "exit", pos: [x, 1, 0] });
    keys.hold("right");
    run(2);
    play.talk.advance();
    expect(clock.state).toBe("dying");
  });

  test("a win that is stored before its card shows counts once a try, and stars that follow still raise it", () => {
    load({ requiredStars: 0 }, { type: "star", pos: [20, 1, 0] }, { type: "star", pos: [22, 1, 0] });
    play.collectStars(1);
    play.keepWin(40);
    expect(progress.level(level.def.id)).toMatchObject({ done: true, best: 50, bestTime: 40 });
    play.collectStars(2);
    play.keepWin(50);
    expect(play.celebrates).toBe(true);
    const kept = { finishes: 1, best: 100, bestTime: 40 };
    expect(progress.level(level.def.id)).toMatchObject(kept);
    play.completeLevel(new Vector3(), 55);
    expect(progress.level(level.def.id)).toMatchObject(kept);
    expect([clock.state, progress.d.stats]).toMatchObject(["complete", { perfectRuns: 1, starPickups: 2 }]);
    // The player may open the map of levels from the results, or the title from there.
    clock.setState("map");
    expect(play.celebrates).toBe(false);
    clock.setState("playing");
    load({});
    play.keepWin(30);
    expect(progress.level(level.def.id)).toMatchObject({ finishes: 2, bestTime: 30 });
    // Who leaves before the results can lose the next level.
    load({});
    play.damage(99, 1);
    expect(clock.state).toBe("dying");
  });

  test("a checkpoint restores its own view, or else the one in which it was touched", () => {
    for (const [own, view] of [
      [undefined, 0],
      [2, 2],
    ] as const) {
      load({}, { type: "checkpoint", pos: [0, 1, 1], ...(own !== undefined && { view: own }) });
      run(0.1);
      expect(play.attempt.checkpoint).toEqual({ pos: [0, 1, 1], view });
    }
  });
});

describe("colours", () => {
  test("a colour needs its crystal, and room for the player", () => {
    load({ startColors: ["green", "red"], blocks: [FLOOR, box([0, 1, 0], [0, 1, 0], "gate", "red")] });
    level.world.state.activeColor = "red";
    play.toggleColor("blue");
    // With either change, the gate would become solid where the player stands.
    play.toggleColor("red");
    play.toggleColor("green");
    expect(toasts).toEqual(["You need the blue crystal", "Lumo is in the way!", "Lumo is in the way!"]);
    play.rig.player.x = 2;
    play.toggleColor("green");
    expect(level.world.state.activeColor).toBe("green");
    play.toggleColor("green");
    expect(level.world.state.activeColor).toBeNull();
  });

  test.each(["isoFree", "grid", "swim"])(
    "with %s, a colour is refused only if its blocks would close on the player",
    (type) => {
      const wall = box([-3, 1, -2], [3, 3, -2]);
      const bridge = box([2, 1, 0], [2, 1, 0], "color", "blue");
      load({ components: [{ type }], startColors: ["blue"], blocks: [FLOOR, wall, bridge] });
      play.toggleColor("blue");
      expect(level.world.state.activeColor).toBe("blue");
      play.respawn();
      expect(level.world.state.activeColor).toBe("blue");
      play.toggleColor("blue");
      play.rig.spawn([2, 1, 0]);
      play.toggleColor("blue");
      expect(level.world.state.activeColor).toBeNull();
    },
  );
});

test.each([
  ["blocks that stand", [false, false], ["Lever off", "Something changed in the world…"]],
  ["hidden blocks", [true, true], ["Something changed in the world…", "Lever off"]],
  ["a group of both", [false, true], ["Something changed in the world…", "Lever off"]],
])("every pull changes %s, whichever lever of the group it is", (_, hidden, told) => {
  const gate = hidden.map((hidden, i) => ({ ...box([i, 5, 0], [i, 5, 0]), group: "gate", hidden }));
  const levers = [0, 4].map((x) => ({ type: "lever", pos: [x, 1, 0] as Vec3, group: "gate" }));
  load({ blocks: [FLOOR, ...gate] }, ...levers);
  const seen = () => String(level.world.blocks.filter(({ group }) => group).map((block) => block.hidden));
  for (const lever of level.entities as Lever[]) {
    const before = seen();
    play.switches.pullLever(lever);
    expect(seen()).not.toBe(before);
  }
  expect(toasts).toEqual(told);
});

describe("harm", () => {
  test("a hit protects from the next, but not from certain death", () => {
    load({});
    play.damage(1, 1);
    play.damage(1, 1);
    expect([play.attempt.hp, play.attempt.stats.hits]).toEqual([2, 1]);
    play.damage(99, 1);
    expect([play.attempt.hp, clock.state]).toEqual([0, "dying"]);
  });

  test("the last heart lost in a fall ends the try without a death; the hub gives all hearts back", () => {
    for (const [id, state, hp] of [
      ["elsewhere", "dying", 0],
      ["hub", "respawning", 3],
    ] as const) {
      clock.setState("playing");
      load({ id, killY: -5 });
      play.attempt.hp = 1;
      play.rig.player.y = -6;
      run(0.1);
      expect([clock.state, play.attempt.hp, play.attempt.stats.falls]).toEqual([state, hp, 1]);
    }
    expect(progress.records.deaths).toBe(0);
  });

  test("a brute falls at the third stomp", () => {
    load({}, { type: "enemy", kind: "brute", pos: [0, 1, 0] });
    const brute = level.entities[0] as Enemy;
    const { player } = play.rig;
    for (const dying of [false, false, true]) {
      player.spawnAt([0, 5, 0]);
      while (player.vy <= 0) run(1 / 60);
      expect(player.vy).toBeGreaterThan(9);
      expect(brute.dying).toBe(dying);
      player.spawnAt([-25, 1, 0]);
      run(1.1);
    }
    expect(play.attempt.hp).toBe(3);
  });

  test("an enemy that a turn brings onto the player hurts only after they have parted", () => {
    load({}, { type: "enemy", kind: "blob", pos: [5, 1, 0], speed: 0.01 });
    run(0.2);
    play.host.view = 1;
    run(0.5);
    expect(play.attempt.hp).toBe(3);
    keys.hold("right");
    run(0.3);
    keys.hold("left");
    run(0.4);
    expect(play.attempt.hp).toBe(2);
  });
});

test("a won level ends even if its last effect fails", () => {
  stage.load({ id: "cove" });
  const burst = () => {
    throw new Error("broken effect");
  };
  Object.assign(stage.play.host, { burst });
  expect(() => stage.play.completeLevel(new Vector3())).toThrow("broken effect");
  expect(stage.clock.state).toBe("complete");
});
