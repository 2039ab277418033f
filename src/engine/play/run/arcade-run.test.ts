// Tests runs against the clock and for points within the running play.
import { afterAll, beforeAll, beforeEach, expect, test, vi } from "vitest";
import { rebind, resetBindings } from "../../input/bindings";
import { componentDefaults } from "../../level/components";
import type { LevelRule } from "../../level/rule-def";
import type { LightOrb } from "../../world/entities/light-orb";
import { levelOf } from "../../world/world-for-tests";
import { Stage } from "../play-for-tests";
import { paceOf } from "./spawner";
import { TUTORIAL_DONE } from "./tutorial-done";

beforeAll(() => void vi.spyOn(console, "warn").mockImplementation(() => {}));
afterAll(() => vi.restoreAllMocks());

let stage: Stage;
beforeEach(() => {
  stage = new Stage();
});

const SWIMMER = { type: "swim" };

test("time that runs out ends the try", () => {
  stage.load({ components: [{ type: "platformer" }, { type: "health" }, { type: "timer", start: 1 }] });
  stage.run(0.9);
  expect(stage.clock.state).toBe("playing");
  stage.run(0.2);
  expect([stage.clock.state, stage.play.attempt.hp, stage.toasts]).toEqual(["dying", 0, ["Time’s up!"]]);
});

test("whoever runs out of time in the hub wakes up with a full clock", () => {
  stage.load({
    id: "hub",
    components: [{ type: "platformer" }, { type: "health" }, { type: "timer", start: 1 }],
  });
  stage.run(1.1);
  expect([stage.clock.state, stage.play.run.eng.time]).toEqual(["respawning", 1]);
});

test("a light near the player is collected and comes back later, and enough points end the level", () => {
  const components = [{ type: "platformer" }, { type: "score", goal: 2 }];
  stage.load({ components }, { type: "light", pos: [1.5, 1, -2] }, { type: "light", pos: [9, 1, 0] });
  const [near, far] = stage.level.entities as LightOrb[];
  stage.run(0.5);
  expect([near.alive, far.alive, stage.play.run.eng.score]).toEqual([false, true, 1]);
  stage.play.rig.player.x = -9;
  stage.run(8);
  expect([near.alive, near.at.x]).toEqual([true, 1.5]);
  stage.play.rig.player.x = 1;
  stage.run(0.5);
  expect(stage.clock.state).toBe("complete");
});

test("a shield takes one hit", () => {
  stage.load(
    { components: [{ type: "platformer" }, { type: "health" }] },
    { type: "light", kind: "shield", pos: [0, 1, 2] },
  );
  stage.run(0.1);
  const { attempt, rig, run } = stage.play;
  stage.play.damage(1, 1);
  expect([attempt.hp, run.eng.shield, rig.player.invuln > 0]).toEqual([attempt.maxHp, false, true]);
  rig.player.invuln = 0;
  stage.play.damage(1, 1);
  expect(attempt.hp).toBe(attempt.maxHp - 1);
});

test("a lanternfish bites a player who stays near, even if it doesn't follow", () => {
  stage.load({ components: [SWIMMER, { type: "health" }] }, { type: "lanternfish", pos: [0, 1, 2.5] });
  stage.run(2.4);
  expect(stage.play.attempt.hp).toBe(stage.play.attempt.maxHp);
  stage.run(0.3);
  expect(stage.play.attempt.hp).toBe(stage.play.attempt.maxHp - 1);
});

test("each new zone is announced once, and a light in the deepest one counts twice", () => {
  stage.load({ components: [SWIMMER, { type: "zones" }] }, { type: "light", pos: [0, 1, 0] });
  for (const y of [9, 4, 9, 4, 1, 4]) {
    stage.play.rig.swimmer.y = y;
    stage.run(0.1);
  }
  expect(stage.toasts).toEqual(["Twilight: lights are worth ×1.5", "Abyss: lights are worth ×2"]);
  expect(stage.play.run.eng.score).toBe(2);
  stage.level.comps = [SWIMMER];
  stage.play.run.readComponents();
  stage.run(0.1);
  expect(stage.play.run.zone).toMatchObject({ dark: 0, mult: 1 });
});

test("an entity with `respawn` comes back and gives its items again, until a rule hides it", () => {
  const collect = { type: "collect", item: "shell", itemN: 2, respawn: 1 };
  const rules: LevelRule[] = [
    { when: { type: "after", seconds: 1.7 }, do: [{ type: "hide", target: "shell" }] },
  ];
  stage.load({ rules }, { type: "model", tag: "shell", pos: [0, 1, 0], components: [collect] });
  stage.run(0.5);
  expect(stage.play.rules.count("shell")).toBe(2);
  stage.run(1);
  expect(stage.play.rules.count("shell")).toBe(4);
  stage.run(2);
  expect(stage.play.rules.count("shell")).toBe(4);
});

