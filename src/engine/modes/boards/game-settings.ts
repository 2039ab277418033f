// What the setups of the board games share: the machine's strength as the player likes it for all of them.
import { type Check, oneOf } from "../../core/checks";
import type { SegOption } from "../../kit/board/board-cards";
import { type BoardPrefs, boardPrefs } from "../../kit/board/board-prefs";
import type { StoredRecord } from "../../platform/stored-record";
import { translate } from "../../texts/translate";

export type Level = BoardPrefs["level"];

export const levelCheck: Check<Level> = oneOf(["medium", "easy", "hard"]);

/** The settings of the last match; before the first one the player's strength for all boards. */
export function settingsOf<T extends { level: Level }>(record: StoredRecord<T>): T {
  const settings = structuredClone(record.get()) as T;
  if (!record.kept) settings.level = boardPrefs().level;
  return settings;
}

export function levelName(level: Level): string {
  return translate(level === "easy" ? "Fácil" : level === "medium" ? "Médio" : "Difícil");
}

export function levelOptions(): SegOption[] {
  return (["easy", "medium", "hard"] as const).map((level) => [level, levelName(level)]);
}
