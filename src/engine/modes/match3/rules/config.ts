// Reads the level's settings for match-3, and makes the board's setup from them. A goal that asks for too much is
// lowered to what is possible.
import { amount, fields, type Report, readWith, wholeAmount } from "../../../core/checks";
import { type ComponentOf, componentDefaults } from "../../../level/components";
import { FEWEST_COLORS, type Match3GoalSetup, type Match3Setup, MOST_COLORS } from "./board";
import type { BoardState } from "./board-state";
import { countLayers, type Match3LayoutCell, readLayout } from "./layout";

export type Match3Config = ComponentOf<"match3">;

export const MATCH3_DEFAULTS = componentDefaults("match3");

/** The most cells in a row or column. With more of them, they would be too small to see. */
const LONGEST_SIDE = 20;

const CONFIG = fields<Match3Config>(MATCH3_DEFAULTS, {
  moves: wholeAmount(MATCH3_DEFAULTS.moves, 1),
  colors: wholeAmount(MATCH3_DEFAULTS.colors, FEWEST_COLORS, MOST_COLORS),
  cols: wholeAmount(MATCH3_DEFAULTS.cols, 1, LONGEST_SIDE),
  rows: wholeAmount(MATCH3_DEFAULTS.rows, 1, LONGEST_SIDE),
  goal1N: wholeAmount(MATCH3_DEFAULTS.goal1N, 0),
  goal2N: wholeAmount(MATCH3_DEFAULTS.goal2N, 0),
  goal3N: wholeAmount(MATCH3_DEFAULTS.goal3N, 0),
  speed: amount(MATCH3_DEFAULTS.speed, 0.1, 10),
});

export function readConfig(component: Match3Config, report: Report): Match3Config {
  return readWith(CONFIG, component, report);
}

export function boardSetup(config: Match3Config, seed: number, report: Report): Match3Setup {
  const { layout, cols, rows, colors, moves, cheeseMax } = config;
  const { cells } = readLayout(layout, cols, rows);
  const goals = askedGoals(config).flatMap(({ place, ...goal }) => {
    const n = Math.min(goal.n, mostOf(goal, cells, colors));
    if (n < goal.n) report(place);
    return n < 0 ? [] : [{ ...goal, n }];
  });
  return {
    layout,
    cols,
    rows,
    colors,
    moves,
    cheeseMax,
    seed: config.seed || seed,
    goals: goals.length > 0 ? goals : [{ type: "score", n: MATCH3_DEFAULTS.goal1N }],
  };
}

type AskedGoal = Match3GoalSetup & { readonly place: string };

/** How much the first goal asks for. The usual number is one of points, and far too many of anything else. */
function firstCount({ goal1, goal1N, moves }: Match3Config): number {
  if (goal1N !== MATCH3_DEFAULTS.goal1N) return goal1N;
  return goal1 === "collect" ? moves : goal1 === "cheese" ? 1 : goal1N;
}

function askedGoals(config: Match3Config): AskedGoal[] {
  const rows = [
    ["goal1", config.goal1, config.goal1Piece, firstCount(config)],
    ["goal2", config.goal2, config.goal2Piece, config.goal2N],
    ["goal3", config.goal3, config.goal3Piece, config.goal3N],
  ] as const;
  return rows.flatMap(([place, type, piece, n]) => {
    if (!type || type === "none") return [];
    return [{ place, type, n, ...(type === "collect" && { piece: Number(piece) }) }];
  });
}

/** Gives the most that a goal can ask for on this board, or -1 if the goal makes no sense here. */
function mostOf(
  { type, piece }: Match3GoalSetup,
  cells: readonly Match3LayoutCell[],
  colors: number,
): number {
  switch (type) {
    case "mud":
    case "ice":
    case "crate":
      return countLayers(cells, type) || -1;
    case "collect":
      return piece !== undefined && piece < colors ? Number.POSITIVE_INFINITY : -1;
    case "score":
    case "cheese":
      return Number.POSITIVE_INFINITY;
    default:
      // Levels are written by hand, so any other text can stand here.
      return -1;
  }
}

/** Gives how many stars the points are worth. The second star isn't needed for the third. */
export function starCount(board: BoardState, { star2, star3 }: Match3Config): number {
  if (!board.goalsDone()) return 0;
  const won = (score: number) => (score > 0 && board.score >= score ? 1 : 0);
  return 1 + won(star2) + won(star3);
}
