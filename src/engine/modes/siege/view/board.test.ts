import { expect, test } from "vitest";
import { DominoSiegeBattle } from "../rules/battle";
import { cellKey } from "../rules/field";
import { genLevel } from "../rules/levels";
import { drawChests } from "./board";
import { SiegeLayout } from "./layout";
import type { Scene } from "./scene";

test("a chest can't be seen while a road lies over it", () => {
  const battle = new DominoSiegeBattle(genLevel(7), [], 1);
  const [[column, row]] = battle.spec.chests;
  const seen = () => {
    let chests = 0;
    const screen = { picture: () => chests++ };
    drawChests({ layout: new SiegeLayout(), screen, state: { time: 0 } } as unknown as Scene, battle);
    return chests;
  };
  expect(seen()).toBe(2);
  battle.occ.set(cellKey(column, row), 0);
  expect(seen()).toBe(1);
});
