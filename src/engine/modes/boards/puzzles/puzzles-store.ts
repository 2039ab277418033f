// The puzzles of this build's game, and what the player has solved.
import { listOf } from "../../../core/checks";
import { html, type Markup } from "../../../core/markup";
import { icon } from "../../../kit/cards/pieces";
import { designData } from "../../../level/design-data";
import { storageKey } from "../../../platform/config";
import { StoredRecord } from "../../../platform/stored-record";
import { translate } from "../../../texts/translate";
import { dailyCheck, dailyPuzzle, dayOf, groupOf, readPuzzles } from "../rules/puzzles";

export const CHESS_PUZZLES = readPuzzles(designData("puzzles"), (place) =>
  console.warn("[boards] ignorado nos desafios:", place),
);

/** Ids of the solved puzzles, in the order of solving. */
export const SOLVED = new StoredRecord(
  storageKey("puzzles.solved"),
  "earned",
  listOf((id) => (typeof id === "string" ? id : undefined)),
);

export const DAILY = new StoredRecord(storageKey("puzzles.daily"), "earned", dailyCheck);

/** Whether all puzzles with a mate in 1 are solved, or all with a mate in 2. */
export function isDepthSolved(): boolean {
  const solved = new Set(SOLVED.get());
  const groups = ([1, 2] as const).map((depth) => groupOf(CHESS_PUZZLES, depth, solved));
  return groups.some(({ count, done }) => count > 0 && done === count);
}

/** The puzzles' line in the hub: "23/180 ✓ · 📅 novo hoje!" */
export function puzzlesLine(): string | Markup {
  const line = `${SOLVED.get().length}/${CHESS_PUZZLES.length} ✓`;
  const now = Date.now();
  if (!dailyPuzzle(CHESS_PUZZLES, now)) return line;
  return html`${line} · ${icon("📅")} ${DAILY.get().last === dayOf(now) ? "✓" : translate("novo hoje!")}`;
}
