// Who plays ludo, and by which rules.
import { fields, listOf, oneOf } from "../../../core/checks";
import { type Strength, strengthCheck } from "../../../kit/board/strength";
import { storageKey } from "../../../platform/config";
import { StoredRecord } from "../../../platform/stored-record";
import type { LudoRules } from "../rules/ludo";

export type Seat = "human" | "ai" | "off";

export interface LudoSettings extends LudoRules {
  seats: Seat[];
  names: string[];
  level: Strength;
}

const DEFAULTS: LudoSettings = {
  seats: ["human", "ai", "ai", "ai"],
  names: ["", "", "", ""],
  level: "medium",
  needSix: true,
  threeSixes: true,
  bonus: true,
};

const text = (value: unknown) => (typeof value === "string" ? value : undefined);

/** Reads a list with an entry for each seat. A list that lacks one can't be read. */
function fourOf<T>(item: (value: unknown) => T | undefined, fallback: readonly T[]) {
  const list = listOf<T>(item);
  return (value: unknown = fallback, ...rest: [report: (place: string) => void, place: string]) => {
    const read = list(value, ...rest);
    return read?.length === fallback.length ? read : undefined;
  };
}

const seat = oneOf<Seat>(["human", "ai", "off"]);
const seats = fourOf<Seat>((value) => seat(value, () => {}, ""), DEFAULTS.seats);

/** Whether there are enough players: nobody plays alone. */
export function canPlay(who: readonly Seat[]): boolean {
  return who.filter((each) => each !== "off").length >= 2;
}

export const LUDO_SETTINGS = new StoredRecord(
  storageKey("ludo.settings"),
  "own",
  fields(DEFAULTS, {
    seats: (value, report, place) => {
      const read = seats(value, report, place);
      return read && canPlay(read) ? read : undefined;
    },
    names: fourOf<string>(text, DEFAULTS.names),
    level: strengthCheck,
  }),
);
