// What the player has chosen for all board games.
import { fields, oneOf } from "../../core/checks";
import { storageKey } from "../../platform/config";
import { StoredRecord } from "../../platform/stored-record";
import { translate } from "../../texts/translate";
import { WORDS } from "./board-texts";
import { CHESS_SETTINGS } from "./chess-settings";
import { type Strength, strengthCheck } from "./strength";

export interface BoardPrefs {
  name: string;
  /** Strength of the machine. */
  level: Strength;
  /** Show where a piece can go. */
  hints: boolean;
  speed: "normal" | "fast" | "turbo";
  /** Turn the board towards the player whose turn it is. */
  turnCamera: boolean;
  confirmResign: boolean;
  /** Keep the board from turning. */
  lockCamera: boolean;
  /** Draw a line round the pieces. */
  outline: boolean;
  /** Show a small icon beside each piece that tells its kind. */
  pieceIcons: boolean;
  /** Show the board from near and high up. */
  bigBoard: boolean;
}

const BOARD_PREF_DEFAULTS: BoardPrefs = {
  name: "",
  level: "medium",
  hints: true,
  speed: "normal",
  turnCamera: true,
  confirmResign: true,
  lockCamera: false,
  outline: true,
  pieceIcons: true,
  bigBoard: false,
};

const BOARD_PREFS = new StoredRecord(
  storageKey("boardgames.prefs"),
  "own",
  fields(BOARD_PREF_DEFAULTS, {
    level: strengthCheck,
    speed: oneOf(["normal", "fast", "turbo"]),
  }),
);

export function boardPrefs(): Readonly<BoardPrefs> {
  return BOARD_PREFS.get();
}

/** Stores these choices. Chess has its own copy of three of them, which players can change for chess alone; that copy
 * follows only what changes here. */
export function setBoardPrefs(patch: Partial<BoardPrefs>): void {
  BOARD_PREFS.change((prefs) => ({ ...prefs, ...patch }));
  const { name, level, turnCamera } = patch;
  if (name === undefined && level === undefined && turnCamera === undefined) return;
  CHESS_SETTINGS.change((settings) => ({
    ...settings,
    ...(name !== undefined && { yourName: name }),
    ...(level !== undefined && { level }),
    ...(turnCamera !== undefined && { turnCamera }),
  }));
}

export function boardPlayerName(): string {
  return boardPrefs().name || translate(WORDS.player);
}
