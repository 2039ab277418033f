import { expect, test } from "vitest";
import { type ControlledGame, Match3Controls } from "./match3-controls";
import { boardOf } from "./rules/board-for-tests";
import { MATCH3_DEFAULTS } from "./rules/config";
import { Match3Round } from "./rules/round";

test("a hand that only holds the phone swaps nothing with the tile that is pressed beside it", () => {
  const round = new Match3Round(boardOf("1 0 1 2\n2 1 3 0"), MATCH3_DEFAULTS, () => {}, Math.random);
  round.nextTurn();
  const view = { cellAt: (x: number) => x, dragReach: 1 } as unknown as ControlledGame["view"];
  const controls = new Match3Controls({ round, view, takesMoves: true, closeIntro() {}, picked() {} });
  controls.down(4, 0);
  controls.cancel();
  controls.down(5, 0);
  expect([round.phase, round.sel]).toEqual(["idle", 5]);
});
