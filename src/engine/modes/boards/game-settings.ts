// What the setups of the board games share: the machine's strength as the player likes it for all of them.
import type { SegOption } from "../../kit/board/board-cards";
import { boardPrefs } from "../../kit/board/board-prefs";
import { STRENGTH_NAMES } from "../../kit/board/board-texts";
import { STRENGTHS, type Strength } from "../../kit/board/strength";
import type { StoredRecord } from "../../platform/stored-record";
import { translate } from "../../texts/translate";

/** The settings of the last match. Before the first match, the machine's strength is the one that the player likes for
 * all boards. */
export function settingsOf<T extends { level: Strength }>(record: StoredRecord<T>): T {
  const settings = structuredClone(record.get()) as T;
  if (!record.kept) settings.level = boardPrefs().level;
  return settings;
}

export function levelName(level: Strength): string {
  return translate(STRENGTH_NAMES[level]);
}

export function levelOptions(): SegOption[] {
  return STRENGTHS.map((level) => [level, levelName(level)]);
}