test("lights and lanternfish appear faster with time, and vanish again", () => {
  const spawner = { ...componentDefaults("spawner"), lifetime: 3 };
  expect(paceOf(spawner, 0)).toEqual({ pause: 1.5, chance: 0.25 });
  expect(paceOf(spawner, 999)).toEqual({ pause: 0.6, chance: 0.6 });
  stage.load({ components: [SWIMMER, { ...spawner, max: 2 }] });
  stage.play.rig.swimmer.y = 30;
  let most = 0;
  for (let i = 0; i < 20; i++) {
    stage.run(0.5);
    most = Math.max(most, stage.level.entities.length);
  }
  expect(most).toBe(2);
});

test("a tutorial goes on when the player has done what it says, and death or a fall only restart its step", () => {
  const components = [
    { type: "platformer" },
    { type: "health" },
    { type: "tutorial", style: "platformer", next: "on" },
  ];
  stage.levels.set("on", levelOf([], { id: "on" }));
  stage.load({ components });
  stage.play.begin();
  stage.run(1.2);
  expect(stage.hint).toBe("Swim around: W A S D");
  stage.play.damage(99, 1);
  expect([stage.clock.state, stage.toasts]).toEqual(["playing", ["Try again!"]]);
  stage.play.attempt.hp = 1;
  stage.play.rig.player.y = -60;
  stage.run(0.1);
  expect([stage.clock.state, stage.play.attempt.hp]).toEqual(["playing", 3]);
  stage.keys.hold("right");
  stage.run(1.2);
  expect(stage.hint).toBe("Jump: Space");
  stage.keys.pressed.add("jump");
  stage.run(0.6);
  expect([stage.hint, TUTORIAL_DONE.get()]).toEqual([expect.stringContaining("You’re ready"), 1]);
  stage.run(3.1);
  expect([stage.opened, stage.hint]).toEqual(["on", null]);
});

test("a tutorial names the controls of the device in use, and new keys as soon as they are bound", () => {
  stage.load({ components: [{ type: "platformer" }, { type: "tutorial" }] });
  stage.play.begin();
  const hintOn = (device: string) => {
    Object.assign(stage.keys, { device });
    stage.run(0.1);
    return stage.hint;
  };
  expect(hintOn("pad")).toBe("Swim around: left stick");
  expect(hintOn("touch")).toBe("Swim around: left side of the screen");
  expect(hintOn("keys")).toBe("Swim around: W A S D");
  rebind("keys", "forward", "KeyI");
  rebind("pad", "left", "Pad4");
  expect([hintOn("keys"), hintOn("pad")]).toEqual(["Swim around: I A S D", "Swim around: L ↑ LB L ↓ L →"]);
  resetBindings();
  rebind("keys", "jump", "KeyW");
  expect(hintOn("keys")).toBe("Swim around: ↑ ← ↓ →");
  resetBindings();
});

test.each([
  ["nothing to attack with", [], "You’re ready"],
  ["weapons and spells", [{ type: "combat" }, { type: "spells" }], "Cast a spell"],
])("a lesson for walkers with %s asks only for what can be done", (_, more, next) => {
  stage.load({ components: [{ type: "isoFree" }, { type: "tutorial", style: "grid" }, ...more] });
  stage.play.begin();
  stage.keys.hold("right");
  stage.run(1.2);
  expect(stage.hint).toContain(next);
  stage.keys.hold();
  stage.keys.pressed.add("attack");
  stage.run(0.6);
  expect(stage.hint).toContain("You’re ready");
});

test("a tutorial ends in its own level if it leads there, and only light that was cast counts as such", () => {
  const components = [
    { type: "isoFree" },
    { type: "spells", mana: 10, missileCost: 10, regen: 0 },
    { type: "tutorial", style: "grid", next: "here" },
  ];
  stage.levels.set("here", levelOf([], { id: "here" }));
  stage.load({ id: "here", components }, { type: "sign", pos: [5, 1, 0], text: "!" });
  stage.play.begin();
  stage.keys.hold("right");
  stage.run(1.2);
  stage.keys.hold();
  const lesson = "Cast a spell: J";
  expect(stage.hint).toBe(lesson);
  stage.play.rig.spawn([5, 1, 0]);
  stage.run(0.1);
  expect(stage.hint).toBe("!");
  stage.play.rig.spawn([0, 1, 0]);
  Object.assign(stage.keys, { key: (code: string) => code === "Space" });
  stage.run(1);
  expect(stage.hint).toBe(lesson);
  stage.keys.pressed.add("attack");
  stage.run(0.1);
  expect(stage.hint).toContain("You’re ready");
  stage.run(3.1);
  expect([stage.opened, stage.hint, stage.play.tutorial.running]).toEqual(["", null, false]);
});
