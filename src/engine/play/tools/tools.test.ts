import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from "vitest";
import { componentDefaults } from "../../level/components";
import type { EntityDef, LevelDef } from "../../level/level-def";
import type { Enemy } from "../../world/entities/enemy";
import type { Foe } from "../../world/entities/foe";
import { box } from "../../world/world-for-tests";
import { FLOOR, Stage } from "../play-for-tests";
import { blowOf, ownedTools } from "./blows";

beforeAll(() => void vi.spyOn(console, "warn").mockImplementation(() => {}));
afterAll(() => vi.restoreAllMocks());

const having = (items: Record<string, number>) => (item: string) => items[item] ?? 0;

test.each([
  ["weapon", { graveto: 1 }, { damage: 10, reach: 1.4, spin: 15 }],
  ["weapon", { arma: 3, forca: 2 }, { damage: 70, reach: 1.4 * 1.36, spin: 105 }],
  ["broom", { vassoura: 1, arma: 2 }, { damage: 4, reach: 1.54, spin: 6 }],
  ["shot", { tiro: 1, forca: 1 }, { shot: 12 }],
] as const)("the %s of a player with %o hits as hard as it should", (tool, items, blow) => {
  const got = blowOf(tool, having(items), componentDefaults("combat"));
  for (const [name, value] of Object.entries(blow)) expect(got[name as keyof typeof got]).toBeCloseTo(value);
});

test("tools are always listed in the same order", () => {
  expect(ownedTools(having({ tiro: 1, mochila: 1, arma: 1 }))).toEqual(["weapon", "water", "shot"]);
  expect(ownedTools(having({ moeda: 99 }))).toEqual([]);
});

