import { expect, test } from "vitest";
import { makeRng } from "../../../core/random";
import { chooseLudoMove, HOME, LUDO_TRACK, LudoState, trackSquare } from "./ludo";

function stateWith(pos: readonly (readonly number[])[]): LudoState {
  const state = new LudoState();
  for (const [seat, tokens] of pos.entries()) state.pos[seat].splice(0, 4, ...tokens);
  return state;
}

const YARD = [-1, -1, -1, -1];

test("the track is one closed ring", () => {
  expect(new Set(LUDO_TRACK.map(String)).size).toBe(52);
  LUDO_TRACK.forEach(([c, r], i) => {
    const [nextC, nextR] = LUDO_TRACK[(i + 1) % 52];
    expect(Math.max(Math.abs(nextC - c), Math.abs(nextR - r))).toBe(1);
  });
  expect([trackSquare(0, 50), trackSquare(1, 50), trackSquare(0, 51)]).toEqual([50, 11, -1]);
});

test("pieces leave the yard and reach their home by the right roll, and a hit piece goes back", () => {
  const state = stateWith([[-1, 53, -1, 2], YARD, YARD, [17, 17, -1, -1]]);
  expect(state.moves(0, 6).map(({ piece }) => piece)).toEqual([0, 3]);
  expect(state.moves(0, 3).map(({ piece, to }) => [piece, to])).toEqual([
    [1, HOME],
    [3, 5],
  ]);
  expect(state.moves(0, 1).map(({ piece }) => piece)).toEqual([1, 3]);
  state.rules.needSix = false;
  expect(state.moves(0, 1).map(({ piece }) => piece)).toEqual([0, 1, 3]);
  // Seat 3 has two tokens on square 4: the first goes back. On square 8 nobody does.
  const hit = state.moves(0, 2).find(({ piece }) => piece === 3)!;
  expect(hit.hit).toEqual({ seat: 3, piece: 0 });
  state.apply(hit);
  expect(state.pos[3]).toEqual([-1, 17, -1, -1]);
  expect(stateWith([[2, 0, 0, 0], YARD, YARD, [21, 0, 0, 0]]).moves(0, 6)[0].hit).toBeUndefined();
});

test("the third 6 in a turn doesn't count, also with another roll between", () => {
  const state = new LudoState();
  state.active = [false, true, false, true];
  state.turn = state.firstSeat();
  expect([6, 3, 6, 6].map((die) => state.countRoll(die))).toEqual([false, false, false, true]);
  state.passTurn();
  expect([state.turn, state.sixes, state.nextSeat()]).toEqual([3, 0, 1]);
});

test.each(["easy", "medium", "hard"] as const)("a hundred games of four machines end, %s", (level) => {
  const random = makeRng(3);
  const wins = [0, 0, 0, 0];
  for (let game = 0; game < 100; game++) {
    const state = new LudoState();
    for (let rolls = 0; !state.done(state.turn); rolls++) {
      expect(rolls).toBeLessThan(5000);
      const die = 1 + Math.floor(random() * 6);
      const move = state.countRoll(die)
        ? null
        : chooseLudoMove(state, state.moves(state.turn, die), level, random);
      if (move) state.apply(move);
      if (state.done(state.turn)) break;
      if (!(move ? state.rollsAgain(die, move) : die === 6 && state.sixes > 0)) state.passTurn();
    }
    wins[state.turn]++;
  }
  // No seat is better than another.
  expect(Math.min(...wins)).toBeGreaterThan(8);
});
