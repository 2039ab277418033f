// An unfinished battle as it is stored, so that a player who leaves can continue it later.
import { type Check, fields, listOf, whole } from "../../../../core/checks";
import type { Side } from "../../rules/squares";
import { type ArmyUnit, armyCheck } from "./army";

export interface BattlePosition {
  /** Three lists with an entry for each square: the piece, the id of its unit (0 for none), and the side that has laid
   * a trap there (0 for none). */
  pieces: number[];
  units: number[];
  traps: number[];
  turn: Side;
  plies: number;
  enemyMoves: number;
  /** The value of `enemyMoves` when the last pawn appeared. */
  hatched: number;
}

/** The battle before a move that can still be taken back. */
export interface BattleMoment extends BattlePosition {
  army: ArmyUnit[];
  /** Whether the player moves twice in this turn. */
  twice: boolean;
}

export interface KeptBattle extends BattleMoment {
  /** The army before the battle. */
  army: ArmyUnit[];
  earlier: BattleMoment[];
  seconds: number;
  /** The squares from which and to which the last piece moved; empty before the first move. */
  last: number[];
  /** What the player will be told of a victory that is counted already. Missing before the battle is won. */
  won?: {
    /** Name of a hero whom this victory has set free; empty if there is none. */
    readonly unlocked: string;
  };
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

/** Reads a stored battle. If any part is damaged, there is no battle to continue. */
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
  if (typeof battle?.won?.unlocked !== "string") delete battle?.won;
  return good ? battle : undefined;
};
