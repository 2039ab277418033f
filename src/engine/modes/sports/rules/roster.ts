// The athletes and the nine cups, as the game's design files describe them.
import { amount, type Check, fields, listOf, readWith, tableOf, whole } from "../../../core/checks";
import { isRecord } from "../../../core/plain-record";
import { SPORT_IDS, type SportId } from "./catalogue";

export interface RosterChar {
  readonly id: string;
  readonly name: string;
  /** The name of the picture with all frames of the figure. */
  readonly sheet: string;
  /** These four are numbers from 1 to 5. */
  readonly speed: number;
  readonly jump: number;
  readonly power: number;
  readonly control: number;
  readonly quote: string;
  /** True when the player may choose this athlete from the beginning. */
  readonly start: boolean;
  /** The height of the figure, as a share of the usual height. */
  readonly size: number;
}

/** The athletes of the player, and below, those of his rival in a quick match, until the player chooses others. */
export const FIRST_TEAM = ["rato", "esquilo", "castor"] as const;
export const FIRST_RIVALS = ["gato_vira_lata", "gato_preto", "gato_capataz"] as const;

export interface RivalDef {
  readonly name: string;
  readonly chars: readonly string[];
  /** How well the rival plays, from 0 to 1. */
  readonly level: number;
  /** The points of a match against this rival. With 0, the player chooses them. */
  readonly points: number;
  readonly intro: string;
  readonly win: string;
  readonly lose: string;
}

export interface CupDef {
  readonly name: string;
  readonly desc: string;
  readonly rivals: readonly RivalDef[];
}

export interface Roster {
  readonly chars: readonly RosterChar[];
  readonly cups: Readonly<Record<SportId, CupDef>>;
}

const stat = amount(3, 1, 5);
/** The athlete who plays where no other is named. All his values are average. */
export const PLAIN_CHAR: RosterChar = {
  id: "rato",
  name: "Rato",
  sheet: "rato",
  speed: 3,
  jump: 3,
  power: 3,
  control: 3,
  quote: "",
  start: true,
  size: 1,
};
const RIVAL: RivalDef = { name: "", chars: [], level: 0.5, points: 0, intro: "", win: "", lose: "" };
const NO_CUP: CupDef = { name: "Copa", desc: "", rivals: [] };

/** Accepts only a text that isn't empty. */
const named: Check<string> = (value) => (typeof value === "string" && value !== "" ? value : undefined);

/** Reads the roster. `hasSheet` tells whether a figure's picture exists, and `warn` gets the place of each mistake. */
export function readRoster(
  data: unknown,
  hasSheet: (sheet: string) => boolean,
  warn: (place: string) => void,
): Roster {
  const entry = fields(
    { ...PLAIN_CHAR, start: false },
    { speed: stat, jump: stat, power: stat, control: stat, size: amount(1, 0.5, 2) },
  );
  const char: Check<RosterChar> = (value, report, place) => {
    if (!isRecord(value) || named(value.id, report, place) === undefined) return undefined;
    const read = entry(value, report, place);
    if (!read || hasSheet(read.sheet)) return read;
    report(`${place}.sheet`);
    return { ...read, sheet: PLAIN_CHAR.sheet };
  };
  const { chars: read, cups: cupData } = readWith(
    fields<{ chars: RosterChar[]; cups: Record<string, unknown> }>(
      { chars: [], cups: {} },
      { chars: listOf(char), cups: tableOf<unknown>((value) => value) },
    ),
    data,
    warn,
  );
  const chars = read.length > 0 ? read : [PLAIN_CHAR];
  const known: Check<string> = (value) => chars.find(({ id }) => id === value)?.id;
  const level: Check<number> = (value = RIVAL.level) =>
    typeof value === "number" && value >= 0 && value <= 1 ? value : undefined;
  const rival = fields(RIVAL, { chars: listOf(known), level, points: whole(0) });
  const cup = fields(NO_CUP, { rivals: listOf(rival) });
  const cupOf = (sport: SportId): CupDef => {
    if (data !== undefined && cupData[sport] === undefined) warn(`cups.${sport}`);
    return readWith(cup, cupData[sport], (place) => warn(`cups.${sport}${place && `.${place}`}`));
  };
  return {
    chars,
    cups: Object.fromEntries(SPORT_IDS.map((sport) => [sport, cupOf(sport)])) as Record<SportId, CupDef>,
  };
}
