// What the player chose for his last game of checkers.
import { fields, oneOf } from "../../../core/checks";
import { storageKey } from "../../../platform/config";
import { StoredRecord } from "../../../platform/stored-record";
import { type Level, levelCheck } from "../game-settings";

export interface CheckersSettings {
  mode: "ai" | "2p";
  level: Level;
  /** The person's army against the machine; 0 draws one for each game. */
  team: 1 | -1 | 0;
  nameLight: string;
  nameDark: string;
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
  fields(DEFAULTS, { mode: oneOf(["ai", "2p"]), level: levelCheck, team: oneOf([1, -1, 0]) }),
);
