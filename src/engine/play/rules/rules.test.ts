// Tests the rules of levels within the running play.
import { afterAll, beforeAll, beforeEach, describe, expect, test, vi } from "vitest";
import { COMPONENT_TYPES } from "../../level/component-types";
import { type LevelRule, LIVE_COMPONENTS } from "../../level/rule-def";
import type { Enemy } from "../../world/entities/enemy";
import type { Dirt } from "../../world/entities/fixtures";
import type { Foe } from "../../world/entities/foe";
import { box } from "../../world/world-for-tests";
import { FLOOR, Stage } from "../play-for-tests";

beforeAll(() => void vi.spyOn(console, "warn").mockImplementation(() => {}));
afterAll(() => vi.restoreAllMocks());

let stage: Stage;
beforeEach(() => {
  stage = new Stage();
});

const onTouch = (target: string, ...actions: NonNullable<LevelRule["do"]>): LevelRule => ({
  when: { type: "touch", target },
  do: actions,
});

test("two places that send the player to each other don't send the player back at once", () => {
  const rules = [
    onTouch("a", { type: "teleport", target: "b" }, { type: "give", item: "trips" }),
    onTouch("b", { type: "teleport", target: "a" }, { type: "give", item: "trips" }),
  ];
  stage.load(
    { rules },
    { type: "sign", tag: "a", pos: [0, 1, 0] },
    { type: "sign", tag: "b", pos: [10, 1, 0] },
  );
  stage.run(1);
  const { player } = stage.play.rig;
  expect([player.x, stage.play.rules.count("trips")]).toEqual([10, 2]);
  stage.keys.hold("left");
  stage.run(0.5);
  stage.keys.hold("right");
  stage.run(0.6);
  expect(player.x).toBeLessThan(3);
});

test("a tag on two neighbours is one place", () => {
  const sign = (x: number) => ({ type: "sign", tag: "row", pos: [x, 1, 0] as [number, number, number] });
  stage.load({ rules: [onTouch("row", { type: "give", item: "step" })] }, sign(0), sign(1), sign(2));
  stage.keys.hold("right");
  stage.run(1);
  expect(stage.play.rules.count("step")).toBe(1);
});

test("the place where the player begins is touched anew in every try", () => {
  for (let tries = 0; tries < 2; tries++) {
    const rules = [onTouch("start", { type: "give", item: "step" })];
    stage.load({ rules }, { type: "sign", tag: "start", pos: [0, 1, 0] });
    stage.run(0.1);
    expect(stage.play.rules.count("step")).toBe(1);
  }
});

test.each([60, 20])("the touch that takes a thing is told to the rules, at %i frames a second", (rate) => {
  const missed = [0, 0.04, 0.08, 0.12, 0.16, 0.2, 0.24].filter((offset) => {
    const star = { type: "star", tag: "gift", pos: [3 + offset, 1, 0] as [number, number, number] };
    stage.load({ rules: [onTouch("gift", { type: "give", item: "thanks" })] }, star);
    stage.keys.hold("right");
    stage.run(1, rate);
    expect(stage.level.entities[0].alive).toBe(false);
    return stage.play.rules.count("thanks") !== 1;
  });
  expect(missed).toEqual([]);
});

test("the rules hear of a thing that is taken as soon as the slime over it is gone", () => {
  const under = { hidden: true, components: [{ type: "collect", item: "kite" }] };
  stage.load(
    {
      components: [{ type: "isoFree" }, { type: "combat" }],
      items: [{ id: "vassoura", name: "Broom", start: 1 }],
      rules: [onTouch("kite", { type: "give", item: "thanks" })],
    },
    { type: "dirt", pos: [0, 1, 0], hp: 1 },
    { type: "thing", tag: "kite", pos: [0, 1, 0], ...under },
  );
  stage.level.entities[1].alive = false;
  stage.run(0.1);
  stage.keys.pressed.add("attack");
  stage.run(0.1);
  expect(["kite", "thanks"].map((item) => stage.play.rules.count(item))).toEqual([1, 1]);
});

