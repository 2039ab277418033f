// Reads the journey from the game's design data: its regions, and the stops in the order in which they are visited.
import {
  amount,
  type Check,
  fields,
  listOf,
  oneOf,
  type Report,
  readWith,
  whole,
} from "../../../../core/checks";
import { isRecord } from "../../../../core/plain-record";
import { type Strength, strengthCheck } from "../../../../kit/board/strength";
import { type KingStyle, parseSquare } from "../../rules/variant";
import type { Temper } from "../../rules/variant-search";
import { PIECE_BY_LETTER, STOP_KINDS, type StopKind, TRICK_IDS } from "./catalogue";

export interface JourneyRegion {
  readonly icon: string;
  readonly name: string;
  readonly color: string;
}

export interface EventChoice {
  readonly text: string;
  /** What the choice does, as "pay:8:unit:p". */
  readonly effect: string;
}

export interface JourneyStop {
  readonly id: string;
  readonly kind: StopKind;
  readonly npc: string;
  readonly say: string;
  readonly sayWin: string;
  readonly sheet: string;
  readonly tint: string;
  readonly scale: number;
  /** Place of its region in the list of regions. */
  readonly region: number;
  /** The enemy's pieces, a letter for each. The first row is his last rank. */
  readonly rows: readonly string[];
  /** Names of squares. */
  readonly rocks: readonly string[];
  readonly rules: {
    readonly kingStyle: KingStyle;
    /** The enemy gets a new pawn after this many of his moves; 0 is never. */
    readonly spawn: number;
    readonly fog: boolean;
  };
  readonly ai: Strength;
  readonly pers: Temper;
  /** Crumbs that it pays; undefined for the usual sum. */
  readonly crumbs: number | undefined;
  readonly choices: readonly EventChoice[];
}

export interface JourneyFile {
  readonly title: string;
  readonly regions: readonly JourneyRegion[];
  readonly stops: readonly JourneyStop[];
}

const BATTLES: ReadonlySet<StopKind> = new Set<StopKind>(["duel", "elite", "boss"]);

export function isBattle({ kind }: JourneyStop): boolean {
  return BATTLES.has(kind);
}

const ROWS = 8;

/** Checks a row of pieces. A letter that means no piece is reported, and its square stays empty. */
const rowCheck: Check<string> = (value, report, place) => {
  if (typeof value !== "string") return undefined;
  if ([...value].some((letter) => letter !== "." && letter !== " " && !PIECE_BY_LETTER.has(letter)))
    report(place);
  return value;
};

const text: Check<string> = (value) => (typeof value === "string" ? value : undefined);

function isGain(gain: string): boolean {
  const [kind, what = ""] = gain.split(":");
  if (kind === "heart" || kind === "cheese") return true;
  if (kind === "unit") return PIECE_BY_LETTER.has(what);
  return kind === "trick" && (TRICK_IDS as readonly string[]).includes(what);
}

function isEffect(effect: string): boolean {
  const [verb, argument = "", ...gain] = effect.split(":");
  const price = Number(argument) > 0;
  if (verb === "leave") return true;
  if (verb === "gamble") return price;
  if (verb === "pay") return price && isGain(gain.join(":"));
  const known = [...argument].every((letter) => PIECE_BY_LETTER.has(letter));
  return verb === "trade" && argument !== "" && known && isGain(gain.join(":"));
}

const shape = fields<JourneyStop>(
  {
    id: "",
    kind: "duel",
    npc: "",
    say: "",
    sayWin: "",
    sheet: "peao_escuro",
    tint: "",
    scale: 1,
    region: 0,
    rows: [],
    rocks: [],
    rules: { kingStyle: "normal", spawn: 0, fog: false },
    ai: "medium",
    pers: "normal",
    crumbs: undefined,
    choices: [],
  },
  {
    kind: (value) => (Object.hasOwn(STOP_KINDS, String(value)) ? (value as StopKind) : undefined),
    scale: amount(1, 0.2, 4),
    region: whole(0),
    rows: listOf(rowCheck),
    rocks: listOf((value) => (typeof value === "string" && parseSquare(value) >= 0 ? value : undefined)),
    rules: fields<JourneyStop["rules"]>(
      { kingStyle: "normal", spawn: 0, fog: false },
      { kingStyle: oneOf(["normal", "frog", "cat"]), spawn: whole(0) },
    ),
    ai: strengthCheck,
    pers: oneOf(["normal", "aggressive", "coward", "greedy"]),
    crumbs: (value) => (Number.isInteger(value) && (value as number) >= 0 ? (value as number) : undefined),
    choices: listOf((value) => {
      if (!isRecord(value) || typeof value.text !== "string" || typeof value.effect !== "string")
        return undefined;
      return isEffect(value.effect) ? { text: value.text, effect: value.effect } : undefined;
    }),
  },
);

/** Checks a stop. Stops of an unknown kind are left out, as are battles without exactly one enemy king and events
 * without a choice. */
const stopCheck: Check<JourneyStop> = (value, report, place) => {
  if (!isRecord(value) || !Object.hasOwn(STOP_KINDS, String(value.kind))) return undefined;
  const quiet: Report = (at) => {
    // A stop may leave out its crumbs. It then pays the usual sum.
    if (at !== `${place}.crumbs` || value.crumbs !== undefined) report(at);
  };
  const stop = shape(value, quiet, place);
  if (!stop?.id) return undefined;
  const rows = stop.rows.slice(0, ROWS);
  const kings = rows.join("").split("k").length - 1;
  if (isBattle(stop) && kings !== 1) return undefined;
  if (stop.kind === "event" && stop.choices.length === 0) return undefined;
  return { ...stop, rows };
};

const fileCheck = fields<JourneyFile>(
  { title: "Jornada do Rato", regions: [], stops: [] },
  {
    title: text,
    regions: listOf(fields<JourneyRegion>({ icon: "", name: "", color: "" })),
    stops: listOf(stopCheck),
  },
);

/** The journey of a game's design data; null when it has no stops that can be played. */
export function readJourney(data: unknown, report: Report): JourneyFile | null {
  if (data === undefined) return null;
  const file = readWith(fileCheck, data, report);
  return file.stops.length > 0 ? file : null;
}
