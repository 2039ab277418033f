import { expect, test } from "vitest";
import { COMPONENT_TYPES } from "../../../level/component-types";
import { boardSetup, MATCH3_DEFAULTS, readConfig } from "./config";

test("a goal that can't be met gets smaller or is left out, and its place is reported", () => {
  const told: string[] = [];
  const goals = (fields: object) => {
    const config = readConfig({ ...MATCH3_DEFAULTS, layout: "mM.c/....", colors: 4, ...fields }, (place) =>
      told.push(place),
    );
    return boardSetup(config, 5, (place) => told.push(place)).goals;
  };
  expect(
    goals({ goal1: "mud", goal1N: 9, goal2: "collect", goal2Piece: "6", goal2N: 9, goal3: "ice", goal3N: 0 }),
  ).toEqual([{ type: "mud", n: 3 }]);
  expect(told).toEqual(["goal1", "goal2", "goal3"]);
  // A level always has a goal.
  expect(goals({ goal1: "none" })).toEqual([{ type: "score", n: 3000 }]);
  expect(goals({ goal1: "crate", goal1N: 0, cols: "wide" })).toEqual([{ type: "crate", n: 0 }]);
  expect(told.slice(3)).toEqual(["cols"]);
});

test.each([
  ["collect", { type: "collect", piece: 0, n: 12 }],
  ["cheese", { type: "cheese", n: 1 }],
  ["score", { type: "score", n: 3000 }],
] as const)("a lone goal of %s without a number can be met", (goal1, goal) => {
  const config = { ...MATCH3_DEFAULTS, goal1, moves: 12 };
  expect(boardSetup(config, 5, () => {}).goals).toEqual([goal]);
});

test("a board has as many kinds of animals as the catalogue allows", () => {
  const { max, min } = COMPONENT_TYPES.match3.fields.colors;
  const read = (colors: number) => readConfig({ ...MATCH3_DEFAULTS, colors }, () => {}).colors;
  expect([read(0), read(99)]).toEqual([min, max]);
});
