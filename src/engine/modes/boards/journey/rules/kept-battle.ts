// A battle under way as it is stored: who leaves in its midst, or is called away, finds it as it stood.
import { type Check, fields, listOf, whole } from "../../../../core/checks";
import type { Side } from "../../rules/squares";
import { type ArmyUnit, armyCheck } from "./army";

export interface BattlePosition {
  /** By square: the pieces, the units that these are (0 is none), and the side that has laid a trap there. */
  pieces: number[];
  units: number[];
  traps: number[];
  turn: Side;
  plies: number;
  enemyMoves: number;
  /** Number of enemy moves when the last pawn hatched. */
  hatched: number;
}

/** A battle before a move that can still be taken back. */
export interface BattleMoment extends BattlePosition {
  army: ArmyUnit[];
  /** The player moves twice in this turn. */
  twice: boolean;
}

export interface KeptBattle extends BattleMoment {
  /** The army before the battle. */
  army: ArmyUnit[];
  earlier: BattleMoment[];
  seconds: number;
  /** From where to where the last move went; empty before the first move. */
  last: number[];
}

const SQUARES = 64;
const LAST_KIND = 12;

const squaresCheck =
  (least: number, most: number): Check<number[]> =>
  (value) => {
    const fits = (entry: number) => Number.isInteger(entry) && entry >= least && entry <= most;
    return Array.isArray(value) && value.length === SQUARES && value.every(fits) ? value : undefined;
  };

const MOMENT: BattleMoment = {
  army: [],
  pieces: [],
  units: [],
  traps: [],
  turn: 1,
  plies: 0,
  enemyMoves: 0,
  hatched: 0,
  twice: false,
};
const MOMENT_CHECKS = {
  army: armyCheck,
  pieces: squaresCheck(-LAST_KIND, LAST_KIND),
  units: squaresCheck(0, Number.MAX_SAFE_INTEGER),
  traps: squaresCheck(-1, 1),
  turn: (value: unknown) => (value === 1 || value === -1 ? value : undefined),
  plies: whole(0),
  enemyMoves: whole(0),
  hatched: whole(0),
};

const shape = fields<KeptBattle>(
  { ...MOMENT, earlier: [], seconds: 0, last: [] },
  {
    ...MOMENT_CHECKS,
    earlier: listOf(fields(MOMENT, MOMENT_CHECKS)),
    last: listOf(whole(0, 0, SQUARES - 1)),
  },
);

/** A battle that can't be read in every part counts as none: half of it would be another battle. */
export const keptBattleCheck: Check<KeptBattle | undefined> = (value, report, place) => {
  if (value === undefined) return undefined;
  let good = true;
  const battle = shape(
    value,
    (part) => {
      good = false;
      report(part);
    },
    place,
  );
  return good ? battle : undefined;
};
