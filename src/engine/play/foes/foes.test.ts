import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from "vitest";
import type { EntityDef } from "../../level/level-def";
import { Foe } from "../../world/entities/foe";
import { box, worldOf } from "../../world/world-for-tests";
import { FLOOR, Stage } from "../play-for-tests";
import { Bullets, MOST_BULLETS } from "./bullets";
import { moveFoe, pushFoe, type Surroundings } from "./foe-moves";
import { shootFoe } from "./foe-shots";

beforeAll(() => void vi.spyOn(console, "warn").mockImplementation(() => {}));
afterAll(() => vi.restoreAllMocks());

const foeOf = (fields: Partial<EntityDef>) => new Foe({ type: "foe", pos: [0, 1, 0], ...fields });
const NEAR = { x: 3, y: 1, z: 0 };
const NO_CHANCE = () => 0.5;

describe("shots", () => {
  /** Fires the next pattern. Gives the number of its shots, their speed, and the pause after it. */
  function volley(foe: Foe) {
    const speeds: number[] = [];
    foe.armed = true;
    foe.windup = foe.shotT = 0;
    shootFoe(foe, NEAR, 0, NO_CHANCE, (_, speed) => speeds.push(speed));
    return { count: foe.burstN || speeds.length, speed: speeds[0] ?? 0, wait: foe.shotT };
  }

  test.each([
    [250, 250, [11, 2, 3, 7]],
    [250, 124, [15, 3, 3, 7]],
    [480, 480, [16, 3, 5, 9]],
    [480, 100, [20, 4, 5, 9]],
  ])("a boss of %i hit points that has %i left fires %j shots", (maxHp, hp, counts) => {
    const boss = foeOf({ boss: true, hp: maxHp });
    boss.hp = hp;
    const got = counts.map((_, phase) => {
      boss.bossPhase = phase * 4;
      return volley(boss).count;
    });
    expect(got).toEqual(counts);
  });

  test("the aimed shots of a plain boss have their speed and their pause", () => {
    const boss = foeOf({ boss: true });
    boss.bossPhase = 8;
    const { speed, wait } = volley(boss);
    expect([speed.toFixed(2), wait.toFixed(3)]).toEqual(["5.74", "0.864"]);
  });

  test("a foe warns before it shoots, and only a burst goes on when the player is out of range", () => {
    const archer = foeOf({ kind: "skeleton", shoot: "burst" });
    const far = { x: 30, y: 1, z: 0 };
    let shots = 0;
    const step = (at: typeof far, times: number) => {
      for (let i = 0; i < times; i++) shootFoe(archer, at, 0.05, NO_CHANCE, () => shots++);
    };
    step(far, 100);
    expect([archer.armed, shots]).toEqual([false, 0]);
    archer.shotT = 0;
    step(NEAR, 1);
    expect([archer.armed, archer.windup]).toEqual([true, 0.4]);
    step(NEAR, 9);
    expect(archer.burstN).toBeGreaterThan(0);
    step(far, 40);
    expect(shots).toBe(6);
  });

  test("the number of shots is limited, and none flies through a wall or the player", () => {
    const bullets = new Bullets();
    for (let i = 0; i < 400; i++) bullets.spawn(0, 1, 0, 5, 0, "#fff");
    expect([bullets.list.length, bullets.fired]).toEqual([MOST_BULLETS, MOST_BULLETS]);
    bullets.clear(0, 0, 1);
    const onHit = vi.fn(() => true);
    bullets.spawn(0, 1, 0, 9, 0, "#fff");
    bullets.step(
      1,
      NEAR,
      () => false,
      onHit,
      () => {},
    );
    expect(onHit).toHaveBeenCalledWith(9);
    const onWall = vi.fn();
    bullets.spawn(0, 1, 0, 9, 0, "#fff");
    bullets.step(1, NEAR, (x) => x > 1 && x < 1.5, onHit, onWall);
    expect([bullets.list.length, onWall.mock.calls.length, onHit.mock.calls.length]).toEqual([0, 1, 1]);
  });
});

