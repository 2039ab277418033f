import { expect, test } from "vitest";
import { DominoSiegeBattle } from "../rules/battle";
import { BOSS } from "../rules/field";
import { genLevel } from "../rules/levels";
import { drawStrips } from "./battle-overlay";
import { SiegeLayout } from "./layout";
import type { Scene } from "./scene";

const ARCHER = { left: 189, right: 207 };
/** The foot of the boss's health bar. */
const BAR_FOOT = 26;

test.each([
  [390, 664],
  [768, 1024],
  [1280, 800],
  [1366, 768],
])("in a window of %i x %i, the boss's slabs don't hide the archer on the right tower", (width, height) => {
  const layout = new SiegeLayout();
  layout.fit({ width, height, ratio: 1, top: 0, bottom: 0 }, true);
  const battle = new DominoSiegeBattle(genLevel(7), [], 1);
  const covering: number[] = [];
  for (let slabs = 1; slabs <= 20; slabs++) {
    battle.hands[BOSS] = Array.from({ length: slabs }, (_, id) => ({ id, a: 1, b: 2 }));
    const rect = (_colour: string, x: number, y: number, w: number, h: number) => {
      if (y + h > BAR_FOOT && x < ARCHER.right && x + w > ARCHER.left) covering.push(slabs);
    };
    const stage = { rect, bar() {}, picture() {} };
    drawStrips(
      { layout, stage, letters: { write() {} }, playback: { dispHp: [1, 1] } } as unknown as Scene,
      battle,
    );
  }
  expect(covering).toEqual([]);
});
