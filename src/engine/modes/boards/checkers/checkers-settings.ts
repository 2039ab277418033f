// What the player chose for his last game of checkers.
import { fields, oneOf } from "../../../core/checks";
import { strengthCheck } from "../../../kit/board/strength";
import { storageKey } from "../../../platform/config";
import { StoredRecord } from "../../../platform/stored-record";
import type { SidesSettings } from "../match-sides";

export interface CheckersSettings extends SidesSettings {
  /** Captures are compulsory. */
  forced: boolean;
}

const DEFAULTS: CheckersSettings = {
  mode: "ai",
  level: "medium",
  team: 1,
  nameLight: "",
  nameDark: "",
  forced: true,
};

export const CHECKERS_SETTINGS = new StoredRecord(
  storageKey("checkers.settings"),
  "own",
  fields(DEFAULTS, { mode: oneOf(["ai", "2p"]), level: strengthCheck, team: oneOf([1, -1, 0]) }),
);
