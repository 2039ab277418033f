import { beforeEach, describe, expect, test } from "vitest";
import type { LevelRule, RuleAction } from "../../level/rule-def";
import { LevelRules } from "./level-rules";

let acted: string[];
let runaways: number;
beforeEach(() => {
  acted = [];
  runaways = 0;
});

function rulesOf(...rules: LevelRule[]): LevelRules {
  return new LevelRules(rules, [{ id: "coin", start: 2 }], {
    gameVar: (name) => (name === "$vida" ? 1 : 0),
    act: ({ type }) => void acted.push(type),
    itemsChanged: () => {},
    runaway: () => runaways++,
  });
}

const give = (item: string, n = 1): RuleAction => ({ type: "give", item, n });
const take = (item: string, n = 1): RuleAction => ({ type: "take", item, n });

describe("items", () => {
  test("items start with the level's numbers and never fall below 0", () => {
    const rules = rulesOf();
    expect([rules.count("coin"), rules.count("unheard of")]).toEqual([2, 0]);
    rules.add("coin", -5);
    rules.add("", 3);
    expect([...rules.items]).toEqual([["coin", 0]]);
  });

  test("a rule that runs once isn't started again by its own gift", () => {
    const rules = rulesOf({
      when: { type: "change" },
      if: [{ var: "coin", op: ">=", value: "10" }],
      do: [give("medal"), take("coin", 10)],
      once: true,
    });
    for (let i = 0; i < 20; i++) rules.add("coin", 1);
    expect([rules.count("medal"), rules.count("coin")]).toEqual([1, 12]);
  });

  test("a rule that starts itself stops, and rules that start several others end with a warning", () => {
    const one = rulesOf({ when: { type: "change" }, do: [give("echo")] });
    one.add("coin", 1);
    expect([one.count("echo"), runaways]).toEqual([9, 0]);
    const six = Array.from(
      { length: 6 },
      (): LevelRule => ({ when: { type: "change" }, do: [give("echo")] }),
    );
    const many = rulesOf(...six);
    many.add("coin", 1);
    expect([many.count("echo"), runaways]).toEqual([500, 1]);
    many.add("coin", 1);
    expect(runaways).toBe(2);
  });
});

describe("events", () => {
  test.each([
    ["any target", {}, "slime", true],
    ["the foe's kind", { target: "slime" }, "slime", true],
    ["another kind", { target: "bat" }, "slime", false],
  ] as const)("a defeat meets a rule for %s", (_, when, kind, runs) => {
    rulesOf({ when: { type: "defeat", ...when }, do: [{ type: "win" }] }).fire("defeat", "", kind);
    expect(acted).toEqual(runs ? ["win"] : []);
  });

  test("a key starts only the rules that wait for it", () => {
    const rules = rulesOf(
      { when: { type: "key", key: "KeyB" }, do: [{ type: "heal" }] },
      { when: { type: "key", key: "KeyB" }, do: [{ type: "win" }], off: true },
      { when: { type: "key" }, do: [{ type: "win" }] },
    );
    expect(rules.keys()).toEqual(["KeyB"]);
    rules.fire("key", "KeyB");
    rules.fire("key", "KeyC");
    expect(acted).toEqual(["heal"]);
  });

  test.each([
    ["$vida", "<", 2, true],
    ["$unheard of", "==", 0, true],
    ["coin", "!=", 2, false],
    ["coin", "<=", 2, true],
    ["coin", ">=", 2, true],
    ["coin", "<", 2, false],
    ["coin", "=>", 2, false],
  ] as const)("the condition %s %s %s holds: %s", (name, op, value, holds) => {
    expect(rulesOf().check([{ var: name, op, value }])).toBe(holds);
  });
});

test("timed rules run every so often or once, and a rule whose condition failed then has missed its time", () => {
  const rules = rulesOf(
    { when: { type: "every", seconds: 2 }, do: [{ type: "tick" }] },
    { when: { type: "every", seconds: 0 }, do: [{ type: "never" }] },
    { when: { type: "after", seconds: 0 }, do: [{ type: "dawn" }] },
    { when: { type: "after", seconds: 3 }, do: [{ type: "bell" }] },
    { when: { type: "after", seconds: 3 }, if: [{ var: "coin", op: ">", value: 2 }], do: [{ type: "late" }] },
  );
  rules.update(0);
  for (let i = 0; i < 14; i++) rules.update(0.5);
  rules.add("coin", 1);
  rules.update(0.5);
  expect(acted).toEqual(["dawn", "tick", "bell", "tick", "tick"]);
});