describe("actions", () => {
  const start = (...actions: NonNullable<LevelRule["do"]>) => [{ when: { type: "start" }, do: actions }];

  test("a new power is announced, and one that the level has gets its default fields", () => {
    const rules = start({ type: "power", mechanic: "spells" }, { type: "mana", n: -60 });
    stage.load({ rules, components: [{ type: "platformer" }] });
    stage.run(0.1);
    expect(stage.toasts).toEqual(["New power: Spells!"]);
    expect(Math.round(stage.play.run.eng.mana)).toBe(40);
    stage.load({ rules, components: [{ type: "spells", mana: 300 }] });
    stage.run(0.1);
    expect(stage.toasts).toHaveLength(1);
    expect(stage.level.comp("spells")?.mana).toBe(100);
  });

  test("each power is announced in the player's language", () => {
    const rules = start(...LIVE_COMPONENTS.map((mechanic) => ({ type: "power", mechanic })));
    stage.load({ rules, components: [{ type: "platformer" }] });
    stage.run(0.1);
    const labels = LIVE_COMPONENTS.map((type) => COMPONENT_TYPES[type].label);
    const told = stage.toasts.filter((text) => text.startsWith("New power: "));
    expect(told).toHaveLength(labels.length);
    expect(told.filter((text) => labels.some((label) => text.includes(label)))).toEqual([]);
  });

  test("a power that only the start of a level reads isn't promised, and harm never heals, nor the other way round", () => {
    const rules = start(
      { type: "power", mechanic: "swim" },
      { type: "heal", n: -9 },
      { type: "damage", n: -9 },
    );
    stage.load({ rules, components: [{ type: "platformer" }, { type: "health", max: 2 }] });
    stage.run(0.1);
    expect([stage.toasts, stage.level.has("swim"), stage.play.attempt.hp]).toEqual([[], false, 2]);
  });

  test("actions hide blocks and show hidden things, and unknown ones do nothing", () => {
    const rules = start(
      { type: "blocks", group: "bridge" },
      { type: "show", target: "prize" },
      { type: "constructor" },
      { type: "power", mechanic: "toString" },
    );
    stage.load(
      { rules, blocks: [FLOOR, { ...box([5, 1, 0], [6, 1, 0]), group: "bridge" }] },
      { type: "star", tag: "prize", pos: [9, 1, 0] },
    );
    stage.level.entities[0].alive = false;
    stage.run(0.1);
    expect([stage.level.world.solid3(5, 1, 0), stage.level.entities[0].alive]).toEqual([false, true]);
  });

  test("foes that were defeated come back when they are shown, and so does slime", () => {
    const rules: LevelRule[] = [
      {
        when: { type: "after", seconds: 1 },
        do: [
          { type: "show", target: "wave" },
          { type: "say", text: "Again!" },
        ],
      },
    ];
    stage.load(
      { rules },
      { type: "foe", kind: "slime", tag: "wave", pos: [9, 1, 0] },
      { type: "enemy", kind: "blob", tag: "wave", pos: [14, 1, 0] },
      { type: "dirt", tag: "wave", pos: [19, 1, 0] },
    );
    const [foe, enemy, slime] = stage.level.entities as [Foe, Enemy, Dirt];
    stage.run(0.2);
    while (!slime.sweep());
    stage.play.foes.strike(foe, 99);
    stage.play.magic.hitEnemy(enemy);
    const alive = (seconds: number) => {
      stage.run(seconds);
      for (const each of [foe, enemy]) if (each.alive) each.update(seconds, 0);
      return [foe.alive, enemy.alive, slime.alive];
    };
    expect([alive(0.5), alive(1)]).toEqual([
      [false, false, false],
      [true, true, true],
    ]);
    expect([enemy.obj.position.x, slime.hp]).toEqual([14, slime.maxHp]);
  });

  test("two texts said at one moment are both shown, and the time stands still meanwhile", () => {
    const rules = start(
      { type: "say", text: "Um\n\nDois" },
      { type: "say", text: "" },
      { type: "say", text: "Três" },
    );
    stage.load({ rules });
    stage.run(0.1);
    const { time } = stage.play.attempt.stats;
    for (const open of [true, true, false]) {
      stage.keys.pressed.add("interact");
      stage.run(1 / 60);
      expect(stage.play.dialogOpen).toBe(open);
    }
    expect(stage.play.attempt.stats.time).toBe(time);
  });

  test.each([
    [["win"], "complete"],
    [["lose"], "dying"],
    [["win", "lose", "damage"], "complete"],
  ])("what is said before %j is read first", (ends, state) => {
    stage.load({ rules: start({ type: "say", text: "Fim" }, ...ends.map((type) => ({ type }))) });
    stage.run(0.1);
    expect([stage.play.dialogOpen, stage.clock.state]).toEqual([true, "playing"]);
    stage.keys.pressed.add("interact");
    stage.run(0.1);
    expect([stage.play.dialogOpen, stage.clock.state]).toEqual([false, state]);
  });
});

test("picking up lights, bottles and things without an item is a change, and never costs hearts", () => {
  const fire = vi.spyOn(stage.play.rules, "fire");
  stage.load(
    { components: [{ type: "platformer" }, { type: "health" }, { type: "spells" }] },
    { type: "light", pos: [0, 1, 0] },
    { type: "mana", pos: [0, 1, 0] },
    { type: "thing", pos: [0, 1, 0], components: [{ type: "collect", hp: -2 }] },
  );
  stage.run(0.3);
  expect(fire.mock.calls.filter(([event]) => event === "change")).toHaveLength(3);
  expect(stage.play.attempt.hp).toBe(3);
});

test("a sign tells how many of an item there are, and 0 if none was ever taken", () => {
  const text = "{coin} + {chave} {chave|chave|chaves}";
  stage.load({ items: [{ id: "coin", start: 2 }] }, { type: "sign", pos: [0, 1, 0], text });
  stage.run(0.1);
  expect(stage.hint).toBe("2 + 0 chaves");
});

test("a stomped enemy gives its drops, starts the rules for its kind, and so opens a portal", () => {
  const rules: LevelRule[] = [
    { when: { type: "defeat", target: "blob" }, do: [{ type: "give", item: "medal" }] },
  ];
  stage.load(
    { rules, items: [{ id: "key", name: "Chave" }], requiredItems: [{ item: "key", n: 1 }] },
    { type: "enemy", kind: "blob", pos: [0, 1, 0], speed: 0.01, drops: { key: 1 } },
    { type: "portal", pos: [20, 1, 0] },
  );
  stage.play.rig.player.spawnAt([0, 5, 0]);
  expect(stage.play.goal.missing().ok).toBe(false);
  stage.run(1);
  expect(stage.play.items).toMatchObject({ key: 1, medal: 1 });
  expect(stage.play.goal.missing().ok).toBe(true);
});