describe("in the running play", () => {
  let stage: Stage;
  beforeEach(() => {
    stage = new Stage();
  });

  function load(items: Record<string, number>, level: Partial<LevelDef>, ...entities: EntityDef[]): void {
    const owned = Object.entries(items).map(([id, start]) => ({ id, start }));
    const components = [{ type: "isoFree" }, { type: "health" }, { type: "combat" }];
    stage.load({ components, items: owned, ...level }, ...entities);
  }
  function press(...actions: string[]): void {
    for (const action of actions) stage.keys.pressed.add(action);
    stage.run(1 / 60);
  }

  test("an attack hits the foe ahead, a spin also the one behind, and another spin must wait", () => {
    load(
      { graveto: 1 },
      {},
      { type: "foe", pos: [1.6, 1, 0], speed: 0 },
      { type: "foe", pos: [-1.6, 1, 0], speed: 0 },
    );
    const [ahead, behind] = stage.level.entities as Foe[];
    press("attack");
    expect([ahead.dying > 0, behind.dying > 0]).toEqual([true, false]);
    press("special");
    expect(behind.dying).toBeGreaterThan(0);
    press("special");
    expect(stage.toasts).toEqual(["The spin is recharging"]);
  });

  test("in the side view a hit reaches a foe at any depth, but no enemy on another storey", () => {
    const components = [{ type: "platformer" }, { type: "combat" }];
    load(
      { graveto: 1 },
      { components, blocks: [FLOOR, box([0, 4, -2], [2, 4, 2])] },
      { type: "foe", pos: [1, 1, -2], speed: 0 },
      { type: "enemy", kind: "blob", pos: [1, 5, 0], speed: 0.01 },
    );
    stage.run(0.1);
    press("attack");
    const [foe, enemy] = stage.level.entities as [Foe, Enemy];
    expect([foe.dying > 0, enemy.dying]).toEqual([true, false]);
  });

  test("in the side view a shot hits although the player has changed the depth since", () => {
    const components = [{ type: "platformer" }, { type: "combat" }];
    const blocks = [FLOOR, box([1, 0, 3], [9, 0, 3])];
    load({ tiro: 1 }, { components, blocks }, { type: "foe", pos: [4.5, 1, 0], speed: 0 });
    stage.run(0.1);
    press("attack");
    stage.keys.down.add("right");
    stage.run(0.6);
    const [foe] = stage.level.entities as Foe[];
    expect([stage.play.rig.player.z, foe.hp < foe.maxHp]).toEqual([3, true]);
  });

  test("in the side view water reaches foes and fires at any depth, and walls at any depth stop shots", () => {
    const components = [{ type: "platformer" }, { type: "combat" }];
    const fire = { type: "fire", at: [2, 1, -1] as [number, number, number] };
    const foes = [1, 5].map((x): EntityDef => ({ type: "foe", pos: [x, 1, -2], speed: 0 }));
    load({ mochila: 1, tiro: 1 }, { components, blocks: [FLOOR, fire, box([3, 1, 0], [3, 2, 0])] }, ...foes);
    stage.level.worldR = { extinguish: () => {} } as never;
    stage.play.belt.water = 6;
    press("attack");
    stage.play.belt.select("shot");
    stage.run(0.2);
    press("attack");
    stage.run(1);
    const hurt = (stage.level.entities as Foe[]).map(({ hp, maxHp }) => hp < maxHp);
    expect([stage.play.rules.count("fogo"), ...hurt]).toEqual([1, true, false]);
  });

  test("in the side view the water pack fills at any depth, and walls at any depth stop a foe's shots", () => {
    const components = [{ type: "platformer" }, { type: "combat" }, { type: "health" }];
    const water = { type: "water", at: [0, 0, -1] as [number, number, number] };
    load(
      { mochila: 1 },
      { components, blocks: [FLOOR, water, box([3, 1, 2], [3, 3, 2])] },
      { type: "foe", kind: "skeleton", shoot: "aimed", pos: [5, 1, 0], speed: 0 },
    );
    stage.play.belt.water = 0;
    stage.run(10);
    expect(stage.play.belt.water).toBeGreaterThan(0);
    expect(stage.play.attempt.hp).toBe(stage.play.attempt.maxHp);
  });

  test("two sweeps remove slime and show what lies under it, and a player with another tool gets one hint", () => {
    load(
      { graveto: 1, vassoura: 1 },
      {},
      { type: "dirt", pos: [1, 1, 0] },
      { type: "star", pos: [1, 1, 0], hidden: true },
    );
    const [patch, star] = stage.level.entities;
    star.alive = false;
    for (let i = 0; i < 3; i++) {
      press("attack");
      stage.run(0.4);
    }
    expect([patch.alive, stage.toasts]).toEqual([
      true,
      ["Use this to clean up the slime: BROOM (Tab to switch)"],
    ]);
    stage.play.belt.select("broom");
    for (const alive of [true, false]) {
      press("attack");
      stage.run(0.4);
      expect(patch.alive).toBe(alive);
    }
    expect([stage.play.rules.count("limpeza"), star.alive]).toEqual([1, true]);
  });

  test("water puts out fires until the backpack is empty", () => {
    const fire = { type: "fire", at: [2, 1, 0] as [number, number, number] };
    load({ mochila: 1 }, { blocks: [FLOOR, fire] });
    stage.level.worldR = { extinguish: () => {} } as never;
    press("attack");
    expect([stage.play.rules.count("fogo"), stage.toasts.length]).toEqual([0, 1]);
    stage.play.belt.water = 6;
    press("attack");
    expect([stage.play.rules.count("fogo"), stage.play.belt.water]).toEqual([1, 0]);
  });

  test.each([5, 0])("a missile hits a foe %i blocks away, and without mana there is none", (x) => {
    const components = [{ type: "isoFree" }, { type: "health" }, { type: "spells", mana: 19, regen: 0 }];
    load({}, { components }, { type: "foe", kind: "slime", pos: [x, 1, 0], speed: 0 });
    press("attack");
    press("attack", "special");
    stage.run(0.7);
    expect([(stage.level.entities[0] as Foe).hp, stage.toasts]).toEqual([0, ["Out of mana!"]]);
  });

  test("more hearts come at once, and a bought shield comes back", () => {
    load({ escudo: 1, graveto: 1 }, {});
    const { attempt, rules, run } = stage.play;
    rules.add("vida", 2);
    expect([attempt.hp, attempt.maxHp]).toEqual([5, 5]);
    stage.run(10.1);
    expect(run.eng.shield).toBe(true);
  });
});