describe("steps", () => {
  const ground = worldOf(box([-9, 0, -9], [9, 0, 9]), box([2, 1, -9], [2, 2, 9]));
  const around: Surroundings = { ground, yaw: 0, along: null, killY: -9, random: NO_CHANCE };
  const walk = (foe: Foe, player: typeof NEAR, seconds: number) => {
    for (let t = 0; t < seconds; t += 0.05) moveFoe(foe, player, 0.05, around);
    return foe.at;
  };

  test("a walking foe stops at a wall, no push moves it into the wall, and a bat flies over it", () => {
    const slime = foeOf({});
    expect(walk(slime, NEAR, 3).x).toBeLessThan(1.5);
    pushFoe(slime, 1, 0, around);
    expect(slime.at.x).toBeLessThan(1.5);
    const bat = foeOf({ kind: "bat", pos: [0, 4, 0] });
    expect(walk(bat, { x: 5, y: 5, z: 0 }, 3).x).toBeGreaterThan(3);
  });

  test("a bat that comes for the player flies over a hedge that a slime climbs", () => {
    const hedge = { ...around, ground: worldOf(box([-9, 0, -9], [9, 0, 9]), box([2, 1, -9], [2, 1, 9])) };
    for (const kind of ["slime", "bat"]) {
      const foe = foeOf({ kind });
      for (let t = 0; t < 4; t += 0.05) moveFoe(foe, { x: 3.9, y: 1, z: 0 }, 0.05, hedge);
      expect([kind, foe.at.x]).toEqual([kind, expect.closeTo(3.9, 1)]);
    }
  });

  test.each([
    [undefined, false],
    [{ key: 1 }, true],
  ])("at the edge of the level, a push leaves a foe with the drops %o where it is: %s", (drops, stays) => {
    const slime = foeOf({ pos: [-9, 1, 0], drops });
    pushFoe(slime, -1, 0, around);
    expect(slime.at.x === -9).toBe(stays);
  });

  test("a foe that has reached the player stands there", () => {
    const slime = foeOf({});
    expect([walk(slime, { x: 1, y: 1, z: 0 }, 3).x, slime.moving]).toEqual([expect.closeTo(1), false]);
  });

  test("in the side view foes move only along the screen", () => {
    const slime = foeOf({});
    around.along = { x: 0, z: -1 };
    const { x, z } = walk(slime, { x: 1, y: 1, z: 2 }, 0.5);
    around.along = null;
    expect([x, z > 0.5]).toEqual([0, true]);
  });

  test("a zombie winds up, charges and rests", () => {
    const zombie = foeOf({ kind: "zombie", pos: [-5, 1, 0] });
    const fastest: number[] = [];
    for (let t = 0; t < 4.2; t += 0.05) {
      const before = zombie.at.x;
      moveFoe(zombie, { x: 0, y: 1, z: 0 }, 0.05, around);
      if (zombie.charge > 0 && zombie.at.x > before) fastest.push((zombie.at.x - before) / 0.05);
    }
    expect(Math.max(...fastest)).toBeCloseTo(1.05 * 3.4);
    expect(fastest.length).toBeLessThanOrEqual(10);
  });
});

describe("in the running play", () => {
  let stage: Stage;
  beforeEach(() => {
    stage = new Stage();
  });

  const components = [{ type: "isoFree" }, { type: "health" }];

  test("a foe's touch hurts, a stomp defeats it, and the rules are told", () => {
    const rules = [{ when: { type: "defeat", target: "slime" }, do: [{ type: "give", item: "gel" }] }];
    stage.load({ components, rules }, { type: "foe", kind: "slime", pos: [0, 1, 0], speed: 0 });
    stage.run(0.2);
    expect(stage.play.attempt.hp).toBe(stage.play.attempt.maxHp - 1);
    const { runner } = stage.play.rig;
    runner.feet = 4;
    runner.grounded = false;
    stage.run(0.6);
    expect([stage.play.rules.count("gel"), runner.vy > 0 || runner.feet > 0.6]).toEqual([1, true]);
  });

  const zombie: EntityDef = { type: "foe", kind: "zombie", pos: [0, 1, 0], speed: 0 };
  describe.each([20, 60, 144])("at %i frames a second", (rate) => {
    test.each<[string, EntityDef[]]>([
      ["a foe", [zombie]],
      ["two foes at once", [zombie, { ...zombie, pos: [0.5, 1, 0] }]],
      ["a foe that flies after him", [{ ...zombie, kind: "eye", height: 2.6 }]],
    ])("who falls on %s isn't hurt", (_, foes) => {
      const heights = Array.from({ length: 16 }, (_, i) => 4 + i / 20);
      const hurt = heights.filter((height) => {
        stage.load({ components }, ...foes);
        const { player, runner } = stage.play.rig;
        Object.assign(runner, { feet: height, grounded: false });
        player.y = height + runner.hh;
        stage.run(0.6, rate);
        return stage.play.attempt.hp < stage.play.attempt.maxHp;
      });
      expect(hurt).toEqual([]);
    });
  });

  test("who jumps onto a foe right under a ceiling isn't hurt", () => {
    stage.load({ components, blocks: [FLOOR, box([-5, 3, -2], [5, 3, 2])] }, zombie);
    const { player, runner } = stage.play.rig;
    Object.assign(runner, { feet: 1.2, grounded: false, vy: -1 });
    player.y = 1.2 + runner.hh;
    stage.run(0.3, 144);
    const [foe] = stage.level.entities as Foe[];
    expect([foe.hp < foe.maxHp, stage.play.attempt.hp]).toEqual([true, stage.play.attempt.maxHp]);
  });

  test("a foe that falls out of the level drops nothing", () => {
    stage.load({ components, killY: -5 }, { type: "foe", pos: [40, 1, 0], drops: { coin: 1 } });
    stage.run(2);
    expect([(stage.level.entities[0] as Foe).dying > 0, stage.play.rules.count("coin")]).toEqual([true, 0]);
  });
});
