// The weekly ranking. Its rows were written by other people, so every field is checked.
import { amount, fields, listOf, oneOf } from "../../../core/checks";
import { shownName } from "../../../core/shown-name";
import { AVATAR_EMOJI, LONGEST_NAME } from "../rules/state";

/** What a device sends about its person each week. */
export interface WeeklyScore {
  readonly name: string;
  readonly avatar: string;
  /** The number of chapters marked in that week. */
  readonly ch: number;
  readonly streak: number;
  /** The number of chapters marked so far. */
  readonly total: number;
}

export interface WeeklyRankRow extends Omit<WeeklyScore, "total"> {
  readonly uid: string;
}

export const rankRows = listOf(
  fields<WeeklyRankRow>(
    { uid: "", name: "", avatar: AVATAR_EMOJI[0], ch: 0, streak: 0 },
    {
      name: (value) => (typeof value === "string" ? shownName(value, LONGEST_NAME) : undefined),
      avatar: oneOf<string>(AVATAR_EMOJI),
      ch: amount(0),
      streak: amount(0),
    },
  ),
);
