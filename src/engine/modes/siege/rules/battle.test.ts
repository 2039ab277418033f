import { expect, test } from "vitest";
import { DominoSiegeBattle } from "./battle";
import type { SiegeEvent } from "./events";
import { BOSS, PLAYER, ROCK, type Side } from "./field";
import { genLevel, type SiegeLevel, type SiegeMode } from "./levels";
import { autoTurn, bossPower } from "./machine";
import type { SiegeSlab, SpecialId } from "./slabs";

const slab = (a: number, b: number, sp?: SpecialId): SiegeSlab => ({ id: 0, a, b, ...(sp && { sp }) });

/** A battle with these slabs in the player's hand, on open ground. */
function battleWith(hand: SiegeSlab[], n = 1, mode: SiegeMode = "cerco", change: Partial<SiegeLevel> = {}) {
  const level = genLevel(n, mode);
  const grid = mode === "cerco" ? level.grid.map((row) => row.map(() => 0)) : level.grid;
  const battle = new DominoSiegeBattle({ ...level, grid, chests: [], ...change }, [], 5);
  battle.hands[PLAYER] = hand;
  return battle;
}

/** Lays the first slab of the hand so that it ends there. */
function lay(battle: DominoSiegeBattle, c: number, r: number): SiegeEvent[] {
  const move = battle
    .moves(battle.turn)
    .find(({ tile, cells }) => tile === 0 && String(cells.at(-1)) === `${c},${r}`);
  if (!move) throw new Error(`Nothing leads to ${c},${r}.`);
  return battle.play(move);
}

const kinds = (events: readonly SiegeEvent[]) => events.map(({ type }) => type);
const moveEnd = (battle: DominoSiegeBattle, side: Side, c: number, r: number, v: number) =>
  Object.assign(battle.ownEnds(side)[0], { c, r, v });

test("a round deals all pairs of crests but the double on the start cells, and a special slab", () => {
  const battle = new DominoSiegeBattle(genLevel(1), ["ponte", "escudo"], 3);
  const sizes = () => [battle.hands[PLAYER].length, battle.hands[BOSS].length, battle.pile.length];
  expect(sizes()).toEqual([8, 7, 13]);
  expect(battle.hands[PLAYER].at(-1)).toMatchObject({ a: -1, sp: "ponte" });
  const values = [battle.roundValue];
  for (let i = 0; i < 7; i++) {
    battle.deal();
    values.push(battle.roundValue);
    const all = [...battle.hands.flat(), ...battle.pile];
    expect(all.some(({ a, b }) => a === b && a === battle.roundValue)).toBe(false);
    expect(sizes()).toEqual([8, 7, 13]);
  }
  expect(values).toEqual([6, 5, 4, 3, 2, 1, 0, 6]);
  // A special slab that wasn't laid is dealt again later.
  expect(battle.hands[PLAYER].at(-1)!.sp).toBe("escudo");
});

test("a slab continues a road end with its crest, and its open crest is the damage", () => {
  const battle = battleWith([slab(2, 6), slab(1, 2)]);
  const moves = battle.moves(PLAYER);
  expect(new Set(moves.map(({ tile }) => tile))).toEqual(new Set([0]));
  // The slab can lie ahead, left or right of the start at the lower edge, and then go on in any direction but back.
  expect(moves).toHaveLength(7);
  expect(lay(battle, 5, 9)).toMatchObject([
    { type: "place", dmg: 2, branch: false, p: { vals: [6, 2] } },
    { type: "dmg", to: BOSS, n: 2 },
  ]);
  expect(battle).toMatchObject({ turn: BOSS, bossTurns: 1, dealt: 2 });
  expect(battle.ownEnds(PLAYER)).toMatchObject([{ c: 5, r: 9, v: 2 }]);
});

test("doubles open a second end until there are three", () => {
  const battle = battleWith([slab(6, 6), slab(1, 1)]);
  expect(lay(battle, 5, 9)[0]).toMatchObject({ branch: true });
  expect(battle.ownEnds(PLAYER)).toMatchObject([{ r: 9 }, { r: 10, v: 6 }]);
  battle.turn = PLAYER;
  battle.hands[PLAYER] = [slab(6, 6), slab(1, 1)];
  lay(battle, 5, 7);
  battle.turn = PLAYER;
  battle.hands[PLAYER] = [slab(6, 6), slab(1, 1)];
  expect(lay(battle, 5, 5)[0]).toMatchObject({ branch: false });
});

