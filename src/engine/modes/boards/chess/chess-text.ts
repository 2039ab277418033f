// The texts of chess in the player's language.
import { translate } from "../../../texts/translate";
import { uiConfig } from "../../../ui/screens-config";
import { CHESS_TEXTS, type ChessTextKey } from "./texts";

/** A text of chess. A game's screens may replace some of them. */
export function chessText(key: ChessTextKey, values?: Readonly<Record<string, string | number>>): string {
  return translate(uiConfig.chess?.[key] ?? CHESS_TEXTS[key], values);
}
