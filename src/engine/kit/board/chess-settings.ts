// What the player chose for the last game of chess. For what was never chosen, the level has defaults.
import { amount, type Check, like, oneOf } from "../../core/checks";
import { isRecord } from "../../core/plain-record";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";
import { type Strength, strengthCheck } from "./strength";

export interface ChessSettings {
  /** Two people, or one against the machine. */
  mode: "2p" | "ai";
  level: Strength;
  /** The person's army against the machine: 1 is the light one, -1 the dark one, 0 a random one for each game. */
  team: 1 | -1 | 0;
  nameLight: string;
  nameDark: string;
  yourName: string;
  /** Minutes for each side; 0 for no clock. */
  clock: number;
  /** Seconds that each side gets back after a move. */
  inc: number;
  /** Turn the board towards the player whose turn it is. */
  turnCamera: boolean;
}

const CHECKS: { readonly [K in keyof ChessSettings]: Check<ChessSettings[K]> } = {
  mode: oneOf(["2p", "ai"]),
  level: strengthCheck,
  team: oneOf([1, -1, 0]),
  nameLight: like(""),
  nameDark: like(""),
  yourName: like(""),
  clock: amount(0, 0, 60),
  inc: amount(0, 0, 60),
  turnCamera: like(true),
};

const chosen: Check<Partial<ChessSettings>> = (value = {}, report, place) => {
  if (!isRecord(value)) return undefined;
  const read: Record<string, unknown> = { ...value };
  for (const [name, check] of Object.entries(CHECKS)) {
    if (read[name] === undefined) continue;
    read[name] = check(read[name], report, name);
    if (read[name] !== undefined) continue;
    delete read[name];
    report(place ? `${place}.${name}` : name);
  }
  return read;
};

export const CHESS_SETTINGS = new StoredRecord(storageKey("chess.settings"), "own", chosen);