test("rubble blocks the boss's road end once, and a double of rubble never does", () => {
  const battle = battleWith([slab(0, 4), slab(0, 0), slab(1, 1)]);
  moveEnd(battle, BOSS, 6, 2, 4);
  const blocks = () => battle.moves(PLAYER).filter(({ block }) => block);
  expect(blocks()).toMatchObject([{ tile: 0, cells: [], outer: 0 }]);
  expect(kinds(battle.play(blocks()[0]))).toEqual(["block"]);
  expect(battle.ownEnds(BOSS)[0].v).toBe(0);
  expect(battle.moves(PLAYER).filter(({ block }) => block)).toEqual([]);
  // A road that ends in rubble can only go on with rubble.
  battle.hands[BOSS] = [slab(0, 5)];
  expect(battle.moves(BOSS).length).toBeGreaterThan(0);
});

test("a road that reaches the gate collects a chest on its way and ends the round", () => {
  const battle = battleWith([slab(3, 6), slab(1, 1)], 1, "cerco", { chests: [[5, 1]] });
  moveEnd(battle, PLAYER, 5, 2, 6);
  expect(kinds(lay(battle, 5, 0))).toEqual(["place", "dmg", "chest", "round", "dmg"]);
  expect(battle).toMatchObject({
    gold: 10,
    roundOver: { reason: "gate", winner: PLAYER },
    turn: BOSS,
    bossTurns: 1,
  });
  expect(battle.hp[BOSS]).toBe(50 - 3 - 10);
});

test("a tower falls and ends its road, which can then only block, draw or pass", () => {
  const battle = battleWith([slab(3, 6), slab(1, 3), slab(3, 3)], 7);
  moveEnd(battle, PLAYER, 1, 1, 6);
  const events = lay(battle, 1, 0);
  expect(kinds(events)).toEqual(["place", "dmg", "tower", "dmg"]);
  expect(battle.towersAlive).toEqual([false, true]);
  expect(battle.moves(PLAYER)).toEqual([]);
});

test("an empty hand ends the round, and does the damage of the slabs in the other hand, but at most 24", () => {
  const battle = battleWith([slab(0, 6)]);
  battle.hands[BOSS] = [slab(6, 6), slab(5, 5)];
  expect(lay(battle, 5, 9).at(-1)).toMatchObject({ type: "dmg", to: BOSS, n: 24, why: "batida" });
  expect(battle.roundOver).toEqual({ reason: "batida", winner: PLAYER });
});

test("a battle that ends together with a round keeps the round's reason", () => {
  const battle = battleWith([slab(0, 6)]);
  battle.hands[BOSS] = [slab(6, 6)];
  battle.hp[BOSS] = 1;
  lay(battle, 5, 9);
  expect(battle).toMatchObject({ state: "won", roundOver: { reason: "batida", winner: PLAYER } });
});

test("a round ends when both sides pass, and with equal roads the player wins it", () => {
  const battle = battleWith([slab(1, 1)], 1, "ponte");
  battle.hands[BOSS] = [slab(1, 1)];
  battle.pass();
  expect(battle.roundOver).toBeNull();
  expect(kinds(battle.pass())).toEqual(["pass", "round", "dmg"]);
  expect(battle.roundOver).toEqual({ reason: "trancado", winner: PLAYER });
});

test("two passes of the black cat in a row don't end the round", () => {
  const battle = battleWith([slab(1, 6)], 2);
  battle.turn = BOSS;
  battle.bossTurns = 5;
  expect(kinds(battle.pass())).toEqual(["pass", "extra"]);
  expect(kinds(battle.pass())).toEqual(["pass"]);
  expect(battle).toMatchObject({ roundOver: null, turn: PLAYER });
  battle.pass();
  expect(battle.roundOver?.reason).toBe("trancado");
});

