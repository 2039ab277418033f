import { expect, test, vi } from "vitest";
import { DominoSiegeBattle, type SiegeMove } from "./rules/battle";
import { type Cell, PLAYER, ROCK } from "./rules/field";
import { genLevel } from "./rules/levels";
import { autoTurn } from "./rules/machine";
import { SiegeControls } from "./siege-controls";
import type { SiegeState } from "./siege-state";
import { cellX, cellY, SiegeLayout } from "./view/layout";

vi.stubGlobal("navigator", {});

/** A battle on a phone, and functions that tap it. */
function playerOf(board: DominoSiegeBattle, height = 844) {
  const layout = new SiegeLayout();
  layout.fit({ width: 390, height, ratio: 1, top: 0, bottom: 0 }, true);
  const moves = board.moves(PLAYER);
  const state: SiegeState = {
    phase: "play",
    board,
    save: { unlocked: 1, stars: {}, gold: 0, owned: {}, duels: 0, endOwed: 0, offers: [] },
    unlocked: 1,
    mapY: 0,
    chosen: 0,
    hints: true,
    time: 0,
    myTurn: true,
    moves,
    playable: new Set(moves.map(({ tile }) => tile)),
    sel: -1,
    pickN1: null,
    refusal: null,
    drag: null,
  };
  const played: SiegeMove[] = [];
  const buyOrPass = vi.fn();
  const controls = new SiegeControls(
    state,
    layout,
    { held: () => false, hit: () => false },
    {
      pause: () => {},
      play: (move) => played.push(move),
      buyOrPass,
      openSiege: () => {},
      tellLocked: () => {},
      sound: () => {},
    },
  );
  const tap = (x: number, y: number) => {
    const at = [layout.ox + x * layout.s, layout.oy + y * layout.s] as const;
    controls.down(...at);
    controls.up(...at);
  };
  return {
    state,
    played,
    layout,
    buyOrPass,
    tap,
    tapSlab(tile: number) {
      const { h, w, x, y } = layout.handOf(board.hands[PLAYER].length).boxes[tile];
      tap(x + w / 2, y + h / 2);
    },
    tapCell: ([c, r]: Cell) => tap(cellX(c) + 8, cellY(board.spec.mode, r) + 8),
  };
}

test("taps can make every legal move", () => {
  for (const mode of ["cerco", "ponte"] as const) {
    for (let n = 1; n <= 8; n++) {
      const battle = new DominoSiegeBattle(genLevel(n, mode), ["ponte", "tunel"], n);
      for (let turn = 0; turn < 60 && battle.state === "play"; turn++) {
        if (battle.roundOver) battle.deal();
        for (const move of battle.turn === PLAYER ? battle.moves(PLAYER) : []) {
          const { played, state, tapCell, tapSlab } = playerOf(battle);
          const blocked = battle.ends.find(({ id }) => id === move.end)!;
          tapSlab(move.tile);
          tapCell(move.cells[0] ?? [blocked.c, blocked.r]);
          if (state.pickN1) tapCell(move.cells[1]);
          expect(played).toMatchObject([{ tile: move.tile, cells: move.cells }]);
        }
        autoTurn(battle, battle.turn, 0.8);
      }
    }
  }
});

test("one tap takes a gate that two roads have reached", () => {
  const battle = new DominoSiegeBattle(genLevel(1), ["curinga"], 1);
  const [end] = battle.ownEnds(PLAYER);
  const [c, r] = battle.spec.goal[PLAYER][0];
  Object.assign(end, { c, r: r + 1 });
  battle.ends.push({ ...end, id: 99, c: c - 1, r });
  const { played, tapCell, tapSlab } = playerOf(battle);
  tapSlab(7);
  tapCell([c, r]);
  expect(played).toMatchObject([{ tile: 7, cells: [[c, r]] }]);
});

test("a second tap on a slab ends its selection, and a tap beside the board's glowing cells only ends the choice of a direction", () => {
  const battle = new DominoSiegeBattle(genLevel(1), ["curinga"], 1);
  const { played, state, tapCell, tapSlab } = playerOf(battle);
  tapSlab(7);
  tapCell([5, 10]);
  expect([state.sel, state.pickN1]).toEqual([7, [5, 10]]);
  tapCell([0, 0]);
  expect([state.sel, state.pickN1]).toEqual([7, null]);
  tapSlab(7);
  expect([state.sel, played]).toEqual([-1, []]);
});

test("on a short phone, a full hand leaves the button free, and a tap selects the slab that is seen there", () => {
  const battle = new DominoSiegeBattle(genLevel(1), [], 1);
  battle.hands[PLAYER] = Array.from({ length: 20 }, (_, id) => ({ id, a: 1, b: 2 }));
  const { buyOrPass, layout, state, tap } = playerOf(battle, 664);
  const { button } = layout;
  for (const x of [button.x + 1, button.x + button.w - 1]) tap(x, button.y + 1);
  expect(buyOrPass).toHaveBeenCalledTimes(2);

  const { boxes } = layout.handOf(20);
  const seenTo = boxes.map(({ w, x }, i) => boxes[i + 1]?.x ?? x + w);
  for (const edge of [boxes.map(({ x }) => x + 0.5), seenTo.map((x) => x - 0.5)]) {
    const selected = edge.map((x, i) => {
      tap(x, boxes[i].y + 16);
      return state.sel;
    });
    expect(selected).toEqual([...boxes.keys()]);
  }
});

test("a refused tap tells its reason", () => {
  const battle = new DominoSiegeBattle(genLevel(1), [], 1);
  const slabs = [
    [1, 2],
    [0, 3],
    [5, 6],
  ].map(([a, b], id) => ({ id, a, b }));
  battle.hands = [slabs, slabs];
  const [own, boss] = battle.ends;
  own.v = 1;
  boss.v = 4;
  const { state, tapCell, tapSlab } = playerOf(battle);
  tapSlab(0);
  expect(state.refusal).toBeNull();
  tapCell([boss.c, boss.r]);
  expect(state.refusal).toBe("block");
  tapSlab(2);
  expect(state.refusal).toBe("crest");

  // Rocks surround the road's end.
  for (const row of battle.grid) row.fill(ROCK);
  const shut = playerOf(battle);
  shut.tapSlab(0);
  expect(shut.state.refusal).toBe("room");
});
