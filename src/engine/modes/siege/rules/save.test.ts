import { expect, test } from "vitest";
import { readWith } from "../../../core/checks";
import { DominoSiegeBattle } from "./battle";
import { genLevel, type SiegeMode } from "./levels";
import {
  carryAgain,
  type DominoSiegeSave,
  drawOffer,
  isKingdomFree,
  type SiegeOffer,
  siegeSaveCheck,
  withBattle,
  withChoice,
  withPurchase,
} from "./save";

const read = (value: unknown) => readWith(siegeSaveCheck, value, () => {});
const FRESH: DominoSiegeSave = {
  unlocked: 1,
  stars: {},
  gold: 0,
  owned: { curinga: 1 },
  duels: 0,
  endOwed: 0,
  offers: [],
};
const OFFER: SiegeOffer = { siege: 2, mode: "ponte", stars: 3, gold: 15, slabs: ["tunel", "escudo"] };

test.each([
  { what: "nothing", stored: undefined, kept: {} },
  { what: "no record", stored: [3], kept: {} },
  { what: "damaged stars", stored: { unlocked: 9, stars: "***", gold: 40 }, kept: { unlocked: 9, gold: 40 } },
  { what: "one wrong star", stored: { stars: { 1: 3, 2: 7 } }, kept: { stars: { 1: 3 } } },
  { what: "an absurd number", stored: { unlocked: 1e308 }, kept: {} },
  { what: "odd numbers", stored: { unlocked: 0, gold: -5, duels: 1.5 }, kept: {} },
  { what: "no slabs left", stored: { owned: {} }, kept: { owned: {} } },
  {
    what: "offers that nobody could choose from",
    stored: { offers: [{ ...OFFER, slabs: ["fim"] }, OFFER, {}] },
    kept: { offers: [OFFER] },
  },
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
  offers: [],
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
  const offers = expect.any(Array);
  expect(withBattle(SAVE, battle, [])).toEqual({ ...SAVE, offers, owned: { escudo: 1 }, ...changed });
});

test("each win offers three slabs, and the offer stays until the player has chosen one of them", () => {
  const slabs = drawOffer(() => 0.5);
  expect(new Set(slabs).size).toBe(3);
  expect(withBattle(SAVE, fought("lost", 0), slabs).offers).toEqual([]);
  const first = withBattle(SAVE, fought("won", 48), slabs);
  expect(first.offers).toEqual([{ siege: 4, mode: "cerco", stars: 3, gold: 50, slabs }]);
  const second = withChoice(withBattle(first, fought("won", 30, 4, "ponte"), slabs), "tunel");
  expect(second.offers).toEqual(first.offers);
  const done = withChoice(second, "tunel");
  expect(done).toMatchObject({ offers: [], owned: { tunel: 2 } });
  expect(withChoice(done, "tunel")).toBe(done);
});

test("the kingdom is free when the last castle has fallen", () => {
  const free = [7, 8, 9, 16].map((siege) => isKingdomFree({ ...SAVE, stars: { [siege]: 1 } }));
  expect(free).toEqual([false, true, false, true]);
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
