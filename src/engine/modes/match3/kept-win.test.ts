import { expect, test } from "vitest";
import { KeptWin } from "./kept-win";
import { boardOf } from "./rules/board-for-tests";
import { MATCH3_DEFAULTS } from "./rules/config";
import { Match3Round } from "./rules/round";

test("a win is stored before the bonus, and the stars that the bonus adds are, too", () => {
  const stored: Record<string, number> = {};
  const host = {
    stars: (count: number) => {
      stored.stars = count;
    },
    keepWin: () => {
      stored.best = stored.stars;
    },
    achieve: (name: string) => {
      stored[name] = (stored[name] ?? 0) + 1;
    },
  };
  const config = { ...MATCH3_DEFAULTS, moves: 4, star2: 200, star3: 400 };
  const kept = new KeptWin(host, config);
  const atGoals: (typeof stored)[] = [];
  // The first move meets the goal.
  const board = boardOf("1 1 0 1 2\n2 0 1 0 2\n0 2 0 2 1\n0 1 2 1 0", {
    colors: 4,
    moves: 4,
    goals: [{ type: "score", n: 60 }],
    seed: 3,
  });
  const round = new Match3Round(
    board,
    config,
    ({ type }) => {
      if (type === "cleared") kept.update(round);
      if (type === "goals") atGoals.push({ ...stored });
    },
    Math.random,
  );
  round.nextTurn();
  round.trySwap(7, 2);
  expect(stored).toEqual({});
  for (let t = 0; t < 1; t += 0.02) round.update(0.02);
  // The player leaves during the bonus.
  round.finishBonus();

  expect(atGoals).toEqual([{ stars: 1, best: 1, m3_wins: 1 }]);
  expect(stored).toEqual({ stars: 3, best: 3, m3_wins: 1, m3_3stars: 1 });
});
