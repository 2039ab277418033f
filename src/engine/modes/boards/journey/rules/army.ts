// The army of a journey: its units, and where they stand when a battle begins.
import { type Check, fields, listOf, whole } from "../../../../core/checks";
import { KING, PAWN, QUEEN } from "../../rules/squares";
import { JOURNEY_PIECES } from "./catalogue";

export interface ArmyUnit {
  /** The unit's number, which no other unit of the run has. */
  readonly id: number;
  /** Code of its piece. */
  type: number;
  /** Pieces that it has taken. */
  xp: number;
  /** The number of battles that the unit still misses because it is hurt. */
  hurt: number;
}

/** A unit that has taken this many pieces is a veteran. */
export const VETERAN = 3;

export const isPiece = (value: unknown): value is number => Object.hasOwn(JOURNEY_PIECES, String(value));

const unitCheck = fields<ArmyUnit>(
  { id: 0, type: 0, xp: 0, hurt: 0 },
  { id: whole(0), type: (value) => (isPiece(value) ? value : undefined), xp: whole(0), hurt: whole(0) },
);

export const armyCheck: Check<ArmyUnit[]> = listOf((value, report, place) => {
  const unit = unitCheck(value, () => report(place), place);
  return unit && isPiece(unit.type) ? unit : undefined;
});

// Squares in the order in which units take them, as files of a rank.
const BACK = [3, 5, 2, 6, 1, 7, 0];
const FRONT = [3, 4, 2, 5, 1, 6, 0, 7];
const KING_FILE = 4;
/** No more pieces than these fight in a battle, with the king. */
export const MOST = 16;

const rank = (files: readonly number[], n: number) => files.map((file) => 8 * n + file);

/** Where the healthy units stand when a battle begins. */
export function deployArmy({
  army,
}: {
  readonly army: readonly ArmyUnit[];
}): { unit: ArmyUnit; sq: number }[] {
  const fit = army.filter(({ hurt }) => hurt <= 0);
  const king = fit.find(({ type }) => type === KING);
  const worth = ({ type }: ArmyUnit) => (type === QUEEN ? 99 : type);
  const pieces = fit
    .filter((unit) => unit !== king && unit.type !== PAWN)
    .sort((a, b) => worth(b) - worth(a));
  const pawns = fit.filter(({ type }) => type === PAWN);
  const placed: { unit: ArmyUnit; sq: number }[] = king ? [{ unit: king, sq: KING_FILE }] : [];
  const taken = new Set([KING_FILE]);
  const place = (units: readonly ArmyUnit[], squares: readonly number[]) => {
    for (const unit of units) {
      const sq = squares.find((square) => !taken.has(square));
      if (sq === undefined) return;
      taken.add(sq);
      placed.push({ unit, sq });
    }
  };
  place(pieces, [...rank(BACK, 0), ...rank(FRONT, 1), ...rank(FRONT, 2)]);
  place(pawns, [...rank(FRONT, 1), ...rank(FRONT, 2), ...rank(BACK, 0)]);
  return placed.slice(0, MOST);
}
