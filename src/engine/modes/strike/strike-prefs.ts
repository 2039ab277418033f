// What the player has chosen in the lobby. It is stored for the next time.
import { type Check, fields, oneOf } from "../../core/checks";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";
import { STRIKE_ROSTER, type StrikeSheet } from "./roster";

export interface StrikePrefs {
  mode: "bomb3" | "bomb5" | "mayhem";
  difficulty: "facil" | "normal" | "dificil";
  sheet: StrikeSheet;
  side: "atk" | "def" | "rnd";
  /** How fast the mouse turns the view; 1 is the middle. */
  sens: number;
}

export const SENSITIVITY = { min: 0.3, max: 3, step: 0.05 } as const;

const DEFAULTS: StrikePrefs = { mode: "bomb5", difficulty: "normal", sheet: "rato", side: "rnd", sens: 1 };

/** A check that replaces numbers outside the range by the default, since no player can have chosen them. */
export function amountWithin(fallback: number, min: number, max: number): Check<number> {
  return (value = fallback) =>
    typeof value === "number" && value >= min && value <= max ? value : undefined;
}

export const strikePrefsCheck = fields<StrikePrefs>(DEFAULTS, {
  mode: oneOf(["bomb5", "bomb3", "mayhem"]),
  difficulty: oneOf(["normal", "facil", "dificil"]),
  sheet: oneOf([STRIKE_ROSTER[0].sheet, ...STRIKE_ROSTER.map(({ sheet }) => sheet)]),
  side: oneOf(["rnd", "atk", "def"]),
  sens: amountWithin(1, SENSITIVITY.min, SENSITIVITY.max),
});

export const STRIKE_PREFS = new StoredRecord(storageKey("strike.prefs"), "own", strikePrefsCheck);