test.each<{ sp: SpecialId; flag?: number; dmg: number; after: object }>([
  { sp: "catapulta", flag: 2, dmg: 16, after: { flag: 2 } },
  { sp: "bandeira", dmg: 6, after: { flag: 1 } },
  { sp: "escudo", dmg: 6, after: { shield: 6 } },
])("$sp deals $dmg", ({ sp, flag = 0, dmg, after }) => {
  const battle = battleWith([slab(-1, 6, sp), slab(1, 1)]);
  battle.flag = flag;
  expect(lay(battle, 5, 9)).toContainEqual({ type: "dmg", to: BOSS, n: dmg, why: "laje" });
  expect(battle).toMatchObject({ ...after, usedSpecials: [sp] });
});

test("bridges cross the river, tunnels the rocks", () => {
  const across = (code: number, sp?: SpecialId) => {
    const battle = battleWith([slab(sp ? -1 : 1, 6, sp)]);
    for (const row of battle.grid) row.fill(code);
    return battle.moves(PLAYER).length > 0;
  };
  expect([across(1, "tunel"), across(1, "ponte"), across(2, "ponte"), across(2, "tunel")]).toEqual([
    true,
    false,
    true,
    false,
  ]);
  expect([across(1), across(2)]).toEqual([false, false]);
});

test("the shield also stops arrows, and lets the rest of the damage through", () => {
  const battle = battleWith([slab(1, 1)], 7);
  Object.assign(battle, { turn: BOSS, bossTurns: 4, shield: 1 });
  expect(battle.pass()).toEqual([
    { type: "pass", owner: BOSS },
    { type: "arrows", n: 2 },
    { type: "shield", n: 0 },
    { type: "dmg", to: PLAYER, n: 1, why: "flechas" },
  ]);
});

test("the skeleton rises once with a third of his health", () => {
  const battle = battleWith([slab(6, 6), slab(5, 6), slab(1, 1)], 8);
  battle.hp[BOSS] = 2;
  expect(lay(battle, 5, 9)).toContainEqual({ type: "revive", hp: 23 });
  battle.turn = PLAYER;
  battle.hp[BOSS] = 2;
  expect(kinds(lay(battle, 5, 7)).at(-1)).toBe("end");
  expect(battle).toMatchObject({ state: "won", roundOver: { reason: "ko", winner: PLAYER } });
});

test.each([
  { boss: "the witch cat", n: 3, turns: 4, type: "curse" },
  { boss: "the beaver king", n: 5, turns: 4, type: "dam" },
  { boss: "the bandit chief", n: 6, turns: 6, type: "steal" },
])("$boss shows his power every $turns turns", ({ n, turns, type }) => {
  const battle = battleWith([slab(1, 1), slab(2, 2), slab(3, 3)], n);
  const at = (bossTurns: number) => kinds(bossPower(Object.assign(battle, { bossTurns })));
  expect([at(0), at(turns - 1), at(turns)]).toEqual([[], [], [type]]);
  if (type === "dam") expect(battle.grid[10][5]).toBe(ROCK);
  if (type !== "steal") return;
  // He leaves the player two slabs.
  expect([at(turns), battle.hands.map((hand) => hand.length)]).toEqual([[], [2, 8]]);
});

test("the toad's poison hurts a player whose slab leaves an odd crest open", () => {
  const poison = (open: number) => {
    const battle = battleWith([slab(open, 6), slab(1, 1)], 4);
    lay(battle, 5, 9);
    return battle.maxHp[PLAYER] - battle.hp[PLAYER];
  };
  expect([poison(5), poison(4)]).toEqual([1, 0]);
});

test("every battle ends, even if machines play both sides", () => {
  for (const mode of ["cerco", "ponte"] as const) {
    for (let n = 1; n <= 32; n++) {
      const battle = new DominoSiegeBattle(genLevel(n, mode), ["curinga", "tunel", "ponte"], n);
      let turns = 0;
      while (battle.state === "play" && turns++ < 1000) {
        if (battle.roundOver) battle.deal();
        autoTurn(battle, battle.turn, 0.5);
      }
      expect([mode, n, battle.state]).not.toEqual([mode, n, "play"]);
    }
  }
});
