// The athletes and the nine cups, as the game's design data has them.
import { amount, type Check, fields, listOf, readWith, tableOf, whole } from "../../../core/checks";
import { isRecord } from "../../../core/plain-record";
import { SPORT_IDS, type SportId } from "./catalogue";

export interface RosterChar {
  readonly id: string;
  readonly name: string;
  /** Its figure's sheet. */
  readonly sheet: string;
  /** These four from 1 to 5. */
  readonly speed: number;
  readonly jump: number;
  readonly power: number;
  readonly control: number;
  readonly quote: string;
  /** Plays with the player from the first game on. */
  readonly start: boolean;
  /** The figure's height as a share of the usual one. */
  readonly size: number;
}

/** Who plays until the player chooses: on his side, and against him in a quick match. */
export const FIRST_TEAM = ["rato", "esquilo", "castor"] as const;
export const FIRST_RIVALS = ["gato_vira_lata", "gato_preto", "gato_capataz"] as const;

export interface RivalDef {
  readonly name: string;
  readonly chars: readonly string[];
  /** How strong he is, 0 to 1. */
  readonly level: number;
  /** Length of a match with him; 0 leaves it to the player. */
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
/** Who plays where nobody else is named: nothing about him stands out. */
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

/** A text that isn't empty. */
const named: Check<string> = (value) => (typeof value === "string" && value !== "" ? value : undefined);

/** `hasSheet` tells whether a figure can be drawn. */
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
