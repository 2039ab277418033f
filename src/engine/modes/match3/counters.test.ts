import { expect, test } from "vitest";
import { countEvent } from "./counters";
import { boardOf } from "./rules/board-for-tests";
import { MATCH3_DEFAULTS } from "./rules/config";
import { Match3Round } from "./rules/round";

test("points, specials and rainbows count in a lost level, too, and two rainbows as two", () => {
  const counted: Record<string, number> = {};
  const achieve = (name: string, amount = 1, how = "add") => {
    const before = counted[name] ?? 0;
    counted[name] = how === "max" ? Math.max(before, amount) : before + amount;
  };
  const board = boardOf("R R 1 1 0 1\n2 3 2 3 1 2", { moves: 2, goals: [{ type: "score", n: 999999 }] });
  const round = new Match3Round(
    board,
    MATCH3_DEFAULTS,
    (event) => countEvent(event, board.score, { achieve }),
    Math.random,
  );
  const swap = (a: number, b: number) => {
    round.trySwap(a, b);
    for (let t = 0; t < 20; t += 0.05) round.update(0.05);
  };
  round.nextTurn();
  swap(10, 4);
  expect(counted.m3_specials).toBe(round.specialsMade);
  swap(0, 1);
  expect(round.phase).toBe("lost");
  expect(counted).toMatchObject({ m3_rainbow: 2, m3_score: board.score });
});
