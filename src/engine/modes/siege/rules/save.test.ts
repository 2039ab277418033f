import { expect, test } from "vitest";
import { readWith } from "../../../core/checks";
import { DominoSiegeBattle } from "./battle";
import { genLevel, type SiegeMode } from "./logic";
import { carryAgain, type DominoSiegeSave, siegeSaveCheck, withBattle, withPurchase } from "./save";

const read = (value: unknown) => readWith(siegeSaveCheck, value, () => {});
const FRESH: DominoSiegeSave = {
  unlocked: 1,
  stars: {},
  gold: 0,
  owned: { curinga: 1 },
  duels: 0,
  endOwed: 0,
};

test.each([
  { what: "nothing", stored: undefined, kept: {} },
  { what: "no record", stored: [3], kept: {} },
  { what: "damaged stars", stored: { unlocked: 9, stars: "***", gold: 40 }, kept: { unlocked: 9, gold: 40 } },
  { what: "one wrong star", stored: { stars: { 1: 3, 2: 7 } }, kept: { stars: { 1: 3 } } },
  { what: "an absurd number", stored: { unlocked: 1e308 }, kept: {} },
  { what: "odd numbers", stored: { unlocked: 0, gold: -5, duels: 1.5 }, kept: {} },
  { what: "no slabs left", stored: { owned: {} }, kept: { owned: {} } },
])("reads a save with $what", ({ stored, kept }) => {
  expect(read(stored)).toEqual({ ...FRESH, ...kept });
});

function fought(state: "won" | "lost", hp: number, n = 4, mode: SiegeMode = "cerco") {
  const battle = new DominoSiegeBattle(genLevel(n, mode), ["escudo"], 1);
  battle.usedSpecials.push("escudo");
  battle.hp[0] = hp;
  return Object.assign(battle, { state, gold: mode === "cerco" ? 10 : 0 });
}

const SAVE: DominoSiegeSave = {
  unlocked: 4,
  stars: { 4: 2 },
  gold: 5,
  owned: { escudo: 2 },
  duels: 1,
  endOwed: 0,
};

test.each([
  { how: "a clear win", battle: fought("won", 48), changed: { unlocked: 5, stars: { 4: 3 }, gold: 55 } },
  { how: "a narrow win", battle: fought("won", 10), changed: { unlocked: 5, gold: 55 } },
  { how: "an old siege", battle: fought("won", 24, 2), changed: { stars: { 2: 2, 4: 2 }, gold: 45 } },
  {
    how: "the last castle",
    battle: fought("won", 48, 8),
    changed: { unlocked: 9, stars: { 4: 2, 8: 3 }, gold: 75, endOwed: 8 },
  },
  { how: "a duel", battle: fought("won", 30, 4, "ponte"), changed: { gold: 20, duels: 2 } },
  { how: "a loss", battle: fought("lost", 0), changed: {} },
])("$how is paid, and the special slab that was used is gone", ({ battle, changed }) => {
  expect(withBattle(SAVE, battle)).toEqual({ ...SAVE, owned: { escudo: 1 }, ...changed });
});

test("the smith sells only for gold", () => {
  expect(withPurchase({ ...SAVE, gold: 45 }, "ponte")).toMatchObject({
    gold: 0,
    owned: { ponte: 1, escudo: 2 },
  });
  expect(withPurchase({ ...SAVE, gold: 44 }, "ponte")).toMatchObject({ gold: 44, owned: { escudo: 2 } });
});

test("the special slabs of the last battle are chosen again, or else the first three", () => {
  const save = { ...SAVE, owned: { bandeira: 1, escudo: 1, curinga: 2, ponte: 1, tunel: 0 } };
  expect(carryAgain(save, [])).toEqual(["curinga", "ponte", "escudo"]);
  expect(carryAgain(save, ["bandeira", "tunel"])).toEqual(["bandeira"]);
  expect(carryAgain(save, ["tunel"])).toEqual(["curinga", "ponte", "escudo"]);
});
